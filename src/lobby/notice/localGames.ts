import { PLAYER_TYPE } from '@/core/const/ConstDefine';
import { GameTypes as Type } from '@/core/const/PublicEnum';
import { enterLocalMatch } from '@/match/state/enterLocalMatch';
import { seatNames } from '../setup/seatNames';

/** By game type: how many can play it on one device. */
const playersOf: { readonly [gameType: number]: readonly number[] } = {
  [Type.GT_Local]: [2, 3, 4],
  [Type.GT_PropsLocal]: [2, 3, 4],
  [Type.GT_TeamUpLocal]: [4],
  [Type.GT_TeamPropsLocal]: [4],
  [Type.GT_Computer]: [2, 4],
  [Type.GT_PropsComputer]: [2, 4],
  [Type.GT_FiveLocal]: [5],
  [Type.GT_FivePropsLocal]: [5],
  [Type.GT_SixLocal]: [6],
  [Type.GT_SixPropsLocal]: [6],
  [Type.GT_HandGuide]: [4],
  [Type.GT_TeamGide]: [4],
};
const computerGames: readonly number[] = [Type.GT_Computer, Type.GT_PropsComputer];
const BLUE = 2;

/** Whether a match of this kind can be played on one device. */
export function isLocalGame(gameType: number, playerNum: number): boolean {
  return playersOf[gameType]?.includes(playerNum) === true;
}

/** Starts a match on this device; in a game against the computer it plays all other seats. */
export function startLocalGame(gameType: number, playerNum: number): void {
  const seats = Array.from({ length: playerNum }, (_, index) => index);
  const isComputer = (seat: number) => seat > 0 && computerGames.includes(gameType);
  enterLocalMatch({
    gameType,
    playerNum,
    color: BLUE,
    names: seats.map((seat) => (isComputer(seat) ? seatNames.computer(seat) : seatNames.player(seat + 1))),
    playerTypes: seats.map((seat) => (isComputer(seat) ? PLAYER_TYPE.PT_ROBOT : PLAYER_TYPE.PT_NORMAL)),
    teamCodes: seats.map((seat) => 1 + (seat % 2)),
  });
}
