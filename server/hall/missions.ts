import { Goods } from '@/protocol/goods';
import {
  CNotifyClientMissionProgress,
  CReqMissionLogin,
  CReqMissionLogout,
} from '@/protocol/lobby/missionServer';
import {
  CReqFetchMissionMsgPara,
  CReqGetRewardMsgPara,
  CReqReportByADMsgPara,
  E_MC_MISSION_TYPE,
  LEVEL_MISSION,
  MISSION_EXPIRED,
  MISSION_STATUS,
} from '@/protocol/lobby/missions';
import type { Account } from '../accounts/Account';
import { addCoins } from '../accounts/items';
import { levelOf } from '../accounts/levels';
import { hasRested } from '../accounts/today';
import type { Servers } from '../Servers';
import { secondsOf } from '../times';
import { COINS } from './answers';

/** Kinds of missions that the game has texts for. */
const Index = { login: 0, friendPresents: 2, onlineWins: 14, level: 21 } as const;
const TOO_SOON = -1;

/** What the game offers ads for. */
interface Offers {
  RewardedAdsCfg: { Mission: { cdTime: number } };
}

export type Deed = 'login' | 'friendPresents' | 'onlineWins';

interface Mission {
  id: number;
  condition: number;
  /** Progress for a watched ad. */
  byAd: number;
  /** Where the game leads a player who wants to do it; empty where there is nothing to do. */
  link: string;
}

/** Windows of the game, as its links name them: friends, and the choice of an online match. */
const toFriends = 'scenetype=3&detailtype=156';
const toMatches = 'scenetype=3&detailtype=131';

const daily: Readonly<Record<Deed, Mission>> = {
  login: { id: 1, condition: 1, byAd: 0, link: '' },
  friendPresents: { id: 2, condition: 5, byAd: 1, link: toFriends },
  onlineWins: { id: 3, condition: 5, byAd: 1, link: toMatches },
};
const deeds = Object.keys(daily) as Deed[];

/** Where yesterday's mission waits for its player while he goes on with today's. */
const lateKey = (id: number) => `late ${id}`;

/** What players are asked to do, and get coins for. */
export class Missions {
  /** Who wants to hear of his progress. */
  private readonly listeners = new Set<number>();

  /** Seconds between two ads for a mission. */
  private readonly adWait: () => number;

  constructor(private readonly servers: Servers) {
    const { hall, tables } = servers;
    this.adWait = tables.view((read) => read<[Offers]>('TarvoCommonCfg')[0].RewardedAdsCfg.Mission.cdTime);

    hall.answer(CReqMissionLogin, ({ Transparent }, { uin }) => {
      this.listeners.add(uin);
      return { ResultID: 0, Uin: uin, Transparent: Transparent.tvalue };
    });

    hall.answer(CReqMissionLogout, ({ Transparent }, { uin }) => {
      this.listeners.delete(uin);
      return { ResultID: 0, Uin: uin, Transparent: Transparent.tvalue };
    });

    hall.answer(CReqFetchMissionMsgPara, (_ask, { uin }) => {
      const account = servers.accounts.get(uin);
      return { ResultID: 0, MissionInfoList: account ? this.list(account) : [] };
    });

    hall.answer(CReqGetRewardMsgPara, ({ MissionID }, { uin }) => this.claim(uin, MissionID.tvalue));

    hall.answer(CReqReportByADMsgPara, ({ MissionID }, { uin }) => {
      const deed = deeds.find((name) => daily[name].id === MissionID.tvalue);
      if (!deed || daily[deed].byAd === 0) return { ResultID: MISSION_EXPIRED };
      const isCounted = servers.store.transaction(() => {
        const isDue = this.takeAd(uin, deed);
        if (isDue) this.count(uin, deed, daily[deed].byAd);
        return isDue;
      });
      return { ResultID: isCounted ? 0 : TOO_SOON };
    });
  }

  /** Notes an ad for a mission; false as long as the game must not offer one again. */
  private takeAd(uin: number, deed: Deed): boolean {
    const now = secondsOf(this.servers.clock);
    return this.servers.accounts.change([uin], (account) => {
      const key = `mission ad ${deed}`;
      if (!hasRested(account, key, this.adWait(), now)) return false;
      account.last[key] = now;
      return true;
    });
  }

  /** A player did what a mission asks for. */
  count(uin: number, deed: Deed, times = 1): void {
    const { accounts, hall } = this.servers;
    const mission = daily[deed];
    const progress = accounts.change([uin], (account) => {
      const late = this.lateStateOf(account, deed);
      if (late) account.missions[lateKey(mission.id)] = late;
      const state = this.stateOf(account, deed);
      state.progress = Math.min(mission.condition, state.progress + times);
      account.missions[mission.id] = state;
      return state.progress;
    });
    if (!this.listeners.has(uin)) return;
    const told = new CNotifyClientMissionProgress();
    told.fill({ Uin: uin, MissionID: mission.id, ConditionValue: progress });
    hall.notify(uin, CNotifyClientMissionProgress.MsgID, told);
  }

