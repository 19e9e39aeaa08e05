import { expect, test } from 'vitest';
import { seededRandom } from '@/base/random';
import type { SteppedClock } from '@/base/SteppedClock';
import {
  CRequestHelloBZQPara,
  CRequestReadyBZQPara,
  MSGID_C2S_BZQ_HELLO,
  MSGID_C2S_BZQ_READY,
  TLV_TYPE,
} from '@/protocol/gamesvr';
import { TARVO_MSG_NOTIFY_TYPE, TARVO_MSG_REQUEST_TYPE } from '@/protocol/logic';
import { msgid } from '@/protocol/msgid';
import { CNotifyLogin } from '@/protocol/platform/appStatus';
import {
  CReqGenerateDate,
  CReqQueryDateByDateStr,
  CRspGenerateDate,
  CRspQueryDateByDateStr,
} from '@/protocol/platform/dateSvr';
import { CNtfMoneyChangeMsg } from '@/protocol/platform/postSvr';
import { CReqRecommandRoom, CRspRecommandRoom, RECOMMAND_TYPE } from '@/protocol/platform/quick';
import { CReqUnlock, CRspUnlock } from '@/protocol/platform/relation';
import { QvBuffer } from '@/records';
import { accountOfComputer, peersOf } from '../../server/game/computers';
import { Incoming } from '../../server/gateway/messages';
import type { Session } from '../../server/gateway/Session';
import { defaultSettings } from '../../server/settings';
import { TablePlayer } from './TablePlayer';
import { testServers } from './TestPlayer';

const START = 10_000;

/** Hostile messages; more on request. */
const RUNS = Number(process.env.RUNS ?? 20_000);

const isOver = ({ result }: TablePlayer) => result !== undefined && !result.PlayerStatus.tvalue.includes(3);

/** Lets players play until everybody has his final result. */
function playOut(clock: SteppedClock, players: readonly TablePlayer[]): void {
  const most = clock.elapsed() + 3_600_000;
  while (!players.every(isOver)) {
    if (clock.elapsed() > most) throw new Error('the match does not end');
    clock.advance(100);
    for (const player of players) player.step();
  }
}

function newPlayers(count: number, seed = 7) {
  const world = testServers();
  const random = seededRandom(seed);
  const make = (_: unknown, i: number) => new TablePlayer(world.servers, `player ${i}`, random);
  const players = Array.from({ length: count }, make);
  const coins = () => players.map(({ uin }) => world.servers.accounts.get(uin)?.coins ?? 0);
  return { ...world, players, coins };
}

const sum = (numbers: readonly number[]) => numbers.reduce((total, number) => total + number, 0);

test.each([
  ['classic of two', 1452, 2, { undos: 3 }],
  ['classic of four', 4452, 4, {}],
  ['classic with bounties', 30452, 2, {}],
  ['classic of four with bounties', 31452, 4, { undos: 2 }],
  ['power of two', 28452, 2, { usesItems: true }],
  ['power of four', 29452, 4, { usesItems: true, undos: 1 }],
  ['small board', 14452, 2, { usesItems: true }],
])('%s is played to its end, and only the ticket is gone', (_, scene, count, manner) => {
  for (let seed = 1; seed <= 2; seed++) {
    const { clock, players, coins, servers, errors } = newPlayers(count, seed);
    for (const player of players) Object.assign(player, manner).enter(scene).sitDown();
    playOut(clock, players);
    expect(players.flatMap(({ faults }) => faults)).toEqual([]);
    expect(errors).toEqual([]);
    const stake = servers.game.roomOf(scene)?.stake ?? 0;
    expect(sum(coins())).toBe(count * (START - stake * 0.05));
    expect(players.map((player) => player.coins)).toEqual(coins());
    for (const { uin } of players) expect(servers.accounts.get(uin)?.held).toBe(0);
  }
});

