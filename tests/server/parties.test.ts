import { expect, test } from 'vitest';
import type { SteppedClock } from '@/base/SteppedClock';
import { GameSvrErrorCode } from '@/protocol/GameSvrErrorCode';
import {
  CRequestLoginBZQPara,
  CRequestReadyBZQPara,
  CResponseSitDownBZQPara,
  TLV_TYPE,
} from '@/protocol/gamesvr';
import { TARVO_MSG_NOTIFY_TYPE, TARVO_MSG_REQUEST_TYPE } from '@/protocol/logic';
import { CReqQueryDateByDateStr, CRspQueryDateByDateStr } from '@/protocol/platform/dateSvr';
import { addCoins } from '../../server/accounts/items';
import type { FriendsRoom } from '../../server/game/FriendsRoom';
import { TablePlayer } from './TablePlayer';
import { testServers } from './TestPlayer';

const { EM_UP_TLV_TEAMUP_CREATE_REQ: Create, EM_UP_TLV_TEAMUP_JOIN_REQ: Join } = TLV_TYPE;
const Key = TLV_TYPE.EM_UP_TLV_APPOINTMENT_KEY;
const [PAIRS, TEAMS, FRIENDS] = [1452, 26452, 22452];
const START = 10_000;
const MINUTE = 60_000;

function world() {
  const { clock, servers, errors } = testServers();
  const names = ['ann', 'ben', 'cleo'] as const;
  const [ann, ben, cleo] = names.map((name) => new TablePlayer(servers, name)) as [
    TablePlayer,
    TablePlayer,
    TablePlayer,
  ];
  const follow = (guest: TablePlayer, { uin: Owner, team }: TablePlayer) =>
    guest.enter(TEAMS, [Join, { Owner, Token: team?.Token ?? '', RoomID: 1, ServerID: 1 }]);
  const party = ({ uin }: TablePlayer) => {
    const known = servers.game.partyOf(uin);
    return (
      known && [
        known.phase,
        ...known.members.map((member) => names[[ann, ben, cleo].findIndex((p) => p.uin === member.uin)]),
      ]
    );
  };
  const coins = ({ uin }: TablePlayer) => servers.accounts.get(uin)?.coins;
  return { clock, servers, errors, ann, ben, cleo, follow, party, coins };
}
type World = ReturnType<typeof world>;

/** Plays a match to its end, which is made to be near. Gives its table. */
function playToEnd({ servers, clock }: Pick<World, 'servers' | 'clock'>, players: readonly TablePlayer[]) {
  const table = servers.game.tableOf(players[0]?.uin ?? 0);
  for (const seat of table?.live?.match.seats ?? []) seat.tokens = [56, 56, 56, 55];
  while (table?.live) {
    clock.advance(100);
    for (const player of players) player.step();
  }
  return table;
}

test.each<[string, (world: World, clock: SteppedClock) => void, [unknown, unknown]]>([
  [
    'whose partner leaves the search gathers again, and can search anew',
    ({ ann, ben, follow }) => {
      follow(ben, ann);
      ann.sitDown();
      ben.standUp();
    },
    [['gathers', 'ann'], undefined],
  ],
  [
    'whose partner has spent his stake meanwhile gathers again, and only he hears that he has too few coins',
    ({ ann, ben, follow, servers }, clock) => {
      follow(ben, ann);
      ann.sitDown();
      servers.accounts.change([ben.uin], (account) => addCoins(account, -account.coins));
      clock.advance(5000);
      const told = ben.next(15803).read(CResponseSitDownBZQPara);
      expect(told.ResultID.tvalue).toBe(GameSvrErrorCode.ERR_SITDOWN_LACK_DONNER);
    },
    [['gathers', 'ann'], undefined],
  ],
  [
    'is over when its owner leaves, also for a partner without a line',
    ({ ann, ben, follow }) => {
      follow(ben, ann).disconnect();
      ann.standUp();
      follow(ben, ann);
    },
    [undefined, undefined],
  ],
  [
    'waits for a partner while its owner is in another application',
    ({ ann, ben, follow }, clock) => {
      ann.disconnect();
      clock.advance(5 * MINUTE);
      follow(ben, ann);
      follow(ann, ann);
    },
    [
      ['gathers', 'ann', 'ben'],
      ['gathers', 'ann', 'ben'],
    ],
  ],
  [
    'opens again under its old invitation',
    ({ ann, ben, follow }, clock) => {
      ann.disconnect();
      clock.advance(15 * MINUTE);
      follow(ann, ann);
      follow(ben, ann);
    },
    [
      ['gathers', 'ann', 'ben'],
      ['gathers', 'ann', 'ben'],
    ],
  ],
  [
    'is left for another one',
    ({ ann, ben, cleo, follow }) => {
      follow(ben, ann);
      cleo.enter(TEAMS, [Create, { Jeton: 2000 }]);
      follow(ben, cleo);
    },
    [
      ['gathers', 'ann'],
      ['gathers', 'cleo', 'ben'],
    ],
  ],
])('a team %s', (_what, happens, expected) => {
  const here = world();
  const { ann, ben, clock, party, errors } = here;
  ann.enter(TEAMS, [Create, { Jeton: 500 }]);
  happens(here, clock);
  expect([party(ann), party(ben)]).toEqual(expected);
  ann.sitDown();
  clock.advance(1000);
  expect([party(ann)?.[0], errors]).toEqual([expected[0] ? 'searches' : undefined, []]);
});

