import { ConstDefine } from '@/core/const/ConstDefine';
import { keptItems } from '@/core/const/itemKinds';
import { PlayerStates } from '@/core/const/PublicEnum';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS, type PayloadOf } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { UIManager } from '@/core/ui/UIManager';
import { TimerManager } from '@/core/util/TimerManager';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { GameEventType } from '../board/records';
import { EventPick } from '../events/EventPick';
import { EventRoundItem } from '../events/EventRoundItem';
import { itemView, loadPowerPrefabs } from '../power/rules/powerPrefabs';
import { endSuggestions } from '../power/suggestions';
import type { PropsComponent } from '../power/view/PropsComponent';
import { classicQuarters, type Quarters } from '../power/view/serverSquares';
import type { ChangeState } from '../state/PlayerInfoModel';
import { doubleRoll, endDoubling } from '../state/turn';
import type { Chess } from '../token/Chess';
import { OnlineCtrl } from './OnlineCtrl';
import type { ReplayRecord } from './replay';
import { fetchAnew } from './turnNotices';
import { isUndoPossible } from './undo';

const { DoubleCastData, ControlCastData } = ConstDefine.PropsType;
const SELF = ConstDefine.MyLocalSeatID;

/** So many messages may wait for the pictures of the items; with more the match is fetched anew. */
const MOST_WAITING = 5;

/** Messages that tell nothing of the board: fetching it anew does not bring them again. */
const notOfTheBoard = [MessageIDS.MsgID_ShowPropBuyHint];

/** Seconds until pictures that have stayed away are asked for once more. */
const ASK_AGAIN = 1;

/** Seconds until the bar shows what was found. */
const FOUND = 1;

/** Where bought items come from, in the game panel's space. */
const storePlace = { x: 0, y: 50 };

/** An online power game: the server knows the items, and what each of them does. */
export class PropsOnlineCtrl extends OnlineCtrl {
  propsCom: PropsComponent | null = null;

  override initMessage(): void {
    super.initMessage();
    MessageCenter.addListen(this, this.onInitPropsPanel, MessageIDS.MsgID_InitPropsPanel);
    MessageCenter.addListen(this, this.playerUseProps, MessageIDS.MsgID_PlayerUseProps);
    MessageCenter.addListen(this, this.onEventPick, MessageIDS.MsgID_EventPick);
    MessageCenter.addListen(this, this.onEventGenItem, MessageIDS.MsgID_EventGenItem);
    MessageCenter.addListen(this, this.byuSucceeds, MessageIDS.MsgID_PropByuSucceeds);
    MessageCenter.addListen(this, this.onCastStart, MessageIDS.MsgID_Cast);
  }

  // The start

  override gameStart(): void {
    super.gameStart();
    this.gameModel.initPanelFinished = false;
    this.loadItems(MessageCenter.hold());
  }

  /** The others play on meanwhile, so that what stays away is asked for until it comes. */
  private loadItems(release: () => void): void {
    loadPowerPrefabs((hasCome) => {
      if (!hasCome && !this.isLeft) {
        TimerManager.addTimeCallBack(ASK_AGAIN, () => this.loadItems(release));
        return;
      }
      this.loadPrefabFinished();
      release();
    });
  }

  private loadPrefabFinished(): void {
    const { gameModel, playerModel, gameNode } = this;
    if (this.isLeft) return;
    this.propsCom = itemView(gameNode, gameModel.propsComponentName, this);
    gameModel.initPanelFinished = true;
    if (MessageCenter.getCacheCount() > MOST_WAITING) fetchAnew(notOfTheBoard);
    const self = playerModel.GetSelfInfo();
    if (self && !gameModel.reconnectState) self.HasPresent = 0;
    this.showItemBar();
    MessageCenter.sendMessage(MessageIDS.MsgID_PropsShareRedDot);
  }

