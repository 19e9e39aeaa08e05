import { DataModelBase } from '@/core/model/DataModelBase';
import { DataModelManager } from '@/core/model/DataModelManager';

/** Under which the questions before a video are counted that come by themselves: for items, and after a match. */
export const AdConfirmKey = { COMPUTER_AUTO: 'COMPUTER_AUTO', SETTLE_AUTO: 'SETTLE_AUTO' } as const;

/** How often rewarded videos may be watched, and were; by the place that offers them. */
export class AdsModel extends DataModelBase {
  private readonly counts = new Map<string, number>();
  private readonly totals = new Map<string, number>();
  private readonly pauses = new Map<string, number>();

  getWatchCount = (placement: string) => this.counts.get(placement) ?? 0;
  setWatchCount = (placement: string, today: number) => void this.counts.set(placement, today);

  /** Videos a day. */
  getWatchTotal = (placement: string) => this.totals.get(placement) ?? 0;
  setWatchTotal = (placement: string, aDay: number) => void this.totals.set(placement, aDay);

  /** Seconds between two videos. */
  getCoolingCdTime = (placement: string) => this.pauses.get(placement) ?? 0;
  setCoolingCdTime = (placement: string, seconds: number) => void this.pauses.set(placement, seconds);
}

declare module '@/core/model/DataModelManager' {
  interface DataModels {
    AdsModel: AdsModel;
  }
}
DataModelManager.register('AdsModel', AdsModel);
