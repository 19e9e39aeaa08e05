import { ConstDefine } from '@/core/const/ConstDefine';
import { modeOf, type Way } from '@/core/const/gameModes';
import { PlayerStates } from '@/core/const/PublicEnum';
import { LocalManager } from '@/core/storage/LocalManager';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import type { SavedGame } from './records';

const LIST_KEY = ConstDefine.LoadSavedGamesObjects;
const COMPUTER_KEY = ConstDefine.LocalSavedData.GameComputerSaveData;

const INTERRUPTED_KEY = 'InterruptedGame';

/** A save, and its place in the stored list. */
export interface ListedGame {
  index: number;
  game: SavedGame;
}

const wrap = (game: SavedGame) => JSON.stringify({ GameSaveData: game });

/** The game in a stored text; absent when a match could not go on from it. */
function unwrap(text: unknown, way: Way): SavedGame | undefined {
  try {
    const game = JSON.parse(String(text)).GameSaveData as SavedGame;
    return modeOf(game.gameInfo.gameType).way === way && isWhole(game) ? game : undefined;
  } catch {
    return undefined;
  }
}

/**
 * Whether so many can play it here, which a newer release may have stored, there are players with names and tokens, and
 * one of them is on turn.
 */
function isWhole({ gameInfo, playersInfo }: SavedGame): boolean {
  const { gameType, playerNum, color, names, CurSeat } = gameInfo;
  const { playerTypes = [], robotLevel = [], teamCodes = [] } = gameInfo;
  const { PLAYER_TWO, PlayerChessMaxNum } = ConstDefine;
  const areTokens = (list: ArrayLike<number>) =>
    list.length === PlayerChessMaxNum && Array.from(list).every(Number.isInteger);
  const seats = playerNum === PLAYER_TWO ? [0, 2] : [...playersInfo.keys()];
  const onTurn = playersInfo[seats.indexOf(CurSeat)];
  return (
    modeOf(gameType).players.includes(playerNum) &&
    Number.isInteger(color) &&
    names.length >= playerNum &&
    names.every((name) => typeof name === 'string') &&
    [playerTypes, robotLevel, teamCodes].every(Array.isArray) &&
    playersInfo.length === playerNum &&
    playersInfo.every(
      ({ PlaneStatus, PlanePosIndex }) => areTokens(PlaneStatus) && areTokens(PlanePosIndex),
    ) &&
    onTurn !== undefined &&
    onTurn.PlayerStatus !== PlayerStates.PS_Leave
  );
}

/** The stored texts; a list that cannot be read is empty. */
function readTexts(): unknown[] {
  const list = LocalManager.getJson<unknown>(LIST_KEY);
  if (list !== null && !Array.isArray(list)) {
    MirvoFacade.getLogger().error(`saved games are no list but ${typeof list}`);
  }
  return Array.isArray(list) ? list : [];
}

const writeTexts = (texts: readonly unknown[]) => LocalManager.keepString(LIST_KEY, JSON.stringify(texts));

/** The pass-and-play games that were left, the latest first. The games against the computer have one place of their own. */
export const savedGames = {
  /** Those that can be loaded and have a name. */
  list(): ListedGame[] {
    return readTexts().flatMap((text, index) => {
      const game = unwrap(text, 'local');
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
    return text === null ? undefined : unwrap(text, 'computer');
  },

  /** False when it could not be stored. */
  write(game: SavedGame): boolean {
    return LocalManager.keepString(COMPUTER_KEY, wrap(game));
  },

  remove(): void {
    LocalManager.removeString(COMPUTER_KEY);
  },
};

/** The match that is played here while its page is in the background, which may end there without a word. */
export const interruptedGame = {
  keep(game: SavedGame): void {
    LocalManager.keepString(INTERRUPTED_KEY, wrap(game));
  },

  /** The match has gone on in its page. */
  drop(): void {
    LocalManager.removeString(INTERRUPTED_KEY);
  },

  /** At the start of the game: puts it where the games are that were left. */
  rescue(): void {
    const text = LocalManager.getString(INTERRUPTED_KEY);
    if (text === null) return;
    const local = unwrap(text, 'local');
    const computer = unwrap(text, 'computer');
    // A newer release may have left it, and go on with it.
    if (!local && !computer) return;
    // Its own room may be what the store needs to take it elsewhere.
    LocalManager.removeString(INTERRUPTED_KEY);
    const isKept = (!local || savedGames.add(local)) && (!computer || savedComputerGame.write(computer));
    if (!isKept) LocalManager.keepString(INTERRUPTED_KEY, text);
  },
};
