/*
 * Hands each operation to the host's file manager and lets its rejections reach the caller, except
 * that reading a missing file gives undefined.
 */
import type { MiniGameFiles } from './hosts';
import { QvFileSystem } from './QvFileSystem';

/** Real files of the messenger's mini-game host. */
export class QvPelmMinaFileSystem extends QvFileSystem {
  override readonly logCapacity = 3145728;

  constructor(private readonly files: MiniGameFiles) {
    super();
  }

  override getWritablePath(): string {
    return this.files.userDataPath;
  }

  override access(path: string): Promise<void> {
    return this.files.access(path);
  }

  override mkdir(path: string): Promise<void> {
    return this.files.mkdir(path);
  }

  override readdir(path: string): Promise<string[]> {
    return this.files.readdir(path);
  }

  override writeFileAsync(path: string, text: string): Promise<void> {
    return this.files.writeFile(path, text);
  }

  override unlink(path: string): Promise<void> {
    return this.files.unlink(path);
  }

  protected override async find(path: string): Promise<string | undefined> {
    try {
      // Without `await` a rejection would bypass the catch below.
      return await this.files.readFile(path);
    } catch (error) {
      // Only the message tells a missing file from other failures; those are thrown on, so an
      // unreadable file does not pass for an absent one.
      if (/no such file|not exist/.test(String(error))) return undefined;
      throw error;
    }
  }
}
