import { ConstDefine } from '@/core/const/ConstDefine';
import { Status } from '@/core/const/PublicEnum';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { LocalManager } from '@/core/storage/LocalManager';
import { moderator } from '@/core/ui/moderator';
import type { Chess } from '../../token/Chess';
import { hasTwoSixes } from '../rules/twoSixes';
import type { PropsComponent } from './PropsComponent';

const { PropsType, PlayerChessMaxNum, ControlMaxDiceNum: SIX, PickChessMax, MyLocalSeatID } = ConstDefine;
const { DoubleCastData, ControlCastData, AvoidKickData } = PropsType;

/**
 * Suggests items to a beginner whose turn begins, at most one in a turn: to leave the base, to capture, to escape or
 * to come home. Why it is suggested stands in the roster, for those who word it.
 */
export class Suggestions {
  constructor(private readonly view: PropsComponent) {}

  private get board() {
    return this.view.propsCtrl.checkerBoard;
  }
  private get game() {
    return this.view.gameModel;
  }
  private get roster() {
    return this.view.playerModel;
  }

  showPromt(seat: number): void {
    const { board, game, roster } = this;
    if (!this.canShowPromt()) return;
    if (game.isTeamUp() && board.CurStatusCount(Status.Arrived, seat) === PlayerChessMaxNum) return;
    roster.AIDiceControl = -1;
    roster.canRunChess = false;
    this.showPromtByNoActiveChess(seat);
    this.showPromtByPickChess(seat);
    this.usePropsRunChess(seat);
    this.showPromtByDicecontrolFinish(seat);
  }

  /** Whether this player is a beginner. Online, the server says so. */
  private canShowPromt(): boolean {
    if (this.view.propsCtrl.guideModel.isNeedPrompt) return true;
    const { PowerWin, AllTotal } = DataModelManager.getModel('PersonalInfoModel');
    return PowerWin < ConstDefine.POWER_WIN_GAME && AllTotal < ConstDefine.ALL_TOTAL_WIN_GAME;
  }

  /** Whether a seat holds an item that helps it, and nothing was suggested yet. */
  private canUseProps(itemId: number, seat: number): boolean {
    const player = this.roster.getPlayer(seat);
    if (!player || this.roster.BoolIsShowprompt) return false;
    if (itemId === DoubleCastData && this.board.getCanUseDoubleChessList(seat).length === 0) return false;
    return (player.getItemIdPropsCount(itemId) ?? 0) > 0;
  }

  // The four reasons

  private showPromtByNoActiveChess(seat: number): void {
    const { game, roster } = this;
    if (!this.canUseProps(ControlCastData, seat)) return;
    if (this.board.CurStatusCount(Status.Active, seat) > 0) return;
    const isOnline = game.isOnlinePropsGame();
    const isDue = isOnline
      ? seat === MyLocalSeatID && LocalManager.getTakeOffTipsOnlyOnce()
      : roster.GameRound < 1;
    if (!isDue) return;
    roster.AIDiceControl = PickChessMax;
    this.showPropsByItemID(ControlCastData, seat);
    if (isOnline) LocalManager.setTakeOffTipsOnlyOnce();
  }

  private showPromtByPickChess(seat: number): void {
    const { board, roster } = this;
    if (!this.canUseProps(ControlCastData, seat)) return;
    const highest = this.threeTimesNotPickChess() ? SIX - 1 : SIX;
    const lastOfRing = this.game.gridRoundCount - 2;
    for (const chess of board.getPlayerChess(seat)) {
      if (chess.CurrentStatus !== Status.Active || chess.GridIndex >= lastOfRing) continue;
      for (let face = 1; face <= highest; face++) {
        if (!board.squareAt(seat, chess.GridIndex + face)?.CanKickChess(chess)) continue;
        roster.AIDiceControl = face;
        if (this.hasWindow(seat)) this.view.propsCtrl.guideModel.hideTips(0);
        this.showPropsByItemID(ControlCastData, seat);
        const square = (board.squareOf(chess)?.ID ?? 0) - 1;
        MessageCenter.sendMessage(MessageIDS.MsgID_InitSelectedBox, [1, board.node, square]);
        return;
      }
    }
  }

