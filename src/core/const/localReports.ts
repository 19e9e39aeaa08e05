// What the game's statistics call the games on this device.

/** A game on this device has ended, or a player was removed from it. */
export const LocalSubTypes = {
  LST_Classic_Two: 1,
  LST_Classic_Three: 2,
  LST_Classic_Four: 3,
  LST_Powerup_Two: 4,
  LST_Powerup_Three: 5,
  LST_Powerup_Four: 6,
  LST_Teamup: 7,
  LST_RemovePlayer: 8,
  LST_TeamupProps: 9,
  LST_Classic_Five: 10,
  LST_Classic_Six: 11,
  LST_Powerup_Five: 12,
  LST_Powerup_Six: 13,
} as const;

/** Saving and loading a game. */
export const LocalSaveSubTypes = {
  LSST_Classic_Two: 1,
  LSST_Classic_Three: 2,
  LSST_Classic_Four: 3,
  LSST_Powerup_Two: 4,
  LSST_Powerup_Three: 5,
  LSST_Powerup_Four: 6,
  LSST_Teamup: 7,
  LSST_LoadSave_Classic_Two: 8,
  LSST_LoadSave_Classic_Three: 9,
  LSST_LoadSave_Classic_Four: 10,
  LSST_LoadSave_Powerup_Two: 11,
  LSST_LoadSave_Powerup_Three: 12,
  LSST_LoadSave_Powerup_Four: 13,
  LSST_LoadSave_Teamup: 14,
  LSST_Classic_Five: 15,
  LSST_Classic_Six: 16,
  LSST_Powerup_Five: 17,
  LSST_Powerup_Six: 18,
  LSST_LoadSave_Classic_Five: 19,
  LSST_LoadSave_Classic_Six: 20,
  LSST_LoadSave_Powerup_Five: 21,
  LSST_LoadSave_Powerup_Six: 22,
} as const;
