import { CommonCfgModel } from '@/core/config/CommonCfgModel';
import { DataModelManager } from '@/core/model/DataModelManager';
import { host } from '@/core/util/host';
import { Version } from '@/core/util/Version';
import { isInApp } from '@/hosts/android/bridge';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import type { CResponseShareData } from '@/protocol/lobby/shareHelp';

/** Coins for a friend, as long as the service has not told. */
const USUAL_REWARD = 1500;

/** The reward for friends who come into the game through the player's link. */
export class InviteGiftModel {
  /** What the service has told last: a place for each friend of a day. */
  private data?: InstanceType<typeof CResponseShareData>;

  /** Whether this host offers it. A plain page has nobody to reward the player. */
  get isShow(): boolean {
    if (!host.isInstantGame() && !isInApp()) return false;
    const key = host.isInstantGame() ? 'InvitePresentController' : 'InvitePresentControllerApp';
    return Boolean(CommonCfgModel.getCommonDataByKey<{ isOpen: number }>(key)?.isOpen);
  }

  /** Coins for each friend. */
  getRewardsNum(): number {
    return this.data?.PitInfo.tvalue[0]?.RewardsInfo.tvalue[0]?.Num.tvalue ?? USUAL_REWARD;
  }

  /** Friends who bring a reward in a day. */
  getPitNum(): number {
    return this.data?.PitNum.tvalue ?? 0;
  }

  reqInviteData(done?: () => void): void {
    const { CountryID } = DataModelManager.getModel('SessionModel');
    const { VersionCode } = Version.Current;
    MirvoFacade.getHallManager().reqInvitePresentInfo(CountryID, VersionCode, (result, answer) => {
      if (result === 0) this.data = answer;
      done?.();
    });
  }
}

declare module '@/core/model/DataModelManager' {
  interface DataModels {
    InviteGiftModel: InviteGiftModel;
  }
}
DataModelManager.register('InviteGiftModel', InviteGiftModel);
