/*
 * Stores texts through the host's synchronous file utilities and keeps the set of known paths in a
 * JSON index in the writable directory. Writing, making a directory and removing touch the real
 * file first and the index after, so a refused operation throws with the index unchanged. Listing
 * and `access` consult the index alone, while `find` goes straight to the file.
 */
import type { NativeFiles } from './hosts';
import { namesBelow, QvFileSystem } from './QvFileSystem';

/** Real files of the Android application, which cannot list a directory: an index file does. */
export class QvNativeFileSystem extends QvFileSystem {
  constructor(private readonly files: NativeFiles) {
    super();
  }

  override getWritablePath(): string {
    // Drops the closing separator: "/data/app/" gives "/data/app", and `indexPath` adds its own
    // slash.
    return this.files.getWritablePath().slice(0, -1);
  }

  override async readdir(path: string): Promise<string[]> {
    return namesBelow(path, [...this.readIndex()].sort());
  }

  override async mkdir(path: string): Promise<void> {
    if (!this.files.createDirectory(path)) throw new Error(`mkdir fail: ${path}`);
    this.writeIndex(this.readIndex().add(path));
  }

  override async access(path: string): Promise<void> {
    if (!this.readIndex().has(path)) throw new Error(`access fail: ${path}`);
  }

  override async writeFileAsync(path: string, text: string): Promise<void> {
    if (!this.files.writeFile(path, text)) throw new Error(`write fail: ${path}`);
    const index = this.readIndex();
    // Rewriting a known file leaves the index alone, which spares a second write.
    if (!index.has(path)) this.writeIndex(index.add(path));
  }

  override async unlink(path: string): Promise<void> {
    if (!this.files.removeFile(path)) throw new Error(`unlink fail: ${path}`);
    const index = this.readIndex();
    if (index.delete(path)) this.writeIndex(index);
  }

  protected override async find(path: string): Promise<string | undefined> {
    return this.files.readFile(path) ?? undefined;
  }

  private get indexPath(): string {
    return `${this.getWritablePath()}/mirvo_fileInfo.json`;
  }

  /**
   * Reads the file anew at each call; without one the set is empty.
   */
  private readIndex(): Set<string> {
    try {
      return new Set(Object.keys(JSON.parse(this.files.readFile(this.indexPath) ?? '{}')));
    } catch {
      return new Set(); // damaged: the files written from now on are found again
    }
  }

  private writeIndex(paths: Set<string>): void {
    this.files.writeFile(
      this.indexPath,
      JSON.stringify(Object.fromEntries([...paths].map((path) => [path, 1]))),
    );
  }
}
