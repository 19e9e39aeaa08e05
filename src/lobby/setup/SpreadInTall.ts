import { application, Component, DESIGN_HEIGHT, type GameNode, screen } from '@/engine';

/** Height and middle of a set-up window's panel in the design, and the most that a tall window adds. */
export const PANEL = { height: 1156, middle: -22 };
const MOST = 200;

/** How much higher than the design a set-up window is. */
export const tallness = () => 1 + Math.min(MOST, Math.max(0, screen.height - DESIGN_HEIGHT)) / PANEL.height;

/** Spreads the children of its node over the height that a tall window has. */
export class SpreadInTall extends Component {
  /** Grows with them. */
  panel: GameNode | null = null;
  private places: [node: GameNode, y: number][] = [];

  override onLoad(): void {
    this.places = this.node.children.map((node) => [node, node.y]);
    application.on('resize', this.spread, this);
    this.spread();
  }

  private spread(): void {
    const tall = tallness();
    if (this.panel) this.panel.height = PANEL.height * tall;
    for (const [node, y] of this.places) node.y = PANEL.middle + (y - PANEL.middle) * tall;
  }
}
