/*
 * Keeps two lists of window ids that a link's target can be checked against: windows that take the
 * lobby's place, and windows that are empty without arguments or a match. The second is built from
 * a record whose keys the compiler checks against the argument types, followed by ids that the
 * types do not single out. The lists may overlap: the friend panel is in both.
 */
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

/**
 * The record type demands a key for each window whose argument type does not admit undefined, and
 * rejects other keys. A window that begins to need arguments therefore stops the build until it is
 * entered here. The values are not read; the keys come back from Object.keys as strings, which is
 * why they are turned into numbers below.
 */
const given: Readonly<Record<GivenWindow, true>> = {
  [id.WindowID_Alert]: true,
  [id.WindowID_ShowDetailProps]: true,
  [id.WindowID_PropsUsedExplainPanel]: true,
  [id.WindowID_PropsPromtPanel]: true,
  [id.WindowID_RankPlayerInfo]: true,
  [id.WindowID_InGamePlayerInfo]: true,
  [id.WindowID_LeavePanel]: true,
  [id.WindowID_ChatPanel]: true,
  [id.WindowID_ReceiveAward]: true,
  [id.WindowID_Direction]: true,
  [id.WindowID_MailInfo]: true,
  [id.WindowID_RestartBtn]: true,
  [id.WindowID_PropsAniInfoPanel]: true,
  [id.WindowID_AlertUEPanel]: true,
  [id.WindowID_AlertDMAPanel]: true,
  [id.WindowID_AlertDataPanel]: true,
  [id.WindowID_AlertLeaveLocalGamePanel]: true,
  [id.WindowID_AutoAlert]: true,
  [id.WindowID_AlertAgePanel]: true,
  [id.WindowID_ReqInvitationPanel]: true,
  [id.WindowID_ResInvitationPanel]: true,
  [id.WindowID_AddFriendTip]: true,
  [id.WindowID_AlertEuropeanPanel]: true,
  [id.WindowID_AdConfirmAlert]: true,
  [id.WindowID_AlertForABtest]: true,
  [id.WindowID_ReportPanel]: true,
  [id.WindowID_NewDiBaoRewardPanel]: true,
  [id.WindowID_BuyEmojiPanel]: true,
  [id.WindowID_LevelUpPanel]: true,
  [id.WindowID_AssessPanel]: true,
  [id.WindowID_TaskPanel]: true,
  [id.WindowID_DataEEAPanel]: true,
  [id.WindowID_MinutePanel]: true,
  [id.WindowID_SignInAwardIncreasePanel]: true,
  [id.WindowID_FuDaiPanel]: true,
  [id.WindowID_DiBaoPanel]: true,
  [id.WindowID_PopGiftBagPanel]: true,
  [id.WindowID_LuckSevenResultPanel]: true,
  [id.WindowID_InsufficientCoinPanel]: true,
  [id.WindowID_AnnouncementPanel]: true,
  [id.WindowID_FriendPanel]: true,
};

/** Windows that show what another one gives them, or a match: a link has nothing for them. */
export const emptyWindows: readonly number[] = [
  ...Object.keys(given).map(Number),
  id.WindowID_LocalGameOver,
  id.WindowID_NoticePanel,
  id.WindowID_PrizePanel,
  id.WindowID_SelectDicePanel,
  id.WindowID_ShareGamePanel,
];
