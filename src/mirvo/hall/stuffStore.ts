import { mirvo } from '../head/mirvo';
import { getFileSystem } from '../storage/fileSystem';
import { QvConfigFile } from '../storage/QvConfigFile';

const documents = { directory: 'MirvoTransformCache', file: (id: number) => `cfg_${id}.cfg` };
const digests = { directory: 'MirvoTransformHashCache', file: 'cfg_md5.cfg' };

/** Keeps the directory server's documents, and the digests under which it knows them. */
export class StuffStore {
  /** The digest of each document, by its id. */
  private md5Map = new Map<number, string>();

  /** The digest to ask with. One that no content has makes the server send the document. */
  async getStuffMd5(id: number, force = false): Promise<string> {
    if (!force && !this.md5Map.has(id)) await this.readMd5Map();
    if (force || !this.md5Map.has(id)) this.md5Map.set(id, QvConfigFile.getRandomMD5());
    return this.md5Map.get(id) as string;
  }

  private async readMd5Map(): Promise<void> {
    try {
      const text = await getFileSystem().readFileAsync(await pathIn(digests.directory, digests.file));
      const stored: Record<string, string> = JSON.parse(text);
      this.md5Map = new Map(Object.entries(stored).map(([key, md5]) => [Number(key), md5]));
    } catch (error) {
      mirvo.logger.info(`no digests of the stored documents: ${error}`);
    }
  }

  /** The stored text of a document; nothing when there is none. */
  async read(id: number): Promise<string | undefined> {
    try {
      return await getFileSystem().readFileAsync(await pathIn(documents.directory, documents.file(id)));
    } catch (error) {
      mirvo.logger.info(`document ${id} is not stored: ${error}`);
      return undefined;
    }
  }

  /** Keeps a document with its digest. A digest without its text would keep the server from sending it again. */
  async write(id: number, text: string, md5: string): Promise<void> {
    this.md5Map.delete(id);
    await getFileSystem().writeFileAsync(await pathIn(documents.directory, documents.file(id)), text);
    this.md5Map.set(id, md5);
    const stored = JSON.stringify(Object.fromEntries(this.md5Map));
    await getFileSystem().writeFileAsync(await pathIn(digests.directory, digests.file), stored);
  }

  /** Forgets a stored document, and all stored digests. */
  async remove(id: number): Promise<void> {
    await ignoring(getFileSystem().unlink(await pathIn(documents.directory, documents.file(id))));
    await ignoring(getFileSystem().unlink(await pathIn(digests.directory, digests.file)));
  }

  async clear(): Promise<void> {
    mirvo.logger.info('clear all stored documents');
    const files = getFileSystem();
    for (const { directory } of [digests, documents]) {
      const path = `${files.getWritablePath()}/${directory}`;
      const names = await files.readdir(path).catch(() => []);
      for (const name of names) await ignoring(files.unlink(`${path}/${name}`));
    }
  }
}

/** Where a file lies: in its directory, or beside it where none can be made. */
async function pathIn(directory: string, file: string): Promise<string> {
  const files = getFileSystem();
  const root = files.getWritablePath();
  const path = `${root}/${directory}`;
  try {
    await files.access(path).catch(() => files.mkdir(path));
    return `${path}/${file}`;
  } catch (error) {
    mirvo.logger.warn(`no directory ${path}: ${error}`);
    return `${root}/${file}`;
  }
}

async function ignoring(work: Promise<void>): Promise<void> {
  await work.catch(() => {});
}
