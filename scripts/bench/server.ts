import { setFlagsFromString } from 'node:v8';
import { runInNewContext } from 'node:vm';
import { seededRandom } from '@/base/random';
import { CReqPartInChatMsg } from '@/protocol/lobby/chat';
import { CReqFetchGlobalRankDataMsgPara } from '@/protocol/lobby/ranking';
import { TablePlayer } from '../../tests/server/TablePlayer';
import { testServers } from '../../tests/server/TestPlayer';
import { letSpeak, worldLine } from '../../tests/server/worldLine';
import type { Figure } from '../figures';

/** Tables of four and of two, with 2,000 players. */
const load = [
  { scene: 4452, tables: 200, seats: 4 },
  { scene: 1452, tables: 600, seats: 2 },
];
const ACCOUNTS = 100_000;
/** Others are in the lobby: they hear its chat, and each wishes something so often a second. */
const VISITORS = 500;
const WISHES = 0.04;
const wishes = [
  worldLine('who plays with me?'),
  new CReqFetchGlobalRankDataMsgPara().fill({ StartIndex: 1, RspPlayerNum: 50 }),
];
/** Players come one after the other; then everybody plays, and answers count. */
const ARRIVALS = 30;
const SECONDS = 60;
const TICK = 10;

const MATCHES = Number(process.env.MATCHES ?? 1000);

/**
 * Players who roll and move as soon as their games let them. The server has one core: a request that comes while
 * others are served waits. Only the server's work counts, measured by the clock: the collector's
 * other threads, which work beside it, keep nobody waiting. So the machine should have nothing else to do.
 */
export default async function measureServer(): Promise<Figure[]> {
  const waits = measureAnswers().sort((one, other) => one - other);
  const at = (part: number) => waits[Math.floor(waits.length * part)] ?? 0;
  return [
    {
      name: 'requests a second from 2,000 players at 800 tables and 500 in the lobby',
      value: waits.length / SECONDS,
    },
    { name: 'ms until half of them are answered', value: at(0.5) },
    { name: 'ms until 99 of 100 are', value: at(0.99) },
    { name: `MB that ${MATCHES} matches leave behind`, value: measureMemory() },
  ];
}

function measureAnswers(): number[] {
  const { servers, clock } = testServers();
  const random = seededRandom(1);
  const waits: number[] = [];
  /** When the core is free again, in ms of the clock. */
  let free = 0;

  class Measured extends TablePlayer {
    private inbox: Uint8Array<ArrayBuffer>[] = [];

    override sendBytes(bytes: Uint8Array<ArrayBuffer>): void {
      const arrival = clock.elapsed();
      const start = performance.now();
      super.sendBytes(bytes);
      free = Math.max(free, arrival) + performance.now() - start;
      waits.push(free - arrival);
    }

    // What the player does with an answer is not the server's work.
    protected override take(bytes: Uint8Array<ArrayBuffer>): void {
      this.inbox.push(bytes);
    }

    override step(): void {
      for (const bytes of this.inbox.splice(0)) super.take(bytes);
      super.step();
    }

    override next(id: number) {
      for (const bytes of this.inbox.splice(0)) super.take(bytes);
      return super.next(id);
    }
  }

  servers.store.transaction(() => {
    for (let i = 0; i < ACCOUNTS; i++) servers.accounts.create(8, `absent ${i}`);
  });
  const visitors = Array.from({ length: VISITORS }, (_, i) => new Measured(servers, `visitor ${i}`));
  letSpeak(servers, ...visitors.map(({ uin }) => uin));
  for (const visitor of visitors)
    visitor.connect('/hall').send(CReqPartInChatMsg.MsgID, new CReqPartInChatMsg());

  const players = load.flatMap(({ scene, tables, seats }) =>
    Array.from({ length: tables * seats }, (_, i) => ({
      scene,
      player: new Measured(servers, `player ${scene} ${i}`, random),
    })),
  );
  const waiting = [...players];
  for (let time = 0; time < (ARRIVALS + SECONDS) * 1000; time += TICK) {
    const due = Math.ceil(players.length * (1 - time / (ARRIVALS * 1000)));
    while (waiting.length > Math.max(0, due)) {
      const { player, scene } = waiting.pop() ?? {};
      if (scene) player?.enter(scene).sitDown();
    }
    if (time === ARRIVALS * 1000) waits.length = 0;
    const start = performance.now();
    clock.advance(TICK);
    free = Math.max(free, clock.elapsed()) + performance.now() - start;
    for (const { player } of players) player.step();
    for (const visitor of visitors) {
      visitor.step();
      if (random() > (WISHES * TICK) / 1000) continue;
      const wish = wishes[Math.floor(random() * wishes.length)];
      if (wish) visitor.send(wish.msgid, wish);
    }
  }
  return waits;
}

/** Matches of players who have gone away, one after the other. */
function measureMemory(): number {
  const { servers, clock } = testServers();
  const player = new TablePlayer(servers, 'ann');
  setFlagsFromString('--expose-gc');
  const collect = runInNewContext('gc') as () => void;
  const heap = () => {
    collect();
    return process.memoryUsage().heapUsed / 2 ** 20;
  };
  let before = 0;
  for (let match = 0; match < MATCHES; match++) {
    if (match === Math.floor(MATCHES / 10)) before = heap();
    servers.accounts.change([player.uin], (account) => {
      account.coins = 10_000;
    });
    player.enter(1452).sitDown().disconnect();
    player.told.length = 0;
    player.sent.length = 0;
    clock.advance(5000);
    while (servers.game.lockOf(player.uin)) clock.advance(5000);
    clock.advance(60_000);
  }
  return heap() - before;
}
