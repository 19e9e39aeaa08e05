import { application } from '../environment';

/**
 * So many entries of the browser's history the page stays ahead of its first: quick presses use up one each before a busy
 * page hears of them. `host.quit` leaves them behind, too.
 */
const AHEAD = 4;

/**
 * Tells the game of the back key of a phone, which else leaves the page. The entries ahead are made by a touch, since
 * browsers pass over others; after the key the page goes forward again.
 */
export function hearBackKey(): void {
  const getPlace = () => Number(history.state);
  /** Fewer after an update, until the first touch: the release before may have made only some. */
  let ahead = getPlace();
  window.addEventListener('pointerdown', () => {
    while (getPlace() < AHEAD) history.pushState(getPlace() + 1, '');
    ahead = AHEAD;
  });
  window.addEventListener('popstate', () => {
    const used = ahead - getPlace();
    if (used <= 0) return;
    history.go(used);
    application.emit('keydown', 'GoBack');
  });
}
