import { setClock } from '@/base/clock';
import { seededRandom, setRandomSource } from '@/base/random';
import { netStateManager } from '@/mirvo/net/QvNetStateChecker';
import { platform } from '@/mirvo/platform';
import { buildFrame, openFrame } from '@/protocol/frame';
import { CSHead, MsgHead } from '@/protocol/heads';
import { CRspUnlock } from '@/protocol/platform/relation';
import { fixed, QvBuffer, record, u8 } from '@/records';
import { Gateway, newPlayer, openHall, player } from '../../tests/mirvo/gateway';
import { type Figure, medianOf } from '../figures';

const ROUNDS = 20_000;
const BODY = 100;
const LOSSES = 200;

const Body = record('Body', { Bytes: fixed(u8, BODY) });

function perSecond(work: () => void): Promise<number> {
  return medianOf(5, () => {
    const start = performance.now();
    for (let round = 0; round < ROUNDS; round++) work();
    return (ROUNDS / (performance.now() - start)) * 1000;
  });
}

/** How long the player waits for an answer when the device has its network back, in s, the shortest first. */
function waits(): number[] {
  const gateway = new Gateway();
  let isOnline = true;
  platform.isOnline = () => isOnline;
  gateway.accepts = () => isOnline;
  gateway.onMessage = (message) => message.msgId === 2053 && message.reply(new CRspUnlock());
  netStateManager.start();
  const hall = openHall(gateway, newPlayer());
  const random = seededRandom(1);
  return Array.from({ length: LOSSES }, () => {
    isOnline = false;
    gateway.socket.isCut = true;
    gateway.wait(random() * 60_000);
    isOnline = true;
    const start = gateway.clock.elapsed();
    let isAnswered = false;
    const ask = () =>
      hall.unlock(0, 0, 0, (result) => {
        isAnswered = result === 0;
        if (!isAnswered) gateway.clock.setTimeout(ask, 100);
      });
    ask();
    while (!isAnswered) gateway.wait(10);
    return (gateway.clock.elapsed() - start) / 1000;
  }).sort((a, b) => a - b);
}

export default async function links(): Promise<Figure[]> {
  setRandomSource(seededRandom(1));
  const key = player.encKeyByteArray;
  const body = new Body();
  const build = () => buildFrame(new CSHead(), new MsgHead(), body, key);
  const frame = build();
  const times = waits();
  const figures = [
    { name: `frames of ${BODY} bytes enciphered a second`, value: await perSecond(build) },
    {
      name: `frames of ${BODY} bytes deciphered a second`,
      value: await perSecond(() => openFrame(QvBuffer.fromUint8Array(frame), () => key)),
    },
    { name: 's from the return of the network to an answer, median', value: times[LOSSES / 2] ?? 0 },
    { name: 's from the return of the network to an answer, worst', value: times.at(-1) ?? 0 },
  ];
  // What is measured next runs in real time, and by chance.
  setClock();
  setRandomSource();
  return figures;
}
