import { unsentMessages } from './unsentMessages';

/** The id of every message on the bus. */
export const MessageIDS = {
  ...unsentMessages,

  // Scene and windows
  MsgID_ChangeSceneBeing: 'ChangeSceneBegin',
  MsgID_ChangeSceneEnd: 'ChangeSceneEnd',

  // Login, connection and host
  MsgID_MirvoLoginInfo: 'MirvoLoginInfo',
  MsgID_TablesArrived: 'TablesArrived',
  MsgID_LoginEnd: 'FlushPersonalInfo',
  MsgID_GusetPanelLogin: 'GusetPanelLogin',
  MsgID_IsPrivacyPolicy: 'isPrivacyPolicy',
  MsgID_OnPause: 'Android_OnPause',
  MsgID_OnResume: 'Android_OnResume',
  MsgID_NetworkDisconnection: 'NetworkDisconnection',
  MsgID_NetworkConnection: 'NetworkConnection',
  MsgID_NetworkReconnectSucc: 'MsgID_NetworkReconnectSucc',
  MsgID_OnHandleReconnectSucc: 'OnHandleReconnectSucc',
  MsgID_HallIsBack: 'HallIsBack',
  MsgID_AnswerLost: 'AnswerLost',
  MsgID_AskAnew: 'AskAnew',

  // Results from the game server, raised by the online match client
  MsgID_GameStart: 'GameStart',
  MsgID_Cast: 'Cast',
  MsgID_CastResult: 'CastResult',
  MsgID_TakeOffResult: 'TakeOff',
  MsgID_MoveResult: 'Move',
  MsgID_Settle: 'Settle',
  MsgID_Trust: 'Trust',
  MsgID_RconnectInfo: 'RconnectInfo',
  MsgID_OnOtherExit: 'OnOtherExit',
  MsgID_OnOtherExitNextTurn: 'OnOtherExitNextTurn',
  MsgID_FriendGameStart: 'FriendGameStart',
  MsgID_SvrHelpStandUp: 'SvrHelpStandUp',
  MsgID_NotifyGameReplayPlayerNum: 'NotifyGameReplayPlayerNum',
  MsgID_UpdateGMToolStatus: 'UpdateGMToolStatus',
  MsgID_RequestUpdateSkinInfo: 'RequestUpdateSkinInfo',
  MsgID_InitPropsPanel: 'InitPropsPanel',
  MsgID_PlayerUseProps: 'PlayerUseProps',
  MsgID_ShareProps: 'ShareProps',
  MsgID_PropByuSucceeds: 'PropByuSucceeds',
  MsgID_ClearTakeOffTips: 'ClearTakeOffTips',

  // Board, dice and turn flow
  MsgID_DiceClicked: 'DiceClicked',
  MsgID_MoveChess: 'MsgID_MoveChess',
  MsgID_MoveChessEnd: 'MoveChessEnd',
  MsgID_ChessTakeOff: 'ChessTakeOff',
  MsgID_TakeOffFinished: 'TakeOffFinished',
  MsgID_ChangeState: 'ChangeState',
  MsgID_RuChangAniFinished: 'RuChangAniFinished',
  MsgID_ShowGetExpAni: 'ShowGetExpAni',
  MsgID_HideStartPoint: 'HideStartPoint',
  MsgID_ShowStartPoint: 'ShowStartPoint',
  MsgID_SetClassicByCanPickChess: 'SetClassicByCanPickChess',
  MsgID_UpdatePlayerDiceSize: 'UpdatePlayerDiceSize',
  MsgID_UpdatePlayerDiceBgSize: 'UpdatePlayerDiceBgSize',
  MsgID_ShowPlayerRank: 'ShowPlayerRank',
  MsgID_ChangePlay: 'ChangePlay',
  MsgID_EventPick: 'EventPick',
  MsgID_EventGenItem: 'EventGenItem',
  MsgID_EventKickBean: 'EventKickBean',
  MsgID_PlayerChessArrive: 'MsgID_PlayerChessArrive',
  MsgID_PlayerKick: 'MsgID_PlayerKick',
  MsgID_ChessProtectiveCover: 'ChessProtectiveCover',
  MsgID_TeamDirectionDice: 'TeamDirectionDice',
  MsgID_TeamDirectionDiceHint: 'TeamDirectionDiceHint',
  MsgID_InitLoadGamesList: 'InitLoadGamesList',
  MsgID_OnReplayGame: 'OnReplayGame',
  MsgID_ExitGame: 'ExitGame',

  // Undo dice
  MsgID_UndoRequested: 'UndoRequested',
  MsgID_UndoDiceClicked: 'UndoDiceClicked',
  MsgID_UndoGemsNotEnough: 'UndoGemsNotEnough',
  MsgID_OnUndoRoundStart: 'OnUndoRoundStart',
  MsgID_OnUndoSucc: 'OnUndoSucc',
  MsgID_RefreshUndoUI: 'RefreshUndoUI',
  MsgID_RefreshUndoTime: 'RefreshUndoTime',

  // Power items
  MsgID_InitSelfProps: 'InitSelfProps',
  MsgID_ShowAvoidKickProps: 'ShowAvoidKickProps',
  MsgID_LocalPlayerUseProps: 'LocalPlayerUseProps',
  MsgID_InitLocalPlayerProps: 'InitLocalPlayerProps',
  MsgID_GetPropsAni: 'GetPropsAni',
  MsgID_SetItemBtnAni: 'SetItemBtnAni',
  MsgID_InitArrowItem: 'InitArrowItem',
  MsgID_RequestUseControlProps: 'RequestUseControlProps',
  MsgID_InitSelectArrowNode: 'InitSelectArrowNode',
  MsgID_InitSelectedBox: 'InitSelectedBox',
  MsgID_LocalPropsPromtPanel: 'LocalPropsPromtPanel',
  MsgID_SetRequestPropsByOnce: 'SetRequestPropsByOnce',
  MsgID_SetPropsItemInfo: 'SetPropsItemInfo',
  MsgID_SetPlayerGoldDicePromt: 'SetPlayerGoldDicePromt',
  MsgID_SetPlayerShowPropsIcon: 'SetPlayerShowPropsIcon',
  MsgID_ShowAutotips: 'ShowAutotips',
  MsgID_PropsShareRedDot: 'PropsShareRedDot',
  MsgID_UpdatePropBuyInfo: 'UpdatePropBuyInfo',
  MsgID_ShowPropBuyHint: 'ShowPropBuyHint',
  MsgID_AutoShowPropsAdConfirm: 'AutoShowPropsAdConfirm',
  MsgID_PlayerMoveChessEnd: 'PlayerMoveChessEnd',
  MsgID_GuideArrowBaseNode: 'GuideArrowBaseNode',

  // Seats, table talk and match windows
  MsgID_AddPlayerInfo: 'AddPlayerInfo',
  MsgID_RemovePlayer: 'RemovePlayer',
  MsgID_ClearTable: 'ClearTable',
  MsgID_UpdatePlayerView: 'UpdatePlayerView',
  MsgID_InitFriendRoomPlayer: 'InitFriendRoomPlayer',
  MsgID_NotifyUserReady: 'NotifyUserReady',
  MsgID_InitRestartBtn: 'InitRestartBtn',
  MsgID_InitTipsSwitch: 'InitTipsSwitch',
  MsgID_PlayEmojiAnim: 'PlayEmojiAnim',
  MsgID_GameShowDynamicEmoji: 'MsgID_GameShowDynamicEmoji',
  MsgID_AIUseMagicEmoji: 'AIUseMagicEmoji',
  MsgID_ShowChatText: 'ShowChatText',
  MsgID_NotifyChat: 'NotifyChat',
  MsgID_UpdateChatBtnOpacity: 'UpdateChatBtnOpacity',
  MsgID_charmResult: 'charmResult',
  MsgID_Updatecharm: 'Updatecharm',
  MsgID_TipsHereSendGift: 'TipsHereSendGift',
  MsgID_TipsProfileAddFriens: 'TipsProfileAddFriens',
  MsgID_AddFriendTips: 'AddFriendTips',
  MsgID_ShowNextFriendTips: 'ShowNextFriendTips',
  MsgID_ResetAddFriendBtn: 'ResetAddFriendBtn',
  MsgID_DispatchTreasureMsgPara: 'DispatchTreasureMsgPara',
  MsgID_GameOverGetAdRewarded: 'GameOverGetAdRewarded',
  MsgID_AutoShowSettleAdConfirm: 'AutoShowSettleAdConfirm',

  // Rooms, matching and invitations
  MsgID_EnterRoomSucceed: 'EnterRoomSucceed',
  MsgID_EnterRoomFailed: 'EnterRoomFailed',
  MsgID_SitdownEnd: 'SitdownEnd',
  MsgID_MatchGame: 'MatchGame',
  MsgID_JoinPrivateRoom: 'JoinPrivateRoom',
  MsgID_CreatePrivateRoom: 'CreatePrivateRoom',
  MsgID_CreatePrivateRoomRsp: 'CreatePrivateRoomRsp',
  MsgID_FriendReplay: 'FriendReplay',
  MsgID_PrivateRoomReplay: 'PrivateRoomReplay',
  MsgID_PrivateRoomLeftSecond: 'PrivateRoomLeftSecond',
  MsgID_PartyChanged: 'PartyChanged',
  MsgID_OnlineGameStart: 'OnlineGameStart',
  MsgID_UpdateFriendsInviteList: 'UpdateFriendsInviteList',
  MsgID_ResInvitationPanelInit: 'ResInvitationPanelInit',
  MsgID_InviteMask: 'InviteMask',

  // Lobby, profile, levels and mail
  MsgID_UpdatePlayerCoin: 'UpdatePlayerCoin',
  MsgID_AddCoin: 'AddCoin',
  MsgID_UpdatePersonalData: 'UpdatePersonalData',
  MsgID_UpdatePersonalProfile: 'MsgID_UpdatePersonalProfile',
  MsgID_initLevel: 'InitLevel',
  MsgID_UpdateLevelProgress: 'UpdateLevelProgress',
  MsgID_UpdateAddExp: 'UpdateAddExp',
  MsgID_UpdateGameModel: 'UpdateGameModel',
  MsgID_UpdateEuropeanBG: 'updateEuropeanBG',
  MsgID_InitBubble: 'InitBubble',
  MsgID_ChangeLanguage: 'ChangeLanguage',
  MsgID_ChallengeFriend: 'ChallengeFriend',
  MsgID_MailUpdateUI: 'MailUpdateUI',
  MsgID_MailUpdateDot: 'MailUpdateDot',
  MsgID_UpdateTaskRedDot: 'UpdateTaskRedDot',
  MsgID_UpdateTaskPanel: 'UpdateTaskPanel',
  MsgID_ToOpenPopLogin: 'toOpenPopLogin',

  // Friends and chat
  MsgID_UpdateFBFriendsList: 'UpdateFBFriendsList',
  MsgID_UpdateGameFriendsList: 'UpdateGameFriendsList',
  MsgID_UpdateRecentAddFriendList: 'UpdateRecentAddFriendList',
  MsgID_UpdateApplyFriendList: 'UpdateApplyFriendList',
  MsgID_AcceptFriendSucc: 'MsgID_AcceptFriendSucc',
  MsgID_UpdateChatTips: 'MsgID_UpdateChatTips',
  MsgID_UpdateChatRedDot: 'MsgID_UpdateChatRedDot',
  MsgID_updateChatMsg: 'MsgID_updateChatMsg',
  MsgID_onPartInChatRsp: 'MsgID_onPartInChatRsp',
  MsgID_initFriendLoopScroll: 'MsgID_initFriendLoopScroll',
  MsgID_playerIsMuted: 'MsgID_playerIsMuted',
  MsgID_UpdateEmojiData: 'MsgID_UpdateEmojiData',
  MsgID_UpdateAddFriendsRedDot: 'MsgID_UpdateAddFriendsRedDot',
  MsgID_UpdateAddFriendsTime: 'MsgID_UpdateAddFriendsTime',
  MsgID_UpdateAddFriendsUI: 'MsgID_UpdateAddFriendsUI',

  // Shop, backpack and payments
  MsgID_UseSkin: 'UseSkin',
  MsgID_UpdateBackpackItemList: 'MsgID_UpdateBackpackItemList',
  MsgID_OpenTreasureMsgPara: 'OpenTreasureMsgPara',
  MsgID_ShopShowReload: 'ShopShowReload',
  MsgID_UpdateShopType: 'MsgID_UpdateShopType',
  MsgID_ShopBuyFinish: 'ShopBuyFinish',
  MsgID_CloseShopPanel: 'closeShopPanel',
  MsgID_CloseMysteryShopPanel: 'MsgID_CloseMysteryShopPanel',
  MsgID_UpdateRewardPool: 'UpdateRewardPool',
  MsgID_UpdateStarterPack: 'updateStarterPack',
  MsgID_WatchedFail: 'watchedFail',

  // Activities, rewards and ads
  MsgID_UpdateRedEnvelope: 'UpdateRedEnvelope',
  MsgID_InitRedEnvelopePanel: 'InitRedEnvelopePanel',
  MsgID_EliminatGameEnd: 'EliminatGameEnd',
  MsgID_EliminatAddGold: 'EliminatAddGold',
  MsgID_UpdateLaidMoney: 'updateLaidMoney',
  MsgID_updateLaidPool: 'updateLaidPool',
  MsgID_UpdateLuckSevenSum: 'updateLuckSevenSum',
  MsgID_UpdatePlayerInfo: 'updatePlayerInfo',
  MsgID_UpdateEndlessGiftTime: 'MsgID_UpdateEndlessGiftTime',
  MsgID_FetchEndlessGiftResp: 'MsgID_FetchEndlessGiftResp',
  MsgID_UpdateUserGiftIcon: 'UpdateUserGiftIcon',
  MsgID_UpdateUserRedDot: 'UpdateUserRedDot',
  MsgID_UpdateLotteryData: 'UpdateLotteryData',
  MsgID_UpdateLotteryRedDot: 'UpdateLotteryRedDot',
  MsgID_UpdateAdsGems: 'MsgID_UpdateAdsGems',
  MsgID_GetRewardedAds: 'GetReawardedAds',
} as const;

/** Ids that belong to no constant of the table. */
type PlainEventId =
  | 'RefreshPanel'
  | 'CreateShortcut'
  | 'ReturnLockState'
  | 'ClearShareInfo'
  | 'ApplicationPause'
  | 'NotClickGamePanel'
  | 'ShowDiceRecord'
  | 'RefreshTimeout';

/**
 * What each message carries, by id. Whoever defines a message declares its payload:
 * `declare module '@/core/event/MessageIDS' { interface EventPayloads { Cast: CastRecord } }`.
 */
export interface EventPayloads {
  ChangeSceneBegin: undefined;
  /** The scene that ended and the one that is shown now. */
  ChangeSceneEnd: [previous: string, current: string];
  /** Whether the player is away from the game. */
  ApplicationPause: boolean;
  /** The kind of goods that the shop is to show. */
  MsgID_UpdateShopType: number;
}

export type EventId = (typeof MessageIDS)[keyof typeof MessageIDS] | PlainEventId | keyof EventPayloads;

/** The payload of an id; what declares nothing takes nothing. */
export type PayloadOf<Id> = Id extends keyof EventPayloads ? EventPayloads[Id] : undefined;
