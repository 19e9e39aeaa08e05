import { expect, it } from 'vitest';
import { seededRandom } from '@/base/random';
import * as svr from '@/protocol/gamesvr';
import type { CReqQuerySignInfoPara } from '@/protocol/lobby/activityCenter';
import { CNotifyChatMsg, CReqPartInChatMsg } from '@/protocol/lobby/chat';
import {
  CNotifyInviteFriendMsgPara,
  CNotifyUpdatePlatFriendListMsgPara,
  CReqFetchFriendListMsgPara,
  CReqInviteFriendMsgPara,
  FRIEND_TYPE,
} from '@/protocol/lobby/friends';
import { CReqUpdateClientBufferMsgPara } from '@/protocol/lobby/personalInfo';
import { CReqFetchGlobalRankDataMsgPara } from '@/protocol/lobby/ranking';
import { msgid } from '@/protocol/msgid';
import { CNotifyLogin } from '@/protocol/platform/appStatus';
import {
  CReqGenerateDate,
  CReqQueryDateByDateStr,
  CRspGenerateDate,
  CRspQueryDateByDateStr,
} from '@/protocol/platform/dateSvr';
import type { Account } from '../../server/accounts/Account';
import { countMatch } from '../../server/accounts/statistics';
import { ownerOfLink, ownerOfRequest } from '../../server/gateway/Crowds';
import { blocksOf } from '../../server/gateway/origin';
import { Rounds } from '../../server/gateway/Rounds';
import { Turns } from '../../server/gateway/Turns';
import { paths } from '../../server/http/urlConfig';
import { defaultSettings } from '../../server/settings';
import { memoryStore } from '../../server/store/memoryStore';
import { TablePlayer } from './TablePlayer';
import { TestPlayer, testServers } from './TestPlayer';
import { letSpeak, worldLine } from './worldLine';

const sumOf = (numbers: readonly number[]) => numbers.reduce((sum, one) => sum + one, 0);

const DAY = 86_400_000;
const WEEK = 7 * DAY;

it('makes friends of the host only of players who name each other, each once', () => {
  const { servers, errors } = testServers();
  const [ann, ben] = ['ann', 'ben'].map((name) => new TestPlayer(servers, name).connect('/hall'));
  const name = (player: TestPlayer | undefined, PlatOpenID: string[]) =>
    player?.send(
      CNotifyUpdatePlatFriendListMsgPara.MsgID,
      new CNotifyUpdatePlatFriendListMsgPara().fill({ PlatOpenID }),
    );
  const friendsOf = (player: TestPlayer | undefined) => {
    const ask = new CReqFetchFriendListMsgPara().fill({
      FriendType: FRIEND_TYPE.FRIEND_TYPE_PLAT,
      FetchNum: 50,
    });
    const answer = player?.ask(ask.msgid, ask, CReqFetchFriendListMsgPara.answer);
    return answer?.Friend.tvalue.map(({ Uin }) => Uin.tvalue);
  };

  name(ben, Array(2600).fill('ann'));
  expect([friendsOf(ann), friendsOf(ben)]).toEqual([[], []]);
  name(ann, ['ben', 'nobody', 'ann']);
  expect([friendsOf(ann), friendsOf(ben)]).toEqual([[ben?.uin], [ann?.uin]]);
  name(ben, []);
  expect([friendsOf(ann), friendsOf(ben)]).toEqual([[], []]);

  // Who has just begun to play was named before.
  name(ben, ['eve']);
  const eve = new TestPlayer(servers, 'eve').connect('/hall');
  expect(friendsOf(eve)).toEqual([]);
  name(eve, ['ben']);
  expect([friendsOf(eve), friendsOf(ben)]).toEqual([[ben?.uin], [eve?.uin]]);
  expect(errors).toEqual([]);
});

it('keeps the ranking as matches end, and begins anew with the week', () => {
  const { servers, clock, errors } = testServers();
  const { accounts } = servers;
  const ann = new TestPlayer(servers, 'ann').connect('/hall');
  const random = seededRandom(3);
  const wins = new Map<number, number>();
  const players = Array.from({ length: 60 }, (_, i) => accounts.create(8, `player ${i}`).uin);
  const ranking = () => {
    const ask = new CReqFetchGlobalRankDataMsgPara().fill({ StartIndex: 1, RspPlayerNum: 80 });
    const { Uin, Value } = ann.ask(ask.msgid, ask, CReqFetchGlobalRankDataMsgPara.answer);
    return Uin.tvalue.map((uin, i) => [uin, Value.tvalue[i]]);
  };
  for (let match = 0; match < 300; match++) {
    const uin = players[Math.floor(random() ** 2 * players.length)] as number;
    accounts.change([uin], (account) => countMatch(account, 'Classic', true, servers.calendar.week));
    wins.set(uin, (wins.get(uin) ?? 0) + 1);
  }
  const [first] = players as [number];
  accounts.remove(first);
  wins.delete(first);
  expect(ranking()).toEqual([...wins].sort(([a, m], [b, n]) => n - m || a - b));
  clock.advance(WEEK);
  expect(ranking()).toEqual([]);
  expect(errors).toEqual([]);
});

