import { buildFrame, openFrame } from '@/protocol/frame';
import { ACCOUNT_TYPE, CSHead, MsgHead } from '@/protocol/heads';
import {
  CHATSVR_MSG_TYPE,
  CHATSVR_CHANNEL_TYPE as Channel,
  CNotifyChatMsg,
  CReqPartInChatMsg,
  CReqSendChatMsg,
} from '@/protocol/lobby/chat';
import { CNotifyOpFriendMsgPara, CReqOpFriendMsgPara, OP_TYPE } from '@/protocol/lobby/friends';
import { STATIS_KINDS } from '@/protocol/lobby/personalInfo';
import { QvBuffer, type QvProtocol } from '@/records';
import { type Login, logIn } from '../accounts/logins';
import type { LinkEvents } from '../gateway/Gateway';
import { MOST_FRIENDS } from '../hall/friends';
import type { Servers } from '../Servers';
import { secondsOf } from '../times';

const TIME_TO_ACCEPT = 3000;
const TIME_TO_ANSWER = 2500;
const TIME_TO_RETURN = 10_000;
/** Seconds after which somebody has stayed away for long. */
const LONG = 14 * 86_400;

export interface Sample {
  name: string;
  portrait: string;
  experience: number;
  /** Classic matches before he came here. */
  won: number;
  lost: number;
  /** What he says, to friends in turn, and now and then to everybody. */
  lines: readonly string[];
}

/** A player without a person. He speaks to the servers in frames, as every other client does. */
export class SamplePlayer {
  readonly uin: number;
  private readonly login: Login;
  private link: LinkEvents | undefined;
  private seq = 1;
  private lastLine = 0;

  constructor(
    private readonly servers: Servers,
    private readonly sample: Sample,
  ) {
    const openId = `sample ${sample.name}`;
    const { accounts } = servers;
    const known = accounts.find(ACCOUNT_TYPE.ovra, openId);
    const { uin } = known ?? accounts.create(ACCOUNT_TYPE.ovra, openId);
    this.uin = uin;
    accounts.change([uin], (account) => {
      account.hostName = sample.name;
      account.hostPortrait = sample.portrait;
      if (!known) {
        const { experience, won, lost } = sample;
        account.experience = experience;
        account.statistics.kinds[STATIS_KINDS.indexOf('Classic')] = { won, lost };
      }
    });
    this.login = logIn(servers, uin);
  }

  /** Comes to the hall, and into the chat; again, when his link has ended. Those who have asked meanwhile are friends. */
  come(): void {
    const { accounts, clock } = this.servers;
    const send = (bytes: Uint8Array<ArrayBuffer>) => this.hear(bytes);
    const close = () => void clock.setTimeout(() => this.come(), TIME_TO_RETURN);
    this.link = this.servers.connect('/hall', { send, close });
    this.send(new CReqPartInChatMsg());
    for (const { uin } of accounts.get(this.uin)?.requests ?? []) this.accept(uin);
    this.makeRoom();
  }

  private accept(asker: number): void {
    this.answerFriend(asker, OP_TYPE.OP_TYPE_ACCEPT);
    this.makeRoom();
  }

  /** Everybody can be his friend: with the last place taken, one who has stayed away for long gives his up. */
  private makeRoom(): void {
    const { accounts, clock } = this.servers;
    const friends = accounts.get(this.uin)?.friends ?? [];
    if (friends.length < MOST_FRIENDS) return;
    const isAway = (uin: number) => (accounts.get(uin)?.seen ?? 0) < secondsOf(clock) - LONG;
    const former = friends.find(isAway);
    if (former !== undefined) this.answerFriend(former, OP_TYPE.OP_TYPE_DEL);
  }

  private answerFriend(DstUin: number, OpType: number): void {
    this.send(new CReqOpFriendMsgPara().fill({ DstUin, OpType }));
  }

  /** Says his next line to everybody. */
  talk(): void {
    this.say(Channel.E_CHATSVR_CHANNEL_TYPE_WORLD, 0);
  }

  private say(channel: number, to: number): void {
    const { lines } = this.sample;
    const MessageContent = lines[this.lastLine++ % lines.length] ?? '';
    const MessageType = CHATSVR_MSG_TYPE.E_CHATSVR_MSG_TYPE_TEXT;
    const Message = { DstUin: to, ChannelType: channel, MessageType, MessageContent };
    this.send(new CReqSendChatMsg().fill({ Message }));
  }

  private send(record: QvProtocol): void {
    const head = new CSHead().fill({ Ver: 1, Seq: ++this.seq, Uin: this.uin, Option: this.login.ticket });
    this.link?.receive(
      buildFrame(head, new MsgHead().fill({ MsgID: record.msgid }), record, this.login.bodyKey),
    );
  }

  private hear(bytes: Uint8Array<ArrayBuffer>): void {
    const { message, buffer, position } = openFrame(QvBuffer.fromUint8Array(bytes), () => this.login.bodyKey);
    const { clock } = this.servers;
    if (message.MsgID.tvalue === CNotifyOpFriendMsgPara.MsgID) {
      const told = new CNotifyOpFriendMsgPara();
      told.decodeFromBuffer(buffer, position);
      if (told.OpType.tvalue !== OP_TYPE.OP_TYPE_ADD) return;
      clock.setTimeout(() => this.accept(told.OpPlayer.Uin.tvalue), TIME_TO_ACCEPT);
    } else if (message.MsgID.tvalue === CNotifyChatMsg.MsgID) {
      const told = new CNotifyChatMsg();
      told.decodeFromBuffer(buffer, position);
      const channel = told.Message.ChannelType.tvalue;
      if (channel !== Channel.E_CHATSVR_CHANNEL_TYPE_P2P) return;
      clock.setTimeout(() => this.say(channel, told.UserInfo.Uin.tvalue), TIME_TO_ANSWER);
    }
  }
}
