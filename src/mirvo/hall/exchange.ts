import { msgid } from '@/protocol/msgid';
import {
  CRequestFetchExchangeCfg,
  CRequestFetchExchangeRecord,
  CRequestItemExchange,
  CResponseFetchExchangeCfg,
  CResponseFetchExchangeRecord,
  CResponseItemExchange,
  type TUserInfo,
} from '@/protocol/platform/itemExchange';
import type { Value } from '@/records';
import { svrtype } from '@/records/svrtype';
import type { Done } from '../core/operations';
import { mirvo } from '../head/mirvo';
import type { QvHallManager } from './QvHallManager';

/** What is given, and what is wanted for it. */
export interface Exchange {
  ExchangeID: number;
  SourceItemNum: number;
  SourceItemID: number;
  DestItemNum: number;
  DestItemID: number;
  /** Where the goods go. */
  PhoneNum?: string;
  IDCard?: string;
  ZuliNum?: number;
  NickName?: string;
}

interface Answered {
  ResultID: Value<number>;
  Desc: Value<string>;
}

export function reqExchange(hall: QvHallManager, exchange: Exchange, done?: Done): number {
  const { openid, accesstoken, pfkey, pf, paytoken } = hall.playerInfo;
  const request = new CRequestItemExchange().fill({ ...exchange });
  tellWho(hall, request.UserInfo);
  request.ReqInfo.fill({ OpenId: openid, OpenKey: accesstoken, PfKey: pfkey, Pf: pf, PayToken: paytoken });
  const [id, server] = [msgid.ID_C2S_ITEM_EXCHANGE, svrtype.FE_SERVICEDISPATCHER];
  return hall.sendRequest(id, server, request, CResponseItemExchange, handingOn(done));
}

/** The player's earlier exchanges, from one index to another. */
export function reqExchangeRecords(hall: QvHallManager, first: number, last: number, done?: Done): number {
  const request = new CRequestFetchExchangeRecord().fill({ From: first, To: last });
  tellWho(hall, request.UserInfo);
  const [id, server] = [msgid.ID_C2S_ITEM_EXCHANGE_FETCH_RECORD, svrtype.FE_SERVICEDISPATCHER];
  return hall.sendRequest(id, server, request, CResponseFetchExchangeRecord, handingOn(done));
}

/** What can be exchanged, and how often. */
export function reqExchangeLimit(hall: QvHallManager, done?: Done): number {
  const request = new CRequestFetchExchangeCfg();
  tellWho(hall, request.UserInfo);
  const [id, server] = [msgid.ID_C2S_FETCH_ITEMEXCHANGE_CFG, svrtype.FE_SERVICEDISPATCHER];
  return hall.sendRequest(id, server, request, CResponseFetchExchangeCfg, handingOn(done));
}

function tellWho(hall: QvHallManager, user: InstanceType<typeof TUserInfo>): void {
  const { gameid, accounttype, clienttype, openid } = hall.playerInfo;
  const ClientVersion = mirvo.context?.getGameVersionCode() ?? 0;
  user.fill({
    GameID: gameid,
    AccountType: accounttype,
    ClientType: clienttype,
    ClientVersion,
    OpenId: openid,
  });
}

function handingOn(done?: Done): Done<Answered> {
  return (result, reply) => {
    const refusal = result || (reply?.ResultID.tvalue ?? 0);
    if (refusal === 0) mirvo.logger.info('exchange service answered');
    else mirvo.logger.error(`exchange service answered ${refusal} ${reply?.Desc.tvalue ?? ''}`);
    done?.(refusal, reply);
  };
}
