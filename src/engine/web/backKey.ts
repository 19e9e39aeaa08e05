import { application } from '../environment';

/** So often the back key can be pressed without a touch in between. */
const PRESSES = 4;

/** How many entries of the browser's history the key can still use up. */
const left = () => Number(history.state) || 0;

/**
 * Tells the game of the back key of a phone, which else leaves the page. A browser only goes back to entries that
 * were made after a touch, so that each touch makes up for those that are used up; after the last the key leaves.
 */
export function hearBackKey(): void {
  let before = left();
  window.addEventListener('pointerdown', () => {
    while (left() < PRESSES) history.pushState(left() + 1, '');
    before = PRESSES;
  });
  window.addEventListener('popstate', () => {
    const isBack = left() < before;
    before = left();
    if (!isBack) return;
    application.emit('keydown', 'GoBack');
  });
}
