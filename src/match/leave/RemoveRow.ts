import { UISoundManager } from '@/core/audio/UISoundManager';
import { AudioEffectName } from '@/core/const/AudioEffectName';
import { Component, type GameNode, type Label, type Sprite } from '@/engine';

/** Of players who cannot be removed: the card, and what stands on it. */
const faded = { card: 153, content: 76.5 };

/** A player who may be removed from a local game. */
export class RemoveRow extends Component {
  // The parts of the prefab
  background!: GameNode;
  color!: Sprite;
  inputName!: Label;
  SelectIcon!: GameNode;

  private remove?: () => void;

  override onLoad(): void {
    this.SelectIcon.on('click', () => {
      UISoundManager.getInstance().playEffect(AudioEffectName.Effect_comm_click);
      this.remove?.();
    });
  }

  /** Shows a player; one without `remove` has to stay, or is gone already. */
  show(name: string, colour: string, remove?: () => void): void {
    this.remove = remove;
    this.inputName.text = name;
    this.color.frame = `match/img_pawn_${colour}`;
    this.SelectIcon.active = remove !== undefined;
    this.background.opacity = remove ? 255 : faded.card;
    this.color.node.opacity = this.inputName.node.opacity = remove ? 255 : faded.content;
  }
}
