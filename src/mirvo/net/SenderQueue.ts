import { attempt } from '@/base/attempt';
import { QvRetException } from '../const/result';
import { mirvo } from '../head/mirvo';
import { QvDelayTask } from '../util/QvTimer';

/** A frame that waits for its turn. */
export interface QueuedFrame {
  msgid: number;
  bytes: Uint8Array<ArrayBuffer>;
  /** Called when the frame has left. */
  sent(): void;
  /** Called in place of it. */
  fail(result: number): void;
}

/** Frames on their way to the socket, the oldest first. */
export class SenderQueue {
  private readonly frames: (QueuedFrame & { deadline?: QvDelayTask })[] = [];

  get length(): number {
    return this.frames.length;
  }

  /** With a time to keep it, in ms, the frame is given up when it is still here then. */
  push(frame: QueuedFrame, cacheTime = 0): void {
    const entry = { ...frame, deadline: undefined as QvDelayTask | undefined };
    if (cacheTime > 0) {
      entry.deadline = new QvDelayTask(`Cache${frame.msgid}`, cacheTime, () => {
        this.frames.splice(this.frames.indexOf(entry), 1);
        frame.fail(QvRetException.ReqCacheTimeOut);
      });
    }
    this.frames.push(entry);
    mirvo.logger.debug(`sender queue holds ${this.frames.length}`);
  }

  shift(): QueuedFrame | undefined {
    const frame = this.frames.shift();
    frame?.deadline?.stop();
    return frame;
  }

  /** Gives up all that wait. */
  flush(): void {
    if (this.frames.length === 0) return;
    mirvo.logger.warn(`${this.frames.length} frames were not sent`);
    const frames = this.frames.splice(0);
    for (const { deadline } of frames) deadline?.stop();
    for (const frame of frames) attempt(() => frame.fail(QvRetException.ReqMsgWaitRspTimeout));
  }
}
