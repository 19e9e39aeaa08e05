import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import {
  type CRspFetchMsg,
  type CRspUserGroupOperateMsg,
  MailTag,
  MsgStat,
  type TMsg,
  TParamItems,
} from '@/protocol/platform/postSvr';
import { QvBuffer } from '@/records';
import type { Done } from './send';

declare module '@/core/event/MessageIDS' {
  interface EventPayloads {
    /** A list of mails has changed: 0 those of friends, 1 those of the game. */
    MailUpdateUI: 0 | 1;
    /** All mails of a box, as the hall has them. */
    SystemMails: Mails<SystemMail>;
    FriendMails: Mails<FriendMail>;
  }
}

/** The form of mails that this client can read. */
const SUPPORT_VERSION = 11;
const UNREAD_AND_READ = MsgStat.ST_MSG_UNREAD | MsgStat.ST_MSG_READ;
/** Parts of a mail that names no number of them. */
const USUAL_PARTS = 10;

const systemParts = {
  mailTitle: 0,
  mailBody: 1,
  picInfo: 2,
  sendTime: 3,
  buttonShopType: 4,
  buttonInfo: 5,
  action: 6,
  actionUrl: 7,
  prizeInfo: 8,
  reason: 9,
  mailDigest: 10,
} as const;
const friendParts = { profile: 0, beanNum: 1, uin: 2, nickName: 3, time: 7 } as const;

/** A mail; `content` holds texts as the sender wrote them. */
export interface Mail<Part extends string> {
  msgID: number;
  msgDisplayIndex: number;
  msgDisplayVersion: number;
  msgSrcType: number;
  msgSrcID: number;
  msgServiceTag: number;
  msgSubServiceType: number;
  showType: number;
  /** A value of `MsgStat`. */
  msgStat: number;
  displayTime: number;
  msgDuration: number;
  paraNum: number;
  content: Record<Part, string>;
}

export type SystemMail = Mail<keyof typeof systemParts>;
export type FriendMail = Mail<keyof typeof friendParts>;
/** Mails by their ids. */
export type Mails<Kind> = { [id: number]: Kind };

/** A list of mails that is to be fetched, and who waits for it. */
interface Fetch {
  tag: number;
  finish: () => void;
}

/** One after the other; the first one is under way. */
const waiting: Fetch[] = [];
/** Failed fetches of this run that are tried again. */
let retriesLeft = 5;

const log = (text: string) => MirvoFacade.getLogger().info(`HallManager ${text}`);

/** The player's mails. */
export const mail = {
  /** Has one of the two boxes fetched; its mails are told to all. */
  storageMailsData(tag: number, finish: () => void): void {
    waiting.push({ tag, finish });
    if (waiting.length === 1) fetchNext();
  },

  /** Marks one mail or several as read. */
  readMails(ids: number | readonly number[], done: Done<InstanceType<typeof CRspUserGroupOperateMsg>>) {
    return MirvoFacade.getCore().reqOperateGroupMsg([ids].flat(), MsgStat.ST_MSG_READ, done);
  },
};

/** Fetches a box again, and tells all who show it. */
export function refreshMails(tag: number, alsoDot = true): void {
  mail.storageMailsData(tag, () => {
    if (alsoDot) MessageCenter.sendMessage(MessageIDS.MsgID_MailUpdateDot);
    MessageCenter.sendMessage(MessageIDS.MsgID_MailUpdateUI, tag === MailTag.system ? 1 : 0);
  });
}

function fetchNext(): void {
  const [next] = waiting;
  if (!next) return;
  const { tag } = next;
  log(`fetchMails tag = ${tag}`);
  const decode = (part: InstanceType<typeof CRspFetchMsg>) =>
    tag === MailTag.system ? decodePart(part, systemParts) : decodePart(part, friendParts);
  MirvoFacade.getCore().fetchUserMails(
    tag,
    SUPPORT_VERSION,
    decode,
    (result, mails = {}) => {
      log(`fetchMails tag = ${tag} ret = ${result}`);
      if (result !== 0 && retriesLeft > 0) {
        retriesLeft--;
        fetchNext();
        return;
      }
      waiting.shift();
      if (result === 0) {
        if (tag === MailTag.system)
          MessageCenter.sendMessage('SystemMails', mails as Mails<SystemMail>, false);
        else MessageCenter.sendMessage('FriendMails', mails as Mails<FriendMail>, false);
        next.finish();
      }
      fetchNext();
    },
    UNREAD_AND_READ,
  );
}

/** The mails of one part of an answer. One whose content cannot be read is left out. */
function decodePart<Part extends string>(
  part: InstanceType<typeof CRspFetchMsg>,
  parts: { readonly [Name in Part]: number },
): Mails<Mail<Part>> {
  const mails: Mails<Mail<Part>> = {};
  for (const message of part.m_astMsg.tvalue) {
    const texts = textsOf(message);
    if (!texts) continue;
    const content = Object.fromEntries(
      Object.entries<number>(parts).map(([name, place]) => [name, texts[place] ?? '']),
    ) as Record<Part, string>;
    const headed = { ...headOf(message), content };
    mails[headed.msgID] = headed;
  }
  return mails;
}

function textsOf({ m_shParaNum, m_acMsgPara }: InstanceType<typeof TMsg>): string[] | undefined {
  const written = m_acMsgPara.tvalue;
  const buffer = new QvBuffer(4 + written.length);
  buffer.setValueByByteCount(4, 0, m_shParaNum.tvalue || USUAL_PARTS);
  buffer.setFromUint8Array(4, written);
  const params = new TParamItems();
  if (params.safeDecodeFromBuffer(buffer, 0) === undefined) return undefined;
  return params.items.tvalue.map(({ ParamContent }) => ParamContent.tvalue);
}

function headOf(message: InstanceType<typeof TMsg>) {
  return {
    msgID: message.m_iMsgID.tvalue,
    msgDisplayIndex: message.m_iMsgDisplayIndex.tvalue,
    msgDisplayVersion: message.m_iMsgDisplayVersion.tvalue,
    msgSrcType: message.m_iMsgSrcType.tvalue,
    msgSrcID: message.m_uiMsgSrcID.tvalue,
    msgServiceTag: message.m_iMsgServiceTag.tvalue,
    msgSubServiceType: message.m_iMsgSubServiceType.tvalue,
    showType: message.m_iShowType.tvalue,
    msgStat: message.m_uiMsgStat.tvalue,
    displayTime: message.m_iDisplayTime.tvalue,
    msgDuration: message.m_iMsgDuration.tvalue,
    paraNum: message.m_shParaNum.tvalue,
  };
}
