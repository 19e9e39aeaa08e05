import { ConstDefine, PLAYER_TYPE } from '@/core/const/ConstDefine';
import { type BoardName, modeOf, typeOf } from '@/core/const/gameModes';
import { GameTypes } from '@/core/const/PublicEnum';
import type { LocalGameSetup } from '@/match/state/GameInfoModel';

/** Who plays on this device, and where. Places are counted clockwise around the board, from the lower left one. */
export interface LocalSeats {
  /** With items. */
  power: boolean;
  /** Two against two. */
  team: boolean;
  playerNum: number;
  /** Colour of the first place: 0 green, yellow, blue, red, orange, 5 purple. */
  color: number;
  /** What was written for each of the six places; empty where nothing was. */
  names: readonly string[];
  /** Places that the computer plays, in the order in which it got them. */
  computers: readonly number[];
}

/** What players without a name are called, by their number from 1 on. */
export interface SeatNames {
  player(number: number): string;
  computer(number: number): string;
}

const BLUE = 2;
const TEAMS = [1, 2, 1, 2];
/** This many people must be left. */
const LEAST_PEOPLE = 2;
const MOST_PLACES = ConstDefine.PLAYER_SIX;

/** How many places the board has. */
export function boardPlaces({ playerNum }: Pick<LocalSeats, 'playerNum'>): number {
  return Math.max(ConstDefine.PLAYER_FOUR, playerNum);
}

/** The places that are taken, in the order of turns. Two players sit opposite each other. */
export function takenPlaces({ playerNum }: Pick<LocalSeats, 'playerNum'>): number[] {
  if (playerNum === ConstDefine.PLAYER_TWO) return [0, 2];
  return Array.from({ length: playerNum }, (_, place) => place);
}

export function colorAt(seats: Pick<LocalSeats, 'playerNum' | 'color'>, place: number): number {
  return (seats.color + place) % boardPlaces(seats);
}

/** Chooses how many play. All of them are people at first, and teams have fixed colours. */
export function choosePlayers(seats: LocalSeats, playerNum: number, team = false): LocalSeats {
  const next = { ...seats, playerNum, team, computers: [] };
  return { ...next, color: team ? BLUE : seats.color % boardPlaces(next) };
}

/** Every colour goes on to the next place. */
export function turnColors(seats: LocalSeats): LocalSeats {
  return { ...seats, color: colorAt(seats, boardPlaces(seats) - 1) };
}

/** Whether the computer may play some of the places. */
export function takesComputers({ team, playerNum }: LocalSeats): boolean {
  return !team && (playerNum === ConstDefine.PLAYER_THREE || playerNum === ConstDefine.PLAYER_FOUR);
}

/** Whether the computer may get one more place. */
export function hasRoomForComputer({ playerNum, computers }: LocalSeats): boolean {
  return playerNum - computers.length > LEAST_PEOPLE;
}

/** Gives a place to the computer, or back to a person; the same seats when too few people would be left. */
export function switchComputer(seats: LocalSeats, place: number): LocalSeats {
  const { computers } = seats;
  if (computers.includes(place)) {
    return { ...seats, computers: computers.filter((other) => other !== place) };
  }
  return hasRoomForComputer(seats) ? { ...seats, computers: [...computers, place] } : seats;
}

/** What stands in a name box that is empty. */
export function defaultName(seats: LocalSeats, place: number, names: SeatNames): string {
  return names.player(takenPlaces(seats).indexOf(place) + 1);
}

function nameAt(seats: LocalSeats, place: number, names: SeatNames): string {
  const computer = seats.computers.indexOf(place);
  if (computer >= 0) return names.computer(computer + 1);
  return seats.names[place]?.trim() || defaultName(seats, place, names);
}

/** The mode that was chosen, whatever the number of players. */
export function chosenMode({ power, team }: LocalSeats): GameTypes {
  return typeOf({ way: 'local', items: power, team });
}

/** The tutorial of games in teams. */
export function tutorialSetup(names: SeatNames): LocalGameSetup {
  return {
    gameType: GameTypes.GT_TeamGide,
    playerNum: ConstDefine.PLAYER_FOUR,
    color: BLUE,
    names: [1, 2, 3, 4].map(names.player),
    teamCodes: TEAMS,
  };
}

function boardOf(playerNum: number): BoardName {
  if (playerNum === ConstDefine.PLAYER_FIVE) return 'five';
  return playerNum === ConstDefine.PLAYER_SIX ? 'six' : 'classic';
}

/** The set-up that the match starts from. */
export function setupOf(seats: LocalSeats, names: SeatNames): LocalGameSetup {
  const { power, playerNum, color, computers, team } = seats;
  const places = takenPlaces(seats);
  const { PT_NORMAL, PT_ROBOT } = PLAYER_TYPE;
  return {
    gameType: typeOf({ way: 'local', board: boardOf(playerNum), items: power, team }),
    playerNum,
    color,
    names: places.map((place) => nameAt(seats, place, names)),
    playerTypes: places.map((place) => (computers.includes(place) ? PT_ROBOT : PT_NORMAL)),
    ...(team && { teamCodes: TEAMS }),
  };
}

/** What is kept of the last set-up. */
export interface StoredSeats {
  playerNum: number;
  color: number;
  names: readonly string[];
}

/**
 * The seats that a player finds; what is stored may be damaged. Without anything stored the first game is one in
 * teams, which has a tutorial.
 */
export function restoreSeats(stored: Partial<StoredSeats> | null, mode: number): LocalSeats {
  const names = Array.isArray(stored?.names) ? stored.names : [];
  const playerNum = within(stored?.playerNum, ConstDefine.PLAYER_TWO, MOST_PLACES);
  const seats: LocalSeats = {
    power: stored ? modeOf(mode).items : mode !== GameTypes.GT_Local,
    team: false,
    playerNum,
    color: within(stored?.color, 0, MOST_PLACES - 1, BLUE),
    names: Array.from({ length: MOST_PLACES }, (_, i) => (typeof names[i] === 'string' ? names[i] : '')),
    computers: [],
  };
  const team = !stored || modeOf(mode).team;
  return choosePlayers(seats, team ? ConstDefine.PLAYER_FOUR : playerNum, team);
}

function within(value: unknown, least: number, most: number, otherwise = least): number {
  const number = Number(value);
  return Number.isInteger(number) && number >= least && number <= most ? number : otherwise;
}