test('nobody is drawn into a match by a false invitation', () => {
  const { ann: cheat, ben, cleo, follow, clock, coins, party, servers } = world();
  // A team in a room for two would sit down against itself.
  cheat.enter(PAIRS, [Create, { Jeton: 500 }]);
  expect([cheat.team, party(cheat)]).toEqual([undefined, undefined]);
  // Who plays, or waits with others, stays there.
  cheat.enter(TEAMS, [Create, { Jeton: 500 }]);
  for (const player of [ben, cleo]) player.enter(PAIRS).sitDown();
  const table = servers.game.tableOf(ben.uin);
  follow(ben, cheat);
  cheat.sitDown();
  clock.advance(10_000);
  expect([servers.game.tableOf(ben.uin), coins(ben)]).toEqual([table, START - 500]);
  expect(table?.people.map(({ profile }) => profile.uin)).toEqual([ben.uin, cleo.uin]);
});

function friends(players: readonly TablePlayer[], { servers }: World, stake = 0, meanwhile = () => {}): void {
  const [owner] = players as [TablePlayer];
  const room = servers.game.openFriendsRoom(
    owner.uin,
    'ann',
    FRIENDS,
    Uint8Array.of(1, 0, stake & 0xff, stake >> 8, 0, 0),
  );
  const DateStr = String(room?.number);
  for (const player of players) {
    player
      .enter(FRIENDS)
      .sitDown([TLV_TYPE.EM_UP_TLV_APPOINTMENT_KEY, { DateInfo: { DateID: [], DateStr } }]);
    player.send(15810, new CRequestReadyBZQPara());
  }
  meanwhile();
  owner.play(TARVO_MSG_REQUEST_TYPE.CMD_REQUEST_START_GAME);
}

test('a friend who has spent his stake is told why he cannot play, and the others may start without him', () => {
  const here = world();
  const { ann, ben, cleo, party, servers } = here;
  const spend = () => servers.accounts.change([ben.uin], (account) => Object.assign(account, { coins: 0 }));
  friends([ann, ben, cleo], here, 500, spend);
  expect([party(ann), party(ben)]).toEqual([['gathers', 'ann', 'cleo'], undefined]);
  ben.step();
  expect(ben.faults).toEqual(['no seat: 10810']);
  ann.play(TARVO_MSG_REQUEST_TYPE.CMD_REQUEST_START_GAME);
  expect(party(cleo)).toEqual(['plays', 'ann', 'cleo']);
});

test('a friend who has lost his seat for not being ready does not keep the others waiting anew', () => {
  const { ann, ben, clock, party, servers } = world();
  const room = servers.game.openFriendsRoom(ann.uin, 'ann', FRIENDS, Uint8Array.of(1, 0, 0, 0, 0, 0));
  const join = (player: TablePlayer) =>
    player.enter(FRIENDS).sitDown([Key, { DateInfo: { DateID: [], DateStr: String(room?.number) } }]);
  for (const player of [ann, ben]) join(player);
  clock.advance(35_000);
  expect(party(ann)).toEqual(['gathers', 'ann']);
  join(ben);
  expect(party(ann)).toEqual(['gathers', 'ann']);
  clock.advance(MINUTE);
  join(ben);
  expect(party(ann)).toEqual(['gathers', 'ann', 'ben']);
});

test('a friend who leaves as the match begins sends the others back to their room', () => {
  const here = world();
  const { ann, ben, cleo, party, clock, errors } = here;
  friends([ann, ben, cleo], here);
  expect(party(ann)).toEqual(['plays', 'ann', 'cleo', 'ben']);
  ben.standUp();
  expect([party(ann), party(ben)]).toEqual([['gathers', 'ann', 'cleo'], undefined]);
  for (const player of [ann, cleo]) player.send(15810, new CRequestReadyBZQPara());
  ann.play(TARVO_MSG_REQUEST_TYPE.CMD_REQUEST_START_GAME);
  clock.advance(10_000);
  expect([party(cleo)?.[0], errors]).toEqual(['plays', []]);
});

