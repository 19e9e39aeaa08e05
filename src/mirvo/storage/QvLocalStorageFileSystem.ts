import { platform } from '../platform';
import { namesBelow, QvFileSystem } from './QvFileSystem';

/** Files in the local store. The game's saves lie there too, so the logs stay small. */
export class QvLocalStorageFileSystem extends QvFileSystem {
  override readonly logCapacity = 1_000_000;

  override async readdir(path: string): Promise<string[]> {
    return namesBelow(path, platform.storage.keys());
  }

  override async writeFileAsync(path: string, text: string): Promise<void> {
    platform.storage.setItem(path, text);
  }

  override async unlink(path: string): Promise<void> {
    platform.storage.removeItem(path);
  }

  protected override async find(path: string): Promise<string | undefined> {
    return platform.storage.getItem(path) ?? undefined;
  }
}
