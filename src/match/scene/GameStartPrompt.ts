import { UISoundManager } from '@/core/audio/UISoundManager';
import { AudioEffectName } from '@/core/const/AudioEffectName';
import { Component, registerComponent } from '@/engine';

/** Calls the players to the start of a match, and is gone. The call is for the first turn, too: that needs none of its own. */
export class GameStartPrompt extends Component {
  override onLoad(): void {
    const sounds = UISoundManager.getInstance();
    sounds.stopEffect(AudioEffectName.Effect_player_turn);
    sounds.playEffect(AudioEffectName.Effect_game_start);
  }

  /** The banner's clip has ended. */
  OnCompleted(): void {
    this.node.destroy();
  }
}

registerComponent('GameStartPrompt', GameStartPrompt);
