import { UISoundManager } from '@/core/audio/UISoundManager';
import { AudioEffectName } from '@/core/const/AudioEffectName';
import { Component, registerComponent } from '@/engine';

/** Calls the players to the start of a match, and is gone. */
export class GameStartPrompt extends Component {
  override onLoad(): void {
    this.node.zIndex = 3;
    UISoundManager.getInstance().playEffect(AudioEffectName.Effect_game_start);
  }

  /** The banner's clip has ended. */
  OnCompleted(): void {
    this.node.destroy();
  }
}

registerComponent('GameStartPrompt', GameStartPrompt);
