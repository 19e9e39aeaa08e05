/*
 * Adds the statistics of matches to the report object of the login code and exports that same
 * object under its old name. Two methods describe a seat at its end, one for leaving a match and
 * one for a local game; both build their values at once from the match model and the seat, then
 * hand them to `sendOrKeep` with a callback that does the sending. The third runs a timer that
 * measures the connection. The values go out by position, so their order in the code is part of
 * what is sent.
 */
import type { TimerId } from '@/base/clock';
import { PLAYER_TYPE } from '@/core/const/ConstDefine';
import { reportOf } from '@/core/const/gameModes';
import { LoginType } from '@/core/const/PublicEnum';
import { DataModelManager } from '@/core/model/DataModelManager';
import { clock } from '@/engine';
import { abTestValue, SNSReport as reports, tell, version } from '@/login/reports/SNSReport';
import { PlayerType, ReportType } from '@/login/reports/SnsType';
import { sendOrKeep } from '@/login/reports/waiting';
import { MirvoFacade } from '@/mirvo/MirvoFacade';

/** Who played, by login. */
const playerKinds = {
  [LoginType.GuestLogin]: PlayerType.PT_GuestLogin,
  [LoginType.FBLogin]: PlayerType.PT_FBLogin,
  [LoginType.GoogleLogin]: PlayerType.PT_FBLogin,
  [LoginType.OfflineLogin]: PlayerType.PT_OfflineLogin,
};

/** What one seat did in a match. */
interface SeatRecord {
  rank: number;
  isWin: number;
  CastCount: number;
  takeOffCount: number;
  moveCount: number;
  KickCount: number;
  BeKickedCount: number;
  pickKuckyNum: number;
  pickDoubleCast: number;
  pickControlCast: number;
  pickAvoidKick: number;
  useDoubleCast: number;
  useControlCast: number;
  useAvoidKick: number;
  /**
   * `localGameReport` calls these two methods, so a seat that was merely parsed from JSON does not
   * serve: it has the counts but no methods.
   */
  getUseItemCount(): number;
  getPickItemCount(): number;
}

/** Measures of the connection, in ms. */
const SPEED_INTERVAL = 180_000;
/**
 * One timer for the whole module, so a single measurement runs at a time; undefined while none
 * does.
 */
let speedTimer: TimerId | undefined;

const match = () => DataModelManager.getModel('GameInfoModel');

function secondsPlayed(): number {
  const { gameStartTime } = match();
  // A start time of 0 gives 0 instead of the clock's whole value. Parts of a second are dropped:
  // 62,500 ms give 62.
  return gameStartTime > 0 ? Math.floor((clock.now() - gameStartTime) / 1000) : 0;
}

/** The same statistics, with those of matches. */
export const SNSReport = Object.assign(reports, {
  /** How a match ended for a player: a value of `OverTypeByPlayerExit`, and his seat. */
  reportPlayerExit(overType: number, seat?: SeatRecord): void {
    const game = match();
    // Without a seat this is undefined, so the scene comes from the match model even in a local
    // game, and the time and the counts below are sent as 0.
    const isLocal = seat && !game.isOnlineGame();
    const report = {
      sceneId: isLocal ? reportOf('scene', game.gameType, game.playerNum) : game.sceneId,
      overType,
      gameAllTime: seat ? secondsPlayed() : 0,
      enterType: game.enterType,
      castCount: seat?.CastCount ?? 0,
      takeoffCount: seat?.takeOffCount ?? 0,
      moveCount: seat?.moveCount ?? 0,
      beKickedCount: seat?.BeKickedCount ?? 0,
      kickCount: seat?.KickCount ?? 0,
      abTestType: abTestValue,
      gameVer: version(),
    };
    // `sceneId` is taken out to go first, and the rest follows in the order in which `report`
    // lists its members: moving or inserting one shifts the values after it. The callback reads
    // the match only through its argument, so a later match cannot alter what it sends.
    sendOrKeep(ReportType.PlayerExitSnsType, report, ({ sceneId, ...values }) =>
      tell(ReportType.PlayerExitSnsType, sceneId, ...Object.values(values)),
    );
  },

  /** One seat of a local game that has ended or is left. `tokensOut` are on their way, `tokensHome` have arrived. */
  localGameReport(
    round: string,
    kind: number,
    seat: SeatRecord,
    overType: number,
    playerType: number,
    tokensOut: number,
    tokensHome: number,
    gameSubType = 1,
  ): void {
    // Read before the list is built, so the report holds the state of the match at the time of
    // this call. The list starts with `kind` and then `round`, the reverse of the parameters. A
    // robot is reported as `PT_AI` whatever the login; a login that `playerKinds` does not list
    // counts as `PT_FBLogin`.
    const { userLoginType, playerNum, playState, gameType } = match();
    const flow = [
      kind,
      round,
      playerType === PLAYER_TYPE.PT_ROBOT
        ? PlayerType.PT_AI
        : (playerKinds[userLoginType as LoginType] ?? PlayerType.PT_FBLogin),
      Math.floor(clock.now() / 1000),
      secondsPlayed(),
      playerNum,
      seat.CastCount,
      seat.KickCount,
      seat.getUseItemCount(),
      seat.rank,
      overType,
      playState,
      seat.BeKickedCount,
      seat.pickKuckyNum,
      seat.pickDoubleCast,
      seat.pickControlCast,
      seat.pickAvoidKick,
      seat.isWin,
      seat.useDoubleCast,
      seat.useControlCast,
      seat.useAvoidKick,
      reportOf('scene', gameType, playerNum),
      seat.getPickItemCount(),
      seat.takeOffCount,
      seat.moveCount,
      tokensOut,
      tokensHome,
      gameSubType,
    ] as const;
    sendOrKeep(ReportType.LocalGameSnsType, flow, (kept) =>
      MirvoFacade.getHallManager().reqReportNewRoundFlow(kept),
    );
  },

  /** Measures the connection of an online match while it is played. */
  reportNetworkAverageSpeed(start: boolean): void {
    // Looks the match up at each run, so every report carries the scene and the count of
    // disconnections of that moment.
    const report = (when: number) => {
      const { sceneId, networkOffCount } = match();
      const delay = MirvoFacade.getCore().getAverageSpeed();
      tell(ReportType.NetworkAverageSpeed, sceneId, delay, when, networkOffCount, version(), 0);
    };
    // Stopping sends a last report at once, with 2, while the timer's reports carry 1. Starting
    // sends nothing until the first interval is over: a match stopped after 400 s reports at 180
    // s, at 360 s and at the stop.
    if (!start) report(2);
    // Clearing comes before a new start as well, or a second start would leave the earlier timer
    // running with nothing to stop it by.
    clock.clearInterval(speedTimer);
    speedTimer = start ? clock.setInterval(() => report(1), SPEED_INTERVAL) : undefined;
  },
});
