import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { OvraManager } from '@/hosts/android/OvraManager';
import { AdManager } from './AdManager';
import { AdsCfgModel } from './ads/AdsCfgModel';

// The application has its advertisements ready when the lobby opens; videos only for who has logged in.
MessageCenter.addListen(
  AdManager,
  () => {
    const ovra = OvraManager.getInstance();
    const isOffline = DataModelManager.getModel('SessionModel').isOffline;
    ovra.initAds(!isOffline && AdManager.getInstance().isSupport());
    ovra.initBannerAds(AdsCfgModel.isSupportBannerAd());
    ovra.initInterstitialAds(AdsCfgModel.isSupportInterstitialAd());
  },
  MessageIDS.MsgID_LoginEnd,
);
