import { msgid } from '@/protocol/msgid';
import {
  CNotifyLogin,
  CNotifyLogOut,
  CReportClientInfo,
  CVarnokHello,
  readDevice,
} from '@/protocol/platform/appStatus';
import { Dismissal, dismissal } from '@/protocol/platform/clientCommand';
import { bannedUntil } from '../accounts/bans';
import { logOut } from '../accounts/logins';
import type { Servers } from '../Servers';
import { secondsOf } from '../times';

/** Notices of who is there. None is answered; the time is sent to who asks for it. */
export function serveStatus(servers: Servers): void {
  const { hall, accounts, clock, log } = servers;

  hall.serve(CNotifyLogin.MsgID, CNotifyLogin, (_notice, { uin }) => {
    accounts.change([uin], (account) => {
      account.seen = secondsOf(clock);
    });
    const until = bannedUntil(servers, uin, 'game');
    if (until) hall.notify(uin, msgid.ID_S2C_NOTIFE_CLIENT_EXE_COMMOND, dismissal(Dismissal.banned, until));
    return undefined;
  });

  hall.serve(CVarnokHello.MsgID, CVarnokHello, ({ M_iReserver }, { uin }) => {
    if (M_iReserver.tvalue === 1) hall.tellTime(uin);
    return undefined;
  });

  hall.serve(CNotifyLogOut.MsgID, CNotifyLogOut, (_notice, session) => {
    logOut(servers, session);
    return undefined;
  });

  hall.serve(msgid.ID_C2S_REPORT_CLIENT_INFO, CReportClientInfo, (report, { uin }) => {
    const values = report.SNSFLowReportStr.tvalue.slice(0, 10).map(({ ReportStr }) => ReportStr.tvalue);
    // What it is about stands in the description of the device.
    const { SNSType, SNSSubType } = readDevice(report.M_ucClinetDetailInfo.tvalue);
    log('info', `report ${SNSType.tvalue} ${SNSSubType.tvalue} of player ${uin}: ${JSON.stringify(values)}`);
    return undefined;
  });
}
