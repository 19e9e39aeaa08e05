import { application, resources, setSoundOutput, setStorage, world } from '@/engine';
import { setPage } from '@/engine/page';
import { PageRenderer } from '@/engine/pixi/PageRenderer';
import { setFonts } from '@/engine/text/fonts';
import { webAssets } from '@/engine/web/assets';
import { watchDevice } from '@/engine/web/device';
import { fontsLoaded, loadFirstFonts, webFonts } from '@/engine/web/fonts';
import { runFrames } from '@/engine/web/frames';
import { endLoading, offerReload, showLoading } from '@/engine/web/loadingScreen';
import { embedPage, openTextField, placeOverlays, setOverlayHost } from '@/engine/web/overlays';
import { decodePicture, decodePortrait, decodeRemotePicture } from '@/engine/web/pictures';
import { decodeSound, webSound } from '@/engine/web/sound';
import { browserStore } from '@/engine/web/storage';
import { watchTouches } from '@/engine/web/touches';
import { startGame } from './game';

const options = new URLSearchParams(location.search);
const host = document.getElementById('game') as HTMLElement;

watchDevice(host);
setOverlayHost(host);
setStorage(browserStore());
setFonts(webFonts);
setSoundOutput(webSound);
resources.open(webAssets, {
  picture: decodePicture,
  remotePicture: decodeRemotePicture,
  roundPicture: decodePortrait,
  sound: decodeSound,
});

/** Everything that the first picture needs comes at the same time. */
async function boot(): Promise<void> {
  const started = startGame();
  const bar = setInterval(showLoading, 50);
  const [renderer] = await Promise.all([
    PageRenderer.create(world.root, options.get('renderer') === 'canvas'),
    loadFirstFonts(),
  ]);
  host.prepend(renderer.canvas);
  watchTouches(renderer.canvas);
  application.on('resize', () => renderer.resize());
  setPage({
    prepare: (picture) => renderer.prepare(picture),
    capture: (node) => renderer.capture(node),
    edit: openTextField,
    embed: embedPage,
  });
  runFrames((dt) => {
    world.frame(dt);
    renderer.render();
    placeOverlays();
  });
  await started;
  await fontsLoaded(); // those of the player's language, which the first texts have asked for
  clearInterval(bar);
  endLoading();
  // On the developer's own server "?chat" opens a trial of the chat.
  if (import.meta.env.DEV && options.has('chat')) await import('../scripts/trials/Test');
  if (options.has('test')) window.tarvo = (await import('@/engine/web/testing')).testHandle;
}

boot().catch((error) => {
  console.error(error);
  offerReload();
});
