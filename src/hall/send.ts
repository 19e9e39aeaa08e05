import { within } from '@/base/within';
import { DataModelManager } from '@/core/model/DataModelManager';
import { after } from '@/core/util/after';
import { clock } from '@/engine';
import { QvRetException } from '@/mirvo/const/result';
import { getNextUniqID } from '@/mirvo/head';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { MsgHead } from '@/protocol/heads';
import { MSGID_C2S_TARVO_REQUEST_LOTTERY } from '@/protocol/lobby/activityCenter';
import { type Addressed, type Answered, addressOf } from '@/protocol/request';
import type { QvProtocol, QvStruct } from '@/records';
import { NetworkManager } from './NetworkManager';
import { getPlayerInfo } from './signed';

/** Gets 0 and the answer, or the reason why there is none. */
export type Done<Answer> = (result: number, answer?: Answer) => void;

type AnswerTo<Ask extends Addressed> = InstanceType<Ask['answer']>;

/** Who hears how a request ended, by the class of the request. */
export type DoneOf<Ask extends Addressed> = Done<AnswerTo<Ask>>;

interface Retry {
  /** Names the request in the log. */
  reqDes: string;
  retryCount?: number;
  /** ms */
  delayTime?: number;
}

/** The requests that are tried again when they could not be sent. */
const retries: { readonly [messageId: number]: Retry } = {
  [MSGID_C2S_TARVO_REQUEST_LOTTERY]: { reqDes: '转盘抽奖' },
};

/** The latest that anybody waits, in ms. Links give up before. */
const PATIENCE = 35_000;

/** Results of requests that never left this device: nothing has been done. */
const unsent: readonly number[] = [
  QvRetException.NetIsNotConnectWhenSend,
  QvRetException.NetIsNotOpenWhenSend,
  QvRetException.NetIsNullWhenSend,
  QvRetException.ReqCacheTimeOut,
];
export const isUnsent = (result: number) => unsent.includes(result);

const log = (text: string) => MirvoFacade.getLogger().info(`HallManager _sendHallMessage ${text}`);

/** A message of a service, and what answers it. */
interface Service<Answer extends QvStruct> extends Addressed<Answer> {
  readonly msgid: number;
}

/** Whether the hall can be asked. A player who is offline is told so. */
function isReachable(messageId: number): boolean {
  const isOnline = NetworkManager.otherNetworkCheck();
  const { isInBackground, loginRes } = DataModelManager.getModel('SessionModel');
  if (isOnline && !isInBackground && loginRes === 0) return true;
  log(`msgid = ${messageId} isInBackground = ${isInBackground}  loginRes = ${loginRes}`);
  return false;
}

const headOf = (MsgID: number, DstFE: number) =>
  new MsgHead().fill({ MsgID, MsgSeq: getNextUniqID(), DstFE });

/**
 * Sends a request to a service. Whoever waits is always answered, once and after this call: with the answer, or with
 * the reason why there is none. The player has then been told of it, as far as it concerns him.
 */
export function askService<Answer extends QvStruct>(
  service: Service<Answer>,
  request: QvStruct,
  done: Done<Answer>,
  tries = 1,
): void {
  const { msgid, server, answer } = service;
  if (!isReachable(msgid)) {
    answeredOnce(done)(QvRetException.NetIsNotConnectWhenSend);
    return;
  }
  log(`Req msgid = ${msgid}`);
  const reply = answeredOnce<Answer>((result, record) => {
    log(`Rsp msgid = ${msgid}  ret = ${result}  ResultID = ${verdictOf(record)}`);
    const retry = isUnsent(result) ? retries[msgid] : undefined;
    if (retry && tries < (retry.retryCount ?? 3)) {
      log(`reqDes = ${retry.reqDes}  reqTime = ${tries}`);
      after((retry.delayTime ?? 200) / 1000, () => askService(service, request, done, tries + 1));
    } else done(result, record);
  });
  MirvoFacade.getCore().sendMessageToHall(headOf(msgid, server), request, answer, reply);
}

/**
 * Passes on the first result. One of this moment is told later, so that whoever asks may lock his window afterwards;
 * a link that its owner has closed answers nobody, and then the time is over. What belongs to an account that has
 * been left concerns nobody.
 */
function answeredOnce<Answer>(done: Done<Answer>): Done<Answer> {
  const { uin } = getPlayerInfo();
  const pass: Done<Answer> = (result, record) => {
    if (getPlayerInfo().uin === uin) done(result, result === 0 ? record : undefined);
  };
  const finish = within(PATIENCE, pass, () => pass(QvRetException.ReqMsgWaitRspTimeout));
  return (result, record) => {
    if (result === 0) finish(result, record);
    else clock.setTimeout(() => finish(result), 0);
  };
}

/** As `askService`, for requests that know their service. */
export function ask<Answer extends QvStruct>(
  request: QvProtocol & Answered<Answer>,
  done: Done<Answer>,
): void {
  askService({ msgid: request.msgid, ...addressOf(request) }, request, done);
}

/** Sends what nothing answers. */
export function tell(notice: QvProtocol, server: number): void {
  if (isReachable(notice.msgid))
    MirvoFacade.getCore().sendMessageToHall(headOf(notice.msgid, server), notice);
}

/** What the service said, for the log. */
function verdictOf(answer: QvStruct | undefined): unknown {
  const { ResultID, Result } = (answer ?? {}) as { [name: string]: { tvalue?: unknown } | undefined };
  return (ResultID ?? Result)?.tvalue ?? '';
}