  private usePropsRunChess(seat: number): void {
    const { roster } = this;
    if (this.threatened(seat).length === 0) return;
    if (this.canUseProps(AvoidKickData, seat)) this.showPropsByItemID(AvoidKickData, seat);
    if (this.canUseProps(DoubleCastData, seat)) {
      const canFlee = this.board
        .getCanUseDoubleChessList(seat)
        .some((chess) => this.isThreatened(seat, chess));
      if (canFlee) {
        roster.canRunChess = true;
        this.showPropsByItemID(DoubleCastData, seat);
      }
    }
    if (roster.BoolIsShowprompt || this.threeTimesNotPickChess()) return;
    roster.AIDiceControl = SIX;
    if (!this.canUseProps(ControlCastData, seat)) return;
    roster.canRunChess = true;
    this.showPropsByItemID(ControlCastData, seat);
  }

  private showPromtByDicecontrolFinish(seat: number): void {
    const { roster } = this;
    if (!this.canUseProps(ControlCastData, seat) || !this.canUseDicecontrolFinish(seat)) return;
    roster.AIDiceControl = this.game.playerMaxGrid - 1;
    this.say(ControlCastData, seat);
    roster.BoolIsShowprompt = true;
  }

  /** Whether a chosen roll for each of its tokens brings the seat home. */
  private canUseDicecontrolFinish(seat: number): boolean {
    const { board } = this;
    const finishing = board.getCanUseDicecontrolFinishList(seat).length;
    const stock = this.roster.getPlayer(seat)?.ControlCast ?? 0;
    if (finishing === 0 || stock < finishing) return false;
    if (board.getNoCanUseDicecontrolFinishList(seat).length > 0) return false;
    const needSix = board.getCanUseSixDicecontrolFinishList(seat).length;
    return !(this.threeTimesNotPickChess() && needSix === finishing);
  }

  /** The seat's tokens on the ring that an opponent can capture with one roll. */
  private threatened(seat: number): Chess[] {
    if (this.roster.getPlayer(seat)?.AvoidKickSwitch) return [];
    return this.board.getNoSafePosChessList(seat).filter((chess) => this.isThreatened(seat, chess));
  }

  private isThreatened(seat: number, chess: Chess): boolean {
    return this.view.propsCtrl.guideModel.hasBeingkicked(this.board, seat, chess);
  }

  /** Whether the seat on turn has just rolled two sixes, so that it must not choose a third. */
  private threeTimesNotPickChess(): boolean {
    this.roster.AIDiceControl = -1;
    return hasTwoSixes(this.view.propsCtrl);
  }

  // How it is said

  /** The player on this device gets a window over his bar, where it is the only one; else each bar has a bubble. */
  private hasWindow(seat: number): boolean {
    return this.game.isShowPromptGame() && seat === MyLocalSeatID;
  }

  private say(itemId: number, seat: number): void {
    // One piece of advice at a time.
    this.view.propsCtrl.guideModel.hideRollSix();
    if (this.hasWindow(seat))
      moderator.open('remark', { id: windowID.WindowID_PropsPromtPanel, args: [itemId] });
    else if (!this.game.isShowPromptGame()) {
      MessageCenter.sendMessage(MessageIDS.MsgID_LocalPropsPromtPanel, [seat, itemId]);
    }
  }

  private showPropsByItemID(itemId: number, seat: number): void {
    this.say(itemId, seat);
    MessageCenter.sendMessage(MessageIDS.MsgID_InitArrowItem, [seat, itemId]);
    this.roster.BoolIsShowprompt = true;
  }

  /** The tip about leaving the base may be shown again. */
  claearTakeOffTips(): void {
    LocalManager.clearTakeOffTipsOnlyOnce();
  }

  /** Suggestions are on in the first local power game, and then as the player leaves them. */
  initFirstLocalPropPromt(): void {
    const { game } = this;
    if (!game.reconnectState && !LocalManager.getLocalPropsTipsTimes()) {
      game.setPropsTipsSwitch(LocalManager.getLocalPropsTipsSwitch() ? 1 : 0);
    }
    MessageCenter.sendMessage(MessageIDS.MsgID_InitTipsSwitch);
  }
}
