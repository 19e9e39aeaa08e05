import { ConstDefine } from '@/core/const/ConstDefine';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelBase } from '@/core/model/DataModelBase';
import { DataModelManager } from '@/core/model/DataModelManager';
import { LocalManager } from '@/core/storage/LocalManager';
import { toast } from '@/core/ui/toast';
import { UIManager } from '@/core/ui/UIManager';
import { Base64 } from '@/core/util/Base64';
import type { SelfMap } from '@/core/util/SelfMap';
import { clock } from '@/engine';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import {
  CHATSVR_CHANNEL_TYPE,
  CHATSVR_MSG_TYPE,
  type CNotifyChatMsg,
  type CRspFetchChatMsg,
  type CRspSendChatMsg,
  SEND_RESULT,
  type TChatMsgInfo,
  type TChatPlayerInfo,
} from '@/protocol/lobby/chat';
import { tellNewPrice } from '@/shop/newPrice';
import { textOf } from '@/text';
import { type ChatFeature, chatSettings, isChatFeatureOn } from './chat/chatSettings';
import { type FriendMsgInfo, friendsToTalkTo } from './chat/friendsToTalkTo';
import { GiftChatChannel, GiftQueues, getFriendKey } from './chat/GiftQueues';
import { muteNotice } from './chat/silence';
import { FRIENDS_DATE_TYPE, hasPlatformFriends } from './FriendsInfoModel';

const { E_CHATSVR_CHANNEL_TYPE_P2P, E_CHATSVR_CHANNEL_TYPE_WORLD, E_CHATSVR_CHANNEL_TYPE_TEAM } =
  CHATSVR_CHANNEL_TYPE;

/** Messages that are kept of a region, and of searches for partners. */
const MOST = { region: 500, team: 20 };

/** A message, as it is kept and shown. */
export interface ChatMsgInfo {
  /** Who says it. */
  uin: number;
  headUrl: string;
  nickName: string;
  /** The sender's region; 0 for none. */
  zoneID: number;
  /** His speech bubble; 0 for the usual one. */
  bubbleID: number;
  messageContent: string;
  /** The world's channel, or another player. */
  dstUin: number;
  /** A value of `CHATSVR_MSG_TYPE`. */
  messageType: number;
  /** A value of `CHATSVR_CHANNEL_TYPE`. */
  channelType: number;
  /** ms */
  timeStamp: number;
  /** Tells the profile that it is opened from the chat. */
  isWorldChat: true;
  /** An emoji of a pack has moved already. */
  readDynamic?: boolean;
}

declare module '@/core/event/MessageIDS' {
  interface EventPayloads {
    /** Somebody has said something, this player included. */
    MsgID_updateChatMsg: [message: ChatMsgInfo];
    /** A friend's message waits, or none does. */
    MsgID_UpdateChatRedDot: boolean;
    /** The friends beside their conversations are in order again; these may have grown, too. */
    MsgID_initFriendLoopScroll: true;
  }
}

declare module '@/core/const/windowID' {
  interface WindowArgs {
    /** The channel to begin with, a friend to talk with (0 for none), and what of the backpack to give. */
    WindowID_MainChatPanel:
      | undefined
      | [channel: number, friend: number, gift?: { itemID: number; seq: number }];
  }
}

type Sender = InstanceType<typeof TChatPlayerInfo>;
type Said = InstanceType<typeof TChatMsgInfo>;
type Conversations = SelfMap<string | number, ChatMsgInfo[]>;

const session = () => DataModelManager.getModel('SessionModel');

/** What is said in the lobby: to the world, in search of partners, and among friends. */
export class MainChatModel extends DataModelBase {
  /** Messages to the world, those of them from the player's region, and the searches for partners. */
  worldChatList: ChatMsgInfo[] = [];
  localChatList: ChatMsgInfo[] = [];
  teamList: ChatMsgInfo[] = [];
  /** -1 until the player is in the chat. */
  worldChannelID = -1;
  /** The player must be silent, until a time in ms. */
  isMuted = false;
  punishEndTime = 0;
  /** The room that the player opens next is told to all. */
  isTeamRecruitment = false;
  /** When that was done last, in seconds. */
  private recruitedAt = Number.NEGATIVE_INFINITY;
  /** The world's channel shows the player's own region only. */
  isLocalChat = false;
  /** Whom the player can talk with. */
  friendList: FriendMsgInfo[] = [];
  /** Which lists of friends have come since they were put in order last. */
  private readonly arrived = new Set<number>();
  private readonly gifts = new GiftQueues();
  private isFetching = false;
  private conversations: Conversations | undefined;

