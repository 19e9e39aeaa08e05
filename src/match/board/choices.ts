import { ConstDefine } from '@/core/const/ConstDefine';
import { PlayerStates, Status } from '@/core/const/PublicEnum';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { UITool } from '@/core/util/UITool';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import type { Chess } from '../token/Chess';
import type { Checkerboard } from './Checkerboard';
import { currentRoll } from './queries';

declare module '@/core/event/MessageIDS' {
  interface EventPayloads {
    /** A seat may take a token out of its base. */
    ChessTakeOff: { seatId: number };
    /** The current roll has been offered to the seat on turn. */
    SetClassicByCanPickChess: [seat: number, canAutoMove: boolean];
  }
}

const TAKE_OFF_ROLL = ConstDefine.DiceCountByTakeOff;

export function afterOnlineRoll(
  board: Checkerboard,
  seat: number,
  skipReason: number,
  nextSeat: number,
): void {
  const { gameModel, playerModel } = board;
  const { CurSeat } = gameModel;
  if (!board.playerChess) {
    MirvoFacade.getLogger().info(`OnCastResultMove without tokens: seat ${seat}`);
    return;
  }
  board.gamePanel.diceCom.correctRoll();
  board.playerManagerCom?.resetFillRange(CurSeat, 'move');
  const played = board.gameCtrl?.getCurSeatId() ?? seat;
  if (skipReason !== 0) {
    for (const chess of board.getPlayerChess(played)) chess.CanNotClick();
    board.gameCtrl?.onPlayDice({ localSeatId: nextSeat, preSeatId: seat });
    return;
  }
  const canTakeOff = gameModel.LastPrposDiceCount === 0 && currentRoll(board) === TAKE_OFF_ROLL;
  playerModel.setPlayerState(CurSeat, PlayerStates.PS_SelMove, 0, false);
  offerRoll(board, played, canTakeOff);
}

export function offerRoll(board: Checkerboard, seatId: number, isCanTakeOff: boolean): void {
  const { gameModel } = board;
  const roll = currentRoll(board);
  const isDoubled = gameModel.LastPrposDiceCount > 0;
  const inBase = board.CurStatusCount(Status.Inactive, seatId);
  const canMoveList = board.getCanMoveList(seatId);
  const canAutoMove = canMoveList.size === 1 && (roll !== TAKE_OFF_ROLL || isDoubled || inBase === 0);
  const canAutoTakeOff = roll === TAKE_OFF_ROLL && !isDoubled && canMoveList.size === 0 && inBase === 1;
  if (isCanTakeOff && !canAutoTakeOff) {
    MessageCenter.sendMessage(MessageIDS.MsgID_ChessTakeOff, { seatId }, false);
  }
  board.gameCtrl?.onCanAutoMove({ canAutoMove, canAutoTakeOff, seatId, canMoveList });
  MessageCenter.sendMessage(MessageIDS.MsgID_SetClassicByCanPickChess, [gameModel.CurSeat, canAutoMove]);
}

export function offerBase(board: Checkerboard, seat: number): void {
  for (const chess of board.getPlayerChess(seat)) {
    if (chess.CurrentStatus === Status.Inactive) chess.CanClick(seat);
  }
}

/** Sizes of a token that is offered on a shared square, and of those that make room for it. */
const scales = { offered: 0.75, aside: 0.42 };
/** The offered token is drawn at 30; the others stand before it, the lowest in front. */
const FRONT_LEVEL = 40;

/** The others on the square go to both sides of the offered token, one above the other, so that all can be counted. */
export function clearTheWay(board: Checkerboard, offered: Chess): void {
  const others = board.squareOf(offered)?._chess.filter((chess) => chess !== offered) ?? [];
  if (others.length === 0) return;
  offered.SetSpriteScale(scales.offered);
  const { chessOffSet } = board.gameModel;
  for (const [index, chess] of others.entries()) {
    const side = index % 2 === 0 ? 1 : -1;
    const row = Math.floor(index / 2);
    chess.SetSpriteScale(scales.aside);
    chess.spriteNode.setPosition(side * 1.9 * chessOffSet, (1.3 * row - 0.9) * chessOffSet);
    UITool.SetNodeLevel(chess.node, FRONT_LEVEL - row);
  }
}
