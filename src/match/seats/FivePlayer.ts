import { ConstDefine } from '@/core/const/ConstDefine';
import { setFrame } from '@/core/ui/setFrame';
import { labelMaxWidth } from '@/core/util/names';
import { type GameNode, Label } from '@/engine';
import type { PlayerInfoItem } from '../state/PlayerInfoItem';
import { SeatView } from './SeatView';

const NAME_WIDTH = 136;
/** Room at both sides of a name on its plate, together; and the least width of a plate. */
const MARGIN = 32;
const LEAST_WIDTH = 76;

/** A player at a board for five or six: his portrait and his name. */
export class FivePlayer extends SeatView {
  /** The ring around the portrait of the seat on turn. */
  _TurnMark!: GameNode;
  _NamePlate!: GameNode;

  override init(player: PlayerInfoItem): void {
    super.init(player);
    labelMaxWidth(this._PlayerName1.part(Label), player.nickName, NAME_WIDTH);
    this._NamePlate.width = Math.max(LEAST_WIDTH, this._PlayerName1.width + MARGIN);
  }

  override updateView(colour: number): void {
    super.updateView(colour);
    setFrame(this._NamePlate, `common/level_${ConstDefine.PlayerColor[colour]}`);
  }

  override showTurn(isOnTurn: boolean): void {
    super.showTurn(isOnTurn);
    this._TurnMark.active = isOnTurn;
  }
}
