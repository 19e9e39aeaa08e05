import { attempt } from '@/base/attempt';
import type { QvBuffer } from '@/records';
import { eventManager, type QvEvt } from '../event';
import { mirvo } from '../head/mirvo';

const defaultMaxCount = 50;

/** A link that takes whole frames back. */
interface FrameLink {
  dispatchRecvBuffer(block: ArrayBuffer, isReplay: boolean): void;
}

/** A game-server link: it takes back one inner message at a time. */
interface GameLink {
  dispatchElements(buffer: QvBuffer, position: number, count: number, isReplay: boolean): void;
}

interface Entry {
  what: 'frame' | 'game message' | 'event';
  replay(): void;
}

/** What arrives while the framework is paused, until it goes on. */
export class QvMsgCacheBuffer {
  private readonly entries: Entry[] = [];
  /** Below 0 there is no limit. */
  private maxCacheMsgCount = defaultMaxCount;
  isPaused = false;
  /** What arrives during a replay belongs behind what is being replayed. */
  isReplaying = false;

  cacheWsMsg(link: FrameLink, block: ArrayBuffer): void {
    this.insert({ what: 'frame', replay: () => link.dispatchRecvBuffer(block, true) });
  }

  /** One element of a wrapper message, in a buffer of its own. */
  cacheGameMsg(link: GameLink, buffer: QvBuffer): void {
    this.insert({ what: 'game message', replay: () => link.dispatchElements(buffer, 0, 1, true) });
  }

  cacheWsState(event: QvEvt): void {
    this.insert({ what: 'event', replay: () => eventManager.fireEvent(this, event) });
  }

  getCacheCount(): number {
    return this.entries.length;
  }

  hasRoom(): boolean {
    return this.maxCacheMsgCount < 0 || this.entries.length < this.maxCacheMsgCount;
  }

  /** Entries above the new limit stay. */
  setMaxCacheMsgCount(count: number): void {
    mirvo.logger.info(`message cache limit from ${this.maxCacheMsgCount} to ${count}`);
    this.maxCacheMsgCount = count;
  }

  setPaused(isPaused: boolean): void {
    this.isPaused = isPaused;
  }

  clearCache(): void {
    mirvo.logger.info(`clear ${this.entries.length} cached messages`);
    this.entries.length = 0;
  }

  /** Hands everything back in its order. A handler may pause the framework again: the rest then stays. */
  replayWSMsgEvent(): void {
    mirvo.logger.info(`replay ${this.entries.length} cached messages`);
    this.isReplaying = true;
    for (let left = this.entries.length; left > 0 && !this.isPaused; left--) {
      const entry = this.entries.shift();
      if (!entry) break;
      mirvo.logger.debug(`replay ${entry.what}`);
      attempt(() => entry.replay());
    }
    if (this.entries.length > 0) mirvo.logger.info(`${this.entries.length} cached messages are left`);
    this.isReplaying = false;
  }

  private insert(entry: Entry): void {
    const count = this.entries.length;
    if (!this.hasRoom()) {
      mirvo.logger.warn(`message cache is full with ${count}, a ${entry.what} is lost`);
      return;
    }
    this.entries.push(entry);
    mirvo.logger.debug(`cached a ${entry.what} after ${count}`);
  }
}
