import { type Bubble, BubbleCfgModel } from '@/core/config/BubbleCfgModel';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { isOpenTime } from '@/core/util/durations';
import { isShowVersion } from '@/core/util/Version';
import { BoundComponent, type GameNode, Label, registerComponent } from '@/engine';

const SHOP = 'ShopHint';
const INVITATION = 'InviteHint';

/** How long a bubble is seen, and the end of it in which it fades. */
const SECONDS = 6;
const FADE = 0.3;
/** What else comes into the lobby comes first. */
const DELAY = 1;

/**
 * The hints over the buttons of the shop and of the invitations. Each goes for good when its button was touched. They
 * and the other bubbles of the lobby are seen one after the other, so that the player can find his way between them.
 */
export class Hints extends BoundComponent {
  _ShopHint!: GameNode;
  _InviteHint!: GameNode;
  _BtnFreeCoin!: GameNode;
  _ApplyTip!: GameNode;
  _TipsHasMail!: GameNode;

  /** For how many seconds each bubble has been seen since the lobby came up. */
  private readonly seen = new Map<GameNode, number>();
  private waited = 0;

  override onLoad(): void {
    MessageCenter.addListen(this, this.updateShopHint, MessageIDS.MsgID_UpdatePersonalData);
    MessageCenter.addListen(this, this.updateShopHint, MessageIDS.MsgID_UpdateShopHint);
  }

  /** The lobby has just come up. */
  override onEnable(): void {
    this.seen.clear();
    this.waited = 0;
  }

  override update(dt: number): void {
    this.waited += dt;
    const guide = this.node.parent?.getChildByName('GameGuide');
    let isTaken = this.waited < DELAY || guide?.active === true || this._TipsHasMail.children.length > 0;
    for (const bubble of [this._ApplyTip, this._InviteHint, this._ShopHint]) {
      if (!bubble.active) this.seen.delete(bubble);
      const seen = this.seen.get(bubble) ?? 0;
      const isOn = bubble.active && !isTaken && seen < SECONDS;
      bubble.opacity = isOn ? 255 * Math.min(1, (SECONDS - seen) / FADE) : 0;
      if (isOn) this.seen.set(bubble, seen + dt);
      isTaken ||= isOn;
    }
  }

  updateShopHint(): void {
    const hint = BubbleCfgModel.getMainDatas(SHOP);
    this.show(this._ShopHint, hint && isOpenTime(hint.ShowTime ?? '0') ? hint : null);
  }

  showInvitHint(): void {
    this.show(this._InviteHint, this._BtnFreeCoin.active ? BubbleCfgModel.getMainDatas(INVITATION) : null);
  }

  private show(node: GameNode, hint: Bubble | null): void {
    const isWanted = hint?.isShow && isShowVersion(hint.ShowVersion);
    node.active = Boolean(isWanted) && BubbleCfgModel.getLocalBubbleData(hint?.name ?? '') === null;
    for (const label of node.getComponentsInChildren(Label)) label.text = hint?.showText ?? '';
  }

  /** The player has found the shop by himself. */
  coinCallBack(): void {
    BubbleCfgModel.onStartBtnClick(SHOP, this._ShopHint);
  }

  hideInviteHint(): void {
    BubbleCfgModel.onStartBtnClick(INVITATION, this._InviteHint);
  }
}
registerComponent('Hints', Hints);
