import { platform } from '../platform';

/** Every append rewrites the whole file in most stores, so a log file goes on in a new one. In characters. */
const mostInLogFile = 524288;

/** Keeps texts under paths. An operation that fails rejects. */
export abstract class QvFileSystem {
  /** Characters that all log files together may hold. */
  readonly logCapacity: number = 31457280;

  /** Where the framework's own files lie: the beginning of their paths. */
  getWritablePath(): string {
    return '';
  }

  /** The names of all entries below a directory; those of deeper levels with their separators. */
  abstract readdir(path: string): Promise<string[]>;
  abstract writeFileAsync(path: string, text: string): Promise<void>;
  abstract unlink(path: string): Promise<void>;
  /** The text of a file, or nothing when there is no such file. */
  protected abstract find(path: string): Promise<string | undefined>;

  /** Rejects when nothing lies there. */
  async access(path: string): Promise<void> {
    await this.readFileAsync(path);
  }

  async mkdir(path: string): Promise<void> {
    await this.writeFileAsync(path, '');
  }

  async readFileAsync(path: string): Promise<string> {
    const text = await this.find(path);
    if (text === undefined) throw new Error(`cannot find: ${path}`);
    return text;
  }

  async appendFileAsync(path: string, text: string): Promise<void> {
    await this.writeFileAsync(path, ((await this.find(path)) ?? '') + text);
  }

  /**
   * Appends to a log file, whose name ends in "_", a time in seconds and ".log". What doesn't fit goes to
   * new files with a later time. Gives the "_" and time of the last one, to go on with.
   */
  async appendLogFile(path: string, text: string): Promise<string> {
    const old = (await this.find(path)) ?? '';
    let target = path;
    let rest = text;
    if (old.length < mostInLogFile) rest = old + text;
    else target = await this.nextLogFile(path);
    while (rest.length > mostInLogFile) {
      await this.writeFileAsync(target, rest.slice(0, mostInLogFile));
      rest = rest.slice(mostInLogFile);
      target = await this.nextLogFile(target);
    }
    await this.writeFileAsync(target, rest);
    return target.slice(target.lastIndexOf('_'), -'.log'.length);
  }

  /** Characters in a file, or in all files of a directory. What cannot be read counts nothing. */
  async statSize(path: string, wholeDirectory: boolean): Promise<number> {
    const paths = wholeDirectory ? (await this.readdir(path)).map((name) => `${path}/${name}`) : [path];
    let size = 0;
    for (const one of paths) size += (await this.find(one).catch(() => undefined))?.length ?? 0;
    return size;
  }

  private async nextLogFile(path: string): Promise<string> {
    const stem = path.slice(0, path.lastIndexOf('_') + 1);
    let second = Math.round(platform.now() / 1000);
    while ((await this.find(`${stem}${second}.log`)) !== undefined) second++;
    return `${stem}${second}.log`;
  }
}

/** The entries below a directory, from the paths of all files and directories. */
export function namesBelow(directory: string, paths: readonly string[]): string[] {
  const start = `${directory}/`;
  return paths
    .filter((path) => path.startsWith(start) && path.length > start.length)
    .map((path) => path.slice(start.length));
}
