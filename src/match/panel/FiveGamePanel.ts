import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { type Point, registerComponent, type Sprite } from '@/engine';
import { seatColour } from '../state/seatColour';
import { tableLayout } from '../state/tableLayout';
import { GamePanel } from './GamePanel';

const DIE_SCALE = 0.85;

/** Width of the dice box for one die, and what the second one adds at its right. */
export const BOX = 84;
const SECOND_DIE = 85;

/** The game panel of the boards for five and six: the die lies in the middle, turned to the seat on turn. */
export class FiveGamePanel extends GamePanel {
  middle: Point = { x: 0, y: 0 };
  /** The dice box, which takes the colour of the seat on turn. */
  box!: Sprite;

  override onLoad(): void {
    super.onLoad();
    this.box.node.position = this.middle;
    MessageCenter.addListen(this, this.widenBox, MessageIDS.MsgID_UpdatePlayerDiceSize);
  }

  private widenBox([, isWide]: readonly [seat: number, isWide: boolean]): void {
    const { node } = this.box;
    node.width = isWide ? BOX + SECOND_DIE : BOX;
    node.anchorX = BOX / 2 / node.width;
  }

  protected override placeDice(seat: number): void {
    const { gameModel, diceObj, box } = this;
    box.frame = `common/dicebox_${seatColour(seat)}`;
    const scale = tableLayout().board;
    diceObj.setPosition(this.middle.x * scale, this.middle.y * scale);
    diceObj.scale = DIE_SCALE * scale;
    diceObj.rotation = seat * gameModel.checkerboardRotation;
    box.node.rotation = diceObj.rotation;
    diceObj.active = true;
  }

  /** The hand comes from the player: between the lanes it hides no token. */
  protected override turnHint(): void {
    const { hintNode } = this.diceCom;
    hintNode.setPosition(0, this.gameModel.diceHintPos.x);
    hintNode.rotation = 0;
  }
}

registerComponent('FiveGamePanel', FiveGamePanel);
registerComponent('SixGamePanel', FiveGamePanel);
