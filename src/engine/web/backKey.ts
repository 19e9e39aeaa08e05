import { application } from '../environment';

/** The entry of the browser's history that the key goes back from; `host.quit` leaves it behind, too. */
const AHEAD = 1;

/**
 * Tells the game of the back key of a phone, which else leaves the page. The page stays one entry ahead of its first, made
 * by a touch, since browsers pass over others; after the key it goes forward again.
 */
export function hearBackKey(): void {
  const isAhead = () => history.state === AHEAD;
  window.addEventListener('pointerdown', () => {
    if (!isAhead()) history.pushState(AHEAD, '');
  });
  window.addEventListener('popstate', () => {
    if (isAhead()) return;
    history.forward();
    application.emit('keydown', 'GoBack');
  });
}
