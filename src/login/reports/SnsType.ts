// Numbers of the game's own statistics. They are sent as they stand: never change them.

export const ReportType = {
  ShareSnsType: 1000000,
  ClickSnsType: 1000001,
  ComputerSnsType: 1000003,
  LocalSnsType: 1000004,
  LocalSaveSnsType: 1000005,
  LocalGameSnsType: 1000006,
  LocalPowerupGameSnsType: 1000007,
  NetworkAverageSpeed: 1000008,
  NetworOffSnsType: 1000009,
  PlayerExitSnsType: 1000010,
  ABTestType: 1000011,
  PlayerTypeByLoginSnsType: 1000011,
  PlayerChatSnsType: 1000012,
  INVITE_LINK_TYPE: 1000013,
  InviteFriendsOnlineType: 1000014,
  AdiconType: 1000016,
  GoogleEvaluationType: 1000017,
  FriendsListType: 1000018,
  SetPanelSnsType: 1000019,
  GameUsageSnsType: 1000020,
  PersonalSnsType: 1000021,
  ABTestSnsType: 1000022,
  NewGuideSnsType: 1000015,
} as const;

/** What was shared. */
export const ShareSubTypes = {
  SST_Invite: 1,
  SST_SettleResult: 3,
  SST_FriendInvite: 4,
  SST_PowerUp_GetProp: 5,
  SST_Rank_Share: 7,
  SST_Rank_PK: 8,
  SST_Rank_Invite: 9,
  SST_Teamup_Invite: 10,
  SST_Level_Up: 11,
  SST_3win: 12,
  SST_10kick: 13,
  SST_Nokick: 14,
  SST_Firstwin: 15,
  SST_RedEnvelope: 16,
  SST_Clearing_FuDai: 17,
  SST_Clearing_DiBao: 18,
  SST_Signin: 19,
  SST_HallDiamond: 20,
  SST_SharePresent: 21,
  SST_Task: 22,
  SST_Shop: 23,
  SST_BattleProp: 24,
  SST_BattleSettle: 25,
  SST_DiBao: 26,
  SST_NewDiBao: 27,
  SST_FuDai: 28,
} as const;

/** What was touched. */
export const ClickSubTypes = {
  CST_Local: 100000,
  CST_LocalClassic: 110000,
  CST_LocalPowerup: 120000,
  CST_LocalTeamUp: 130000,
  CST_Local2P: 151000,
  CST_Local3P: 152000,
  CST_Local4P: 153000,
  CST_Local2v2: 154000,
  CST_Local5P: 155000,
  CST_Local6P: 156000,
  CST_LocalStart: 160000,
  CST_Computer: 200000,
  CST_ComputerClassic: 210000,
  CST_ComputerPowerup: 220000,
  CST_Computer_Easy: 230000,
  CST_Computer_Normal: 231000,
  CST_Computer_Hard: 232000,
  CST_Computer2p: 251000,
  CST_Computer4p: 252000,
  CST_ComputerStart: 260000,
  CST_BTest_Classsic: 300000,
  CST_BTest_Powerup: 400000,
  CST_Friends: 500000,
  CST_FriendsClassic: 510000,
  CST_FriendsPowerup: 520000,
  CST_FriendsCreate: 561000,
  CST_FriendsJoin: 562000,
  CST_Online: 600000,
  CST_Classic: 610000,
  CST_Powerup: 620000,
  CST_OnlineTeamUp: 630000,
  CST_Online2p: 651000,
  CST_Online4p: 652000,
  CST_Online2v2: 653000,
  CST_OnlineStart: 660000,
  CST_NewGuide: 800000,
  CST_PropGuidePanel: 810000,
  CST_Click_Start: 820000,
  CST_GetGuideReward: 830000,
  CST_Exit_Guide: 840000,
  CST_BTest_Guide_Classsic: 850000,
  CST_BTest_Guide_Powerup: 860000,
  CST_BTest_Guide_LetPlay: 870000,
  CST_LuckyBoxBtn_click: 880000,
  CST_AdsEntryBtn_click: 900100,
  CST_WatchAdsBtn_click: 900200,
  CST_BuyCoinBtn_click: 900300,
  CST_RedEnvelopeBtn_click: 900500,
} as const;

/** The kind of play that a click belongs to. */
export const ClickModel = {
  Click_Local: 1,
  Click_Computer: 2,
  Click_Friend: 5,
  Click_Online: 6,
} as const;

/**
 * Starts at 1, so it stays apart from the 0 that SNSReport.notifyReport sends when no playingType
 * is given.
 */
