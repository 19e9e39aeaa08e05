import { components } from './components';
import type { GameNode } from './GameNode';
import { type ScheduledCallback, schedule, unschedule } from './schedule';

/** A component class, abstract ones included. */
export type ComponentKind<T extends Component> = abstract new (...args: never[]) => T;
export type ComponentClass<T extends Component = Component> = new () => T;

/** A behaviour or a look that a node carries. Its steps run only while the node lives in the running scene. */
export abstract class Component {
  /** The node that carries this component; set before anything else runs. */
  node!: GameNode;

  /** @internal */
  prepared = false;
  /** @internal */
  loaded = false;
  /** @internal */
  started = false;
  /** @internal True between the enable and the disable step. */
  live = false;
  /** @internal True while the component stands in the list of those to update. */
  updating = false;
  private switchedOn = true;
  private endings: (() => void)[] = [];
  private over = false;

  /** Whether the component works while its node is active. */
  get enabled(): boolean {
    return this.switchedOn;
  }

  set enabled(value: boolean) {
    if (value === this.switchedOn) return;
    this.switchedOn = value;
    this.node?.componentSwitched(this);
  }

  /**
   * Whether the node takes touches: true and false decide it, absent leaves it to the others.
   * One component that refuses them lets every touch through to what lies beneath.
   */
  get takesTouches(): boolean | undefined {
    return undefined;
  }

  /** False as soon as the node is destroyed. */
  get isValid(): boolean {
    return this.node.isValid;
  }

  /** Runs before every load step of the same activation: for fields that other load steps rely on. */
  preload(): void {}

  /** Once, when the node first becomes active in the running scene. */
  onLoad(): void {}

  onEnable(): void {}

  /** Once, in a later frame than the load step, before the first `update`. */
  start(): void {}

  /** Every frame while active; `dt` in seconds. */
  update(_dt: number): void {}

  onDisable(): void {}

  onDestroy(): void {}

  /** The first component of that class (or of a subclass), or of that registered name, on the same node. */
  getComponent<T extends Component>(kind: ComponentKind<T> | string): T | null {
    return this.node.getComponent<T>(kind);
  }

  /**
   * Calls back every `interval` seconds of frame time, `repeat` more times after the first, the first
   * time after `delay` (the interval when absent). It rests while the component is inactive.
   */
  schedule(
    callback: ScheduledCallback,
    interval = 0,
    repeat = Number.POSITIVE_INFINITY,
    delay = interval,
  ): void {
    schedule(this, callback, interval, repeat, delay);
  }

  scheduleOnce(callback: ScheduledCallback, delay = 0): void {
    schedule(this, callback, 0, 0, delay);
  }

  unschedule(callback: ScheduledCallback): void {
    unschedule(this, callback);
  }

  unscheduleAllCallbacks(): void {
    unschedule(this);
  }

  /** Has something end with this component. What listens for it elsewhere uses this, so that nobody has to remember. */
  atEnd(release: () => void): void {
    if (this.over) release();
    else this.endings.push(release);
  }

  /** @internal Ends what was to end with it. */
  endAll(): void {
    this.over = true;
    for (const release of this.endings.splice(0)) release();
  }

  /** @internal Starts or ends the component's part in the frames. */
  setLive(live: boolean): void {
    if (live === this.live) return;
    this.live = live;
    if (live) {
      components.add(this);
      this.onEnable();
    } else {
      this.onDisable();
    }
  }
}
