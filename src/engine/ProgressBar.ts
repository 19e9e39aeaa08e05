import { Component } from './Component';
import type { GameNode } from './GameNode';

/** Stretches a filling from the left as far as `progress` says. */
export class ProgressBar extends Component {
  /** The node that grows; its anchor is at the left. */
  bar: GameNode | null = null;
  /** Width of the filling at its end, and the least it can be drawn with. */
  totalWidth = 0;
  minWidth = 0;

  private part = 0;

  /** 0 to 1. */
  get progress(): number {
    return this.part;
  }
  set progress(value: number) {
    this.part = Math.min(1, Math.max(0, value));
    this.show();
  }

  override onLoad(): void {
    this.show();
  }

  private show(): void {
    if (!this.bar) return;
    this.bar.active = this.part > 0;
    this.bar.width = Math.max(this.minWidth, this.totalWidth * this.part);
  }
}
