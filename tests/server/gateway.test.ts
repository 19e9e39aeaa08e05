import { expect, it } from 'vitest';
import { randomBytes } from '@/base/random';
import { ReqBookRouter, RspBookRouter } from '@/protocol/heads';
import { record } from '@/records';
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
