import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelBase } from '@/core/model/DataModelBase';
import { DataModelManager } from '@/core/model/DataModelManager';
import { UIManager } from '@/core/ui/UIManager';
import {
  type CRspFetchMissionMsgPara,
  E_MC_MISSION_TYPE,
  LEVEL_MISSION,
  MISSION_STATUS,
  type TMissionInfo,
} from '@/protocol/lobby/missions';
import { textOf } from '@/text';

/** The results of the request and of the service, and whether the window stays as it is. */
type Told = [result: number, ResultID: number, onlyRefresh?: boolean];

declare module '@/core/const/windowID' {
  interface WindowArgs {
    WindowID_TaskPanel: Told;
  }
}

declare module '@/core/event/MessageIDS' {
  interface EventPayloads {
    /** The missions have changed: coins that can be collected now, or -1. */
    UpdateTaskRedDot: [coins: number];
    /** The window shows other missions. */
    UpdateTaskPanel: Told;
  }
}

const { IN_PROGRESS, DONE, COLLECTED } = MISSION_STATUS;
/** Up to this one each mission has a text of its own; the others' texts name the condition. */
const LAST_PLAIN_NAME = 20;

/** A goal that pays a reward. */
export type Mission = ReturnType<typeof missionOf>;

/** The missions of the day, and those that come once. The hall counts their progress. */
export class TaskModel extends DataModelBase {
  /** In the order of the window: what can be collected first, what has been collected last. */
  dailyTask: Mission[] = [];
  oneTimeTask: Mission[] = [];

  /** A reward waits to be collected. */
  get isShowTaskDot(): boolean {
    return [...this.oneTimeTask, ...this.dailyTask].some(({ Status }) => Status === DONE);
  }

  /** Takes all missions. The window opens unless `onlyRefresh`; after a new level its reward is told. */
  onRspFetchTask(
    { ResultID, MissionInfoList }: InstanceType<typeof CRspFetchMissionMsgPara>,
    onlyRefresh: boolean,
    isLevelUp: boolean,
  ): void {
    const missions = MissionInfoList.tvalue.map(missionOf);
    const ofType = (type: number) => resortTaskList(missions.filter((one) => one.MissionType === type));
    this.oneTimeTask = ofType(E_MC_MISSION_TYPE.E_ONE_TIME_MISSION);
    this.dailyTask = ofType(E_MC_MISSION_TYPE.E_DAILY_MISSION);

    const levelUp = isLevelUp && this.oneTimeTask.findLast(({ RealID }) => RealID === LEVEL_MISSION);
    MessageCenter.sendMessage(MessageIDS.MsgID_UpdateTaskRedDot, [levelUp ? coinsOf(levelUp) : -1]);

    const told: Told = [0, ResultID.tvalue, onlyRefresh];
    if (!onlyRefresh) UIManager.getInstance().ShowWindow(windowID.WindowID_TaskPanel, told);
    else tellWindow(...told);
  }

  /** A mission has come forward; `id` is that of the mission server. */
  onTaskItemChange(id: number, progress: number): void {
    for (const list of [this.dailyTask, this.oneTimeTask]) {
      for (const mission of list.filter(({ RealID, Status }) => RealID === id && Status === IN_PROGRESS)) {
        mission.Progress = progress;
        if (mission.Condition <= progress) {
          mission.Status = DONE;
          resortTaskList(list);
          MessageCenter.sendMessage(MessageIDS.MsgID_UpdateTaskRedDot, [coinsOf(mission)]);
        }
        tellWindow(0, 0);
      }
    }
  }

  /** What a mission is called. */
  getTaskNameByCfg(index: number, condition: number): string | undefined {
    if (index < 0) return undefined;
    return textOf(`TaskName.task_${index}`, index > LAST_PLAIN_NAME ? { num: condition } : undefined);
  }
}

function tellWindow(...told: Told): void {
  const window = UIManager.getInstance().GetWindow(windowID.WindowID_TaskPanel);
  if (window) MessageCenter.sendMessage(MessageIDS.MsgID_UpdateTaskPanel, told);
}

/** What a mission pays first. */
const coinsOf = ({ RewardInfoList: [first] }: Mission): number => first?.ItemCount ?? 0;

function missionOf(info: InstanceType<typeof TMissionInfo>) {
  return {
    MissionType: info.MissionType.tvalue,
    /** Which text it has. */
    MissionIndex: info.MissionIndex.tvalue,
    MissionID: info.MissionID.tvalue,
    Progress: info.Progress.tvalue,
    Condition: info.Condition.tvalue,
    /** A value of `MISSION_STATUS`. */
    Status: info.Status.tvalue,
    RewardInfoList: info.RewardInfoList.tvalue.map(({ ItemID, ItemType, ItemCount }) => ({
      ItemID: ItemID.tvalue,
      ItemType: ItemType.tvalue,
      ItemCount: ItemCount.tvalue,
    })),
    /** Where it is played. */
    JumpLink: info.JumpLink.tvalue,
    /** Its id at the mission server. */
    RealID: info.Reserve1.tvalue,
    /** The progress that an ad adds; 0 when none does. */
    AdRewardNum: info.Reserve2.tvalue,
  };
}

/** Orders a list in one walk by exchanging: what can be collected to the front, what has been to the end. */
export function resortTaskList<Item extends { Status: number }>(list: Item[]): Item[] {
  const swap = (a: number, b: number) => {
    [list[a], list[b]] = [list[b] as Item, list[a] as Item];
  };
  const has = (index: number, status: number) => list[index]?.Status === status;
  let front = 0;
  let end = list.length;
  for (let i = 0; i < end; i++) {
    if (has(i, COLLECTED)) {
      do end--;
      while (end > i && has(end, COLLECTED));
      if (end <= i) break;
      swap(i, end);
      if (has(i, DONE)) swap(i, front++);
    } else if (has(i, DONE)) {
      while (front < i && has(front, DONE)) front++;
      swap(i, front++);
    }
  }
  return list;
}

declare module '@/core/model/DataModelManager' {
  interface DataModels {
    TaskModel: TaskModel;
  }
}
DataModelManager.register('TaskModel', TaskModel);

const tasks = () => DataModelManager.getModel('TaskModel');
MessageCenter.addListen(
  TaskModel,
  ({ answer, onlyRefresh, isLevelUp }) => tasks().onRspFetchTask(answer, onlyRefresh, isLevelUp),
  'MissionsTold',
);
MessageCenter.addListen(
  TaskModel,
  ({ id, progress }) => tasks().onTaskItemChange(id, progress),
  'MissionProgress',
);
