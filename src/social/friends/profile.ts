import { queryPlayerInfo } from '@/core/util/PublicFunction';
import { SNSReport } from '@/login/reports/SNSReport';
import { ReportType } from '@/login/reports/SnsType';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import type { Person } from '../FriendsInfoModel';

/** Shows somebody's profile. `friendship`, a value of `EM_FRIEND_TYPE`, stands where the list knows it best. */
export function openProfile(person: Person, friendship?: number): void {
  const extra = friendship === undefined ? undefined : { FriendType: friendship };
  queryPlayerInfo(person, MirvoFacade.getCore().getSelfInfoData(), extra);
}

/** Tells the statistics what the player does with his friends; a value of `FriendsListTypes`. */
export function report(action: number): void {
  SNSReport.notifyReport(ReportType.FriendsListType, action);
}
