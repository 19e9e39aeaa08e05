import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { onTestFinished } from 'vitest';

/** What becomes of a request for a file: the line breaks, or the file is there no longer. */
type Fate = 'lost' | 'gone' | undefined;

/** Serves the game as its own server does, but for some files. Gives its address. */
export async function serveWithout(game: string, fateOf: (path: string) => Fate): Promise<string> {
  const server = createServer(async (request, response) => {
    const path = request.url?.slice(1) ?? '';
    const fate = fateOf(path);
    if (fate === 'lost') response.destroy();
    else if (fate === 'gone') response.writeHead(404).end();
    else {
      const file = await fetch(new URL(path, game));
      const type = file.headers.get('content-type') ?? '';
      const cacheControl = file.headers.get('cache-control') ?? '';
      response.writeHead(file.status, { 'content-type': type, 'cache-control': cacheControl });
      response.end(Buffer.from(await file.arrayBuffer()));
    }
  });
  await new Promise<void>((resolve) => server.listen(0, '127.0.0.1', resolve));
  onTestFinished(() => {
    server.closeAllConnections();
    server.close();
  });
  return `http://localhost:${(server.address() as AddressInfo).port}/`;
}
