import { attempt } from '@/base/attempt';
import { type Action, runAction, stopActions } from './actions';
import type { Component, ComponentClass, ComponentKind } from './Component';
import { componentNamed } from './components';
import { Listeners } from './events';
import { Change, Placed } from './Placed';

/** Which node a touch belongs to is decided by the input; a node only says whether it wants any. */
const TOUCHES = ['touchstart', 'touchmove', 'touchend', 'touchcancel'];

/**
 * One thing of a scene: a place, a size, children and components.
 * y points up, rotation is in degrees clockwise, opacity from 0 to 255; a child's place is relative to its
 * parent's origin.
 */
export class GameNode extends Placed {
  name: string;
  /** False as soon as `destroy` is called. */
  isValid = true;
  /** Until then, in ms of the running clock, a touch on it or on anything in it comes to nothing. */
  deafUntil = 0;

  private up: GameNode | null = null;
  private readonly kids: GameNode[] = [];
  private sorted: GameNode[] | null = null;
  private readonly parts: Component[] = [];
  private heard: Listeners | null = null;

  private z = 0;
  private switchedOn = true;
  private resting = false;
  private onInTree = false;

  constructor(name = '') {
    super();
    this.name = name;
  }

  protected override sizeChanged(): void {
    super.sizeChanged();
    this.heard?.emit('size', []);
    this.up?.heard?.emit('children', []);
  }

  // The tree

  get parent(): GameNode | null {
    return this.up;
  }
  set parent(value: GameNode | null) {
    if (value === this.up) return;
    if (value) value.addChild(this);
    else this.removeFromParent();
  }

  /** In the order in which they were added or put by `siblingIndex`. */
  get children(): readonly GameNode[] {
    return this.kids;
  }

  /** The children from the back to the front. */
  get drawOrder(): readonly GameNode[] {
    if (!this.sorted) {
      this.sorted = this.kids.some((kid) => kid.z !== 0)
        ? [...this.kids].sort((one, other) => one.z - other.z)
        : this.kids;
    }
    return this.sorted;
  }

  /** Sorts siblings, the highest in front; equal ones keep the order of the children. */
  get zIndex(): number {
    return this.z;
  }
  set zIndex(value: number) {
    if (value === this.z) return;
    this.z = value;
    this.up?.childrenChanged();
  }

  get siblingIndex(): number {
    return this.up ? this.up.kids.indexOf(this) : 0;
  }
  set siblingIndex(value: number) {
    if (!this.up) return;
    const kids = this.up.kids;
    kids.splice(kids.indexOf(this), 1);
    kids.splice(Math.min(Math.max(0, value), kids.length), 0, this);
    this.up.childrenChanged();
  }

  /** Puts a node in front of the other children of its draw order. */
  addChild(child: GameNode, zIndex = child.z): void {
    if (!this.isValid || !child.isValid) return;
    if (child === this || child.isAbove(this)) throw new Error(`"${child.name}" cannot hang below itself`);
    child.z = zIndex;
    child.unlink();
    child.up = this;
    this.kids.push(child);
    this.childrenChanged();
    child.refreshActive();
  }

  removeFromParent(): void {
    if (!this.up) return;
    this.unlink();
    this.refreshActive();
  }

  destroyAllChildren(): void {
    for (const child of [...this.kids]) child.destroy();
  }

  private unlink(): void {
    const up = this.up;
    if (!up) return;
    up.kids.splice(up.kids.indexOf(this), 1);
    this.up = null;
    up.childrenChanged();
  }

  private isAbove(node: GameNode): boolean {
    for (let above = node.up; above; above = above.up) if (above === this) return true;
    return false;
  }

  private childrenChanged(): void {
    this.sorted = null;
    this.view?.change(Change.Children);
    this.heard?.emit('children', []);
  }

  /** The direct child of that name. */
  getChildByName(name: string): GameNode | null {
    return this.kids.find((kid) => kid.name === name) ?? null;
  }

  /** The node at a path of names below this one, as in "Top/Coins/Label". */
  find(path: string): GameNode | null {
    let found: GameNode | null = this;
    for (const name of path.split('/')) found = found?.getChildByName(name) ?? null;
    return found;
  }

  /** The first node of that name at or below this one, level by level. */
  findDeep(name: string): GameNode | null {
    let level: readonly GameNode[] = [this];
    while (level.length > 0) {
      const found = level.find((node) => node.name === name);
      if (found) return found;
      level = level.flatMap((node) => node.kids);
    }
    return null;
  }

  /** Calls back for this node and all below it, parents first. */
  walk(visit: (node: GameNode) => void): void {
    visit(this);
    for (const kid of [...this.kids]) kid.walk(visit);
  }

  // Life

  /** The node's own switch; it works only while all its parents are active, too. */
  get active(): boolean {
    return this.switchedOn;
  }
  set active(value: boolean) {
    if (value === this.switchedOn) return;
    this.switchedOn = value;
    this.up?.view?.change(Change.Children);
    this.up?.heard?.emit('children', []);
    this.refreshActive();
  }

  /** True while the node and all its parents are active in the running scene. */
  get activeInTree(): boolean {
    return this.onInTree;
  }

  /** Lets the node and all below it stand still for good: they are seen as they are, and nothing of them acts or hears. */
  rest(): void {
    this.resting = true;
    this.refreshActive();
  }

  /** @internal The root of the running world is active without a parent. */
  setRoot(): void {
    this.setActiveInTree(true);
  }

  private refreshActive(): void {
    const next = this.switchedOn && !this.resting && this.isValid && (this.up?.onInTree ?? false);
    if (next !== this.onInTree) this.setActiveInTree(next);
  }