test('servers that are to end wait for the last match, and let none begin', async () => {
  const { servers, clock, players, errors } = newPlayers(4);
  const [ann, ben, late, slow] = players as [TablePlayer, TablePlayer, TablePlayer, TablePlayer];
  const seat = (player: TablePlayer) => player.enter(1452).sitDown();
  slow.enter(4452).sitDown();
  for (const player of [ann, ben]) seat(player);
  let hasEnded = false;
  const ending = servers.game.endMatches().then(() => {
    hasEnded = true;
  });
  seat(late);
  playOut(clock, [ann, ben]);
  for (const player of [late, slow]) player.step();
  expect([late.faults, slow.faults]).toEqual([['no seat: 10805'], ['no seat: 10805']]);
  expect(hasEnded).toBe(false);
  ann.send(MSGID_C2S_BZQ_READY, new CRequestReadyBZQPara());
  clock.advance(2000);
  await ending;
  ann.step();
  expect([ann.hasStoodUp, errors]).toEqual([true, []]);
});

test('who waits for his opponent to play again has no other match when the servers are to end', () => {
  const { servers, clock, players } = newPlayers(2);
  const [ann, ben] = players as [TablePlayer, TablePlayer];
  for (const player of players) player.enter(1452).sitDown();
  playOut(clock, players);
  ann.send(MSGID_C2S_BZQ_READY, new CRequestReadyBZQPara());
  void servers.game.endMatches();
  ben.standUp();
  clock.advance(60_000);
  ann.step();
  expect([ann.hasStoodUp, servers.game.tableOf(ann.uin)]).toEqual([true, undefined]);
});

test('two against two: the partner follows his owner, and a pair wins together', () => {
  const { clock, players, coins, errors } = newPlayers(4);
  const [owner, partner, ...others] = players as [TablePlayer, TablePlayer, TablePlayer];
  for (const player of players) player.hasTeams = true;
  owner.enter(26452, [TLV_TYPE.EM_UP_TLV_TEAMUP_CREATE_REQ, { Jeton: 500 }]);
  const { Token, RoomID, ServerID } = owner.team ?? {};
  const invitation = { Owner: owner.uin, Token, RoomID, ServerID };
  partner.enter(26452, [TLV_TYPE.EM_UP_TLV_TEAMUP_JOIN_REQ, invitation]);
  for (const other of others) {
    // A second wish for the same does not take the first one back.
    other
      .enter(26452, [TLV_TYPE.EM_UP_TLV_TEAMUP_CREATE_REQ, { Jeton: 500 }])
      .sitDown()
      .sitDown();
  }
  owner.sitDown();
  playOut(clock, players);
  expect(players.flatMap(({ faults }) => faults)).toEqual([]);
  expect(errors).toEqual([]);
  expect(Math.abs(owner.seat - partner.seat)).toBe(2);
  expect(coins()[0]).toBe(coins()[1]);
  expect(coins().sort()).toEqual([9500, 9500, 10450, 10450].sort());
});

test('a team whose partners have both left has lost, however well it stood', () => {
  const { clock, players, coins, servers } = newPlayers(4);
  for (const player of players)
    player.enter(26452, [TLV_TYPE.EM_UP_TLV_TEAMUP_CREATE_REQ, { Jeton: 500 }]).sitDown();
  clock.advance(4000);
  for (const player of players) player.step();
  const { live } = servers.game.tableOf(players[0]?.uin ?? 0) ?? {};
  for (const seat of [0, 2]) live?.match.seats[seat]?.tokens.fill(56);
  live?.match.winners.push(2);
  const leaving = players.filter(({ seat }) => seat % 2 === 0);
  for (const player of leaving) player.standUp();
  clock.advance(5000);
  expect(coins()).toEqual(players.map((player) => (leaving.includes(player) ? 9500 : 10_450)));
  const stayer = players.find(({ seat }) => seat === 1);
  stayer?.step();
  expect(stayer?.result?.SeatID.tvalue).toEqual([1, 3, 2, 0]);
});

