import { ServerTime } from '@/core/util/ServerTime';
import { isVersion } from '@/core/util/Version';

// What the service answers: each value stands for its kind.

/** Coins, and those on top for watching a video. */
export const gift = { reward_normal: 0, reward_ads: 0 };

/** What it gives to players who have run out of coins. */
export const offer = {
  ...gift,
  /** How often it gives today. */
  count: 0,
  /** It gives to those who have less. */
  trigger_count: 0,
};
export type InfoResponse = typeof offer & Validity;

/** From when to when something is offered, as in "2023-04-01 00:00:00", and to which versions. */
export interface Validity {
  start_time?: string;
  end_time?: string;
  min_version?: string;
  max_version?: string;
}

/** How it is claimed. */
export const DrawRewardType = { GRT_UNKNOW: 0, GRT_NORMAL_TYPE: 1, GRT_ADS_TYPE: 2 } as const;

const timeOf = (text: string) => new Date(text.replace(' ', 'T')).getTime();

/** Whether the running version gets something of this at this time. */
export function isInForce(validity: Validity): boolean {
  const { start_time, end_time, min_version, max_version } = validity;
  if (!start_time || !end_time || !(min_version || max_version)) return false;
  const now = ServerTime.now();
  return (
    isVersion(min_version ?? '', max_version ?? '') && timeOf(start_time) <= now && now < timeOf(end_time)
  );
}
