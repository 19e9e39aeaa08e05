import { application, Component, DESIGN_HEIGHT, type GameNode, screen } from '@/engine';

/** The most that a tall screen adds, in units: more would reach under a phone's own bars. */
const MOST = 140;
/** What lies so near to the middle stays there. */
const MIDDLE = 100;

/** What a tall screen adds to the height of a window: that of one with a long list, or at most so much. */
export const tallRoom = (most = MOST): number => Math.min(most, Math.max(0, screen.height - DESIGN_HEIGHT));

/** Gives a window with a long list more height on a tall screen: what is above the list moves up, what is below it down. */
export class GrowInTall extends Component {
  panel: GameNode | null = null;
  /** Hangs from its upper edge. */
  list: GameNode | null = null;
  private room = 0;

  override onLoad(): void {
    application.on('resize', this.grow, this);
    this.grow();
  }

  private grow(): void {
    const { panel, list } = this;
    const more = tallRoom() - this.room;
    this.room += more;
    for (const node of this.node.children) {
      if (node === panel || node === list) node.height += more;
      if (node !== panel && Math.abs(node.y) > MIDDLE) node.y += (Math.sign(node.y) * more) / 2;
    }
  }
}
