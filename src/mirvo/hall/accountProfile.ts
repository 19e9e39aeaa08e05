import { assign } from '@/base/assign';
import { HTTP_BRIMO_CGI_ID } from '@/protocol/platform/httpOut';
import { QvResult } from '../const/result';
import type { Done } from '../core/operations';
import type { QvPlayer } from '../core/QvPlayer';
import { EVENT_ID, fireEvent } from '../event';
import { mirvo } from '../head/mirvo';
import { type CgiObject, jsonOfReply } from '../http/cgiReply';
import { cgiManager } from '../http/QvCgiManager';
import { platform } from '../platform';
import { settings } from '../settings';
import type { QvHallManager } from './QvHallManager';

type ProfileDone = Done<QvPlayer>;

/** Takes the player's name and portraits from the messenger that he has logged in with. */
export function fetchAccountProfile(hall: QvHallManager, done?: ProfileDone): void {
  if (hall.playerInfo.isAccZuli()) fetchZuliProfile(hall, done);
  else fetchPelmProfile(hall, done);
}

export function fetchZuliProfile(hall: QvHallManager, done?: ProfileDone): void {
  const { accesstoken: accessToken, appid, openid } = hall.playerInfo;
  const url = `${hall.mirvocfg.getZuliProfileUrl()}?fetchtype=100`;
  const body = JSON.stringify({ accessToken, appid: String(appid), openid }, undefined, 1);
  const answered = (result: number, profile?: CgiObject) => {
    take(hall, result, profile, done, ({ nickName, picture40, picture100 }) => ({
      nickname: nickName,
      imageURL_40: picture40,
      imageURL_100: picture100,
    }));
  };
  const option = { isRawRsp: true, CgiID: HTTP_BRIMO_CGI_ID.PROFILE };
  cgiManager.sendCgiPost(url, body, answered, settings.referers.profile, undefined, option);
}

export function fetchPelmProfile(hall: QvHallManager, done?: ProfileDone): void {
  if (mirvo.context?.isUseMinaSDK()) {
    askMiniGameHost(hall, done);
    return;
  }
  const { accesstoken, openid } = hall.playerInfo;
  const wanted = JSON.stringify({ openidlist: [{ openid }] });
  const query =
    `?urlindex=1&${settings.messengers.profileSelector}=1&getparastart&simple_get_token=1` +
    `&access_token=${accesstoken}&getparaend&postparastart&${wanted}&postparaend`;
  const answered = (result: number, bytes?: Uint8Array) => {
    const reply = bytes && jsonOfReply(new TextDecoder().decode(bytes));
    take(hall, result, reply, done, ({ profilelist }) => {
      const { nickname, sex, picture } = profilelist?.[0] ?? {};
      const portraits = { imageURL_40: `${picture}/46`, imageURL_100: `${picture}/96` };
      return { nickname, male: Number(sex === 1), ...portraits };
    });
  };
  const url = encodeURI(hall.mirvocfg.getPelmProfileUrl() + query);
  cgiManager.sendCgiGet(url, answered, settings.referers.profile, undefined, { isRawRsp: true });
}

function take(
  hall: QvHallManager,
  result: number,
  reply: CgiObject | undefined,
  done: ProfileDone | undefined,
  read: (reply: CgiObject) => Partial<QvPlayer>,
): void {
  if (result !== 0) fail(result, done);
  else if (!reply || reply.ret) fail(QvResult.QvRetQueryProfileOffset + (reply?.ret ?? 0), done);
  else tell(hall, read(reply), done);
}

function fail(result: number, done?: ProfileDone): void {
  mirvo.logger.error(`no profile of the messenger: ${result}`);
  fireEvent(EVENT_ID.EVENT_ID_EXCEPTION_FETCH_PROFILE_ERROR);
  done?.(result);
}

function tell(hall: QvHallManager, profile: Partial<QvPlayer>, done?: ProfileDone): void {
  const { playerInfo } = hall;
  assign(playerInfo, profile);
  mirvo.logger.info(`profile of ${playerInfo.nickname}`);
  fireEvent(EVENT_ID.EVENT_ID_NOTIFY_FETCH_PLAYER_PROFILE, { info: playerInfo });
  done?.(0, playerInfo);
}

function askMiniGameHost(hall: QvHallManager, done?: ProfileDone): void {
  platform.miniGame?.getUserInfo().then(
    ({ nickName, gender, avatarUrl }) => {
      // The address may end in a size.
      const stem = avatarUrl?.replace(/\/(\d.{0,2})?$/, '');
      const portraits = stem && { avatarUrl: stem, imageURL_40: `${stem}/46`, imageURL_100: `${stem}/96` };
      tell(hall, { nickname: nickName, male: Number(gender === 1), ...portraits }, done);
    },
    () => fail(QvResult.QvRetSpecial.PelmQueryProfileDeny, done),
  );
}