test('friends wait for each other in their room, and its owner starts the match', () => {
  const { clock, players, coins, errors, servers } = newPlayers(3);
  const [owner, friend, third] = players as [TablePlayer, TablePlayer, TablePlayer];
  const options = [1, 2, 0xf4, 1, 0, 0];
  const created = new CReqGenerateDate().fill({ SceneID: 22452, NickName: 'Ann', Reserve: options });
  const { DateInfo } = owner.connect('/hall').ask(16101, created, CRspGenerateDate);
  const number = DateInfo.DateStr.tvalue;
  expect(number).toMatch(/^\d{6}$/);
  const search = new CReqQueryDateByDateStr().fill({ DateStr: number });
  const found = friend.connect('/hall').ask(16109, search, CRspQueryDateByDateStr);
  expect([...found.Reserve.tvalue]).toEqual(options);
  expect([found.CreateUin.tvalue, found.CreaterNickName.tvalue]).toEqual([owner.uin, 'Ann']);

  const key = { DateInfo: { DateID: found.DateIdInfo.DateID.tvalue, DateStr: number } };
  for (const player of players) player.enter(22452).sitDown([TLV_TYPE.EM_UP_TLV_APPOINTMENT_KEY, key]);
  const start = () => owner.play(TARVO_MSG_REQUEST_TYPE.CMD_REQUEST_START_GAME);
  for (const player of [owner, friend]) player.send(15810, new CRequestReadyBZQPara());
  start();
  clock.advance(5000);
  for (const player of players) player.step();
  expect(players.map(({ seat }) => seat)).toEqual([0, 2, 1]);
  expect(owner.turn).toBe(-1);
  third.send(15810, new CRequestReadyBZQPara());
  friend.play(TARVO_MSG_REQUEST_TYPE.CMD_REQUEST_START_GAME);
  start();
  playOut(clock, players);
  expect(players.flatMap(({ faults }) => faults)).toEqual([]);
  expect(errors).toEqual([]);
  expect(coins().sort()).toEqual([START + 500, START - 75, START - 500].sort());

  // Without its owner a room is closed. Who looks at his result is not disturbed by it.
  friend.send(15810, new CRequestReadyBZQPara());
  owner.standUp();
  expect(servers.game.friendsRoom(Number(number), 0)).toBeUndefined();
  clock.advance(100);
  for (const player of [friend, third]) player.step();
  const closing = TARVO_MSG_NOTIFY_TYPE.CMD_NOTIFY_PRIVATE_ROOM_CLOSE;
  expect([friend, third].map(({ heard }) => heard.includes(closing))).toEqual([true, false]);
  expect(third.hasStoodUp).toBe(true);
});

test('a player who has himself forgotten during a match costs the other nothing', () => {
  const { clock, players, coins, servers, errors } = newPlayers(2);
  const [ann, ben] = players as [TablePlayer, TablePlayer];
  for (const player of players) player.enter(1452).sitDown();
  clock.advance(5000);
  servers.accounts.remove(ben.uin);
  servers.game.drop(ben.uin);
  playOut(clock, [ann]);
  expect([START + 450, START - 500]).toContain(coins()[0]);
  expect(servers.accounts.get(ann.uin)?.held).toBe(0);
  expect(errors).toEqual([]);
});

test('a match that begins while the device sleeps costs nothing, though its link is still open', () => {
  const { clock, players, coins, servers } = newPlayers(2);
  const [ann, ben] = players as [TablePlayer, TablePlayer];
  for (const player of players) player.enter(1452).sitDown();
  for (let step = 0; step < 350; step++) {
    clock.advance(100);
    ben.step();
  }
  expect([servers.game.lockOf(ann.uin), coins()[0], servers.game.lockOf(ben.uin)?.scene]).toEqual([
    undefined,
    START,
    1452,
  ]);
});

test('computer players take the free seats after three seconds', () => {
  const { clock, players, errors } = newPlayers(1);
  const [ann] = players as [TablePlayer];
  ann.enter(4452).sitDown();
  clock.advance(2900);
  expect(ann.told).toEqual([]);
  playOut(clock, players);
  expect(ann.faults).toEqual([]);
  expect(errors).toEqual([]);
});

