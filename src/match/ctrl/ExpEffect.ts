import { ResourceLoader } from '@/core/res/ResourceLoader';
import { CurveMotion } from '@/core/util/motions';
import {
  Animation,
  call,
  delay,
  type GameNode,
  instantiate,
  Label,
  type Point,
  type Prefab,
  sequence,
} from '@/engine';
import { gainPlace, takeTurn } from '../panel/seatGains';
import { seatOnPanel } from '../state/tableLayout';
import { playThen } from '../token/playThen';

const SWING = 100;
/** Seconds for which the experience is read. */
const READ = 1.4;

/** What a capture or an arrival has earned. */
export type ExpGain = readonly [seat: number, place: Point, amount: number];

/** Stars that fly to the player and become experience. */
export class ExpEffect {
  private ExpAniObj?: GameNode;
  private ExpXingXingAni!: Animation;
  private ExpAni!: Animation;
  private ExpText!: Label;

  constructor(private readonly gameNode: GameNode) {}

  /** Has the effect ready; a failed load is tried again with the next gain. */
  initExpPrefab(done?: () => void): void {
    if (this.ExpAniObj) {
      done?.();
      return;
    }
    ResourceLoader.loadRes('prefabs/FX_EXPAni', 'prefab', (_error, prefab) => {
      if (!prefab || !this.gameNode.isValid) return;
      if (!this.ExpAniObj) this.instantiateExpAni(prefab);
      done?.();
    });
  }

  showGetExpAni(gain: ExpGain): void {
    this.initExpPrefab(() => this.playExpAni(gain));
  }

  private instantiateExpAni(prefab: Prefab): void {
    const effect = instantiate(prefab);
    this.ExpXingXingAni = effect.child('FX_EXPxingxing').part(Animation);
    this.ExpAni = effect.child('FX_EXP').part(Animation);
    this.ExpText = effect.child('FX_EXP/FX_EXP').part(Label);
    this.gameNode.addChild(effect);
    effect.active = true;
    this.ExpAniObj = effect;
  }

  private playExpAni([seat, place, amount]: ExpGain): void {
    const { ExpAniObj: effect, ExpXingXingAni: stars, ExpAni: text } = this;
    if (!effect) return;
    const tell = () => {
      effect.position = gainPlace(seat);
      this.ExpText.text = `EXP+${amount}`;
      text.node.active = true;
      text.play();
    };
    // The coins of a capture are read first.
    const arrive = () => {
      stars.node.active = false;
      effect.runAction(sequence(delay(takeTurn(seat, READ)), call(tell)));
    };
    effect.stopAllActions();
    effect.position = place;
    stars.node.active = true;
    text.node.active = false;
    playThen(stars, stars.defaultClip, () =>
      CurveMotion(effect, effect.position, SWING, seatOnPanel(seat) ?? place, call(arrive)),
    );
  }
}
