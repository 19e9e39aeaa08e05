import { clock } from '@/base/clock';

const ORDINARY = 1 / 60;
/** A longer gap, in seconds, is no slow frame: the device slept. */
const LONGEST = 1;

/**
 * Calls back for every picture that the screen can show, with the seconds since the last one. While the page is
 * hidden the browser asks for none, and the first one after it counts as an ordinary one.
 */
export function runFrames(frame: (dt: number) => void): void {
  let last = clock.elapsed();
  let wasHidden = false;
  document.addEventListener('visibilitychange', () => {
    wasHidden = true;
  });
  const next = () => {
    requestAnimationFrame(next);
    const now = clock.elapsed();
    const gone = (now - last) / 1000;
    last = now;
    frame(wasHidden || gone > LONGEST ? ORDINARY : gone);
    wasHidden = false;
  };
  requestAnimationFrame(next);
}
