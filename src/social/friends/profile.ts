import { windowID } from '@/core/const/windowID';
import { SceneManager } from '@/core/scene/SceneManager';
import { LocalManager } from '@/core/storage/LocalManager';
import { UIManager } from '@/core/ui/UIManager';
import { looselyEqual } from '@/core/util/SelfMap';
import { SNSReport } from '@/login/reports/SNSReport';
import { ReportType } from '@/login/reports/SnsType';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { WHOLE_PROFILE } from '@/protocol/lobby/personalInfo';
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

/** Another player, as a list or a chat shows him. */
export interface ShownPlayer {
  uin: number;
  nickName: string;
  headUrl: string;
  isWorldChat?: boolean;
}

/** Shows a player's profile. `extra` may know the friendship better than the answer. */
export function queryPlayerInfo(
  player: ShownPlayer | null | undefined,
  self: { uin: number; accounttype: number; clienttype: number },
  extra?: { FriendType?: number; [field: string]: unknown },
): void {
  if (!player) return;
  if (looselyEqual(player.uin, self.uin)) {
    UIManager.getInstance().ShowWindow(windowID.WindowID_PlayerInfoPanel, [false, null]);
    return;
  }
  const wanted = {
    playerUin: player.uin,
    AccountType: self.accounttype,
    ClientType: self.clienttype,
    nickName: player.nickName,
    headUrl: player.headUrl,
  };
  const isStillHere = SceneManager.noteScene();
  const isListOpen = UIManager.getInstance().noteFront();
  MirvoFacade.getHallManager().queryTarvoPersonalInfo(WHOLE_PROFILE, wanted, (_result, info) => {
    if (info?.Result !== 0 || !isStillHere() || !isListOpen()) return;
    const profile = {
      ...info,
      seatID: 0,
      friendsType: windowID.WindowID_RankPanel,
      isBlock: LocalManager.getBlockPlayer().includes(String(info.GameUin)),
      FriendType: extra?.FriendType ?? info.FriendType,
    };
    UIManager.getInstance().ShowWindow(windowID.WindowID_PlayerInfoPanel, [
      player.isWorldChat ? 'FromWorldChat' : 'Ohter',
      profile,
      extra,
    ]);
  });
}