  constructor() {
    super();
    MessageCenter.addListen(this, this.initChatData, 'LoggedOut');
  }

  /** Conversations by friend. They are kept on this device, and must be read before one is added to. */
  get friendChatMap(): Conversations {
    this.conversations ??= LocalManager.getFriendChatMsg<ChatMsgInfo[]>();
    return this.conversations;
  }

  /** Forgets what was said. Conversations with friends stay on the device. */
  initChatData(): void {
    this.worldChatList = [];
    this.localChatList = [];
    this.teamList = [];
    this.worldChannelID = -1;
    this.isMuted = false;
    this.punishEndTime = 0;
    this.isLocalChat = false;
    this.friendList = [];
    this.isFetching = false;
    this.arrived.clear();
    this.conversations = undefined;
  }

  isShowMainChat(feature: ChatFeature): boolean {
    return isChatFeatureOn(feature);
  }

  /** Comes into the chat, and hears what friends wrote meanwhile. */
  join(): void {
    MirvoFacade.getHallManager().reqPartInChat();
    this.fetchUnread();
  }

  /** One page after the other: each question tells the servers that the page before has arrived. */
  private fetchUnread(): void {
    if (this.isFetching) return;
    this.isFetching = true;
    MirvoFacade.getHallManager().reqFetchChatMsg((result, answer) => {
      this.isFetching = false;
      this.onFetchUnreadMsg(result, answer);
    });
  }

  partInChatSucc(worldChannelID: number): void {
    this.worldChannelID = worldChannelID;
  }

  /** Sends a message; `to` is a friend. The hall says what became of it. */
  reqSendWorldChat(channel: number, message: { TalkType: number; content: string }, to = 0): void {
    const isPrivate = channel === E_CHATSVR_CHANNEL_TYPE_P2P;
    if (isPrivate && to === 0) return;
    const said = {
      DstUin: isPrivate ? to : this.worldChannelID,
      TimeStamp: clock.now(),
      ChannelType: channel,
      MessageType: message.TalkType,
      MessageContent: message.content,
      BubbleID: self().bubbleID,
    };
    MirvoFacade.getHallManager().reqSendChatMsg(said, (...told) => this.onRspSendChat(...told));
  }

  /** Tells all of the room in which the player waits; `content` leads there. */
  sendTeamRecruitment(content: string): void {
    const now = clock.now() / 1000;
    if (now - this.recruitedAt < ConstDefine.MainChatSendInterval) return;
    const TalkType = CHATSVR_MSG_TYPE.E_CHATSVR_MSG_TYPE_TEXT;
    this.reqSendWorldChat(E_CHATSVR_CHANNEL_TYPE_TEAM, { TalkType, content });
    this.recruitedAt = now;
  }

  /** Takes what others say. Blocked players and strangers are not heard. */
  updateWorldChatData({ UserInfo, Message }: InstanceType<typeof CNotifyChatMsg>): void {
    if (!isBlocked(UserInfo)) this.receive(messageOf(Message, senderOf(UserInfo)));
  }

  /** Takes what became of this player's message. It is shown as it comes back. */
  onRspSendChat(_result: number, answer?: InstanceType<typeof CRspSendChatMsg>): void {
    if (!answer) {
      toast(textOf('AlertText.Common_Netword_Fail'));
      return;
    }
    const { ResultID, Message, EndPunishTime } = answer;
    const result = ResultID.tvalue;
    if (result === SEND_RESULT.ACCEPTED || result === SEND_RESULT.SHOWN_ONLY) {
      this.receive(messageOf(Message, self()));
      if (result !== SEND_RESULT.ACCEPTED) return;
      if (Message.ChannelType.tvalue === E_CHATSVR_CHANNEL_TYPE_TEAM) {
        toast(textOf('MainChat.Tips_Team_SendSuccess'));
      }
      if (Message.MessageType.tvalue === CHATSVR_MSG_TYPE.E_CHATSVR_MSG_TYPE_GIFT) {
        DataModelManager.getModel('BackpackDataModel').getBackpackData();
      }
    } else if (result === SEND_RESULT.MUTED) this.mute(EndPunishTime.tvalue);
    else if (result === SEND_RESULT.TOO_FAST) toast(textOf('MainChat.Chat_SendTooFast'));
    else if (result === SEND_RESULT.OTHER_PRICE) tellNewPrice(answer.Reserve1.tvalue);
    else {
      toast(`SendChat Fail~~~  ${result}`);
      // Perhaps the friend is none any more.
      DataModelManager.getModel('FriendsInfoModel').refreshFriends();
    }
  }

