import { faceFrame } from '@/chat/faces';
import { UISoundManager } from '@/core/audio/UISoundManager';
import { AudioEffectName } from '@/core/const/AudioEffectName';
import { ConstDefine } from '@/core/const/ConstDefine';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { toast } from '@/core/ui/toast';
import { application, Component, registerComponent } from '@/engine';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { type BubbleLook, bubbleLook, USUAL_BUBBLE } from '@/shop/bubbleSkin';
import { textOf } from '@/text';
import '../events/EventFinish';
import '../seats/tableTalk';
import { isAtLeft, isFar } from '../state/sides';
import { tableLayout } from '../state/tableLayout';
import { PromptBox } from './PromptBox';

/** From the middle of a portrait to the tip of the bubble's tail, and up or down to the name. */
const BESIDE = 180;
const NAME = 46;
/** Where rolls can be undone, what is said at the near seats stands over the button for it. */
const OVER_UNDO = { x: 224, y: 46 };
/** From the middle of the window to where a bubble may begin. */
const EDGE = 352;
/** Between two bubbles. */
const GAP = 6;
/** The numbers of two seats at the same end of the board make this sum. */
const OPPOSITE = 3;

/** What is said at the table, in bubbles beside the seats. The children "PromptBox0" and so on belong to the seats. */
export class PromptBoxPanel extends Component {
  private readonly game = DataModelManager.getModel('GameInfoModel');

  override onLoad(): void {
    this.hideAll();
    application.on('resize', this.fit, this);
    this.fit();
    MessageCenter.addListen(this, this.onShowChatText, MessageIDS.MsgID_ShowChatText);
    MessageCenter.addListen(this, this.onPlayEmoji, MessageIDS.MsgID_PlayEmojiAnim);
    MessageCenter.addListen(this, this.onGameShowDynamicEmoji, MessageIDS.MsgID_GameShowDynamicEmoji);
    MessageCenter.addListen(this, this.hideAll, 'RefreshPanel');
  }

  /** What the game itself says stands in the usual bubble. */
  private onShowChatText([seat, text, isSystem]: readonly [number, string, boolean?]): void {
    this.show(seat, (box, look) => box.showText(text, isSystem ? USUAL_BUBBLE : look));
  }

  private onPlayEmoji([emoji, seat]: readonly [emoji: number, seat: number | string]): void {
    const frame = faceFrame(emoji);
    // One that comes too soon is left out.
    if (frame && !this.boxOf(Number(seat))?.isFeeling)
      this.show(Number(seat), (box, look) => box.showFace(frame, look));
  }

  private onGameShowDynamicEmoji([talkId, seat]: readonly [
    talkId: number,
    seat: number,
    text: string,
  ]): void {
    if (this.boxOf(seat)?.isMoving) {
      // Who only watches has not talked too fast.
      if (seat === ConstDefine.MyLocalSeatID) toast(textOf('MainChat.Chat_SendTooFast'));
      return;
    }
    const emojis = DataModelManager.getModel('EmojiModel');
    const { isThemeEmoji, itemId, index } = emojis.checkEmojiByTalkId(talkId);
    const animation = isThemeEmoji
      ? emojis.getThemeEmojiAnimationInfo(itemId, index)
      : emojis.getLimitEmojiAnimationInfo(itemId);
    if (animation) this.show(seat, (box, look) => box.showMoving(animation, look));
    else MirvoFacade.getLogger().info(`table talk: there is no emoji ${talkId}`);
  }

  private boxOf(seat: number): PromptBox | null | undefined {
    return this.node.getChildByName(`PromptBox${seat}`)?.getComponent(PromptBox);
  }

  private show(seat: number, fill: (box: PromptBox, look: BubbleLook) => void): void {
    const box = this.boxOf(seat);
    if (!box) return;
    UISoundManager.getInstance().playEffect(AudioEffectName.Effect_emojlittlecomment);
    const player = DataModelManager.getModel('PlayerInfoModel').getPlayer(seat);
    fill(box, player ? bubbleLook(player.bubbleSkinId) : USUAL_BUBBLE);
    box._Inside.rotation = isFar(seat) && this.game.isOfflineGame() ? 180 : 0;
    this.place(box, seat);
  }

  /** Beside the seat's dice box, towards the middle, and clear of the name between the box and the board. */
  private place(box: PromptBox, seat: number): void {
    const { seat: scale, places } = tableLayout();
    const portrait = places[seat];
    if (!portrait) return;
    const side = isAtLeft(seat) ? 1 : -1;
    const isOverUndo = !isFar(seat) && scale === 1 && this.game.IsShowUndoEntrance();
    const x = portrait.x / scale + side * (isOverUndo ? OVER_UNDO.x : BESIDE);
    const near = isOverUndo ? OVER_UNDO.y : NAME - box._Bubble.height;
    const y = portrait.y / scale + (isFar(seat) ? -NAME : near);
    box.node.setPosition(x - side * this.overlap(box, x * side, seat), y);
  }

  /** How far a bubble has to keep back, over its own seat, from what the player opposite is still saying. */
  private overlap(box: PromptBox, x: number, seat: number): number {
    const other = this.boxOf(OPPOSITE - seat);
    if (!other?.node.active) return 0;
    const side = isAtLeft(seat) ? 1 : -1;
    const end = other.node.x * side - other._Bubble.width;
    const room = x + EDGE / this.node.scale;
    return Math.min(room, Math.max(0, x + box._Bubble.width + GAP - end));
  }

  private fit(): void {
    this.node.scale = tableLayout().seat;
  }

  private hideAll(): void {
    for (const box of this.node.getComponentsInChildren(PromptBox)) box.close();
  }
}

registerComponent('PromptBoxPanel', PromptBoxPanel);
