import { PLAYER_TYPE } from '@/core/const/ConstDefine';
import { GameTypes, Status } from '@/core/const/PublicEnum';
import { SNSReport } from '@/login/reports/SNSReport';
import {
  LocalSubTypes as Ended,
  GAME_SUB_TYPE,
  LocalGameOverType,
  LocalGameSubTypes,
  ReportType,
  LocalSaveSubTypes as Saved,
} from '@/login/reports/SnsType';
import type { PlayerInfoItem } from '../state/PlayerInfoItem';
import type { OfflineCtrl } from './OfflineCtrl';

// What the game's statistics hear of matches on this device.

/** One number, or one for each number of players. */
type Numbers = number | { readonly [players: number]: number };

/** How a mode is counted when a match has ended, and when it was saved. Some are not counted. */
const modes: { readonly [gameType: number]: { ended: Numbers; saved?: Numbers } } = {
  [GameTypes.GT_Local]: {
    ended: { 2: Ended.LST_Classic_Two, 3: Ended.LST_Classic_Three, 4: Ended.LST_Classic_Four },
    saved: { 2: Saved.LSST_Classic_Two, 3: Saved.LSST_Classic_Three, 4: Saved.LSST_Classic_Four },
  },
  [GameTypes.GT_PropsLocal]: {
    ended: { 2: Ended.LST_Powerup_Two, 3: Ended.LST_Powerup_Three, 4: Ended.LST_Powerup_Four },
    saved: { 2: Saved.LSST_Powerup_Two, 3: Saved.LSST_Powerup_Three, 4: Saved.LSST_Powerup_Four },
  },
  [GameTypes.GT_TeamUpLocal]: { ended: Ended.LST_Teamup, saved: Saved.LSST_Teamup },
  [GameTypes.GT_TeamPropsLocal]: { ended: Ended.LST_TeamupProps },
  [GameTypes.GT_FiveLocal]: { ended: Ended.LST_Classic_Five, saved: Saved.LSST_Classic_Five },
  [GameTypes.GT_SixLocal]: { ended: Ended.LST_Classic_Six, saved: Saved.LSST_Classic_Six },
  [GameTypes.GT_FivePropsLocal]: { ended: Ended.LST_Powerup_Five, saved: Saved.LSST_Powerup_Five },
  [GameTypes.GT_SixPropsLocal]: { ended: Ended.LST_Powerup_Six, saved: Saved.LSST_Powerup_Six },
};

/** Power games; those of five and six count as classic ones. */
const powerGames: readonly number[] = [
  GameTypes.GT_PropsLocal,
  GameTypes.GT_TeamPropsLocal,
  GameTypes.GT_PropsComputer,
];

function tellMode({ gameModel }: OfflineCtrl, type: number, end: 'ended' | 'saved'): void {
  const numbers = modes[gameModel.gameType]?.[end];
  const subtype = typeof numbers === 'object' ? numbers[gameModel.playerNum] : numbers;
  if (subtype) SNSReport.notifyReport(type, subtype);
}

/** Tells how each seat stands. `playerType` says as whose all of them are counted. */
function tellSeats(
  { gameModel, playerModel, checkerBoard }: OfflineCtrl,
  overType: number,
  playerType: number,
  homeOf: (player: PlayerInfoItem) => number,
): void {
  const { CST_Local, CST_LocalPowerup } = LocalGameSubTypes;
  const kind = powerGames.includes(gameModel.gameType) ? CST_LocalPowerup : CST_Local;
  const { GST_NORMAL, GST_TEAMUP } = GAME_SUB_TYPE;
  const team = gameModel.isLocalTeamUp() ? GST_TEAMUP : GST_NORMAL;
  const round = SNSReport.uuid(20, 10);
  for (const player of playerModel.players()) {
    const out = checkerBoard.CurStatusCount(Status.Active, player.seatId);
    SNSReport.localGameReport(round, kind, player, overType, playerType, out, homeOf(player), team);
  }
}

/** A match has ended, or was left; `overType` is a value of `LocalGameOverType`. */
export function reportLocalGame(ctrl: OfflineCtrl, overType: number): void {
  tellMode(ctrl, ReportType.LocalSnsType, 'ended');
  tellSeats(ctrl, overType, PLAYER_TYPE.PT_NORMAL, ({ seatId }) =>
    ctrl.checkerBoard.CurStatusCount(Status.Arrived, seatId),
  );
}

/** The player has saved a match. */
export function reportSave(ctrl: OfflineCtrl): void {
  tellSeats(ctrl, LocalGameOverType.LGOT_Save, PLAYER_TYPE.PT_ROBOT, ({ arrivedCount }) => arrivedCount);
  tellMode(ctrl, ReportType.LocalSaveSnsType, 'saved');
}
