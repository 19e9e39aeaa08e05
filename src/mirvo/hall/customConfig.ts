import { msgid } from '@/protocol/msgid';
import {
  CReqCustomizedConfig,
  CReqGroupCustomizedConfig,
  CRspCustomizedConfig,
  CRspGroupCustomizedConfig,
  RET_TYPE,
  TLV_TYPE,
  TLVUNIT,
  type TRspConfigInfo,
} from '@/protocol/platform/customConfig';
import { svrtype } from '@/records/svrtype';
import type { Done } from '../core/operations';
import { mirvo } from '../head/mirvo';
import { type ConfigParseType, safeParseByConfigType } from '../storage/QvParser';
import { QvMath } from '../util/QvMath';
import type { QvHallManager } from './QvHallManager';

/** How a table is asked for. */
export interface WantedConfig {
  /** The digest of the copy at hand. */
  md5?: string;
  /** The content is wanted as an object, too. */
  parseType?: ConfigParseType;
  /** The content comes in GBK. */
  isGbk?: boolean;
}

/** What became of a table: it has changed, it is the one at hand, or it failed. */
export type ConfigAnswer =
  | {
      ret: 0;
      isChanged: true;
      id: number;
      md5: string;
      content: ArrayLike<number>;
      vaildTime: number;
      parsed?: unknown;
    }
  | { ret: 0; isChanged: false; id: number }
  | { ret: 1; id: number };

/** Who asks, as both requests tell it. */
function playerOf({ playerInfo }: QvHallManager) {
  const { uin, openid, accounttype, clienttype, gameid, accesstoken, pfkey, pf, paytoken } = playerInfo;
  const who = { Uin: uin, OpenID: openid, AccountType: accounttype, ClieneType: clienttype, GameID: gameid };
  const Version = mirvo.context?.getGameVersionCode() ?? 0;
  return { ...who, Version, OpenKey: accesstoken, PfKey: pfkey, Pf: pf, PayToken: paytoken };
}

/** Asks for tables by their ids, at most ten. */
export function queryCustomConfig(
  hall: QvHallManager,
  wanted: Record<number, WantedConfig>,
  capacity = 0,
  done?: Done<{ rspConfigs: ConfigAnswer[] }>,
): number {
  const request = new CReqCustomizedConfig();
  const reserve = request.ReqReserve.tlv;
  reserve.setSelectedTypeXerl(TLV_TYPE.EM_REQ_RESERVE);
  reserve.getSelectedTypeXerl(TLV_TYPE.EM_REQ_RESERVE).fill({ Capacity: capacity });
  request.ReqPlayerInfo.tlv.setSelectedTypeXerl(TLV_TYPE.EM_REQ_PLAYER_INFO);
  request.ReqPlayerInfo.tlv.getSelectedTypeXerl(TLV_TYPE.EM_REQ_PLAYER_INFO).fill(playerOf(hall));
  request.ReqConfigInfo.tvalue = Object.entries(wanted).map(([id, { md5 }]) => {
    const unit = new TLVUNIT();
    unit.tlv.setSelectedTypeXerl(TLV_TYPE.EM_REQ_CONFIG_INFO);
    const info = unit.tlv.getSelectedTypeXerl(TLV_TYPE.EM_REQ_CONFIG_INFO);
    info.fill({ ID: Number(id), Md5: md5 || QvMath.getRandomHexString(32) });
    return unit;
  });
  const [id, server] = [msgid.ID_C2S_GET_CUSTOM_CONFIG, svrtype.FE_SERVICEDISPATCHER];
  return hall.sendRequest(id, server, request, CRspCustomizedConfig, (result, reply) => {
    const refusal = result || (reply?.Ret.tvalue ?? 0);
    if (refusal !== 0 || !reply) {
      mirvo.logger.error(`no custom configuration: ${refusal}`);
      (done as Done)?.(refusal, reply);
      return;
    }
    const rspConfigs = reply.RspConfigInfo.tvalue.flatMap(({ tlv }) => {
      if (tlv.getSubtype() === TLV_TYPE.EM_RSP_CONFIG_INFO) {
        return readConfig(tlv.getSelectedTypeXerl(TLV_TYPE.EM_RSP_CONFIG_INFO), wanted);
      }
      mirvo.logger.info(`custom configuration: unit ${tlv.getSubtype()} is passed over`);
      return [];
    });
    done?.(0, { rspConfigs });
  });
}

function readConfig(
  unit: InstanceType<typeof TRspConfigInfo>,
  wanted: Record<number, WantedConfig>,
): ConfigAnswer {
  const [id, ret] = [unit.ID.tvalue, unit.Ret.tvalue];
  if (ret === RET_TYPE.RT_SAME_MD5) return { ret: 0, isChanged: false, id };
  if (ret !== RET_TYPE.RT_SUC) return { ret: 1, id };
  const content = unit.Cfg.tvalue;
  const changed = {
    ret: 0,
    isChanged: true,
    id,
    md5: unit.Md5.tvalue,
    content,
    vaildTime: unit.ValidTime.tvalue,
  } as const;
  const { parseType, isGbk } = wanted[id] ?? {};
  if (parseType === undefined) return changed;
  const text = new TextDecoder(isGbk ? 'gbk' : 'utf-8').decode(Uint8Array.from(content));
  return { ...changed, parsed: safeParseByConfigType(parseType, text) };
}

/** Asks for all tables of a group. */
export function queryGroupCustomConfig(
  hall: QvHallManager,
  groupId: number,
  capacity: number,
  done?: Done<InstanceType<typeof CRspGroupCustomizedConfig>>,
): number {
  const request = new CReqGroupCustomizedConfig().fill({ ReqGroupID: groupId, Capacity: capacity });
  request.ReqPlayerInfo.fill(playerOf(hall));
  const [id, server] = [msgid.ID_C2S_GROUP_CONFIG, svrtype.FE_SERVICEDISPATCHER];
  return hall.sendRequest(id, server, request, CRspGroupCustomizedConfig, (result, reply) => {
    if (result !== 0) mirvo.logger.error(`no configuration of group ${groupId}: ${result}`);
    done?.(result, reply);
  });
}
