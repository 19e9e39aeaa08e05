import { setText } from '@/core/ui/setText';
import { BoundComponent, type GameNode, type Point, registerComponent } from '@/engine';

/** A short hint that floats beside something of a power match. */
export class GameHint extends BoundComponent {
  _PromptLab!: GameNode;

  updateUI(position: Point, text: string): void {
    this.node.position = position;
    this.write(text);
  }

  close(): void {
    this.write('');
    this.node.active = false;
  }

  private write(text: string): void {
    setText(this._PromptLab, text);
  }
}

registerComponent('GameHint', GameHint);
