import { ConstDefine } from '@/core/const/ConstDefine';
import { sellsItems } from '@/core/const/gameModes';
import { keptItems, slotOf } from '@/core/const/itemKinds';
import { PlayerStates, Status } from '@/core/const/PublicEnum';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { clearance } from '@/core/ui/clearPlace';
import { moderator } from '@/core/ui/moderator';
import { toast } from '@/core/ui/toast';
import { UIManager } from '@/core/ui/UIManager';
import { TimerManager } from '@/core/util/TimerManager';
import {
  type Animation,
  BoundComponent,
  boxOf,
  type GameNode,
  type Label,
  registerComponent,
  screen,
  type Touch,
} from '@/engine';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { textOf } from '@/text';
import { isSeatHome } from '../../board/arrivals';
import type { PlayerInfoItem } from '../../state/PlayerInfoItem';
import { tableLayout } from '../../state/tableLayout';
import type { GamePropsModel } from '../store/GamePropsModel';
import { endSuggestions, suggestionText } from '../suggestions';
import type { ItemSlot } from './ItemSlot';
import type { PowerRules } from './PropsComponent';

declare module '@/core/event/MessageIDS' {
  interface EventPayloads {
    /** A seat has found an item, and has so many of its kind now. */
    GetPropsAni: [itemId: number, count: number, seat: number];
    /** The items that a seat can use in its state pulse. */
    SetItemBtnAni: [seat: number, state: number];
    /** Slots take touches, or do not: of one kind, or with 1 all. */
    SetRequestPropsByOnce: [kind: number, usable: boolean];
    /** Says for a moment that items can be bought. */
    ShowPropBuyHint: string;
    /** What the store offers has changed. */
    UpdatePropBuyInfo: undefined;
    /** A gift for sharing: so many items of each kind for a seat; 1 when the server has given it. */
    ShareProps: [seat: number, count: number, isGift: number];
  }
}

const { PropsType, MyLocalSeatID } = ConstDefine;
const { LuckyNumData, ControlCastData, AvoidKickData } = PropsType;

const seconds = { locked: 1, bubble: 5, buyHint: 3 };
const SLOT_WIDTH = 100;
/** From the middle of the slots to the tail of their bubble, the tail, and what stays free at the screen's edge. */
const bubbleRoom = { slots: 150, tail: 26, edge: 12 };
/** Of the bubble, with the room around its text. Its tail needs some height. */
const bubbleSize = { width: 320, least: 80, beside: 36, above: 16 };
/** Room at the sides of what is said about buying, both together, some of it outside: the die takes touches around it. */
const HINT_ROOM = 64;
/** How far the bubble may stand towards the board: there are buttons in the corners of the screen. */
const shifts = Array.from({ length: 32 }, (_, index) => 4 * index);

/** The items that a player holds. A touch uses one, or explains it when it cannot be used now. */
export class PropsItemInfo extends BoundComponent {
  /** Doubled roll, chosen roll, shield. */
  slots!: ItemSlot[];
  arrow!: Animation;
  bubble!: GameNode;
  bubbleBox!: GameNode;
  bubbleText!: Label;
  /** Points at the slots from the left, and from the right. */
  bubbleTails!: GameNode[];
  buyHint!: GameNode;
  buyHintBox!: GameNode;
  buyHintText!: Label;

  private seat: number = MyLocalSeatID;
  private propsCtrl!: PowerRules;
  private readonly roster = DataModelManager.getModel('PlayerInfoModel');
  private readonly game = DataModelManager.getModel('GameInfoModel');
  private readonly store: GamePropsModel = DataModelManager.getModel('GamePropsModel');
  /** A touch was just accepted. */
  private isUsed = false;
  private timerKey = -1;
  private hintKey = -1;

