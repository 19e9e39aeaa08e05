/*
 * Plays gift messages one at a time. While nothing is showing, `update` asks the model for a gift
 * on each frame; `show` slides in the giver, `play` runs the scene, and `showMarquee` ends the
 * round. `isShowing` is the lock that holds back the next gift: it is set in `show` and released
 * at the end of the marquee or by `stop`. Each path through these steps has to release it, or no
 * further gift plays.
 */
import { AnimationStage } from '@/chat/AnimationStage';
import type { GiftAnimation } from '@/chat/EmojiModel';
import { UISoundManager } from '@/core/audio/UISoundManager';
import { DataModelManager } from '@/core/model/DataModelManager';
import { setFrame } from '@/core/ui/setFrame';
import { setText } from '@/core/ui/setText';
import { getSliptText } from '@/core/util/names';
import { HeadAtlasModel } from '@/core/widgets/HeadAtlasModel';
import {
  BoundComponent,
  call,
  delay,
  easeOut,
  type GameNode,
  moveTo,
  registerComponent,
  Sprite,
  sequence,
} from '@/engine';
import { ChatMessageLinkSymbol } from '@/protocol/lobby/chat';
import type { ChatMsgInfo } from '@/social/MainChatModel';

/** How long a scene takes whose table tells nothing, in s. */
const USUAL_SECONDS = 3;
const MARQUEE_SECONDS = 2;

/** Plays the gifts of the chat that is on display, one after the other: who gives, a little scene, and his name in lights. */
export class GiftShow extends BoundComponent {
  _MessagePop!: GameNode;
  _Marquee!: GameNode;
  _GiftNode!: GameNode;

  private stage!: AnimationStage;
  private isShowing = false;

  override onLoad(): void {
    this.stage = new AnimationStage(this._GiftNode);
    this._MessagePop.active = false;
    this._Marquee.active = false;
  }

  override update(): void {
    if (this.isShowing) return;
    const gift = DataModelManager.getModel('MainChatModel').getGiftChatData();
    if (gift) this.show(gift);
  }

  private show(gift: ChatMsgInfo): void {
    const [id = ''] = gift.messageContent.split(ChatMessageLinkSymbol);
    const animation = DataModelManager.getModel('EmojiModel').getGiftAnimationInfo(Number(id));
    // The lock is not yet set here, so a gift without an animation is passed over and the next
    // frame asks again.
    if (!animation) return;
    this.isShowing = true;
    const pop = this._MessagePop;
    this.fill(pop, gift);
    // Half of both widths puts the banner just outside the window. With a window of 750 and a
    // banner of 300 it starts at -525, stops at -225 flush with the left edge, and leaves at 525.
    const beyond = (this.node.width + pop.width) / 2;
    pop.x = -beyond;
    pop.runAction(
      sequence(
        moveTo(0.2, (pop.width - this.node.width) / 2, pop.y, easeOut),
        delay(0.5),
        call(() => this.play(animation, gift)),
        delay(0.5),
        moveTo(0.5, beyond, pop.y),
        call(() => {
          pop.active = false;
        }),
      ),
    );
  }

  private play({ giftUrl, giftPos, aniName, aniTime, soundName }: GiftAnimation, gift: ChatMsgInfo): void {
    if (!this.isShowing) return;
    const sounds = UISoundManager.getInstance();
    if (sounds.canPlayEffect()) sounds.playSound(`sound/effect/Gift/${soundName}`);
    this.stage.show(giftUrl, giftPos, (scene) => scene.play(aniName));
    // Also where the scene could not be loaded: the next gift waits.
    const end = () => {
      this.stage.clear();
      this.showMarquee(gift);
    };
    // The time runs on the holder and not on the scene, from the moment loading begins, so the
    // round ends even if no scene appears.
    this._GiftNode.runAction(sequence(delay(aniTime ?? USUAL_SECONDS), call(end)));
  }

  /** The giver of a great gift runs across the window. */
  private showMarquee(gift: ChatMsgInfo): void {
    const [id = ''] = gift.messageContent.split(ChatMessageLinkSymbol);
    const end = () => {
      this._Marquee.active = false;
      this.isShowing = false;
    };
    // Other gifts skip the marquee and release the lock at once.
    if (DataModelManager.getModel('GoodsModel').getGoodsStyle(id)?.marqueeType !== 1) {
      end();
      return;
    }
    const marquee = this._Marquee;
    this.fill(marquee, gift);
    const beyond = (this.node.width + marquee.width) / 2;
    marquee.x = beyond;
    marquee.runAction(sequence(moveTo(MARQUEE_SECONDS, -beyond, marquee.y), call(end)));
  }

  private fill(node: GameNode, { headUrl, uin, nickName, messageContent }: ChatMsgInfo): void {
    // The content holds the id, then the count, with the link symbol between them; without a count
    // the label says x1.
    const [id, count = '1'] = messageContent.split(ChatMessageLinkSymbol);
    // A movement left from the gift before would otherwise go on and could hide the node in the
    // middle of this one.
    node.stopAllActions();
    node.active = true;
    HeadAtlasModel.setPlayerHead(node.child('Iconimg').part(Sprite), headUrl, uin);
    setText(node.child('NameLab'), getSliptText(nickName));
    setText(node.child('NumLab'), `x${count}`);
    setFrame(node.child('GiftSpr'), DataModelManager.getModel('EmojiModel').getGiftSprite(Number(id)) ?? '');
  }

  /** Ends what is shown: the player looks at another chat. */
  stop(): void {
    this.isShowing = false;
    // The question marks allow for a call before `onLoad` has made the stage or the nodes are
    // bound.
    this.stage?.clear();
    for (const node of [this._GiftNode, this._MessagePop, this._Marquee]) node?.stopAllActions();
    this._MessagePop.active = false;
    this._Marquee.active = false;
  }

  override onDisable(): void {
    // The stopped actions can no longer reach their last step, so the lock has to be released here
    // for gifts to play when the node is enabled again.
    this.stop();
  }
}

registerComponent('GiftShow', GiftShow);
