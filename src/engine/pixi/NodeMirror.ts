import { Container, Rectangle, type WebGLRenderer } from 'pixi.js';
import { attempt } from '@/base/attempt';
import { clock } from '@/base/clock';
import { easeOut } from '../actions';
import { boxOf, overlap } from '../boxes';
import type { GameNode } from '../GameNode';
import { Label } from '../Label';
import { Look } from '../Look';
import { Mask } from '../Mask';
import { Change, type NodeView } from '../Placed';
import { Sprite } from '../Sprite';
import { DESIGN_HEIGHT, DESIGN_WIDTH, screen } from '../screen';
import type { Drawing } from './Drawing';
import { MaskDrawing } from './MaskDrawing';
import { SpriteDrawing } from './SpriteDrawing';
import { TextDrawing } from './TextDrawing';

/** What all mirrors of one tree share. */
export interface Mirrors {
  /** Those to update before the next picture. */
  changed: NodeMirror[];
  /** Those whose nodes are off already, with the time since when, in ms. */
  leaving: Map<NodeMirror, number>;
  /** What cannot be seen yet, such as the end of a long list: it gets its mirrors when the rest stands. */
  unseen: GameNode[];
  /** Those of nodes that have ended: they are out of the picture, and let go of what they hold when there is time. */
  over: NodeMirror[];
  /** Pixels of the screen to a unit. */
  pixels: number;
  /** What draws, where that is a graphics card. */
  card: WebGLRenderer | null;
}

/** Beside the changes of nodes: the children have their mirrors, and are still to be put in order. */
const MADE = 32;

/** What is left of the size of a node that has faded. */
const LEFT_SIZE = 0.92;

/** Shows one node; made when the node is first to be seen, kept until it is destroyed. */
export class NodeMirror implements NodeView {
  readonly container = new Container();
  private readonly drawings = new Map<Look, Drawing>();
  private what = 0;

  constructor(
    private readonly node: GameNode,
    private readonly mirrors: Mirrors,
    /** The nearest node above that shows only what lies in its box. */
    private readonly frame: GameNode | null = null,
  ) {
    node.view = this;
    this.place();
    attempt(() => this.draw()); // what cannot be drawn takes nothing else with it
    this.change(Change.Children);
  }

  change(what: number): void {
    if (this.what === 0) this.mirrors.changed.push(this);
    this.what |= what;
  }

  /** Whether it hangs in the picture, as those of new nodes do when all that came with them is made. */
  get isThere(): boolean {
    return this.container.parent !== null;
  }

  /** Whether nothing of it is seen: it is not there yet, or lies in something that is fully transparent. */
  get isHidden(): boolean {
    for (let above = this.container.parent; above; above = above.parent) if (above.alpha === 0) return true;
    return !this.isThere;
  }

  /** Takes over what has changed of the node. */
  update(): void {
    this.makeChildren();
    const { what } = this;
    this.what = 0;
    if (what & Change.Destroyed) {
      this.mirrors.leaving.delete(this);
      this.mirrors.over.push(this);
      this.node.view = null;
      return;
    }
    if (what & Change.Place) this.place();
    if (what & (Change.Size | Change.Look)) this.draw();
    if (what & (Change.Size | Change.Look | MADE)) this.arrange();
  }

  /** Takes over only where the node is, and tells whether that is to be seen. */
  move(): boolean {
    if (!(this.what & Change.Place)) return false;
    this.what &= ~Change.Place;
    this.place();
    return !this.isHidden;
  }

  /** Whether children may have come. */
  get hasNew(): boolean {
    return (this.what & Change.Children) !== 0 && this.node.isValid;
  }

  /** Makes the mirrors of new children. They make those of their own children when it is their turn. */
  makeChildren(): void {
    if (!this.hasNew) return;
    this.what = (this.what & ~Change.Children) | MADE;
    const { inner } = this;
    for (const child of this.node.drawOrder) {
      if (!child.active || child.view) continue;
      if (isOutside(child, inner)) this.mirrors.unseen.push(child);
      else new NodeMirror(child, this.mirrors, inner);
    }
  }

  /** Has the texts painted anew, because the size of the pixels has changed. */
  sharpen(): void {
    for (const drawing of this.drawings.values()) if (drawing instanceof TextDrawing) drawing.update();
    for (const child of this.node.children) (child.view as NodeMirror | null)?.sharpen();
  }

  private place(): void {
    const { container, node } = this;
    const { shownScale } = node;
    container.position.set(node.x, -node.y);
    container.scale.set(node.scaleX * shownScale, node.scaleY * shownScale);
    container.angle = node.rotation;
    this.fade(node.opacity / 255, node.fadesWhole);
  }