  /** Serves a seat. The bar may be hidden, and works all the same. */
  init(player: PlayerInfoItem, ctrl: PowerRules): void {
    this.seat = player.seatId;
    this.propsCtrl = ctrl;
    for (const slot of this.slots) slot.clear();
    this.arrow.node.active = false;
    this.bubble.active = false;
    this.buyHint.active = false;
    MessageCenter.addListen(this, this.onInitSelfProps, MessageIDS.MsgID_InitSelfProps);
    MessageCenter.addListen(this, this.onGetProps, MessageIDS.MsgID_GetPropsAni);
    MessageCenter.addListen(this, this.setItemBtnCanUse, MessageIDS.MsgID_SetItemBtnAni);
    MessageCenter.addListen(this, this.pointAt, MessageIDS.MsgID_InitArrowItem);
    MessageCenter.addListen(this, this.enableSlots, MessageIDS.MsgID_SetRequestPropsByOnce);
    MessageCenter.addListen(this, this.setVisible, MessageIDS.MsgID_SetPropsItemInfo);
    MessageCenter.addListen(this, this.showBubble, MessageIDS.MsgID_LocalPropsPromtPanel);
    MessageCenter.addListen(this, this.onBuyHint, MessageIDS.MsgID_ShowPropBuyHint);
    MessageCenter.addListen(this, this.hide, MessageIDS.MsgID_OnReplayGame);
    MessageCenter.addListen(this, this.updateJiaHao, MessageIDS.MsgID_UpdatePropBuyInfo);
    MessageCenter.addListen(this, this.onShareProps, MessageIDS.MsgID_ShareProps);
    this.updateJiaHao();
  }

  override onDisable(): void {
    UIManager.getInstance().HideWindow(windowID.WindowID_PropsUsedExplainPanel);
  }

  override onDestroy(): void {
    TimerManager.removeTimeCallBack(this.timerKey);
    TimerManager.removeTimeCallBack(this.hintKey);
  }

  private hide(): void {
    this.node.active = false;
  }

  private setVisible([isShown]: readonly [isShown: boolean]): void {
    if (this.game.isOnlineGame()) this.node.active = isShown;
  }

  // Using an item

  _onItem0TouchEnd(): void {
    this.useSlot(0);
  }
  _onItem1TouchEnd(): void {
    this.useSlot(1);
  }
  _onItem2TouchEnd(): void {
    this.useSlot(2);
  }

  private useSlot(slot: number): void {
    const kind = keptItems[slot];
    if (kind) this.use(kind);
  }

  private use(kind: number): void {
    endSuggestions();
    if (!this.canUseProps(kind)) return;
    this.isUsed = true;
    TimerManager.addTimeCallBack(seconds.locked, () => {
      this.isUsed = false;
    });
    UIManager.getInstance().HideWindow(windowID.WindowID_PropsUsedExplainPanel);
    if (kind === ControlCastData) UIManager.getInstance().ShowWindow(windowID.WindowID_SelectDicePanel);
    else if (this.game.isOnlineGame()) this.useOnline(kind);
    else {
      MessageCenter.sendMessage(MessageIDS.MsgID_LocalPlayerUseProps, [kind, this.seat]);
      this.roster.ControlPanelPos = this.seat;
    }
  }

  private useOnline(kind: number): void {
    this.roster.requstItemID = kind;
    if (kind === AvoidKickData) {
      MirvoFacade.getGameSoManager().requestUseItem(AvoidKickData);
      return;
    }
    // A refused roll gives the die back.
    this.propsCtrl.gamePanel.enableDic(false);
    MessageCenter.sendMessage(MessageIDS.MsgID_DiceClicked);
  }

  /** Whether an item can be used now; if not, it is explained. */
  private canUseProps(kind: number): boolean {
    const { roster, game, seat } = this;
    const player = roster.getPlayer(seat);
    if (!player || this.isUsed) return false;
    if (this.getPropNum(kind) === 0) {
      this.explain(kind);
      return false;
    }
    if (seat !== game.CurSeat) {
      this.explain(kind);
      // A doubled roll that is under way needs what would be forgotten here.
      const onTurn = roster.getPlayer(game.CurSeat);
      if (onTurn?.playerState !== PlayerStates.PS_DiceCourse) roster.ClearPropsPoint();
      return false;
    }
    if (player.playerState !== PlayerStates.PS_PlayDice) {
      this.explain(kind);
      return false;
    }
    if (kind === ControlCastData) return true;
    const failure = this.failureOf(kind, player);
    if (!failure) return true;
    toast(textOf(`Tips.Tips_Game_Props_UseFail_${failure}`));
    this.explain(kind);
    return false;
  }