test("in a newcomer's first three matches computer players are of about his level, and spare his tokens", () => {
  const levels = peersOf(0).map(({ uin }) => accountOfComputer(uin, defaultSettings)?.experience ?? 0);
  expect(Math.max(...levels)).toBeLessThan(104); // level 5
  expect(new Set(peersOf(0).map(({ portrait }) => portrait)).size).toBeGreaterThan(3);

  /** Tokens that a player has lost in matches against three of them. */
  const losses = (matches: number) => {
    let lost = 0;
    for (let seed = 1; seed <= 2; seed++) {
      const { clock, players, servers } = newPlayers(1, seed);
      const [ann] = players as [TablePlayer];
      servers.accounts.change([ann.uin], ({ statistics }) => {
        for (const kind of statistics.kinds.slice(1, 2)) kind.lost = matches;
      });
      ann.enter(4452).sitDown();
      clock.advance(3100);
      const live = servers.game.tableOf(ann.uin)?.live;
      playOut(clock, players);
      lost += live?.match.seats[ann.seat]?.losses ?? 0;
    }
    return lost;
  };
  expect(2 * losses(0)).toBeLessThan(losses(3));
});

test('computer players go easy on a newcomer at low stakes only, and as often as he has won', () => {
  const { clock, players, servers } = newPlayers(2);
  const [ann, ben] = players as [TablePlayer, TablePlayer];
  servers.accounts.change([ben.uin], (account) => {
    account.coins = 50_000;
  });
  const isSpared = (scene: number) => {
    for (const player of players) player.enter(scene).sitDown();
    clock.advance(5000);
    const table = servers.game.tableOf(ann.uin);
    const guest = table?.guests[ann.seat] ?? table?.people.find(({ profile }) => profile.uin === ann.uin);
    const isNewcomer = guest && table?.isNewcomer(guest);
    for (const player of players) player.play(TARVO_MSG_REQUEST_TYPE.CMD_REQUEST_UPDATE_SKIN_INFO);
    // She wins though nobody has moved.
    for (const player of [ben, ann]) {
      player.standUp();
      clock.advance(5000);
    }
    return isNewcomer;
  };
  expect([3452, 1452, 1452, 1452].map(isSpared)).toEqual([false, true, true, false]);
});

test('computer players take the free items when a person has taken his, and use them', () => {
  const { clock, players, servers } = newPlayers(1);
  const [ann] = players as [TablePlayer];
  servers.accounts.change([ann.uin], ({ statistics }) => {
    for (const kind of statistics.kinds) kind.lost = 3;
  });
  ann.enter(29452).sitDown();
  clock.advance(7000);
  const live = servers.game.tableOf(ann.uin)?.live;
  const others = () => (live?.match.seats ?? []).filter((_, seat) => seat !== ann.seat);
  const rounds = (count: number) => {
    for (let step = 0; step < count * 200; step++) {
      clock.advance(100);
      ann.step();
    }
  };
  rounds(1);
  expect(others().map(({ hasGift }) => hasGift)).toEqual([false, false, false]);
  live?.takeGift(ann.seat);
  rounds(4);
  expect(others().map(({ hasGift }) => hasGift)).toEqual([true, true, true]);
  expect(others().some(({ items }) => items[3] === 0)).toBe(true);
});

test.each([0, 2])('computer players take back as many rolls as the person at their table: %i', (undos) => {
  const { clock, players, servers } = newPlayers(1);
  const [ann] = players as [TablePlayer];
  ann.undos = undos;
  ann.enter(4452).sitDown();
  servers.accounts.change([ann.uin], ({ statistics }) => {
    for (const kind of statistics.kinds) kind.lost = 3;
  });
  clock.advance(3100);
  const live = servers.game.tableOf(ann.uin)?.live;
  playOut(clock, players);
  expect(live?.hands.map(({ undosLeft }) => undosLeft)).toEqual(Array(4).fill(2 - undos));
});

test('computer players keep the level of their profile over their matches', () => {
  const { clock, players, servers } = newPlayers(1);
  const [ann] = players as [TablePlayer];
  ann.enter(1452).sitDown();
  clock.advance(7000);
  const table = servers.game.tableOf(ann.uin);
  const rival = table?.guests.find((guest) => guest?.isComputer);
  if (!table || !rival) throw new Error('nobody has come');
  playOut(clock, players);
  expect(table.holdings(rival).experience).toBe(servers.findPlayer(rival.profile.uin)?.experience);
});

