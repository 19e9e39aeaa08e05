import { ConstDefine } from '@/core/const/ConstDefine';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { LocalManager } from '@/core/storage/LocalManager';
import { setFrame } from '@/core/ui/setFrame';
import { setText } from '@/core/ui/setText';
import { UIManager } from '@/core/ui/UIManager';
import { FormatNum } from '@/core/util/amounts';
import { BoundComponent, clock, type GameNode, instantiate, type Prefab, registerComponent } from '@/engine';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { GameSvrErrorCode } from '@/protocol/GameSvrErrorCode';
import { ERR_GIVEGIFT_LACK_GEM, ERR_GIVEGIFT_OTHER_PRICE, giftPrices } from '@/protocol/gamesvr';
import { textOf } from '@/text';
import '../gifts/charmModel';
import type { CharmGift } from '../gifts/charmModel';
import '../online/services';
import '../online/tableServices';
import type { PlayerInfoItem } from '../state/PlayerInfoItem';
import { hangAt } from './hangAt';

const { CharmBuyType, GiftSendInterval, goodsType, MyLocalSeatID } = ConstDefine;
const TIP_WIDTH = 560;
/** The hint lies over the heading, which says as much, and clear of the price below that. */
const TIP_LIFT = 12;

const charm = () => DataModelManager.getModel('charmModel');

/** The gifts on a player's card. Each touch throws one, and leaves a pause before the next at the same seat. */
export class GiftShelf extends BoundComponent {
  _Gifts!: GameNode;
  _CoinPrice!: GameNode;
  _GemPrice!: GameNode;
  _CoinGifts!: GameNode;
  _GemGifts!: GameNode;
  _Pause!: GameNode;
  _PauseLabel!: GameNode;
  _TipsSendGift!: GameNode;

  giftCell!: Prefab;

  private player?: PlayerInfoItem;
  /** By seat: when a gift was thrown there last, in s. */
  private readonly last: number[] = [];

  override onLoad(): void {
    this.fill();
    MessageCenter.addListen(this, this.fill, 'TablesInUse');
    const gemText = this._GemPrice.getChildByName('Text');
    if (gemText) setText(gemText, textOf('ChatEmoji.Game_Gift_Gem_Price', { value: giftPrices.gem }));
    MessageCenter.addListen(this, this.sendResult, MessageIDS.MsgID_charmResult);
    this.schedule(() => this.showPause(), 1);
  }

  /** Shows what is thrown now, and how many at once: the operators may have changed it since the match began. */
  private fill(): void {
    charm().loadCharmSetting();
    for (const cell of [...this._CoinGifts.children, ...this._GemGifts.children]) cell.destroy();
    for (const gift of charm().CharmItemsCfgData) {
      const ways = String(gift.buyType ?? CharmBuyType.Coins);
      if (ways.includes(String(CharmBuyType.Coins))) this.add(gift, this._CoinGifts, 'coin');
      if (ways.includes(String(CharmBuyType.Gem))) this.add(gift, this._GemGifts, 'gem');
    }
    this._CoinPrice.active = this._CoinGifts.children.length > 0;
    this._GemPrice.active = this._GemGifts.children.length > 0;
  }

  private add(gift: CharmGift, shelf: GameNode, money: 'coin' | 'gem'): void {
    const cell = instantiate(this.giftCell);
    shelf.addChild(cell);
    setFrame(cell.child('Picture'), `emoji/${gift.atlasname}`);
    cell.child('Count').active = gift.giftCount > 1;
    setText(cell.child('CountLabel'), `x${gift.giftCount}`);
    setFrame(cell.child('Money'), `lobby/${money}`);
    const price = giftPrices[money] * gift.giftCount;
    setText(cell.child('Price'), FormatNum(price));
    cell.on('click', () => this.reqSendGift(gift, price));
  }

