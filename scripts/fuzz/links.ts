import { type ChildProcess, fork } from 'node:child_process';
import { once } from 'node:events';
import { cpus, loadavg, setPriority } from 'node:os';
import { fileURLToPath } from 'node:url';
import { WebSocket } from 'ws';
import { CReqFetchClientBufferMsgPara } from '@/protocol/lobby/personalInfo';
import { attacks } from './attacks';
import { playInBrowsers } from './browsers';
import { hallFrame, type KnownPlayer } from './hallFrame';

/** Programs that attack, that send damaged messages, and players who measure how long answers take. */
const ATTACKERS = 4;
const DAMAGERS = 3;
const PROBES = 5;
/** Accounts that each attacker has besides his own. */
const GUESTS = 100;
/** Ms between two questions of one of them. */
const PAUSE = 100;

export interface Flood {
  /** Links that say nothing. */
  links: number;
  /** Who plays meanwhile, and how many accounts there are. */
  players: number;
  accounts: number;
  /** So long answers are measured. */
  seconds: number;
  /** Folder of a built game, with which two browsers play each other meanwhile. */
  game?: string;
}

interface Level {
  memory: number;
  files: number;
  logged: number;
}

/** Players and attackers have machines of their own: here they leave this one to the servers first. */
const LATER = 15;

function start(script: string, ...args: unknown[]): ChildProcess {
  const program = fork(
    fileURLToPath(new URL(`./${script}.ts`, import.meta.url)),
    args.map((arg) => JSON.stringify(arg)),
  );
  if (program.pid && script !== 'server') setPriority(program.pid, LATER);
  return program;
}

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

/** Loads the page again and again, and gives the ms that each time took. */
async function load(port: number, isOver: () => boolean): Promise<number[]> {
  const times: number[] = [];
  while (!isOver()) {
    const asked = performance.now();
    const { status } = await fetch(`http://127.0.0.1:${port}/`);
    if (status !== 200) throw new Error(`the page answers ${status}`);
    times.push(performance.now() - asked);
    await new Promise((done) => setTimeout(done, PAUSE));
  }
  return times;
}

/** Floods real servers while thousands play there, and says what they noticed. All of it stays on this machine. */
export async function fuzzLinks({ links, players, accounts, seconds, game }: Flood): Promise<string> {
  const ways = Object.keys(attacks).length;
  const servers = start('server', {
    game,
    accounts,
    players: players + PROBES + DAMAGERS + ways,
    attackers: ways,
    guests: GUESTS,
  });
  /** How the servers stood every few seconds: to look takes them some ms. */
  const levels: Level[] = [];
  const errors = new Set<string>();
  type News = { port?: number; players?: KnownPlayer[]; level?: Level; error?: string };
  const { port = 0, players: known = [] } = await new Promise<News>((done) =>
    servers.on('message', (news: News) => {
      if (news.port) done(news);
      if (news.error) errors.add(news.error.slice(0, 300));
      if (news.level) levels.push(news.level);
    }),
  );
  const probes = known.splice(0, PROBES);
  const crowd = start('crowd');
  crowd.send({ port, players: known.splice(0, players) });
  await once(crowd, 'message');

  const guests = known.splice(-ways * GUESTS);
  const share = { port, halfOpen: Math.ceil(links / DAMAGERS) };
  const damagers = known
    .splice(0, DAMAGERS)
    .map((player, index) => start('damager', { ...share, player, home: `127.3.0.${index + 1}` }));
  const attackers = Array.from({ length: ATTACKERS }, () => start('attacker'));
  for (const [program, attacker] of attackers.entries()) {
    attacker.send({ port, players: known, guests, guestsOfEach: GUESTS, program, programs: ATTACKERS });
  }
  const damaged = { links: 0, frames: 0 };
  for (const damager of damagers) {
    damager.on('message', ({ sent }: { sent: number }) => {
      damaged.links++;
      damaged.frames += sent;
    });
  }
  const end = performance.now() + seconds * 1000;
  const isOver = () => performance.now() > end;
  const [times, pages, match] = await Promise.all([
    Promise.all(probes.map((player) => play(port, player, isOver))).then((each) => each.flat()),
    load(port, isOver),
    game && playInBrowsers(`http://127.0.0.1:${port}/`),
  ]);
  for (const program of [...attackers, ...damagers, crowd, servers]) {
    if (program.connected) program.disconnect();
    else errors.add(`a program ended too early: ${program.spawnargs.slice(1).join(' ').slice(0, 100)}`);
  }
  // They are too busy to notice that it is over.
  for (const attacker of [...attackers, ...damagers]) attacker.kill('SIGKILL');
  if (errors.size > 0) throw new Error(`the servers failed:\n${[...errors].join('\n')}`);
  const told = (of: string, ms: number[]) => {
    ms.sort((a, b) => a - b);
    const at = (share: number) => ms[Math.floor(ms.length * share)]?.toFixed(1);
    return `half of ${ms.length} ${of} came within ${at(0.5)} ms, 99 of 100 within ${at(0.99)} ms, all within ${ms.at(-1)?.toFixed(1)} ms;`;
  };
  const levelAt = (share: number) => {
    const { memory = 0, files, logged = 0 } = levels[Math.floor((levels.length - 1) * share)] ?? {};
    return `${(memory / 2 ** 20).toFixed(0)} MB, ${files} open files and links, a log of ${(logged / 1e6).toFixed(1)} MB`;
  };
  return [
    `${players} players among ${accounts} accounts, ${ways} attackers, ${links} silent links, and ${damaged.frames} damaged messages over ${damaged.links} links:`,
    told('answers', times),
    told('pages', pages),
    `the servers stood at ${[1 / 3, 2 / 3, 1].map(levelAt).join('; then at ')}`,
    ...(match ? [match] : []),
    `the machine's load was ${loadavg()[0]?.toFixed(0)} on ${cpus().length} cores`,
  ].join('\n');
}
