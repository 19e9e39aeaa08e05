import { LoginType } from '@/core/const/PublicEnum';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { OvraManager } from '@/hosts/android/OvraManager';
import { AdManager } from './AdManager';

// The application has its advertisements ready as soon as somebody has logged in.
MessageCenter.addListen(
  AdManager,
  () => {
    if (DataModelManager.getModel('GameInfoModel').userLoginType === LoginType.OfflineLogin) return;
    OvraManager.getInstance().initAds(AdManager.getInstance().isSupport());
  },
  MessageIDS.MsgID_MirvoLoginInfo,
);