  /** Takes the player whom the gifts are for. */
  offerTo(player: PlayerInfoItem): void {
    this.player = player;
    this.showPause();
    if (player.seatId !== MyLocalSeatID) this.tipsSendGift();
  }

  private reqSendGift({ id, giftCount, NewGiftId }: CharmGift, price: number): void {
    const { player } = this;
    const { tableId } = DataModelManager.getModel('GameInfoModel');
    if (!player || tableId === -1) return;
    if (this.secondsLeft(player.seatId) === 0) {
      const itemID = giftCount > 1 && NewGiftId ? NewGiftId : id;
      charm().playerList.push({ id: player.seatId, itemID });
      MirvoFacade.getGameSoManager().sendCharmGift(player.playerUin, tableId, itemID, price);
      this.last[player.seatId] = clock.elapsed() / 1000;
    }
    UIManager.getInstance().HideWindow(windowID.WindowID_InGamePlayerInfo);
  }

  /** Until another gift can be thrown at a seat. */
  private secondsLeft(seat: number): number {
    const past = clock.elapsed() / 1000 - (this.last[seat] ?? Number.NEGATIVE_INFINITY);
    return Math.max(0, GiftSendInterval - Math.floor(past));
  }

  private showPause(): void {
    const left = this.player ? this.secondsLeft(this.player.seatId) : 0;
    this._Pause.active = left > 0;
    if (left === 0) return;
    setText(this._PauseLabel, `${textOf('Tips.Game_gift_sendtoofast')} (${left}s)`);
    const { width, height, middle } = this._Gifts;
    this._Pause.setSize(width, height);
    this._Pause.position = this._Pause.parent?.toLocal(middle.x, middle.y) ?? { x: 0, y: 0 };
  }

  /** Why a gift was not given. */
  private sendResult(code: number): void {
    const thrown = charm().playerList.shift();
    const offer = (text: string, selectGoodType: number) =>
      UIManager.getInstance().CommonOpenShopAlert({ tipContent: textOf(text), selectGoodType });
    if (code === GameSvrErrorCode.ERR_GIVEGIFT_NOT_FOUND_DST_PLAYER) {
      // A computer player: this game shows it by itself.
      if (!thrown) return;
      const gift = { startPlayer: MyLocalSeatID, targetPlayer: thrown.id, ItemID: thrown.itemID };
      MessageCenter.sendMessage(MessageIDS.MsgID_AIUseMagicEmoji, gift, false);
    } else if (code === GameSvrErrorCode.ERR_GIVEGIFT_SO_NOT_ALLOW_CHARGE_MONEY) {
      offer('AlertText.Store_buy_tips', goodsType.Coins);
    } else if (code === ERR_GIVEGIFT_LACK_GEM) {
      offer('ChatEmoji.Not_Enough_Gem', goodsType.Gem);
    } else if (code !== ERR_GIVEGIFT_OTHER_PRICE)
      MirvoFacade.getLogger().error(`a gift was not given: ${code}`);
  }

  /** Tells once in a player's life what the gifts are for; the hint about friends has its turn, too. */
  private tipsSendGift(): void {
    const isTurn =
      LocalManager.getTipsAddFriensGamePage() ||
      (LocalManager.getTipsHereSendGift() ?? 0) >= (LocalManager.getTipsProfileAddFriens() ?? 0);
    this._TipsSendGift.active = !LocalManager.getTipsSendThisPlayerGift() && Boolean(isTurn);
    if (!this._TipsSendGift.active) return;
    hangAt(this._TipsSendGift, this._CoinGifts, 1);
    this._TipsSendGift.y += TIP_LIFT;
    UIManager.getInstance().tipsPromt(
      {
        parentNode: this._TipsSendGift,
        text: textOf('Tips.Tips_Send_This_Player_Gift'),
        contentWidth: TIP_WIDTH,
      },
      () => LocalManager.setTipsSendThisPlayerGift(),
    );
  }
}

registerComponent('GiftShelf', GiftShelf);
