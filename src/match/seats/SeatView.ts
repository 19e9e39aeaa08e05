import { ConstDefine, PLAYER_TYPE } from '@/core/const/ConstDefine';
import { setFrame } from '@/core/ui/setFrame';
import { HeadAtlasModel } from '@/core/widgets/HeadAtlasModel';
import { BoundComponent, type GameNode, Label, Sprite } from '@/engine';
import type { PlayerInfoItem } from '../state/PlayerInfoItem';

/** Names and lights in the colours of the seats, by colour index. */
const LIGHTS = [0xa2f5cf, 0xfff2a3, 0xa3d8ff, 0xff8d9c, 0xffc08f, 0xdcbcff];

/** One player at his place of the board. The names of its nodes begin with an underscore. */
export abstract class SeatView extends BoundComponent {
  _PlayerName1!: GameNode;
  /** The portrait, and the frame around it in the colour of the seat. */
  _headimg!: GameNode;
  _PlayerColor!: GameNode;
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
    const portrait = this._headimg.part(Sprite);
    if (player.playerType === PLAYER_TYPE.PT_ROBOT) portrait.frame = 'match/img_avatar_robert';
    else HeadAtlasModel.setPlayerHead(portrait, player.headUrl, player.playerUin);
  }

  /** Takes the colour that the seat has in this match, by its index. */
  updateView(colour: number): void {
    setFrame(this._PlayerColor, `match/img_avatar96x96_${ConstDefine.PlayerColor[colour]}`);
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