export const ClickPlayingType = {
  Playing_Classic: 1,
  Playing_Props: 2,
  Playing_Teamup: 3,
} as const;

/**
 * The values are codes and not numbers of players: CST_Two is 1 and CST_Four is 2, so a count must
 * not be passed in their place. ClickSubTypes and LocalGameSubTypes use the CST_ prefix too, with
 * other numbers.
 */
export const ComputerSubTypes = {
  CST_Two: 1,
  CST_Four: 2,
} as const;

export { LocalSaveSubTypes, LocalSubTypes } from '@/core/const/localReports';

/** The kind of a finished local game. */
export const LocalGameSubTypes = {
  CST_Local: 1,
  CST_LocalPowerup: 2,
  CST_LocalTeamup: 3,
  CST_Computer: 5,
} as const;

/** What was switched in the settings. */
export const SetPanelSubTypes = {
  SP_Music_Close: 1,
  SP_Music_Open: 2,
  SP_Sound_Close: 3,
  SP_Sound_Open: 4,
  SP_Language_Hindi: 101,
  SP_Language_English: 102,
  SP_Language_Chinese: 103,
  SP_Language_Indonesian: 104,
  SP_Language_French: 105,
  SP_Language_Arabic: 106,
  SP_Language_LatinAmericanSpanish: 107,
  SP_Language_BrazilianPortuguese: 108,
  SP_Chat_Close: 1001,
  SP_Chat_Open: 1002,
} as const;

/**
 * Here the open code is the matching close code plus 2: GU_Other_Chat_Close is 101 and
 * GU_Other_Chat_Open is 103. In SetPanelSubTypes the distance is 1, so neither table's step can be
 * used for the other.
 */
export const GameUsageSubTypes = {
  GU_Chat_Open: 1,
  GU_Personal_Chat_Open: 2,
  GU_Other_Chat_Close: 101,
  GU_Other_Gift_Close: 102,
  GU_Other_Chat_Open: 103,
  GU_Other_Gift_Open: 104,
} as const;

/**
 * Personal_login and English are both 1, so a name cannot be found from the number alone. The
 * languages also have another order than in SetPanelSubTypes: English comes before Hindi here, as
 * 1 and 2, while there Hindi is 101 and English 102. One code cannot be derived from the other by
 * adding an offset.
 */
export const PersonalSubTypes = {
  Personal_login: 1,
  English: 1,
  Hindi: 2,
  Chinese: 3,
  Indonesian: 4,
  French: 5,
  Arabic: 6,
  LatinAmericanSpanish: 7,
  BrazilianPortuguese: 8,
} as const;

/**
 * Has the same shape and values as ABTestTypes, so the compiler accepts either in place of the
 * other.
 */
export const ABTestLanguageType = {
  A: 1,
  B: 2,
} as const;

/**
 * Neither value equals 1001, which SNSReport sends as the group until SetAbTestType is called.
 */
export const ABTestTypes = {
  A: 1,
  B: 2,
} as const;

/**
 * These numbers mean something only together with their report type. 100000 is also AT_MainAdicon,
 * GET_MainRateus, FLT_FriendsList and CST_Local, which is why notifyReport passes the report type
 * and the subtype as separate values.
 */
export const InviteFriendsOnlineTypes = {
  IFOT_FriendsFriendsListInvite: 100000,
  IFOT_Online2v2Invite: 200000,
  IFOT_InvitationAccept: 300000,
  IFOT_InvitationReject: 400000,
} as const;

/**
 * Entries are grouped by their leading digit, with related ones close behind: AT_MainAdicon is
 * 100000, AT_MainWatch 100010 and AT_MainPictureWatch 100011. The compiler does not notice a
 * number used twice, so a new entry has to be compared with the whole table.
 */
export const AdiconTypes = {
  AT_MainAdicon: 100000,
  AT_MainWatch: 100010,
  AT_MainPictureWatch: 100011,
  AT_ComputerAdicon: 200000,
  AT_DailyAdicon: 300000,
  AT_DailyAwardAdicon: 300001,
  AT_GameWinAdicon: 400000,
  AT_GameLoseAdicon: 400010,
  AT_Clearing_DiBao: 400020,
  AT_Clearing_FuDai: 400030,
  AT_MisssionAdicon: 500000,
  AT_Gem_Inlet: 600000,
} as const;

/**
 * Entries come in pairs, and the one ending in Click is its partner plus 10: GET_MainWheelRateus
 * is 300000 and GET_MainWheelRateusClick is 300010. A new pair should keep that distance and take
 * an unused leading number.
 */
