import { PlayerStates } from '@/core/const/PublicEnum';
import type { PlayerInfoItem } from '../state/PlayerInfoItem';
import type { OfflineCtrl } from './OfflineCtrl';

/** Ends the order of places of a local match: those still playing, then those removed, the latest first. */
export function placeTheRest(ctrl: OfflineCtrl): void {
  const { winID, leaveID } = ctrl.playerModel;
  for (const player of placeUnplaced(ctrl)) winID.push(player.seatId);
  for (const seat of [...leaveID].reverse()) if (!winID.includes(seat)) winID.push(seat);
}

/** Ends the order of places of a match against the computer. */
export function placeTheOthers(ctrl: OfflineCtrl): void {
  for (const player of placeUnplaced(ctrl)) ctrl.playerModel.loseID.push(player.seatId);
}

/** Gives the next places to whoever has none, in set-up order. */
function placeUnplaced(ctrl: OfflineCtrl): PlayerInfoItem[] {
  const unplaced = ctrl.playerModel
    .players()
    .filter((player) => player.rank === -1 && player.playerState !== PlayerStates.PS_Leave);
  for (const player of unplaced) {
    player.rank = ++ctrl.finishGameNum;
    player.isWin = 2;
  }
  return unplaced;
}
