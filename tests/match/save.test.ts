import { beforeAll, beforeEach, expect, test } from 'vitest';
import { GameTypes } from '@/core/const/PublicEnum';
import { memoryStore, setStorage, storage } from '@/engine';
import type { SavedGame } from '@/match/save/records';
import { interruptedGame, savedComputerGame, savedGames } from '@/match/save/savedGames';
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
  savedGames.remove(1);
  expect(names().slice(0, 2)).toEqual(['game 11', 'game 9']);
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
  expect(savedGames.list()).toEqual([{ index: 9, game: saved('whole') }]);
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
