import { createStore, del, get, keys, set } from 'idb-keyval';
import { namesBelow, QvFileSystem } from './QvFileSystem';

/** Files in the page's database. */
export class QvIndexedDBFileSystem extends QvFileSystem {
  private readonly store = createStore('MIRVO', 'FileSystem');

  override async readdir(path: string): Promise<string[]> {
    return namesBelow(path, await keys<string>(this.store));
  }

  override writeFileAsync(path: string, text: string): Promise<void> {
    return set(path, text, this.store);
  }

  override unlink(path: string): Promise<void> {
    return del(path, this.store);
  }

  protected override find(path: string): Promise<string | undefined> {
    return get<string>(path, this.store);
  }
}