  private draw(): void {
    const looks = this.node.components.filter((part) => part instanceof Look && part.enabled) as Look[];
    for (const [look, drawing] of this.drawings) {
      if (looks.includes(look)) continue;
      drawing.destroy();
      this.drawings.delete(look);
    }
    for (const look of looks) {
      let drawing = this.drawings.get(look);
      if (!drawing) {
        drawing = this.makeDrawing(look);
        this.drawings.set(look, drawing);
      }
      drawing.update();
    }
  }

  private makeDrawing(look: Look): Drawing {
    if (look instanceof Label) return new TextDrawing(look, this.mirrors);
    if (look instanceof Sprite) return new SpriteDrawing(look);
    if (look instanceof Mask) return new MaskDrawing(look);
    throw new Error(`Nothing draws a ${look.constructor.name}`);
  }

  /** Puts the node's own looks behind its active children. */
  private arrange(): void {
    const wanted: Container[] = [];
    let mask: Container | null = null;
    for (const drawing of this.drawings.values()) {
      wanted.push(...drawing.objects);
      if (drawing instanceof MaskDrawing) mask = drawing.objects[0] ?? null;
    }
    if ((this.container.mask ?? null) !== mask) this.container.mask = mask;
    for (const child of this.node.drawOrder) {
      const known = child.view as NodeMirror | null;
      if (child.active) known?.stay();
      else if (!known?.leaves()) continue;
      if (known) wanted.push(known.container);
    }
    setChildren(this.container, wanted);
  }

  /** The same for the children. */
  private get inner(): GameNode | null {
    const isFrame = this.node.components.some((part) => part instanceof Mask && part.enabled);
    return isFrame ? this.node : this.frame;
  }

  /** Makes the mirror of a child that was out of sight until now. */
  addUnseen(child: GameNode): void {
    new NodeMirror(child, this.mirrors, this.inner);
    this.change(Change.Children);
  }

  /** Whether the node, which is off, is still to be seen for a moment. */
  private leaves(): boolean {
    const { leaving } = this.mirrors;
    if (this.node.leaveSeconds === 0 || !this.container.parent) return false;
    if (!leaving.has(this)) leaving.set(this, clock.elapsed());
    return true;
  }

  /** Shows as much of a leaving node as is left after so many seconds. */
  leave(seconds: number): void {
    const part = seconds / this.node.leaveSeconds;
    if (part >= 1) {
      this.container.removeFromParent();
      this.stay();
      return;
    }
    const size = 1 - (1 - LEFT_SIZE) * easeOut(part);
    this.container.scale.set(this.node.scaleX * size, this.node.scaleY * size);
    this.fade((this.node.opacity / 255) * (1 - part), true);
  }

  /** Shows the node half transparent, if wanted as one picture: that is taken when it begins to fade. */
  private fade(alpha: number, whole: boolean): void {
    const { container } = this;
    container.alpha = alpha;
    const asPicture = whole && alpha > 0 && alpha < 1;
    if (asPicture === container.isCachedAsTexture) return;
    if (asPicture) {
      container.boundsArea = this.seenArea();
      container.cacheAsTexture({ resolution: Math.min(1, this.mirrors.pixels) * LEFT_SIZE }); // as large as the screen
    } else {
      // The library lends the group to others now. What hangs in a node that is out of the picture would keep to it.
      container.renderGroup.removeChildren(container.children);
      container.cacheAsTexture(false);
      container.boundsArea = undefined as unknown as Rectangle; // which is how the library has none
    }
  }

  /** What the window shows of the node, also when that shrinks, in the node's own space. */
  private seenArea(): Rectangle {
    const width = screen.width / LEFT_SIZE;
    const height = screen.height / LEFT_SIZE;
    const left = (DESIGN_WIDTH - width) / 2;
    const top = (DESIGN_HEIGHT + height) / 2;
    const from = this.node.toLocal(left, top);
    const to = this.node.toLocal(left + width, top - height);
    return new Rectangle(from.x, -from.y, to.x - from.x, from.y - to.y);
  }

  private stay(): void {
    if (this.mirrors.leaving.delete(this)) this.place();
  }

  destroy(): void {
    this.container.mask = null;
    for (const drawing of this.drawings.values()) drawing.destroy();
    this.container.destroy();
  }
}

/** Whether nothing is seen of a node. One without a size of its own may have children anywhere. */
const isOutside = (node: GameNode, frame: GameNode | null) =>
  frame !== null && node.width > 0 && node.height > 0 && !overlap(boxOf(node), boxOf(frame));

/** Makes these the children, in this order, touching only what differs. */
function setChildren(container: Container, wanted: Container[]): void {
  const { children } = container;
  const isSame = children.length === wanted.length && wanted.every((child, i) => child === children[i]);
  if (isSame) return;
  const kept = new Set(wanted);
  for (let i = children.length - 1; i >= 0; i--) {
    if (!kept.has(children[i] as Container)) container.removeChildAt(i);
  }
  for (const [i, child] of wanted.entries()) if (children[i] !== child) container.addChildAt(child, i);
}
