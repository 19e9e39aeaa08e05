import { Component } from './Component';
import type { GameNode } from './GameNode';
import type { Dragger } from './input';

/** How far the content may be pulled beyond its end, as a part of the view. */
const OVERPULL = 0.25;
/** Part of the speed that is left after a second of gliding. */
const GLIDE = 0.04;
const SPRING_SECONDS = 0.2;

interface Glide {
  fromX: number;
  fromY: number;
  toX: number;
  toY: number;
  seconds: number;
  gone: number;
}

/**
 * Moves its content under the finger. The offset is how far the content has been scrolled: x is negative to the
 * right, y positive downward, (0, 0) is the top left. The node hears 'scrolling' in every frame that moves it and
 * 'scroll-ended' when it rests again.
 */
export class ScrollView extends Component implements Dragger {
  content: GameNode | null = null;
  /** The window onto the content, with a `Mask`; the node itself when absent. */
  view: GameNode | null = null;
  horizontal = false;
  vertical = true;

  private speedX = 0;
  private speedY = 0;
  private movedX = 0;
  private movedY = 0;
  private dragging = false;
  private moving = false;
  private glide: Glide | null = null;

  override get takesTouches(): boolean {
    return this.enabled;
  }

  private get box(): GameNode {
    return this.view ?? this.node;
  }

  /** The greatest offset, in positive units. */
  getMaxScrollOffset(): { x: number; y: number } {
    if (!this.content) return { x: 0, y: 0 };
    return {
      x: Math.max(0, this.content.width - this.box.width),
      y: Math.max(0, this.content.height - this.box.height),
    };
  }

  getScrollOffset(): { x: number; y: number } {
    const { content, box } = this;
    if (!content) return { x: 0, y: 0 };
    const left = content.x - content.width * content.anchorX;
    const top = content.y + content.height * (1 - content.anchorY);
    return { x: left + box.width * box.anchorX, y: top - box.height * (1 - box.anchorY) };
  }

  /** Scrolls to an offset given in positive units, at once or in `seconds`. */
  scrollToOffset(x: number, y: number, seconds = 0): void {
    const max = this.getMaxScrollOffset();
    this.moveTo(-Math.min(Math.max(0, x), max.x), Math.min(Math.max(0, y), max.y), seconds);
  }

  scrollToTop(seconds = 0): void {
    this.scrollToOffset(-this.getScrollOffset().x, 0, seconds);
  }

  scrollToBottom(seconds = 0): void {
    this.scrollToOffset(-this.getScrollOffset().x, this.getMaxScrollOffset().y, seconds);
  }

  stopAutoScroll(): void {
    this.glide = null;
    this.speedX = 0;
    this.speedY = 0;
  }

  override onLoad(): void {
    this.node.on('touchstart', this.stopAutoScroll, this);
  }

  wantsDrag(dx: number, dy: number): boolean {
    if (Math.abs(dx) > Math.abs(dy)) return this.horizontal;
    return this.vertical;
  }

  drag(dx: number, dy: number): void {
    this.glide = null;
    this.dragging = true;
    this.moving = true;
    const x = this.horizontal ? dx * this.resistance('x', dx) : 0;
    const y = this.vertical ? dy * this.resistance('y', dy) : 0;
    this.shift(x, y);
    this.movedX += x;
    this.movedY += y;
  }

  dragEnd(): void {
    this.dragging = false;
  }

  override update(dt: number): void {
    if (!this.moving || dt <= 0) return;
    if (this.dragging) {
      this.speedX = this.speedX * 0.4 + (this.movedX / dt) * 0.6;
      this.speedY = this.speedY * 0.4 + (this.movedY / dt) * 0.6;
    } else if (this.glide) {
      this.stepGlide(this.glide, dt);
    } else {
      this.coast(dt);
    }
    this.movedX = 0;
    this.movedY = 0;
    this.node.emit('scrolling', this);
    if (!this.moving) this.node.emit('scroll-ended', this);
  }

  private moveTo(x: number, y: number, seconds: number): void {
    const { x: fromX, y: fromY } = this.getScrollOffset();
    this.stopAutoScroll();
    this.moving = true;
    this.glide = { fromX, fromY, toX: x, toY: y, seconds, gone: 0 };
    if (seconds <= 0) this.shift(x - fromX, y - fromY); // the next frame tells of it
  }

  private stepGlide(glide: Glide, dt: number): void {
    glide.gone += dt;
    const part = glide.seconds > 0 ? Math.min(1, glide.gone / glide.seconds) : 1;
    const eased = 1 - (1 - part) ** 3;
    const now = this.getScrollOffset();
    this.shift(
      glide.fromX + (glide.toX - glide.fromX) * eased - now.x,
      glide.fromY + (glide.toY - glide.fromY) * eased - now.y,
    );
    if (part < 1) return;
    this.glide = null;
    this.moving = false;
  }

  /** Goes on with the finger's speed, and springs back from beyond the ends. */
  private coast(dt: number): void {
    const keep = GLIDE ** dt;
    this.speedX *= keep;
    this.speedY *= keep;
    this.shift(this.speedX * dt, this.speedY * dt);
    const now = this.getScrollOffset();
    const max = this.getMaxScrollOffset();
    const x = this.horizontal ? Math.min(0, Math.max(now.x, -max.x)) : now.x;
    const y = this.vertical ? Math.max(0, Math.min(now.y, max.y)) : now.y;
    if (x !== now.x || y !== now.y) this.moveTo(x, y, SPRING_SECONDS);
    else if (Math.hypot(this.speedX, this.speedY) < 20) {
      this.speedX = 0;
      this.speedY = 0;
      this.moving = false;
    }
  }

  /** Less than 1 where the content is pulled beyond its end. */
  private resistance(axis: 'x' | 'y', move: number): number {
    const max = this.getMaxScrollOffset()[axis];
    const offset = this.getScrollOffset()[axis] * (axis === 'x' ? -1 : 1);
    const pulls = axis === 'x' ? move > 0 : move < 0;
    const beyond = offset < 0 && pulls ? -offset : offset > max && !pulls ? offset - max : 0;
    const room = OVERPULL * (axis === 'x' ? this.box.width : this.box.height);
    return beyond > 0 ? Math.max(0, 1 - beyond / room) / 2 : 1;
  }

  /** Content that is narrower than the view keeps its place in it. */
  private shift(dx: number, dy: number): void {
    const { content, horizontal, vertical } = this;
    content?.setPosition(content.x + (horizontal ? dx : 0), content.y + (vertical ? dy : 0));
  }
}
