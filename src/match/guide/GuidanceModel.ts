import { modeOf, type Way } from '@/core/const/gameModes';
import { FriendRoom, GameTypes } from '@/core/const/PublicEnum';
import { DataModelBase } from '@/core/model/DataModelBase';
import { DataModelManager } from '@/core/model/DataModelManager';
import { UIManager } from '@/core/ui/UIManager';
import { TimerManager } from '@/core/util/TimerManager';

/** What a beginner's hand points at. */
export const OnlineStepState = {
  /** The lobby's way into online games. */
  Step1: 1,
  /** The start of a set-up window, or a mode in it that the player has not tried. */
  Step2: 2,
  Step3: 3,
  ComputerStartStepA: 6,
  LocalStartStepA: 7,
  FriendStartStepA: 8,
  Online2v2: 9,
  ComputePower: 10,
  LocalPower: 11,
  Local2v2: 12,
  FriendsPower: 13,
  /** Another game, after an online one and after one on this device. */
  StepRestart: 14,
  LocalRestart: 15,
} as const;
export type GuideStep = (typeof OnlineStepState)[keyof typeof OnlineStepState];

/** Who has played more games than this knows his way. */
const BEGINNERS_GAMES = 20;
/** Seconds after which the hand appears in a set-up window. */
const DELAY = 0.5;
/** In front of the set-up windows. */
const HAND_LEVEL = 2;

const Type = GameTypes;
const profile = () => DataModelManager.getModel('PersonalInfoModel');
const game = () => DataModelManager.getModel('GameInfoModel');
const isBeginner = () => profile().AllTotal <= BEGINNERS_GAMES;

/** How many games of these types the player has started. */
const played = (...types: GameTypes[]) => {
  const records = DataModelManager.getModel('GameLocalRecordModel');
  return types.reduce((sum, type) => sum + records.getTypeRecords(type), 0);
};

/** Which button a beginner is shown next. */
export class GuidanceModel extends DataModelBase {
  private showGuideKey = -1;

  isFirstOnline(): boolean {
    const isOnline = !game().isOffline;
    return isOnline && profile().ClassicTotal < 1 && profile().PowerTotal < 1 && isBeginner();
  }
  isPowerGuidance(): boolean {
    return profile().ClassicTotal > 0 && profile().PowerTotal < 1 && isBeginner();
  }
  isShowOnline2v2(): boolean {
    return (
      profile().PowerTotal > 0 && played(Type.GT_TeamUpOnline, Type.GT_TeamPropsOnline) < 1 && isBeginner()
    );
  }
  isShowComputerA1Start(): boolean {
    return profile().ComputerTotal === 0 && isBeginner();
  }
  isShowComputePower(): boolean {
    return played(Type.GT_Computer) > 0 && played(Type.GT_PropsComputer) < 1 && isBeginner();
  }
  isShowLocalA1Start(): boolean {
    const { GT_Local, GT_PropsLocal, GT_TeamUpLocal, GT_TeamPropsLocal } = Type;
    return played(GT_Local, GT_PropsLocal, GT_TeamUpLocal, GT_TeamPropsLocal) < 1 && isBeginner();
  }
  isShowLocalPower(): boolean {
    return played(Type.GT_Local) > 0 && played(Type.GT_PropsLocal) < 1 && isBeginner();
  }
  isShowLocal2v2(): boolean {
    const knowsBoth = played(Type.GT_Local) > 0 && played(Type.GT_PropsLocal) > 0;
    return knowsBoth && played(Type.GT_TeamUpLocal, Type.GT_TeamPropsLocal) < 1 && isBeginner();
  }
  /** He has not created a room for friends yet. */
  isShowFriendsA1Start(): boolean {
    return profile().FriendTotal < 1 && isBeginner();
  }
  isShowFriendsPower(): boolean {
    return (
      playedWithFriends(FriendRoom.Classic) > 0 && playedWithFriends(FriendRoom.Power) < 1 && isBeginner()
    );
  }
  /** He has just played the first game of its kind. */
  isShowRestart(): boolean {
    const { gameType } = game();
    const kind = gameType === Type.GT_Online ? FriendRoom.Classic : FriendRoom.Power;
    const count = game().isPrivateRoom() ? playedWithFriends(kind) : played(gameType);
    return count === 1 && isBeginner();
  }

  /** Points, a moment later, at the next button of the window in which this type of game is set up. */
  showGuideA(gameType: number): void {
    this.closeGuide();
    const { way } = modeOf(gameType);
    const steps = way && windowSteps[way];
    if (!steps || game().isOffline || !isBeginner()) return;
    this.showGuideKey = TimerManager.addTimeCallBack(DELAY, () => {
      const due = steps.find(([isDue]) => this[isDue]());
      if (due) UIManager.getInstance().showGuide(HAND_LEVEL, due[1]);
    });
  }

  closeGuide(): void {
    TimerManager.removeTimeCallBack(this.showGuideKey);
    UIManager.getInstance().closeGuide();
  }
}

const playedWithFriends = (kind: FriendRoom) =>
  DataModelManager.getModel('GameLocalRecordModel').getTypeRecords(Type.GT_FriendToPlay, kind);

type Rule = {
  [Name in keyof GuidanceModel]: Name extends `is${string}` ? Name : never;
}[keyof GuidanceModel];

/** What is pointed at in each set-up window: the first whose rule holds. */
const windowSteps: Partial<Record<Way, [Rule, GuideStep][]>> = {
  computer: [
    ['isShowComputerA1Start', OnlineStepState.ComputerStartStepA],
    ['isShowComputePower', OnlineStepState.ComputePower],
  ],
  local: [
    ['isShowLocalA1Start', OnlineStepState.LocalStartStepA],
    ['isShowLocalPower', OnlineStepState.LocalPower],
    ['isShowLocal2v2', OnlineStepState.Local2v2],
  ],
  online: [
    ['isFirstOnline', OnlineStepState.Step2],
    ['isPowerGuidance', OnlineStepState.Step3],
    ['isShowOnline2v2', OnlineStepState.Online2v2],
  ],
  friends: [
    ['isShowFriendsA1Start', OnlineStepState.FriendStartStepA],
    ['isShowFriendsPower', OnlineStepState.FriendsPower],
  ],
};

declare module '@/core/model/DataModelManager' {
  interface DataModels {
    GuidanceModel: GuidanceModel;
  }
}
DataModelManager.register('GuidanceModel', GuidanceModel);
