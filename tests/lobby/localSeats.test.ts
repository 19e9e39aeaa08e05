import { expect, test } from 'vitest';
import { GameTypes } from '@/core/const/PublicEnum';
import {
  choosePlayers,
  chosenMode,
  type LocalSeats,
  restoreSeats,
  setupOf,
  switchComputer,
  turnColors,
} from '@/lobby/setup/localSeats';

const names = {
  player: (number: number) => `Player${number}`,
  computer: (number: number) => `Computer${number}`,
};
const seats = (players = 2, more: Partial<LocalSeats> = {}) =>
  ({ ...choosePlayers(restoreSeats({}, GameTypes.GT_Local), players), ...more }) as LocalSeats;

test.each([
  [2, false, false, GameTypes.GT_Local, GameTypes.GT_Local],
  [5, false, false, GameTypes.GT_FiveLocal, GameTypes.GT_Local],
  [6, false, true, GameTypes.GT_SixPropsLocal, GameTypes.GT_PropsLocal],
  [4, true, false, GameTypes.GT_TeamUpLocal, GameTypes.GT_TeamUpLocal],
  [4, true, true, GameTypes.GT_TeamPropsLocal, GameTypes.GT_TeamPropsLocal],
])('%d players, teams %s, items %s start a game of type %d, remembered as %d', (...row) => {
  const [players, team, power, type, remembered] = row;
  const chosen = choosePlayers({ ...seats(), power }, players, team);
  const setup = setupOf(chosen, names);
  expect([setup.gameType, chosenMode(chosen)]).toEqual([type, remembered]);
  expect(setup.playerTypes).toEqual(Array(players).fill(1));
  expect(setup.teamCodes).toEqual(team ? [1, 2, 1, 2] : undefined);
});

test('the second of two players sits opposite, under a name of his own', () => {
  expect(setupOf(seats(2), names).names).toEqual(['Player1', 'Player2']);
  const written = seats(2, { names: ['', 'Ann', 'Bob', '', '', ''] });
  expect(setupOf(written, names).names).toEqual(['Player1', 'Bob']);
  expect(setupOf(choosePlayers(written, 3), names).names).toEqual(['Player1', 'Ann', 'Bob']);
});

test('computers are counted in the order in which they came, and leave two people', () => {
  const two = switchComputer(switchComputer(seats(4), 3), 1);
  expect(setupOf(two, names)).toMatchObject({
    names: ['Player1', 'Computer2', 'Player3', 'Computer1'],
    playerTypes: [1, 2, 1, 2],
  });
  expect(switchComputer(two, 0)).toBe(two);
  const one = switchComputer(two, 3);
  expect(setupOf(one, names).names).toEqual(['Player1', 'Computer1', 'Player3', 'Player4']);
  expect(choosePlayers(one, 3).computers).toEqual([]);
});

test('colours go round on the board of the chosen number of players', () => {
  expect(turnColors(seats(5, { color: 0 })).color).toBe(4);
  expect(turnColors(seats(2, { color: 0 })).color).toBe(3);
  expect(choosePlayers(seats(6, { color: 5 }), 4).color).toBe(1);
  expect(choosePlayers(choosePlayers(seats(4, { color: 0 }), 4, true), 4).color).toBe(2);
});

test.each([
  ['a game of five', { playerNum: 5, color: 4 }, 1, { team: false, playerNum: 5, color: 4 }],
  ['a game in teams', { playerNum: 4, color: 2 }, 7, { team: true, playerNum: 4 }],
  ['a type that is not set up here', { playerNum: 3, color: 1 }, 20, { team: false, playerNum: 3 }],
  [
    'damaged values',
    { playerNum: 'x', color: 9, names: ['Ann', 7] } as never,
    Number.NaN,
    { team: false, playerNum: 2, color: 2, names: ['Ann', '', '', '', '', ''] },
  ],
])('after %s the window opens on a game that can be played', (_what, stored, mode, expected) => {
  expect(restoreSeats(stored, mode)).toMatchObject(expected);
});

test.each([
  [0, true],
  [GameTypes.GT_Local, false],
])('the first game is one in teams; mode %d, items %s', (mode, power) => {
  expect(restoreSeats(null, mode)).toMatchObject({ team: true, power, playerNum: 4, color: 2 });
});
