/*
 * Carries a web request over the hall link instead of HTTP, for services known by number.
 * `isRelayed` makes the choice; `relay` then packs path-free query, body and cookies into one
 * message. The reply object is handed over with the request and read only after a result of 0.
 * Failures of sending, of the link and of the service all reach the same `done`.
 */
import { MsgHead, msgtype } from '@/protocol/heads';
import { msgid } from '@/protocol/msgid';
import { CSimpleHttpRequestMsgPara, CSimpleHttpResponseMsgPara } from '@/protocol/platform/httpOut';
import { svrtype } from '@/records/svrtype';
import type { QvHallManager } from '../hall/QvHallManager';
import { mirvo } from '../head/mirvo';
import { jsonOfReply } from './cgiReply';
import type { CgiDone } from './QvCgiManager';

/** What the HTTP client asks of the hall's manager. */
export type CgiHall = Pick<QvHallManager, 'sendHallMessage' | 'playerInfo'>;

interface Relayed {
  path: string;
  query: string;
  body: string;
  /** The service's number: the relay knows its address. */
  id: number;
  noReply: number;
}

/** The services that the relay behind the hall link knows. */
const firstService = 1001;
/**
 * Exclusive: 3999 is still relayed, 4000 is not.
 */
const servicesEnd = 4000;

/** The relay reads the player from these, in this order; one stands twice. */
const cookieNames = [
  ...['brimo_webskey', 'accounttype', 'clienttype', 'brimo_uin', 'gameid', 'accesstoken', 'openkey'],
  ...['pfkey', 'appid', 'channelid', 'brimo_skey', 'openkey', 'paytoken', 'openid'],
];

export function isRelayed({ CgiID = 0, forceOverHall = false }): boolean {
  // Number 0 means the service has none, so even `forceOverHall` can't relay it.
  return CgiID !== 0 && (forceOverHall || (firstService <= CgiID && CgiID < servicesEnd));
}

/** Has the relay ask a service over HTTP. */
export function relay(hall: CgiHall | undefined, message: Relayed, done?: CgiDone): void {
  const { path, query, body, id, noReply } = message;
  mirvo.logger.debug(`relay ${id} ${path}`);
  const head = new MsgHead().fill({
    MsgID: msgid.ID_HTTPOUTSVR_SIMPLE_HTTP_REQUEST,
    MsgType: msgtype.Request,
    DstFE: svrtype.FE_HTTPOUTSVR,
  });
  const cookies = mirvo.context?.cookie;
  const request = new CSimpleHttpRequestMsgPara().fill({
    Uin: hall?.playerInfo.uin ?? 0,
    IsNoNeedRsp: noReply,
    CGIPostPara: body,
    CGIGetPara: query,
    Cookie: cookieNames.map((name) => `${name}=${cookies?.getItem(name) ?? ''}; `).join(''),
    CgiID: id,
  });
  const reply = new CSimpleHttpResponseMsgPara();
  const answered = (result: number) => {
    if (result !== 0) mirvo.logger.error(`relay ${id} ${path} failed: ${result}`);
    const [refusal, answer] = result === 0 ? readRelayed(reply) : [result];
    done?.(refusal, answer);
  };
  // A callback may run before `sendHallMessage` returns; the flag then keeps a failed send from
  // answering twice.
  let isAnswered = false;
  const once = (result: number) => {
    isAnswered = true;
    answered(result);
  };
  // Without a hall the result is -1. With `noReply` no callback is passed, so `done` hears only of
  // a failed send.
  const sent = hall?.sendHallMessage(head, request, reply, noReply ? undefined : once) ?? -1;
  if (sent !== 0 && !isAnswered) answered(-1);
}

function readRelayed(
  reply: InstanceType<typeof CSimpleHttpResponseMsgPara>,
): [result: number, answer?: object] {
  const answer = jsonOfReply(reply.ResponseContent.tvalue);
  if (!answer) return [-1];
  // The first non-zero field decides: `result` 0 with `ret` 7 gives 7, and the caller still gets
  // the answer.
  const refusal = answer.result || answer.ret;
  if (refusal) return [refusal, answer];
  // On success the relay's own `ResultID` replaces the service's `ret`.
  return [0, { ...answer, ret: reply.ResultID.tvalue }];
}
