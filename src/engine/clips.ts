import { attempt } from '@/base/attempt';
import { type Ease, linear } from './actions';
import { Component } from './Component';
import { Listeners } from './events';
import type { GameNode } from './GameNode';
import { lateness, tellLate } from './lateness';
import { page } from './page';
import { Sprite } from './Sprite';

type Numeric = 'x' | 'y' | 'scale' | 'scaleX' | 'scaleY' | 'rotation' | 'opacity';

/** A value at a time in seconds, and how it is reached from the one before. */
export type Key<T> = readonly [time: number, value: T, ease?: Ease];

/** How one node changes during a clip. Pictures and the active switch jump, all else flows. */
export type Track = { [K in Numeric]?: Key<number>[] } & { frame?: Key<string>[]; active?: Key<boolean>[] };

/** An animation as data. */
export interface Clip {
  seconds: number;
  loop?: boolean;
  /** Node paths below the animated node; "" is the node itself. */
  tracks: Record<string, Track>;
  /** Methods of the node's components, called when the clip passes their time. */
  events?: [time: number, method: string, ...args: unknown[]][];
}

const playing = new Set<Animation>();

/** Lets `dt` seconds pass for every clip that plays on an active node. What is still being drawn waits for that. */
export function tickClips(dt: number): void {
  for (const animation of [...playing])
    if (animation.live && page.shows(animation.node)) attempt(() => animation.advance(dt));
}

/** Whether any clip plays that will come to an end. */
export function isAnythingPlaying(): boolean {
  return [...playing].some((animation) => animation.live && !animation.isLooping);
}

/** Plays named clips on its node and the nodes below it. */
export class Animation extends Component {
  clips: Record<string, Clip> = {};
  /** What `play` without a name plays. */
  defaultClip = '';
  playOnLoad = false;
  speed = 1;

  private readonly heard = new Listeners();
  private clip: Clip | null = null;
  /** The nodes that the clip moves, each with what becomes of it. */
  private parts: (readonly [GameNode, Motions])[] = [];
  private name = '';
  private at = 0;
  /** Seconds of this frame that were over when the clip began. */
  private head = 0;

  override onLoad(): void {
    if (this.playOnLoad) this.play();
  }

  override onDestroy(): void {
    this.stop();
    this.heard.remove();
  }

  get isPlaying(): boolean {
    return playing.has(this);
  }

  /** @internal */
  get isLooping(): boolean {
    return this.clip?.loop === true;
  }

  /** The name of the clip that plays or played last. */
  get current(): string {
    return this.name;
  }

  /** Length of a clip in seconds; 0 for a missing one. */
  duration(name = this.defaultClip): number {
    return this.clips[name]?.seconds ?? 0;
  }

  /** Plays a clip from its beginning; one that is missing ends in the next frame. */
  play(name = this.defaultClip): void {
    this.clip = this.clips[name] ?? null;
    this.parts = [];
    for (const [path, motions] of this.clip ? motionsOf(this.clip) : []) {
      const node = path === '' ? this.node : this.node.find(path);
      if (node) this.parts.push([node, motions]);
    }
    this.name = name;
    this.at = 0;
    this.head = lateness();
    playing.add(this);
    this.show();
  }

  /** Stops without telling that anything has finished. With a name, only if that clip plays. */
  stop(name = this.name): void {
    if (name === this.name) playing.delete(this);
  }

  /** Seconds from the beginning of the clip. */
  get time(): number {
    return this.at;
  }
  set time(value: number) {
    this.at = value;
    this.show();
  }

  /** Hears of 'finished' once for each play that comes to its end; the clip's name is the argument. */
  on(type: 'finished', handler: (clip: string) => void, target?: unknown): void {
    this.heard.add(type, handler, target);
  }
  once(type: 'finished', handler: (clip: string) => void, target?: unknown): void {
    this.heard.add(type, handler, target, true);
  }
  off(type: 'finished', handler?: (clip: string) => void, target?: unknown): void {
    this.heard.remove(type, handler, target);
  }

  /** @internal */
  advance(dt: number): void {
    const clip = this.clip;
    const seconds = clip?.seconds ?? 0;
    const from = this.at;
    this.at += (dt + this.head) * this.speed;
    this.head = 0;
    if (clip?.loop && seconds > 0) {
      const turns = Math.floor(this.at / seconds);
      this.tellEvents(clip, from, turns > 0 ? seconds : this.at);
      this.at -= turns * seconds;
      if (turns > 0) this.tellEvents(clip, -1, this.at);
      this.show();
      return;
    }
    const late = (this.at - seconds) / this.speed;
    this.at = Math.min(this.at, seconds);
    this.show();
    if (clip) this.tellEvents(clip, from === 0 ? -1 : from, this.at);
    // An event may have stopped the clip or begun another.
    if (late < 0 || !playing.has(this) || this.clip !== clip) return;
    playing.delete(this);
    tellLate(late, () => this.heard.emit('finished', [this.name]));
  }

  private tellEvents(clip: Clip, after: number, until: number): void {
    for (const [time, method, ...args] of clip.events ?? []) {
      if (time <= after || time > until) continue;
      for (const part of this.node.components) {
        const callback = (part as unknown as Record<string, unknown>)[method];
        if (typeof callback === 'function') attempt(() => callback.apply(part, args));
      }
    }
  }

  private show(): void {
    for (const [node, motions] of this.parts) pose(node, motions, this.at);
  }
}

/** A track, taken apart for quick reading. */
interface Motions {
  numbers: readonly (readonly [Numeric, Key<number>[]])[];
  frame?: Key<string>[];
  active?: Key<boolean>[];
}

/** By clip, its tracks with their paths: many animations share one clip. */
const known = new WeakMap<Clip, (readonly [string, Motions])[]>();

function motionsOf(clip: Clip): (readonly [string, Motions])[] {
  let motions = known.get(clip);
  if (!motions) {
    motions = Object.entries(clip.tracks).map(([path, { frame, active, ...numbers }]) => [
      path,
      { numbers: Object.entries(numbers) as [Numeric, Key<number>[]][], frame, active },
    ]);
    known.set(clip, motions);
  }
  return motions;
}

function pose(node: GameNode, { numbers, frame, active }: Motions, time: number): void {
  for (const [name, keys] of numbers) node[name] = between(keys, time);
  if (active) node.active = latest(active, time);
  const sprite = frame && node.getComponent(Sprite);
  if (sprite) sprite.frame = latest(frame, time);
}

function latest<T>(keys: Key<T>[], time: number): T {
  let found = keys[0] as Key<T>;
  for (const key of keys) if (key[0] <= time) found = key;
  return found[1];
}

function between(keys: Key<number>[], time: number): number {
  let [from, value] = keys[0] as Key<number>;
  if (time <= from) return value;
  for (let i = 1; i < keys.length; i++) {
    const [at, next, ease = linear] = keys[i] as Key<number>;
    if (time < at) return value + (next - value) * ease((time - from) / (at - from));
    from = at;
    value = next;
  }
  return value;
}
