import { Goods } from '@/protocol/goods';
import {
  BuyGiftSendSign,
  CHATSVR_CHANNEL_TYPE,
  CHATSVR_MSG_TYPE,
  ChatMessageLinkSymbol,
  CNotifyChatMsg,
  CReqFetchChatMsg,
  CReqPartInChatMsg,
  CReqSendChatMsg,
  SEND_RESULT,
  TARVO_CHAT_MAX_MSG_LEN,
  TARVO_CHAT_MAX_MSG_PRE_PKG,
  type TChatMsgInfo,
  type TChatPlayerInfo,
} from '@/protocol/lobby/chat';
import type { ContentsOf } from '@/records';
import { binaryToBase64str } from '@/records/codec';
import { type Account, isFriendOf, nameOf, portraitOf } from '../accounts/Account';
import { bannedUntil } from '../accounts/bans';
import { addItem, countOf, hasItem } from '../accounts/items';
import { levelOf } from '../accounts/levels';
import type { Session } from '../gateway/Session';
import type { Servers } from '../Servers';
import { secondsOf } from '../times';
import { Arrivals } from './Arrivals';
import { sayable } from './sayable';
import { WorldChannel } from './WorldChannel';
import { WorldLines } from './WorldLines';

/** Everybody talks in one channel. */
const WORLD_CHANNEL = 45_201;
const MOST_WAITING = 100;

const channels: readonly number[] = [
  CHATSVR_CHANNEL_TYPE.E_CHATSVR_CHANNEL_TYPE_P2P,
  CHATSVR_CHANNEL_TYPE.E_CHATSVR_CHANNEL_TYPE_WORLD,
  CHATSVR_CHANNEL_TYPE.E_CHATSVR_CHANNEL_TYPE_TEAM,
];
const messageTypes: readonly number[] = Object.values(CHATSVR_MSG_TYPE);

interface Sent {
  from: ContentsOf<InstanceType<typeof TChatPlayerInfo>>;
  message: ContentsOf<InstanceType<typeof TChatMsgInfo>>;
}

const waitingKey = (uin: number) => `chat/${uin}`;

const isSame = ({ message: one }: Sent, { message: other }: Sent) =>
  one.SrcUin === other.SrcUin &&
  one.TimeStamp === other.TimeStamp &&
  one.MessageContent === other.MessageContent;

/** When there are too many, who has written most loses his oldest. */
function withRoom(waiting: Sent[]): Sent[] {
  if (waiting.length <= MOST_WAITING) return waiting;
  const counts = new Map<unknown, number>();
  for (const { message } of waiting) counts.set(message.SrcUin, (counts.get(message.SrcUin) ?? 0) + 1);
  const most = Math.max(...counts.values());
  return waiting.toSpliced(
    waiting.findIndex(({ message }) => counts.get(message.SrcUin) === most),
    1,
  );
}

