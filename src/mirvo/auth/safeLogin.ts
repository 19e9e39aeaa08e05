import { assign } from '@/base/assign';
import { CSHead } from '@/protocol/heads';
import {
  base64strToBinary,
  binaryToBase64str,
  oi_symmetry_decrypt2,
  QvStringToByteArray,
} from '@/records/codec';
import { ERRCODE } from '../const/misc';
import { QvResult, QvRetException } from '../const/result';
import type { SafeLoginReply } from '../core/PlayerAccount';
import type { QvPlayer } from '../core/QvPlayer';
import { EVENT_ID, fireEvent } from '../event';
import { mirvo } from '../head/mirvo';
import { cgiManager } from '../http/QvCgiManager';
import { grelm } from '../report/GRELM_REPORT';
import { settings } from '../settings';
import { rsaUtil } from '../util/QvCrypo';
import { QvMath } from '../util/QvMath';

/** How the login service checks the credentials. */
export const API_TYPE = { none: 0, facebook: 1, ovra: 2, hostSession: 3 } as const;

/** Times the steps of a login. */
export interface LoginReporter {
  reportMsgBegin(type: number, id: number): void;
  reportMsgEnd(type: number, id: number, result: number, info1?: string, info2?: string): void;
}

export type LoginDone = (result: number, reply?: SafeLoginReply) => void;

export const loginMonitor = { type: 551000, chain: 551001, safeLogin: 551002, login: 551003 } as const;
const answerWithin = 10000;

interface Credentials {
  first: string;
  second?: string;
  apiType: number;
}

/** Chosen anew at the start of every login: a JSON text that goes into the request as it is. */
export const loginExtra = { data: undefined as string | undefined };

/**
 * Trades the platform's proof for the player's number and three keys. The keys come enciphered under a random
 * key, which goes out enciphered for the login service alone.
 */
export function safeLogin(
  reporter: LoginReporter | undefined,
  url: string,
  player: QvPlayer,
  done: LoginDone,
  publicKey = settings.loginPublicKey,
  wantsTokens = false,
): void {
  mirvo.logger.info('safeLogin');
  reporter?.reportMsgBegin(loginMonitor.type, loginMonitor.safeLogin);
  const end = (result: number, why: string, reply?: SafeLoginReply) => {
    reporter?.reportMsgEnd(loginMonitor.type, loginMonitor.safeLogin, result, why);
    done(result, reply);
  };
  player.safeLoginRandomKey = QvMath.getRandomString(16);

  const credentials = credentialsOf(player);
  if (typeof credentials === 'number') {
    fireEvent(EVENT_ID.EVENT_ID_EXCEPTION_BRIMOGAMEUIN_CONVERSION_ERROR);
    end(credentials, 'no proof of the host');
    return;
  }
  const body = requestBody(player, credentials, publicKey, wantsTokens);
  if (body === undefined) {
    mirvo.logger.error('a credential cannot be enciphered for the login service');
    end(QvRetException.AuthParamError, 'no public key, or a token too long for it');
    return;
  }

  const refuse = (result: number, why: string, reply?: SafeLoginReply) => {
    mirvo.logger.error(`fail to convert gameuin, ${why}: ${result}`);
    grelm.report(`safelogin failed, ${why}=${result}`);
    fireEvent(EVENT_ID.EVENT_ID_EXCEPTION_BRIMOGAMEUIN_CONVERSION_ERROR);
    end(result, why, reply);
  };
  const answered = player.login.whileOn((result: number, reply?: SafeLoginReply) => {
    if (result !== 0 || !reply) refuse(result, 'cgi request fail', reply);
    else if (reply.result) refuse(QvResult.QvRetSafeLoginOffset + reply.result, 'rsp result invalid', reply);
    else {
      const fault = readReply(player, reply, wantsTokens);
      if (fault !== 0) {
        mirvo.logger.error(`a key of the login service cannot be deciphered: ${fault}`);
        grelm.report(`safelogin decrypt failed, ret=${fault}`);
      }
      end(fault, fault === 0 ? '' : 'key dec err', reply);
    }
  });
  const option = { timeoutMs: answerWithin };
  cgiManager.sendCgiPost(url, body, answered, settings.referers.application, undefined, option);
}

