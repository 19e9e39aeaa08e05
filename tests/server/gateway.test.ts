import { expect, it } from 'vitest';
import { randomBytes } from '@/base/random';
import { CRequestLoginBZQPara, MSGID_C2S_BZQ_LOGIN } from '@/protocol/gamesvr';
import { ReqBookRouter, RspBookRouter } from '@/protocol/heads';
import { msgid } from '@/protocol/msgid';
import { CNotifyLogOut } from '@/protocol/platform/appStatus';
import { CNotifyClientExeCommond } from '@/protocol/platform/clientCommand';
import { record } from '@/records';
import type { Origin } from '../../server/gateway/origin';
import type { Servers } from '../../server/Servers';
import { defaultSettings } from '../../server/settings';
import { requestFrame } from './requestFrame';
import { TablePlayer } from './TablePlayer';
import { TestPlayer, testServers } from './TestPlayer';

const Nothing = record('Nothing', {});

it('lets in only who shows his own ticket', () => {
  const { servers } = testServers();
  const [ann, ben] = ['ann', 'ben'].map((name) => new TestPlayer(servers, name)) as [TestPlayer, TestPlayer];
  for (const forged of [{ uin: ben.uin }, { ticket: ben.ticket }, { key: ben.key }, { uin: 5 }]) {
    ann.connect('/hall').send(1, new Nothing(), forged);
    expect(ann.closeCode).toBeGreaterThan(4000);
  }
  ann.connect('/hall').send(1, new Nothing());
  expect([ann.closeCode, servers.hall.isOnline(ann.uin)]).toEqual([undefined, true]);
  ann.send(1, new Nothing(), { uin: ben.uin, ticket: ben.ticket });
  expect([ann.closeCode, servers.hall.isOnline(ann.uin)]).toEqual([4005, false]);
});

it('ends all that an earlier login has opened, and all that a player leaves', () => {
  const { servers } = testServers();
  const openAll = (player: TestPlayer) => {
    // The same login with a link of its own
    const twin = Object.create(player) as TestPlayer;
    player.connect('/hall').send(1, new Nothing());
    twin.connect('/gamesvr.3001').send(1, new Nothing());
    return [player, twin] as const;
  };
  const old = openAll(new TestPlayer(servers, 'ann'));
  // Answers to logins are lost on a bad line, and an old request arrives late.
  for (let lost = 0; lost < 9; lost++) new TestPlayer(servers, 'ann');
  const ann = new TestPlayer(servers, 'ann');
  new TestPlayer(servers, 'ann');
  old[0].send(1, new Nothing());
  expect(old.map(({ closeCode }) => closeCode)).toEqual([undefined, undefined]);
  ann.connect('/hall').send(1, new Nothing());
  expect(old.map(({ closeCode }) => closeCode)).toEqual([1000, 1000]);
  const reason = old[0].next(msgid.ID_S2C_NOTIFE_CLIENT_EXE_COMMOND).read(CNotifyClientExeCommond).Value;
  expect(reason.ReLoginSpecInfo.FirstErrCode.tvalue).toBe(10100);
  old[0].connect('/hall').send(1, new Nothing());
  expect(old[0].closeCode).toBe(4009);

  const links = openAll(ann);
  ann.send(CNotifyLogOut.MsgID, new CNotifyLogOut());
  expect(links.map(({ closeCode }) => closeCode)).toEqual([1000, 1000]);
  ann.connect('/hall').send(1, new Nothing());
  expect(ann.closeCode).toBe(4009);
});

it.each([
  ['/hall', 1, new Nothing()],
  ['/gamesvr.3001', MSGID_C2S_BZQ_LOGIN, new CRequestLoginBZQPara()],
])(
  'leaves a player the link that he has opened last, whatever comes late over one that he gave up: %s',
  (path, id, hello) => {
    const { servers } = testServers();
    const ann = new TestPlayer(servers, 'ann');
    const givenUp = (Object.create(ann) as TestPlayer).connect(path);
    ann.connect(path).send(id, hello);
    givenUp.send(id, hello);
    expect([ann.closeCode, givenUp.closeCode]).toEqual([undefined, 1000]);
  },
);

