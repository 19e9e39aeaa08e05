import { Look, watchFields } from './Look';
import { fonts } from './text/fonts';
import { layoutText, type Overflow, type Run, type TextLayout } from './text/layout';
import { LOOKS, OUTLINES, type TextLook } from './text/looks';

/** A text in the node's box, in the middle of its height. */
export class Label extends Look {
  declare text: string;
  /** The text style that everything else starts from. */
  declare look: keyof typeof LOOKS;
  /** The colour that the text stands on, which decides its outline. */
  declare ground?: keyof typeof OUTLINES;

  // These take the place of the style's own values.
  declare size?: number;
  declare weight?: 600 | 800;
  declare color?: number;
  declare outlineColor?: number;
  declare outlineWidth?: number;
  declare shadow?: number;

  /** In a wrapped text 'left' means where lines begin: at the right in Arabic. */
  declare align: 'left' | 'center' | 'right';
  declare overflow: Overflow;
  /** How many lines a wrapped text may have before it is set smaller. */
  declare maxLines: number;
  /** Distance of the lines as a multiple of the size; absent, what the letters need. */
  declare lineHeight?: number;

  /** @internal True while the fonts of the text are being loaded. */
  waiting = false;
  private lines: TextLayout | null = null;
  private linesFor = 0;

  /** Width of the longest line in units, known at once. Late fonts change it: the node then tells 'fonts'. */
  get textWidth(): number {
    const { lines, size } = this.layout;
    return Math.max(...lines.map((line) => line.width)) * size;
  }

  /** Height of all lines in units. */
  get textHeight(): number {
    const { lines, size, lineHeight } = this.layout;
    return lines.length * lineHeight * size;
  }

  /** @internal Everything of the style, as it is drawn. */
  get style(): TextLook {
    const look: TextLook = LOOKS[this.look];
    const size = this.size ?? look.size;
    const part = size / look.size;
    return {
      size,
      weight: this.weight ?? look.weight,
      color: this.color ?? look.color,
      outlineColor: this.outlineColor ?? (this.ground ? OUTLINES[this.ground] : look.outlineColor),
      outlineWidth: this.outlineWidth ?? look.outlineWidth * part,
      shadow: this.shadow ?? look.shadow * part,
    };
  }

  /** @internal The lines; another object whenever the text has to be drawn anew. */
  get layout(): TextLayout {
    const box = this.overflow === 'grow' ? 0 : (this.node?.width ?? 0);
    if (!this.lines || this.linesFor !== box) {
      this.linesFor = box;
      const { size, weight } = this.style;
      const { overflow, maxLines, lineHeight } = this;
      const height = this.node?.height ?? 0;
      const even = this.align === 'center';
      const runs = this.makeRuns(weight);
      this.lines = layoutText(runs, { width: box, height, size, overflow, maxLines, lineHeight, even });
      this.loadFonts(runs);
    }
    return this.lines;
  }

  /** @internal Where lines stand in a box that is wider: 0 at its left, 1 at its right. */
  get alignPart(): number {
    if (this.align === 'center') return 0.5;
    const turned = this.layout.rightToLeft && this.overflow === 'wrap';
    return this.align === 'right' || turned ? 1 : 0;
  }

  /** @internal Where a line begins, and its middle: from the left and the top of the node's box, in units. */
  linePlace(index: number): { x: number; y: number } {
    const { lines, size, lineHeight } = this.layout;
    const { width, height } = this.node;
    return {
      x: (width - (lines[index]?.width ?? 0) * size) * this.alignPart,
      y: height / 2 + (index + 0.5 - lines.length / 2) * lineHeight * size,
    };
  }

  override onLoad(): void {
    this.node.on('size', this.fitNode, this);
    this.fitNode();
  }

  protected makeRuns(weight: number): Run[] {
    return [{ text: this.text, weight }];
  }

  private loadFonts(runs: Run[]): void {
    const loading = runs.map((run) => fonts.load(run.text, run.weight)).filter((one) => one !== null);
    this.waiting = loading.length > 0;
    if (!this.waiting) return;
    Promise.all(loading).then(() => {
      this.changed();
      this.node?.emit('fonts');
    });
  }

  protected override changed(): void {
    this.lines = null;
    super.changed();
    this.fitNode();
  }

  private fitNode(): void {
    if (!this.node) return;
    if (this.overflow === 'grow') this.node.setSize(this.textWidth, this.textHeight);
    else if (this.overflow === 'wrap') this.node.height = this.textHeight;
  }
}

watchFields(Label, {
  text: '',
  look: 'body',
  ground: undefined,
  size: undefined,
  weight: undefined,
  color: undefined,
  outlineColor: undefined,
  outlineWidth: undefined,
  shadow: undefined,
  align: 'center',
  overflow: 'grow',
  maxLines: Number.POSITIVE_INFINITY,
  lineHeight: undefined,
});
