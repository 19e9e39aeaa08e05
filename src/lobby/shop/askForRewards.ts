import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { SharePresentModel } from '@/rewards/SharePresentModel';
import { StoreCfgModel } from './StoreCfgModel';

/** Asks anew for what a claim can change: missions, turns, mails, gifts, and what is given for videos. */
export function askForRewards(): void {
  MirvoFacade.getHallManager().reqFetchMissionMsgPara(true, false);
  SharePresentModel.refresh();
  DataModelManager.getModel('AdsGemsModel').reqLookAdFetchInfo();
  DataModelManager.getModel('NewUserActivityModel').refresh();
  DataModelManager.getModel('MailModel').requireMailData(() => {
    MessageCenter.sendMessage(MessageIDS.MsgID_MailUpdateDot);
    for (const box of [0, 1] as const) MessageCenter.sendMessage(MessageIDS.MsgID_MailUpdateUI, box);
  });
  StoreCfgModel.renewVideos();
}
