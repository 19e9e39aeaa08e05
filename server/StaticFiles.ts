import { createReadStream } from 'node:fs';
import { readdir, readFile, stat } from 'node:fs/promises';
import type { IncomingMessage, ServerResponse } from 'node:http';
import path from 'node:path';
import { Writable } from 'node:stream';
import { pipeline } from 'node:stream/promises';
import { promisify } from 'node:util';
import { brotliCompress } from 'node:zlib';

const types: Readonly<Record<string, string>> = {
  '.css': 'text/css',
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript',
  '.json': 'application/json',
  '.md': 'text/plain; charset=utf-8',
  '.mp3': 'audio/mpeg',
  '.ogg': 'audio/ogg',
  '.png': 'image/png',
  '.svg': 'image/svg+xml',
  '.webp': 'image/webp',
  '.woff2': 'font/woff2',
};
const textTypes = ['.css', '.html', '.js', '.json', '.md', '.svg'];

const compress = promisify(brotliCompress);

/** The files of a built game. Its texts are compressed before anybody asks for them, those of former releases never. */
export class StaticFiles {
  private readonly texts = new Map<string, { plain: Buffer; compressed: Buffer }>();

  private constructor(private readonly folder: string) {}

  /** `texts` are served in place of files, by path: "/index.html". */
  static async open(folder: string, texts: Readonly<Record<string, string>> = {}): Promise<StaticFiles> {
    const files = new StaticFiles(folder);
    const add = async (name: string, plain: Buffer) => {
      files.texts.set(name, { plain, compressed: await compress(plain) });
    };
    const given = Object.entries(texts).map(([name, text]) => add(name, Buffer.from(text)));
    const former = JSON.parse(await readFile(path.join(folder, 'former.json'), 'utf8').catch(() => '{}'));
    const found = (await readdir(folder, { recursive: true }))
      .map((file) => `/${file.split(path.sep).join('/')}`)
      .filter(
        (name) => textTypes.includes(path.extname(name)) && !(name in texts) && !(name.slice(1) in former),
      )
      .map(async (name) => add(name, await readFile(path.join(folder, name))));
    await Promise.all([...given, ...found]);
    return files;
  }

  async answer(request: IncomingMessage, response: ServerResponse): Promise<void> {
    const { method = 'GET', url = '/', headers } = request;
    const asked = decodeURIComponent(new URL(url, 'http://host').pathname);
    const name = path.posix.normalize(asked.endsWith('/') ? `${asked}index.html` : asked);
    const type = types[path.extname(name)];
    const text = this.texts.get(name);
    const file = path.resolve(this.folder, `.${name}`);
    // Some systems also part folders by backslashes.
    const isInside = file.startsWith(path.resolve(this.folder) + path.sep) && !name.includes('\\');
    const found = !text && type && isInside ? await stat(file).catch(() => undefined) : undefined;
    if (!text && !found?.isFile()) {
      response.writeHead(404, { 'content-type': 'text/plain' }).end('There is no such page.');
      return;
    }
    const isCompressed = text && /\bbr\b/.test(String(headers['accept-encoding']));
    const content = isCompressed ? text.compressed : text?.plain;
    // The names of all files but the pages change with their content.
    const isNamedByContent = /-[\w-]{8}\.\w+$/.test(name);
    response.writeHead(200, {
      'content-type': type,
      'content-length': content?.length ?? found?.size,
      'cache-control': isNamedByContent ? 'public, max-age=31536000, immutable' : 'no-cache',
      ...(text && { vary: 'accept-encoding' }),
      ...(isCompressed && { 'content-encoding': 'br' }),
    });
    if (method === 'HEAD' || found?.size === 0) response.end();
    else if (content) response.end(content);
    // Who breaks off closes the file, too. It says nothing of the servers.
    else
      await pipeline(createReadStream(file), answerOf(response, found?.size ?? 0)).catch(() =>
        response.destroy(),
      );
  }
}

/**
 * Takes so many bytes for an answer, which ends with the last one: a proxy that has all of it asks for the next thing at
 * once, on the same connection.
 */
function answerOf(response: ServerResponse, size: number): Writable {
  let left = size;
  const sending = new Writable({
    write(part: Buffer, _encoding, done) {
      const bytes = part.subarray(0, left);
      left -= bytes.length;
      if (left > 0) response.write(bytes, done);
      else response.end(bytes, done);
    },
    final(done) {
      done(left > 0 ? new Error('the file has become shorter') : null);
    },
  });
  response.once('close', () => sending.destroy());
  return sending;
}