  /** The player must be silent, until a time in ms. He is told so where he has just spoken, at tables as well. */
  mute(until: number): void {
    this.isMuted = true;
    this.punishEndTime = until;
    toast(muteNotice());
    MessageCenter.sendMessage(MessageIDS.MsgID_playerIsMuted);
  }

  /** Takes what friends wrote while the player was away. */
  onFetchUnreadMsg(_result: number, answer?: InstanceType<typeof CRspFetchChatMsg>): void {
    if (answer?.ResultID.tvalue !== 0) return;
    const senders = answer.UserInfoList.tvalue;
    answer.MessageList.tvalue.forEach((message, i) => {
      const sender = senders[i];
      if (sender && !isBlocked(sender)) this.converse(messageOf(message, senderOf(sender)));
    });
    if (senders.length > 0) this.tellFriends();
    if (senders.length > 0 || answer.MoreMessage.tvalue === 1) this.fetchUnread();
  }

  /** A friend's messages have been read. */
  updateChatDot(uin: number): void {
    LocalManager.removeUnreadMsg(uin);
    if (LocalManager.getUnreadMsgList().length === 0) {
      MessageCenter.sendMessage(MessageIDS.MsgID_UpdateChatRedDot, false);
    }
  }

  /** Keeps on the device what has changed in the conversations. */
  keepConversations(): void {
    LocalManager.setFriendChatMsg(this.friendChatMap);
  }

  private dropConversation(uin: number): void {
    this.updateChatDot(uin);
    this.friendChatMap.delete(uin);
    this.keepConversations();
  }

  /** Opens the conversation with a friend. */
  gotoFriendChat(uin: number): void {
    const windows = UIManager.getInstance();
    windows.HideWindow(windowID.WindowID_FriendsPanel);
    windows.ShowWindow(windowID.WindowID_MainChatPanel, [E_CHATSVR_CHANNEL_TYPE_P2P, uin]);
  }

  /**
   * A list of friends has come, a value of `FRIENDS_DATE_TYPE`. With all of them the friends are put in order, and who
   * is none any more leaves no conversation behind.
   */
  sortFriendList(list: number): void {
    this.arrived.add(list);
    const { fbFriendsData, gameFriendsData } = FRIENDS_DATE_TYPE;
    const awaited = hasPlatformFriends() ? [fbFriendsData, gameFriendsData] : [gameFriendsData];
    if (!awaited.every((one) => this.arrived.has(one))) return;
    this.arrived.clear();
    const friends = DataModelManager.getModel('FriendsInfoModel');
    for (const uin of this.friendChatMap.keys()) {
      if (!friends.isFriend(Number(uin))) this.dropConversation(Number(uin));
    }
    this.tellFriends();
  }

  /** Friends or their conversations have changed as a whole. */
  private tellFriends(): void {
    this.orderFriends();
    MessageCenter.sendMessage(MessageIDS.MsgID_initFriendLoopScroll, true);
  }

  /** Puts the friends in order who are known so far. */
  orderFriends(): void {
    const { fbFriendsList, gameFriendsList } = DataModelManager.getModel('FriendsInfoModel');
    const platform = hasPlatformFriends() ? fbFriendsList : [];
    const lastTalk = (uin: number) => this.friendChatMap.get(uin)?.at(-1)?.timeStamp;
    this.friendList = friendsToTalkTo(platform, gameFriendsList, lastTalk);
  }

  // Gifts wait here until the chat's window has time to show them.

  /** Goes over to the gifts of another place: a value of `GiftChatChannel`, or a key of `getFriendKey`. */
  setGiftChatChannel(key: string): void {
    this.gifts.choose(key);
  }

  getGiftChatData(): ChatMsgInfo | undefined {
    return this.gifts.next();
  }

  private checkGiftChat(message: ChatMsgInfo, key: string): void {
    if (message.messageType === CHATSVR_MSG_TYPE.E_CHATSVR_MSG_TYPE_GIFT) this.gifts.add(key, message);
  }

