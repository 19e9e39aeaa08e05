import { StateBase } from './StateBase';

/** Thinks for a moment, and rolls. */
export class StatePlayDice extends StateBase<number> {
  /** Seconds since the state was entered, and those after which the die is rolled. */
  private deltaTime = 0;
  private intervalTime = 0.5;
  private bClicked = false;

  override enter(seconds: number): void {
    this.intervalTime = seconds;
  }

  override exit(): void {
    this.deltaTime = 0;
    this.bClicked = false;
  }

  override excute(dt: number): void {
    this.deltaTime += dt;
    if (this.bClicked || this.deltaTime <= this.intervalTime) return;
    this.bClicked = true;
    this.gameCtrl.onDiceClicked();
  }
}
