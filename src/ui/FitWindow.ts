import { application, Component, DESIGN_HEIGHT, screen } from '@/engine';

/** Makes its node smaller in a window that is lower than the design. */
export class FitWindow extends Component {
  /** Height of the bars that keep their size, in units. */
  bars = 0;

  override onLoad(): void {
    application.on('resize', this.fit, this);
    this.fit();
  }

  private fit(): void {
    this.node.scale = Math.min(1, (screen.height - this.bars) / (DESIGN_HEIGHT - this.bars));
  }
}
