import { application } from '../environment';

/** Marks the page's second entry in the browser's history, which the back key uses up. */
const BACK_ENTRY = 'back key';

/**
 * Tells the game of the back key of a phone, which else leaves the page. A browser only goes back to an entry that
 * the player has touched something on, so that one is made at each first touch; pressed twice, the key still leaves.
 */
export function hearBackKey(): void {
  window.addEventListener('pointerdown', () => {
    if (history.state !== BACK_ENTRY) history.pushState(BACK_ENTRY, '');
  });
  window.addEventListener('popstate', () => {
    if (history.state === BACK_ENTRY) return;
    application.emit('keydown', 'GoBack');
    application.emit('keyup', 'GoBack');
  });
}
