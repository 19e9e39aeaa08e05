import { clack } from '@/core/audio/clack';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { setFrame } from '@/core/ui/setFrame';
import { setText } from '@/core/ui/setText';
import { UIBaseWindow } from '@/core/ui/UIBaseWindow';
import { UIManager } from '@/core/ui/UIManager';
import { FormatNum } from '@/core/util/amounts';
import { openCompliancePanel } from '@/core/util/pages';
import { type GameNode, registerComponent } from '@/engine';
import { NetworkManager } from '@/hall/NetworkManager';
import type { RoomRow } from '@/match/online/RoomCfgModel';
import { RoomManager } from '@/match/online/RoomManager';
import { ownCoins } from '@/player/ownCoins';
import { Goods } from '@/protocol/goods';
import { textOf } from '@/text';
import type { CoinPack, CoinPacks } from './coinPacks';
import { InsufficientCoinModel, stakeWindowOf } from './InsufficientCoinModel';

interface Offer {
  /** Where the player wants to play. */
  room: RoomRow;
  packs: CoinPacks;
}

declare module '@/core/const/windowID' {
  interface WindowArgs {
    WindowID_InsufficientCoinPanel: Offer;
  }
}

const COINS = String(Goods.coins);
/** Places of the packs beside each other. */
const SIDE = 142;

const windows = () => UIManager.getInstance();

/** Sells coins to a player who cannot pay the stake that he has chosen, and leads him into its room. */
export class InsufficientCoinPanel extends UIBaseWindow {
  _Tile!: GameNode;
  _UnderTile!: GameNode;
  _itemContent!: GameNode;
  _Price01!: GameNode;
  _Price02!: GameNode;

  private offer!: Offer;
  private isBuying = false;

  override InitWindowOnLoad(): void {
    super.InitWindowOnLoad();
    MessageCenter.addListen(this, this.onCoins, MessageIDS.MsgID_UpdatePlayerCoin);
  }

  /** What was paid for may come late: nobody who can pay the stake by then is to buy more. */
  private onCoins(): void {
    if (this.node.active && !this.isBuying && ownCoins() >= this.offer.room.minbean) this.close();
  }

  override ShowWindow(offer: Offer, callback?: (window: GameNode) => void): void {
    super.ShowWindow(offer, callback);
    this.offer = offer;
    this.isBuying = false;
    setText(this._Tile, textOf('InsufficientCoin.title', { num: FormatNum(offer.room.minbean) }));
    setText(this._UnderTile, textOf('InsufficientCoin.tip', { haveCoin: FormatNum(ownCoins()) }));
    const [base, discount] = offer.packs;
    this.showPack('InsufficientCoinSpr01', this._Price01, base, discount ? -SIDE : 0);
    this.showPack('InsufficientCoinSpr02', this._Price02, discount, base ? SIDE : 0);
  }

  private showPack(name: string, price: GameNode, pack: CoinPack | undefined, x: number): void {
    const slot = this._itemContent.findDeep(name);
    if (!slot) return;
    slot.active = pack !== undefined;
    slot.x = x;
    setText(price, pack?.price ?? '');
    if (!pack) return;
    setFrame(slot.findDeep('Picture'), pack.picture);
    const amount = slot.findDeep('Amount');
    if (amount) setText(amount, FormatNum(pack.coins));
  }

  _onBuy01TouchEnd(): boolean {
    return this.buy(this.offer.packs[0]);
  }

  _onBuy02TouchEnd(): boolean {
    return this.buy(this.offer.packs[1]);
  }

  /** One purchase at a time. */
  private buy(pack?: CoinPack): boolean {
    if (!pack || this.isBuying) return false;
    if (!NetworkManager.otherNetworkCheck()) return clack();
    this.isBuying = true;
    const ended = () => {
      this.isBuying = false;
    };
    const paid = () => {
      ended();
      if (pack.isGift) this.close();
      else this.showCoins(pack);
    };
    pack.buy(paid, ended);
    return clack();
  }

  /** Shows what was bought; from there the player goes to his match. */
  private showCoins(pack: CoinPack): void {
    const { room } = this.offer;
    const received = { num: COINS, count: pack.coins, callback: () => RoomManager.enter(room) };
    windows().ShowWindow(windowID.WindowID_NewDiBaoRewardPanel, received, null, undefined, false);
    this.close();
  }

  _onGoBtnTouchEnd(): void {
    const { room } = this.offer;
    InsufficientCoinModel.toScene(room.minbean, stakeWindowOf(room));
  }

  /** Opens what a purchase is subject to. */
  handler(): void {
    openCompliancePanel();
  }
}

registerComponent('InsufficientCoinPanel', InsufficientCoinPanel);
