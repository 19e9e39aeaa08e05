import { deployment } from '@/core/const/deployment';
import { DataModelManager } from '@/core/model/DataModelManager';
import { after } from '@/core/util/after';
import { host } from '@/core/util/host';
import { Version } from '@/core/util/Version';
import { isInApp } from '@/hosts/android/bridge';
import { QvRetException } from '@/mirvo/const/result';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { MailTag } from '@/protocol/platform/postSvr';
import { CgiUrlManager, type ServiceKey } from './CgiUrlManager';
import { orDoubt } from './claims';
import { refreshMails } from './mail';
import type { Done } from './send';
import { getPlayerInfo } from './signed';

/** Whether the player may log in from where he is. */
export interface CanLoginReply {
  result?: number;
  resultstr?: string;
  /** 0 when he may not. */
  canlogin?: number;
  countryid?: number;
  cityid?: number;
  announcementtitle?: string;
  announcementcontent?: string;
  announcementimage?: string;
  announcementbuttontext?: string;
}

/** What came out of mails. */
export interface MailPrizesReply {
  result?: number;
  ItemInfo?: unknown;
}

/** How often each gift pack may be bought, and was. */
export interface PurchaseLimitsReply {
  result?: number;
  limit_info?: { limit_id: number; rule_info: { limit_data: number; cur_data: number }[] }[];
}

/** What the activities answer; their features read the rest. */
export interface ActivityReply {
  code?: number;
  msg?: string;
  [member: string]: unknown;
}

type Pairs = { readonly [name: string]: string | number | undefined };
type Body = object;

/** The player in the query of most services. */
function identity(): Pairs {
  const { uin, gameid, accounttype, clienttype, webskey } = getPlayerInfo();
  return { uin, gameid, accounttype, clienttype, webskey };
}

/** A service's address may end in "?" already. Values are encoded: some come from links that others made. */
function withQuery(address: string, pairs: Pairs): string {
  const query = Object.entries(pairs).map(([name, value]) => `${name}=${encodeURIComponent(value ?? '')}`);
  return `${address}${address.endsWith('?') ? '' : '?'}${query.join('&')}`;
}

/** Calls a service. Addresses hold secrets of the player, so that the log only names the service. */
function call<Reply>(name: string, address: string | undefined, done: Done<Reply>, body?: Body): void {
  const log = (text: string) => MirvoFacade.getLogger().info(`HallManager ${name} ${text}`);
  const reply = (result: number, answer?: Reply) => {
    log(`ret = ${result}`);
    done(result, result === 0 ? answer : undefined);
  };
  if (!address) {
    log('has no address');
    after(0, () => reply(QvRetException.ReqCgiXhrError));
    return;
  }
  const { referrer } = deployment.webServices;
  const option = { isEncoded: true };
  const core = MirvoFacade.getCore();
  if (body) core.sendCGICommonPostRequest(address, JSON.stringify(body), reply, referrer, option);
  else core.sendCGICommonGetRequest(address, reply, referrer, option);
}

function get<Reply>(key: ServiceKey, pairs: Pairs, done: Done<Reply>): void {
  const address = CgiUrlManager.getCgiUrl()[key];
  call(key, address && withQuery(address, pairs), done);
}

/** `action` follows the address of services that have several. */
function post<Reply>(key: ServiceKey, body: Body, done: Done<Reply>, action = ''): void {
  const address = CgiUrlManager.getCgiUrl()[key];
  call(key + action, address && withQuery(address + action, identity()), done, body);
}

