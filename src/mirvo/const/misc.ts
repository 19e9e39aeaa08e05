/** The framework's own failures at login and payment, for callers and the monitor. */
export const ERRCODE = {
  PAY_NO_SUPPORT_PLATFORM: 113010000,
  LOGIN_PLATFORM_LOGIN_FAIL: 113010001,
  /** The host gave no session id. */
  LOGIN_SAFELOGIN_HOST_GAME_SESSION_NULL: 113010002,
  /** The mini-game host gave no login code. */
  LOGIN_SAFELOGIN_PLAT_CODE_NULL: 113010003,
  /** The session ticket of the reply could not be decrypted. */
  LOGIN_SAFELOGIN_SKEY_DEC_ERR: 113010004,
  /** The body key of the reply could not be decrypted. */
  LOGIN_SAFELOGIN_ENCKEY_DEC_ERR: 113010005,
  HTTP_REQUEST_FAIL: 113010006,
  LOGIN_FERRIN_CONNECT_FAIL: 113010007,
} as const;

/** The kinds of shared message; the share address carries them. */
export const GameShareMsgType = {
  E_SHARE_TO_MOBILE_ZULI: 1,
  E_SHARE_TO_PELM: 2,
  E_SHARE_TO_MOBILE_ZULI_BY_OPENID: 3,
  E_SHARE_TO_GAMEBAR_BY_OPENID: 4,
} as const;

/** The kinds of post on the social network. */
export const ZONE_SHARE_TYPE = { CHALLENGE: 1, SEND_ENERGY: 2, SURPASS: 3 } as const;

export const CHANNEL_SOURCE = { BROWSER: 100, GAME_CENTRE: 101, PELM_WEB: 102, ZONE_PLAY: 103 } as const;

export const VIRTUAL_SCENE_ID = { END_GAME_VIRTUAL_SCENE_ID: 100000000 } as const;

/** Other games of the platform whose ids the client needs. */
export const GAME_ID = {
  /** What a new player record carries until the game sets its own id. */
  DEFAULT: 260,
  /** Ad requests are addressed to it. */
  AD_SERVICE: 372,
} as const;
