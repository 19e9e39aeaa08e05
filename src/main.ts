import { hostsOfPortraits } from '@/core/res/remotePictures';
import { application, resources, setSoundOutput, setStorage, world } from '@/engine';
import { setPage } from '@/engine/page';
import { inTime, watchLine } from '@/engine/patience';
import { PageRenderer } from '@/engine/pixi/PageRenderer';
import { setFonts } from '@/engine/text/fonts';
import { webAssets } from '@/engine/web/assets';
import { watchDevice } from '@/engine/web/device';
import { type Downloads, downloads, goOnWith } from '@/engine/web/download';
import { fontsLoaded, loadFirstFonts, webFonts } from '@/engine/web/fonts';
import { runFrames } from '@/engine/web/frames';
import { embedPage, openTextField, placeOverlays, setOverlayHost } from '@/engine/web/overlays';
import { decodePicture, decodePortrait, decodeRemotePicture } from '@/engine/web/pictures';
import { decodeSound, webSound } from '@/engine/web/sound';
import { browserStore } from '@/engine/web/storage';
import { watchTouches } from '@/engine/web/touches';
import { startGame } from './game';

const options = new URLSearchParams(location.search);
const host = document.getElementById('game') as HTMLElement;

/** Gives the engine what it needs of the page. */
function openPage(): void {
  watchDevice(host);
  watchLine(() => downloads.pieces);
  setOverlayHost(host);
  setStorage(browserStore());
  setFonts(webFonts);
  setSoundOutput(webSound);
  resources.open(webAssets, {
    picture: decodePicture,
    remotePicture: decodeRemotePicture,
    roundPicture: (address) => decodePortrait(address, hostsOfPortraits()),
    sound: decodeSound,
  });
}

/**
 * Resolves when the lobby, or the login, is to be seen. Everything that the first picture needs comes at the same time;
 * some of it was asked for before this script had come.
 */
export async function boot(begun: Downloads): Promise<void> {
  goOnWith(begun);
  openPage();
  const testing = options.has('test') && import('@/engine/web/testing');
  const started = startGame();
  let drawn: PageRenderer | undefined;
  // The login begins with the first frame, long before anything is to be seen.
  runFrames((dt) => {
    const since = performance.now();
    world.frame(dt);
    drawn?.render(since);
    placeOverlays();
  });
  const [renderer] = await Promise.all([
    PageRenderer.create(world.root, options.get('renderer') === 'canvas'),
    inTime(loadFirstFonts()),
  ]);
  host.prepend(renderer.canvas);
  watchTouches(renderer.canvas, host);
  application.on('resize', () => renderer.resize());
  setPage({
    prepare: (picture) => renderer.prepare(picture),
    shows: (node) => renderer.shows(node),
    capture: (node) => renderer.capture(node),
    edit: openTextField,
    embed: embedPage,
  });
  drawn = renderer;
  await started;
  await inTime(fontsLoaded()); // those of the player's language, which the first texts have asked for
  // On the developer's own server "?chat" opens a trial of the chat.
  if (import.meta.env.DEV && options.has('chat')) await import('../scripts/trials/Test');
  renderer.isCovered = false;
  if (testing) window.tarvo = (await testing).testHandle;
}
