/// <reference types="facebook-instant-games" />
// Runs before the game in the page that `npm run build` makes for the Instant Games host, which has to be ready first.

import { instantPayments } from './payments';

const pageStyle = 'position:fixed;z-index:100;inset:0;width:100%;height:100%;border:0;background:#fff';
const closeStyle =
  'position:fixed;z-index:101;right:12px;top:calc(12px + var(--top));width:48px;height:48px;border:0;border-radius:50%;background:#1d0d52;color:#fff;font:800 28px/1 sans-serif';

/** Shows another page over the game; the host lets no window open. */
function openPageInWebview(address: string): void {
  const page = document.createElement('iframe');
  page.setAttribute('sandbox', 'allow-scripts allow-forms');
  page.style.cssText = pageStyle;
  page.src = address;
  const close = document.createElement('button');
  close.textContent = '×';
  close.style.cssText = closeStyle;
  close.addEventListener('click', () => {
    page.remove();
    close.remove();
  });
  document.body.append(page, close);
}

/** Ms that the host's kit is waited for until it is asked for anew; each time twice as many. */
const PATIENCE = 5000;

/** The kit comes from the host's own site, by a script of the page, and can be lost as any file. */
async function kitIsThere(): Promise<void> {
  let kit = document.querySelector<HTMLScriptElement>('script[async]');
  for (let patience = PATIENCE; kit && !('FBInstant' in window); patience *= 2) {
    const asked = kit;
    await new Promise((end) => {
      asked.onload = asked.onerror = end;
      setTimeout(end, patience);
    });
    if ('FBInstant' in window) return;
    kit = document.createElement('script');
    kit.src = asked.src;
    asked.replaceWith(kit);
  }
}

await kitIsThere();
await FBInstant.initializeAsync();
// The game shows by itself how far it is.
FBInstant.setLoadingProgress(100);
await FBInstant.startGameAsync();
Object.assign(window, {
  openPageInWebview,
  VantryFbIgPay: instantPayments,
  'mirvo-boot-config-isInFacebook': true,
  'mirvo-boot-timing': `the host was ready after ${Math.round(performance.now())} ms`,
});
