import { DataModelManager } from '@/core/model/DataModelManager';
import { LocalManager } from '@/core/storage/LocalManager';
import type { GameNode } from '@/engine';
import { SNSReport } from '@/login/reports/SNSReport';
import { ReportType } from '@/login/reports/SnsType';
import { ShareKind } from '@/social/invite/ShareInviteManager';
import { sharePicture } from '@/social/invite/sharePicture';
import { textOf } from '@/text';

/**
 * Shares the picture of a success, and notes the experience that waits for it. `subtype`, a value of `ShareSubTypes`,
 * tells what it was.
 */
export function shareSuccess(picture: GameNode, subtype: number): void {
  const { requestExpID } = DataModelManager.getModel('ShareGameModel');
  LocalManager.setExpStatu(requestExpID, DataModelManager.getModel('SessionModel').userUin ?? 0);
  SNSReport.notifyReport(ReportType.ShareSnsType, subtype);
  sharePicture(picture, subtype, textOf('GameTxpText.ShareLevelTips'), ShareKind.MINI_MESSENGER);
}
