// Numbers of the game's own statistics. They are sent as they stand: never change them.

export const ReportType = {
  ShareSnsType: 1000000,
  ClickSnsType: 1000001,
  ComputerSnsType: 1000003,
  LocalSnsType: 1000004,
  LocalSaveSnsType: 1000005,
  LocalGameSnsType: 1000006,
  PlayerExitSnsType: 1000010,
  ABTestType: 1000011,
  AdiconType: 1000016,
  GoogleEvaluationType: 1000017,
  FriendsListType: 1000018,
  SetPanelSnsType: 1000019,
  GameUsageSnsType: 1000020,
  PersonalSnsType: 1000021,
} as const;

export const ShareSubTypes = { SST_SettleResult: 3, SST_PowerUp_GetProp: 5, SST_BattleProp: 24 } as const;

/** Buttons that offer a video. */
export const AdSubTypes = { AT_ComputerAdicon: 200000 } as const;

export const ClickSubTypes = {
  CST_Local: 100000,
  CST_LocalClassic: 110000,
  CST_LocalPowerup: 120000,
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
  CST_Friends: 500000,
  CST_Online: 600000,
  CST_PropGuidePanel: 810000,
  CST_Click_Start: 820000,
  CST_GetGuideReward: 830000,
  CST_Exit_Guide: 840000,
} as const;

/** The kind of play that a click belongs to. */
export const ClickModel = { Click_Local: 1, Click_Computer: 2, Click_Friend: 5, Click_Online: 6 } as const;
export const ClickPlayingType = { Playing_Classic: 1, Playing_Props: 2, Playing_Teamup: 3 } as const;

export const ComputerSubTypes = { CST_Two: 1, CST_Four: 2 } as const;

export const LocalSubTypes = { LST_RemovePlayer: 8 } as const;

/** Loading a saved game. */
export const LocalSaveSubTypes = {
  LSST_LoadSave_Classic_Two: 8,
  LSST_LoadSave_Classic_Three: 9,
  LSST_LoadSave_Classic_Four: 10,
  LSST_LoadSave_Powerup_Two: 11,
  LSST_LoadSave_Powerup_Three: 12,
  LSST_LoadSave_Powerup_Four: 13,
  LSST_LoadSave_Teamup: 14,
  LSST_LoadSave_Classic_Five: 19,
  LSST_LoadSave_Classic_Six: 20,
  LSST_LoadSave_Powerup_Five: 21,
  LSST_LoadSave_Powerup_Six: 22,
} as const;

/** The kind of a finished local game. */
export const LocalGameSubTypes = {
  CST_Local: 1,
  CST_LocalPowerup: 2,
  CST_LocalTeamup: 3,
  CST_Computer: 5,
} as const;

export const LocalGameOverType = { LGOT_Normal: 1, LGOT_Save: 2, LGOT_Leave: 3 } as const;

export const FriendsListTypes = { FLT_GameEndAdd: 600050 } as const;

export const ABTestTypes = { A: 1, B: 2 } as const;

export const PersonalSubTypes = { Personal_login: 1 } as const;

/** What was switched in the settings. The languages have their numbers in their own table. */
export const SetPanelSubTypes = {
  SP_Music_Close: 1,
  SP_Music_Open: 2,
  SP_Sound_Close: 3,
  SP_Sound_Open: 4,
  SP_Chat_Close: 1001,
  SP_Chat_Open: 1002,
} as const;

export const GoogleEvaluationTypes = { GET_SetttingRateus: 400000 } as const;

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
