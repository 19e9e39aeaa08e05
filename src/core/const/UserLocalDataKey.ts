/** Storage keys that belong to the device, whoever is logged in. */
export const UserLocalDataKey = {
  LocalData_NickName: 'LocalData_NickName', // the player's nickname
  LocalData_Uin: 'LocalData_Uin', // the user id of the last login
  LocalData_Money: 'LocalData_Money', // the last known coin balance
  LocalData_Gems: 'LocalData_Gems', // the last known gem balance
  LocalData_Language: 'LocalData_Language',
  LocalData_LastMode: 'LocalData_LastMode',
  LocalData_PotraitUrl: 'LocalData_PotraitUrl', // the avatar address
  LocalData_Portrait: 'LocalData_Portrait', // the avatar in use; a user id follows
  LocalDate_LoginType: 'LocalDate_LoginType', // the login kind
  LocalDate_lastOnlineType: 'LocalDate_lastOnlineType', // the last online login kind; guest when absent
  LocalData_PlayGameCount: 'LocalData_PlayGameCount', // games played
  LocalData_WinGameCount: 'LocalData_WinGameCount', // games won
  LocalData_playerScore: 'PlayerScore', // the player's score
  LocalData_UsedBubbleSkinID: 'UsedBubbleSkinID',
  LocalData_UsedDicSkinID: 'UsedDicSkinID',
  LocalData_UsedThemeSkinID: 'UsedThemeSkinID',
} as const;