/** Two at a classic table, in the middle of their match. */
function halfway() {
  const world = newPlayers(2);
  for (const player of world.players) player.enter(1452).sitDown();
  for (let step = 0; step < 900; step++) {
    world.clock.advance(100);
    for (const player of world.players) player.step();
  }
  const [ann, ben] = world.players as [TablePlayer, TablePlayer];
  return { ...world, ann, ben };
}

test('who comes back finds the table as it is, and plays on', () => {
  const { clock, players, ann, ben, servers, errors } = halfway();
  ann.disconnect();
  expect(servers.game.lockOf(ann.uin)?.scene).toBe(1452);
  // The server plays for him when his time is up.
  const heard = ben.heard.length;
  for (let step = 0; step < 300; step++) {
    clock.advance(100);
    ben.step();
  }
  expect(ben.heard.length).toBeGreaterThan(heard + 4);
  ann.told.length = 0;
  ann.enter(1452);
  expect(ann.card).toMatchObject({ PlayerStatus: { tvalue: 3 }, SeatID: { tvalue: ann.seat } });
  ann.restore();
  playOut(clock, players);
  expect(players.flatMap(({ faults }) => faults)).toEqual([]);
  expect(errors).toEqual([]);
  expect(servers.game.lockOf(ann.uin)).toBeUndefined();
});

test('who comes back before the first turn is told waits for it', () => {
  const { clock, players, errors } = newPlayers(2);
  const [ann, ben] = players as [TablePlayer, TablePlayer];
  for (const player of players) player.enter(1452).sitDown();
  for (const player of [ann, ben]) {
    player.step();
    player.disconnect();
    player.enter(1452).restore();
    expect([player.turn, player.phase]).toEqual([-1, 'idle']);
  }
  playOut(clock, players);
  expect(players.flatMap(({ faults }) => faults)).toEqual([]);
  expect(errors).toEqual([]);
});

test('a player who lets his time pass is played for, until he takes over again', () => {
  const { clock, players, ann, ben, errors } = halfway();
  for (let step = 0; step < 400; step++) {
    clock.advance(100);
    ben.step();
  }
  ann.step();
  expect(ann.isServed).toBe(true);
  ann.play(TARVO_MSG_REQUEST_TYPE.CMD_REQUEST_TRUST);
  clock.advance(100);
  ann.step();
  expect(ann.isServed).toBe(false);
  playOut(clock, players);
  expect(players.flatMap(({ faults }) => faults)).toEqual([]);
  expect(errors).toEqual([]);
});

test.each([
  ['with an item is told that it did not count', [{ ID: 2, Num: 1 }], ['roll refused: 11']],
  ['needs no answer', [], []],
])('a roll that comes after the one that the server has made %s', (_case, RoundItem, faults) => {
  const { clock, players, servers } = newPlayers(2);
  const [ann, ben] = players as [TablePlayer, TablePlayer];
  for (const player of players) player.enter(28452).sitDown();
  clock.advance(1000);
  ann.send(MSGID_C2S_BZQ_HELLO, new CRequestHelloBZQPara());
  const hasBeenServed = () => {
    const table = servers.game.tableOf(ann.uin);
    const { phase, turn } = table?.live?.match ?? {};
    return phase === 'move' && table?.guests[turn ?? -1]?.profile.uin === ann.uin;
  };
  for (let step = 0; step < 600 && !hasBeenServed(); step++) {
    clock.advance(100);
    ben.step();
  }
  ann.play(TARVO_MSG_REQUEST_TYPE.CMD_REQUEST_CAST, (body) => body.REQUEST_CAST.fill({ RoundItem }));
  ann.step();
  expect(ann.faults).toEqual(faults);
});