it('brings a line to everybody, and no more lines than anybody reads', () => {
  const { servers, clock, errors } = testServers();
  const players = Array.from({ length: 120 }, (_, i) => new TestPlayer(servers, `${i}`).connect('/hall'));
  for (const player of players) player.send(CReqPartInChatMsg.MsgID, new CReqPartInChatMsg());
  letSpeak(servers, ...players.map(({ uin }) => uin));
  const line = worldLine('hello');
  const heardBy = ({ told }: TestPlayer) => told.filter(({ id }) => id === CNotifyChatMsg.MsgID).length;
  const [ann, ...others] = players as [TestPlayer, ...TestPlayer[]];
  ann.send(line.msgid, line);
  clock.advance(100);
  expect([heardBy(ann), ...new Set(others.map(heardBy))]).toEqual([0, 1]);
  for (const player of others) player.send(line.msgid, line);
  clock.advance(500);
  expect(heardBy(ann)).toBe(defaultSettings.worldChat.burst - 1);
  expect(errors).toEqual([]);
});

it('passes on few words and invitations a second', () => {
  const { servers, errors } = testServers();
  const [ann, ben] = ['ann', 'ben'].map((name) => new TablePlayer(servers, name).enter(1452).sitDown()) as [
    TablePlayer,
    TablePlayer,
  ];
  const count = ({ told }: TestPlayer, id: number) => told.filter((message) => message.id === id).length;
  for (let i = 0; i < 280; i++) ann.send(svr.MSGID_C2S_BZQ_TALKONTABLE, new svr.CRequestTalkOnTableBZQ());
  expect(count(ben, svr.MSGID_S2C_BZQ_PUSHTABLEMSGS)).toBe(defaultSettings.chat.burst);

  const friend = new TestPlayer(servers, 'friend').connect('/hall');
  friend.send(CReqFetchFriendListMsgPara.MsgID, new CReqFetchFriendListMsgPara());
  servers.accounts.change([ben.uin], (account) => {
    account.friends = [friend.uin];
  });
  ben.connect('/hall');
  const invitation = new CReqInviteFriendMsgPara().fill({ DstUin: friend.uin });
  for (let i = 0; i < 250; i++) ben.send(invitation.msgid, invitation);
  expect(count(friend, CNotifyInviteFriendMsgPara.MsgID)).toBe(defaultSettings.chat.burst);
  expect(errors).toEqual([]);
});

const modules = import.meta.glob<Record<string, unknown>>('../../src/protocol/lobby/*.ts', { eager: true });
const questions = Object.values(modules)
  .flatMap((module) => Object.values(module))
  .filter((item) => typeof item === 'function' && 'answer' in item && /Query|Fetch|Info/.test(item.name))
  .filter((item) => !/Set|Del|Update|Share/.test((item as Request).name)) as Request[];
type Request = typeof CReqQuerySignInfoPara;

it('writes nothing for a question, and little for who writes without end', () => {
  const { servers, clock, errors } = testServers();
  const { store } = servers;
  const ann = new TestPlayer(servers, 'ann').connect('/hall');
  const before = store.writes;
  expect(questions.length).toBeGreaterThan(15);
  const writing = questions.filter((question) => {
    const written = store.writes;
    ann.ask(question.MsgID, new question(), question.answer);
    return store.writes > written;
  });
  expect(writing.map(({ name }) => name)).toEqual([]);

  // Who comes after a week away takes and saves a lot at once, and then something now and then.
  const save = (text: string) => {
    const buffer = new CReqUpdateClientBufferMsgPara().fill({ ClientBuffer: new TextEncoder().encode(text) });
    ann.send(buffer.msgid, buffer);
  };
  for (let i = 0; i < 40; i++) save(`${i}`);
  for (let i = 0; i < 60; i++) {
    clock.advance(1000);
    save(`${i} later`);
  }
  expect([ann.closeCode, store.writes - before]).toEqual([undefined, 100]);
  for (let second = 0; second < 60; second++) {
    clock.advance(1000);
    for (let i = 0; i < 15; i++) save(`${second} ${i}`);
    if (ann.closeCode) ann.connect('/hall');
  }
  expect(store.writes - before).toBeLessThan(100 + 300 / 5 + 60 * (20 / 5));
  expect(errors).toEqual([]);
});

