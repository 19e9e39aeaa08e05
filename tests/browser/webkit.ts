import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { connect, createServer } from 'node:net';
import type { Size } from './harness';
import { type OtherBrowser, touchAt } from './OtherBrowser';

export const WEBKIT = '/usr/bin/WebKitWebDriver';
/** Gives it a screen that nobody sees. */
export const SCREEN = 'xvfb-run';

/** The driver's own browser, without its bar. */
const BARE = {
  binary: '/usr/lib/x86_64-linux-gnu/webkit2gtk-4.1/MiniBrowser',
  args: ['--automation', '--full-screen'],
};

/** Opens WebKit, which all browsers of an iPhone are made of, on a screen that nobody sees. */
export async function openWebKit({ width, height }: Size): Promise<OtherBrowser> {
  const port = await freePort();
  const screen = ['-a', '-s', `-screen 0 ${width}x${height}x24`];
  const driver = spawn(SCREEN, [...screen, WEBKIT, `--port=${port}`], {
    stdio: 'ignore',
    detached: true,
  });

  let session = '';
  const ask = async <T>(method: string, path: string, body?: object): Promise<T> => {
    const url = `http://127.0.0.1:${port}/session${session}${path}`;
    const answer = await fetch(url, { method, body: body && JSON.stringify(body) });
    const { value } = await answer.json();
    if (!answer.ok) throw new Error(`${path}: ${value.message}`);
    return value;
  };
  await listening(port);
  const { sessionId } = await ask<{ sessionId: string }>('POST', '', {
    capabilities: { alwaysMatch: { 'webkitgtk:browserOptions': BARE } },
  });
  session = `/${sessionId}`;
  await ask('POST', '/window/rect', { width, height });
  return {
    goTo: (url) => ask('POST', '/url', { url }),
    evaluate: (expression) => ask('POST', '/execute/sync', { script: `return ${expression}`, args: [] }),
    tap: (x, y) => ask('POST', '/actions', { actions: touchAt(x, y) }),
    screenshot: async () => Buffer.from(await ask<string>('GET', '/screenshot'), 'base64'),
    async close() {
      await ask('DELETE', '');
      process.kill(-(driver.pid as number)); // with its screen
    },
  };
}

async function freePort(): Promise<number> {
  const server = createServer().listen(0);
  await once(server, 'listening');
  const { port } = server.address() as { port: number };
  server.close();
  return port;
}

/** Resolves when a program listens on the port. */
async function listening(port: number): Promise<void> {
  for (;;) {
    const socket = connect(port, '127.0.0.1');
    const isOpen = await once(socket, 'connect').then(
      () => true,
      () => false,
    );
    socket.destroy();
    if (isOpen) return;
    await new Promise((resolve) => setTimeout(resolve, 100));
  }
}
