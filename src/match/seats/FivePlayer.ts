import { getSliptText } from '@/core/util/names';
import { Label } from '@/engine';
import type { PlayerInfoItem } from '../state/PlayerInfoItem';
import { SeatView } from './SeatView';

/** Letters of a name that fit beside a base. */
const NAME_LENGTH = 8;

/** A player at a board for five or six: his name at his base. */
export class FivePlayer extends SeatView {
  override init(player: PlayerInfoItem): void {
    super.init(player);
    const name = this._PlayerName1.getComponent(Label);
    if (name) name.text = getSliptText(player.nickName, NAME_LENGTH);
  }
}
