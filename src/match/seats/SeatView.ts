import { ConstDefine } from '@/core/const/ConstDefine';
import { BoundComponent, type GameNode, Label, Sprite } from '@/engine';
import type { PlayerInfoItem } from '../state/PlayerInfoItem';

/** Names and lights in the colours of the seats, by colour index. */
const LIGHTS = [0x8df0a2, 0xffe98a, 0x8fd0ff, 0xff8f8f, 0xffc08a, 0xd3a6ff];

/** One player at his place of the board. The names of its nodes begin with an underscore. */
export abstract class SeatView extends BoundComponent {
  _PlayerName1!: GameNode;
  /** The light behind the seat on turn. */
  _BreatheNode!: GameNode;
  /** Who sits here; absent while nobody does. */
  playerInfo?: PlayerInfoItem;

  override onLoad(): void {
    this._BreatheNode.active = false;
  }

  /** Shows a player. */
  init(player: PlayerInfoItem): void {
    this.playerInfo = player;
  }

  /** Takes the colour that the seat has in this match, by its index. */
  updateView(colour: number): void {
    const name = this._PlayerName1.getComponent(Label);
    if (name) {
      name.color = LIGHTS[colour];
      name.ground = ConstDefine.PlayerColor[colour];
    }
    for (const light of this._BreatheNode.getComponentsInChildren(Sprite)) {
      light.tint = LIGHTS[colour] ?? light.tint;
    }
  }

  /** Marks the seat on turn, or ends that. */
  showTurn(isOnTurn: boolean): void {
    this._BreatheNode.active = isOnTurn;
  }
}
