/** What a query of a player's profile asks for; the values add up. */
export const EM_INFO_BIT_FLAG = {
  EM_INFO_BEAN: 1,
  EM_INFO_GAME_STATIS: 2,
  EM_INFO_NICK_PROFILE: 4,
  EM_INFO_FRIEND_INFO: 16,
} as const;

/** How another player stands to this one. */
export const EM_FRIEND_TYPE = {
  EM_FRIEND_TYPE_NONE: 0,
  EM_FRIEND_TYPE_PLAT: 1,
  EM_FRIEND_TYPE_GAME: 2,
  EM_FRIEND_TYPE_REQUEST: 3,
  EM_FRIEND_TYPE_IGNORE: 4,
} as const;

export const OP_TYPE = { OP_TYPE_ADD: 1, OP_TYPE_DEL: 2, OP_TYPE_IGNORE: 3, OP_TYPE_ACCEPT: 4 } as const;

/** Where a friend request was made: in the lobby, in a match, after it. */
export const SOURCE_TYPE = { SOURCE_TYPE_PLAT: 0, SOURCE_TYPE_ROUND: 1, SOURCE_TYPE_SETTLE: 2 } as const;