/** What proves the player at this host, or the code of the failure when the host gave nothing. */
function credentialsOf(player: QvPlayer): Credentials | number {
  const { context } = mirvo;
  const { openid, accesstoken, hostSessionId, platLoginCode } = player;
  if (context?.isLoginByOvra()) return { first: openid, second: accesstoken, apiType: API_TYPE.ovra };
  if (context?.isUseMinaSDK()) {
    if (context.isHostSessionSdk()) {
      if (!hostSessionId) return ERRCODE.LOGIN_SAFELOGIN_HOST_GAME_SESSION_NULL;
      return { first: openid, second: hostSessionId, apiType: API_TYPE.hostSession };
    }
    if (!platLoginCode) return ERRCODE.LOGIN_SAFELOGIN_PLAT_CODE_NULL;
    return { first: platLoginCode, apiType: API_TYPE.none };
  }
  const apiType = context?.isUseFacebookSDK() ? API_TYPE.facebook : API_TYPE.none;
  return { first: openid, second: accesstoken, apiType };
}

/** The service reads the members line by line. Nothing when a credential is too long for the key. */
function requestBody(
  player: QvPlayer,
  { first, second, apiType }: Credentials,
  publicKey: string,
  wantsTokens: boolean,
): string | undefined {
  const a1 = rsaEncryptFullBlock(publicKey, first);
  const a2 = second === undefined ? '' : rsaEncryptFullBlock(publicKey, second);
  const a3 = rsaEncryptFullBlock(publicKey, player.safeLoginRandomKey);
  if (a1 === undefined || a2 === undefined || a3 === undefined) return undefined;
  const { accounttype, gameid, clienttype, appid } = player;
  const members = [
    ...Object.entries({ a1, a2, a3 }),
    apiType !== API_TYPE.none && ['apitype', apiType],
    ...Object.entries({ accounttype, plattype: accounttype, gameid }),
    ...Object.entries({ terminaltype: clienttype, clienttype, rsatype: 1 }),
    mirvo.context?.isUseMinaSDK() && ['pelmmina', 1],
    wantsTokens && ['needtrans', 1],
    ['appid', appid],
  ].filter((member) => member !== false && member !== undefined);
  const lines = members.map(([name, value]) => `"${name}":${JSON.stringify(value)}`);
  if (loginExtra.data)
    lines.splice(apiType === API_TYPE.none ? 3 : 4, 0, `"extraDataBuff":${loginExtra.data}`);
  return `{\n${lines.join(',\n')}\n}`;
}

/** The text for the owner of the key, in base64. The cipher text always fills a whole block. */
export function rsaEncryptFullBlock(publicKey: string, text: string): string | undefined {
  const cipher = new rsaUtil();
  cipher.setPublicKey(publicKey);
  return cipher.encrypt(text);
}

/** As `takeReply`; a reply whose members are none of the service's is a failure, too. */
function readReply(...reply: Parameters<typeof takeReply>): number {
  try {
    return takeReply(...reply);
  } catch (error) {
    mirvo.logger.error(`the reply of the login service cannot be read: ${error}`);
    return QvRetException.RecvMsgParseFail;
  }
}

/** Takes the reply into the player's record; gives 0, or the code of the key that cannot be deciphered. */
function takeReply(player: QvPlayer, reply: SafeLoginReply, wantsTokens: boolean): number {
  const { myuin = 0, skey = '', webskey = '', enckey, openid = '', accesstoken = '' } = reply;
  assign(player, { safeloginRspInfo: reply, uin: myuin, skey, appletOpenid: '' });
  if (wantsTokens) assign(player, { openid, accesstoken });
  if (mirvo.context?.isUseMinaSDK()) {
    const { app_openid = '', applet_openid = '' } = reply;
    const pf = `${player.pf};${applet_openid}`;
    const basePf = player.pf;
    assign(player, { openid: app_openid, accesstoken, basePf, pf, appletOpenid: applet_openid });
  }
  player.dialogID = CSHead.getDialogIDByAccountType(player.accounttype);

  const key = QvStringToByteArray(player.safeLoginRandomKey);
  const decipher = (text: string) => oi_symmetry_decrypt2(key, base64strToBinary(text));
  player.authSTByteArray = decipher(skey);
  if (!player.authSTByteArray) return ERRCODE.LOGIN_SAFELOGIN_SKEY_DEC_ERR;
  const webKey = decipher(webskey);
  if (!webKey) mirvo.logger.warn('the key of the web services cannot be deciphered');
  player.webskey = binaryToBase64str(webKey ?? []);
  player.encKeyByteArray = decipher(enckey ?? '');
  if (!player.encKeyByteArray) return ERRCODE.LOGIN_SAFELOGIN_ENCKEY_DEC_ERR;
  mirvo.logger.info(`safeLogin uin ${player.uin}`);
  return 0;
}
