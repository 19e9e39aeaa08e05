import type { Account } from '../accounts/Account';
import { addCoins } from '../accounts/items';
import { countToday, useToday } from '../accounts/today';
import { visitorOf } from '../http/login';
import { pathOf } from '../http/services';
import { paths } from '../http/urlConfig';
import type { Servers } from '../Servers';
import { secondsOf } from '../times';
import { DONE, FAILED } from './answers';

const WITH_AD = 2;

/** Coins for players who have run out of them. */
export function serveRelief(servers: Servers): void {
  const { web, accounts, hall, clock, calendar, settings } = servers;
  const { perDay, below, coins, coinsForAd } = settings.relief;
  /** Seconds by which a tester has set the clock of the relief. */
  let shift = 0;
  const now = () => secondsOf(clock) + shift;
  const today = () => calendar.today + calendar.dayOf(now()) - calendar.dayOf(secondsOf(clock));
  /**
   * His game starts no match for who has less than that. Who gets nothing more today may still have the lowest stake, and
   * newcomers from a crowd are to begin with it.
   */
  const thresholdOf = (account: Readonly<Account>) =>
    countToday(account, 'relief', today()) < perDay && account.keptBack.coins === 0
      ? below
      : settings.newPlayer.firstStake;

  web.serve('GET', pathOf(paths.NewDiBaoDate), ({ query }) => {
    const account = visitorOf(servers, query);
    if (!account) return FAILED;
    return {
      ...DONE,
      count: perDay - countToday(account, 'relief', today()),
      // What he has staked in a running match is not lost yet: his game leads him back there.
      trigger_count: Math.max(settings.newPlayer.firstStake, thresholdOf(account) - account.held),
      reward_normal: coins,
      reward_ads: coinsForAd,
      start_time: '2020-01-01 00:00:00',
      end_time: '2100-01-01 00:00:00',
      min_version: '0.0.0',
      max_version: '99.99.99',
    };
  });

  web.serve('POST', pathOf(paths.NewDiBaoDrawReward), ({ query, object }) => {
    const visitor = visitorOf(servers, query);
    if (!visitor) return FAILED;
    const { get_type, trigger_scene } = object;
    const answer = accounts.change([visitor.uin], (account) => {
      const isPoor = account.coins + account.held < thresholdOf(account);
      if (!isPoor || !useToday(account, 'relief', perDay, today())) return FAILED;
      addCoins(account, coins + (get_type === WITH_AD ? coinsForAd : 0));
      const count = perDay - countToday(account, 'relief', today());
      return { ...DONE, get_type, trigger_scene, reward_normal: coins, reward_ads: coinsForAd, count };
    });
    if (answer !== FAILED) hall.tellCoins(visitor.uin);
    return answer;
  });

  web.serve('POST', pathOf(paths.NewDiBaoShow), ({ query }) => (visitorOf(servers, query) ? DONE : FAILED));

  // The testers' own clock and record of the relief.

  web.serve('GET', pathOf(paths.NewDiBaoGetTime), () => {
    if (!settings.testSwitches) return FAILED;
    return { ...DONE, time_str: new Date(now() * 1000).toISOString().slice(0, 19).replace('T', ' ') };
  });

  web.serve('POST', pathOf(paths.NewDiBaoSetTime), ({ object }) => {
    const time = Date.parse(`${String(object.time_str).trim().replace(' ', 'T')}Z`);
    if (!settings.testSwitches || Number.isNaN(time)) return FAILED;
    shift = Math.floor(time / 1000) - secondsOf(clock);
    return DONE;
  });

  web.serve('GET', pathOf(paths.NewDiBaoDelUser), ({ query }) => {
    const visitor = visitorOf(servers, query);
    if (!settings.testSwitches || !visitor) return FAILED;
    accounts.change([visitor.uin], (account) => {
      delete account.today.relief;
    });
    return DONE;
  });
}
