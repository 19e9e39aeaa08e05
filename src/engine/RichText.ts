import { reportError } from '@/base/attempt';
import type { GameNode } from './GameNode';
import type { Touch } from './input';
import { Label } from './Label';
import { resources } from './resources';
import type { Run } from './text/layout';
import { type MarkedRun, readMarkup } from './text/markup';

/** How far beside a run a touch still means it, in units. */
const FINGER = 30;

/**
 * A text with tags for single words: `<color=#ffd34d>`, `<b>`, `<u>`, `<i>`, `<outline color=#2e1678 width=7>`,
 * `<img src="common/coin">` and `<on click="method">`. A touch on a run with `click` calls that method of the
 * nearest component that has it: on the node itself or above it.
 */
export class RichText extends Label {
  override get takesTouches(): boolean | undefined {
    return this.layout.lines.some((line) => line.pieces.some(({ run }) => run.click)) || undefined;
  }

  override onLoad(): void {
    super.onLoad();
    this.node.on('touchend', this.touch, this);
  }

  protected override makeRuns(weight: number): Run[] {
    return readMarkup(this.text, weight).map((run) => this.withPicture(run));
  }

  private withPicture({ picture: name, ...run }: MarkedRun): Run {
    if (!name) return run;
    const picture = resources.findFrame(name) ?? undefined;
    if (!picture) reportError(new Error(`There is no picture "${name}" for a text`));
    if (picture?.picture.isComing) {
      resources.loadPicture(picture.picture).then(() => this.changed(), reportError);
    }
    return { ...run, picture };
  }

  private touch({ x, y }: Touch): void {
    const method = this.linkAt(x, y);
    if (!method) return;
    for (let node: GameNode | null = this.node; node; node = node.parent) {
      for (const part of node.components) {
        const callback = (part as unknown as Record<string, unknown>)[method];
        if (typeof callback !== 'function') continue;
        callback.call(part);
        return;
      }
    }
  }

  /** The method of the nearest run that has one; a finger is wider than a word. */
  private linkAt(x: number, y: number): string | undefined {
    const { node } = this;
    const { lines, size, lineHeight } = this.layout;
    const point = node.toLocal(x, y);
    const right = point.x + node.width * node.anchorX;
    const down = node.height * (1 - node.anchorY) - point.y;
    let found: string | undefined;
    let nearest = FINGER;
    for (const [index, line] of lines.entries()) {
      const place = this.linePlace(index);
      const above = Math.max(0, Math.abs(down - place.y) - (lineHeight * size) / 2);
      for (const { run, x, width } of line.pieces) {
        const left = place.x + x * size;
        const beside = Math.max(0, left - right, right - left - width * size);
        const distance = Math.hypot(beside, above);
        if (!run.click || distance >= nearest) continue;
        found = run.click;
        nearest = distance;
      }
    }
    return found;
  }
}
