import { Component } from '@/engine';

/** A pressed button's picture is lower than the other: its text goes down with it. */
export class SinkingLabel extends Component {
  /** Name of the child that sinks. */
  label = 'Label';

  private static readonly DEPTH = 6;

  override onLoad(): void {
    this.node.on('pressed', (pressed: boolean) => {
      const label = this.node.getChildByName(this.label);
      if (label) label.y += pressed ? -SinkingLabel.DEPTH : SinkingLabel.DEPTH;
    });
  }
}
