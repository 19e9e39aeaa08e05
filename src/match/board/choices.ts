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
  if (skipReason !== 0) {
    for (const chess of board.getPlayerChess(seat)) chess.CanNotClick();
    board.gameCtrl?.onPlayDice({ localSeatId: nextSeat, preSeatId: seat });
    return;
  }
  // Team games choose themselves whose tokens the seat plays.
  if (gameModel.isTeamUp()) return;
  const isChanged =
    gameModel.PrposDiceCount > 0 || playerModel.getPlayer(CurSeat)?.RecDoublePropsSwitch === 1;
  const canTakeOff = !isChanged && currentRoll(board) === TAKE_OFF_ROLL;
  playerModel.setPlayerState(CurSeat, PlayerStates.PS_SelMove, 0, false);
  offerRoll(board, seat, canTakeOff);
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

/** Size of a token that makes room for the one that is offered. */
const ASIDE_SCALE = 0.4;

/** The offered token is drawn at 30: those in the upper corners stand behind it, the others in front. */
const asideLevels = [0, 0, 35, 35];
const LAST_LEVEL = 34;

/** One token of every other group goes to a corner of the square. */
export function clearTheWay(board: Checkerboard, seat: number, offered: Chess): void {
  const { playerMaxCount, overlayPos } = board.gameModel;
  const square = board.squareOf(offered);
  if (!square) return;
  let slot = 0;
  for (let colour = 0; colour < playerMaxCount; colour++) {
    const { chess } = square.OverlayChessCount(colour);
    const shown = colour === seat && chess[0] === offered ? chess[1] : chess[0];
    const others = colour === seat ? chess.length - 1 : chess.length;
    const corner = overlayPos[slot];
    if (others <= 0 || !shown || !corner) continue;
    shown.SetSpriteScale(ASIDE_SCALE);
    shown.spriteNode.position = corner;
    UITool.SetNodeLevel(shown.node, asideLevels[slot] ?? LAST_LEVEL);
    slot++;
  }
}
