import { Goods } from '@/protocol/goods';

/** The enumerations that every feature shares. Stored and sent values: never renumber them. */

/** State of a token: waiting in its base, on the board, home, sent back to its base, out of play and hidden. */
export enum Status {
  Inactive = 0,
  Active = 1,
  Arrived = 2,
  Callback = 3,
  Unaction = 4,
}

/** State of a seat in the turn cycle. */
export enum PlayerStates {
  PS_Wait = 1,
  PS_PlayDice = 2,
  PS_TakeOff = 3,
  PS_SelMove = 4,
  PS_Moving = 5,
  PS_DiceClicked = 6,
  PS_MoveChess = 7,
  PS_MoveChessEnd = 8,
  PS_PlayDiceEnd = 9,
  PS_ChangeState = 10,
  PS_AutoMove = 11,
  PS_Move = 12,
  PS_Win = 13,
  PS_Leave = 14,
  PS_DiceCourse = 15,
  PS_Watching_Lose = 16,
}

/** Status of a seat as the game server reports it in reconnection information. */
export enum PlayerReconnecStatus {
  PS_SitDown = 2,
  PS_Ready = 3,
  PS_Play = 4,
  PS_Watching_Win = 5,
  PS_Leave_Win = 6,
  PS_Leave_TeamUp = 7,
  PS_Leave = 8,
  PS_Watching_Lose = 9,
}

/** States of the computer player. */
export enum RobotStates {
  RS_Wait = 0,
  RS_PlayDice = 1,
  RS_TakeOff = 2,
  RS_SelMove = 3,
}

/** Levels of the computer player. */
export enum RobotLevel {
  none = 0,
  One = 1,
  Two = 2,
  Three = 3,
}

/** Team of a seat in the result windows of team games. */
export enum TeamUpCode {
  Team_null = 0,
  Team_One = 1,
  Team_Two = 2,
}

/** Hints of the two-against-two tutorial. */
export enum TeamDirectionState {
  None = 0,
  Teammate = 1,
  Opponent = 2,
  Cohere = 3,
  Achieve = 4,
}

/** Tabs of the help window. */
export enum HelpSelType {
  Classic = 0,
  Team = 1,
  Power = 2,
  MiniMap = 3,
}

/** The game mode; every match and every set-up window carries one. */
export enum GameTypes {
  GT_Local = 1, // classic pass-and-play
  GT_Computer = 2, // classic against computer players
  GT_Online = 3, // classic online
  GT_FriendToPlay = 4, // friends' private room
  GT_PropsOnline = 5, // power online
  GT_MinimapPropsOnline = 6, // power online on the small board
  GT_TeamUpLocal = 7, // two against two, pass-and-play
  GT_PropsLocal = 8, // power pass-and-play
  GT_TeamUpOnline_Old = 9, // older id of team play online; still counts as a team game
  GT_HandGuide = 10, // scripted power tutorial
  GT_TeamGide = 11, // scripted team tutorial
  GT_PropsComputer = 12, // power against computer players
  GT_TeamPropsLocal = 13, // two against two with power, pass-and-play
  GT_TeamPropsOnline_Old = 14, // older id of team power play online; still counts as a team game
  GT_TeamUpOnline = 15, // two against two online
  GT_TeamPropsOnline = 16, // two against two with power online
  GT_MinimapOnline = 17, // classic online on the small board
  GT_FiveLocal = 18, // five-seat board, pass-and-play
  GT_FivePropsLocal = 19, // five-seat board with power, pass-and-play
  GT_SixLocal = 20, // six-seat board, pass-and-play
  GT_SixPropsLocal = 21, // six-seat board with power, pass-and-play
}

/** Layer kind of a window. */
export enum UIWindowType {
  Background = 0,
  Normal = 1,
  Fixed = 2,
  PopUp = 3,
}

/** Opening animation of a window. */
export enum UIWindowAniType {
  NoneAni = 0,
  TwScale = 1,
}

/** What opening a window does to the others. */
export enum UIWindowShowMode {
  DoNothing = 0,
  HideOther = 1,
  NeedBack = 2,
}

/** Touch blocking behind a window. */
export enum UIWindowColliderMode {
  None = 0,
  Normal = 1,
  WithBg = 2,
}

/** How the player logged in. */
export enum LoginType {
  FBLogin = 0,
  GuestLogin = 1,
  OfflineLogin = 2,
  GoogleLogin = 3,
}

/** Network kind reported by the Android host (the update prompt tests `wifi`). */
export enum NetworkState {
  none = 0,
  mobile = 1,
  mobile2g = 2,
  mobile3g = 3,
  mobile4g = 4,
  wifi = 5,
  connected = 6,
}

/** The friends' room window opens to create or to join. */
export enum FriendModelType {
  FMT_Create = 0,
  FMT_Join = 1,
}

/** Play kind of a private room. */
export enum FriendRoom {
  Classic = 1,
  Power = 2,
  Classic2V2 = 3,
  Power2V2 = 4,
}

