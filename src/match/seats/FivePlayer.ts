import { setText } from '@/core/ui/setText';
import { getSliptText } from '@/core/util/names';
import type { GameNode } from '@/engine';
import type { PlayerInfoItem } from '../state/PlayerInfoItem';
import { SeatView } from './SeatView';

/** Letters of a name that fit beside a base. */
const NAME_LENGTH = 8;
/** Room at the sides of a name, both together. */
const MARGIN = 52;

/** A player at a board for five or six: his name at his base. */
export class FivePlayer extends SeatView {
  /** Lies under the name of the seat on turn. */
  _TurnMark!: GameNode;

  override init(player: PlayerInfoItem): void {
    super.init(player);
    setText(this._PlayerName1, getSliptText(player.nickName, NAME_LENGTH));
    this._TurnMark.width = this._PlayerName1.width + MARGIN;
  }

  override showTurn(isOnTurn: boolean): void {
    super.showTurn(isOnTurn);
    this._TurnMark.active = isOnTurn;
  }
}
