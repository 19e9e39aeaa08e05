import { createServer, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import { onTestFinished } from 'vitest';

/**
 * What becomes of a request for a file: the line breaks at once, or after a while in which a part has come; nobody ever
 * answers; the file is there no longer, and some servers send the game's own page then; or something else comes, which
 * the browser keeps. A file that was packed anew has another length, and its server may not know its type.
 */
export type Fate = 'lost' | 'broken' | 'silent' | 'gone' | 'own page' | 'page' | 'text' | 'packed anew';

/** Ms until a line breaks that has brought a part of a file. */
const BREAKS_AFTER = 1500;

/** Has a request for a file end badly. */
export function suffer(response: ServerResponse, fate: Fate): void {
  if (fate === 'lost') response.destroy();
  if (fate === 'gone') response.writeHead(404).end();
  if (fate === 'page' || fate === 'text') {
    const type = fate === 'page' ? 'text/html' : 'text/plain';
    response.writeHead(200, { 'content-type': type, 'cache-control': 'public, max-age=31536000, immutable' });
    response.end(fate === 'page' ? '<!doctype html><title>Blocked</title>' : 'Blocked');
  }
  if (fate !== 'broken') return;
  response.writeHead(200, { 'content-length': 100_000 }).write('The first part');
  setTimeout(() => response.destroy(), BREAKS_AFTER);
}

/** Serves the game as its own server does, but for some files. Gives its address. */
export async function serveWithout(
  game: string,
  fateOf: (path: string) => Fate | undefined,
): Promise<string> {
  const server = createServer(async (request, response) => {
    const path = request.url?.slice(1) ?? '';
    const fate = fateOf(path);
    const isPackedAnew = fate === 'packed anew';
    if (fate && fate !== 'own page' && !isPackedAnew) suffer(response, fate);
    else {
      const file = await fetch(new URL(fate === 'own page' ? '' : path, game));
      const type = isPackedAnew ? 'application/octet-stream' : (file.headers.get('content-type') ?? '');
      const cacheControl = file.headers.get('cache-control') ?? '';
      response.writeHead(file.status, { 'content-type': type, 'cache-control': cacheControl });
      response.write(Buffer.from(await file.arrayBuffer()));
      response.end(isPackedAnew ? '\0\0' : undefined);
    }
  });
  await new Promise<void>((resolve) => server.listen(0, '127.0.0.1', resolve));
  onTestFinished(() => {
    server.closeAllConnections();
    server.close();
  });
  return `http://127.0.0.1:${(server.address() as AddressInfo).port}/`;
}
