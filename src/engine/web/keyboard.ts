/** Pixels between a text field and the keyboard. */
const GAP = 12;
/** How long a keyboard takes to go away, in ms. */
const LEAVING = 400;

let leaving: ReturnType<typeof setTimeout> | undefined;

/**
 * A keyboard on the screen takes part of the window. The game stays as large as it was, and moves up as far as the field
 * needs to be seen. Its page knows by "writing" why the window is so low. The result lets it down again.
 */
export function liftAbove(host: HTMLElement, field: HTMLElement): () => void {
  clearTimeout(leaving);
  const { style, classList } = host;
  classList.add('writing');
  style.height = `${host.clientHeight}px`;
  style.bottom = 'auto';
  let lifted = 0;
  const lift = () => {
    const { offsetTop, height } = window.visualViewport ?? { offsetTop: 0, height: window.innerHeight };
    const end = field.getBoundingClientRect().bottom + lifted + GAP;
    lifted = Math.max(0, end - offsetTop - height);
    style.transform = lifted > 0 ? `translateY(${-lifted}px)` : '';
  };
  const views = [window, window.visualViewport];
  for (const view of views) view?.addEventListener('resize', lift);
  return () => {
    for (const view of views) view?.removeEventListener('resize', lift);
    style.transform = '';
    // The window gets its size back only when the keyboard has gone.
    leaving = setTimeout(() => {
      style.height = style.bottom = '';
      classList.remove('writing');
      window.scrollTo(0, 0); // iOS leaves the page where the field has been
    }, LEAVING);
  };
}