export const GoogleEvaluationTypes = {
  GET_MainRateus: 100000,
  GET_MainRateusClick: 100010,
  GET_Main7loginRateus: 200000,
  GET_Main7loginRateusClick: 200010,
  GET_MainWheelRateus: 300000,
  GET_MainWheelRateusClick: 300010,
  GET_SetttingRateus: 400000,
  GET_SetttingRateusClick: 400010,
  GET_GameThreewinRateus: 500000,
  GET_GameThreewinRateusClick: 500010,
  GET_GameLevelupRateus: 600000,
  GET_GameLevelupRateusClick: 600010,
} as const;

/**
 * Unlike in GoogleEvaluationTypes, the distance between related entries varies, so name the entry
 * and do not calculate it. FLT_RecentTabProfile is its tab plus 1 (300010 and 300011), but
 * FLT_GameFriendsTabProfile is its tab plus 10 (200020 and 200030). Adding and deleting differ as
 * well: FLT_GameProfileAdd is 600040, while FLT_GameProfileDelete is 700030.
 */
export const FriendsListTypes = {
  FLT_FriendsList: 100000,
  FLT_FriendsListTab: 200000,
  FLT_FacebookFriendsTab: 200010,
  FLT_GameFriendsTab: 200020,
  FLT_GameFriendsTabProfile: 200030,
  FLT_Send: 200040,
  FLT_SendAll: 200041,
  FLT_AddTab: 300000,
  FLT_RecentTab: 300010,
  FLT_RecentTabProfile: 300011,
  FLT_SuggestedTab: 300020,
  FLT_SuggestedTabProfile: 300021,
  FLT_RequestTab: 400000,
  FLT_RequestTabProfile: 400010,
  FLT_RequestTabAccept: 400020,
  FLT_RequestTabIgnore: 400030,
  FLT_RequestTabNoLongerAccept: 400040,
  FLT_GameAccept: 500010,
  FLT_GameIgnore: 500020,
  FLT_RecentTabAdd: 600010,
  FLT_SuggestedTabAdd: 600020,
  FLT_LeaderboardProfileAdd: 600030,
  FLT_GameProfileAdd: 600040,
  FLT_GameEndAdd: 600050,
  FLT_GameFriendsTabProfileDelete: 700010,
  FLT_LeaderboardProfileDelete: 700020,
  FLT_GameProfileDelete: 700030,
} as const;

/** The windows of the A/B tests: what was touched, where, and in which of them. */
export const ButtonClickTypes = {
  returnBtn: 100001,
  CloseBtn: 100002,
  ExitBtn: 100003,
  TryBtn: 100004,
  StayBtn: 100005,
} as const;

/**
 * Both values also occur in AlertTypes, and reports carry plain numbers, so two swapped arguments
 * would compile and still send plausible codes.
 */
export const SceneTypes = { InGame: 1, MainGame: 2 } as const;

/**
 * Agrees with ClickPlayingType for 1 and 2 only: 3 is Gifts here and Playing_Teamup there, so the
 * two tables cannot stand in for each other.
 */
export const AlertTypes = { Classic: 1, Props: 2, Gifts: 3 } as const;

/** How a match ended for the player. */
export const OverTypeByPlayerExit = {
  OT_Normal: 1,
  OT_Flee: 2,
  OT_MatchFailed: 3,
  OT_EnterRoomFailed: 4,
  OT_PreStartFlee: 5,
} as const;

/** How the player came into a match. */
export const EnterTypeByPlayerExit = { ET_Model: 1, ET_QuickStart: 2, ET_NewGuide: 3 } as const;

/**
 * Not interchangeable with OverTypeByPlayerExit, though both begin with a normal end as 1: 2 is
 * LGOT_Save here and OT_Flee there.
 */
export const LocalGameOverType = { LGOT_Normal: 1, LGOT_Save: 2, LGOT_Leave: 3 } as const;

/**
 * GS_Save and LGOT_Save are both 2, but this table has no counterpart to LGOT_Leave, which is 3.
 */
export const GamePlayState = { GS_Normal: 1, GS_Save: 2 } as const;

/**
 * GST_TEAMUP is 2, whereas Playing_Teamup and CST_LocalTeamup are 3, so a team-up code has to be
 * translated between these tables and not copied.
 */
export const GAME_SUB_TYPE = { GST_NORMAL: 1, GST_TEAMUP: 2 } as const;

/** Who played. */
export const PlayerType = { PT_AI: 1, PT_GuestLogin: 2, PT_FBLogin: 3, PT_OfflineLogin: 4 } as const;

/** The guide to the two-against-two game. */
export const NewGuideSubTypes = { NGST_Teamup_Start: 1, NGST_End: 2 } as const;