test('a friend may leave as the match begins and come back, but not keep the others from playing', () => {
  const here = world();
  const { ann, ben, cleo, party, clock, servers } = here;
  friends([ann, ben, cleo], here);
  const DateStr = String((servers.game.tableOf(ann.uin) as FriendsRoom).number);
  const leaveAndReturn = () => {
    clock.advance(500);
    cleo.standUp();
    cleo.sitDown([Key, { DateInfo: { DateStr } }]);
    for (const player of [ann, ben, cleo]) player.send(15810, new CRequestReadyBZQPara());
    clock.advance(4000);
    ann.play(TARVO_MSG_REQUEST_TYPE.CMD_REQUEST_START_GAME);
  };
  for (let times = 0; times < 2; times++) leaveAndReturn();
  expect(party(ann)).toEqual(['plays', 'ann', 'cleo', 'ben']);
  leaveAndReturn();
  expect(party(ann)).toEqual(['plays', 'ann', 'ben']);
});

test('a friend who has his stake back adds nothing to the prize', () => {
  const here = world();
  const { ann, ben, cleo, clock, coins, servers, errors } = here;
  const leave = (players: TablePlayer[]) => {
    friends(players, here, 500);
    clock.advance(3500);
    for (const player of players.slice(1)) player.standUp();
    clock.advance(10_000);
    ann.standUp();
  };
  leave([ann, ben]);
  leave([ann, ben, cleo]);
  expect([ann, ben, cleo].map(coins)).toEqual([START, START, START]);
  expect(servers.accounts.get(ben.uin)?.statistics.kinds.some(({ lost }) => lost > 0)).toBe(false);
  expect(errors).toEqual([]);
});

test('the room of friends waits for its owner while he asks them in another application', () => {
  const here = world();
  const { ann, ben, clock, party, servers } = here;
  friends([ann], here);
  const number = String((servers.game.tableOf(ann.uin) as FriendsRoom).number);
  ann.disconnect();
  clock.advance(5 * MINUTE);
  ben.enter(FRIENDS).sitDown([Key, { DateInfo: { DateID: [], DateStr: number } }]);
  ann.enter(FRIENDS);
  expect([party(ann), party(ben)]).toEqual([
    ['gathers', 'ann', 'ben'],
    ['gathers', 'ann', 'ben'],
  ]);
});

test.each([
  ['before its first roll costs nothing, however often', 1000, 0],
  ['unheard, when a friend could have told him how it stands, is free ten times a day', 10_000, 2 * 500],
  ['that has gone on without him is free no more often for who waits in between', 20 * MINUTE, 2 * 500],
])('to leave a match %s', (_what, away, lost) => {
  const { ann, ben, clock, coins } = world();
  for (let match = 0; match < 12; match++) {
    for (const player of [ann, ben]) player.enter(PAIRS).sitDown();
    clock.advance(1000);
    ann.disconnect();
    clock.advance(away);
    // His farewell is the first that comes over the next link.
    ann.enter(PAIRS).standUp();
    ben.standUp();
  }
  expect(coins(ann)).toBe(START - lost);
});

test('friends play soon though a stranger sits with them who is never ready, and who comes again and again', () => {
  const here = world();
  const { ann, ben, cleo: stranger, servers, clock, party, errors } = here;
  friends([ann], here);
  const room = servers.game.tableOf(ann.uin) as FriendsRoom;
  const key = [Key, { DateInfo: { DateStr: String(room.number) } }] as const;
  const ready = (player: TablePlayer) => player.send(15810, new CRequestReadyBZQPara());
  stranger.enter(FRIENDS).sitDown(key);
  ready(ben.enter(FRIENDS).sitDown(key));
  let free = 0;
  for (let second = 0; second < 200; second++) {
    clock.advance(1000);
    // His line breaks every few seconds, which makes nobody more patient.
    if (second % 7 === 0) stranger.enter(FRIENDS);
    if (servers.game.tableOf(stranger.uin)) continue;
    free++;
    stranger.sitDown(key);
  }
  expect(free).toBeGreaterThan(100);
  stranger.step();
  expect(new Set(stranger.faults)).toEqual(new Set(['no seat: 10803']));
  while (servers.game.tableOf(stranger.uin)) clock.advance(1000);
  ann.play(TARVO_MSG_REQUEST_TYPE.CMD_REQUEST_START_GAME);
  expect([party(ann), errors]).toEqual([['plays', 'ann', 'ben'], []]);
});