test.each<[string, (player: TablePlayer, clock: SteppedClock) => void]>([
  ['stands up', (player) => player.standUp()],
  [
    'has lost his line',
    (player, clock) => {
      player.disconnect();
      clock.advance(30_000);
    },
  ],
])('who %s before his match has reached him pays nothing, and the other plays on', (_case, leave) => {
  const { clock, players, coins, servers, errors } = newPlayers(2);
  const [ann, ben] = players as [TablePlayer, TablePlayer];
  for (const player of players) player.enter(1452).sitDown();
  clock.advance(1000);
  ann.send(MSGID_C2S_BZQ_HELLO, new CRequestHelloBZQPara());
  expect(coins()[1]).toBeLessThan(START);
  leave(ben, clock);
  expect([coins()[1], servers.game.tableOf(ben.uin)]).toEqual([START, undefined]);
  playOut(clock, [ann]);
  expect([ann.faults, errors, coins()[1]]).toEqual([[], [], START]);
});

test('who says nothing cannot choose his matches by how they stand: he hears it when he speaks', () => {
  const { clock, players, errors } = newPlayers(2);
  const [ann, ben] = players as [TablePlayer, TablePlayer];
  for (const player of players) player.enter(1452).sitDown();
  for (let step = 0; step < 290; step++) {
    clock.advance(100);
    ben.step();
  }
  expect(ben.heard.length).toBeGreaterThan(5);
  ann.step();
  expect(ann.heard).not.toContain(TARVO_MSG_NOTIFY_TYPE.CMD_NOTIFY_CAST_START);
  playOut(clock, players);
  expect([players.flatMap(({ faults }) => faults), errors]).toEqual([[], []]);
});

test('who hears late that it is his turn has all his time to roll', () => {
  const { clock, players, servers } = newPlayers(2);
  for (const player of players) player.enter(1452).sitDown();
  clock.advance(13_500);
  const live = servers.game.tableOf(players[0]?.uin ?? 0)?.live;
  const turn = live?.match.turn ?? -1;
  for (const player of players) player.step();
  clock.advance(8000);
  expect([live?.match.turn, live?.hands[turn]?.isAuto]).toEqual([turn, false]);
});

test('who opens his match late is shown all the time that he has', () => {
  const { clock, players, servers } = newPlayers(2);
  for (const player of players) player.enter(1452).sitDown();
  clock.advance(11_000);
  const table = servers.game.tableOf(players[0]?.uin ?? 0);
  const late = players.find(({ uin }) => uin === table?.playerAt(table.live?.match.turn ?? -1)?.profile.uin);
  if (late) late.told.length = 0; // a page that is opened anew has heard nothing
  late?.restore();
  expect(late?.secondsLeft).toBe(10);
});

test('a match counts when both sides have moved, however it ends', () => {
  const { clock, players, servers, errors } = newPlayers(2);
  const [ann, ben] = players as [TablePlayer, TablePlayer];
  const options = [1, 2, 0, 0, 0, 0];
  const won = () => {
    const { streak, missions, statistics } = servers.accounts.get(ann.uin) ?? {};
    return [streak, statistics?.weekWins, missions?.[3]?.progress ?? 0];
  };
  /** Two friends without a stake, of whom one gets up when his time has come. */
  const meet = (isTime: () => boolean) => {
    const room = servers.game.openFriendsRoom(ann.uin, 'ann', 22452, Uint8Array.from(options));
    const key = { DateInfo: { DateStr: `${room?.number}` } };
    for (const player of players) {
      player.result = undefined;
      player.enter(22452).sitDown([TLV_TYPE.EM_UP_TLV_APPOINTMENT_KEY, key]);
      player.send(15810, new CRequestReadyBZQPara());
    }
    ann.play(TARVO_MSG_REQUEST_TYPE.CMD_REQUEST_START_GAME);
    do {
      clock.advance(100);
      for (const player of players) player.step();
    } while (!isTime());
    ben.play(TARVO_MSG_REQUEST_TYPE.CMD_REQUEST_UPDATE_SKIN_INFO);
    ben.standUp();
    playOut(clock, [ann]);
    ann.standUp();
  };
  const hasMoved = ({ seat }: TablePlayer) => ann.placesOf(seat).some((place) => place > 0);
  for (let i = 0; i < 5; i++) meet(() => true);
  expect([won(), errors]).toEqual([[0, 0, 0], []]);
  meet(() => hasMoved(ann) && hasMoved(ben));
  expect([won(), errors]).toEqual([[1, 1, 1], []]);
});

