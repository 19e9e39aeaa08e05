import { PLAYER_TYPE } from '@/core/const/ConstDefine';
import { reportOf } from '@/core/const/gameModes';
import { Status } from '@/core/const/PublicEnum';
import { GAME_SUB_TYPE, LocalGameOverType, LocalGameSubTypes, ReportType } from '@/login/reports/SnsType';
import { SNSReport } from '../reports/SNSReport';
import type { PlayerInfoItem } from '../state/PlayerInfoItem';
import type { OfflineCtrl } from './OfflineCtrl';

// What the game's statistics hear of matches on this device.

function tellMode({ gameModel }: OfflineCtrl, type: number, end: 'ended' | 'saved'): void {
  const subtype = reportOf(end, gameModel.gameType, gameModel.playerNum);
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
  // Power games of five and six count as classic ones.
  const { items, board } = gameModel.mode;
  const kind = items && board === 'classic' ? CST_LocalPowerup : CST_Local;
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
