/// <reference types="facebook-instant-games" />
// Starts the game in the page that `npm run build` makes for the Instant Games host: first the host has to be ready.

export {};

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

await FBInstant.initializeAsync();
// The game shows by itself how far it is.
FBInstant.setLoadingProgress(100);
await FBInstant.startGameAsync();
Object.assign(window, {
  openPageInWebview,
  'mirvo-boot-config-isInFacebook': true,
  'mirvo-boot-timing': `the host was ready after ${Math.round(performance.now())} ms`,
});
const game = document.querySelector<HTMLScriptElement>('script[type=game]');
await import(/* @vite-ignore */ new URL(game?.getAttribute('src') ?? '', location.href).href);
