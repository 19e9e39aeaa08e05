/*
 * Draws one row of the lobby chat, either a message in its bubble or an invitation to a room.
 * `initData` first fixes the height of the row, then fills one of two node trees and hides the
 * other. That order matters: laying out a text sets the label's width, the row's height follows
 * from the wrapped text, and name, portrait and bubble are placed by that height. Measuring and
 * drawing share the same sizes, so row and bubble agree. Taps use the message kept from the last
 * `initData` to open the sender's profile or join the room.
 */
import { assign } from '@/base/assign';
import { AnimationStage } from '@/chat/AnimationStage';
import { faceFrame } from '@/chat/faces';
import { DataModelManager } from '@/core/model/DataModelManager';
import { setFrame } from '@/core/ui/setFrame';
import { setText } from '@/core/ui/setText';
import { getSliptText } from '@/core/util/names';
import { HeadAtlasModel } from '@/core/widgets/HeadAtlasModel';
import { BoundComponent, type GameNode, Label, registerComponent, Sprite } from '@/engine';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { CHATSVR_CHANNEL_TYPE, CHATSVR_MSG_TYPE, ChatMessageLinkSymbol } from '@/protocol/lobby/chat';
import { bubbleLook, USUAL_BUBBLE } from '@/shop/bubbleSkin';
import { queryPlayerInfo } from '@/social/friends/profile';
import type { ChatMsgInfo } from '@/social/MainChatModel';
import { textOf } from '@/text';
import { joinRoom } from './joinRoom';
import { readRecruitment } from './recruitment';

const { E_CHATSVR_MSG_TYPE_TEXT, E_CHATSVR_MSG_TYPE_EMOJI } = CHATSVR_MSG_TYPE;
const { E_CHATSVR_MSG_TYPE_DYNAMICS_EMOJI, E_CHATSVR_MSG_TYPE_GIFT } = CHATSVR_MSG_TYPE;

/** Height of a row for a room. */
const TEAM = 172;
/** Room below and above the bubble in any other row, and from the bubble's top to the middle of the name over it. */
const BELOW = 14;
const ABOVE = 34;
const NAME = 10;
/** The narrowest text. */
const LEAST_TEXT = 60;
/** What a bubble needs around its content, and its least size. */
const AROUND = { x: 54, y: 62 };
const LEAST = { width: 124, height: 104 };
/** Width and height of pictures in a bubble. */
const PICTURE = { width: 84, height: 74 };
/** From a bubble's middle to that of its inside, which its tail lifts. */
const LIFT = 6;
const ASIDE = -3;

/**
 * Used for both the row and the bubble itself, so the two cannot drift apart. A text 30 high gives
 * 104, the least, because 30 + 62 is smaller; a picture of 74 gives 136.
 */
const bubbleHeight = (content: number) => Math.max(LEAST.height, content + AROUND.y);

const OTHER_NAME = { color: 0x7a4df0, align: 'left' } as const;
const OWN_NAME = { color: 0xa05a00, align: 'right' } as const;

const emojis = () => DataModelManager.getModel('EmojiModel');

/** A message of the chat: what somebody says, shows or gives, or a room that he waits in. */
export class MainChatItem extends BoundComponent {
  _ChatNode!: GameNode;
  _TeamPrompt!: GameNode;
  _PlayerIcon!: GameNode;
  _Headimg!: GameNode;
  _Name!: GameNode;
  _Bubble!: GameNode;
  _Inside!: GameNode;
  _PromptLab!: GameNode;
  _PromptSprite!: GameNode;
  _DynamicNode!: GameNode;
  _GiftLab!: GameNode;
  _TeamHead!: GameNode;
  _TeamName!: GameNode;
  _GameTypeLab!: GameNode;
  _GameNumLab!: GameNode;

  /** The widest text, in units. */
  textWidth = 450;

  /** Called when a text turns out to be of another size, with letters that came late. */
  remeasured: () => void = () => {};

  /**
   * The message shown last. It is undefined until `initData` has run, which is why the join button
   * tests it.
   */
  private message?: ChatMsgInfo;
  private stage!: AnimationStage;

  override onLoad(): void {
    this.stage = new AnimationStage(this._DynamicNode);
    // The arrow looks `remeasured` up when the event comes, so a callback assigned after loading
    // still counts.
    this._PromptLab.on('fonts', () => this.remeasured(), this);
  }

  initData(message: ChatMsgInfo): void {
    this.message = message;
    // Has to come before `showMessage`, which relies on the label's width and the row's height
    // being set already.
    this.updateNodeHeight(message);
    const isTeam = isRecruitment(message);
    this._ChatNode.active = !isTeam;
    this._TeamPrompt.active = isTeam;
    if (isTeam) this.showRecruitment(message);
    else this.showMessage(message);
  }

