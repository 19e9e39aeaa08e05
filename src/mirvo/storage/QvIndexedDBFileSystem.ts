import { createStore, del, get, keys, set } from 'idb-keyval';
import { namesBelow, QvFileSystem } from './QvFileSystem';

/** Files in the page's database. A page that may not open it rejects here, as other faults do. */
export class QvIndexedDBFileSystem extends QvFileSystem {
  private readonly store = createStore('MIRVO', 'FileSystem');

  override async readdir(path: string): Promise<string[]> {
    return namesBelow(path, await keys<string>(this.store));
  }

  override async writeFileAsync(path: string, text: string): Promise<void> {
    await set(path, text, this.store);
  }

  override async unlink(path: string): Promise<void> {
    await del(path, this.store);
  }

  protected override async find(path: string): Promise<string | undefined> {
    return get<string>(path, this.store);
  }
}
