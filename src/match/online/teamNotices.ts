import { DataModelManager } from '@/core/model/DataModelManager';
import * as svr from '@/protocol/gamesvr';
import { teamAfter } from './partyUnits';
import type { UnreadMessage } from './tableServices';

/** The server tells what has changed in the player's team. */
export function onNotify2v2GameInfo({ msgid, buffer, pos }: UnreadMessage): void {
  if (msgid !== svr.MSGID_S2C_BZQ_NOTIFY_INFO) return;
  const notice = new svr.CNotifyInfo2ClientBZQPara();
  if (notice.safeDecodeFromBuffer(buffer, pos) === undefined) return;
  const model = DataModelManager.getModel('PartyModel');
  const { party } = model;
  const team = party.isTeam ? teamAfter(notice.TLVInfo.tvalue, party) : party;
  if (team !== party) model.replace(team);
}
