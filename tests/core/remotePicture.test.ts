import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { fetchRemotePicture } from '@/engine/web/remotePicture';

/** The beginning of a PNG, which tells how large it is. */
function headOf(width: number, height: number): Buffer {
  const head = Buffer.from('89504e470d0a1a0a0000000d49484452'.padEnd(66, '0'), 'hex');
  head.writeUInt32BE(width, 16);
  head.writeUInt32BE(height, 20);
  return head;
}

const server = createServer(({ url }, response) => {
  if (url === '/portrait') response.end(headOf(256, 256));
  else if (url === '/huge') response.end(headOf(16_000, 16_000));
  else {
    const send = () => {
      while (response.write(Buffer.alloc(65_536)));
    };
    response.on('drain', send).write(headOf(256, 256));
    send();
  }
});
let site = '';

beforeAll(async () => {
  await new Promise<void>((done) => server.listen(0, '127.0.0.1', done));
  site = `http://127.0.0.1:${(server.address() as AddressInfo).port}`;
});
afterAll(() => server.close());

test('a picture from elsewhere is taken when it is one, and neither endless nor huge', async () => {
  expect((await fetchRemotePicture(`${site}/portrait`)).size).toBe(33);
  await expect(fetchRemotePicture(`${site}/huge`)).rejects.toThrow('16000 x 16000');
  await expect(fetchRemotePicture(`${site}/endless`)).rejects.toThrow('too long');
});
