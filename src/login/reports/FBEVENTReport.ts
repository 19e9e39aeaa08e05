/** What an event of the analytics tells of the game. */
export interface ExtraObj {
  is_abtest?: boolean;
  abtest_code?: number;
  is_new_player?: boolean;
  mode?: 'local' | 'online' | 'computer' | 'friends';
  game?: 'classic' | 'power';
  players?: number;
  /** The stake. */
  bet?: number;
}

/** The analytics of the Android application. A page has none. */
export const FBEVENTReport = {
  EventReport(_event: `custom_${string}`, _onlyFirst?: { extraType: 1 } | null, _extra?: ExtraObj): void {},

  /** Names the screen that the player sees. */
  FirebaseSetScreen(_screen: string): void {},
};
