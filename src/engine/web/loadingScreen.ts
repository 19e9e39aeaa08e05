import { downloads } from './download';

const STEP_MS = 50;
const FADE_MS = 200;
/** Ms until a lost picture is asked for again. */
const PICTURE_PAUSE = 2000;
/** Ms without a piece of any file after which the player may try once more. */
const PATIENCE = 15_000;

/** The screen that the page shows by itself, before any script has come. */
const element = document.getElementById('loading');
const bar = element?.querySelector<HTMLElement>('[role=progressbar]');
const again = element?.querySelector('button');
again?.addEventListener('click', () => location.reload());

// Its own pictures may be lost as well.
for (const picture of element?.querySelectorAll('img') ?? []) {
  const { src } = picture;
  picture.onerror = () => {
    if (picture.isConnected) setTimeout(() => picture.setAttribute('src', src), PICTURE_PAUSE);
  };
}

/** Has the button come when nothing else does. */
let pieces = 0;
const watch = setInterval(() => {
  if (pieces === downloads.pieces) offerReload();
  pieces = downloads.pieces;
}, PATIENCE);
let steps: ReturnType<typeof setInterval> | undefined;

/** Has the bar fill by the bytes that arrive, from those of the page and its scripts on, which have come. */
export function startLoading(): void {
  performance.mark('loading-screen');
  const pageBytes = performance
    .getEntries()
    .reduce((sum, entry) => sum + ((entry as PerformanceResourceTiming).encodedBodySize ?? 0), 0);
  steps = setInterval(() => {
    const { asked, arrived } = downloads;
    if (!bar || asked === 0) return;
    const percent = Math.floor((100 * (pageBytes + arrived)) / (pageBytes + asked));
    bar.style.setProperty('--done', `${percent}%`);
    bar.ariaValueNow = String(percent);
  }, STEP_MS);
}

/** Uncovers the game. */
export function endLoading(): void {
  performance.mark('lobby');
  clearInterval(steps);
  clearInterval(watch);
  element?.classList.add('over');
  setTimeout(() => element?.remove(), FADE_MS);
}

/** Offers to try once more, when the game could not be loaded or stays away. */
export function offerReload(): void {
  if (again) again.hidden = false;
}
