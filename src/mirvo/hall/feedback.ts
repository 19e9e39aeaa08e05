import { ACCOUNT_TYPE } from '@/protocol/heads';
import { GameShareMsgType } from '../const';
import type { Done } from '../core/operations';
import { mirvo } from '../head/mirvo';
import { type CgiDone, cgiManager } from '../http/QvCgiManager';
import { QvLogger } from '../log/QvLogger';
import type { QvHallManager } from './QvHallManager';

/** The services' numbers at the relay. */
const feedbackService = 1007;
const shareService = 1011;

/** Sends what a player writes to the support. */
export function sendPlayerFeedback(
  hall: QvHallManager,
  feedbackId: number,
  title: string,
  content: string,
  platformInfo: string,
  withIdentity: boolean,
  done?: CgiDone,
): void {
  const { playerInfo, mirvocfg } = hall;
  const { uin, openid, gameid } = playerInfo;
  const messenger = playerInfo.isAccZuli() ? `zuli=${uin}` : playerInfo.isAccPelm() ? `pelm=${uin}` : '';
  const page = mirvo.context?.isUseMinaSDK() ? 'Mina ' : 'Web ';
  const text = `${page} Uin:${uin} Openid:${openid} Content:${content} GameID: ${gameid}`;
  const values = { fid: feedbackId, title, text, yk: 0, ip: '', info: platformInfo };
  const members = Object.entries(values).map(([name, value]) => `&${name}=${escaped(String(value))}`);
  const body = messenger + members.join('');
  mirvo.logger.debug(`feedback ${feedbackId} ${title} ${text} ${platformInfo}`);

  const [url, referer] = [mirvocfg.getSupportUrl(), mirvocfg.getFeedbackReferUrl()];
  if (!withIdentity) {
    cgiManager.sendCgiPost(url, body, done, referer, undefined, { CgiID: feedbackService });
    return;
  }
  const identity = identityCookie();
  const address = mirvo.context?.isUseFacebookSDK() ? `${url}?${identity.replaceAll(';', '&')}` : url;
  cgiManager.sendCgiPost(address, body, done, referer, identity, { timeoutMs: 15_000 });
}

/** The service splits the text at these; all others arrive as they are. */
function escaped(value: string): string {
  return value.replace(/[%&+]/g, encodeURIComponent);
}

function identityCookie(): string {
  const { openid, uin, appid, gameid, accounttype, clienttype } = QvLogger;
  const items = Object.entries({ openid, uin, appid, gameid, accounttype, clienttype });
  return items.map(([name, value]) => `${name}=${value}`).join(';');
}

/** Sends a message to friends at the social network. */
export function sendGameBarMsgToFriend(
  hall: QvHallManager,
  messageId: number,
  messageType: number,
  content = '',
  friendIds = '',
): void {
  if (!mirvo.context?.isInSocialUnite()) return;
  const pf = mirvo.context.cookie.getItem('pf') ?? '';
  const rest = `&content=${content}&msgtype=${messageType}&pf=${pf}`;
  share(hall, messageId, GameShareMsgType.E_SHARE_TO_GAMEBAR_BY_OPENID, friendIds, rest);
}

/** Sends a message to friends at the player's messenger. */
export function sendGameShareMsgToFriend(
  hall: QvHallManager,
  messageId: number,
  friendIds: string,
  done?: Done,
): number | undefined {
  const { playerInfo } = hall;
  if (playerInfo.accounttype === ACCOUNT_TYPE.tourist) {
    mirvo.logger.warn('a guest has no friends to share with');
    done?.(0, { result: 0 });
    return undefined;
  }
  const { E_SHARE_TO_PELM, E_SHARE_TO_MOBILE_ZULI_BY_OPENID } = GameShareMsgType;
  const service = playerInfo.isAccPelm() ? E_SHARE_TO_PELM : E_SHARE_TO_MOBILE_ZULI_BY_OPENID;
  share(hall, messageId, service, friendIds);
  return 0;
}

function share(hall: QvHallManager, messageId: number, service: number, friendIds: string, rest = ''): void {
  const { openid, accesstoken, accounttype } = hall.playerInfo;
  const who = `&PlayerID=${openid}&PlayerToken=${accesstoken}&accounttype=${accounttype}`;
  const query = `?MsgID=${messageId}&APIID=${service}&FriendsID=${friendIds}${who}${rest}`;
  cgiManager.report(hall.mirvocfg.getCommonShareUrl() + query, { CgiID: shareService });
}
