/*
 * Draws a host's dialogs over the page with plain DOM elements. The full-screen ones append a
 * cover of class `host` to the body, and those that return a promise settle it from the click on a
 * button, once the cover has been removed. Each call holds its elements and its timer in a
 * closure, so nothing is shared between two open dialogs. The banner is the exception: it stays in
 * a field, because the next call has to replace it.
 */
import type { Dialogs } from './HostWorld';

/**
 * The layers count: the banner at 99 lies under a cover at 100, and a note at 101 stays readable
 * above both.
 */
const sheet = `
  .host { position: fixed; z-index: 100; inset: 0; display: grid; place-items: end center; background: #0008;
    font: 600 18px/1.4 system-ui, sans-serif; color: #202124; }
  .host > div { box-sizing: border-box; width: min(100%, 460px); max-height: 100%; overflow-y: auto; padding: 24px; border-radius: 24px 24px 0 0;
    background: #fff; white-space: pre-wrap; overflow-wrap: anywhere; }
  .host button { display: block; width: 100%; min-height: 52px; margin-top: 12px; border: 0; border-radius: 26px;
    background: #1a73e8; color: #fff; font: inherit; }
  .host button:last-child { background: #e8eaed; color: #202124; }
  .host iframe { width: 100%; height: 100%; border: 0; background: #fff; }
  .host-note { position: fixed; z-index: 101; left: 50%; bottom: 32px; max-width: 90%; padding: 12px 20px;
    border-radius: 24px; background: #202124; color: #fff; font: 16px system-ui, sans-serif;
    transform: translateX(-50%); }
  .host-banner { position: fixed; z-index: 99; left: calc(50% - 160px); width: 320px; bottom: 0; display: grid;
    place-items: center;
    background: #e8eaed; color: #5f6368; font: 14px system-ui, sans-serif; }`;

/**
 * The text is set as textContent, so markup in a title is shown as it is written. Appending at the
 * end makes the order of calls the order on the screen.
 */
function element(parent: Element, name: string, text = '', className = ''): HTMLElement {
  const made = document.createElement(name);
  made.textContent = text;
  made.className = className;
  parent.append(made);
  return made;
}

/** What the host would show, in plain system looks, so that nobody takes it for the game. */
export class PageDialogs implements Dialogs {
  private strip: HTMLElement | undefined;

  constructor() {
    element(document.head, 'style', sheet);
  }

  /**
   * Settles with the index of the option that was touched, or undefined for Cancel. With the
   * options Buy and It fails, Buy gives 0, so callers must compare with undefined and not test for
   * a falsy answer.
   */
  choose(title: string, options: readonly string[]): Promise<number | undefined> {
    return new Promise((done) => {
      const cover = element(document.body, 'div', '', 'host');
      const box = element(cover, 'div', title);
      const add = (text: string, answer: number | undefined) =>
        element(box, 'button', text).addEventListener('click', () => {
          cover.remove();
          done(answer);
        });
      options.forEach((option, index) => {
        add(option, index);
      });
      // Added last, since the style sheet greys the last button of a cover.
      add('Cancel', undefined);
    });
  }

  /**
   * Settles on the click and not when the time is up. With 3 seconds, a click after two ticks
   * finds `left` at 1 and gives false; after the third tick it gives true.
   */
  watch(title: string, seconds: number): Promise<boolean> {
    return new Promise((done) => {
      const cover = element(document.body, 'div', '', 'host');
      const box = element(cover, 'div');
      const text = element(box, 'div');
      const close = element(box, 'button');
      let left = seconds;
      const show = () => {
        text.textContent = left > 0 ? `${title}: ${left} s` : `${title}: over`;
        close.textContent = left > 0 ? 'Skip' : 'Close';
      };
      const timer = setInterval(() => {
        left--;
        show();
        if (left === 0) clearInterval(timer);
      }, 1000);
      close.addEventListener('click', () => {
        // After an early click the timer would otherwise go on writing into elements that have
        // left the page.
        clearInterval(timer);
        cover.remove();
        done(left <= 0);
      });
      // The interval first fires after a second, so the texts of the start are drawn here.
      show();
    });
  }

  openPage(url: string, hasToolbar: boolean): Promise<void> {
    return new Promise((done) => {
      const cover = element(document.body, 'div', '', 'host');
      const frame = element(cover, 'iframe') as HTMLIFrameElement;
      // Set before the address, because a frame takes on its sandbox when it navigates. Without
      // allow-same-origin the page gets an origin of its own and cannot reach the game's storage
      // or document.
      frame.setAttribute('sandbox', 'allow-scripts allow-forms');
      frame.src = url;
      const close = element(cover, 'button', hasToolbar ? 'Close' : '×');
      // Inline, to override the sheet, which would stretch the button over the full width.
      close.style.cssText = 'position:absolute;right:16px;top:0;width:auto;padding:0 24px';
      close.addEventListener('click', () => {
        cover.remove();
        done();
      });
    });
  }

  note(text: string): void {
    const note = element(document.body, 'div', text, 'host-note');
    setTimeout(() => note.remove(), 3000);
  }

  banner(height: number): void {
    // The old strip goes first, so there is at most one. A height of 0 therefore just takes the
    // banner away.
    this.strip?.remove();
    if (height === 0) return;
    this.strip = element(document.body, 'div', 'Advertisement', 'host-banner');
    this.strip.style.height = `${height}px`;
  }

  close(): void {
    const cover = element(document.body, 'div', '', 'host');
    element(element(cover, 'div', 'The game is closed.'), 'button', 'Start it again').addEventListener(
      'click',
      () => location.reload(),
    );
  }
}