test('who has left his team while his line was gone finds an opponent of his own', () => {
  const { clock, players } = newPlayers(2);
  const [ann, ben] = players as [TablePlayer, TablePlayer];
  ann.enter(26452, [TLV_TYPE.EM_UP_TLV_TEAMUP_CREATE_REQ, { Jeton: 500 }]);
  ann.disconnect();
  for (const player of players) player.enter(1452).sitDown();
  clock.advance(1000);
  for (const player of players) player.step();
  expect([ann.table, ben.table]).toEqual([1, 1]);
});

test('who leaves has lost his stake, and the other wins', () => {
  const { clock, ann, ben, coins, servers } = halfway();
  ann.standUp();
  expect(coins()[0]).toBe(START - 500);
  playOut(clock, [ben]);
  expect(coins()).toEqual([START - 500, START + 450]);
  expect(ben.result?.SeatID.tvalue).toEqual([ben.seat, ann.seat]);
  expect(ben.result?.PlayerStatus.tvalue).toEqual([1, 2]);
  const winner = servers.accounts.get(ben.uin);
  expect(winner).toMatchObject({ streak: 1, opponents: [{ uin: ann.uin }], vouchers: [{ count: 1000 }] });
});

test('who has gone to the lobby hears there of what his match has brought', () => {
  const { clock, ann, ben } = halfway();
  ann.disconnect();
  ann.connect('/hall').send(CNotifyLogin.MsgID, new CNotifyLogin());
  playOut(clock, [ben]);
  expect(ann.next(msgid.ID_S2S_MONEY_CHANGE).read(CNtfMoneyChangeMsg).m_shMoneyType.tvalue).toBe(1);
});

test('the same two play again, and then one of them with somebody else', () => {
  const { clock, players, ann, ben, coins, errors } = halfway();
  playOut(clock, players);
  for (const player of players) player.send(15810, new CRequestReadyBZQPara());
  for (const player of players) player.step();
  clock.advance(3000);
  for (const player of players) player.step();
  expect(players.map(({ result }) => result)).toEqual([undefined, undefined]);
  playOut(clock, players);
  ann.send(15810, new CRequestReadyBZQPara());
  clock.advance(14_000);
  ben.step();
  expect(ben.hasStoodUp).toBe(true);
  playOut(clock, [ann]);
  expect(players.flatMap(({ faults }) => faults)).toEqual([]);
  expect(errors).toEqual([]);
  expect(sum(coins()) % 50).toBe(0);
});

test.each([
  ['though another one there has spent his stake', 4452, true],
  ['of two against two', 26452, false],
])('who searches alone gets the free seat of a table %s', (_, scene, isBenPoor) => {
  const { clock, players, servers, errors } = newPlayers(4);
  const [ann, ben, cleo, dan] = players as [TablePlayer, TablePlayer, TablePlayer, TablePlayer];
  const search = (player: TablePlayer) =>
    player.enter(scene, [TLV_TYPE.EM_UP_TLV_TEAMUP_CREATE_REQ, { Jeton: 500 }]).sitDown();
  for (const player of [ann, ben, dan]) search(player);
  clock.advance(4000);
  const table = servers.game.tableOf(ann.uin);
  for (const seat of table?.live?.match.seats ?? []) seat.tokens = [56, 56, 56, 55];
  playOut(clock, [ann, ben, dan]);
  ann.send(15810, new CRequestReadyBZQPara());
  if (isBenPoor) {
    ben.send(15810, new CRequestReadyBZQPara());
    servers.accounts.change([ben.uin], (account) => Object.assign(account, { coins: 0 }));
  }
  clock.advance(8000);
  search(cleo);
  clock.advance(6000);
  const tables = [ann, ben, cleo].map(({ uin }) => servers.game.tableOf(uin)?.id);
  expect(tables).toEqual([table?.id, undefined, table?.id]);
  if (!isBenPoor) expect(servers.game.partyOf(cleo.uin)?.phase).toBe('plays');
  expect(errors).toEqual([]);
});