  /** While the server plays for this player, the way to end that stands in its place. */
  private showItemBar(): void {
    const { isWatchingWin, isFinishGame } = this.gameModel;
    const isUsable = this.playerModel.TrustState === 0 && !isWatchingWin && !isFinishGame;
    MessageCenter.sendMessage(MessageIDS.MsgID_SetPropsItemInfo, [isUsable], false);
  }

  /** The server's numbers of the squares that can hold an item. */
  getMapPoints(): Quarters {
    return classicQuarters;
  }

  /** The first turn of a match. */
  onCastStart(): void {
    for (const { itemId, itemNum } of DataModelManager.getModel('MiniGameModel').itemInfoList) {
      this.setStock(SELF, itemId, itemNum);
    }
  }

  onInitPropsPanel(): void {
    this.layItems();
  }

  /** Lays out the items that the server has listed; `areThere` lets them appear without a show. */
  protected layItems(areThere = false): void {
    this.propsCom?.hideItems();
    this.propsCom?.initPropsItem(areThere);
  }

  /** Notes how many items of a kind a seat holds, and shows it. */
  private setStock(seat: number, itemId: number, count: number): void {
    this.playerModel.getPlayer(seat)?.setItemIdPropsCount(itemId, count);
    MessageCenter.sendMessage(MessageIDS.MsgID_InitSelfProps, [itemId, Math.max(0, count), seat]);
  }

  override onSettle(lastStep?: number): void {
    super.onSettle(lastStep);
    const windows = UIManager.getInstance();
    windows.HideWindow(windowID.WindowID_PropsUsedExplainPanel);
    windows.HideWindow(windowID.WindowID_SelectDicePanel);
  }

  override onReplay(): void {
    this.propsCom?.onReplayGame();
    super.onReplay();
  }

  // Rolling

  protected override requestCast(): void {
    const { gameModel, playerModel } = this;
    if (playerModel.requstItemID === DoubleCastData) {
      doubleRoll(gameModel, gameModel.GMDiceCount || this.currentRoll);
    }
    MirvoFacade.getGameSoManager().requestCast(1, Number(isUndoPossible()), 0);
  }

  /** Whatever a seat uses, its roll and its tokens follow. */
  playerUseProps([used, serverSeat]: PayloadOf<'PlayerUseProps'>): void {
    for (const { Type, Event } of used.Event.tvalue) {
      if (Type.tvalue === GameEventType.roundItem) {
        EventRoundItem.DisposeEvent(this, serverSeat, Event.RoundItemEvent);
      }
    }
  }

  override onPlayDiceEnd(): void {
    endSuggestions();
    super.onPlayDiceEnd();
  }

  protected override get face(): number {
    return this.gameModel.LastPrposDiceCount || this.currentRoll;
  }

  protected override earnsRoll(): boolean {
    const { LastPrposDiceCount, PropsLuckyPoint } = this.gameModel;
    return LastPrposDiceCount > 0 || PropsLuckyPoint === this.currentRoll || super.earnsRoll();
  }

  override onTrust(trust: { trustState: number }): void {
    super.onTrust(trust);
    this.showItemBar();
    this.localPlayerView?.changeStateCloseWindow();
  }

  override onChangeState(change: ChangeState): void {
    super.onChangeState(change);
    const { seatId, state } = change;
    this.localPlayerView?.changeStateCloseWindow();
    if (state === PlayerStates.PS_PlayDice) {
      this.playerModel.UsedPropsItemID = -1;
      endDoubling(this.gameModel);
      MessageCenter.sendMessage(MessageIDS.MsgID_SetRequestPropsByOnce, [1, true]);
      MessageCenter.sendMessage(MessageIDS.MsgID_UpdatePlayerDiceBgSize, [seatId, false], false);
      this.showPromt(seatId);
    }
    MessageCenter.sendMessage(MessageIDS.MsgID_SetItemBtnAni, [seatId, state]);
  }

  /** May suggest an item to a beginner whose turn begins. */
  protected showPromt(seat: number): void {
    const { playerModel, guideModel } = this;
    if (playerModel.TrustState === 0 && seat === SELF && guideModel.isNeedPrompt)
      this.propsCom?.showPromt(seat);
  }

