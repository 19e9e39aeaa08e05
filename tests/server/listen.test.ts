import {
  existsSync,
  mkdirSync,
  mkdtempSync,
  readdirSync,
  readFileSync,
  readlinkSync,
  rmSync,
  writeFileSync,
} from 'node:fs';
import { Agent, request } from 'node:http';
import { connect } from 'node:net';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { afterAll, beforeAll, expect, it, vi } from 'vitest';
import { WebSocket } from 'ws';
import { openFrame } from '@/protocol/frame';
import { CReqFetchClientBufferMsgPara, CReqUpdateClientBufferMsgPara } from '@/protocol/lobby/personalInfo';
import { msgid } from '@/protocol/msgid';
import { QvBuffer, record, u16 } from '@/records';
import { paths } from '../../server/http/urlConfig';
import { type Listening, listen } from '../../server/listen';
import { openServers } from '../../server/openServers';
import { defaultSettings } from '../../server/settings';
import { requestFrame } from './requestFrame';
import { TestPlayer, testServers } from './TestPlayer';

const folder = mkdtempSync(path.join(tmpdir(), 'tarvo-servers-'));
const lines: string[] = [];
const log = (_: string, line: string) => void lines.push(line);
const PLACES = 30;
let opened: ReturnType<typeof openServers>;
let listening: Listening;

beforeAll(async () => {
  mkdirSync(path.join(folder, 'game'));
  writeFileSync(path.join(folder, 'game', 'index.html'), 'the game');
  writeFileSync(path.join(folder, 'secret.html'), 'not for you');
  writeFileSync(path.join(folder, 'game', '..\\secret.png'), 'not for you');
  const links = { ...defaultSettings.links, mostPerAddress: PLACES };
  opened = openServers(path.join(folder, 'data'), log, { ...defaultSettings, links, standForHosts: true });
  const texts = { '/standin.js': 'a host' };
  listening = await listen(opened.servers, { folder: path.join(folder, 'game'), texts, port: 0 });
});

afterAll(async () => {
  await listening.close();
  await opened.close();
  rmSync(folder, { recursive: true });
});

/** Asks for a path as it is; a browser would tidy it up. */
function get(address: string, agent?: Agent, headers?: Record<string, string>): Promise<string> {
  return new Promise((resolve, reject) => {
    const asked = request({ port: listening.port, path: address, agent, headers }, (answer) => {
      let text = '';
      answer.on('data', (part) => {
        text += part;
      });
      answer.on('end', () => resolve(`${answer.statusCode} ${text}`));
    });
    asked.on('error', reject).end();
  });
}

it('serves the game, its host and its services from one port', async () => {
  expect(await get('/')).toBe('200 the game');
  expect(await get('/standin.js')).toBe('200 a host');
  expect(await get('/unity/cgi/TarvoUrlCfg.json')).toContain('"cur_use":"hk_url"');
  const outside = ['/../secret.html', '/%2e%2e/secret.html', '/..%2fsecret.html', '/..%5csecret.png', '/%00'];
  for (const address of outside) expect(await get(address)).toMatch(/^404/);
  for (const unreadable of ['/%', '//']) expect(await get(unreadable)).toMatch(/^400/);
  expect(lines).toEqual([]);
});

/** Sends the beginning of a request and waits for what comes of it. */
function begin(text: string, hangsUp = false, localAddress?: string): Promise<string> {
  return new Promise((resolve) => {
    let answer = '';
    const socket = connect({ port: listening.port, host: '127.0.0.1', localAddress }, () => {
      socket.write(text);
      if (hangsUp) setTimeout(() => socket.resetAndDestroy(), 50);
    });
    socket.on('data', (part) => {
      answer += part;
    });
    socket.on('error', () => {});
    socket.on('close', () => resolve(answer));
  });
}

it('tells the operator once of a proxy that he has not named', async () => {
  const { settings } = opened.servers;
  const { proxies } = settings;
  const comeThere = () => get('/', undefined, { 'x-forwarded-for': '203.0.113.7' });
  const told = () => lines.filter((line) => line.includes('"proxies" in settings.json')).length;
  await comeThere();
  await comeThere();
  expect(told()).toBe(1);
  settings.proxies = ['127.0.0.1'];
  await comeThere();
  expect(told()).toBe(1);
  settings.proxies = proxies;
});