test('after the operators have changed a stake nobody plays again for the former one', () => {
  const { clock, players, servers, coins, errors } = newPlayers(1);
  const [ann] = players as [TablePlayer];
  ann.enter(1452).sitDown();
  playOut(clock, players);
  const rooms = servers.tables.read<{ minbean: number }[]>('RoomCfg_1.6.7');
  for (const room of rooms) if (room.minbean === 500) room.minbean = 600;
  servers.tables.change('RoomCfg_1.6.7', rooms);
  ann.send(MSGID_C2S_BZQ_READY, new CRequestReadyBZQPara());
  const [had] = coins();
  const asked = [500, 600].map((Jeton) => {
    ann.sitDown([TLV_TYPE.EM_UP_TLV_TEAMUP_CHANGE_JETON_REQ, { Jeton }]);
    clock.advance(4000);
    return (had ?? 0) - (coins()[0] ?? 0);
  });
  expect([asked, errors]).toEqual([[0, 600], []]);
});

test('damaged and hostile messages to a table harm nobody', () => {
  const { clock, players, ann, ben, coins, servers, errors } = halfway();
  const random = seededRandom(3);
  const bytes = (length: number) => Uint8Array.from({ length }, () => random() * 256);
  const own = servers.game.sessionOf(ann.uin);
  if (!own) throw new Error('she has no link');
  const stranger: Session = { ...own, uin: 99_999, send: () => {}, close: () => {} };
  const models = [ann, ben].flatMap(({ sent }) => sent);
  // Who gives up his seat harms nobody, but ends the match.
  const endings = [15802, 15803, 15804];
  for (let run = 0; run < RUNS; run++) {
    const model = models[Math.floor(random() * models.length)];
    const isLike = model && random() < 0.8;
    const id = isLike ? model.id : 15800 + Math.floor(random() * 80);
    const body = isLike ? model.body.slice() : bytes(random() * 100);
    for (let damage = random() * 4; damage > 1; damage--)
      body[Math.floor(random() * body.length)] = random() * 256;
    if (endings.includes(id)) continue;
    servers.game.receive(run % 2 ? own : stranger, new Incoming(id, 1, 1, QvBuffer.fromUint8Array(body), 0));
  }
  ann.step();
  ben.step();
  expect(ben.faults).toEqual([]);
  ann.faults.length = 0;
  ann.disconnect();
  ann.enter(1452).restore();
  playOut(clock, players);
  expect(players.flatMap(({ faults }) => faults)).toEqual([]);
  expect(sum(coins())).toBe(2 * START - 50);
  expect(errors.filter((line) => !line.startsWith('nobody answers'))).toEqual([]);
});

test('the hall tells the way to a room, and where a player is held', () => {
  const { ann, servers } = halfway();
  const ben = new TablePlayer(servers, 'ben');
  const ask = (player: TablePlayer, scene: number) => {
    const condition = { union: [RECOMMAND_TYPE.EM_FIXSCENE_RECOMMAND, { SceneID: scene }] } as const;
    const search = new CReqRecommandRoom().fill({ SearchInfo: { SearchTypeDefinedCondition: condition } });
    const { SearchResultInfo: found, IsLocked } = player
      .connect('/hall')
      .ask(6100, search, CRspRecommandRoom);
    return [found.ResultID.tvalue, found.SceneID.tvalue, found.SvrID.tvalue, IsLocked.tvalue];
  };
  const anywhere = 0xffffffff;
  expect(ask(ben, 30452)).toEqual([0, 30452, 3001, 0]);
  expect(ask(ben, anywhere)[0]).toBe(-4);
  expect(ask(ann, anywhere)).toEqual([0, 1452, 3001, 1]);
  const unlock = (player: TablePlayer) => player.ask(2053, new CReqUnlock(), CRspUnlock).ResultID.tvalue;
  expect([unlock(ben), unlock(ann)]).toEqual([3, 5]);
});