/** The chat of the lobby: the world's channel, and friends among themselves. */
export function serveChat(servers: Servers): void {
  const { hall, accounts, store, clock, settings, speech, catalogue, tables, visits } = servers;
  const world = new WorldChannel(hall, clock);
  const lines = new WorldLines(clock, settings.worldChat);
  const leastLevel = tables.view((read) => {
    const [{ MainChatCfg }] = read<[{ MainChatCfg?: { minChatLevel?: number } }]>('TarvoCommonCfg');
    return Number(MainChatCfg?.minChatLevel ?? 0);
  });

  const senderOf = (account: Readonly<Account>, bubble: number) => ({
    Uin: account.uin,
    AccountType: account.accountType,
    ClientType: account.clientType,
    Nick: nameOf(account),
    Head: portraitOf(account),
    OpenID: '',
    ZoneID: account.chosenCountryId,
    BubbleID: bubble,
  });

  /** What friends have written to a player, as long as it is not known to have reached him. */
  const waitingFor = (uin: number) => store.get<Sent[]>(waitingKey(uin)) ?? [];
  const keep = (uin: number, sent: Sent) => store.put(waitingKey(uin), withRoom([...waitingFor(uin), sent]));
  const noteArrival = (uin: number, arrived: readonly Sent[]) => {
    if (arrived.length === 0) return;
    const waiting = waitingFor(uin).filter((one) => !arrived.some((other) => isSame(one, other)));
    if (waiting.length > 0) store.put(waitingKey(uin), waiting);
    else store.remove(waitingKey(uin));
  };

  accounts.whenForgotten.push(({ uin, friends, platformFriends }) => {
    for (const friend of new Set([...friends, ...platformFriends]))
      noteArrival(
        friend,
        waitingFor(friend).filter(({ message }) => message.SrcUin === uin),
      );
  });
  const underWay = new Arrivals<Sent>(clock, MOST_WAITING, ({ uin }, arrived) => noteArrival(uin, arrived));
  hall.heard = (session) => underWay.hear(session);

  /** What a gift costs that is bought while it is sent; nothing for one out of the backpack. */
  const priceOfGift = (content: string): number | undefined => {
    const [id = '', , source] = content.split(ChatMessageLinkSymbol);
    return source === BuyGiftSendSign ? catalogue.giftPrice(Number(id)) : undefined;
  };

  /** Takes the gift that a message speaks of from the sender, or its price in gems. */
  const payGift = (uin: number, content: string): boolean => {
    const [id = '', , source = ''] = content.split(ChatMessageLinkSymbol);
    return accounts.change([uin], (account) => {
      if (source === BuyGiftSendSign) {
        const price = priceOfGift(content);
        if (!price || countOf(account, Goods.gems) < price) return false;
        addItem(account, Goods.gems, -price);
        return true;
      }
      const item = account.items.find((item) => item.seq === Number(source) && item.id === Number(id));
      if (!item) return false;
      item.count--;
      if (item.count <= 0) account.items.splice(account.items.indexOf(item), 1);
      return true;
    });
  };

  hall.answer(CReqPartInChatMsg, (_ask, { uin }) => {
    world.join(uin);
    return { ResultID: 0, WorldChannelID: WORLD_CHANNEL };
  });

  hall.answer(CReqSendChatMsg, ({ UserInfo, Message, Reserve1 }, { uin }) => {
    const account = accounts.get(uin);
    const owns = (good: number) => account !== undefined && hasItem(account, good, secondsOf(clock));
    const content = sayable(Message.MessageType.tvalue, Message.MessageContent.tvalue, owns);
    const bytes = new TextEncoder().encode(content);
    const channel = Message.ChannelType.tvalue;
    const receiver = Message.DstUin.tvalue;
    const message = {
      SrcUin: uin,
      DstUin: receiver,
      TimeStamp: clock.now(),
      ChannelType: channel,
      MessageType: Message.MessageType.tvalue,
      MessageContent: binaryToBase64str(bytes),
    };
    const refuse = (ResultID: number) => ({ ResultID, Message: message });
    const isKnown = channels.includes(channel) && messageTypes.includes(message.MessageType);
    if (
      !account ||
      !isKnown ||
      bytes.length === 0 ||
      message.MessageContent.length > TARVO_CHAT_MAX_MSG_LEN
    ) {
      return refuse(SEND_RESULT.NOT_SENT);
    }
    const mutedUntil = bannedUntil(servers, uin, 'chat');
    if (mutedUntil) return { ...refuse(SEND_RESULT.MUTED), EndPunishTime: 1000 * mutedUntil };
    world.join(uin);
    if (!speech.take(uin)) return refuse(SEND_RESULT.TOO_FAST);
    const isPrivate = channel === CHATSVR_CHANNEL_TYPE.E_CHATSVR_CHANNEL_TYPE_P2P;
    if (isPrivate && !isFriendOf(account, receiver)) return refuse(SEND_RESULT.NOT_SENT);
    // His game tells him so before he writes.
    const isNew = levelOf(tables, account.experience) < leastLevel();
    if (!isPrivate && isNew) return refuse(SEND_RESULT.NOT_SENT);
    if (!isPrivate && !lines.take(uin, visits.address ?? '')) return refuse(SEND_RESULT.TOO_FAST);
    const isGift = message.MessageType === CHATSVR_MSG_TYPE.E_CHATSVR_MSG_TYPE_GIFT;
    const price = isGift ? priceOfGift(content) : undefined;
    const shown = Reserve1.tvalue;
    if (price && shown > 0 && shown !== price) return { ...refuse(SEND_RESULT.OTHER_PRICE), Reserve1: price };
    const bubble = UserInfo.BubbleID.tvalue;
    const sent = { from: senderOf(account, owns(bubble) ? bubble : 0), message };
    const isPassedOn = store.transaction(() => {
      if (isGift && !payGift(uin, content)) return false;
      if (isPrivate) keep(receiver, sent);
      return true;
    });
    if (!isPassedOn) return refuse(SEND_RESULT.NO_GIFT);

    const told = new CNotifyChatMsg().fill({ UserInfo: sent.from, Message: message });
    if (isPrivate) {
      hall.notify(receiver, CNotifyChatMsg.MsgID, told);
      const link = hall.sessionOf(receiver);
      if (link) underWay.note(link, sent);
    } else {
      const isText = message.MessageType === CHATSVR_MSG_TYPE.E_CHATSVR_MSG_TYPE_TEXT;
      if (isText) servers.lastWords.note(uin, content);
      world.say(uin, CNotifyChatMsg.MsgID, told);
    }
    return { ResultID: 0, Message: message };
  });

  /**
   * What friends wrote while the player was away; who is none any more has nothing to say. A page is kept until the
   * next one is asked for over the same link: then it has arrived.
   */
  const handed = new WeakMap<Session, Sent[]>();
  hall.answer(CReqFetchChatMsg, (_ask, session) => {
    const { uin } = session;
    const account = accounts.get(uin);
    noteArrival(uin, handed.get(session) ?? []);
    const waiting = waitingFor(uin);
    const page = waiting.slice(0, TARVO_CHAT_MAX_MSG_PRE_PKG);
    handed.set(session, page);
    const heard = page.filter(({ from }) => account && isFriendOf(account, Number(from.Uin)));
    return {
      ResultID: 0,
      MoreMessage: waiting.length > page.length ? 1 : 0,
      MessageList: heard.map(({ message }) => message),
      UserInfoList: heard.map(({ from }) => from),
    };
  });
}
