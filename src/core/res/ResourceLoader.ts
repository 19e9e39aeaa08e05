import { type AssetKind, type Assets, type Loaded, resources } from '@/engine';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { kindOf } from './kindOf';

export type Progress = (done: number, total: number) => void;

/** What follows the path: the kind, the progress callback and the completion; each may be left out or null. */
type Rest = (AssetKind | Progress | Loaded<never> | string | null | undefined)[];

const KINDS: Record<AssetKind, true> = {
  prefab: true,
  spriteFrame: true,
  atlas: true,
  sound: true,
  json: true,
};
const isKind = (value: unknown): value is AssetKind =>
  typeof value === 'string' && Object.hasOwn(KINDS, value);

/** The everyday way to a resource. Every load reports to its completion, with the error when it failed. */
export const ResourceLoader = { loadRes };

/** Loads by path; a loaded asset is answered before the call returns. The use key is not kept. */
function loadRes<K extends AssetKind>(path: string, kind: K, done?: Loaded<Assets[K]>, useKey?: string): void;
function loadRes<K extends AssetKind>(
  path: string,
  kind: K,
  progress: Progress | null,
  done?: Loaded<Assets[K]>,
  useKey?: string,
): void;
function loadRes<Asset = unknown>(path: string, done?: Loaded<Asset>): void;
function loadRes(path: string, ...rest: Rest): void {
  if (typeof path !== 'string') {
    MirvoFacade.getLogger().error(`_dealLoadResArgs error ${[path, ...rest]}`);
    return;
  }
  const kind = isKind(rest[0]) ? rest[0] : kindOf(path);
  const callbacks = rest.filter((argument) => typeof argument === 'function');
  const done = callbacks.at(-1) as Loaded<unknown> | undefined;
  const progress = callbacks.length > 1 ? (callbacks[0] as Progress) : undefined;
  resources.load(path, kind, (error, asset) => {
    if (error) MirvoFacade.getLogger().error(`ResourceLoader.loadRes ${path} failed! error = ${error}`);
    else progress?.(1, 1);
    done?.(error, asset);
  });
}
