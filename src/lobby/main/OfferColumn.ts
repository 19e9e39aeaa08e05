import { BoundComponent, type GameNode, registerComponent, ScrollView } from '@/engine';

/** Height that the button below the icons takes from them. */
const FOOT = 114;
/** An icon may lie beyond the column's ends by this. */
const SLIGHT = 24;
const SECONDS = 0.3;
/** Room above an icon for the dot on it. */
const DOT = 10;
/** Over so much more of its way out an icon fades. */
const FADE = 16;

/** The lobby's column of icons. When there are more than it holds, a button leads to the others and back. */
export class OfferColumn extends BoundComponent {
  _View!: GameNode;
  _Column!: GameNode;
  _BtnMore!: GameNode;
  _MoreSign!: GameNode;

  private get scroll(): ScrollView {
    return this._View.part(ScrollView);
  }

  /** Icons come and go at any time. */
  override update(): void {
    const { node, _View: view, _BtnMore: more, scroll } = this;
    const isLong = this._Column.height > node.height;
    view.height = isLong ? node.height - FOOT : node.height;
    scroll.enabled = isLong;
    if (more.active && !isLong) scroll.scrollToTop();
    more.active = isLong;
    if (isLong) this._MoreSign.scaleY = this.isAtEnd ? -1 : 1;
    this.fadeAtEnds();
  }

  /** No icon is ever cut: those that don't fit fade out. */
  private fadeAtEnds(): void {
    const from = this.scroll.getScrollOffset().y;
    const to = from + this._View.height;
    for (const { icon, top, bottom } of this.icons) {
      const outside = Math.max(0, from - top - SLIGHT, bottom - to - SLIGHT);
      icon.opacity = 255 * Math.max(0, 1 - outside / FADE);
    }
  }

  /** The icons, and how far down in the column each begins and ends. */
  private get icons(): { icon: GameNode; top: number; bottom: number }[] {
    const { _Column: column } = this;
    const start = column.middle.y + column.height / 2;
    return column.children
      .flatMap((node) => (node.name === '_Right' ? node.children : node))
      .filter((icon) => icon.active)
      .map((icon) => {
        const middle = start - icon.middle.y;
        return { icon, top: middle - icon.height / 2, bottom: middle + icon.height / 2 };
      });
  }

  private get isAtEnd(): boolean {
    const { scroll } = this;
    return scroll.getMaxScrollOffset().y - scroll.getScrollOffset().y < SLIGHT;
  }

  _onBtnMoreTouchEnd(): void {
    const { scroll } = this;
    if (this.isAtEnd) scroll.scrollToTop(SECONDS);
    else scroll.scrollToOffset(0, this.firstBelow, SECONDS);
  }

  /** How far down the first icon begins that is not wholly to be seen. */
  private get firstBelow(): number {
    const end = this.scroll.getScrollOffset().y + this._View.height;
    return Math.min(...this.icons.flatMap(({ top, bottom }) => (bottom > end + SLIGHT ? top - DOT : [])));
  }
}

registerComponent('OfferColumn', OfferColumn);
