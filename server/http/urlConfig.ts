import type { Servers } from '../Servers';

const shared = '/cgi-bin/CommonMobileCGI';

/** Where each service is, as clients know it. Addresses that end in "?" get their parameters appended. */
export const paths = {
  EuConfigUrl: `${shared}/Tarvo_Check_Can_Login`,
  reportGameStageUrl: `${shared}/TarvoReportPlayerStage`,
  MailConfigUrl: `${shared}/Tarvo_SendItemAndUpdateMSG`,
  PopGiftBagUrl: `${shared}/Common_QueryLimit`,
  QueryServerTime: '/tarvo/SyncServerData/QueryServerTime?api-http-trans=SyncServerData',
  PushMsgServer: '/tarvo/PushMsgServer/Login',
  LuckSevenConfigUrl: '/tarvo/LuckySevenActivity/Info?',
  LuckSevenResConfigUrl: '/tarvo/LuckySevenActivity/',
  EliminatInfoRequestUrl: '/tarvo/xxl/Info?',
  StartEliminatRequestUrl: '/tarvo/xxl/StartEliminat?',
  NewDiBaoDate: '/tarvo/BasicGift/Info?',
  NewDiBaoDrawReward: '/tarvo/BasicGift/DrawReward?',
  NewDiBaoShow: '/tarvo/BasicGift/Show?',
  NewDiBaoSetTime: '/tarvo/BasicGift/debug/DebugSetTime?',
  NewDiBaoGetTime: '/tarvo/BasicGift/debug/DebugGetTime?',
  NewDiBaoDelUser: '/tarvo/BasicGift/debug/DebugDelUser?',
  Feedback: `${shared}/Tarvo_Support_Interface`,
  safeLogin: `${shared}/Tarvo_Brimo_SafeLogin`,
  pubkeyUrl: `${shared}/GetPublicKey`,
} as const;

/** Tells clients the addresses of everything. */
export function serveUrlConfig({ web }: Servers): void {
  web.serve('GET', '/unity/cgi/TarvoUrlCfg.json', ({ host, site }) => {
    const services = Object.entries(paths).map(([key, path]) => [key, `${site}${path}`]);
    const urls = { ...Object.fromEntries(services), HallServer: host, MainServer: host };
    return { cur_use: 'hk_url', hk_url: urls, sg_test_url: urls, sg_publish_url: urls };
  });
}
