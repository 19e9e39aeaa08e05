import { BoundComponent, type GameNode, registerComponent, ScrollView } from '@/engine';

/** Height that the button below the icons takes from them. */
const FOOT = 114;
/** Less than this is no icon. */
const SLIGHT = 24;
const SECONDS = 0.3;

/** The lobby's column of icons. When there are more than it holds, a button leads to the others and back. */
export class OfferColumn extends BoundComponent {
  _View!: GameNode;
  _Column!: GameNode;
  _BtnMore!: GameNode;
  _MoreSign!: GameNode;

  private get scroll(): ScrollView {
    return this._View.getComponent(ScrollView) as ScrollView;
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
    const { _View: view, _Column: column, scroll } = this;
    const icons = column.children.flatMap((node) => (node.name === '_Right' ? node.children : node));
    const top = column.middle.y + column.height / 2;
    const end = scroll.getScrollOffset().y + view.height;
    const tops = icons.flatMap((icon) => {
      const above = top - icon.middle.y;
      return icon.active && above + icon.height / 2 > end + SLIGHT ? above - icon.height / 2 : [];
    });
    return Math.min(...tops);
  }
}

registerComponent('OfferColumn', OfferColumn);
