import { Component } from './Component';
import { Listeners } from './events';

/** What the game may know of the device; a test sets it by hand. */
export const environment = {
  system: 'other' as 'android' | 'ios' | 'other',
  userAgent: '',
  /** The window's size in page pixels. */
  windowWidth: 720,
  windowHeight: 1280,
  /** Page pixels beside the window that a phone's notch and home bar lie over: only grounds reach there. */
  edges: { top: 0, right: 0, bottom: 0, left: 0 },
  /** Whether the screen shows more than one pixel to a unit of the design. */
  isSharp: true,
  online: true,
  /** The servers have a newer release only: what this one has not loaded yet is gone. */
  isOutdated: false,
};

interface ApplicationEvents {
  /** The page or the application went to the background. */
  hide: [];
  show: [];
  resize: [];
  /** The running scene has ended; the next one, of this name, is about to load. */
  sceneEnd: [next: string];
  keydown: [key: string];
  /** From now on the game is outdated. */
  outdated: [];
}

const listeners = new Listeners();

/** Events of the application as a whole. Hide and show may come twice. A component's listeners end with it. */
export const application = {
  on<K extends keyof ApplicationEvents>(
    event: K,
    handler: (...args: ApplicationEvents[K]) => void,
    target?: unknown,
  ) {
    listeners.add(event, handler, target);
    if (target instanceof Component) target.atEnd(() => listeners.remove(undefined, undefined, target));
  },
  off<K extends keyof ApplicationEvents>(event?: K, handler?: (...args: never[]) => void, target?: unknown) {
    listeners.remove(event, handler, target);
  },
  emit<K extends keyof ApplicationEvents>(event: K, ...args: ApplicationEvents[K]) {
    listeners.emit(event, args);
  },
};