it('does nothing that comes late over a link that its player has given up, since he has asked anew', () => {
  const { servers } = testServers();
  const ann = new TestPlayer(servers, 'ann');
  const former = (Object.create(ann) as TestPlayer).connect('/hall');
  former.send(1, new Nothing());
  ann.connect('/hall').send(1, new Nothing());
  servers.hall.heard = ({ uin }) => {
    throw new Error(`player ${uin} is served`);
  };
  former.send(1, new Nothing());
});

it('believes no frame in clear that others can have overheard', () => {
  const { servers } = testServers();
  const ann = new TestPlayer(servers, 'ann').connect('/hall');
  ann.send(1, new Nothing());
  const overheard = { uin: ann.uin, ticket: ann.ticket };
  const tryFrom = (origin: Origin, key?: Uint8Array<ArrayBuffer>) => {
    let closeCode: number | undefined;
    const close = (code: number) => {
      closeCode = code;
    };
    const frame = requestFrame({ ...overheard, key }, 1, 1, new Nothing());
    servers.connect('/hall', { send: () => {}, close }, origin).receive(frame);
    return closeCode;
  };
  const address = '203.0.113.7';
  expect([tryFrom({ address }), tryFrom({ address }, randomBytes(16))]).toEqual([4008, 4005]);
  // The player himself has noticed nothing.
  expect(ann.closeCode).toBe(undefined);
  expect([tryFrom({ address }, ann.key), tryFrom({ address, isEncrypted: true })]).toEqual([
    undefined,
    undefined,
  ]);
});

it('answers what nobody knows, and tells the operator', () => {
  const { servers, errors } = testServers();
  const ann = new TestPlayer(servers, 'ann').connect('/hall');
  const seq = ann.send(4711, new Nothing());
  expect(ann.next(4711)).toMatchObject({ type: 1, seq });
  expect(errors).toHaveLength(1);
});

it('books the way to the game server', () => {
  const { servers } = testServers();
  const ann = new TestPlayer(servers, 'ann').connect('/gamesvr.3001');
  const reply = ann.ask(7601, new ReqBookRouter().fill({ RouteType: 1, SvrID: 3001 }), RspBookRouter);
  expect([reply.ResultID.tvalue, reply.SvrID.tvalue]).toEqual([0, 3001]);
  expect(ann.connect('/gamesvr.3002').closeCode).toBe(4008);
});

/** Opens links from an address and gives how they ended. */
function dialler(servers: ReturnType<typeof testServers>['servers']) {
  return (address: string, path = '/hall') => {
    const told: { closeCode?: number } = {};
    const close = (code: number) => {
      told.closeCode = code;
    };
    servers.connect(path, { send: () => {}, close }, { address });
    return told;
  };
}

it('has places left for others when some take all that they can', () => {
  const links = { ...defaultSettings.links, most: 100, mostPerAddress: 60 };
  const { servers } = testServers({ links });
  const dial = dialler(servers);
  const isOpen = ({ closeCode }: { closeCode?: number }) => closeCode === undefined;
  const floods = ['203.0.113.1', '203.0.113.2'].map((address) =>
    Array.from({ length: 80 }, () => dial(address)),
  );
  expect(floods.map((flood) => flood.filter(isOpen).length)).toEqual([60, 40]);
  // They give way to a few others, reports to nobody, and between the others it is first come, first served.
  const others = Array.from({ length: 100 }, (_, i) => dial(`198.51.100.${i}`));
  expect(others.filter(isOpen)).toHaveLength(100 - 2);
  expect(floods.map((flood) => flood.filter(isOpen).length)).toEqual([1, 1]);
  expect(isOpen(dial('192.0.2.1', '/NewVarnokFerrin:443'))).toBe(true);
});

/** Comes from an address of a mobile network. */
class Phone extends TablePlayer {
  constructor(
    servers: Servers,
    name: string,
    private readonly address: string,
  ) {
    super(servers, name);
  }

  override connect = (path: string) => super.connect(path, this.address);
}

/** Says hello to the hall, and gives how that ended. */
function greet(player: TestPlayer) {
  player.connect('/hall').send(1, new Nothing());
  return player.closeCode;
}

