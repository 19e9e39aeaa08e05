import { Animation, Component, type GameNode, Sprite } from '@/engine';
import { seatColour } from '../state/seatColour';
import type { Outcome } from './lines';

/** From the middle of a pair to each of its tokens, and from the last token to the clover. */
const HALF_PAIR = 62;
const BESIDE = 94;

/** The tokens on top of a result: crowned winners that jump for joy, or one that gets a clover for the next game. */
export class Champions extends Component {
  // The parts of the prefab
  tokens!: GameNode[];
  /** Light and rays behind winners. */
  shine!: GameNode;
  clover!: GameNode;

  show(seats: readonly number[], outcome: Outcome): void {
    const shown = seats.slice(0, this.tokens.length);
    for (const [index, token] of this.tokens.entries()) {
      const seat = shown[index];
      token.active = seat !== undefined;
      if (seat === undefined) continue;
      token.x = (2 * index + 1 - shown.length) * HALF_PAIR;
      const sprite = token.getComponent(Sprite);
      if (sprite) sprite.frame = `result/champion_${seatColour(seat)}`;
      const crown = token.getChildByName('score_crown_win');
      if (crown) crown.active = outcome === 'won';
    }
    this.shine.active = outcome === 'won';
    this.clover.active = outcome === 'lost';
    this.clover.x = BESIDE + (shown.length - 1) * HALF_PAIR;
    this.getComponent(Animation)?.play(outcome);
  }
}
