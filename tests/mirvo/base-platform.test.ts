import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { type HttpReply, type HttpRequest, platform } from '@/mirvo/platform';

const server = createServer(async (request, response) => {
  if (request.url === '/silent') return;
  let body = '';
  for await (const part of request) body += part;
  response.writeHead(request.url === '/busy' ? 503 : 200);
  response.end(`${request.method} ${request.headers['x-seat'] ?? ''} ${body}`);
});
let address: string;

beforeAll(async () => {
  await new Promise<void>((done) => server.listen(0, '127.0.0.1', done));
  address = `http://127.0.0.1:${(server.address() as AddressInfo).port}`;
});
afterAll(() => {
  server.closeAllConnections();
  server.close();
});

const ask = (path: string, more: Partial<HttpRequest> = {}) =>
  new Promise<HttpReply>((done) => platform.request({ url: address + path, ...more }, done));

test('brings the answer, whatever its status', async () => {
  const post: Partial<HttpRequest> = {
    method: 'POST',
    headers: { 'x-seat': '2' },
    body: 'roll',
    timeout: 5000,
  };
  expect(await ask('/', post)).toEqual({ status: 200, text: 'POST 2 roll' });
  expect(await ask('/busy')).toEqual({ status: 503, text: 'GET  ' });
});

test('tells why no answer came', async () => {
  expect(await ask('/silent', { timeout: 20 })).toEqual({ status: 0, text: '', failure: 'timeout' });
  expect(await ask('', { url: 'http://127.0.0.1:1' })).toEqual({ status: 0, text: '', failure: 'network' });
});

test('says nothing after it was cancelled', async () => {
  const done = vi.fn();
  platform.request({ url: `${address}/silent`, timeout: 10 }, done)();
  await new Promise((later) => setTimeout(later, 40));
  expect(done).not.toHaveBeenCalled();
});

test('draws as many random bytes as asked', () => {
  const bytes = platform.randomBytes(70000);
  expect(new Set(bytes.subarray(66000)).size).toBeGreaterThan(200);
});
