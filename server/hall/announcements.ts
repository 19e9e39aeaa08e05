import {
  CReqGetAnnounceRewardPara,
  CReqQueryAnnounceInfoPara,
  TARVO_ANNOUNCE_STATUS,
} from '@/protocol/lobby/activityCenter';
import type { Account } from '../accounts/Account';
import { isAmount } from '../accounts/items';
import type { Servers } from '../Servers';
import { secondsOf } from '../times';
import { COINS, NOT_AVAILABLE } from './answers';

interface Announcement {
  announcement_id: number;
  /** Seconds since 1970. */
  announcement_begin_time: number;
  announcement_end_time: number;
  announcement_reward_info: { reward_item_id: number; reward_item_count: number }[];
}

/** Announcements, with what is given for reading them. */
export function serveAnnouncements(servers: Servers): void {
  const { hall, accounts, calendar, catalogue, clock, store, tables } = servers;
  const now = () => secondsOf(clock);

  const announcements = tables.view((read) => {
    const table = read<{ announcement_info: Record<string, Announcement> }>('AnnouncementCfg');
    const all = Object.values(table.announcement_info);
    const wrong = all.find((one) =>
      one.announcement_reward_info.some(({ reward_item_count }) => !isAmount(reward_item_count)),
    );
    if (wrong) throw new Error(`the reward of announcement ${wrong.announcement_id} is no whole number`);
    return all;
  });
  const announcementKey = (id: number) => `announcement ${id}`;
  /** Those of today. One whose reward was taken has said all, and who has not played yet has enough to see. */
  const announcementsFor = ({ once, experience }: Account) =>
    announcements().filter(
      ({ announcement_id, announcement_begin_time: begin, announcement_end_time: end }) =>
        experience > 0 && begin <= now() && now() < end && !once[announcementKey(announcement_id)],
    );

  /** Since when an announcement says what it does: operators write news over older ones. */
  const saidSince = (one: Announcement) => {
    const key = `news/${one.announcement_id}`;
    const texts = JSON.stringify(Object.values(one).filter((value) => typeof value === 'string'));
    const known = store.get<{ texts: string; since: number }>(key);
    // A clock that was ahead would have them told every day until then.
    if (known?.texts === texts && known.since <= now()) return known.since;
    const since = known ? now() : 0;
    store.put(key, { texts, since });
    return since;
  };

  /**
   * The game shows each daily. One that gives nothing is told on one day: nobody reads the same news every morning. Who has
   * seen others in its place today sees it tomorrow.
   */
  const tell = (account: Account) =>
    announcementsFor(account).filter((one) => {
      if (one.announcement_reward_info.length > 0) return true;
      const key = announcementKey(one.announcement_id);
      const isToday = (time: number) => calendar.dayOf(time) === calendar.today;
      const told = account.last[key] ?? -1;
      if (told < saidSince(one) && !isToday(told)) account.last[key] = now();
      return isToday(account.last[key] ?? 0);
    });

  hall.answer(CReqQueryAnnounceInfoPara, (_ask, { uin }) => ({
    ResultID: 0,
    AnnounceInfo: accounts.change([uin], tell).map(({ announcement_id }) => ({
      AnnounceID: announcement_id,
      AnnounceStatus: TARVO_ANNOUNCE_STATUS.TARVO_ANNOUNCE_NOT_AWARD,
    })),
  }));

  hall.answer(CReqGetAnnounceRewardPara, ({ AnnounceID }, { uin }) =>
    accounts.change([uin], (account) => {
      const id = AnnounceID.tvalue;
      const found = announcementsFor(account).find(({ announcement_id }) => announcement_id === id);
      if (!found?.announcement_reward_info.length) return { ResultID: NOT_AVAILABLE, AnnounceID: id };
      account.once[announcementKey(id)] = true;
      const rewards = found.announcement_reward_info.map(({ reward_item_id, reward_item_count }) => {
        catalogue.give(account, reward_item_id, reward_item_count);
        return { ItemID: reward_item_id, ItemType: COINS, ItemCount: reward_item_count };
      });
      return { ResultID: 0, AnnounceID: id, RewardInfoList: rewards };
    }),
  );
}
