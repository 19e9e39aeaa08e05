import { setText } from '@/core/ui/setText';
import { getSliptText } from '@/core/util/names';
import type { PlayerInfoItem } from '../state/PlayerInfoItem';
import { SeatView } from './SeatView';

/** Letters of a name that fit beside a base. */
const NAME_LENGTH = 8;

/** A player at a board for five or six: his name at his base. */
export class FivePlayer extends SeatView {
  override init(player: PlayerInfoItem): void {
    super.init(player);
    setText(this._PlayerName1, getSliptText(player.nickName, NAME_LENGTH));
  }
}