it('forgets guests who were here once, and nobody who has left something behind', () => {
  const { servers, clock, errors } = testServers();
  const { accounts, catalogue, calendar } = servers;
  const come = (name: string, change: (account: Account) => void = () => {}) =>
    accounts.create(8, name, (account) => {
      account.isGuest = true;
      change(account);
    }).uin;
  const item = catalogue.find('buble_07');
  const kept = [
    come('known at a host', (account) => {
      account.isGuest = false;
    }),
    come('has played', (account) => countMatch(account, 'Classic', false, calendar.week)),
    come('has bought', (account) => item && catalogue.deliver(account, item)),
    come('has a friend', ({ friends }) => friends.push(10_001)),
    come('has come back'),
    // His coins of many days wait for him.
    come('has signed in for days', (account) => {
      account.seen = account.created;
      account.created -= 5 * 86_400;
    }),
  ];
  const strays = Array.from({ length: 50 }, (_, i) => come(`stray ${i}`));
  clock.advance(29 * DAY);
  const ask = new CNotifyLogin();
  new TestPlayer(servers, 'has come back').connect('/hall').send(ask.msgid, ask);
  expect(strays.every((uin) => accounts.has(uin))).toBe(true);
  clock.advance(3 * DAY);
  expect([kept, strays].map((uins) => uins.filter((uin) => accounts.has(uin)))).toEqual([kept, []]);
  expect(errors).toEqual([]);
});

it('takes few lines from one address into the log, but those of all who start there', () => {
  const { servers, lines } = testServers();
  const tell = (address: string, text: string) => {
    const url = `/grelm/grelm?uin=1&msg=${text}&level=4`;
    servers.request({ method: 'GET', url, headers: {}, body: new Uint8Array(), address });
  };
  for (let pupil = 0; pupil < 50; pupil++) {
    for (let line = 0; line < 50; line++) tell('198.51.100.7', `pupil ${pupil} ${'x'.repeat(50)}`);
  }
  expect(lines).toHaveLength(50 * 50);
  lines.length = 0;
  for (let i = 0; i < 5000; i++) tell('203.0.113.7', 'x'.repeat(900));
  expect(lines.join('').length).toBeLessThan(500_001);
  // What becomes of coins is told all the same.
  const { uin } = servers.accounts.create(8, 'ann', (ann) => Object.assign(ann, { coins: 700 }));
  servers.visits.of('203.0.113.7', () =>
    servers.accounts.change([uin], (ann) => Object.assign(ann, { coins: 200, held: 500 })),
  );
  expect(lines.at(-1)).toBe(`player ${uin} had 700 coins, and has 200 coins and 500 at stake`);
  // A terminal that shows the log takes nothing in it for a command.
  tell('203.0.113.8', encodeURIComponent('somebody\u009b2J\n\u202e else'));
  expect(lines.at(-1)).toContain('"somebody 2J\\n else"');
});

it('has who asks for dear things wait, and nobody else', () => {
  const turns = new Turns<{ name: string; ms: number }>();
  const waited: Record<string, number> = {};
  const add = (name: string, ms: number, ...owner: string[]) => turns.add(owner, { name, ms });
  let now = 0;
  /** Serves for so many ms while others come, and notes until when each kind has waited. */
  const serve = (ms: number, meanwhile = () => {}) => {
    for (const end = now + ms; now < end; meanwhile()) {
      const turn = turns.take();
      if (!turn) return;
      now += turn.work.ms;
      turn.charge(turn.work.ms);
      waited[turn.work.name] = now;
    }
  };
  // A hundred guests of one machine, which has a whole block of addresses; a school; and a player at home.
  for (let guest = 0; guest < 100; guest++) {
    for (let i = 0; i < 50; i++) add('dear', 10, ...blocksOf(`2001:db8:7:${guest}`), `${guest}`);
  }
  for (let pupil = 0; pupil < 500; pupil++) add('pupil', 0.2, '198.51.100.7', `${pupil}`);
  add('at home', 0.2, '203.0.113.8', 'ann');
  serve(1000);
  expect(waited['at home']).toBeLessThan(15);
  // The school has as much of the time as the block, though it is served fifty times as often.
  expect(waited.pupil).toBeLessThan(2 * 500 * 0.2 + 15);

  // Whoever comes later, and comes again and again, waits for the work that has begun, and for no other.
  const longest = { wait: 0 };
  let asked = now;
  add('ben', 0.2, '203.0.113.9', 'ben');
  serve(5000, () => {
    if (waited.ben === undefined || waited.ben < asked) return;
    longest.wait = Math.max(longest.wait, waited.ben - asked);
    asked = now;
    add('ben', 0.2, '203.0.113.9', 'ben');
  });
  expect(longest.wait).toBeLessThan(21);
  // Within a block its homes take turns in the same way, and so do the links of a home.
  add('neighbour', 0.2, ...blocksOf('2001:db8:7:ffff'), 'cat');
  add('guest', 0.2, ...blocksOf('2001:db8:7:5'), 'dan');
  const since = now;
  serve(1100);
  expect(waited.neighbour).toBeLessThan(since + 50);
  expect(waited.guest).toBeDefined();
});

