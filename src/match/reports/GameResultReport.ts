import { ConstDefine } from '@/core/const/ConstDefine';
import { DataModelManager } from '@/core/model/DataModelManager';
import { LocalManager } from '@/core/storage/LocalManager';
import { clock } from '@/engine';
import { NetworkManager } from '@/hall/NetworkManager';
import { MirvoFacade } from '@/mirvo/MirvoFacade';

/** How a computer game went for the player; sent as it stands. */
interface Score {
  /** 1 won, 0 lost. */
  Result: number;
  Type: number;
  PlayerNum: number;
  Rank: number;
  KickNum: number;
  BeKickNum: number;
  UseItemNum: number;
  FinishNum: number;
  /** When it ended. What is sent again counts once by it. */
  Reserve0: number;
}

/** What a seat tells of its game, at the table or saved. */
interface SeatResult {
  rank: number;
  KickCount?: number;
  BeKickedCount?: number;
  arrivedCount?: number;
  useDoubleCast?: number;
  useControlCast?: number;
  useAvoidKick?: number;
}

const KEY = 'computerScore';
/** The servers take so many at once. */
const MOST_SENT = 32;

const session = () => DataModelManager.getModel('SessionModel');
const match = () => DataModelManager.getModel('GameInfoModel');

const noScore: Score = {
  Result: 0,
  Type: 0,
  PlayerNum: 0,
  Rank: 0,
  KickNum: 0,
  BeKickNum: 0,
  UseItemNum: 0,
  FinishNum: 0,
  Reserve0: 0,
};

/** Another release may have left more in a result than this one can send, or less. */
function scoreIn(stored: Partial<Score>): Score {
  const members = Object.keys(noScore).map((name) => [name, Number(stored[name as keyof Score]) || 0]);
  return { ...noScore, ...Object.fromEntries(members) };
}

function readWaiting(): Score[] {
  const stored = LocalManager.getJson<(Partial<Score> | null)[]>(KEY);
  if (!Array.isArray(stored)) return [];
  return stored.flatMap((score) => (typeof score?.Result === 'number' ? scoreIn(score) : []));
}

function keep(scores: Score[]): void {
  if (scores.length > 0) LocalManager.setString(KEY, JSON.stringify(scores));
  else LocalManager.removeString(KEY);
}

/** Until then an answer may still come, in ms. */
const PATIENCE = 12_000;
let sentAt = Number.NEGATIVE_INFINITY;

/** Sends what waits, the oldest first. What is not answered goes on waiting. */
function sendWaiting(): void {
  const scores = readWaiting().slice(0, MOST_SENT);
  if (scores.length === 0 || clock.elapsed() - sentAt < PATIENCE) return;
  sentAt = clock.elapsed();
  MirvoFacade.getHallManager().reqReportGameScoreMsgPara(scores, (_result, answer) => {
    if (answer?.Result.tvalue !== 0) return;
    sentAt = Number.NEGATIVE_INFINITY;
    keep(readWaiting().slice(scores.length));
    sendWaiting();
  });
}

/** The results of computer games, counted by the servers. They count no game of a player who is not logged in. */
export const GameResultReport = {
  /** Reports the game that has ended, or else the saved one. */
  reportResult(won: boolean): void {
    if (session().isOffline) return;
    const game = match().isFinishGame ? runningGame() : savedGame();
    if (!game?.seat) {
      MirvoFacade.getLogger().info(game ? 'playerInfo is null' : 'playerData is null');
      return;
    }
    const { seat, playerNum } = game;
    // Who has no place yet is the last.
    if (seat.rank === -1) seat.rank = playerNum - 1;
    const { useDoubleCast = 0, useControlCast = 0, useAvoidKick = 0 } = seat;
    const score: Score = {
      Result: Number(won),
      Type: 0,
      PlayerNum: playerNum,
      Rank: seat.rank,
      KickNum: seat.KickCount ?? 0,
      BeKickNum: seat.BeKickedCount ?? 0,
      UseItemNum: useDoubleCast + useControlCast + useAvoidKick,
      FinishNum: seat.arrivedCount ?? 0,
      Reserve0: Math.floor(clock.now() / 1000),
    };
    keep([...readWaiting(), score]);
    if (session().isOnline) sendWaiting();
  },

  /** Sends the results that wait; calls back when there are none. */
  reportByOfflineToOnline(nothingWaits?: () => void): void {
    const { isOffline, isLoggedIn } = session();
    if (isOffline && !isLoggedIn && !NetworkManager.isNetworkValid()) return;
    if (readWaiting().length > 0) sendWaiting();
    else nothingWaits?.();
  },
};

function runningGame(): { seat?: SeatResult; playerNum: number } {
  const [seat] = DataModelManager.getModel('PlayerInfoModel').playerInfoItemList;
  return { seat: seat ?? undefined, playerNum: match().playerNum };
}

/** The game against the computer that the player has left. */
function savedGame(): { seat?: SeatResult; playerNum: number } | undefined {
  const key = ConstDefine.LocalSavedData.GameComputerSaveData;
  const saved = LocalManager.getJson<{
    GameSaveData?: { playersInfo?: SeatResult[]; gameInfo?: { playerNum: number } };
  }>(key)?.GameSaveData;
  if (!saved?.gameInfo) return undefined;
  return { seat: saved.playersInfo?.[0], playerNum: saved.gameInfo.playerNum };
}
