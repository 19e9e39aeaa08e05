import { assign } from '@/base/assign';
import { msgid } from '@/protocol/msgid';
import {
  CReqFetchMsg,
  CReqUserGroupOperateMsg,
  CRspFetchMsg,
  CRspUserGroupOperateMsg,
  MsgStat,
  ShowType,
} from '@/protocol/platform/postSvr';
import type { QvBuffer } from '@/records';
import { svrtype } from '@/records/svrtype';
import { QvRetException } from '../const/result';
import type { Done } from '../core/operations';
import { mirvo } from '../head/mirvo';
import { QvDelayTask } from '../util/QvTimer';
import type { QvHallManager } from './QvHallManager';

type Mails = InstanceType<typeof CRspFetchMsg>;

/** How long a box may pause between two of its parts, in ms. */
const partTimeout = 3000;

/**
 * Fetches a mail box. It comes in parts: the decoder turns each into an object, and their members are gathered into
 * one; without a decoder the last part is given.
 */
export function fetchUserMails(
  hall: QvHallManager,
  serviceTag: number,
  version: number,
  decoder: ((part: Mails) => object) | undefined,
  done: Done,
  state: number = MsgStat.ST_MSG_UNREAD,
): number {
  const { uin, clienttype } = hall.playerInfo;
  const request = new CReqFetchMsg().fill({
    m_unUin: uin,
    m_iClientType: clienttype,
    m_iMsgServiceTag: serviceTag,
    m_iShowType: ShowType.ST_MSGBOX,
    m_uiMsgStat: state,
    m_iSupportVersion: version,
    m_iBeginIndividualMsgID: 0,
  });
  mirvo.logger.debug(`${request}`);
  const sent = hall.sendRequest(msgid.ID_C2S_FETCH_MSG, svrtype.FE_POSTSVR, request);
  const link = hall.ferrinManager;
  if (!link) return sent;
  // Several boxes may be under way: the number of the frame tells them apart.
  const seq = link.getLastCSHeadSeq();
  let mails: object = {};
  const end = (result: number, value?: object) => {
    link.unregisterMsgCallback(msgid.ID_C2S_FETCH_MSG, seq);
    wait.stop();
    done(result, value);
  };
  const wait = new QvDelayTask('fetchUserMails', partTimeout, () => end(QvRetException.ReqMsgWaitRspTimeout));
  const takePart = (_link: unknown, buffer: QvBuffer, position: number) => {
    const part = new CRspFetchMsg();
    const next = part.safeDecodeFromBuffer(buffer, position);
    const refusal = next === undefined ? QvRetException.RecvMsgParseFail : part.m_iResultID.tvalue;
    if (refusal !== 0) {
      mirvo.logger.error(`mail box ${serviceTag} failed: ${refusal}`);
      end(refusal);
      return next;
    }
    mails = decoder ? assign(mails, decoder(part)) : part;
    if (part.m_iReserver.tvalue < 0) wait.resume(partTimeout);
    else end(0, mails);
    return next;
  };
  link.registerMsgCallback(msgid.ID_C2S_FETCH_MSG, takePart, seq);
  return sent;
}

/** Changes the state of mails. */
export function reqOperateGroupMsg(
  hall: QvHallManager,
  mailIds: readonly number[],
  state: number,
  done?: Done<InstanceType<typeof CRspUserGroupOperateMsg>>,
  reserved = 0,
): number {
  const request = new CReqUserGroupOperateMsg().fill({
    m_unUin: hall.playerInfo.uin,
    m_aiMsgID: [...mailIds],
    m_uiMsgState: state,
    m_iReserver: reserved,
  });
  const [id, server] = [msgid.ID_C2S_USER_GROUP_OPERATE, svrtype.FE_POSTSVR];
  return hall.sendRequest(id, server, request, CRspUserGroupOperateMsg, (result, reply) => {
    const refusal = result || (reply?.m_iResult.tvalue ?? 0);
    if (refusal !== 0) mirvo.logger.error(`mails were not changed: ${refusal}`);
    done?.(refusal, reply);
  });
}