it('tells what becomes of the coins of hundreds who play for hours behind one address', () => {
  const { servers, clock, lines } = testServers();
  const network = '203.0.113.7';
  const players = Array.from({ length: 400 }, (_, i) =>
    new TestPlayer(servers, `${i}`).connect('/hall', network),
  );
  for (const player of players) player.send(CReqPartInChatMsg.MsgID, new CReqPartInChatMsg());
  lines.length = 0;
  const change = 'player 10001 had 9500 coins and 500 at stake, and has 9950 coins';
  // Where captures are paid, each has a line a minute.
  for (let minute = 0; minute < 120; minute++) {
    clock.advance(60_000);
    for (const _ of players) servers.visits.of(network, () => servers.visits.books('info', change));
  }
  expect(lines.filter((line) => line === change)).toHaveLength(120 * players.length);
});

it('has a crowd at one address wait no longer than players at home, whoever asks for dear things', () => {
  const { servers } = testServers();
  const [school, guests, home] = ['198.51.100.7', '203.0.113.7', '192.0.2.7'];
  type Asked = [name: string, count: number, ms: number, owner: typeof ownerOfLink, address: string];
  /** Until when each kind has waited. */
  const serve = (...asked: Asked[]) => {
    const turns = new Turns<{ name: string; ms: number }>(servers.gateway.crowds.shareOf);
    for (const [name, count, ms, owner, address] of asked)
      for (let i = 0; i < count; i++) turns.add(owner(address, i), { name, ms });
    const waited: Record<string, number> = {};
    let now = 0;
    for (let turn = turns.take(); turn; turn = turns.take()) {
      now += turn.work.ms;
      turn.charge(turn.work.ms);
      waited[turn.work.name] = now;
    }
    return waited;
  };
  const everywhere = (name: string, count: number, ms: number, owner: typeof ownerOfLink, homes = 100) =>
    Array.from({ length: homes }, (_, i): Asked => [name, count, ms, owner, `100.64.${i >> 8}.${i & 255}`]);

  // After a start nobody is there yet, and all come in over the web.
  const start = serve(
    ...everywhere('ranking', 100, 10, ownerOfLink),
    ...everywhere('login', 4, 5, ownerOfRequest),
  );
  expect(start.login).toBeLessThan(10_000);
  // Games that are open come again in the same second, and ask for what they show; who opens his now waits for few of them.
  const again = everywhere('again', 15, 0.2, ownerOfLink, 3000);
  expect(serve(...again, ...everywhere('page', 1, 4, ownerOfRequest)).page).toBeLessThan(2000);
  const players = Array.from({ length: 400 }, (_, i) =>
    new TestPlayer(servers, `${i}`).connect('/hall', i % 2 ? school : guests),
  );
  for (const player of players) player.send(CReqPartInChatMsg.MsgID, new CReqPartInChatMsg());
  const pupils: Asked = ['pupil', 200, 0.2, ownerOfLink, school];
  expect(serve(...everywhere('ranking', 20, 10, ownerOfLink), pupils).pupil).toBeLessThan(1100);
  expect(serve(...everywhere('login', 20, 5, ownerOfRequest), pupils).pupil).toBeLessThan(200);
  // Guests are made for nothing: those of one address get more time, but not each as much as a player at home.
  const guestsAsk: Asked = ['ranking', 200, 10, ownerOfLink, guests];
  expect(serve(guestsAsk, ['starts', 20, 1, ownerOfLink, home]).starts).toBeLessThan(400);
  // Newcomers find the page open.
  const page: Asked = ['page', 450, 0.1, ownerOfRequest, home];
  expect(serve(...everywhere('ranking', 20, 10, ownerOfLink), page).page).toBeLessThan(1100);
  for (const player of players) player.disconnect();
  expect(servers.gateway.crowds.shareOf(school)).toBe(1);
});

