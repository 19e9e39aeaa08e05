import { Animation, Component, type GameNode, registerComponent } from '@/engine';

/**
 * Plays the animations of a result window or list when its clips call for them.
 * No clip does today.
 */
export class AnimationClose extends Component {
  /** What `PlayAnimation` plays. */
  ChildAnimation: GameNode | null = null;

  PlayAnimation(): void {
    this.ChildAnimation?.getComponent(Animation)?.play();
  }

  playCrownAni(): void {
    this.node.getChildByName('score_crown_win')?.getComponent(Animation)?.play();
  }
}

registerComponent('AnimationClose', AnimationClose);
