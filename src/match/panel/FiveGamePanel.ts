import { type Point, registerComponent } from '@/engine';
import { GamePanel } from './GamePanel';

const DIE_SCALE = 0.7;

/** The game panel of the boards for five and six: the die lies in the middle, turned to the seat on turn. */
export class FiveGamePanel extends GamePanel {
  middle: Point = { x: 0, y: 0 };

  override onLoad(): void {
    super.onLoad();
    this.diceObj.scale = DIE_SCALE;
  }

  protected override placeDice(seat: number): void {
    this.diceObj.position = this.middle;
    this.diceObj.rotation = seat * this.gameModel.checkerboardRotation;
    this.diceObj.active = true;
  }
}

registerComponent('FiveGamePanel', FiveGamePanel);
registerComponent('SixGamePanel', FiveGamePanel);
