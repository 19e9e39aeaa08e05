import { windowID as id, type WindowArgsOf, type WindowId } from '@/core/const/windowID';

/** Windows that stand in the place of the lobby: over a match they would lead nowhere. */
export const lobbyWindows: readonly WindowId[] = [
  id.WindowID_MainSelectPanel,
  id.WindowID_OfflinePanel,
  id.WindowID_ComputerPanel,
  id.WindowID_FriendPanel,
  id.WindowID_MiniMapPanel,
  id.WindowID_OnlineSelectPanel,
  id.WindowID_OfflineSelectPanel,
];

/** Those that declare what they have to be given. */
type GivenWindow = { [Id in WindowId]: undefined extends WindowArgsOf<Id> ? never : Id }[WindowId];

/** Windows that show what another one gives them: a link has nothing for them. */
export const givenWindows: readonly WindowId[] = [
  id.WindowID_Alert,
  id.WindowID_ShowDetailProps,
  id.WindowID_PropsUsedExplainPanel,
  id.WindowID_PropsPromtPanel,
  id.WindowID_RankPlayerInfo,
  id.WindowID_InGamePlayerInfo,
  id.WindowID_LeavePanel,
  id.WindowID_ChatPanel,
  id.WindowID_ReceiveAward,
  id.WindowID_Direction,
  id.WindowID_MailInfo,
  id.WindowID_RestartBtn,
  id.WindowID_PropsAniInfoPanel,
  id.WindowID_AlertUEPanel,
  id.WindowID_AlertDMAPanel,
  id.WindowID_AlertDataPanel,
  id.WindowID_AlertLeaveLocalGamePanel,
  id.WindowID_AutoAlert,
  id.WindowID_AlertAgePanel,
  id.WindowID_ReqInvitationPanel,
  id.WindowID_ResInvitationPanel,
  id.WindowID_AddFriendTip,
  id.WindowID_AlertEuropeanPanel,
  id.WindowID_AdConfirmAlert,
  id.WindowID_AlertForABtest,
  id.WindowID_ReportPanel,
  id.WindowID_NewDiBaoRewardPanel,
  id.WindowID_BuyEmojiPanel,
] satisfies GivenWindow[];
