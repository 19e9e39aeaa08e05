import { pictureBytes } from './pictures';

const FADE_MS = 200;

/** The screen that the page shows by itself, before any script has come. */
const element = document.getElementById('loading');
const bar = element?.querySelector<HTMLElement>('[role=progressbar]');

performance.mark('loading-screen'); // from here on the bar is at work

/** Bytes of the page and its scripts, which have come when this runs. */
const pageBytes = performance
  .getEntries()
  .reduce((sum, entry) => sum + ((entry as PerformanceResourceTiming).encodedBodySize ?? 0), 0);

/** Fills the bar by the bytes that have arrived, as soon as it is known how many there are. */
export function showLoading(): void {
  const { asked, arrived } = pictureBytes;
  if (!bar || asked === 0) return;
  const part = (pageBytes + arrived) / (pageBytes + asked);
  const percent = Math.floor(100 * part);
  bar.style.setProperty('--done', `${percent}%`);
  bar.ariaValueNow = String(percent);
}

/** Uncovers the game. */
export function endLoading(): void {
  performance.mark('lobby');
  element?.classList.add('over');
  setTimeout(() => element?.remove(), FADE_MS);
}

/** Offers to try once more, when the game could not be loaded. */
export function offerReload(): void {
  const button = element?.querySelector('button');
  if (!button) return;
  button.hidden = false;
  button.addEventListener('click', () => location.reload());
}
