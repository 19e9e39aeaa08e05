import { plainLine } from '@/base/names';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { LocalManager } from '@/core/storage/LocalManager';
import { setFrame } from '@/core/ui/setFrame';
import { setText } from '@/core/ui/setText';
import { UIManager } from '@/core/ui/UIManager';
import { setLabelByWidth } from '@/core/util/names';
import { BoundComponent, type GameNode, Label, registerComponent } from '@/engine';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { CHATSVR_CHANNEL_TYPE, CHATSVR_MSG_TYPE, type CRspPartInChatMsg } from '@/protocol/lobby/chat';
import { onChatSwitch } from '@/social/chat/onChatSwitch';
import type { ChatMsgInfo } from '@/social/MainChatModel';
import { textOf } from '@/text';
import { readRecruitment } from './recruitment';

const {
  E_CHATSVR_CHANNEL_TYPE_WORLD: WORLD,
  E_CHATSVR_CHANNEL_TYPE_P2P: FRIENDS,
  E_CHATSVR_CHANNEL_TYPE_TEAM: TEAM,
} = CHATSVR_CHANNEL_TYPE;

/** How each channel is told apart: its picture, its name, and the colour of who speaks there. */
const world = { picture: 'lobby/world', name: 'MainChat.Chat_Tab_World', color: 0xffd34d };
const channels: { readonly [channel: number]: typeof world } = {
  [WORLD]: world,
  [FRIENDS]: { picture: 'lobby/friends', name: 'MainChat.Chat_Tab_Friends', color: 0x8df0a2 },
  [TEAM]: { picture: 'lobby/party', name: 'MainChat.Chat_Tab_Team', color: 0xffc08a },
};

/** What stands for messages that are no texts. */
const signs: { readonly [type: number]: string } = {
  [CHATSVR_MSG_TYPE.E_CHATSVR_MSG_TYPE_EMOJI]: '[Emoji]',
  [CHATSVR_MSG_TYPE.E_CHATSVR_MSG_TYPE_DYNAMICS_EMOJI]: '[DynamicEmoji]',
  [CHATSVR_MSG_TYPE.E_CHATSVR_MSG_TYPE_GIFT]: '[GIFT]',
};

const NAME_WIDTH = 140;
const GAP = 12;
/** Of the line, from its left end to the room at its right. */
const LINE_WIDTH = 488;
const NOT_IN_CHAT = -1;

const chat = () => DataModelManager.getModel('MainChatModel');
const session = () => DataModelManager.getModel('SessionModel');

/** The last thing that was said, in a line of the lobby. It brings the player into the chat. */
export class MainChatEntry extends BoundComponent {
  _ChannelSpr!: GameNode;
  _ChannelLab!: GameNode;
  _ChatTips!: GameNode;
  _ChatName!: GameNode;
  _ChatMsg!: GameNode;
  _ChatRedDot!: GameNode;

  /** Where the last message came from, a value of `CHATSVR_CHANNEL_TYPE`; absent before the first. */
  private curChannel?: number;

  override onLoad(): void {
    // Also when the letters of another script have come.
    for (const node of [this._ChannelLab, this._ChatName]) node.on('size', this.arrange, this);
    MessageCenter.addListen(this, this.showDot, MessageIDS.MsgID_UpdateChatRedDot);
    MessageCenter.addListen(this, () => this.showHint(), MessageIDS.MsgID_UpdateChatTips);
    MessageCenter.addListen(this, this.updateChatMsg, MessageIDS.MsgID_updateChatMsg);
    MessageCenter.addListen(this, this.onPartInChatRsp, MessageIDS.MsgID_onPartInChatRsp);
    MessageCenter.addListen(this, this.onChangeLanguage, MessageIDS.MsgID_ChangeLanguage);
    this.showHint();
    this.showDot(LocalManager.getUnreadMsgList().length > 0);
    MessageCenter.addListen(this, this.onChatSwitched, 'ChatSwitched');
    if (session().isOpenChat) chat().join();
  }