  /** Gives the row the height that a message needs. */
  updateNodeHeight(message: ChatMsgInfo): void {
    if (isRecruitment(message)) {
      this.node.height = TEAM;
      return;
    }
    // For a text this also fills and wraps the label, so measuring a message changes what the
    // label holds.
    const content = isPicture(message) ? PICTURE.height : this.layOutText(message).textHeight;
    // A short text makes a row of 14 + 104 + 34 = 152, a picture one of 14 + 136 + 34 = 184.
    this.node.height = BELOW + bubbleHeight(content) + ABOVE;
  }

  /**
   * Measures in two passes. While the label may grow, `textWidth` is the natural width of the
   * text; then wrapping is switched on at that width plus one, held between `LEAST_TEXT` and
   * `textWidth` of this row. With the usual 450, a text 200 wide gets 201, one of 20 gets 60 and
   * one of 700 wraps at 450. The `textHeight` read from the returned label is therefore that of
   * the wrapped text.
   */
  private layOutText({ messageType, messageContent }: ChatMsgInfo): Label {
    const label = this._PromptLab.part(Label);
    const isText = messageType === E_CHATSVR_MSG_TYPE_TEXT;
    label.overflow = 'grow';
    // A type that this row cannot show gets a fixed notice in place of its content, and the usual
    // bubble in `showMessage`.
    label.text = isText ? messageContent : textOf('MainChat.Chat_World_NoChatTypeTips');
    const { textWidth } = label;
    label.overflow = 'wrap';
    this._PromptLab.width = Math.min(this.textWidth, Math.max(LEAST_TEXT, textWidth + 1));
    return label;
  }

  private showMessage(message: ChatMsgInfo): void {
    const { uin, nickName, headUrl, bubbleID, messageType } = message;
    const isOwn = uin === Number(DataModelManager.getModel('SessionModel').userUin);
    const look = isKnown(messageType) ? bubbleLook(bubbleID) : USUAL_BUBBLE;
    this.turn(isOwn);
    setText(this._Name, getSliptText(nickName));
    HeadAtlasModel.setPlayerHead(this._Headimg.part(Sprite), headUrl, uin);
    setFrame(this._Bubble, look.frame);

    // The row may have held another message before, so its animation, picture and gift count are
    // cleared or hidden before new content comes in.
    this.stage.clear();
    const isText = !isPicture(message);
    this._PromptLab.active = isText;
    this._PromptSprite.active = false;
    this._GiftLab.active = messageType === E_CHATSVR_MSG_TYPE_GIFT;
    if (isText) {
      const label = this._PromptLab.part(Label);
      label.color = look.color;
      this.fit(this._PromptLab.width, label.textHeight);
    } else if (messageType === E_CHATSVR_MSG_TYPE_EMOJI) this.showFace(message);
    else if (messageType === E_CHATSVR_MSG_TYPE_GIFT) this.showGift(message, look.color);
    else this.showMoving(message);
  }

  /** The player's own messages stand at the right. The row is turned over, and back again what has to be read. */
  private turn(isOwn: boolean): void {
    // A scale of -1 mirrors everything in `_ChatNode`. Portrait, name and content get -1 as well,
    // so the two cancel out and they read the right way round. In a row 600 wide the node's x is
    // 300 for the player's own messages and -300 for others.
    const side = isOwn ? -1 : 1;
    this._ChatNode.scaleX = side;
    this._ChatNode.x = (-side * this.node.width) / 2;
    for (const node of [this._PlayerIcon, this._Name, this._Inside]) node.scaleX = side;
    this._Name.anchorX = isOwn ? 1 : 0;
    const name = this._Name.getComponent(Label);
    if (name) assign(name, isOwn ? OWN_NAME : OTHER_NAME);
    this._PlayerIcon.y = 46 - this.node.height / 2;
    this._Name.y = this.node.height / 2 - ABOVE + NAME;
  }

  /** Makes the bubble as large as its content; it stands beside the portrait. */
  private fit(width: number, height: number): void {
    const bubble = this._Bubble;
    bubble.setSize(Math.max(LEAST.width, width + AROUND.x), bubbleHeight(height));
    // Leaves `BELOW` free under the bubble, so the row's height must be final by now. In a row of
    // 152, a bubble of 104 has its middle at 52 + 14 - 76 = -10 and its top at 42; `turn` puts the
    // name's middle at 52, which is `NAME` above that.
    bubble.y = bubble.height / 2 + BELOW - this.node.height / 2;
    this._Inside.setPosition(bubble.x + bubble.width / 2 + ASIDE, bubble.y + LIFT);
  }