test('a friend keeps his seat while his line is gone for a moment, and has it again when he has lost it', () => {
  const here = world();
  const { ann, ben, clock, party } = here;
  const ready = (player: TablePlayer) => player.send(15810, new CRequestReadyBZQPara());
  friends([ann, ben], here, 0, () => {
    for (let i = 0; i < 5; i++) {
      ben.disconnect();
      clock.advance(20_000);
      ready(ben.enter(FRIENDS));
      clock.advance(30_000);
    }
    expect(party(ben)).toEqual(['gathers', 'ann', 'ben']);
    const { number } = here.servers.game.tableOf(ann.uin) as FriendsRoom;
    ben.disconnect();
    clock.advance(2 * MINUTE);
    expect(party(ann)).toEqual(['gathers', 'ann']);
    ready(ben.enter(FRIENDS).sitDown([Key, { DateInfo: { DateStr: String(number) } }]));
  });
  expect(party(ben)).toEqual(['plays', 'ann', 'ben']);
});

test('nobody waits for a friend who stays at his result', () => {
  const here = world();
  const { ann, ben, cleo, party, clock, servers } = here;
  friends([ann, ben, cleo], here);
  clock.advance(4000);
  playToEnd({ servers, clock }, [ann, ben, cleo]);
  clock.advance(2 * MINUTE);
  expect([ann, ben].map((player) => party(player)?.[0])).toEqual(['rests', 'rests']);
  for (const player of [ann, cleo]) player.send(15810, new CRequestReadyBZQPara());
  ann.play(TARVO_MSG_REQUEST_TYPE.CMD_REQUEST_START_GAME);
  expect([party(ann), party(ben)]).toEqual([['plays', 'ann', 'cleo'], undefined]);
  ben.step();
  expect(ben.hasStoodUp).toBe(true);
});

test('friends wait for an owner who watches a video at his result, and soon hear that he has closed the game', () => {
  const here = world();
  const { ann, ben, party, clock } = here;
  friends([ann, ben], here);
  clock.advance(4000);
  playToEnd(here, [ann, ben]);
  ben.send(15810, new CRequestReadyBZQPara());
  ann.disconnect();
  clock.advance(1.5 * MINUTE);
  ann.enter(FRIENDS);
  expect(party(ben)).toEqual(['gathers', 'ann', 'ben']);
  ann.disconnect();
  clock.advance(2 * MINUTE);
  expect(party(ben)).toBe(undefined);
  ben.step();
  expect(ben.heard).toContain(TARVO_MSG_NOTIFY_TYPE.CMD_NOTIFY_PRIVATE_ROOM_CLOSE);
});

test('the room of a team opens again for those who were in it last, whoever comes first', () => {
  const { ann, ben, cleo, follow, party, clock } = world();
  const lose = (...players: TablePlayer[]) => {
    for (const player of players) player.disconnect();
    clock.advance(15 * MINUTE);
  };
  follow(cleo, ann.enter(TEAMS, [Create, { Jeton: 500 }]));
  lose(ann, cleo);
  follow(ann, ann);
  follow(ben, ann);
  clock.advance(40 * MINUTE);
  lose(ann, ben);
  follow(ben, ann);
  follow(ann, ann);
  expect(party(ann)).toEqual(['gathers', 'ben', 'ann']);
});

test('a team that comes again plays for the stake of now', () => {
  const { ann, follow, clock, servers } = world();
  ann.enter(TEAMS, [Create, { Jeton: 500 }]).disconnect();
  clock.advance(15 * MINUTE);
  const rooms = servers.tables.read<{ id: number; minbean: number }[]>('RoomCfg_1.6.7');
  for (const room of rooms) if (room.minbean === 500) room.minbean = 600;
  servers.tables.change('RoomCfg_1.6.7', rooms);
  follow(ann, ann);
  expect(servers.game.partyOf(ann.uin)?.stake).toBe(600);
});

test('partners who were parted by another match find each other in the room that the first one has opened again', () => {
  const { ann, ben, cleo, follow, party, clock, servers } = world();
  follow(ben, ann.enter(TEAMS, [Create, { Jeton: 500 }]));
  ann.sitDown();
  clock.advance(4000);
  playToEnd({ servers, clock }, [ann, ben]);
  ann.send(15810, new CRequestReadyBZQPara());
  clock.advance(15_000);
  expect([party(ann)?.[0], party(ben)]).toEqual(['plays', undefined]);
  follow(ben, ann);
  ann.standUp();
  follow(cleo, ann);
  expect(party(ben)).toEqual(['gathers', 'ben', 'cleo']);
});

