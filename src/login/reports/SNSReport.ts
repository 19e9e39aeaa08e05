import type { TimerId } from '@/base/clock';
import { PLAYER_TYPE } from '@/core/const/ConstDefine';
import { reportOf } from '@/core/const/gameModes';
import { LoginType } from '@/core/const/PublicEnum';
import { DataModelManager } from '@/core/model/DataModelManager';
import { host } from '@/core/util/host';
import { Version } from '@/core/util/Version';
import { clock, random } from '@/engine';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { PlayerType, ReportType } from './SnsType';
import { sendOrKeep } from './waiting';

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
  getUseItemCount(): number;
  getPickItemCount(): number;
}

const DIGITS = '0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz';

/** Tells some reports apart by A/B group; 1001 until a group is known. */
let abTestValue = 1001;

/** Measures of the connection, in ms. */
const SPEED_INTERVAL = 180_000;
let speedTimer: TimerId | undefined;

const version = () => Version.Current.VersionName;
const tell = (type: number, subtype: number, ...values: (string | number)[]) =>
  MirvoFacade.getCore().notifySNSReport(type, subtype, ...values);

const match = () => DataModelManager.getModel('GameInfoModel');

function secondsPlayed(): number {
  const { gameStartTime } = match();
  return gameStartTime > 0 ? Math.floor((clock.now() - gameStartTime) / 1000) : 0;
}

export function SetAbTestType(value: number): void {
  abTestValue = value;
}

/** The game's own statistics. They wait on the device while the servers cannot be reached. */
export const SNSReport = {
  notifyReport(
    reportType: number,
    type: number,
    clickModel: string | number = 0,
    playingType = 0,
    playerNum = 0,
    coins = 0,
    abTestType = abTestValue,
  ): void {
    const report = { type, clickModel, playingType, playerNum, coins, abTestType };
    sendOrKeep(reportType, report, (kept) => {
      const { clickModel, playingType, playerNum, coins, abTestType } = kept;
      tell(reportType, kept.type, clickModel, playingType, playerNum, version(), coins, abTestType);
    });
  },

  /** How a match ended for a player: a value of `OverTypeByPlayerExit`, and his seat. */
  reportPlayerExit(overType: number, seat?: SeatRecord): void {
    const game = match();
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
    const report = (when: number) => {
      const { sceneId, networkOffCount } = match();
      const delay = MirvoFacade.getCore().getAverageSpeed();
      tell(ReportType.NetworkAverageSpeed, sceneId, delay, when, networkOffCount, version(), 0);
    };
    if (!start) report(2);
    clock.clearInterval(speedTimer);
    speedTimer = start ? clock.setInterval(() => report(1), SPEED_INTERVAL) : undefined;
  },

  /** A random text of the first `radix` digits; without a length, a random id of the usual form. */
  uuid(length?: number, radix = DIGITS.length): string {
    const digit = (digits: number) => DIGITS[Math.floor(digits * random())] as string;
    if (length) return Array.from({ length }, () => digit(radix)).join('');
    const variant = () => DIGITS[8 + Math.floor(4 * random())] as string;
    return 'xxxxxxxx-xxxx-4xxx-yxxx-xxxxxxxxxxxx'.replace(/[xy]/g, (mark) =>
      mark === 'x' ? digit(16) : variant(),
    );
  },
};

host.notifyReport = (type, subtype) => SNSReport.notifyReport(type, subtype);
