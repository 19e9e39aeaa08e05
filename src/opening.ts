// The first to run in the page. The game's own script is large: while it is read, what the first scene shows comes.
import { firstFiles } from 'virtual:first-files';
import { fetchEarly } from './engine/web/download';
import { offerReload, startLoading } from './engine/web/loadingScreen';

/** The page has asked for the game's script by this. */
const script = document.querySelector<HTMLLinkElement>('link[rel=preload][as=script]');

async function open(): Promise<void> {
  // Sooner the files would only take its bytes away.
  if (script?.relList.supports('preload') && performance.getEntriesByName(script.href).length === 0) {
    await new Promise((come) => {
      script.onload = script.onerror = come;
    });
  }
  startLoading();
  for (const { file, bytes } of firstFiles) {
    fetchEarly(new URL(`assets/${file}`, document.baseURI).href, bytes);
  }
  const { boot } = await import('./main');
  await boot();
}

open().catch((error) => {
  console.error(error);
  offerReload();
});
