import type { Servers } from '../Servers';
import { numberOfCountry } from './countries';
import { visitorOf } from './login';
import { paths } from './urlConfig';

const MOST_LIMITS = 50;

/** Small services around the login. */
export function serveWebServices(servers: Servers): void {
  const { web, clock, log, settings, accounts, catalogue } = servers;

  // Whether players may come, and what they are told before.
  web.serve('GET', paths.EuConfigUrl, ({ request: { country = '' } }) => {
    const { canLogin, closedTo, countryId, notice } = settings.entrance;
    return {
      result: 0,
      resultstr: '',
      canlogin: canLogin && !closedTo.includes(country) ? 1 : 0,
      countryid: numberOfCountry(country) ?? countryId,
      cityid: 0,
      announcementtitle: notice.title,
      announcementcontent: notice.text,
      announcementimage: '',
      announcementbuttontext: notice.button,
    };
  });

  web.serve('GET', paths.reportGameStageUrl, ({ query }) => {
    log('info', `a player reached stage ${Number(query.get('stage'))}`);
    return { result: 0 };
  });

  web.serve('GET', pathOf(paths.QueryServerTime), () => ({ server_time: clock.now() }));

  web.serve('GET', paths.PushMsgServer, ({ query }) => ({ result: visitorOf(servers, query) ? 0 : -1 }));

  // How often gift packs can be bought, and were: each once.
  web.serve('GET', paths.PopGiftBagUrl, ({ query }) => {
    const account = accounts.get(Number(query.get('uin')));
    const ids = (query.get('limit_id_list') ?? '').split(';').filter((id) => id !== '');
    return {
      result: 0,
      limit_info: ids.slice(0, MOST_LIMITS).map((id) => ({
        limit_id: Number(id),
        rule_info: [{ limit_data: 1, cur_data: account && catalogue.hasPack(account, Number(id)) ? 1 : 0 }],
      })),
    };
  });
}

/** An address without its parameters. */
export function pathOf(address: string): string {
  return address.split('?')[0] as string;
}