  private setActiveInTree(active: boolean): void {
    const nodes: GameNode[] = [];
    this.collectSwitched(active, nodes);
    if (!active) {
      for (const node of nodes)
        for (const part of [...node.parts]) if (part.live) attempt(() => part.setLive(false));
      return;
    }
    for (const node of nodes) for (const part of [...node.parts]) node.prepare(part);
    for (const node of nodes) for (const part of [...node.parts]) node.wake(part);
  }

  /** Marks the subtree and lists its nodes in tree order. */
  private collectSwitched(active: boolean, nodes: GameNode[]): void {
    this.onInTree = active;
    nodes.push(this);
    for (const kid of this.kids)
      if (kid.switchedOn && !kid.resting && kid.onInTree !== active) kid.collectSwitched(active, nodes);
  }

  private prepare(part: Component): void {
    if (part.prepared) return;
    part.prepared = true;
    attempt(() => part.preload());
  }

  private wake(part: Component): void {
    if (!this.onInTree) return;
    this.prepare(part);
    if (!part.loaded) {
      part.loaded = true;
      attempt(() => part.onLoad());
    }
    // The load step may have switched the node or the component off again.
    if (this.onInTree && part.enabled) attempt(() => part.setLive(true));
  }

  /** @internal */
  componentSwitched(part: Component): void {
    if (part.loaded) part.setLive(part.enabled && this.onInTree);
    this.view?.change(Change.Look);
  }

  /** Ends the node and all below it, at once. Nothing of it calls back afterwards. */
  destroy(): void {
    if (!this.isValid) return;
    const nodes: GameNode[] = [];
    this.walk((node) => nodes.push(node));
    for (const node of nodes) node.isValid = false;
    this.unlink();
    for (const node of nodes) for (const part of node.parts) part.endAll();
    for (const node of nodes) {
      stopActions(node);
      for (const part of node.parts) {
        attempt(() => part.setLive(false));
        if (part.loaded) attempt(() => part.onDestroy());
      }
      node.onInTree = false;
      node.heard?.remove();
      node.view?.change(Change.Destroyed);
    }
  }

  // Components

  get components(): readonly Component[] {
    return this.parts;
  }

  /** Makes a component of a class or of a registered name. */
  addComponent<T extends Component>(kind: ComponentClass<T> | string): T {
    const made = typeof kind === 'string' ? componentNamed(kind) : kind;
    if (!made) throw new Error(`No component is named "${kind}"`);
    const part = new made() as T;
    this.attach(part);
    return part;
  }

  /** Takes a component that was made and set up before. */
  attach(part: Component): void {
    part.node = this;
    this.parts.push(part);
    this.view?.change(Change.Look);
    this.wake(part);
  }

  removeComponent(part: Component): void {
    const index = this.parts.indexOf(part);
    if (index < 0) return;
    part.endAll();
    part.setLive(false);
    this.parts.splice(index, 1);
    if (part.loaded) part.onDestroy();
    this.view?.change(Change.Look);
  }

  getComponent<T extends Component>(kind: ComponentKind<T> | string): T | null {
    const wanted = typeof kind === 'string' ? componentNamed(kind) : kind;
    if (!wanted) return null;
    for (const part of this.parts) if (part instanceof wanted) return part as T;
    return null;
  }

  /** All components of that class at or below this node, in tree order. */
  getComponentsInChildren<T extends Component>(kind: ComponentKind<T>): T[] {
    const found: T[] = [];
    this.walk((node) => {
      for (const part of node.parts) if (part instanceof kind) found.push(part);
    });
    return found;
  }

  getComponentInChildren<T extends Component>(kind: ComponentKind<T>): T | null {
    return this.getComponentsInChildren(kind)[0] ?? null;
  }

  // What has to be there: a prefab without it is faulty, and the error says where.

  /** As `getComponent`. */
  part<T extends Component>(kind: ComponentKind<T> | string): T {
    const name = typeof kind === 'string' ? kind : kind.name;
    return this.getComponent(kind) ?? this.lacks(name);
  }

  /** The node at a path of names below this one, or the first of a name at any depth. */
  child(place: string): GameNode {
    return (place.includes('/') ? this.find(place) : this.findDeep(place)) ?? this.lacks(`node "${place}"`);
  }

  private lacks(what: string): never {
    const names: string[] = [];
    for (let node: GameNode | null = this; node; node = node.parent) names.unshift(node.name);
    throw new Error(`"${names.join('/')}" has no ${what}`);
  }

  // Events

  /** Calls back for an event of this node; touches are 'touchstart', 'touchmove', 'touchend', 'touchcancel'. */
  on(type: string, handler: (...args: never[]) => unknown, target?: unknown): void {
    this.heard ??= new Listeners();
    this.heard.add(type, handler, target);
  }

  once(type: string, handler: (...args: never[]) => unknown, target?: unknown): void {
    this.heard ??= new Listeners();
    this.heard.add(type, handler, target, true);
  }

  /** Removes the listeners that match what is given. */
  off(type?: string, handler?: (...args: never[]) => unknown, target?: unknown): void {
    this.heard?.remove(type, handler, target);
  }

  emit(type: string, ...args: unknown[]): void {
    if (this.isValid) this.heard?.emit(type, args);
  }

  /** Whether somebody listens to touches of this node. */
  get hearsTouches(): boolean {
    return TOUCHES.some((type) => this.hears(type));
  }

  /** Whether somebody listens to this event of the node. */
  hears(type: string): boolean {
    return this.heard?.has(type) === true;
  }

  // Actions

  /** Starts an action from the node's values at that time. */
  runAction(action: Action): void {
    runAction(this, action);
  }

  /** Drops all actions of this node, with their callbacks. */
  stopAllActions(): void {
    stopActions(this);
  }
}
