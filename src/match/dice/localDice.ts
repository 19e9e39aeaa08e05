import { ConstDefine, PLAYER_TYPE } from '@/core/const/ConstDefine';
import { Status } from '@/core/const/PublicEnum';
import { randomInt } from '@/engine';
import type { OfflineCtrl } from '../ctrl/OfflineCtrl';
import { DiceCount } from './DiceCount';
import { type DiceProfile, OfflineProbabilityModel, type Weights } from './OfflineProbabilityModel';

const SIX = ConstDefine.ControlMaxDiceNum;
const faces = [1, 2, 3, 4, 5, 6] as const;

/** From here on a token is so near its home that its captures are left to chance. */
const LAST_HUNTING_INDEX = 49;

/** A draw in percent; a threshold passes it when it is not below the draw. */
const percent = () => randomInt(0, 99);

/** Draws a face by its weight. Without weights, and beyond their sum, it is a six. */
export function getProbabilityDice(weights: Weights | undefined): number {
  if (!weights) return SIX;
  const drawn = percent();
  let sum = 0;
  const index = weights.findIndex((weight) => {
    sum += weight;
    return sum >= drawn;
  });
  return index < 0 ? SIX : index + 1;
}

/** The roll of a person among persons. */
export function rollAmongPersons(ctrl: OfflineCtrl, seat: number): number {
  const profile = OfflineProbabilityModel.getPersonData();
  const isHome = ctrl.checkerBoard.CurStatusCount(Status.Arrived, seat) === ConstDefine.CHESS_COUNT;
  if (!profile) return DiceCount();
  if (!isHome && hasNothingToMove(ctrl, seat)) return takeOffRoll(ctrl, seat, profile);
  return getProbabilityDice(profile.moveProbability);
}

/** The roll of a computer player, or of a person against computer players: captures are helped or spared. */
export function rollAmongRobots(ctrl: OfflineCtrl, seat: number): number {
  const { gameModel, playerModel } = ctrl;
  const level = gameModel.robotLevel[seat] ?? 0;
  const isRobot = playerModel.getPlayer(seat)?.playerType === PLAYER_TYPE.PT_ROBOT;
  const robot = isRobot ? OfflineProbabilityModel.getRobotData(gameModel.playerNum, level) : undefined;
  const person = isRobot ? undefined : OfflineProbabilityModel.getPersonData();
  const profile = robot ?? person;
  if (!profile) return DiceCount();
  if (hasNothingToMove(ctrl, seat)) return takeOffRoll(ctrl, seat, profile);
  const captures = capturingRolls(ctrl, seat, isRobot);
  if (captures.length > 0) {
    const chosen = captures[randomInt(0, captures.length - 1)] as number;
    const drawn = percent();
    if (person && drawn <= person.getEatNum(level)) return chosen;
    if (robot && drawn <= robot.avoidKick) return rollExcept(captures);
  }
  return getProbabilityDice(profile.moveProbability);
}

const hasNothingToMove = ({ checkerBoard }: OfflineCtrl, seat: number) =>
  checkerBoard.CurStatusCount(Status.Active, seat) === 0;

/** The more rolls have failed, the likelier a six. */
function takeOffRoll({ cantTakeOffTime }: OfflineCtrl, seat: number, profile: DiceProfile): number {
  const failed = cantTakeOffTime[seat] ?? 0;
  const roll = getProbabilityDice(profile.takeOffProbability?.[failed]);
  cantTakeOffTime[seat] = roll === SIX ? 0 : failed + 1;
  return roll;
}

/** The rolls with which a token captures, once for each such token. Computer players mind only seat 0. */
function capturingRolls({ checkerBoard }: OfflineCtrl, seat: number, onlySeat0: boolean): number[] {
  const rolls: number[] = [];
  for (const chess of checkerBoard.getPlayerChess(seat)) {
    if (chess.CurrentStatus !== Status.Active || chess.GridIndex > LAST_HUNTING_INDEX) continue;
    for (const roll of faces) {
      const victim: { SeatID?: number } = {};
      const square = checkerBoard.squareAt(seat, chess.GridIndex + roll);
      if (square?.CanKickChess(chess, victim) && (!onlySeat0 || victim.SeatID === 0)) rolls.push(roll);
    }
  }
  return rolls;
}

function rollExcept(avoided: readonly number[]): number {
  const others = faces.filter((face) => !avoided.includes(face));
  const choice = others.length > 0 ? others : faces;
  return choice[randomInt(0, choice.length - 1)] as number;
}
