import { PLAYER_TYPE } from '@/core/const/ConstDefine';
import { LoginType } from '@/core/const/PublicEnum';
import { DataModelManager } from '@/core/model/DataModelManager';
import { host } from '@/core/util/host';
import { Version } from '@/core/util/Version';
import { clock, random } from '@/engine';
import { localScene } from './localScene';
import { ReportType } from './SnsType';
import { keepReport } from './waiting';

/** Who played, by login; a computer player is 1. */
const PlayerKind = {
  [LoginType.GuestLogin]: 2,
  [LoginType.FBLogin]: 3,
  [LoginType.GoogleLogin]: 3,
  [LoginType.OfflineLogin]: 4,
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

const match = () => DataModelManager.getModel('GameInfoModel');

function secondsPlayed(): number {
  const { gameStartTime } = match();
  return gameStartTime > 0 ? Math.floor((clock.now() - gameStartTime) / 1000) : 0;
}

export function SetAbTestType(value: number): void {
  abTestValue = value;
}

/** The game's own statistics. They wait on the device for a connection. */
export const SNSReport = {
  notifyReport(
    reportType: number,
    type: number,
    clickModel = 0,
    playingType = 0,
    playerNum = 0,
    coins = 0,
    abTestType = abTestValue,
  ): void {
    keepReport(reportType, { type, clickModel, playingType, playerNum, coins, abTestType });
  },

  /** How a match ended for a player: a value of `OverTypeByPlayerExit`, and his seat. */
  reportPlayerExit(overType: number, seat?: SeatRecord): void {
    const game = match();
    const isLocal = seat && !game.isOnlineGame();
    keepReport(ReportType.PlayerExitSnsType, {
      sceneId: isLocal ? localScene(game.gameType, game.playerNum) : game.sceneId,
      overType,
      gameAllTime: seat ? secondsPlayed() : 0,
      enterType: game.enterType,
      castCount: seat?.CastCount ?? 0,
      takeoffCount: seat?.takeOffCount ?? 0,
      moveCount: seat?.moveCount ?? 0,
      beKickedCount: seat?.BeKickedCount ?? 0,
      kickCount: seat?.KickCount ?? 0,
      abTestType: abTestValue,
      gameVer: Version.Current.VersionName,
    });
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
    keepReport(ReportType.LocalGameSnsType, [
      kind,
      round,
      playerType === PLAYER_TYPE.PT_ROBOT ? 1 : (PlayerKind[userLoginType as LoginType] ?? 3),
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
      localScene(gameType, playerNum),
      seat.getPickItemCount(),
      seat.takeOffCount,
      seat.moveCount,
      tokensOut,
      tokensHome,
      gameSubType,
    ]);
  },

  /** Measures the connection of an online match while it is played. */
  reportNetworkAverageSpeed(_start: boolean): void {},

  /** A random text of the first `radix` digits. */
  uuid(length: number, radix: number): string {
    return Array.from({ length }, () => DIGITS[Math.floor(radix * random())]).join('');
  },
};

host.notifyReport = (type, subtype) => SNSReport.notifyReport(type, subtype);
