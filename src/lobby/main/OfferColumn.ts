import { BoundComponent, type GameNode, registerComponent, ScrollView } from '@/engine';

/** Height that the button below the icons takes from them. */
const FOOT = 88;
const SECONDS = 0.3;
/** Room below the last icon for the tails of its name. */
export const TAIL = 8;
/** The node that keeps this room at the column's end. */
export const FOOT_ROOM = 'Foot';
/** Room above the first icon of a page for the dot on it. */
const DOT = 10;

/** Icons that are seen together, by how far down in the column they begin and end. */
interface Page {
  top: number;
  bottom: number;
}

interface Icon extends Page {
  node: GameNode;
}

/** The lobby's column of icons. When there are more than it holds they come page by page, none of them cut. */
export class OfferColumn extends BoundComponent {
  _View!: GameNode;
  _Column!: GameNode;
  _BtnMore!: GameNode;
  _MoreSign!: GameNode;

  private page = 0;

  private get scroll(): ScrollView {
    return this._View.part(ScrollView);
  }

  override onLoad(): void {
    this._View.on('scroll-ended', this.settle, this);
  }

  /** Icons come and go at any time. */
  override update(): void {
    const { node, _View: view, _BtnMore: more, scroll } = this;
    const isLong = this._Column.height > node.height;
    const { pages } = this;
    if (!isLong && more.active) this.turnTo(0, 0);
    this.page = Math.min(this.page, pages.length - 1);
    const { top, bottom } = pages[this.page] as Page;
    view.height = isLong ? bottom - top + TAIL : node.height;
    scroll.enabled = more.active = isLong;
    this._MoreSign.scaleY = this.page === pages.length - 1 ? -1 : 1;
    // Nothing of the next page looks in: dots and names reach a little beyond their icons.
    const rests = !isLong || Math.abs(scroll.getScrollOffset().y - top) < 1;
    for (const icon of this.icons) {
      const isSeen = !rests || !isLong || (icon.top >= top && icon.bottom <= bottom);
      icon.node.opacity = isSeen ? 255 : 0;
    }
  }

  /** As many whole icons in each as there is room for. */
  private get pages(): Page[] {
    const room = this.node.height - FOOT;
    const pages: Page[] = [{ top: 0, bottom: 0 }];
    for (const { top, bottom } of this.icons) {
      const last = pages.at(-1) as Page;
      if (last.bottom > 0 && bottom - last.top > room) pages.push({ top: Math.max(0, top - DOT), bottom });
      else last.bottom = bottom;
    }
    return pages;
  }

  /** How far down in the column each icon begins and ends. */
  private get icons(): Icon[] {
    const { _Column: column } = this;
    const start = column.middle.y + column.height / 2;
    return column.children
      .flatMap((node) => (node.name === '_Right' ? node.children : node))
      .filter((node) => node.active && node.name !== FOOT_ROOM)
      .map((node) => {
        const middle = start - node.middle.y;
        return { node, top: middle - node.height / 2, bottom: middle + node.height / 2 };
      });
  }

  _onBtnMoreTouchEnd(): void {
    this.turnTo((this.page + 1) % this.pages.length);
  }

  private turnTo(page: number, seconds = SECONDS): void {
    const { pages } = this;
    const { top, bottom } = pages[page] as Page;
    this.page = page;
    this._View.height = bottom - top + TAIL;
    this.scroll.scrollToOffset(0, top, seconds);
  }

  /** A finger has left the column somewhere: the nearest page is shown. */
  private settle(): void {
    const { pages, scroll } = this;
    const offset = scroll.getScrollOffset().y;
    const wayTo = (page: number) => Math.abs((pages[page] as Page).top - offset);
    const nearest = pages.reduce((best, _, page) => (wayTo(page) < wayTo(best) ? page : best), 0);
    if (wayTo(nearest) > 1) this.turnTo(nearest);
    else this.page = nearest;
  }
}

registerComponent('OfferColumn', OfferColumn);
