import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { setText } from '@/core/ui/setText';
import { FormatCoins2 } from '@/core/util/amounts';
import { BoundComponent, type GameNode, registerComponent } from '@/engine';
import { RoomManager } from '@/match/online/RoomManager';

/** What a game costs that a tile starts at once: the stake that suits the player's coins. */
export class EnterConditionItem extends BoundComponent {
  _EntryGold!: GameNode;

  updateUI(gameType: number, playerNum: number): void {
    const show = () => {
      const room = RoomManager.roomFor(gameType, playerNum);
      if (room) setText(this._EntryGold, FormatCoins2(room.minbean));
    };
    MessageCenter.addListen(this, show, MessageIDS.MsgID_UpdatePlayerCoin);
    MessageCenter.addListen(this, show, 'TablesInUse');
    show();
  }
}
registerComponent('EnterConditionItem', EnterConditionItem);
