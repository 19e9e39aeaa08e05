import {
  Animation,
  BoundComponent,
  call,
  delay,
  easeBack,
  fadeTo,
  type GameNode,
  moveTo,
  registerComponent,
  scaleTo,
  sequence,
  together,
} from '@/engine';

/** Seconds. */
const m_ShowTime = 0.3;
const m_ShowDelayTime = 0.03;
const m_MoveTime = 0.2;

/** How long a fish takes to come up; the higher its wave, the later it begins. */
export const showTime = (wave: number) => wave * m_ShowDelayTime + m_ShowTime;
/** How long a fall takes; each fish above another takes a little longer. */
export const fallTime = (steps: number) => m_MoveTime + (steps * m_MoveTime) / 3;

const falling = (part: number) => part * part;

/** A fish on the board. */
export class ElementItem extends BoundComponent {
  _Icon!: GameNode;

  ShowStaticEffect(wave: number): void {
    const { node } = this;
    node.opacity = 0;
    node.scale = 0.4;
    node.runAction(
      sequence(
        delay(showTime(wave) - m_ShowTime),
        together(fadeTo(m_ShowTime, 255), scaleTo(m_ShowTime, 1, 1, easeBack)),
        call(() => this.play('swim')),
      ),
    );
  }

  /** It is caught, and knows it. */
  DeleteStaticEffect(): void {
    this.play('caught');
  }

  MoveStaticEffect(x: number, y: number, steps: number): void {
    this.node.stopAllActions();
    this.node.runAction(
      sequence(
        moveTo(fallTime(steps), x, y, falling),
        call(() => this.play('swim')),
      ),
    );
  }

  private play(clip: 'swim' | 'caught'): void {
    this.getComponent(Animation)?.play(clip);
  }
}
registerComponent('ElementItem', ElementItem);