  private receive(message: ChatMsgInfo): void {
    const { channelType } = message;
    if (channelType === E_CHATSVR_CHANNEL_TYPE_P2P) {
      if (!DataModelManager.getModel('FriendsInfoModel').isFriend(partnerIn(message))) return;
      this.converse(message);
    } else if (channelType === E_CHATSVR_CHANNEL_TYPE_WORLD || channelType === E_CHATSVR_CHANNEL_TYPE_TEAM) {
      append(this.worldChatList, message, chatSettings().worldChatLength);
      if (channelType === E_CHATSVR_CHANNEL_TYPE_TEAM) append(this.teamList, message, MOST.team);
      const { zoneID } = message;
      if (zoneID !== 0 && zoneID === session().CustomCountryID) {
        append(this.localChatList, message, MOST.region);
      }
      if (channelType === E_CHATSVR_CHANNEL_TYPE_WORLD) {
        this.checkGiftChat(message, this.isLocalChat ? GiftChatChannel.LOCAL : GiftChatChannel.WORLD);
      }
    }
    MessageCenter.sendMessage(MessageIDS.MsgID_updateChatMsg, [message]);
  }

  /** Adds to the conversation with a friend. */
  private converse(message: ChatMsgInfo): void {
    const partner = partnerIn(message);
    const conversation = this.friendChatMap.get(partner) ?? [];
    if (conversation.some((known) => isSame(known, message))) return;
    append(conversation, message, chatSettings().friendChatLength);
    // What was fetched may be older than what has just been said.
    conversation.sort((one, other) => one.timeStamp - other.timeStamp);
    this.friendChatMap.set(partner, conversation);
    this.keepConversations();
    this.checkGiftChat(message, getFriendKey(partner));
    if (message.uin !== partner) return;
    LocalManager.setUnreadMsgList(partner);
    MessageCenter.sendMessage(MessageIDS.MsgID_UpdateChatRedDot, true);
  }
}

const isBlocked = ({ Uin }: Sender) => LocalManager.getBlockPlayer().includes(String(Uin.tvalue));

/** The servers tell once more what they don't know to have arrived. */
const isSame = (one: ChatMsgInfo, other: ChatMsgInfo) =>
  one.uin === other.uin && one.timeStamp === other.timeStamp && one.messageContent === other.messageContent;

/** Adds a message in place of the oldest one, when the list is full. */
function append(list: ChatMsgInfo[], message: ChatMsgInfo, most: number): void {
  if (list.length >= most) list.shift();
  list.push(message);
}

/** Who this player talks with. */
function partnerIn({ uin, dstUin }: ChatMsgInfo): number {
  return uin === Number(session().userUin) ? dstUin : uin;
}

function senderOf({ Uin, Head, Nick, ZoneID, BubbleID }: Sender) {
  return {
    uin: Uin.tvalue,
    headUrl: Head.tvalue,
    nickName: Nick.tvalue,
    zoneID: ZoneID.tvalue,
    bubbleID: BubbleID.tvalue,
  };
}

function self(): ReturnType<typeof senderOf> {
  const { Profile, NickName, skins } = DataModelManager.getModel('PersonalInfoModel');
  const { userUin, CustomCountryID } = session();
  return {
    uin: Number(userUin),
    headUrl: Profile,
    nickName: NickName,
    zoneID: CustomCountryID,
    bubbleID: skins.bubble,
  };
}

/** The service sends contents in Base64. */
function messageOf(said: Said, sender: ReturnType<typeof senderOf>): ChatMsgInfo {
  return {
    ...sender,
    messageContent: Base64.decode(said.MessageContent.tvalue) ?? '',
    dstUin: said.DstUin.tvalue,
    messageType: said.MessageType.tvalue,
    channelType: said.ChannelType.tvalue,
    timeStamp: said.TimeStamp.tvalue,
    isWorldChat: true,
  };
}

declare module '@/core/model/DataModelManager' {
  interface DataModels {
    MainChatModel: MainChatModel;
  }
}
DataModelManager.register('MainChatModel', MainChatModel);

MessageCenter.addListen(
  MainChatModel,
  (notice) => DataModelManager.getModel('MainChatModel').updateWorldChatData(notice),
  'ChatHeard',
);
MessageCenter.addListen(
  MainChatModel,
  (until) => DataModelManager.getModel('MainChatModel').mute(until),
  'Muted',
);

// Nobody hears a player whose line was lost until he has come in again.
MessageCenter.addListen(
  MainChatModel,
  () => {
    if (session().isOpenChat) DataModelManager.getModel('MainChatModel').join();
  },
  MessageIDS.MsgID_HallIsBack,
);
