import { beforeAll, beforeEach, expect, test } from 'vitest';
import { GameTypes } from '@/core/const/PublicEnum';
import { memoryStore, setStorage, storage } from '@/engine';
import type { SavedGame } from '@/match/save/records';
import { interruptedGame, type ListedGame, savedComputerGame, savedGames } from '@/match/save/savedGames';
import { startGame } from '../harness';

beforeAll(startGame, 60_000);
beforeEach(() => setStorage(memoryStore()));

const LIST = 'LoadSavedGamesObjects';

/** As much of a saved game as its list looks at. */
function saved(savedName: string, gameInfo: object = {}): SavedGame {
  const player = {
    PlayerStatus: 1,
    PlaneNum: 4,
    PlaneStatus: [0, 0, 0, 0],
    PlanePosIndex: [0, 0, 0, 0],
    rank: -1,
  };
  return {
    savedName,
    gameInfo: {
      gameType: GameTypes.GT_Local,
      playerNum: 2,
      color: 2,
      names: ['Priya', 'Lucas'],
      CurSeat: 2,
      ...gameInfo,
    },
    playersInfo: [player, player],
  } as unknown as SavedGame;
}
const names = () => savedGames.list().map(({ game }) => game.savedName);

test('the latest ten games are kept, the newest first', () => {
  for (let i = 1; i <= 11; i++) savedGames.add(saved(`game ${i}`));
  expect(names()).toEqual([11, 10, 9, 8, 7, 6, 5, 4, 3, 2].map((i) => `game ${i}`));
  const [, second] = savedGames.list();
  savedGames.remove(second as ListedGame);
  expect(names().slice(0, 2)).toEqual(['game 11', 'game 9']);
});

test('matches that were cut off go before those that were saved, and the latest is always there', () => {
  const cutOff = (name: string) => {
    interruptedGame.keep(saved(name));
    interruptedGame.rescue();
  };
  cutOff('cut off 1');
  for (let i = 1; i <= 9; i++) savedGames.add(saved(`game ${i}`));
  cutOff('cut off 2');
  cutOff('cut off 3');
  expect(names()).toEqual(['cut off 3', 'cut off 2', ...[9, 8, 7, 6, 5, 4, 3, 2, 1].map((i) => `game ${i}`)]);
  savedGames.add(saved('game 10'));
  cutOff('cut off 4');
  expect(names()).toEqual(['cut off 4', ...[10, 9, 8, 7, 6, 5, 4, 3, 2, 1].map((i) => `game ${i}`)]);
});

test('the game that is deleted is the one that was touched, though another tab has loaded one meanwhile', () => {
  for (const name of ['oldest', 'middle', 'newest']) savedGames.add(saved(name));
  const [newest, middle] = savedGames.list() as [ListedGame, ListedGame];
  savedGames.remove(newest);
  savedGames.remove(newest); // the other tab has shown it, too
  savedGames.remove(middle);
  expect(names()).toEqual(['oldest']);
});

const computerGame = (gameRound: number, startTime?: number) =>
  saved('', { gameType: GameTypes.GT_Computer, gameRound, startTime });

test.each([
  ['the same one, which has come further', computerGame(37), computerGame(0), 37],
  ['the same one, taken up later', computerGame(37, 2000), computerGame(40, 1000), 37],
  ['the same one, which went on in the first tab', computerGame(0, 1000), computerGame(5, 1000), 5],
  ['a later one', computerGame(3, 2000), computerGame(20, 1000), 3],
  ['an earlier one', computerGame(20, 1000), computerGame(3, 2000), 3],
  ['one that an earlier release has stored', computerGame(20), computerGame(3, 2000), 3],
])('a match that was cut off meets %s: the latest stays', (_case, stored, cutOff, round) => {
  savedComputerGame.write(stored);
  interruptedGame.keep(cutOff);
  interruptedGame.rescue();
  expect(savedComputerGame.read()?.gameInfo.gameRound).toBe(round);
  expect(storage.keys().filter((key) => key.startsWith('InterruptedGame'))).toEqual([]);
});

test('two tabs in the background keep a match each', () => {
  const text = JSON.stringify({ GameSaveData: saved('of the other tab') });
  storage.setItem('InterruptedGame17', text);
  interruptedGame.keep(saved('of this tab'));
  interruptedGame.drop();
  interruptedGame.rescue();
  expect(names()).toEqual(['of the other tab']);
});

test.each(['{"no": "list"}', '[damaged', '""'])(
  'a list that reads %s takes the next game all the same',
  (text) => {
    storage.setItem(LIST, text);
    expect(savedGames.list()).toEqual([]);
    expect(savedGames.add(saved('new'))).toBe(true);
    expect(names()).toEqual(['new']);
  },
);

test('what cannot be played is not listed, and the others keep their places', () => {
  savedGames.add(saved('whole'));
  savedGames.add(saved('of another kind', { gameType: GameTypes.GT_Online }));
  savedGames.add(saved('too many players', { playerNum: 7 }));
  savedGames.add(
    saved('teams of one, as a newer release may have them', { gameType: GameTypes.GT_TeamUpLocal }),
  );
  savedGames.add(saved('a colour that is none', { color: 'gold' }));
  savedGames.add(saved('nobody on turn', { CurSeat: undefined }));
  savedGames.add(saved('a seat without a player', { CurSeat: 1, playerNum: 2 }));
  savedGames.add(saved('names that are none', { names: [{}, null] }));
  savedGames.add(saved('players of no kind', { playerTypes: null }));
  savedGames.add(saved(''));
  storage.setItem(LIST, JSON.stringify([...JSON.parse(storage.getItem(LIST) ?? ''), 'damaged', null]));
  const game = saved('whole');
  expect(savedGames.list()).toEqual([{ text: JSON.stringify({ GameSaveData: game }), game }]);
});

test('a match that a newer release was playing waits for that', () => {
  const text = JSON.stringify({ GameSaveData: saved('', { gameType: 99 }) });
  storage.setItem('InterruptedGame', text);
  interruptedGame.rescue();
  expect(storage.getItem('InterruptedGame')).toBe(text);
});

test('a full store says so', () => {
  const store = memoryStore();
  setStorage({
    ...store,
    setItem: () => {
      throw new Error('full');
    },
  });
  expect(savedGames.add(saved('lost'))).toBe(false);
  expect(savedComputerGame.write(saved('lost'))).toBe(false);
  expect([savedGames.list(), savedComputerGame.read()]).toEqual([[], undefined]);
});
