/*
 * Reports a player's action over the hall link as a list of texts with the openid. The type and
 * subtype are not in that report: they go into the hall's device info, where each call overwrites
 * the last. The result is whatever `sendStatus` returns.
 */
import { msgid } from '@/protocol/msgid';
import { CReportClientInfo, MAX_SNS_FLOW_STR_NUM, QvNSFLowReportStr } from '@/protocol/platform/appStatus';
import { mirvo } from '../head/mirvo';
import type { QvHallManager } from './QvHallManager';

type Values = readonly (string | number)[];

/** Tells the statistics what the player did. A report without a link is lost: -1. */
export function notifySNSReport(
  hall: QvHallManager,
  type: number,
  subtype: number,
  ...values: Values
): number {
  return notifySNSReportVecVal(hall, type, subtype, values);
}

export function notifySNSReportVecVal(
  hall: QvHallManager,
  type: number,
  subtype: number,
  values: Values,
): number {
  mirvo.logger.info(`report ${type} ${subtype} ${values.join('|')}`);
  // The next hellos tell of it, too.
  hall.deviceInfo.fill({ SNSType: type, SNSSubType: subtype, SNSRCVNum: 1, SNSRCVCount: 0 });
  // Values past the limit are dropped from the report, though the log line above shows them all.
  const texts = values.slice(0, MAX_SNS_FLOW_STR_NUM);
  const report = new CReportClientInfo().fill({
    OpenID: hall.playerInfo.openid,
    SNSFLowReportStr: texts.map((value) => new QvNSFLowReportStr().fill({ ReportStr: String(value) })),
  });
  return hall.sendStatus(msgid.ID_C2S_REPORT_CLIENT_INFO, report);
}