  private list(account: Readonly<Account>) {
    const { calendar, settings } = this.servers;
    const { today } = calendar;
    const rows = deeds.map((deed) => {
      const { id, condition, byAd, link } = daily[deed];
      const { progress, taken } = this.lateStateOf(account, deed) ?? this.stateOf(account, deed);
      return {
        MissionType: E_MC_MISSION_TYPE.E_DAILY_MISSION,
        MissionIndex: Index[deed],
        MissionID: id,
        StartTime: calendar.startOfDay(today),
        EndTime: calendar.startOfDay(today + 1),
        Progress: progress,
        Condition: condition,
        Status: statusOf(progress, condition, taken),
        RewardInfoList: [{ ItemID: Goods.coins, ItemType: COINS, ItemCount: settings.missions[deed] }],
        JumpLink: link,
        Reserve1: id,
        Reserve2: byAd,
      };
    });
    const { goal, level, isOver } = this.levelGoal(account);
    const status = statusOf(level, goal, isOver);
    const growth = {
      MissionType: E_MC_MISSION_TYPE.E_ONE_TIME_MISSION,
      MissionIndex: Index.level,
      MissionID: LEVEL_MISSION,
      Progress: Math.min(level, goal),
      Condition: goal,
      Status: status,
      RewardInfoList: [{ ItemID: Goods.coins, ItemType: COINS, ItemCount: settings.missions.level }],
      JumpLink: toMatches,
      // After each new level the game tells what the mission of this number pays: it has it when there is something to take.
      Reserve1: status === MISSION_STATUS.DONE ? LEVEL_MISSION : 0,
    };
    return [...rows, growth];
  }

  private claim(uin: number, id: number) {
    const { accounts, settings } = this.servers;
    return accounts.change([uin], (account) => {
      const pay = (coins: number) => {
        addCoins(account, coins);
        return { ResultID: 0, RewardInfoList: [{ ItemID: Goods.coins, ItemType: COINS, ItemCount: coins }] };
      };
      if (id === LEVEL_MISSION) {
        const { goal, level, reached, isOver } = this.levelGoal(account);
        if (level < goal || isOver) return { ResultID: MISSION_EXPIRED };
        account.missions[LEVEL_MISSION] = { progress: reached + 1, taken: false, day: 0 };
        return pay(settings.missions.level);
      }
      const deed = deeds.find((name) => daily[name].id === id);
      const late = deed && this.lateStateOf(account, deed);
      const state = late ?? (deed && this.stateOf(account, deed));
      if (!deed || !state || state.taken || state.progress < daily[deed].condition) {
        return { ResultID: MISSION_EXPIRED };
      }
      if (late) late.taken = true;
      else account.missions[id] = { ...state, taken: true };
      return pay(settings.missions[deed]);
    });
  }

  /** How far a daily mission is today. Coming is all that the first one asks. */
  private stateOf(account: Readonly<Account>, deed: Deed) {
    const day = this.servers.calendar.today;
    const kept = account.missions[daily[deed].id];
    return kept?.day === day ? { ...kept } : { progress: deed === 'login' ? 1 : 0, taken: false, day };
  }

  /** Yesterday's mission, as long as its reward can still be taken: the window was open at midnight. */
  private lateStateOf({ missions }: Readonly<Account>, deed: Deed) {
    const { hasJustBegun, today } = this.servers.calendar;
    const { id, condition } = daily[deed];
    if (!hasJustBegun) return undefined;
    return [missions[id], missions[lateKey(id)]].find(
      (kept) => kept?.day === today - 1 && kept.progress >= condition && !kept.taken,
    );
  }

  /** The next level that brings a reward; after the last one that one, whose reward was taken. */
  private levelGoal(account: Readonly<Account>) {
    const { settings, tables } = this.servers;
    const reached = account.missions[LEVEL_MISSION]?.progress ?? 0;
    const level = levelOf(tables, account.experience);
    const { levelStep } = settings.missions;
    const last = Math.floor(levelOf(tables, Number.POSITIVE_INFINITY) / levelStep);
    return { goal: Math.min(reached + 1, last) * levelStep, level, reached, isOver: reached >= last };
  }
}

function statusOf(progress: number, condition: number, isTaken: boolean): number {
  if (isTaken) return MISSION_STATUS.COLLECTED;
  return progress >= condition ? MISSION_STATUS.DONE : MISSION_STATUS.IN_PROGRESS;
}
