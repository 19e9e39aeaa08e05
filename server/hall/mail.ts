import { msgid } from '@/protocol/msgid';
import {
  CReqFetchMsg,
  CReqUserGroupOperateMsg,
  CRspFetchMsg,
  CRspUserGroupOperateMsg,
  MAX_MSG_NUM_IN_MSG,
  MailTag,
  MsgStat,
  ShowType,
  TParamItem,
} from '@/protocol/platform/postSvr';
import { QvProtocol } from '@/records';
import { visitorOf } from '../http/login';
import { paths } from '../http/urlConfig';
import type { Mail } from '../mails';
import type { Servers } from '../Servers';

/** Bytes of mails in one answer, which must fit into a frame. */
const MOST_BYTES = 50_000;
const MOST_IDS = 200;

function record({ id, tag, state, time, texts }: Mail) {
  const items = texts.map((text, i) => new TParamItem().fill({ ParamIndex: i + 1, ParamContent: text }));
  return {
    m_iMsgID: id,
    m_iMsgServiceTag: tag,
    m_iShowType: ShowType.ST_MSGBOX,
    m_uiMsgStat: state,
    m_iDisplayTime: time,
    m_shParaNum: items.length,
    m_acMsgPara: new Uint8Array(QvProtocol.encodeQvProtocols(...items)),
  };
}

/** Cuts the mails into parts that fit into an answer each. */
function inParts(mails: ReturnType<typeof record>[]): (typeof mails)[] {
  const parts: (typeof mails)[] = [[]];
  let bytes = 0;
  for (const mail of mails) {
    bytes += mail.m_acMsgPara.length + 64;
    if ((parts.at(-1)?.length ?? 0) >= MAX_MSG_NUM_IN_MSG || bytes > MOST_BYTES) {
      parts.push([]);
      bytes = mail.m_acMsgPara.length + 64;
    }
    parts.at(-1)?.push(mail);
  }
  return parts;
}

/** The two mail boxes of a player. */
export function serveMail(servers: Servers): void {
  const { hall, mails, accounts, catalogue, web } = servers;

  hall.serve(msgid.ID_C2S_FETCH_MSG, CReqFetchMsg, ({ m_iMsgServiceTag, m_uiMsgStat }, { uin }) => {
    const wanted = mails
      .of(uin)
      .filter(({ tag, state }) => tag === m_iMsgServiceTag.tvalue && (state & m_uiMsgStat.tvalue) !== 0);
    const parts = inParts(wanted.map(record));
    return parts.map((part, i) =>
      new CRspFetchMsg().fill({ m_unUin: uin, m_astMsg: part, m_iReserver: i < parts.length - 1 ? -1 : 0 }),
    );
  });

  hall.serve(msgid.ID_C2S_USER_GROUP_OPERATE, CReqUserGroupOperateMsg, (ask, { uin }) => {
    const state = ask.m_uiMsgState.tvalue;
    if (state !== MsgStat.ST_MSG_READ && state !== MsgStat.ST_MSG_UNREAD) {
      return new CRspUserGroupOperateMsg().fill({ m_iResult: -1, m_unUin: uin });
    }
    const marked = mails.mark(uin, ask.m_aiMsgID.tvalue, state).slice(0, MAX_MSG_NUM_IN_MSG);
    return new CRspUserGroupOperateMsg().fill({
      m_unUin: uin,
      m_aiMsgID: marked.map(({ id }) => id),
      m_auiMsgState: marked.map((mail) => mail.state),
    });
  });

  // Action 0 hands out what the mails bring; any other removes mails that bring nothing. The friends' box is not
  // served here: only so many presents may be taken a day.
  web.serve('GET', paths.MailConfigUrl, ({ query }) => {
    const account = visitorOf(servers, query);
    if (!account || Number(query.get('servicetag')) !== MailTag.system) return { result: -1 };
    const ids = (query.get('mailid') ?? '').split(',', MOST_IDS).map(Number);
    const goods = accounts.change([account.uin], (draft) => {
      const taken = mails.take(draft.uin, MailTag.system, ids).flatMap((mail) => mail.goods);
      for (const { id, num } of taken) catalogue.give(draft, id, num);
      return taken;
    });
    if (goods.length > 0) hall.tellAll(account.uin);
    return { result: 0, ItemInfo: goods.map(({ id, num }) => ({ ItemID: id, ItemNum: num })) };
  });
}
