import { mirvo } from '../head/mirvo';
import { platform } from '../platform';
import { settings } from '../settings';
import { SetURLParam } from './urls';

/**
 * Runs a script of another host, if the settings list its address (without the query). Calls back with 0, or with -1
 * when it did not load.
 */
export function loadJSFile(address: string, done: (result: number) => void, async = true): void {
  const [listed = ''] = address.split('?');
  if (!address.startsWith('https://') || !settings.hostScripts.has(listed)) {
    mirvo.logger.error(`script ${listed} is not in the list of host scripts`);
    done(-1);
    return;
  }
  const script = document.createElement('script');
  const end = (result: number) => {
    script.remove();
    done(result);
  };
  script.onload = () => end(0);
  script.onerror = () => end(-1);
  script.async = async;
  const integrity = settings.hostScripts.get(listed);
  if (integrity) {
    script.integrity = integrity;
    script.crossOrigin = 'anonymous';
  }
  script.src = address;
  document.body.append(script);
}

/** Loads the page again; the new parameter keeps caches from answering. */
export function reloadGame(): void {
  const location = platform.location();
  if (location) location.href = SetURLParam(location.href, 'timestamp', platform.now());
}
