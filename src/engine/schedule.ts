import type { Component } from './Component';
import { lateness, tellLate } from './lateness';

export type ScheduledCallback = (dt: number) => void;

interface Entry {
  owner: Component;
  callback: ScheduledCallback;
  interval: number;
  /** Calls still to come after the next one. */
  repeat: number;
  /** Seconds until the next call. */
  left: number;
  since: number;
  dead: boolean;
}

let entries: Entry[] = [];

/** Adds a callback of a component, which may be one of its methods; the same callback scheduled again starts anew. */
export function schedule(
  owner: Component,
  callback: ScheduledCallback,
  interval: number,
  repeat: number,
  delay: number,
): void {
  unschedule(owner, callback);
  entries.push({ owner, callback, interval, repeat, left: delay - lateness(), since: 0, dead: false });
}

export function unschedule(owner: Component, callback?: ScheduledCallback): void {
  for (const entry of entries) {
    if (entry.owner === owner && (!callback || entry.callback === callback)) entry.dead = true;
  }
}

/** Lets `dt` seconds pass for every callback whose component is at work. */
export function tickSchedules(dt: number): void {
  const end = entries.length;
  let dead = false;
  for (let i = 0; i < end; i++) {
    const entry = entries[i] as Entry;
    if (!entry.dead && !entry.owner.isValid) entry.dead = true;
    if (!entry.dead && entry.owner.live) advance(entry, dt);
    dead ||= entry.dead;
  }
  if (dead) entries = entries.filter((entry) => !entry.dead);
}

function advance(entry: Entry, dt: number): void {
  entry.left -= dt;
  entry.since += dt;
  while (entry.left <= 1e-9 && !entry.dead && entry.owner.live) {
    const late = Math.max(0, -entry.left);
    const since = entry.since - late;
    entry.since = late;
    if (entry.repeat <= 0) entry.dead = true;
    entry.repeat--;
    entry.left += entry.interval;
    tellLate(late, () => entry.callback.call(entry.owner, since));
    // An interval of 0 means once a frame.
    if (entry.interval <= 0) {
      entry.left = 0;
      return;
    }
  }
}