  /** Why an item would do nothing for the seat's tokens; empty when it would. */
  private failureOf(kind: number, player: PlayerInfoItem): string {
    const { checkerBoard } = this.propsCtrl;
    const isPlayingOn = this.game.isTeamUp() && isSeatHome(checkerBoard, this.seat);
    const seat = (isPlayingOn && this.roster.getTeamPlayer(this.seat)?.seatId) || this.seat;
    if (checkerBoard.CurStatusCount(Status.Active, seat) === 0) return 'DoubleDice';
    if (kind !== AvoidKickData) return '';
    const [first] = checkerBoard.getNoSafePosChessList(seat);
    return player.AvoidKickSwitch || !first || first.ProtectiveCoverSwitch === 1 ? 'Protection' : '';
  }

  /** Explains a kind; a window that explains another one changes to it. */
  private explain(kind: number): void {
    const slot = this.slots[slotOf(kind)];
    if (!slot) return;
    const windows = UIManager.getInstance();
    const open = windows.GetWindow(windowID.WindowID_PropsUsedExplainPanel);
    const place = slot.node.toWorld(0, slot.node.height / 2);
    const shown = [kind, this.seat, place, (touch: Touch) => this.turnTo(touch, kind)] as const;
    if (open) open.ShowWindow(shown);
    else windows.ShowWindow(windowID.WindowID_PropsUsedExplainPanel, shown);
  }

  /** The window of one kind lies over the slots: a touch on another one is meant for that. */
  private turnTo({ x, y }: Touch, explained: number): boolean {
    const other = keptItems.find((kind) => {
      const slot = this.slots[slotOf(kind)];
      return kind !== explained && slot?.button.interactable && slot.node.contains(x, y);
    });
    if (other) this.use(other);
    return other !== undefined;
  }

  // Counts

  /** How many items of a kind can be used. */
  getPropNum(kind: number): number {
    return this.slots[slotOf(kind)]?.usable ?? 0;
  }

  initPropsNum(itemId: number, count: number, seat: number): void {
    const { game } = this;
    if (game.isOnlinePropsGame() && seat !== MyLocalSeatID) return;
    const kind = game.isLocalPropsGame() && itemId > AvoidKickData ? itemId - AvoidKickData : itemId;
    const slot = this.slots[slotOf(kind)];
    if (!slot) return;
    slot.showCount(Math.max(0, count), count > 0);
    this.showPlus(kind);
  }

  private onInitSelfProps([itemId, count, seat]: readonly [number, number, number]): void {
    if (seat !== this.seat) return;
    this.initPropsNum(itemId, count, seat);
    this.refreshPulses();
  }

  private refreshPulses(): void {
    this.setItemBtnCanUse([this.seat, this.roster.getPlayerState(this.seat)]);
  }

  private updateJiaHao(): void {
    for (const kind of keptItems) this.showPlus(kind);
  }

  /** An empty slot leads to the store while that has something left. */
  private showPlus(kind: number): void {
    const slot = this.slots[slotOf(kind)];
    const offer = this.store.getPropsInfo(kind);
    if (!slot || !offer) return;
    slot.plus.active = sellsItems(this.game.mode) && slot.usable === 0 && offer.remainNum > 0;
  }

  // What a slot shows

  private setItemBtnCanUse([seat, state]: readonly [seat: number, state: number]): void {
    if (seat !== this.seat) return;
    const player = this.roster.getPlayer(seat);
    const canRoll = state === PlayerStates.PS_PlayDice && player !== undefined;
    for (const kind of keptItems) {
      const count = player?.getItemIdPropsCount(kind) ?? 0;
      if (canRoll && count > 0) this.initPropsNum(kind, count, seat);
      const isRaised = kind === AvoidKickData && player?.AvoidKickSwitch;
      this.slots[slotOf(kind)]?.showPulse(canRoll && count > 0 && !isRaised);
    }
  }

  stopItemAni(): void {
    for (const slot of this.slots) slot.stopPulse();
    this.arrow.stop();
  }

  private enableSlots([kind, usable]: readonly [kind: number, usable: boolean]): void {
    const enabled = usable || this.game.isComputerGame();
    for (const [index, { button }] of this.slots.entries()) {
      if (kind === 1 || index === slotOf(kind)) button.interactable = enabled;
    }
  }

