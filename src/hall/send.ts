import { DataModelManager } from '@/core/model/DataModelManager';
import { after } from '@/core/util/after';
import { getNextUniqID } from '@/mirvo/head';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { MsgHead } from '@/protocol/heads';
import { MSGID_C2S_TARVO_REQUEST_LOTTERY } from '@/protocol/lobby/activityCenter';
import { type Addressed, type Answered, addressOf } from '@/protocol/request';
import type { QvProtocol, QvStruct } from '@/records';
import { NetworkManager } from './NetworkManager';

/** Gets 0 and the answer, or the reason why there is none. */
export type Done<Answer> = (result: number, answer?: Answer) => void;

/** Called only when there is an answer. */
export type Succeeded<Answer> = (result: 0, answer: Answer) => void;

type AnswerTo<Ask extends Addressed> = InstanceType<Ask['answer']>;

/** Who hears how a request ended, by the class of the request. */
export type DoneOf<Ask extends Addressed> = Done<AnswerTo<Ask>>;
export type SucceededOf<Ask extends Addressed> = Succeeded<AnswerTo<Ask>>;

interface Retry {
  /** Names the request in the log. */
  reqDes: string;
  retryCount?: number;
  /** ms */
  delayTime?: number;
}

/** The requests that are sent again when nothing answers them. */
const retries: { readonly [messageId: number]: Retry } = {
  [MSGID_C2S_TARVO_REQUEST_LOTTERY]: { reqDes: '转盘抽奖' },
};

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
 * Sends a request to a service. While the player is offline, away or not logged in nothing is sent, and nobody
 * is called back. Gives what sending gave: 0, or -1 without a link.
 */
export function askService<Answer extends QvStruct>(
  service: Service<Answer>,
  request: QvStruct,
  done: Done<Answer>,
  tries = 1,
): number | undefined {
  const { msgid, server, answer } = service;
  if (!isReachable(msgid)) return undefined;
  log(`Req msgid = ${msgid}`);
  const reply = (result: number, record?: Answer) => {
    const found = result === 0 ? record : undefined;
    log(`Rsp msgid = ${msgid}  ret = ${result}  ResultID = ${verdictOf(found)}`);
    const retry = result === 0 ? undefined : retries[msgid];
    if (retry && tries < (retry.retryCount ?? 3)) {
      log(`reqDes = ${retry.reqDes}  reqTime = ${tries}`);
      after((retry.delayTime ?? 200) / 1000, () => askService(service, request, done, tries + 1));
    } else done(result, found);
  };
  return MirvoFacade.getCore().sendMessageToHall(headOf(msgid, server), request, answer, reply);
}

/** As `askService`, for requests that know their service. */
export function ask<Answer extends QvStruct>(
  request: QvProtocol & Answered<Answer>,
  done: Done<Answer>,
): number | undefined {
  return askService({ msgid: request.msgid, ...addressOf(request) }, request, done);
}

/** Sends what nothing answers. */
export function tell(notice: QvProtocol, server: number): number | undefined {
  if (!isReachable(notice.msgid)) return undefined;
  return MirvoFacade.getCore().sendMessageToHall(headOf(notice.msgid, server), notice);
}

/** Passes on answers only. */
export function ifAnswered<Answer>(succeeded?: Succeeded<Answer>): Done<Answer> {
  return (_result, answer) => {
    if (answer) succeeded?.(0, answer);
  };
}

/** What the service said, for the log. */
function verdictOf(answer: QvStruct | undefined): unknown {
  const { ResultID, Result } = (answer ?? {}) as { [name: string]: { tvalue?: unknown } | undefined };
  return (ResultID ?? Result)?.tvalue ?? '';
}
