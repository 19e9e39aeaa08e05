/** What has changed of a node, for whoever draws it. */
export const Change = { Place: 1, Children: 2, Size: 4, Look: 8, Destroyed: 16 } as const;

/** Draws a node; told when something of it has changed. */
export interface NodeView {
  change(what: number): void;
}

export interface Point {
  x: number;
  y: number;
}

/** A place, a size and a look in the space of a parent: what the tree needs nothing of. */
export abstract class Placed {
  /** @internal */
  view: NodeView | null = null;

  private px = 0;
  private py = 0;
  private turn = 0;
  private sx = 1;
  private sy = 1;
  private alpha = 255;
  private w = 0;
  private h = 0;
  private ax = 0.5;
  private ay = 0.5;

  /** How far beyond its box the node takes touches, in units. */
  touchMargin = 0;
  /** Seconds in which the node shrinks and fades when it is switched off. It is only seen: it is off at once. */
  leaveSeconds = 0;
  /** Half transparent, the node is seen as one picture: its parts don't shine through each other. */
  fadesWhole = false;
  private seen = 1;

  abstract get parent(): Placed | null;

  /** Called after the size has changed. */
  protected sizeChanged(): void {
    this.view?.change(Change.Size);
  }

  get x(): number {
    return this.px;
  }
  set x(value: number) {
    if (value === this.px) return;
    this.px = value;
    this.view?.change(Change.Place);
  }

  get y(): number {
    return this.py;
  }
  set y(value: number) {
    if (value === this.py) return;
    this.py = value;
    this.view?.change(Change.Place);
  }

  get position(): Point {
    return { x: this.px, y: this.py };
  }
  set position(value: Point) {
    this.setPosition(value.x, value.y);
  }

  setPosition(x: number, y: number): void {
    this.x = x;
    this.y = y;
  }

  /** Degrees, clockwise. */
  get rotation(): number {
    return this.turn;
  }
  set rotation(value: number) {
    if (value === this.turn) return;
    this.turn = value;
    this.view?.change(Change.Place);
  }

  get scaleX(): number {
    return this.sx;
  }
  set scaleX(value: number) {
    if (value === this.sx) return;
    this.sx = value;
    this.view?.change(Change.Place);
  }

  get scaleY(): number {
    return this.sy;
  }
  set scaleY(value: number) {
    if (value === this.sy) return;
    this.sy = value;
    this.view?.change(Change.Place);
  }

  /** The horizontal scale; setting it scales both ways. */
  get scale(): number {
    return this.sx;
  }
  set scale(value: number) {
    this.scaleX = value;
    this.scaleY = value;
  }

  /** A scale on top that is only seen, as of a pressed button: places and touches know nothing of it. */
  get shownScale(): number {
    return this.seen;
  }
  set shownScale(value: number) {
    if (value === this.seen) return;
    this.seen = value;
    this.view?.change(Change.Place);
  }

  /** 0 to 255; children inherit it. */
  get opacity(): number {
    return this.alpha;
  }
  set opacity(value: number) {
    const next = Math.min(255, Math.max(0, value));
    if (next === this.alpha) return;
    this.alpha = next;
    this.view?.change(Change.Place);
  }

  get width(): number {
    return this.w;
  }
  set width(value: number) {
    if (value === this.w) return;
    this.w = value;
    this.sizeChanged();
  }

  get height(): number {
    return this.h;
  }
  set height(value: number) {
    if (value === this.h) return;
    this.h = value;
    this.sizeChanged();
  }

  setSize(width: number, height: number): void {
    if (width === this.w && height === this.h) return;
    this.w = width;
    this.h = height;
    this.sizeChanged();
  }

  /** Where the node's origin lies in its own box: 0 left, 1 right. */
  get anchorX(): number {
    return this.ax;
  }
  set anchorX(value: number) {
    if (value === this.ax) return;
    this.ax = value;
    this.view?.change(Change.Size);
  }

  /** Where the node's origin lies in its own box: 0 bottom, 1 top. */
  get anchorY(): number {
    return this.ay;
  }
  set anchorY(value: number) {
    if (value === this.ay) return;
    this.ay = value;
    this.view?.change(Change.Size);
  }

  /** A point of this node's space, as seen in the running scene's root. */
  toWorld(x = 0, y = 0): Point {
    let point = { x, y };
    for (let node: Placed | null = this; node; node = node.parent) point = node.toParent(point);
    return point;
  }

  /** The middle of the node's box, as seen in the running scene's root. */
  get middle(): Point {
    return this.toWorld((0.5 - this.ax) * this.w, (0.5 - this.ay) * this.h);
  }

  /** A point of the running scene's root, as seen in this node's space. */
  toLocal(x: number, y: number): Point {
    const above = this.parent ? this.parent.toLocal(x, y) : { x, y };
    const dx = above.x - this.px;
    const dy = above.y - this.py;
    const angle = (this.turn * Math.PI) / 180;
    const cos = Math.cos(angle);
    const sin = Math.sin(angle);
    return { x: (dx * cos - dy * sin) / this.sx, y: (dx * sin + dy * cos) / this.sy };
  }

  private toParent(point: Point): Point {
    const x = point.x * this.sx;
    const y = point.y * this.sy;
    if (this.turn === 0) return { x: this.px + x, y: this.py + y };
    const angle = (this.turn * Math.PI) / 180;
    const cos = Math.cos(angle);
    const sin = Math.sin(angle);
    return { x: this.px + x * cos + y * sin, y: this.py - x * sin + y * cos };
  }

  /** Whether a point of the running scene's root lies in this node's box, widened by `margin`. */
  contains(x: number, y: number, margin = 0): boolean {
    const point = this.toLocal(x, y);
    const left = -this.w * this.ax;
    const bottom = -this.h * this.ay;
    return (
      point.x >= left - margin &&
      point.x <= left + this.w + margin &&
      point.y >= bottom - margin &&
      point.y <= bottom + this.h + margin
    );
  }
}
