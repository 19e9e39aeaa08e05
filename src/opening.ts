// The first to run, and a part of the page itself, so that it cannot be lost. It has the game's script come, and while
// that is read, what the first scene shows.
import { firstFiles } from 'virtual:first-files';
import { download, downloadEarly, downloads } from './engine/web/download';
import { endLoading, offerReload, startLoading } from './engine/web/loadingScreen';
import { isSharpScreen } from './engine/web/sharpness';
import type * as Game from './main';

/** The address of a script that the page names: of the host around the game, where there is one, or of the game. */
const scriptOf = (type: 'host' | 'game') =>
  document.querySelector<HTMLScriptElement>(`script[type=${type}]`)?.src ?? '';

/** Some browsers never ask again for a script that they lost once: so it is fetched first. */
async function run(address: string): Promise<unknown> {
  await download(address);
  return import(/* @vite-ignore */ address);
}

async function prepareHost(): Promise<void> {
  const host = scriptOf('host');
  if (host) await run(host);
}

async function fetchGame(): Promise<void> {
  await download(scriptOf('game'));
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
  console.error(error);
  offerReload();
});
