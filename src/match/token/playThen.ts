import type { Animation } from '@/engine';

/** Marks the listeners of this file. */
const waiting = {};

/** Plays a clip and calls back when it has ended; never when something else was played or stopped it. */
export function playThen(animation: Animation, clip: string, then: () => void): void {
  animation.off('finished', undefined, waiting);
  animation.on(
    'finished',
    (ended) => {
      animation.off('finished', undefined, waiting);
      if (ended === clip) then();
    },
    waiting,
  );
  animation.play(clip);
}

/** Stops what plays, with what was to follow it. */
export function stopClip(animation: Animation): void {
  animation.stop();
  animation.off('finished', undefined, waiting);
}
