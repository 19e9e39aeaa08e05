import { setText } from '@/core/ui/setText';
import { FormatCoins2 } from '@/core/util/amounts';
import { BoundComponent, type GameNode, registerComponent } from '@/engine';
import { proposedRoom } from './smallBoardEntry';

/** What a game costs that a tile starts at once. */
export class EnterConditionItem extends BoundComponent {
  _EntryGold!: GameNode;

  updateUI(gameType: number, playerNum: number): void {
    const room = proposedRoom(gameType, playerNum);
    if (room) setText(this._EntryGold, FormatCoins2(room.minbean));
  }
}
registerComponent('EnterConditionItem', EnterConditionItem);