it('takes no match away for a newcomer, or for who shows no ticket, and lets its player come back', () => {
  const { servers, clock } = testServers({ links: { ...defaultSettings.links, most: 20 } });
  const crowd = Array.from({ length: 20 }, (_, i) => new Phone(servers, `phone ${i}`, '127.64.0.1'));
  for (const player of crowd) player.enter(1452).sitDown();
  const dial = dialler(servers);
  for (let i = 0; i < 200; i++) dial(`203.0.113.${i % 4}`);
  expect(greet(new TestPlayer(servers, 'ann'))).toBe(4008);
  crowd[0]?.disconnect();
  expect(greet(new TestPlayer(servers, 'ben'))).toBe(undefined);
  clock.advance(1000);
  crowd[0]?.enter(1452);
  expect(crowd.filter(({ closeCode }) => closeCode !== undefined)).toEqual([]);
});

it('has a place for a newcomer where a block of addresses has all, though some play there', () => {
  const { servers } = testServers({ links: { ...defaultSettings.links, most: 20 } });
  // Two at one home, who have the most links there, and others with a home each.
  const pair = ['ann', 'ben'].map((name) => new Phone(servers, name, '2001:db8:77:1'));
  for (const player of pair) player.enter(1452).sitDown();
  const idle = Array.from({ length: 18 }, (_, i) => new Phone(servers, `phone ${i}`, `2001:db8:77:${i + 2}`));
  for (const player of idle) greet(player);
  expect(greet(new TestPlayer(servers, 'cat'))).toBe(undefined);
  const closed = (players: TestPlayer[]) => players.filter(({ closeCode }) => closeCode !== undefined).length;
  expect([closed(pair), closed(idle)]).toEqual([0, 1]);
});

it('leaves no machine all places, whatever block of addresses it has', () => {
  const links = { ...defaultSettings.links, most: 300 };
  const { servers } = testServers({ links });
  const dial = dialler(servers);
  const isOpen = ({ closeCode }: { closeCode?: number }) => closeCode === undefined;
  const flood = Array.from({ length: 400 }, (_, i) => dial(`2001:db8:77:${i.toString(16)}`));
  expect(flood.filter(isOpen)).toHaveLength(300);
  // Players of a mobile network, who have a home each in another block, and some neighbours of the flood.
  const others = Array.from({ length: 150 }, (_, i) => dial(`2001:db8:1:${i.toString(16)}`));
  const neighbours = Array.from({ length: 20 }, (_, i) =>
    dial(`2001:db8:77:ff${i.toString(16).padStart(2, '0')}`),
  );
  expect(others.filter(isOpen).length).toBeGreaterThanOrEqual(100);
  expect(neighbours.filter(isOpen)).toHaveLength(20);
  expect([...flood, ...others, ...neighbours].filter(isOpen)).toHaveLength(300);
});

it('leaves a player few links, and the newest ones when his line breaks again and again', () => {
  const { servers, clock } = testServers();
  const ann = new TestPlayer(servers, 'ann').connect('/hall');
  ann.send(1, new Nothing());
  // The same login, each time on a new link; the old ones are not missed yet.
  const links = Array.from({ length: 50 }, () => {
    clock.advance(3000);
    const link = Object.create(ann) as TestPlayer;
    link.connect('/gamesvr.3001').send(1, new Nothing());
    expect(link.closeCode).toBeUndefined();
    return link;
  });
  expect(links.filter(({ closeCode }) => closeCode === undefined)).toEqual(links.slice(-3));
  expect(ann.closeCode).toBeUndefined();
});

it('ends links that flood, send rubbish or say nothing', () => {
  const { servers, clock } = testServers();
  const ann = new TestPlayer(servers, 'ann').connect('/hall');
  for (let i = 0; i < 301; i++) ann.send(1, new Nothing());
  expect(ann.closeCode).toBe(4008);
  // Who comes again has no more than before.
  ann.connect('/gamesvr.3001').send(1, new Nothing());
  expect(ann.closeCode).toBe(4008);
  clock.advance(1000);
  ann.connect('/hall').send(1, new Nothing());
  expect(ann.closeCode).toBe(undefined);

  for (let length = 0; length < 200; length++) {
    ann.connect('/hall').sendBytes(randomBytes(length));
    expect(ann.closeCode).toBeGreaterThan(4000);
  }
  ann.connect('/hall');
  clock.advance(10_000);
  expect(ann.closeCode).toBe(4008);
});
