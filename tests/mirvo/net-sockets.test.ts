import type { AddressInfo } from 'node:net';
import { afterEach, beforeEach, expect, it } from 'vitest';
import { WebSocketServer } from 'ws';
import { setClock } from '@/base/clock';
import { probeConnect, runConnectionTest } from '@/mirvo/net/linkTools';
import { openNodeSocket } from '@/mirvo/net/nodeSocket';
import { platform } from '@/mirvo/platform';
import { buildFrame, openFrame } from '@/protocol/frame';
import { QvBuffer, record, u32 } from '@/records';
import { Gateway, newPlayer, player } from './gateway';

const Who = record('Who', { Uin: u32 });
const key = player.encKeyByteArray;

let server: WebSocketServer;
let url: string;

beforeEach(async () => {
  new Gateway();
  setClock();
  platform.openSocket = openNodeSocket;
  server = new WebSocketServer({ port: 0 });
  await new Promise((resolve) => server.once('listening', resolve));
  url = `ws://127.0.0.1:${(server.address() as AddressInfo).port}/hall`;
});
afterEach(() => server.close());

it('speaks over a real socket', async () => {
  server.on('connection', (socket) =>
    socket.on('message', (data: Buffer) => {
      const { head, message, buffer, position } = openFrame(QvBuffer.fromByteArray(data), () => key);
      const who = new Who();
      who.decodeFromBuffer(buffer, position);
      socket.send('no frame');
      socket.send(buildFrame(head, message, who, key));
    }),
  );
  const logger = { debug() {}, info() {}, warn() {}, error() {} };
  const testCase = { msgid: 1, serverType: 2, request: Who, response: Who };
  const answer = await new Promise((resolve) =>
    runConnectionTest(url, { 'fuzzy-assign': true }, {}, logger, testCase, newPlayer(), (result, who) =>
      resolve([result, who?.Uin.tvalue]),
    ),
  );
  expect(answer).toEqual([0, player.uin]);
});

it('finds out whether a gateway is there', async () => {
  const probe = (address: string) =>
    new Promise((resolve) =>
      probeConnect(address, 300, (result, socket) => {
        socket?.close();
        resolve(result);
      }),
    );
  expect(await probe(url)).toBe(0);
  expect(await probe('ws://127.0.0.1:1/hall')).toBe(-1);
});