it('lets nobody find the rooms of others by their numbers, and all friends theirs', () => {
  const { servers, clock, errors } = testServers();
  const options = { SceneID: 22452, Reserve: [1, 2, 0, 0, 0, 0] };
  const { DateInfo } = new TestPlayer(servers, 'ann')
    .connect('/hall')
    .ask(msgid.ID_C2S_GENERATE_DATE, new CReqGenerateDate().fill(options), CRspGenerateDate);
  const ask = (player: TestPlayer, DateStr: string) =>
    player.ask(
      msgid.ID_C2S_QUERY_DATE_BY_ID,
      new CReqQueryDateByDateStr().fill({ DateStr }),
      CRspQueryDateByDateStr,
    );
  const finds = (player: TestPlayer) => ask(player, DateInfo.DateStr.tvalue).CreateUin.tvalue !== 0;
  const comeFrom = (address: string, count: number, name = 'guest') =>
    Array.from({ length: count }, (_, i) =>
      new TestPlayer(servers, `${name} ${i}`).connect('/hall', address),
    );

  const guests = comeFrom('203.0.113.7', 100);
  let tried = 0;
  for (let minute = 0; minute < 9; minute++) {
    for (const guest of guests) {
      for (let i = 0; i < 50 && ask(guest, '1').ResultID.tvalue === 0; i++) tried++;
    }
    clock.advance(60_000);
  }
  // Of 900,000, as long as a room is open.
  expect(tried).toBeLessThan(1000);
  expect(finds(guests[0] as TestPlayer)).toBe(false);

  const pupils = comeFrom('198.51.100.7', 30, 'pupil');
  for (const pupil of pupils) for (let i = 0; i < 6; i++) ask(pupil, `${i}`);
  // Who lives where the guests are, and has tried nothing himself.
  const neighbours = comeFrom('203.0.113.7', 5, 'neighbour');
  expect([...pupils, ...neighbours].every(finds)).toBe(true);
  expect(errors).toEqual([]);
});

it('serves whoever has a whole block of addresses as a few homes, and all phones of a network', () => {
  const { servers } = testServers();
  const ask = (address: string, count: number) => {
    const head = { method: 'GET', url: paths.pubkeyUrl, headers: {}, body: new Uint8Array(), address };
    const answers = Array.from({ length: count }, () => servers.request(head));
    return answers.filter((answer) => answer?.status === 200).length;
  };
  const askFrom = (block: string, homes: number, count: number) =>
    Array.from({ length: homes }, (_, i) => ask(`2001:db8:${block}:${i.toString(16)}`, count));
  // Each question takes as much work as five files, of which a new game loads 450.
  expect(sumOf(askFrom('77', 500, 100))).toBeLessThan((5 * defaultSettings.http.burst) / 5);
  expect(askFrom('1', 300, 90)).toEqual(Array(300).fill(90));
});

it('serves together what comes together, and tells nobody what is not kept', async () => {
  const told: string[] = [];
  const store = memoryStore();
  let isFull = false;
  const disk = {
    ...store,
    transaction<Result>(work: () => Result) {
      const result = store.transaction(work);
      told.push('kept');
      if (isFull) throw new Error('the disk is full');
      return result;
    },
  };
  const rounds = new Rounds(disk, (level) => void told.push(level));
  const serve = (name: string) => rounds.join([name], () => rounds.tell(() => void told.push(name)));
  for (const name of ['ann', 'ben']) serve(name);
  await expect.poll(() => told).toContain('ben');
  isFull = true;
  serve('cat');
  await expect(rounds.ask(['dan'], () => 'done')).rejects.toThrow('the disk is full');
  expect([told[0], ...told.filter((one) => one !== 'kept')]).toEqual(['kept', 'ann', 'ben', 'error']);
});

it('refuses a seat when there are as many tables as there can be', () => {
  const { servers, clock } = testServers({ tables: { ...defaultSettings.tables, mostTables: 1 } });
  const enter = (name: string) => new TablePlayer(servers, name).enter(1452).sitDown();
  const [, , ann, ben] = ['first', 'second', 'ann', 'ben'].map(enter) as TablePlayer[];
  clock.advance(1);
  for (const player of [ann, ben]) {
    player?.step();
    expect(player?.faults).toEqual(['no seat: 10805']);
  }
  const openRoom = () => servers.game.openFriendsRoom(1, 'ann', 22452, Uint8Array.of(1, 2, 0xf4, 1, 0, 0));
  expect(openRoom()).toBeUndefined();
  clock.advance(3_600_000);
  expect(openRoom()).toBeDefined();
});
