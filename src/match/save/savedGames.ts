import { ConstDefine } from '@/core/const/ConstDefine';
import { modeOf, type Way } from '@/core/const/gameModes';
import { PlayerStates } from '@/core/const/PublicEnum';
import { LocalManager } from '@/core/storage/LocalManager';
import { clock, storage } from '@/engine';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import type { SavedGame } from './records';

const LIST_KEY = ConstDefine.LoadSavedGamesObjects;
const COMPUTER_KEY = ConstDefine.LocalSavedData.GameComputerSaveData;

/** How the places of interrupted matches begin. Several tabs may lie in the background: each has its own. */
const INTERRUPTED_KEY = 'InterruptedGame';
const OWN_KEY = `${INTERRUPTED_KEY}${clock.now()}`;

/** A save, and the text that it is stored as: its place may be another one by now. */
export interface ListedGame {
  text: unknown;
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

/**
 * Whether a match was played last: of two tabs the one in which it began, or was taken up again, later. Of the same
 * match it is the one that has come further.
 */
function isLatest({ gameInfo }: SavedGame, other: SavedGame | undefined): boolean {
  const ahead = (key: 'startTime' | 'gameRound') => (gameInfo[key] ?? 0) - (other?.gameInfo[key] ?? 0);
  return other === undefined || (ahead('startTime') || ahead('gameRound')) >= 0;
}

const writeTexts = (texts: readonly unknown[]) => LocalManager.keepString(LIST_KEY, JSON.stringify(texts));

/** The pass-and-play games that were left, the latest first. The games against the computer have one place of their own. */
export const savedGames = {
  /** Those that can be loaded and have a name. */
  list(): ListedGame[] {
    return readTexts().flatMap((text) => {
      const game = unwrap(text, 'local');
      return game?.savedName ? { text, game } : [];
    });
  },

  /**
   * Puts a game first. Of too many those go that nobody has saved himself, and then the oldest; for the latest of these
   * there is a place more. False when it could not be stored.
   */
  add(game: SavedGame): boolean {
    const texts = [wrap(game), ...readTexts()];
    const places = ConstDefine.LoadSavedGamesIndexes + (game.isCutOff ? 1 : 0);
    while (texts.length > places) {
      const cutOff = texts.findLastIndex((text) => unwrap(text, 'local')?.isCutOff);
      texts.splice(cutOff > 0 ? cutOff : -1, 1);
    }
    return writeTexts(texts);
  },

  /** Removes a game that was listed. */
  remove({ text }: ListedGame): void {
    const texts = readTexts();
    const place = texts.indexOf(text);
    writeTexts(texts.filter((_, other) => other !== place));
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
    LocalManager.keepString(OWN_KEY, wrap(game));
  },

  /** The match has gone on in its page. */
  drop(): void {
    LocalManager.removeString(OWN_KEY);
  },

  /** At the start of the game: puts it where the games are that were left. What was played after it stays there. */
  rescue(): void {
    for (const key of storage.keys()) if (key.startsWith(INTERRUPTED_KEY)) rescueFrom(key);
  },
};

function rescueFrom(key: string): void {
  const text = LocalManager.getString(key);
  if (text === null) return;
  const local = unwrap(text, 'local');
  const computer = unwrap(text, 'computer');
  // A newer release may have left it, and go on with it.
  if (!local && !computer) return;
  // Its own room may be what the store needs to take it elsewhere.
  LocalManager.removeString(key);
  const isKept = local
    ? savedGames.add({ ...local, isCutOff: true })
    : !computer || !isLatest(computer, savedComputerGame.read()) || savedComputerGame.write(computer);
  if (!isKept) LocalManager.keepString(key, text);
}
