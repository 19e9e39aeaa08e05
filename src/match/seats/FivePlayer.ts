import { labelMaxWidth } from '@/core/util/names';
import { type GameNode, Label } from '@/engine';
import type { PlayerInfoItem } from '../state/PlayerInfoItem';
import { SeatView } from './SeatView';

const NAME_WIDTH = 144;

/** A player at a board for five or six: his portrait and his name. */
export class FivePlayer extends SeatView {
  /** The ring around the portrait of the seat on turn. */
  _TurnMark!: GameNode;

  override init(player: PlayerInfoItem): void {
    super.init(player);
    labelMaxWidth(this._PlayerName1.getComponent(Label) as Label, player.nickName, NAME_WIDTH);
  }

  override showTurn(isOnTurn: boolean): void {
    super.showTurn(isOnTurn);
    this._TurnMark.active = isOnTurn;
  }
}