  private showPicture(frame: string): void {
    // An empty frame hides the picture, but the bubble keeps the size of one, as the row's height
    // was reckoned with it.
    this._PromptSprite.active = frame !== '';
    if (frame) setFrame(this._PromptSprite, frame);
    // Takes back the shift that a gift shown earlier in this row has left.
    this._PromptSprite.x = 0;
    this.fit(PICTURE.width, PICTURE.height);
  }

  private showFace({ messageContent }: ChatMsgInfo): void {
    this.showPicture(faceFrame(Number(messageContent)));
  }

  private showGift({ messageContent }: ChatMsgInfo, color: number): void {
    // The content is an id and a count joined by the link symbol. Without a count, the label reads
    // "x1".
    const [id, count = '1'] = messageContent.split(ChatMessageLinkSymbol);
    this.showPicture(emojis().getGiftSprite(Number(id)) ?? '');
    const label = this._GiftLab.part(Label);
    label.text = `x${count}`;
    label.color = color;
    // Must follow `showPicture`, which sets x to 0 and sizes the bubble for the picture alone. The
    // second `fit` widens it to 84 + 60 + 54 = 198, leaving room for the count.
    this._PromptSprite.x = -28;
    this.fit(PICTURE.width + 60, PICTURE.height);
  }

  /** An emoji of a pack moves once; after that it stands still. */
  private showMoving(message: ChatMsgInfo): void {
    this.fit(PICTURE.width, PICTURE.height);
    // Two numbers mean a pack and a place in it. With one number `index` is undefined, and the id
    // is looked up among the limited emojis instead. `sendEmoji` of the panel writes both forms.
    const [id, index] = message.messageContent.split(ChatMessageLinkSymbol).map(Number);
    const animation =
      index === undefined
        ? emojis().getLimitEmojiAnimationInfo(id ?? 0)
        : emojis().getThemeEmojiAnimationInfo(id ?? 0, index);
    // The bubble has its size by now, so an emoji that is not found leaves it empty without
    // upsetting the row.
    if (!animation) {
      MirvoFacade.getLogger().info(`chat: no emoji ${message.messageContent}`);
      return;
    }
    this.stage.show(animation.emoUrl, animation.emoPos, (moving) => {
      moving.play(animation.aniName);
      if (message.readDynamic) moving.stop();
      else {
        // The mark is kept on the message and not on the row, so the emoji stands still wherever
        // this message object is shown again. Conversations are stored just when the mark is first
        // set.
        message.readDynamic = true;
        DataModelManager.getModel('MainChatModel').keepConversations();
      }
    });
  }

  private showRecruitment(message: ChatMsgInfo): void {
    const { mode, players, seats } = readRecruitment(message.messageContent);
    setText(this._GameTypeLab, mode);
    setText(this._GameNumLab, `${players}/${seats}`);
    setText(this._TeamName, getSliptText(message.nickName));
    const portrait = this._TeamHead.part(Sprite);
    HeadAtlasModel.setPlayerHead(portrait, message.headUrl, message.uin);
  }

  _onHeadimgTouchEnd(): void {
    this.openProfile();
  }
  _onTeamHeadTouchEnd(): void {
    this.openProfile();
  }

  private openProfile(): void {
    queryPlayerInfo(this.message, MirvoFacade.getCore().getSelfInfoData(), { showEditorPlayer: 1 });
  }

  _onJoinBtnTouchEnd(): void {
    if (this.message) joinRoom(readRecruitment(this.message.messageContent));
  }
}

/**
 * Goes by the channel alone: whatever its message type, a message of the team channel is drawn as
 * a room and its content read as a recruitment.
 */
const isRecruitment = ({ channelType }: ChatMsgInfo): boolean =>
  channelType === CHATSVR_CHANNEL_TYPE.E_CHATSVR_CHANNEL_TYPE_TEAM;

const pictures: readonly number[] = [
  E_CHATSVR_MSG_TYPE_EMOJI,
  E_CHATSVR_MSG_TYPE_DYNAMICS_EMOJI,
  E_CHATSVR_MSG_TYPE_GIFT,
];
const isPicture = ({ messageType }: ChatMsgInfo) => pictures.includes(messageType);
const isKnown = (type: number) => type === E_CHATSVR_MSG_TYPE_TEXT || pictures.includes(type);

registerComponent('MainChatItem', MainChatItem);