  /** Who switches the chat on, wherever he does it, hears it from then on. */
  private onChatSwitched(isOn: boolean): void {
    this.showHint();
    if (isOn && chat().worldChannelID === NOT_IN_CHAT) chat().join();
  }

  /** The look of the last message's channel. */
  private get channel(): typeof world {
    return channels[this.curChannel ?? WORLD] ?? world;
  }

  private showDot(hasNews: boolean): void {
    this._ChatRedDot.active = hasNews;
  }

  /** Invites the player to talk, or to switch the chat on. */
  private showHint(): void {
    const hint = session().isOpenChat ? 'Chat_NoMessage_Tips' : 'Chat_Close_Tips';
    setText(this._ChatTips, textOf(`MainChat.${hint}`));
    this.showLine(false);
  }

  private showLine(isMessage: boolean): void {
    this._ChatTips.active = !isMessage;
    this._ChatName.active = isMessage;
    this._ChatMsg.active = isMessage;
    this._ChannelLab.active = isMessage;
    if (!isMessage) setFrame(this._ChannelSpr, world.picture);
  }

  private onChangeLanguage(): void {
    if (this._ChatTips.active) this.showHint();
    else {
      setText(this._ChannelLab, textOf(this.channel.name));
      this.arrange();
    }
  }

  private updateChatMsg([message]: readonly [ChatMsgInfo]): void {
    const { channelType, zoneID, nickName } = message;
    if (!session().isOpenChat) return;
    const isElsewhere = zoneID === 0 || zoneID !== session().CustomCountryID;
    if (chat().isLocalChat && channelType === WORLD && isElsewhere) return;
    const look = channels[channelType];
    if (!look) return;
    this.curChannel = channelType;
    this.showLine(true);
    setFrame(this._ChannelSpr, look.picture);
    setText(this._ChannelLab, textOf(look.name));
    const name = this._ChatName.part(Label);
    setLabelByWidth(name, nickName, NAME_WIDTH, true);
    name.color = look.color;
    setText(this._ChatMsg, lineOf(message));
    this.arrange();
  }

  /** Channel, name and text stand one behind the other. */
  private arrange(): void {
    const after = (node: GameNode) => node.x + (node.getComponent(Label)?.textWidth ?? 0) + GAP;
    this._ChatName.x = after(this._ChannelLab);
    this._ChatMsg.x = after(this._ChatName);
    this._ChatMsg.width = this._ChannelLab.x + LINE_WIDTH - this._ChatMsg.x;
  }

  private onPartInChatRsp([, answer]: [
    result: number,
    answer?: InstanceType<typeof CRspPartInChatMsg>,
  ]): void {
    if (!answer) return;
    const result = answer.ResultID.tvalue;
    if (result === 0) chat().partInChatSucc(answer.WorldChannelID.tvalue);
    else MirvoFacade.getLogger().error(`chat: the player cannot come in, ${result}`);
  }

  _onBgTouchEnd(): void {
    onChatSwitch(undefined, () => this.showChatPanel());
  }

  /** Opens the chat where something was said last, or where a friend waits. */
  private showChatPanel(): void {
    const friend = Number(LocalManager.getUnreadMsgList().at(-1) ?? 0);
    const channel = this.curChannel ?? (friend ? FRIENDS : WORLD);
    UIManager.getInstance().ShowWindow(windowID.WindowID_MainChatPanel, [channel, friend]);
  }
}

/** A message in one line. */
function lineOf({ channelType, messageType, messageContent }: ChatMsgInfo): string {
  if (channelType === TEAM) {
    const { mode, players, seats } = readRecruitment(messageContent);
    return `${mode} ${players}/${seats} ${textOf('MainChat.Chat_Team_Join')}`;
  }
  if (messageType === CHATSVR_MSG_TYPE.E_CHATSVR_MSG_TYPE_TEXT) return plainLine(messageContent);
  return signs[messageType] ?? textOf('MainChat.Chat_World_NoChatTypeTips');
}

registerComponent('MainChatEntry', MainChatEntry);
