// Floods the servers: links that are never finished, and damaged messages, as fast as they are taken.
import { connect } from 'node:net';
import { WebSocket } from 'ws';
import { randomBytes, randomInt } from '@/base/random';
import { AGAIN } from './attacks';
import { hallFrame, type KnownPlayer } from './hallFrame';

const { port, player, home, halfOpen } = JSON.parse(process.argv[2] ?? '') as {
  port: number;
  player: KnownPlayer;
  /** The address that it comes from. */
  home: string;
  halfOpen: number;
};
process.on('disconnect', () => process.exit(0));

/** Frames that are sent before the servers are heard. */
const BURST = 400;

/** Two kinds of links that say nothing: one asks for half a page, one is open. Who is thrown out comes again. */
function linger(isHttp: boolean): void {
  const again = () => setTimeout(linger, AGAIN, isHttp);
  if (isHttp) {
    const socket = connect({ port, host: '127.0.0.1', localAddress: home }, () =>
      socket.write('GET / HTTP/1.1\r\nhost: loc'),
    );
    socket.on('error', () => {}).on('close', again);
  } else {
    const socket = new WebSocket(`ws://127.0.0.1:${port}/hall`, { localAddress: home });
    socket.on('error', () => {}).on('close', again);
  }
}
for (let link = 0; link < halfOpen; link++) linger(link % 2 === 0);

/** A frame as the game sends it, or less than that. */
function damagedFrame(): Uint8Array {
  const kind = randomInt(0, 3);
  if (kind === 0) return randomBytes(randomInt(0, 300));
  const frame = hallFrame(player, randomInt(0, 40_000));
  if (kind === 1) return frame.subarray(0, randomInt(0, frame.length - 1));
  if (kind === 2) for (let hit = 0; hit < 3; hit++) frame[randomInt(0, frame.length - 1)] = randomInt(0, 255);
  return frame;
}

while (process.connected) {
  const socket = new WebSocket(`ws://127.0.0.1:${port}/${randomInt(0, 1) ? 'hall' : 'gamesvr.3001'}`, {
    localAddress: home,
  });
  socket.on('error', () => {});
  const isOpen = await new Promise<boolean>((done) => {
    socket.once('open', () => done(true)).once('close', () => done(false));
  });
  if (!isOpen) {
    await new Promise((done) => setTimeout(done, 50));
    continue;
  }
  for (let frame = 0; frame < BURST; frame++) socket.send(damagedFrame());
  process.send?.({ sent: BURST });
  await new Promise((done) => {
    socket.once('close', done);
    setTimeout(() => socket.terminate(), 1000);
  });
}
