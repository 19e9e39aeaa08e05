import { PLAYER_TYPE } from '@/core/const/ConstDefine';
import { GameTypes } from '@/core/const/PublicEnum';
import type { LocalGameSetup } from '@/match/state/GameInfoModel';

const { PT_NORMAL: person, PT_ROBOT: computer } = PLAYER_TYPE;

interface Kind {
  name: string;
  gameType: GameTypes;
  players: number[];
}

/** Every table that a local match can be played at. */
const kinds: readonly Kind[] = [
  { name: '2 people', gameType: GameTypes.GT_Local, players: [person, person] },
  { name: '3 people', gameType: GameTypes.GT_Local, players: [person, person, person] },
  { name: '4 people', gameType: GameTypes.GT_Local, players: [person, person, person, person] },
  { name: '5 people', gameType: GameTypes.GT_FiveLocal, players: Array(5).fill(person) },
  { name: '6 people', gameType: GameTypes.GT_SixLocal, players: Array(6).fill(person) },
  { name: '2 people, 1 computer', gameType: GameTypes.GT_Local, players: [person, computer, person] },
  {
    name: '2 people, 2 computers',
    gameType: GameTypes.GT_Local,
    players: [computer, person, computer, person],
  },
  { name: '2 against 2', gameType: GameTypes.GT_TeamUpLocal, players: Array(4).fill(person) },
  { name: '1 against 1 computer', gameType: GameTypes.GT_Computer, players: [person, computer] },
  {
    name: '1 against 3 computers',
    gameType: GameTypes.GT_Computer,
    players: [person, computer, computer, computer],
  },
  { name: '4 computers', gameType: GameTypes.GT_Computer, players: Array(4).fill(computer) },
  { name: 'power: 2 people', gameType: GameTypes.GT_PropsLocal, players: [person, person] },
  { name: 'power: 4 people', gameType: GameTypes.GT_PropsLocal, players: Array(4).fill(person) },
  { name: 'power: 5 people', gameType: GameTypes.GT_FivePropsLocal, players: Array(5).fill(person) },
  { name: 'power: 6 people', gameType: GameTypes.GT_SixPropsLocal, players: Array(6).fill(person) },
  {
    name: 'power: 2 people, 1 computer',
    gameType: GameTypes.GT_PropsLocal,
    players: [person, computer, person],
  },
  { name: 'power: 2 against 2', gameType: GameTypes.GT_TeamPropsLocal, players: Array(4).fill(person) },
  { name: 'power: 1 against 1 computer', gameType: GameTypes.GT_PropsComputer, players: [person, computer] },
  {
    name: 'power: 1 against 3 computers',
    gameType: GameTypes.GT_PropsComputer,
    players: [person, computer, computer, computer],
  },
];

export const KINDS = kinds.length;

export interface Setup {
  kind: string;
  /** Of all computer players. */
  level: number;
  match: LocalGameSetup;
}

/** The set-up of a game by its number: all kinds in turn, then with the next level and colour. */
export function setupOf(game: number): Setup {
  const { name, gameType, players } = kinds[game % kinds.length] as Kind;
  const round = Math.floor(game / kinds.length);
  const playerNum = players.length;
  const level = (round % 3) + 1;
  return {
    kind: name,
    level,
    match: {
      gameType,
      playerNum,
      color: round % Math.max(4, playerNum),
      names: players.map((_, index) => `Player${index + 1}`),
      playerTypes: players,
      robotLevel: Array(Math.max(4, playerNum)).fill(level),
    },
  };
}
