import { type ChildProcess, fork } from 'node:child_process';
import { fileURLToPath } from 'node:url';
import { WebSocket } from 'ws';
import { CReqFetchClientBufferMsgPara } from '@/protocol/lobby/personalInfo';
import { hallFrame, type KnownPlayer } from './hallFrame';

const ATTACKERS = 3;
/** Ms between two questions of the player. */
const PAUSE = 50;

const start = (script: string, ...args: string[]): ChildProcess =>
  fork(fileURLToPath(new URL(`./${script}.ts`, import.meta.url)), args);

/** Asks again and again, and gives the ms that each answer took. */
async function play(port: number, player: KnownPlayer, isOver: () => boolean): Promise<number[]> {
  const socket = new WebSocket(`ws://127.0.0.1:${port}/hall`);
  await new Promise((done) => socket.once('open', done));
  const times: number[] = [];
  while (!isOver()) {
    const asked = performance.now();
    const answer = new Promise((done, fail) => {
      socket.once('message', done);
      socket.once('close', (code) => fail(new Error(`the player was thrown out: ${code}`)));
    });
    socket.send(hallFrame(player, CReqFetchClientBufferMsgPara.MsgID, times.length + 2));
    await answer;
    socket.removeAllListeners('close');
    times.push(performance.now() - asked);
    await new Promise((done) => setTimeout(done, PAUSE));
  }
  socket.close();
  return times.sort((a, b) => a - b);
}

/** Floods real servers while somebody plays there, and says what he noticed. */
export async function fuzzLinks(halfOpen: number, frames: number): Promise<string> {
  const servers = start('server');
  let memory = 0;
  const errors = new Set<string>();
  type News = {
    port?: number;
    player?: KnownPlayer;
    attacker?: KnownPlayer;
    memory?: number;
    error?: string;
  };
  const {
    port = 0,
    player,
    attacker,
  } = await new Promise<News>((done) =>
    servers.on('message', (news: News) => {
      if (news.port) done(news);
      if (news.error) errors.add(news.error.slice(0, 300));
      memory = Math.max(memory, news.memory ?? 0);
    }),
  );
  const share = { port, attacker, frames: frames / ATTACKERS, halfOpen: Math.ceil(halfOpen / ATTACKERS) };
  const attacks = Array.from({ length: ATTACKERS }, () => start('attacker', JSON.stringify(share)));
  const sums = { sent: 0, links: 0 };
  let running = attacks.length;
  for (const attack of attacks) {
    attack.on('message', ({ sent, links }: typeof sums) => {
      sums.sent += sent;
      sums.links += links;
    });
    attack.on('exit', () => running--);
  }
  const times = await play(port, player as KnownPlayer, () => running === 0);
  servers.disconnect();
  if (errors.size > 0) throw new Error(`the servers failed:\n${[...errors].join('\n')}`);
  const at = (share: number) => times[Math.floor(times.length * share)]?.toFixed(1);
  return `${sums.sent} damaged messages over ${sums.links} links, beside ${halfOpen} silent ones: a player got ${times.length} answers, half of them within ${at(0.5)} ms, 99 of 100 within ${at(0.99)} ms; the servers took ${(memory / 2 ** 20).toFixed(0)} MB at most`;
}
