import * as gamesvr from '@/protocol/gamesvr';
import { Gender } from '../const/account';
import type { Pieces } from '../core/operations';
import type { QvPlayer } from '../core/QvPlayer';
import { mirvo } from '../head/mirvo';
import { netStateManager } from '../net/QvNetStateChecker';

type Unit = InstanceType<typeof gamesvr.TTLVUNIT>;

/** The request that takes the player into a room. */
export function makeLoginRequest(player: QvPlayer, roomId: number, pieces: Pieces) {
  const { context } = mirvo;
  const request = new gamesvr.CRequestLoginBZQPara();
  request.fill({
    Uin: player.uin,
    RequestSrc: 0,
    LoginLifeStyle: gamesvr.LOGIN_LIFE_STYLE.ELLS_LIFE_STYLE_LEISURE,
    RoomID: roomId,
    TLVInfo: [...(pieces as Unit[]), ...miniGamePieces(player)],
  });
  request.ClientInfo.fill({
    Nick: player.nickname,
    Age: player.getAge(),
    Gender: player.isMale() ? Gender.Male : Gender.FeMale,
    AccountType: player.accounttype,
    ClientType: player.clienttype,
    PFKey: 100,
    Network: netStateManager.getNetworkState(),
    Operator: 12,
    Channel: context?.getLoginChannel() ?? 0,
    ClientVersion: context?.getGameVersionCode() ?? 0,
    OSVersion: context?.getSysVersion(gamesvr.MAX_OS_VERSION_STR_LEN) ?? '',
    Terminal: context?.getDeviceInfo(gamesvr.MAX_OS_TERMINAL_STR_LEN) ?? '',
    OpenID: player.openid,
    HeadUrl: player.getImageSmall(),
  });
  return request;
}

/** The messenger's mini-game host wants its own proof of who plays. */
function miniGamePieces({ appletOpenid, accesstoken }: QvPlayer): Unit[] {
  if (!mirvo.context?.isUseMinaSDK()) return [];
  mirvo.logger.info('use pelm applet enter TLV');
  const unit = new gamesvr.TTLVUNIT();
  unit.tlv.setSelectedTypeXerl(gamesvr.TLV_TYPE.EM_UP_TLV_PELMAPPLET_INFO)?.fill({
    PelmAppLetOpenID: appletOpenid || 'openid-null',
    PelmAppLetOpenKey: accesstoken,
  });
  return [unit];
}
