import { windowID } from '@/core/const/windowID';
import { setFrame } from '@/core/ui/setFrame';
import { setText } from '@/core/ui/setText';
import { showEach } from '@/core/ui/showEach';
import { UIManager } from '@/core/ui/UIManager';
import {
  BoundComponent,
  call,
  delay,
  easeBack,
  fadeTo,
  type GameNode,
  type Prefab,
  registerComponent,
  scaleTo,
  sequence,
} from '@/engine';
import type { GiftReward, GiftStep } from '@/rewards/activities/EndlessGiftModel';
import { showReward } from '@/shop/showGoods';
import { VantryFbModel } from '@/shop/VantryFbModel';
import { textOf } from '@/text';
import { StoreCfgModel } from '../shop/StoreCfgModel';

const GLOW_SECONDS = 0.6;

/** A gift of the chain: what it holds, what it costs, and what it adds to the level. */
export class GiftItem extends BoundComponent {
  _Card!: GameNode;
  _Glow!: GameNode;
  _Goods!: GameNode;
  _Badge!: GameNode;
  _Exp!: GameNode;
  _Claim!: GameNode;
  _ClaimText!: GameNode;
  _Wait!: GameNode;
  _WaitText!: GameNode;
  _Lock!: GameNode;
  _Check!: GameNode;

  /** One of the goods. */
  cell!: Prefab;

  gift?: GiftStep;
  /** The player wants it. */
  chosen: (gift: GiftStep) => void = () => {};

  /** Only the current gift can be taken. */
  show(gift: GiftStep, isCurrent: boolean): void {
    this.gift = gift;
    this.node.active = true;
    this.node.scale = 1;
    setFrame(this._Card, isCurrent ? 'common/card_own' : 'common/card');
    this._Glow.opacity = 0;
    this._Badge.active = gift.extraExp > 0;
    this._Badge.opacity = 255;
    this._Badge.scale = 1;
    setText(this._Exp, `+${gift.extraExp}`);
    this._Claim.active = isCurrent;
    this._Wait.active = !isCurrent;
    for (const label of [this._ClaimText, this._WaitText]) setText(label, priceOf(gift));
    this._Lock.active = gift.lockState;
    this._Check.active = false;
    this.showGoods(gift.rewardList);
  }

  private showGoods(rewards: readonly GiftReward[]): void {
    const show = (cell: GameNode, { rewardId, rewardNum }: GiftReward) =>
      showReward(cell, { id: rewardId, count: rewardNum });
    showEach(this._Goods, this.cell, rewards, show, (cell, index) =>
      cell.on('click', () => this.look(index)),
    );
  }

  /** Tells what one of its goods is. */
  private look(index: number): void {
    const { rewardList: rewards = [] } = this.gift ?? {};
    UIManager.getInstance().ShowWindow(windowID.WindowID_MinutePanel, { rewards, index });
  }

  /** It has been taken, and makes room for the next one. */
  leave(seconds: number): void {
    this._Claim.active = false;
    this._Check.active = true;
    this.node.runAction(scaleTo(seconds, 0.7));
  }

  /** What it adds to the level has left it. */
  giveBadge(seconds: number): void {
    this._Badge.runAction(fadeTo(seconds, 100));
    this._Badge.runAction(
      sequence(
        scaleTo(seconds, 0.3),
        call(() => {
          this._Badge.active = false;
        }),
      ),
    );
  }

  /** It is the current one now. */
  shine(): void {
    this._Glow.runAction(
      sequence(fadeTo(GLOW_SECONDS / 3, 255), delay(GLOW_SECONDS / 3), fadeTo(GLOW_SECONDS, 0)),
    );
    this.node.runAction(sequence(scaleTo(0.1, 1.05), scaleTo(0.25, 1, 1, easeBack)));
  }

  _onClaimTouchEnd(): void {
    if (this.gift) this.chosen(this.gift);
  }

  _onWaitTouchEnd(): void {
    if (this.gift) this.chosen(this.gift);
  }
}

/** The host's price, as long as it sells the gift. */
function priceOf({ IsPayType, payProductId, payPrice }: GiftStep): string {
  if (!IsPayType) return textOf('EndlessGfit.FREE');
  const price = StoreCfgModel.getShopData(payProductId)?.moneyPrice || VantryFbModel.priceOf(payProductId);
  return price || `$ ${payPrice / 100}`;
}

registerComponent('GiftItem', GiftItem);
