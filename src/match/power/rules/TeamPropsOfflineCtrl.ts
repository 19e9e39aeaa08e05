import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { isSeatHome } from '../../board/arrivals';
import { withPartners } from '../../team/withPartners';
import { PropsOfflineCtrl } from './PropsOfflineCtrl';
import type { SavedPowerGame } from './savedItems';

/** A power game of two against two: whose tokens are home goes on for his partner with all his items. */
export class TeamPropsOfflineCtrl extends withPartners(PropsOfflineCtrl) {
  /** Whoever is home plays on for his partner. */
  protected override isSeatFinished(): boolean {
    return false;
  }

  /** A seat whose tokens are home has shielded its partner's, who may have shielded them himself since. */
  protected override dropOldShield(seat: number): void {
    const { playerModel, checkerBoard } = this;
    const player = playerModel.getPlayer(seat);
    if (!player?.AvoidKickSwitch || player.PlayerRound === playerModel.GameRound) return;
    player.AvoidKickSwitch = false;
    const partner = isSeatHome(checkerBoard, seat) ? playerModel.getTeamPlayer(seat) : undefined;
    if (partner?.AvoidKickSwitch) return;
    MessageCenter.sendMessage(MessageIDS.MsgID_ShowAvoidKickProps, [partner?.seatId ?? seat, 0]);
  }

  protected override initPropsGamePanel(saved: SavedPowerGame): void {
    super.initPropsGamePanel(saved);
    for (const { seatId, AvoidKickSwitch } of this.playerModel.players()) {
      const partner = this.playerModel.getTeamPlayer(seatId);
      if (AvoidKickSwitch && partner && isSeatHome(this.checkerBoard, seatId))
        this.showShields(partner.seatId);
    }
  }
}
