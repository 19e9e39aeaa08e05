import { DataModelBase } from '@/core/model/DataModelBase';
import { DataModelManager } from '@/core/model/DataModelManager';

/** Where a beginner's hand points in the lobby. */
export const OnlineStepState = { Step1: 1, LocalStartStepA: 7 } as const;

/** Which button a beginner is shown next. A player without the servers finds his own way. */
export class GuidanceModel extends DataModelBase {
  /** He has never played online, ... */
  isFirstOnline(): boolean {
    return false;
  }
  /** or not yet with items against the computer, with items on one device, in teams on one device, ... */
  isShowComputePower(): boolean {
    return false;
  }
  isShowLocalPower(): boolean {
    return false;
  }
  isShowLocal2v2(): boolean {
    return false;
  }
  /** or never twice. */
  isShowRestart(): boolean {
    return false;
  }

  /** Points at the next button of the window in which this type of game is set up. */
  showGuideA(_gameType: number): void {}
  closeGuide(): void {}
}

declare module '@/core/model/DataModelManager' {
  interface DataModels {
    GuidanceModel: GuidanceModel;
  }
}
DataModelManager.register('GuidanceModel', GuidanceModel);
