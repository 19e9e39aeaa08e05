import { application, Component } from '@/engine';
import { tableLayout } from '../state/tableLayout';

/** Lets its node, which lies on the board or holds it, grow with the board in a wide window. */
export class WithBoard extends Component {
  override onLoad(): void {
    application.on('resize', this.fit, this);
    this.fit();
  }

  private fit(): void {
    this.node.scale = tableLayout().board;
  }
}
