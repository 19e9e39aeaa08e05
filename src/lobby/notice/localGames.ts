import { PLAYER_TYPE } from '@/core/const/ConstDefine';
import { modeOf } from '@/core/const/gameModes';
import { enterLocalMatch } from '@/match/state/enterLocalMatch';
import { seatNames } from '../setup/seatNames';

const BLUE = 2;

/** Whether a match of this kind can be played on one device. */
export function isLocalGame(gameType: number, playerNum: number): boolean {
  return modeOf(gameType).players.includes(playerNum);
}

/** Starts a match on this device; in a game against the computer it plays all other seats. */
export function startLocalGame(gameType: number, playerNum: number): void {
  const seats = Array.from({ length: playerNum }, (_, index) => index);
  const isComputer = (seat: number) => seat > 0 && modeOf(gameType).way === 'computer';
  enterLocalMatch({
    gameType,
    playerNum,
    color: BLUE,
    names: seats.map((seat) => (isComputer(seat) ? seatNames.computer(seat) : seatNames.player(seat + 1))),
    playerTypes: seats.map((seat) => (isComputer(seat) ? PLAYER_TYPE.PT_ROBOT : PLAYER_TYPE.PT_NORMAL)),
    teamCodes: seats.map((seat) => 1 + (seat % 2)),
  });
}
