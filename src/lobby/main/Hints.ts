import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { moderator } from '@/core/ui/moderator';
import { isOpenTime } from '@/core/util/durations';
import { isShowVersion } from '@/core/util/Version';
import { BoundComponent, type GameNode, Label, registerComponent } from '@/engine';
import { ofLanguage } from '@/text';
import { type Bubble, BubbleCfgModel } from './BubbleCfgModel';

const SHOP = 'ShopHint';
const INVITATION = 'InviteHint';

/** How long a bubble is seen, and the end of it in which it fades. */
const SECONDS = 6;
const FADE = 0.3;
/** What else comes into the lobby comes first. */
const DELAY = 1;

/**
 * Hints that have stood where the lobby shows what is said in the chat. Each does so once, and one each time when the lobby
 * comes up: whoever comes back to it looks for the chat there.
 */
const told = new Set<string>();

/**
 * The hints over the buttons of the shop and of the invitations. Each goes for good when its button was touched. They
 * and that of the friends are seen one after the other, when the lobby stands and nothing lies over it.
 */
export class Hints extends BoundComponent {
  _ShopHint!: GameNode;
  _InviteHint!: GameNode;
  _InviteSky!: GameNode;
  _BtnFreeCoin!: GameNode;
  _ApplyTip!: GameNode;
  _BtnFriends!: GameNode;
  _BtnShop!: GameNode;
  _TipsHasMail!: GameNode;
  /** The line above the buttons. It gives way to what is said about them. */
  _Notes!: GameNode;

  /** For how many seconds each bubble has been seen since the lobby came up. */
  private readonly seen = new Map<GameNode, number>();
  private waited = 0;
  /** Which has taken the chat's line since then. */
  private speaker?: GameNode;

  override onLoad(): void {
    MessageCenter.addListen(this, this.updateShopHint, MessageIDS.MsgID_UpdatePersonalData);
    MessageCenter.addListen(this, this.updateShopHint, MessageIDS.MsgID_UpdateShopHint);
    MessageCenter.addListen(this, this.updateShopHint, MessageIDS.MsgID_ChangeLanguage);
    MessageCenter.addListen(this, this.showInvitHint, MessageIDS.MsgID_ChangeLanguage);
  }

  /** The lobby has just come up. */
  override onEnable(): void {
    this.seen.clear();
    this.waited = 0;
    this.speaker = undefined;
    for (const [bubble] of this.bubbles) bubble.opacity = 0;
  }

  /** Each with the button that it is about, the most important one first. */
  private get bubbles(): [bubble: GameNode, button: GameNode][] {
    return [
      [this._ApplyTip, this._BtnFriends],
      [this._InviteHint, this._BtnFreeCoin],
      [this._ShopHint, this._BtnShop],
    ];
  }

  override update(dt: number): void {
    this.waited += dt;
    const guide = this.node.parent?.getChildByName('GameGuide');
    const isGuided = guide?.active === true;
    this.placeInvitation();
    for (const [bubble, button] of this.bubbles) {
      if (!bubble.active) this.seen.delete(bubble);
      const seen = this.seen.get(bubble) ?? 0;
      const isDue = !isGuided && bubble.active && this.waited > DELAY && seen < SECONDS;
      const isOn = isDue && this.hasPlace(bubble) && moderator.mayPoint(bubble, button);
      if (isOn && this.isInLine(bubble)) this.takeLine(bubble);
      bubble.opacity = isOn ? 255 * Math.min(1, (SECONDS - seen) / FADE) : 0;
      if (isOn) this.seen.set(bubble, seen + dt);
    }
    const isWelcomed = guide?.findDeep('_Text')?.activeInTree === true;
    const isTold = this.bubbles.some(([bubble]) => bubble.opacity > 0 && this.isInLine(bubble));
    this._Notes.active = !isWelcomed && !isTold && this._TipsHasMail.children.length === 0;
  }

  /** Beside the logo, over its button; a short screen has no logo, and all is said in the line above the buttons. */
  private placeInvitation(): void {
    const { middle } = this.hasSky ? this._InviteSky : this.node.child('Notes');
    this._InviteHint.position = this._InviteHint.parent?.toLocal(middle.x, middle.y) ?? middle;
  }

  private get hasSky(): boolean {
    return this.node.child('Logo').activeInTree;
  }

  private hasPlace(bubble: GameNode): boolean {
    if (!this.isInLine(bubble) || bubble === this.speaker) return true;
    return !this.speaker && !told.has(bubble.name);
  }

  private takeLine(bubble: GameNode): void {
    this.speaker = bubble;
    // Others can ask to be friends at any time.
    if (bubble !== this._ApplyTip) told.add(bubble.name);
  }

  private isInLine(bubble: GameNode): boolean {
    return bubble !== this._InviteHint || !this.hasSky;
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
    for (const label of node.getComponentsInChildren(Label))
      label.text = ofLanguage(hint ?? undefined, 'showText') ?? '';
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