/** Status of a team-up room as the server reports it. */
export enum EM_TEAM_STATUS {
  EM_STATUS_WAIT_START = 1,
  EM_STATUS_ARRANGING = 2,
  EM_STATUS_GAME_START = 3,
}

/** The type of invitation and share parameters. */
export enum InviteType {
  FriendInvite = 1,
  GiftInvite = 2,
  TeamUP2v2Invite = 3,
  RedEnvelope = 4,
  LuckBagInvite = 5,
}

/** The room kind an invitation comes from. */
export enum InviteSource {
  Friend_Classic = 1,
  Friend_Power = 2,
  TeamUp_Classic = 3,
  TeamUp_Power = 4,
  Friend_Classic2V2 = 5,
  Friend_Power2V2 = 6,
}

/** Context kinds of the instant-games host. */
export enum MiniEntryType {
  POST = 'POST',
  THREAD = 'THREAD',
  GROUP = 'GROUP',
  SOLO = 'SOLO',
}

/** Targets of the lobby's notices and deep links. */
export enum GotoType {
  OnlineScene = 1,
  Scene = 2,
  UiPlane = 3,
  WebInlay = 4,
  WebOuter = 5,
  NewOnlineScene = 6,
  NewScene = 7,
  NewUiPlane = 8,
  NewWebInlay = 9,
  NewWebOuter = 10,
  Share = 11,
  ShopBuy = 12,
  Ads = 13,
}

/** Window to return to from a set-up window. */
export enum PrePanelName {
  SelectPanel = 'SelectPanel',
}

/** Entries of the lobby (the entry table). */
export enum EntryType {
  power = 1,
  classlc = 2,
  friends = 3,
  mini = 4,
  offline = 5,
}

/** Client kinds that an activity or entry is offered to. */
export enum ClientType {
  All = 0,
  FB = 1,
  FbAndroid = 2,
  FbIos = 3,
  ApkAndroid = 4,
  Ios = 5,
}

/** Item id bases of the kinds of goods. */
export const GoodsCfgId = {
  Gold: Goods.coins,
  Skin: 50000001,
  Rests: 60000001,
  LuckyBox: 70000001,
  ThemeEmoji: 80000001,
  LimitEmoji: 90000001,
  Gift: 100000001,
} as const;

/** Sizes of the limited-time offer. */
export enum MinuteType {
  Little = 1,
  Big = 2,
}

/** Variants of the confirm-before-ad window. */
export enum AdAlertType {
  Picture = 1,
  Item = 2,
  Task = 3,
}

/** Ad placements whose showings are counted. */
export enum SaveAdCount {
  IntersMainOnline = 0,
  IntersMainFriend = 1,
  IntersMainComputer = 2,
  IntersMainLocal = 3,
  IntersGameComputer = 4,
  IntersGameLocal = 5,
  BannerSelectOnline = 6,
  BannerSelectFriend = 7,
  BannerSelectComputer = 8,
  BannerSelectLocal = 9,
  BannerExitOnline = 10,
  BannerExitFriend = 11,
  BannerExitComputer = 12,
  BannerExitLocal = 13,
}

/** Kinds of played games counted for the ads. */
export enum SaveGameCount {
  Online = 0,
  Friend = 1,
  Computer = 2,
  Local = 3,
  ComputerGame = 4,
  LocalGame = 5,
}

/** Mode keys of the ad configuration. */
export enum AdModeKey {
  Online = 'online',
  Friend = 'friend',
  Computer = 'computer',
  Local = 'local',
  ComputerGame = 'computerGame',
  LocalGame = 'localGame',
}

/** How a lucky bag or relief offer is unlocked: by sharing or by an ad. */
export enum FuDaiType {
  SHARE = 1,
  ADS = 2,
}

/** Occasions of the popup gift packs. */
export enum PopGiftBagSceneType {
  Login = 1,
  ShopDay = 2,
  ShopWeek = 3,
  Broke = 4,
  CoinsLack = 5,
  GameLose = 6,
  GameWin = 7,
  EnterRoom = 8,
}

/** Button states of the lucky-dice activity. */
export enum LuckSeventState {
  Simple = 0,
  GrayDown = 1,
  GrayUp = 2,
  GoldNotEnough = 3,
  Un_Lock = 4,
}

/** How a free-coin relief is drawn. */
export enum DrawRewardType {
  GRT_UNKNOW = 0,
  GRT_NORMAL_TYPE = 1,
  GRT_ADS_TYPE = 2,
}

/** Occasions that trigger the free-coin relief. */
export enum TriggerSceneType {
  TRIGGER_SCENE_UNKNOW = 0,
  TRIGGER_SCENE_LOGIN_TYPE = 1,
  TRIGGER_SCENE_ENTER_ROOM_TYPE = 2,
  TRIGGER_SCENE_SETTLE_TYPE = 3,
}
