// The first to run, and a part of the page itself, so that it cannot be lost. It has the game's script come, and while
// that is read, what the first scene shows.
import { firstFiles } from 'virtual:first-files';
import { download, downloadEarly, downloads } from './engine/web/download';
import { endLoading, offerReload, startLoading } from './engine/web/loadingScreen';
import { isSharpScreen } from './engine/web/sharpness';
import type * as Game from './main';

/** Ms after which a request of the browser's own may have been lost without a word. */
const PATIENCE = 10_000;
/** Ms in which the browser has read a script that was only slow to come. */
const READING = 3000;

/** The address of a script that the page names: of the host around the game, where there is one, or of the game. */
const scriptOf = (type: 'host' | 'game') =>
  document.querySelector<HTMLScriptElement>(`script[type=${type}]`)?.src ?? '';

/** Some browsers never ask again for a script that they lost once: so it is fetched first. */
async function prepareHost(): Promise<void> {
  const host = scriptOf('host');
  if (!host) return;
  await download(host);
  await import(/* @vite-ignore */ host);
}

/** Has the browser itself get a script, which it then reads while it comes. Tells whether it has it. */
async function preload(script: string): Promise<boolean> {
  const link = document.createElement('link');
  link.rel = 'modulepreload';
  link.href = script;
  const answer = new Promise<boolean>((resolve) => {
    link.onload = () => resolve(true);
    link.onerror = () => resolve(false);
  });
  document.head.append(link);
  const silence = (ms: number) => new Promise<null>((resolve) => setTimeout(resolve, ms, null));
  const inTime = await Promise.race([answer, silence(PATIENCE)]);
  if (inTime !== null) return inTime;
  // On a slow line it comes to both at the same time.
  await Promise.race([answer, download(script)]);
  return (await Promise.race([answer, silence(READING)])) ?? false;
}

/**
 * Not on a page that was loaded anew: this may have been because the browser had lost the script. Some browsers tell
 * nothing of the visit; there the page could begin anew for ever.
 */
function mayPreload(): boolean {
  const [visit] = performance.getEntriesByType('navigation') as PerformanceNavigationTiming[];
  return visit?.type === 'navigate' && document.createElement('link').relList.supports('modulepreload');
}

/**
 * The game's script is long, and a slow phone has it half a second sooner when the browser gets it. When that loses it,
 * it is fetched, and the page begins anew with it at hand.
 */
async function fetchGame(): Promise<void> {
  const script = scriptOf('game');
  if (!mayPreload()) await download(script);
  else if (!(await preload(script))) {
    await download(script);
    location.reload();
    await new Promise(() => {}); // until the page has gone
  }
  startLoading();
  // Sooner these would only take its bytes away.
  for (const picture of firstFiles) {
    const { file, bytes } = (!isSharpScreen() && picture.small) || picture;
    downloadEarly(new URL(`assets/${file}`, document.baseURI).href, bytes);
  }
}

async function open(): Promise<void> {
  await Promise.all([prepareHost(), fetchGame()]);
  const { boot }: typeof Game = await import(/* @vite-ignore */ scriptOf('game'));
  await boot(downloads);
  endLoading();
}

open().catch((error) => {
  reportError(error); // the operator hears of it, too
  offerReload();
});