it('waits for no long text that it does not want, and notes nothing of who breaks off', async () => {
  const post = (address: string, length: number) =>
    `POST ${address} HTTP/1.1\r\nhost: localhost\r\ncontent-length: ${length}\r\n\r\nthe beginning`;
  const logs = '/varnok/cgi-bin/Varnok/Varnok_TransFile';
  expect(await begin(post(`${logs}?uin=5`, 7_000_000))).toContain('{"result":-1}');
  expect(await begin(post(paths.safeLogin, 7_000_000))).toContain('413');
  expect(await begin(post('/elsewhere', 7_000_000))).toContain('405');
  lines.length = 0;
  await begin(post(`${paths.safeLogin}?webskey=secret`, 100), true);
  expect(await get('/')).toBe('200 the game');
  expect(lines).toEqual([]);
});

it('holds few logs that never end', async () => {
  const { uin } = opened.servers.accounts.create(8, 'the writer');
  const head = `POST /varnok/cgi-bin/Varnok/Varnok_TransFile?uin=${uin} HTTP/1.1\r\nhost: localhost`;
  const text = `${head}\r\ncontent-length: 7900000\r\n\r\n${'x'.repeat(7_899_000)}`;
  const answers = Array.from({ length: 15 }, (_, i) => begin(text, false, `127.0.1.${i}`));
  expect(await Promise.race(answers)).toContain('413');
});

/** Asks for a file and breaks off when it begins to come. */
const glance = (address: string) =>
  new Promise<void>((done) => {
    const asked = request({ port: listening.port, path: address }, (answer) => {
      answer.once('data', () => answer.destroy()).on('error', () => {});
      answer.on('close', done);
    });
    asked.on('error', () => {}).end();
  });

it.runIf(existsSync('/proc/self/fd'))(
  'keeps no file open for who closes the page while it loads',
  async () => {
    const song = path.join(folder, 'game', 'song.mp3');
    writeFileSync(song, Buffer.alloc(8_000_000));
    const open = () =>
      readdirSync('/proc/self/fd').filter((file) => {
        // This list has been open, too.
        const link = `/proc/self/fd/${file}`;
        return existsSync(link) && readlinkSync(link) === song;
      });
    await Promise.all(Array.from({ length: PLACES }, () => glance('/song.mp3')));
    await expect.poll(open).toEqual([]);
    expect(await get('/song.mp3')).toHaveLength(8_000_004);
    expect(lines).toEqual([]);
  },
);

it('serves a link one request at a time', async () => {
  const agent = new Agent({ keepAlive: true, maxSockets: 1 });
  const answers = await Promise.all(Array.from({ length: 200 }, () => get('/', agent)));
  expect(new Set(answers)).toEqual(new Set(['200 the game']));
  agent.destroy();
  const flood = await begin('GET / HTTP/1.1\r\nhost: localhost\r\n\r\n'.repeat(1000));
  expect(flood.split('the game').length).toBeLessThan(3);
});

it('serves a proxy that asks anew as soon as it has the last byte', async () => {
  const size = 300_000;
  writeFileSync(path.join(folder, 'game', 'tune.mp3'), Buffer.alloc(size));
  const times = 50;
  const ask = 'GET /tune.mp3 HTTP/1.1\r\nhost: localhost\r\n\r\n';
  const heard = await new Promise<number>((resolve) => {
    const socket = connect(listening.port, '127.0.0.1', () => socket.write(ask));
    let [answers, missing] = [0, 0];
    socket.on('data', (part) => {
      const head = missing > 0 ? 0 : part.indexOf('\r\n\r\n') + 4;
      missing = (missing || size) - (part.length - head);
      if (missing > 0) return;
      if (++answers < times) socket.write(ask);
      else socket.destroy();
    });
    socket.on('error', () => {}).on('close', () => resolve(answers));
  });
  expect(heard).toBe(times);
});

