import { LocalSubTypes as Ended, LocalSaveSubTypes as Saved } from './localReports';
import { GameTypes as Type } from './PublicEnum';

export type Way = 'online' | 'friends' | 'local' | 'computer' | 'tutorial';
export type BoardName = 'classic' | 'small' | 'five' | 'six';

/** All that is known of a game type. */
export interface GameMode {
  /** On the servers with strangers or with friends, on this device with people or the computer, or by a script. */
  way?: Way;
  board: BoardName;
  /** A power game. */
  items: boolean;
  /** Two against two. */
  team: boolean;
  /** What it is called, and in short. */
  title: string;
  name: string;
  /** How many can play it on this device. */
  players: readonly number[];
  /** By these numbers of players: what the statistics call its place, its end, and that it was saved or loaded. */
  reports: Readonly<Partial<Record<'scene' | 'ended' | 'saved' | 'loaded', readonly number[]>>>;
  /** What the analytics call its screen. */
  screen?: string;
}

const name = (key: string) => `label_text.Scene_local_ChooseMode_${key}`;
const plain: GameMode = {
  board: 'classic',
  items: false,
  team: false,
  title: 'label_text.PersonalInfo_ClassicOnline',
  name: name('Classic'),
  players: [],
  reports: {},
};
const power = { items: true, title: 'label_text.PersonalInfo_PropsOnline', name: name('Props') };
const teams = { team: true, title: name('TeamClassic'), name: name('TeamUp') };
const powerTeams = { items: true, team: true, title: name('TeamPower'), name: name('TeamPower') };

const modes: { readonly [gameType: number]: Partial<GameMode> } = {
  [Type.GT_Online]: { way: 'online', screen: 'game_online_classic' },
  [Type.GT_PropsOnline]: { ...power, way: 'online', screen: 'game_online_power' },
  [Type.GT_TeamUpOnline]: { ...teams, way: 'online' },
  [Type.GT_TeamPropsOnline]: { ...powerTeams, way: 'online' },
  [Type.GT_MinimapOnline]: { way: 'online', board: 'small' },
  [Type.GT_MinimapPropsOnline]: { ...power, way: 'online', board: 'small' },
  // What is played is chosen in the room.
  [Type.GT_FriendToPlay]: { way: 'friends' },

  [Type.GT_Computer]: {
    way: 'computer',
    players: [2, 4],
    reports: { scene: [2000452, 2001452] },
    screen: 'game_computer_classic',
  },
  [Type.GT_PropsComputer]: {
    ...power,
    way: 'computer',
    players: [2, 4],
    reports: { scene: [2002452, 2003452] },
  },
  [Type.GT_HandGuide]: { ...power, way: 'tutorial', players: [4] },
  [Type.GT_TeamGide]: { ...teams, way: 'tutorial', players: [4] },

  [Type.GT_Local]: {
    way: 'local',
    players: [2, 3, 4],
    reports: {
      scene: [1000452, 1001452, 1002452],
      ended: [Ended.LST_Classic_Two, Ended.LST_Classic_Three, Ended.LST_Classic_Four],
      saved: [Saved.LSST_Classic_Two, Saved.LSST_Classic_Three, Saved.LSST_Classic_Four],
      loaded: [
        Saved.LSST_LoadSave_Classic_Two,
        Saved.LSST_LoadSave_Classic_Three,
        Saved.LSST_LoadSave_Classic_Four,
      ],
    },
    screen: 'game_local_classic',
  },
  [Type.GT_PropsLocal]: {
    ...power,
    way: 'local',
    players: [2, 3, 4],
    reports: {
      scene: [4000452, 4001452, 4002452],
      ended: [Ended.LST_Powerup_Two, Ended.LST_Powerup_Three, Ended.LST_Powerup_Four],
      saved: [Saved.LSST_Powerup_Two, Saved.LSST_Powerup_Three, Saved.LSST_Powerup_Four],
      loaded: [
        Saved.LSST_LoadSave_Powerup_Two,
        Saved.LSST_LoadSave_Powerup_Three,
        Saved.LSST_LoadSave_Powerup_Four,
      ],
    },
    screen: 'game_local_power',
  },
  [Type.GT_TeamUpLocal]: {
    ...teams,
    way: 'local',
    players: [4],
    reports: {
      scene: [3000452],
      ended: [Ended.LST_Teamup],
      saved: [Saved.LSST_Teamup],
      loaded: [Saved.LSST_LoadSave_Teamup],
    },
  },
  [Type.GT_TeamPropsLocal]: {
    ...powerTeams,
    way: 'local',
    players: [4],
    reports: { scene: [3001452], ended: [Ended.LST_TeamupProps] },
  },
  [Type.GT_FiveLocal]: {
    way: 'local',
    board: 'five',
    players: [5],
    reports: {
      scene: [1003452],
      ended: [Ended.LST_Classic_Five],
      saved: [Saved.LSST_Classic_Five],
      loaded: [Saved.LSST_LoadSave_Classic_Five],
    },
  },
  [Type.GT_SixLocal]: {
    way: 'local',
    board: 'six',
    players: [6],
    reports: {
      scene: [1004452],
      ended: [Ended.LST_Classic_Six],
      saved: [Saved.LSST_Classic_Six],
      loaded: [Saved.LSST_LoadSave_Classic_Six],
    },
  },
  [Type.GT_FivePropsLocal]: {
    ...power,
    way: 'local',
    board: 'five',
    players: [5],
    reports: {
      scene: [4003452],
      ended: [Ended.LST_Powerup_Five],
      saved: [Saved.LSST_Powerup_Five],
      loaded: [Saved.LSST_LoadSave_Powerup_Five],
    },
  },
  [Type.GT_SixPropsLocal]: {
    ...power,
    way: 'local',
    board: 'six',
    players: [6],
    reports: {
      scene: [4004452],
      ended: [Ended.LST_Powerup_Six],
      saved: [Saved.LSST_Powerup_Six],
      loaded: [Saved.LSST_LoadSave_Powerup_Six],
    },
  },
};

const known = new Map(Object.entries(modes).map(([type, mode]) => [Number(type), { ...plain, ...mode }]));

/** The type that a room plays; those of the grand prix count in hundreds above it. */
export const playedIn = (roomType: number): number => roomType % 100;

/** What is known of a game type; a type that is none is played nowhere. */
export const modeOf = (gameType: number): GameMode => known.get(playedIn(gameType)) ?? plain;

/** The game type that is played in a way. */
export function typeOf({ way, board = 'classic', items, team }: Kind): Type {
  const isWanted = ([, mode]: [number, GameMode]) =>
    mode.way === way && mode.board === board && mode.items === items && mode.team === team;
  return [...known].find(isWanted)?.[0] ?? 0;
}
type Kind = Pick<GameMode, 'way' | 'items' | 'team'> & { board?: BoardName };

/** What the statistics call a match on this device; 0 when they don't know it. */
export function reportOf(what: keyof GameMode['reports'], gameType: number, playerNum: number): number {
  const { players, reports } = modeOf(gameType);
  return reports[what]?.[players.indexOf(playerNum)] ?? 0;
}

/** Played on the game server. */
export const isOnline = ({ way }: GameMode): boolean => way === 'online' || way === 'friends';

/** Its players can buy items while they play. */
export const sellsItems = ({ way, board, items }: GameMode): boolean =>
  way === 'online' && board === 'classic' && items;
