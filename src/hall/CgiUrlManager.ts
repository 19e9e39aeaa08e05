import { parseUrl } from '@/base/parseUrl';
import { loadTable } from '@/core/config/loadTable';
import { ConstDefine } from '@/core/const/ConstDefine';
import { deployment } from '@/core/const/deployment';
import { DataModelManager } from '@/core/model/DataModelManager';
import { urlConfig } from '@/mirvo/head/urlConfig';
import { platform } from '@/mirvo/platform';

/** The game's web services. */
export type ServiceKey =
  | 'EuConfigUrl'
  | 'reportGameStageUrl'
  | 'MailConfigUrl'
  | 'PopGiftBagUrl'
  | 'QueryServerTime'
  | 'PushMsgServer'
  | 'LuckSevenConfigUrl'
  | 'LuckSevenResConfigUrl'
  | 'EliminatInfoRequestUrl'
  | 'StartEliminatRequestUrl'
  | 'NewDiBaoDate'
  | 'NewDiBaoDrawReward'
  | 'NewDiBaoShow'
  | 'NewDiBaoSetTime'
  | 'NewDiBaoGetTime'
  | 'NewDiBaoDelUser'
  | 'Feedback';

/** What a login needs: two hosts, and two services. */
const loginKeys = ['HallServer', 'MainServer', 'safeLogin', 'pubkeyUrl'] as const;
type LoginKey = (typeof loginKeys)[number];

/** Addresses by name; a service without one is not there. */
export type UrlSet = { readonly [Key in ServiceKey | LoginKey]?: string };
export type LoginUrls = UrlSet & Required<Pick<UrlSet, LoginKey>>;

/** The set of the test environment. */
const TEST = 'sg_test_url';
const HOST = /^[a-z0-9-]+(\.[a-z0-9-]+)*(:\d{1,5})?$/i;
const LOOPBACK = /^(localhost|127\.\d+\.\d+\.\d+|\[::1\])$/;

/** Addresses receive tokens of the player: they are encrypted, or lead to this machine or where the page is from. */
function isSafe(key: string, address: unknown): address is string {
  if (typeof address !== 'string') return false;
  if (key === 'HallServer' || key === 'MainServer') return HOST.test(address);
  const url = parseUrl(address);
  if (!url) return false;
  const isNear = LOOPBACK.test(url.hostname) || url.origin === platform.location()?.origin;
  return url.protocol === 'https:' || (url.protocol === 'http:' && isNear);
}

/** The addresses that the downloaded configuration chooses, unless they cannot be used for a login. */
function downloaded(): LoginUrls | undefined {
  const config = urlConfig.cgiconfigdata;
  if (!config) return undefined;
  const sets = [TEST, 'hk_url'] as const;
  const chosen = sets.find((name) => name === config.cur_use) ?? 'sg_publish_url';
  const set = Object.entries(config[chosen] ?? {}).filter(([key, address]) => isSafe(key, address));
  const addresses: UrlSet = Object.fromEntries(set);
  return loginKeys.every((key) => addresses[key]) ? (addresses as LoginUrls) : undefined;
}

const shared = '/cgi-bin/CommonMobileCGI';

/** The addresses that are known without a download. */
function builtIn(isTest: boolean): UrlSet {
  const { login, report, limits, api, testMail, testApi } = deployment.webServices;
  const [games, mail] = isTest ? [testApi, `${testMail}/brimo`] : [api, report];
  return {
    EuConfigUrl: `${login}${shared}/Tarvo_Check_Can_Login`,
    reportGameStageUrl: `${report}${shared}/TarvoReportPlayerStage`,
    MailConfigUrl: `${mail}${shared}/Tarvo_SendItemAndUpdateMSG`,
    ...(isTest ? {} : { PopGiftBagUrl: `${limits}${shared}/Common_QueryLimit` }),
    QueryServerTime: `${games}/tarvo/SyncServerData/QueryServerTime?api-http-trans=SyncServerData`,
    PushMsgServer: `${api}/tarvo/PushMsgServer/Login`,
    LuckSevenConfigUrl: `${games}/tarvo/LuckySevenActivity/Info?`,
    LuckSevenResConfigUrl: `${games}/tarvo/LuckySevenActivity/`,
    EliminatInfoRequestUrl: `${games}/tarvo/xxl/Info?`,
    StartEliminatRequestUrl: `${games}/tarvo/xxl/StartEliminat?`,
    NewDiBaoDate: `${games}/tarvo/BasicGift/Info?`,
    NewDiBaoDrawReward: `${games}/tarvo/BasicGift/DrawReward?`,
  };
}

/** Where the web services are. Ask each time: the addresses may still be on their way when the game starts. */
export const CgiUrlManager = {
  getCgiUrl(): UrlSet {
    const set = downloaded();
    // Payments and ads go by it, too.
    if (set) deployment.build_is_used_inner_config = urlConfig.cgiconfigdata?.cur_use === TEST;
    const known = builtIn(DataModelManager.getModel('SessionModel').curIsUseInnerConfig);
    // Without this one nobody could log in.
    return set ? { ...set, EuConfigUrl: set.EuConfigUrl ?? known.EuConfigUrl } : known;
  },

  /** The downloaded addresses, with all that a login needs; absent when there are none. */
  getLoginUrls: downloaded,

  /** Has the table of addresses here, and tells so. No request goes by it: it may be older than its addresses. */
  loadCgiUrlCfg(done?: () => void): void {
    loadTable(ConstDefine.ConfigsType.CgiUrlCfg, () => done?.());
  },
};
