import { ServerTime } from '@/core/util/ServerTime';
import { isVersion } from '@/core/util/Version';

/** What the service gives to players who have run out of coins. */
export interface InfoResponse extends Validity {
  code: number;
  msg: string;
  /** How often it gives today. */
  count: number;
  /** It gives to those who have less. */
  trigger_count: number;
  reward_normal: number;
  /** What comes on top for watching a video. */
  reward_ads: number;
}

/** From when to when something is offered, as in "2023-04-01 00:00:00", and to which versions. */
export interface Validity {
  start_time?: string;
  end_time?: string;
  min_version?: string;
  max_version?: string;
}

export interface DrawRewardResponse {
  code: number;
  msg: string;
  get_type: number;
  reward_normal: number;
  reward_ads: number;
  count: number;
  trigger_scene: number;
}

/** How it is claimed. */
export const DrawRewardType = { GRT_UNKNOW: 0, GRT_NORMAL_TYPE: 1, GRT_ADS_TYPE: 2 } as const;

/** What the service says when all went well. */
const DONE = '成功';

/** The reply, if the service did what it was asked for. */
export function granted<Reply extends object>(result: number, reply?: object): Reply | undefined {
  return result === 0 && reply && Reflect.get(reply, 'msg') === DONE ? (reply as Reply) : undefined;
}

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
