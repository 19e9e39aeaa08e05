import { ConstDefine } from '@/core/const/ConstDefine';
import { type WindowArgsOf, windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { setText } from '@/core/ui/setText';
import { UIBaseWindow } from '@/core/ui/UIBaseWindow';
import { UIManager } from '@/core/ui/UIManager';
import { FormatCoins2 } from '@/core/util/amounts';
import { getSliptText } from '@/core/util/names';
import { application, type GameNode, registerComponent, screen } from '@/engine';
import { SNSReport } from '@/login/reports/SNSReport';
import { GameUsageSubTypes, ReportType } from '@/login/reports/SnsType';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { ownCoins } from '@/player/ownCoins';
import { WHOLE_PROFILE } from '@/protocol/lobby/personalInfo';
import { onChatSwitch } from '@/social/chat/onChatSwitch';
import '@/match/online/services';
import { levelText } from '@/social/profile/statistics';
import { writeTiles } from '@/social/profile/Tile';
import { textOf } from '@/text';
import type { PlayerInfoItem } from '../state/PlayerInfoItem';
import { isFar } from '../state/sides';
import { tableLayout } from '../state/tableLayout';
import { CardFriend } from './CardFriend';
import { GiftShelf } from './GiftShelf';

const UNKNOWN = '-';
/** From the middle of a portrait to the card, and from there to the window's side. */
const BESIDE_PORTRAIT = 84;
const EDGE = 12;
const OWN: number = ConstDefine.MyLocalSeatID;

const roster = () => DataModelManager.getModel('PlayerInfoModel');
const game = () => DataModelManager.getModel('SessionModel');

/** The card of a player at an online table: who he is, and what one can do with him. */
export class InGamePlayerInfo extends UIBaseWindow {
  _Card!: GameNode;
  _Pointer!: GameNode;
  _Name!: GameNode;
  _Level!: GameNode;
  _Coins!: GameNode;
  _Counts!: GameNode;
  _Gifts!: GameNode;
  _Actions!: GameNode;
  _ChatBlocked!: GameNode;
  _ChatLabel!: GameNode;
  _GiftBlocked!: GameNode;
  _GiftLabel!: GameNode;

  private curSeatId = OWN;
  private curPlayerInfo?: PlayerInfoItem;
  private curUin?: PlayerInfoItem['playerUin'];

  override InitWindowOnLoad(): void {
    super.InitWindowOnLoad();
    // Who has switched the chat off hears nobody, and may begin with one.
    if (!game().isOpenChat) for (const player of roster().players()) player.isBlockChat = true;
    MessageCenter.addListen(this, this.onPlayerLeft, MessageIDS.MsgID_RemovePlayer);
    MessageCenter.addListen(
      this,
      ({ localseatID }) => this.onPlayerLeft(localseatID),
      MessageIDS.MsgID_OnOtherExit,
    );
    MessageCenter.addListen(this, this.onCardChanged, MessageIDS.MsgID_AddPlayerInfo);
    MessageCenter.addListen(this, this.close, MessageIDS.MsgID_OnlineGameStart);
    application.on('resize', this.place, this);
  }

  override get isPassing(): boolean {
    return true;
  }

  override ShowWindow([seat]: WindowArgsOf<typeof windowID.WindowID_InGamePlayerInfo>): void {
    super.ShowWindow();
    UIManager.getInstance().closePromt();
    this._Card.active = false;
    this.curSeatId = seat;
    this.curPlayerInfo = roster().getPlayer(seat);
    this.curUin = this.curPlayerInfo?.playerUin;
    const player = this.curPlayerInfo;
    if (!player) {
      MirvoFacade.getLogger().error(`nobody sits at ${seat}`);
      return;
    }
    this.SetNodeState([this._Gifts, this._Actions], seat !== OWN);
    this.showBlocks(player);
    this.ask(player);
  }

  private ask(player: PlayerInfoItem): void {
    for (const label of [this._Name, this._Level]) setText(label, UNKNOWN);
    writeTiles(this._Counts, [UNKNOWN, UNKNOWN]);
    // The table does not hear what he pays elsewhere, or for gifts.
    setText(this._Coins, FormatCoins2(player.seatId === OWN ? ownCoins() : player.money));
    MirvoFacade.getHallManager().queryTarvoPersonalInfo(WHOLE_PROFILE, player, (_result, info) => {
      if (!this.isValid || player !== this.curPlayerInfo || !this.node.active) return;
      const known = info?.Result === 0 ? info : undefined;
      if (known) {
        setText(this._Name, getSliptText(known.NickName, ConstDefine.NAME_MAX_LENGTH));
        setText(this._Level, levelText(known.Score));
        writeTiles(this._Counts, [String(known.AllTotal), String(known.AllWin)]);
      }
      this.open();
      this.getComponent(CardFriend)?.offer(player, known);
    });
  }

  private open(): void {
    this._Card.active = true;
    this.teScale?.play();
    this.place();
    if (this.curPlayerInfo) this.getComponent(GiftShelf)?.offerTo(this.curPlayerInfo);
  }

  /** Puts the card beside the portrait, towards the middle of the table, and keeps it in the window. */
  private place(): void {
    const card = this._Card;
    const { places, seat: scale } = tableLayout();
    const portrait = places[this.curSeatId] ?? { x: 0, y: 0 };
    const inwards = isFar(this.curSeatId) ? -1 : 1;
    const within = (value: number, whole: number, part: number) => {
      const room = Math.max(0, (whole - part) / 2 - EDGE);
      return Math.max(-room, Math.min(room, value));
    };
    const x = within(portrait.x, screen.width, card.width);
    const y = portrait.y + inwards * (BESIDE_PORTRAIT * scale + card.height / 2);
    card.setPosition(x, within(y, screen.height, card.height));
    this._Pointer.setPosition(portrait.x - x, (-inwards * card.height) / 2);
    this._Pointer.scaleY = inwards;
  }

  private onPlayerLeft(seat: number): void {
    if (seat === this.curSeatId) this.close();
  }

  /** Who has never come is replaced by somebody else. */
  private onCardChanged(): void {
    if (this.node.active && roster().getPlayer(this.curSeatId)?.playerUin !== this.curUin) this.close();
  }

  // What the player wants to hear and see of him

  private showBlocks({ isBlockChat, isBlockGift }: PlayerInfoItem): void {
    const text = (isBlocked: boolean) => textOf(`label_text.Game_info_${isBlocked ? 'unblock' : 'block'}`);
    setText(this._ChatLabel, text(isBlockChat));
    setText(this._GiftLabel, text(isBlockGift));
    this.SetNodeState([this._ChatBlocked, this._GiftBlocked], [isBlockChat, isBlockGift]);
  }

  _onBtnBlockChatTouchEnd(): void {
    const player = this.curPlayerInfo;
    if (!player) return;
    const block = (isBlocked: boolean) => {
      player.isBlockChat = isBlocked;
      this.showBlocks(player);
    };
    onChatSwitch(
      () => {
        block(false);
        MessageCenter.sendMessage(MessageIDS.MsgID_UpdateChatBtnOpacity, undefined, false);
      },
      () => block(!player.isBlockChat),
    );
  }

  _onBtnBlockGiftTouchEnd(): void {
    const player = this.curPlayerInfo;
    if (!player) return;
    player.isBlockGift = !player.isBlockGift;
    this.showBlocks(player);
    const { GU_Other_Gift_Close, GU_Other_Gift_Open } = GameUsageSubTypes;
    const change = player.isBlockGift ? GU_Other_Gift_Close : GU_Other_Gift_Open;
    SNSReport.notifyReport(ReportType.GameUsageSnsType, change);
  }

  _onBtnReportEntryTouchEnd(): void {
    const player = this.curPlayerInfo;
    if (!player) return;
    const args: [number, string] = [player.playerUin, player.nickName];
    UIManager.getInstance().ShowWindow(windowID.WindowID_ReportPanel, args);
  }
}

registerComponent('InGamePlayerInfo', InGamePlayerInfo);