  private onGetProps([itemId, , seat]: readonly [number, number, number]): void {
    const { game } = this;
    if (itemId === LuckyNumData || game.CutBackstage !== 1 || seat !== this.seat) return;
    if ((game.isOnlinePropsGame() || game.isComputerGame()) && seat !== MyLocalSeatID) return;
    if (!game.isLocalPropsGame() || seat === game.CurSeat) this.slots[slotOf(itemId)]?.flash();
    this.refreshPulses();
  }

  // Suggestions

  private pointAt([seat, kind]: readonly [seat: number, kind: number]): void {
    this.arrow.node.active = false;
    if (kind === 0 || seat !== this.seat) return;
    this.arrow.node.setPosition(SLOT_WIDTH * (slotOf(kind) - 1), 0);
    this.arrow.node.active = true;
    this.arrow.play();
    this.propsCtrl.gamePanel.hideHintNode(false);
  }

  private showBubble([, kind]: readonly [seat: number, kind: number]): void {
    const { game, bubble, seat } = this;
    if (!game.isLocalPropsGame()) return;
    bubble.active = false;
    if (kind === 0 || game.isFiveGame() || game.isSixGame()) return;
    moderator.show(bubble, this.node);
    this.bubbleText.text = suggestionText(kind, this.roster, game);
    this.placeBubble(seat % 2 === 0 ? 1 : -1);
    TimerManager.removeTimeCallBack(this.timerKey);
    this.timerKey = TimerManager.addTimeCallBack(seconds.bubble, endSuggestions);
  }

  /** The bubble stands towards the middle of the table, as wide as the screen lets it be. */
  private placeBubble(side: 1 | -1): void {
    const { bars, barSize } = tableLayout();
    const { x, angle } = bars[this.seat] ?? { x: 0, angle: 0 };
    const { slots, tail, edge } = bubbleRoom;
    const outwards = angle === 180 ? -side : side;
    const room = (screen.width / 2 - outwards * x) / barSize - slots - tail - edge;
    const width = Math.min(bubbleSize.width, room);
    this.bubbleText.node.width = width - bubbleSize.beside;
    const height = Math.max(bubbleSize.least, this.bubbleText.textHeight + bubbleSize.above);
    this.bubbleBox.setSize(width, height);
    const middle = side * (slots + tail + width / 2);
    // Portraits lead nowhere when all play on one device.
    const isClear = clearance(this.node, this.propsCtrl.localPlayerView.playerManagerCom?.node);
    const size = { width, height };
    const shift =
      shifts.find((y) => isClear(boxOf(this.node, middle - width / 2, y - height / 2, size))) ?? 0;
    this.bubble.setPosition(middle, shift);
    for (const [index, node] of this.bubbleTails.entries()) {
      node.active = (side === 1) === (index === 0);
      node.x = -side * (width / 2 + tail / 2 - 1);
    }
  }

  private onBuyHint(text: string): void {
    const { buyHint, buyHintBox } = this;
    this.buyHintText.text = text;
    const size = { width: this.buyHintText.textWidth + HINT_ROOM, height: buyHintBox.height };
    const isClear = clearance(this.node);
    const isPlace = (x: number) => isClear(boxOf(buyHint, x - size.width / 2, -size.height / 2, size));
    // Close below dice and buttons there may be no place. It is said again in other matches.
    const x = shifts.flatMap((shift) => [shift, -shift]).find(isPlace);
    if (x === undefined) return;
    buyHintBox.x = x;
    moderator.show(buyHint, this.node);
    TimerManager.removeTimeCallBack(this.hintKey);
    this.hintKey = TimerManager.addTimeCallBack(seconds.buyHint, () => {
      buyHint.active = false;
    });
  }

  /** Sharing the game has brought items of every kind. */
  private onShareProps([seat, count, isGift]: readonly [number, number, number]): void {
    const player = this.roster.getPlayer(MyLocalSeatID);
    if (seat !== MyLocalSeatID || !player) return;
    for (const kind of keptItems) {
      const held = (player.getItemIdPropsCount(kind) ?? 0) + count;
      player.setItemIdPropsCount(kind, held);
      this.slots[slotOf(kind)]?.showCount(held, true);
    }
    if (isGift === 1) {
      player.HasPresent = 1;
      MessageCenter.sendMessage(MessageIDS.MsgID_PropsShareRedDot);
    }
    this.refreshPulses();
  }
}

registerComponent('PropsItemInfo', PropsItemInfo);
