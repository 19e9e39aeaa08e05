import { ConsentAlert } from './ConsentAlert';

/** From the middle to either of two buttons, in units. */
const ASIDE = 145;

/** Tells what a refusal means. Where there is only one way on, its button stands in the middle. */
export abstract class RefusalAlert extends ConsentAlert {
  protected override write(): void {
    super.write();
    const isChoice = this.record.NoCallback !== undefined;
    this._BtnNo.active = isChoice;
    this._BtnYes.x = isChoice ? ASIDE : 0;
  }
}
