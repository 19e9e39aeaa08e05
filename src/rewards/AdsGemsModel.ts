import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelBase } from '@/core/model/DataModelBase';
import { DataModelManager } from '@/core/model/DataModelManager';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { TARVO_LOOKAD_REQUUEST_TYPE } from '@/protocol/lobby/activityCenter';
import { AdManager } from './AdManager';

/** Something that was given for a watched video. */
interface Reward {
  ItemID: number;
  ItemCount: number;
}

const { EN_TARVO_FETCH_LOOKAD_INFO, EN_TARVO_GET_LOOKAD_REWARD } = TARVO_LOOKAD_REQUUEST_TYPE;

/** Gems for watching a video. The hall counts how often. */
export class AdsGemsModel extends DataModelBase {
  /** Videos of a day, and those left today. */
  MaxLookNum = 0;
  LeftNum = 0;

  get canShowAd(): boolean {
    return this.LeftNum > 0 && AdManager.getInstance().isSupport();
  }

  reqLookAdFetchInfo(): void {
    this.ask(EN_TARVO_FETCH_LOOKAD_INFO);
  }

  /** Claims the gems for a watched video; they come only with the result 0. */
  reqLookAdGetReward(done: (result: number, rewards: Reward[]) => void): void {
    this.ask(EN_TARVO_GET_LOOKAD_REWARD, done);
  }

  private ask(type: number, done?: (result: number, rewards: Reward[]) => void): void {
    MirvoFacade.getHallManager().reqLookAdGetReward(type, (result, answer) => {
      const verdict = answer?.ResultID.tvalue ?? result;
      if (answer && verdict === 0) {
        this.MaxLookNum = answer.MaxLookNum.tvalue;
        this.LeftNum = answer.LeftNum.tvalue;
        MessageCenter.sendMessage(MessageIDS.MsgID_UpdateAdsGems);
      }
      const rewards = (answer?.RewardInfoList.tvalue ?? []).map(({ ItemID, ItemCount }) => ({
        ItemID: ItemID.tvalue,
        ItemCount: ItemCount.tvalue,
      }));
      done?.(verdict, verdict === 0 ? rewards : []);
    });
  }
}

declare module '@/core/model/DataModelManager' {
  interface DataModels {
    AdsGemsModel: AdsGemsModel;
  }
}
DataModelManager.register('AdsGemsModel', AdsGemsModel);
