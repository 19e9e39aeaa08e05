import { type ChildProcess, fork } from 'node:child_process';
import { once } from 'node:events';
import { fileURLToPath } from 'node:url';
import { WebSocket } from 'ws';
import { CReqFetchClientBufferMsgPara } from '@/protocol/lobby/personalInfo';
import { attacks } from './attacks';
import { hallFrame, type KnownPlayer } from './hallFrame';

/** Programs that send damaged messages, and players who measure how long answers take. */
const DAMAGERS = 3;
const PROBES = 5;
/** Ms between two questions of one of them. */
const PAUSE = 100;

export interface Flood {
  /** Links that say nothing. */
  links: number;
  /** Damaged messages. */
  runs: number;
  /** Who plays meanwhile, and how many accounts there are. */
  players: number;
  accounts: number;
}

const start = (script: string, ...args: unknown[]): ChildProcess =>
  fork(
    fileURLToPath(new URL(`./${script}.ts`, import.meta.url)),
    args.map((arg) => JSON.stringify(arg)),
  );

/** Asks again and again, and gives the ms that each answer took. */
async function play(port: number, player: KnownPlayer, isOver: () => boolean): Promise<number[]> {
  const socket = new WebSocket(`ws://127.0.0.1:${port}/hall`);
  await once(socket, 'open');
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
  return times;
}

/** Floods real servers while thousands play there, and says what they noticed. All of it stays on this machine. */
export async function fuzzLinks({ links, runs, players, accounts }: Flood): Promise<string> {
  const ways = Object.keys(attacks).length;
  const servers = start('server', { accounts, players: players + PROBES + DAMAGERS + ways });
  let memory = 0;
  const errors = new Set<string>();
  type News = { port?: number; players?: KnownPlayer[]; memory?: number; error?: string };
  const { port = 0, players: known = [] } = await new Promise<News>((done) =>
    servers.on('message', (news: News) => {
      if (news.port) done(news);
      if (news.error) errors.add(news.error.slice(0, 300));
      memory = Math.max(memory, news.memory ?? 0);
    }),
  );
  const probes = known.splice(0, PROBES);
  const crowd = start('crowd');
  crowd.send({ port, players: known.splice(0, players) });
  await once(crowd, 'message');

  const share = { port, frames: runs / DAMAGERS, halfOpen: Math.ceil(links / DAMAGERS) };
  const damagers = known
    .splice(0, DAMAGERS)
    .map((player, index) => start('damager', { ...share, player, home: `127.3.0.${index + 1}` }));
  const attacker = start('attacker');
  attacker.send({ port, players: known });
  const sums = { sent: 0, links: 0 };
  let running = damagers.length;
  for (const damager of damagers) {
    damager.on('message', ({ sent, links }: typeof sums) => {
      sums.sent += sent;
      sums.links += links;
    });
    damager.on('exit', () => running--);
  }
  const times = (await Promise.all(probes.map((player) => play(port, player, () => running === 0)))).flat();
  for (const [name, program] of Object.entries({ attacker, crowd, servers })) {
    if (program.connected) program.disconnect();
    else errors.add(`the ${name} ended too early`);
  }
  if (errors.size > 0) throw new Error(`the servers failed:\n${[...errors].join('\n')}`);
  times.sort((a, b) => a - b);
  const at = (share: number) => times[Math.floor(times.length * share)]?.toFixed(1);
  return [
    `${players} players among ${accounts} accounts, ${ways} attackers, ${links} silent links, and ${sums.sent} damaged messages over ${sums.links} links:`,
    `half of ${times.length} answers came within ${at(0.5)} ms, 99 of 100 within ${at(0.99)} ms, all within ${times.at(-1)?.toFixed(1)} ms;`,
    `the servers took ${(memory / 2 ** 20).toFixed(0)} MB at most`,
  ].join('\n');
}