test('a line that breaks costs nobody his next match, whatever his team plays for', () => {
  const { ann, ben, follow, party, clock, servers } = world();
  follow(ben, ann.enter(TEAMS, [Create, { Jeton: 2000 }]));
  ann.sitDown();
  clock.advance(4000);
  const table = playToEnd({ servers, clock }, [ann, ben]);
  ann.send(15810, new CRequestReadyBZQPara());
  ann.disconnect();
  ann.enter(TEAMS);
  clock.advance(15_000);
  expect([table?.room.stake, party(ann)?.[0]]).toEqual([2000, 'plays']);
});

test('nobody waits at a result for who is in the lobby', () => {
  const { ann, ben, clock, servers } = world();
  for (const player of [ann, ben]) player.enter(PAIRS).sitDown();
  clock.advance(4000);
  const table = servers.game.tableOf(ann.uin);
  for (const seat of table?.live?.match.seats ?? []) seat.tokens = [56, 56, 56, 55];
  ann.disconnect();
  servers.game.letGo(ann.uin);
  expect(servers.game.tableOf(ann.uin)).toBe(table);
  while (table?.live) {
    clock.advance(100);
    ben.step();
  }
  servers.game.letGo(ann.uin);
  expect([ann, ben].map(({ uin }) => servers.game.tableOf(uin))).toEqual([undefined, table]);
});

test.each<[string, (rows: { id: number; maxbean: number }[]) => object[]]>([
  ['change', (rows) => rows.map((row) => ({ ...row, maxbean: row.maxbean + 1 }))],
  ['put another one above', (rows) => [{ ...rows[0], id: 99_452 }, ...rows]],
])('a table of rooms that the operators %s costs nobody his seat when his line breaks', (_what, changed) => {
  const here = world();
  const { ann, ben, party, servers } = here;
  friends([ann, ben], here, 0, () => {
    const RoomID = servers.game.roomOf(FRIENDS)?.id;
    servers.tables.change('RoomCfg_1.6.7', changed(servers.tables.read('RoomCfg_1.6.7')));
    ann.disconnect();
    ann.connect('/gamesvr.3001').send(15801, new CRequestLoginBZQPara().fill({ RoomID }));
  });
  expect(party(ben)).toEqual(['plays', 'ann', 'ben']);
});

test('friends wait for who has lost his line, until he looks for another room', () => {
  const here = world();
  const { ann, ben, cleo, party, servers } = here;
  friends([ann, ben], here, 0, () => {
    ben.disconnect();
    const look = (room?: FriendsRoom) => {
      const search = new CReqQueryDateByDateStr().fill({ DateStr: String(room?.number) });
      ben.connect('/hall').ask(16109, search, CRspQueryDateByDateStr);
      ben.disconnect();
    };
    look(servers.game.tableOf(ann.uin) as FriendsRoom);
    expect(party(ann)).toEqual(['gathers', 'ann', 'ben']);
    look(servers.game.openFriendsRoom(cleo.uin, 'cleo', FRIENDS, Uint8Array.of(1, 0, 0xf4, 1, 0, 0)));
    expect(party(ann)).toEqual(['gathers', 'ann']);
  });
});

test('nobody pays for friends or partners before he has said yes to the stake', () => {
  const { servers, clock, ann, ben, cleo, follow, coins } = world();
  ben.agrees = false;
  // All that a link, an invitation or a line of the chat has a game do.
  follow(ben, ann.enter(TEAMS, [Create, { Jeton: START }]));
  ann.sitDown();
  const room = servers.game.openFriendsRoom(cleo.uin, 'cleo', FRIENDS, Uint8Array.of(1, 0, 0xf4, 1, 0, 0));
  const key = [Key, { DateInfo: { DateStr: String(room?.number) } }] as const;
  for (const player of [cleo.enter(FRIENDS), ben.enter(FRIENDS)]) {
    player.sitDown(key).send(15810, new CRequestReadyBZQPara());
  }
  cleo.play(TARVO_MSG_REQUEST_TYPE.CMD_REQUEST_START_GAME);
  clock.advance(MINUTE);
  expect([coins(ben), ben.seat]).toEqual([START, -1]);
  // Who has seen it plays for that, and for nothing else.
  ben.agrees = true;
  ben.enter(FRIENDS).sitDown(key).send(15810, new CRequestReadyBZQPara());
  cleo.play(TARVO_MSG_REQUEST_TYPE.CMD_REQUEST_START_GAME);
  clock.advance(5000);
  expect(coins(ben)).toBe(START - 500);
});
