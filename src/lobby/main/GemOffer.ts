import { AdAlertType } from '@/core/const/PublicEnum';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { SceneManager } from '@/core/scene/SceneManager';
import { toast } from '@/core/ui/toast';
import { UIManager } from '@/core/ui/UIManager';
import { UIUtil } from '@/core/util/UIUtil';
import { Component, registerComponent } from '@/engine';
import { SNSReport } from '@/login/reports/SNSReport';
import { AdiconTypes, ReportType, ShareSubTypes } from '@/login/reports/SnsType';
import { Goods } from '@/protocol/goods';
import { AdManager } from '@/rewards/AdManager';
import { textOf } from '@/text';

const gems = () => DataModelManager.getModel('AdsGemsModel');

/** Gives gems for a video, or for sharing the game where there is none. Its node is the gems' counter. */
export class GemOffer extends Component {
  override onLoad(): void {
    MessageCenter.addListen(this, this.flushAdsGemsButton, MessageIDS.MsgID_UpdateAdsGems);
    this.flushAdsGemsButton();
  }

  /** The plus is grey when there is nothing to watch. */
  flushAdsGemsButton(): void {
    UIUtil.grayWidget(this.node.findDeep('Plus'), !gems().canShowAd);
  }

  onDiamondBtnTouchEnd(): void {
    if (gems().canShowAd) this.askFirst();
    else if (gems().LeftNum === 0) {
      toast(textOf('Tips.Ads_times_tips_Gems'));
    }
  }

  private askFirst(): void {
    const style = DataModelManager.getModel('GoodsModel').getGoodsStyle(Goods.gems);
    const spin = textOf(style?.name ?? '');
    UIManager.getInstance().ShowWindow(windowID.WindowID_AdConfirmAlert, {
      type: AdAlertType.Picture,
      text: textOf('AdsText.Ad_Confirm_Spin', { spin }),
      picture: `goods/${style?.localUrl}`,
      onConfirm: () => this.watch(),
    });
  }

  private watch(): void {
    const ads = AdManager.getInstance();
    ads.showAds(ads.getIdGems(), () => this.lookAdGetReward(), {
      shareType: ShareSubTypes.SST_HallDiamond,
      shareFinishFun: () => this.lookAdGetReward(),
    });
    SNSReport.notifyReport(ReportType.AdiconType, AdiconTypes.AT_Gem_Inlet);
  }

  private lookAdGetReward(): void {
    gems().reqLookAdGetReward((_result, [reward]) => {
      const ads = AdManager.getInstance();
      ads.loadAds(ads.getIdGems());
      if (!reward) return;
      const { ItemID, ItemCount } = reward;
      const args: [number, number] = [ItemID, ItemCount];
      SceneManager.whenInLobby(() =>
        UIManager.getInstance().ShowWindow(windowID.WindowID_ReceiveAward, args, null, undefined, false),
      );
      DataModelManager.getModel('BackpackDataModel').getBackpackData();
    });
  }
}
registerComponent('GemOffer', GemOffer);
