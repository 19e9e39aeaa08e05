import { application, environment } from '../environment';
import { hearBackKey } from './backKey';
import { downloads } from './download';
import { isSharpScreen } from './sharpness';

/** Tells the game what the page knows of the device and of its own state, and goes on telling it. */
export function watchDevice(host: HTMLElement): void {
  environment.userAgent = navigator.userAgent;
  environment.system = /Android/.test(navigator.userAgent)
    ? 'android'
    : /iPhone|iPad|iPod/.test(navigator.userAgent)
      ? 'ios'
      : 'other';
  environment.isSharp = isSharpScreen();
  environment.online = navigator.onLine;
  for (const type of ['online', 'offline']) {
    window.addEventListener(type, () => {
      environment.online = navigator.onLine;
    });
  }

  downloads.tellGone = () => {
    if (environment.isOutdated) return;
    environment.isOutdated = true;
    application.emit('outdated');
  };

  const measure = () => {
    environment.windowWidth = Math.max(1, host.clientWidth);
    environment.windowHeight = Math.max(1, host.clientHeight);
    const style = getComputedStyle(host);
    const pixels = (name: string) => Number.parseFloat(style.getPropertyValue(`--${name}`)) || 0;
    environment.edges = {
      top: pixels('top'),
      right: pixels('right'),
      bottom: pixels('bottom'),
      left: pixels('left'),
    };
  };
  measure();
  new ResizeObserver(() => {
    measure();
    application.emit('resize');
  }).observe(host);

  document.addEventListener('visibilitychange', () => application.emit(document.hidden ? 'hide' : 'show'));
  window.addEventListener('pagehide', () => application.emit('hide'));
  window.addEventListener('keydown', (event) => application.emit('keydown', event.key));
  lockUpright();
  const isAlone = window.parent === window;
  if (environment.system === 'android' && isAlone) hearBackKey();
}

/** Where the browser can; elsewhere the page asks to turn the phone. */
function lockUpright(): void {
  const orientation = screen.orientation as ScreenOrientation & { lock?(way: 'portrait'): Promise<void> };
  orientation?.lock?.('portrait').catch(() => {});
}
