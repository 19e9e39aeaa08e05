import { type AssetKind, attempt, type Loaded, type Prefab, patiently } from '@/engine';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { SelfMap } from '../util/SelfMap';
import { ResourceLoader } from './ResourceLoader';

/** A path, loaded as the list's own kind, or one with its kind. */
export type ListEntry = string | { name: string; type: AssetKind };

/** Ms that an entry of a list is waited for while nothing comes at all: less than a player waits for the whole. */
const PATIENCE = 8000;

interface List {
  entries: ListEntry[];
  finished: () => void;
  kind: AssetKind;
  /** Ms; less after each entry that has stayed away. */
  patience: number;
}

/**
 * Loads lists of resources ahead of their use, one entry at a time, the last one first, and hands them out by
 * name. A list that is asked for while another one loads waits for its turn.
 */
export class ResourceManager {
  private static instance?: ResourceManager;

  static getInstance(): ResourceManager {
    ResourceManager.instance ??= new ResourceManager();
    return ResourceManager.instance;
  }

  /** Everything loaded so far, under the last part of its path. */
  readonly prefabList = new SelfMap<string, unknown>();
  /** The list that `loadPrefab` takes next. */
  private next: List | null = null;
  private readonly lists: List[] = [];

  /** Names the next list; `finished` is called once, when every entry has come or has been waited for long enough. */
  setLoadPrefabNames(entries: ListEntry[], finished: () => void, kind: AssetKind = 'prefab'): void {
    this.next = { entries: [...entries], finished, kind, patience: PATIENCE };
  }

  /** Starts the list that was named last. */
  loadPrefab(): void {
    if (!this.next) return;
    this.lists.push(this.next);
    this.next = null;
    if (this.lists.length === 1) this.loadNext();
  }

  /** A loaded asset; null when nothing of that name has arrived. */
  getPrefab<Asset = Prefab>(name: string): Asset | null {
    return (this.prefabList.get(name) as Asset | undefined) ?? null;
  }

  private loadNext(): void {
    const list = this.lists[0];
    if (!list) return;
    const entry = list.entries.pop();
    if (!entry) {
      attempt(list.finished);
      this.lists.shift();
      this.loadNext();
      return;
    }
    const { name: path, type } = typeof entry === 'string' ? { name: entry, type: list.kind } : entry;
    const goOn = patiently(
      () => this.loadNext(),
      () => {
        list.patience /= 4;
        this.loadNext();
      },
      list.patience,
    );
    const done: Loaded<unknown> = (error, asset) => {
      if (error) MirvoFacade.getLogger().error(`onLoadFinished prafabName = ${path}`);
      else this.prefabList.set(path.slice(path.lastIndexOf('/') + 1), asset);
      goOn();
    };
    ResourceLoader.loadRes(path, type, done);
  }
}