it('keeps a link whose client asks now and then whether it stands, and ends one that does nothing else', async () => {
  const dial = () => new WebSocket(`ws://127.0.0.1:${listening.port}/NewVarnokFerrin:443`);
  const [careful, flood] = [dial(), dial()];
  for (const socket of [careful, flood]) await new Promise((resolve) => socket.once('open', resolve));
  for (let i = 0; i < 10; i++) careful.ping();
  for (let i = 0; i < 1000; i++) flood.ping();
  await new Promise((resolve) => flood.once('close', resolve));
  expect(careful.readyState).toBe(WebSocket.OPEN);
  careful.terminate();
});

it('ends links of which too much waits, and hears all that a player has said before his page is gone', async () => {
  const { servers } = opened;
  const dial = async (place: string) => {
    const socket = new WebSocket(`ws://127.0.0.1:${listening.port}${place}`);
    await new Promise((resolve) => socket.once('open', resolve));
    return socket;
  };
  const ann = new TestPlayer(servers, 'ann');
  const page = await dial('/hall');
  for (let i = 1; i <= 30; i++) {
    const ClientBuffer = new TextEncoder().encode(`${i}`);
    const save = new CReqUpdateClientBufferMsgPara().fill({ ClientBuffer });
    page.send(requestFrame(ann, i, save.msgid, save));
  }
  page.terminate();
  await expect.poll(() => servers.accounts.get(ann.uin)?.clientBuffer).toBe(btoa('30'));

  let heard = 0;
  let work = 1;
  const receive = () => {
    heard++;
    for (const begun = performance.now(); performance.now() < begun + work; );
  };
  const connect = vi.spyOn(servers, 'connect').mockReturnValue({ receive, closed: () => {} });
  const links = await Promise.all(Array.from({ length: 20 }, () => dial('/hall')));
  connect.mockRestore();
  const told = vi.spyOn(WebSocket.prototype, 'emit');
  const count = (event: string) => told.mock.calls.filter(([name]) => name === event).length;
  for (const socket of links) for (let i = 0; i < 5000; i++) socket.send('');
  // Both ends of a link tell it, that of the servers when it has read all that it wants to. A last one may be kept up with.
  await vi.waitFor(() => expect(count('close')).toBeGreaterThanOrEqual(2 * 15), 10_000);
  const read = count('message');
  told.mockRestore();
  work = 0;
  for (const socket of links) socket.terminate();
  expect([heard < 20 * 400, read < 20 * 400]).toEqual([true, true]);
});

it('takes few lines of who sends damaged messages without end, and those of others', async () => {
  const { servers } = opened;
  const ann = new TestPlayer(servers, 'ann');
  const damaged = new (record('Damaged', { half: u16 }))();
  const [endless, other] = ['127.0.2.1', '127.0.2.2'] as const;
  servers.visits.of(endless, () => servers.log('info', 'x'.repeat(500_000)));
  lines.length = 0;
  for (const localAddress of [endless, other]) {
    const socket = new WebSocket(`ws://127.0.0.1:${listening.port}/hall`, { localAddress });
    socket.on('open', () => socket.send(requestFrame(ann, 1, msgid.ID_C2S_BOOK_ROUTE, damaged)));
    await new Promise((resolve) => socket.once('close', resolve));
  }
  expect(lines).toEqual([expect.stringContaining('a link is ended')]);
});