  // Finding items

  /** An item never shares its square: this player's token finds one, or captures, or neither. */
  protected override selfMoveEnd(seat: number, chess: Chess): void {
    const { checkerBoard, gameModel, playerModel } = this;
    const square = checkerBoard.squareOf(chess);
    // The finder is who moves, though the token may be his partner's.
    const found = square?.IsGetProps(playerModel.getPlayer(gameModel.CurSeat)?.SeverSeatId ?? -1);
    if (square && found) EventPick.DisposeEvent(checkerBoard, seat, found, square.ID - 1);
    this.hasCaptured = !found && this.canKickChess(seat, chess);
    endDoubling(gameModel);
    MessageCenter.sendMessage(MessageIDS.MsgID_SetPlayerShowPropsIcon, [0, seat]);
  }

  onEventPick([seat, itemId, , square]: PayloadOf<'EventPick'>): void {
    this.propsCom?.deletePropsLocalView(itemId, square);
    this.propsCom?.otherPlayerGetPropsAni(itemId, seat);
    this.playerModel.getPlayer(seat)?.addPickItemCount(itemId);
    this.timerKey1 = TimerManager.addTimeCallBack(FOUND, () => this.showStock(seat, itemId));
  }

  onEventGenItem([itemId, place]: PayloadOf<'EventGenItem'>): void {
    this.propsCom?.addPropsLocalView(itemId, place);
  }

  /** The player has bought an item. */
  byuSucceeds(itemId: number): void {
    this.playerModel.GetSelfInfo()?.addItemIdPropsCount(itemId);
    this.showStock(SELF, itemId);
    this.propsCom?.moveToAniProps(itemId, storePlace);
    UIManager.getInstance().HideWindow(windowID.WindowID_PropsUsedExplainPanel);
  }

  /** Shows in the bar that an item has come. */
  private showStock(seat: number, itemId: number): void {
    const count = this.playerModel.getPlayer(seat)?.getItemIdPropsCount(itemId);
    if (count === undefined) return;
    MessageCenter.sendMessage(MessageIDS.MsgID_GetPropsAni, [itemId, count, seat]);
    MessageCenter.sendMessage(MessageIDS.MsgID_InitSelfProps, [itemId, count, seat]);
  }

  // Coming back

  override onRconnectInfo(restored: PayloadOf<'RconnectInfo'>): void {
    const { gameModel, playerModel, propsCom } = this;
    const seats = restored.playerInfo as readonly ReplayRecord[];
    const onTurn = seats.find(({ localSeatID }) => localSeatID === restored.turn);
    const isDoubled = onTurn?.RecDoublePropsSwitch === 1;
    endDoubling(gameModel, isDoubled ? Array.from(onTurn.CastPoint ?? []).at(-1) : 0);
    super.onRconnectInfo(restored);
    for (const seat of seats) this.restoreItems(seat);
    this.showItemBar();
    if (isDoubled) playerModel.UsedPropsItemID = DoubleCastData;
    else if (onTurn?.RecControlDiceSwitch === 1) playerModel.UsedPropsItemID = ControlCastData;
    playerModel.getPropsShareStatue();
    this.showPromt(gameModel.CurSeat);
    propsCom?.closePropsIcon();
    this.layItems(true);
    gameModel.CutBackstage = 1;
  }

  /** Gives a player what he had. */
  private restoreItems({ localSeatID: seat, PlaneBuf, RoundItem }: ReplayRecord): void {
    const player = this.playerModel.getPlayer(seat);
    if (!player) return;
    player.AvoidKickSwitch = PlaneBuf[0] === 1;
    this.checkerBoard.ChessProtectiveCover([seat, Number(player.AvoidKickSwitch)]);
    player.clearPropsCount();
    for (const kind of keptItems) {
      this.setStock(seat, kind, RoundItem.find(({ ID }) => ID.tvalue === kind)?.Num.tvalue ?? 0);
    }
  }
}
