import { ConstDefine } from '@/core/const/ConstDefine';
import { LocalManager } from '@/core/storage/LocalManager';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { gameModes } from '../state/gameModes';
import type { SavedGame } from './records';

const LIST_KEY = ConstDefine.LoadSavedGamesObjects;
const COMPUTER_KEY = ConstDefine.LocalSavedData.GameComputerSaveData;

/** A save, and its place in the stored list. */
export interface ListedGame {
  index: number;
  game: SavedGame;
}

const wrap = (game: SavedGame) => JSON.stringify({ GameSaveData: game });

/** The game in a stored text; absent when a match could not go on from it. */
function unwrap(text: unknown, types: ReadonlySet<number>): SavedGame | undefined {
  try {
    const game = JSON.parse(String(text)).GameSaveData as SavedGame;
    const { gameType, playerNum, names } = game.gameInfo;
    const { PLAYER_TWO, PLAYER_SIX, PlayerChessMaxNum } = ConstDefine;
    const isWhole =
      types.has(gameType) &&
      playerNum >= PLAYER_TWO &&
      playerNum <= PLAYER_SIX &&
      names.length >= playerNum &&
      game.playersInfo.length === playerNum &&
      game.playersInfo.every(
        ({ PlaneStatus, PlanePosIndex }) =>
          PlaneStatus.length === PlayerChessMaxNum && PlanePosIndex.length === PlayerChessMaxNum,
      );
    return isWhole ? game : undefined;
  } catch {
    return undefined;
  }
}

/** The stored texts; a list that cannot be read is empty. */
function readTexts(): unknown[] {
  const list = LocalManager.getJson<unknown>(LIST_KEY);
  if (list !== null && !Array.isArray(list)) {
    MirvoFacade.getLogger().error(`saved games are no list but ${typeof list}`);
  }
  return Array.isArray(list) ? list : [];
}

const writeTexts = (texts: readonly unknown[]) => LocalManager.setString(LIST_KEY, JSON.stringify(texts));

/** The pass-and-play games that were left, the latest first. The games against the computer have one place of their own. */
export const savedGames = {
  /** Those that can be loaded and have a name. */
  list(): ListedGame[] {
    return readTexts().flatMap((text, index) => {
      const game = unwrap(text, gameModes.offline);
      return game?.savedName ? { index, game } : [];
    });
  },

  /** Puts a game first; the oldest ones go. False when it could not be stored. */
  add(game: SavedGame): boolean {
    return writeTexts([wrap(game), ...readTexts()].slice(0, ConstDefine.LoadSavedGamesIndexes));
  },

  /** Removes the game at a place of the stored list. */
  remove(index: number): void {
    writeTexts(readTexts().filter((_, other) => other !== index));
  },
};

/** The one game against the computer that was left. */
export const savedComputerGame = {
  read(): SavedGame | undefined {
    const text = LocalManager.getString(COMPUTER_KEY);
    return text === null ? undefined : unwrap(text, gameModes.computer);
  },

  /** False when it could not be stored. */
  write(game: SavedGame): boolean {
    return LocalManager.setString(COMPUTER_KEY, wrap(game));
  },

  remove(): void {
    LocalManager.removeString(COMPUTER_KEY);
  },
};
