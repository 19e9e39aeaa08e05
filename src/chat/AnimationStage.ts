import { SpineManager } from '@/core/res/SpineManager';
import type { Animation, GameNode } from '@/engine';

/** A node that animations named by tables play on, one at a time. Each is made once. */
export class AnimationStage {
  private readonly made = new Map<string, Animation>();
  private wanted = '';

  constructor(private readonly node: GameNode) {}

  /** Shows an animation at a place, loading it first where necessary; `ready` has it play. */
  show(path: string, [x, y]: readonly [x: number, y: number], ready: (animation: Animation) => void): void {
    this.clear();
    this.wanted = path;
    const begin = (animation: Animation) => {
      animation.node.active = true;
      ready(animation);
    };
    const known = this.made.get(path);
    if (known) {
      begin(known);
      return;
    }
    SpineManager.getInstance().getSpineByName(path, this.node, ({ animationCom }) => {
      if (!animationCom) return;
      this.made.get(path)?.node.destroy(); // it was asked for twice while it was coming
      this.made.set(path, animationCom);
      animationCom.node.setPosition(x, y);
      animationCom.node.active = false;
      if (path === this.wanted) begin(animationCom);
    });
  }

  /** Takes away what is shown, or still coming. */
  clear(): void {
    this.wanted = '';
    for (const animation of this.made.values()) {
      animation.off('finished');
      animation.stop();
      animation.node.active = false;
    }
  }
}