it('waits for a slow line, and for nobody who says nothing', async () => {
  const { http, links } = defaultSettings;
  const { servers } = testServers({
    http: { ...http, patience: 1000 },
    links: { ...links, pingEvery: 500 },
  });
  const { port, close } = await listen(servers, { folder: path.join(folder, 'game'), port: 0 });
  /** Sends a text in parts, one after each pause, and gives the answer. */
  const send = (part: number, text: string, address: string = paths.Feedback, pause = 100) =>
    new Promise<string>((resolve) => {
      const headers = { 'content-length': text.length };
      const asked = request({ port, path: address, method: 'POST', headers }, (answer) => {
        answer.on('data', (told) => resolve(`${told}`));
      });
      asked.on('error', () => resolve('closed')).flushHeaders();
      let sent = 0;
      const sending = setInterval(() => {
        asked.write(text.slice(sent, sent + part));
        sent += part;
        if (sent < text.length && !asked.destroyed) return;
        clearInterval(sending);
        asked.end();
      }, pause);
    });
  const text = 'x'.repeat(60_000);
  const { uin } = servers.accounts.create(8, 'on a train');
  const logs = `/varnok/cgi-bin/Varnok/Varnok_TransFile?uin=${uin}`;
  const dial = (autoPong: boolean) => new WebSocket(`ws://127.0.0.1:${port}/hall`, { autoPong });
  const [present, gone] = [dial(true), dial(false)];
  const isClosed = new Promise((resolve) => gone.once('close', resolve));
  const answers = [send(4000, text), send(1, text), send(9, '--a\r\n\r\nlog\r\n--a--', logs, 1500)];
  expect(await Promise.all(answers)).toEqual(['{"result":0}', 'closed', '{"result":0}']);
  await isClosed;
  expect(present.readyState).toBe(WebSocket.OPEN);
  present.terminate();
  await close();
});

it('leaves places to others when one address opens more connections than it may', async () => {
  // Each player has several.
  const waiting = Array.from({ length: 3 * PLACES }, () => connect(listening.port, '127.0.0.1'));
  let closed = 0;
  for (const socket of waiting) socket.on('error', () => {}).on('close', () => closed++);
  await expect.poll(() => closed).toBeGreaterThanOrEqual(PLACES);
  for (const socket of waiting) socket.destroy();
  await expect.poll(() => get('/')).toBe('200 the game');
});

it('carries frames over a WebSocket, and keeps players', async () => {
  const ann = new TestPlayer(opened.servers, 'ann');
  const socket = new WebSocket(`ws://127.0.0.1:${listening.port}/hall`);
  await new Promise((resolve) => socket.once('open', resolve));
  const id = CReqFetchClientBufferMsgPara.MsgID;
  socket.send(requestFrame(ann, 9, id, new CReqFetchClientBufferMsgPara()));
  const answer = await new Promise<Buffer>((resolve) => socket.once('message', resolve));
  const frame = openFrame(QvBuffer.fromUint8Array(Uint8Array.from(answer)), () => ann.key);
  expect([frame.message.MsgID.tvalue, frame.head.Seq.tvalue]).toEqual([id, 9]);
  socket.close();

  const { accounts, store } = opened.servers;
  const failed = () =>
    accounts.change([ann.uin], (account) => {
      account.coins = 0;
      store.put('half', 1);
      throw new Error('killed');
    });
  expect(failed).toThrow('killed');
  expect([accounts.get(ann.uin)?.coins, store.get('half')]).toEqual([10_000, undefined]);
  expect(store.keys('player/')).toContain(`player/${ann.uin}`);
});

it('keeps the long log of a player as a file, and takes no other long text', async () => {
  const { uin } = new TestPlayer(opened.servers, 'ann');
  const log = 'the dice fell off the table\n'.repeat(10_000);
  const form = `--x\r\nContent-Type: text/plain\r\n\r\n${log}\r\n--x--\r\n`;
  const post = async (address: string) => {
    const answer = await fetch(`http://127.0.0.1:${listening.port}${address}`, {
      method: 'POST',
      body: form,
    });
    return `${answer.status} ${await answer.text()}`;
  };
  expect(await post(`/varnok/cgi-bin/Varnok/Varnok_TransFile?uin=${uin}`)).toBe('200 {"result":0}');
  expect(await post('/varnok/cgi-bin/Varnok/Varnok_TransFile?uin=5')).toBe('200 {"result":-1}');
  const elsewhere = await post('/cgi-bin/CommonMobileCGI/Tarvo_Support_Interface').catch(() => 'closed');
  expect(elsewhere).toMatch(/^(413|closed)/);
  const reports = path.join(folder, 'data', 'reports');
  expect(readdirSync(reports).map((name) => readFileSync(path.join(reports, name), 'utf8'))).toEqual([log]);
});
