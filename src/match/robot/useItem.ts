import { ConstDefine } from '@/core/const/ConstDefine';
import { PlayerStates, Status } from '@/core/const/PublicEnum';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import type { OfflineCtrl } from '../ctrl/OfflineCtrl';
import type { PlayerInfoItem } from '../state/PlayerInfoItem';
import type { Chess } from '../token/Chess';

declare module '@/core/event/MessageIDS' {
  interface EventPayloads {
    /** A seat uses an item of this kind. */
    LocalPlayerUseProps: [kind: number, seat: number];
  }
}

const { DoubleCastData, ControlCastData, AvoidKickData } = ConstDefine.PropsType;
const { ControlMaxDiceNum: SIX, CanUseDoubleGridIndex } = ConstDefine;

/** One more six in a row would end the turn. */
const TWO_SIXES = 2;

/** The steps in front of home from which a chosen roll can finish, and home itself. */
const finish = { from: 50, to: 55, home: 56 };
const doubledSteps = [10, 11, 12] as const;

/** Lets a computer player use one of its items, if one helps. The kind; 0 when none does. */
export function useItem(game: OfflineCtrl, player: PlayerInfoItem): number {
  game.isUseAvoidKick = false;
  // What an earlier roll was chosen for ends with this one, whoever had chosen it.
  game.CtrlState = 0;
  if (player.ControlCast + player.AvoidKick + player.DoubleCast === 0) return 0;
  const kind = chooseItem(game, player);
  game.isUseAvoidKick = kind === AvoidKickData;
  if (kind) MessageCenter.sendMessage(MessageIDS.MsgID_LocalPlayerUseProps, [kind, player.seatId]);
  return kind;
}

function chooseItem(game: OfflineCtrl, player: PlayerInfoItem): number {
  const chosen = chooseRoll(game, player);
  game.playerModel.controlPoint = chosen;
  game.CtrlState = chosen ? PlayerStates.PS_SelMove : 0;
  if (chosen) return ControlCastData;
  if (needsShield(game, player)) return AvoidKickData;
  return canDouble(game, player) ? DoubleCastData : 0;
}

/** The roll to choose: to capture, to flee or to finish; 0 for none. */
function chooseRoll(game: OfflineCtrl, player: PlayerInfoItem): number {
  if (player.ControlCast === 0) return 0;
  const mayBeSix = game.ContinuousTime !== TWO_SIXES;
  for (let roll = 1; roll <= (mayBeSix ? SIX : SIX - 1); roll++)
    if (captures(game, player, roll)) return roll;
  const canOnlyFlee = player.seatId !== 0 && player.AvoidKick === 0 && player.DoubleCast === 0;
  if (canOnlyFlee && mayBeSix && endangered(game, player).length > 0) return SIX;
  const roll = finishingRoll(game, player);
  return roll === SIX && !mayBeSix ? 0 : roll;
}

/** The first of the rolls that bring all tokens home, when there is an item for each. */
function finishingRoll({ checkerBoard }: OfflineCtrl, { seatId, ControlCast }: PlayerInfoItem): number {
  const out = tokensOut(checkerBoard.getPlayerChess(seatId));
  const isNear = ({ GridIndex }: Chess) => GridIndex >= finish.from && GridIndex <= finish.to;
  const inBase = checkerBoard.CurStatusCount(Status.Inactive, seatId);
  if (!out[0] || inBase > 0 || out.length > ControlCast || !out.every(isNear)) return 0;
  return finish.home - out[0].GridIndex;
}

function needsShield(game: OfflineCtrl, player: PlayerInfoItem): boolean {
  if (player.AvoidKick === 0 || player.AvoidKickSwitch) return false;
  const count = endangered(game, player).length;
  // A single token can run away on a doubled roll.
  return count > (player.DoubleCast > 0 ? 1 : 0);
}

function canDouble(game: OfflineCtrl, player: PlayerInfoItem): boolean {
  if (player.DoubleCast === 0) return false;
  if (doubledSteps.some((steps) => captures(game, player, steps))) return true;
  if (player.AvoidKickSwitch) return false;
  return endangered(game, player).some((chess) => chess.GridIndex <= CanUseDoubleGridIndex);
}

const captures = ({ guideModel, checkerBoard }: OfflineCtrl, { seatId }: PlayerInfoItem, steps: number) =>
  guideModel.isCanEat(checkerBoard, seatId, steps);

const tokensOut = (tokens: readonly Chess[]) =>
  tokens.filter((chess) => chess.CurrentStatus === Status.Active);

/** The seat's tokens that somebody behind them could capture with one roll. */
function endangered(game: OfflineCtrl, { seatId }: PlayerInfoItem): Chess[] {
  return tokensOut(game.checkerBoard.getPlayerChess(seatId)).filter((chess) => isEndangered(game, chess));
}

function isEndangered({ checkerBoard, gameModel }: OfflineCtrl, chess: Chess): boolean {
  const { gridRoundCount, gridRoundLastNum } = gameModel;
  const square = checkerBoard.squareOf(chess);
  const seat = chess.ChessPlayerIndex;
  if (!square || square.isSpecialPoint || square.getChessCount(seat) > 1) return false;
  const place = square.ID - 1;
  if (place >= gridRoundCount - 1) return false;
  for (let back = 1; back <= SIX; back++) {
    const behind = (place - back + gridRoundCount) % gridRoundCount;
    // The last square of the ring is numbered behind the way home.
    const other = checkerBoard.grids[behind === gridRoundCount - 1 ? gridRoundLastNum - 1 : behind];
    if (other && other.ChessCount > 0 && other.getChessCount(seat) === 0) return true;
  }
  return false;
}