/** The game's web services. They are asked also before the login, and always call back. */
export const webServices = {
  reqCheckCanLoginMsgPara(address: string, openid: string, done: Done<CanLoginReply>): void {
    const { accounttype, clienttype } = getPlayerInfo();
    call('reqCheckCanLoginMsgPara', withQuery(address, { accounttype, clienttype, openid }), done);
  },

  /** Counts how far players get; `stage` is a value of `GAME_STATE_TYPE`. A plain page has no servers to tell. */
  reportGameStage(stage: number): void {
    if (!host.isInstantGame() && !isInApp()) return;
    const { accounttype, clienttype } = getPlayerInfo();
    const { CountryID, cityId, abTestType } = DataModelManager.getModel('SessionModel');
    const pairs = {
      stage,
      countryid: CountryID,
      cityid: cityId,
      accounttype,
      clienttype,
      abtesttype: abTestType,
      clientversion: Version.Current.VersionName,
    };
    get('reportGameStageUrl', pairs, () => {});
  },

  /** Sets the game's clock by the server's. */
  queryServerTime(): void {
    const done: Done<{ server_time?: unknown }> = (_result, reply) => {
      const time = Number(reply?.server_time);
      if (Number.isFinite(time) && time > 0) DataModelManager.getModel('SessionModel').ServerTime = time;
    };
    call('queryServerTime', CgiUrlManager.getCgiUrl().QueryServerTime, done);
  },

  /** Has push messages sent to a player of the Instant Games host, by his id there. */
  questPushMsgServer(asid: string, done: Done<ActivityReply>): void {
    get('PushMsgServer', { ...identity(), asid }, done);
  },

  /** Takes the prizes out of mails (`action` 0), or removes mails without any. */
  reqItemAndUpdateMaili(
    servicetag: number,
    action: number,
    mailIds: readonly number[],
    done: Done<MailPrizesReply>,
  ): void {
    const { uin, gameid, accounttype, openid, accesstoken, clienttype } = getPlayerInfo();
    const player = { uin, gameid, accounttype, openid, accesstoken, clienttype };
    const pairs = { ...player, servicetag, action, mailid: mailIds.join(',') };
    const answered: Done<MailPrizesReply> = (result, reply) => {
      done(result, reply);
      refreshMails(MailTag.system);
    };
    get('MailConfigUrl', pairs, orDoubt(answered));
  },

  reqPopGiftBag(limitIds: string, done: Done<PurchaseLimitsReply>): void {
    get('PopGiftBagUrl', { limit_id_list: limitIds, uin: getPlayerInfo().uin }, done);
  },

  // Lucky dice

  reqLuckSevenActivityDate(done: Done<ActivityReply>): void {
    get('LuckSevenConfigUrl', identity(), done);
  },
  reqLuckSevenActivity(body: Body, done: Done<ActivityReply>): void {
    post('LuckSevenResConfigUrl', body, orDoubt(done), 'Roll?');
  },
  reqLuckSevenGuide(body: Body, done: Done<ActivityReply>): void {
    post('LuckSevenResConfigUrl', body, done, 'Guide?');
  },
  /** For testers: forgets what was rolled, and chooses the next roll. */
  reqLuckSevenClear(body: Body, done: Done<ActivityReply>): void {
    post('LuckSevenResConfigUrl', body, done, 'DebugClear?');
  },
  reqLuckSevenShuzi(body: Body, done: Done<ActivityReply>): void {
    post('LuckSevenResConfigUrl', body, done, 'DebugSetRoll?');
  },

  // Bets on fish that disappear in lines

  questEliminatInfo(done: Done<ActivityReply>): void {
    get('EliminatInfoRequestUrl', identity(), done);
  },
  questStartEliminat(activity_id: number, laid_grid: readonly object[], done: Done<ActivityReply>): void {
    post('StartEliminatRequestUrl', { activity_id, laid_grid }, orDoubt(done));
  },

  // Coins for players who have run out of them

  reqNewDiBaoDate(done: Done<ActivityReply>): void {
    get('NewDiBaoDate', identity(), done);
  },
  reqNewDiBaoDrawReward(body: Body, done: Done<ActivityReply>): void {
    post('NewDiBaoDrawReward', body, orDoubt(done));
  },
  reqNewDiBaoShowRequest(body: Body, done: Done<ActivityReply>): void {
    post('NewDiBaoShow', body, done);
  },
  /** For testers: the clock of this service, and forgetting what it gave. */
  reqNewDiBaoSetTime(time_str: string, done: Done<ActivityReply>): void {
    post('NewDiBaoSetTime', { time_str }, done);
  },
  reqNewDiBaoGetTime(done: Done<ActivityReply>): void {
    get('NewDiBaoGetTime', identity(), done);
  },
  reqNewDiBaoDelUser(done: Done<ActivityReply>): void {
    get('NewDiBaoDelUser', identity(), done);
  },
};
