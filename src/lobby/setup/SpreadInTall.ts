import { application, Component, type GameNode } from '@/engine';
import { tallRoom } from '@/ui';

/** Height and middle of a set-up window's panel in the design, and the most that a tall window adds. */
export const PANEL = { height: 1156, middle: -22 };
const MOST = 200;
/** The name of what stands above a group of choices. */
export const HEADING = 'Heading';

/** How much higher than the design a set-up window is. */
const tallness = () => 1 + tallRoom(MOST) / PANEL.height;

/** Spreads the children of its node over the height that a tall window has. A heading stays with what follows it. */
export class SpreadInTall extends Component {
  /** Grows with them. */
  panel: GameNode | null = null;
  /** Room above the children. */
  private head = 0;
  private places: [node: GameNode, y: number][] = [];

  override onLoad(): void {
    this.places = this.node.children.map((node) => [node, node.y]);
    application.on('resize', this.spread, this);
    this.spread();
  }

  /** How much longer than in the design the children's own distances may be. */
  get tall(): number {
    return Math.max(1, this.share);
  }

  private get share(): number {
    return tallness() - this.head / PANEL.height;
  }

  /** Leaves so much room above them, in units. Where too little is left for them they get smaller. */
  leaveRoom(head: number): void {
    this.head = head;
    this.spread();
  }

  private spread(): void {
    const { share } = this;
    const height = PANEL.height * tallness();
    const below = PANEL.middle - PANEL.height / 2;
    const bottom = PANEL.middle - height / 2;
    if (this.panel) this.panel.height = height;
    const scale = Math.min(1, share);
    for (const [index, [node, y]] of this.places.entries()) {
      const [, place] = (node.name === HEADING && this.places[index + 1]) || [node, y];
      node.y = bottom + (place - below) * share + (y - place) * scale;
      node.scale = scale;
    }
  }
}
