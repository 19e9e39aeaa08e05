import { ScrollView } from '@/engine';

const GLIDE = 0.25;

/** Pages side by side: a swipe turns to the next one. Its node hears 'page' with the number of the one that is shown. */
export class Pages extends ScrollView {
  override horizontal = true;
  override vertical = false;

  private page = 0;

  show(page: number, seconds = GLIDE): void {
    const width = this.node.width;
    const last = Math.round(this.getMaxScrollOffset().x / width);
    this.page = Math.min(Math.max(0, page), last);
    this.scrollToOffset(this.page * width, 0, seconds);
    this.node.emit('page', this.page);
  }

  turn(by: number): void {
    this.show(this.page + by);
  }

  override dragEnd(): void {
    super.dragEnd();
    const pulled = -this.getScrollOffset().x - this.page * this.node.width;
    this.turn(Math.sign(pulled));
  }
}
