import { type AssetKind, type Assets, type Loaded, resources, type SpriteFrame } from '@/engine';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { after } from '../util/after';
import { kindOf } from './kindOf';

const RETRIES = 6;
const PAUSE_SECONDS = 0.5;

/** Loads a resource that must arrive, whatever its kind. */
export function safeLoadRes<Asset = unknown>(path: string, done: Loaded<Asset>, attempt = 0): void {
  const log = MirvoFacade.getLogger();
  const finish: Loaded<Asset> = (error, asset) => {
    if (error) log.error(`safeLoadRes 1 ${path}`);
    done(error, asset);
  };
  retried<unknown>(
    (loaded) => resources.load(path, kindOf(path), loaded),
    finish as Loaded<unknown>,
    attempt,
  );
}

/** Loads a resource that must arrive. */
export function safeLoadResWithType<K extends AssetKind>(
  path: string,
  kind: K,
  done: Loaded<Assets[K]>,
  attempt = 0,
): void {
  retried((loaded) => resources.load(path, kind, loaded), done, attempt, path);
}

/** Loads a picture from an address. */
export function safeLoad(from: string | { url: string }, done: Loaded<SpriteFrame>, attempt = 0): void {
  const address = typeof from === 'string' ? from : from.url;
  retried((loaded) => resources.loadRemotePicture(address, loaded), done, attempt, address);
}

/** Tries again after a failure, `RETRIES` times at most. What is only lost on its way never fails. */
function retried<Asset>(
  load: (done: Loaded<Asset>) => void,
  done: Loaded<Asset>,
  attempt = 0,
  loggedAs = '',
): void {
  load((error, asset) => {
    if (!error || attempt >= RETRIES) {
      done(error, asset);
      return;
    }
    if (loggedAs) MirvoFacade.getLogger().warn(`try reload res: ${loggedAs}`);
    after(PAUSE_SECONDS, () => retried(load, done, attempt + 1, loggedAs));
  });
}
