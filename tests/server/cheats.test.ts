import { expect, it } from 'vitest';
import { seededRandom } from '@/base/random';
import { OP_TYPE } from '@/protocol/lobby/friends';
import { CVarnokHello } from '@/protocol/platform/appStatus';
import type { Request } from '@/protocol/request';
import { QvStruct } from '@/records';
import { NestedField } from '@/records/fields/NestedField';
import { NumberField } from '@/records/fields/NumberField';
import { NumberList } from '@/records/fields/NumberList';
import { TextField } from '@/records/fields/TextField';
import { TextList } from '@/records/fields/TextList';
import { levelOf } from '../../server/accounts/levels';
import { paths } from '../../server/http/urlConfig';
import { defaultSettings as settings } from '../../server/settings';
import { TestPlayer, testServers } from './TestPlayer';

const modules = import.meta.glob<Record<string, unknown>>('../../src/protocol/lobby/*.ts', { eager: true });
const isRequest = (item: unknown): item is Request<InstanceType<Request<never, never>>, QvStruct> =>
  typeof item === 'function' && 'answer' in item;
/** What ends the player, and what the hall does not serve. */
const left = ['CReqDelPlayerInfoMsgPara', 'CReqReportShareInfoMsgPara'];
const requests = Object.values(modules)
  .flatMap((module) => Object.values(module))
  .filter(isRequest)
  .filter(({ name }) => !left.includes(name));

const DAYS = 5;

const { welfare, wheel, presents, missions, relief, signIn, newcomer, shop } = settings;
const offers = 4 * welfare.offersPerDay * 1000;
/** Coins that each service may give a player: in a day, and in all when it pays only once. */
const most: Record<string, { perDay?: number; inAll?: number }> = {
  CReqSignInPara: { perDay: Math.max(...signIn) },
  CReqGetADRewardMsgPara: { perDay: Math.max(...signIn) },
  CReqLotteryMsgPara: { perDay: wheel.spinsPerDay * Math.max(...wheel.coins) },
  CReqGetNewbieReward: { inAll: newcomer.coins.reduce((sum, coins) => sum + coins, 0) },
  CReqGetNewPlayerGiftMsgPara: { inAll: newcomer.powerGift },
  CReqGetRewardMsgPara: {
    perDay: missions.login + missions.friendPresents + missions.onlineWins + missions.level,
  },
  CReqGetAnnounceRewardPara: { inAll: 500 },
  CReqOpenTreasureMsgPara: { inAll: settings.chest.coins },
  // One friend sends one a day; they may wait.
  CReqGetMailMsgPara: { perDay: presents.perDay * presents.coins, inAll: (DAYS + 1) * presents.coins },
  CReqGetLuckyBagReward: { perDay: offers },
  CReqGetADReward: { perDay: offers },
  CReqGetRedEvnelopeReward: { perDay: welfare.envelopesPerDay * Math.max(...welfare.envelope) },
  GetInviteRewardRequest: { inAll: 500 * 1.05 },
  GetRewardEndlessGiftReq: { inAll: 2 * 300 },
  CReqBuyItemMsgPara: { perDay: shop.adsPerDay * 800 },
  [paths.NewDiBaoDrawReward]: { perDay: relief.perDay * (relief.coins + relief.coinsForAd) },
  // Each has helped the other to come.
  [paths.MailConfigUrl]: { inAll: settings.invitation.coins },
  // Games of chance
  [`${paths.LuckSevenResConfigUrl}Roll`]: {},
  [paths.StartEliminatRequestUrl]: {},
};

/** A day's, when every game against the computer is a triumph: twelve captures, four tokens home, and won. */
const mostExperience =
  settings.computerGames.perDay * (12 * 2 + 4 * 2 + 7) +
  settings.sharing.perDay * settings.sharing.experience;

const paying = requests.filter(({ name }) => name in most);

const HOUR = 3_600_000;
const TURNS_PER_DAY = 1400;

/** Worlds full of cheats; more on request. */
const seeds = Array.from({ length: Number(process.env.RUNS ?? 1) }, (_, i) => i + 5);

it.each(seeds)('gives cheats no coin that the tables do not, whatever they ask (%i)', (seed) => {
  const { servers, clock, errors } = testServers();
  const players = ['ann', 'ben'].map((name) => new TestPlayer(servers, name).connect('/hall'));
  const uins = players.map(({ uin }) => uin);
  for (const player of players) player.send(CVarnokHello.MsgID, new CVarnokHello());
  for (const uin of uins) {
    servers.accounts.change([uin], (account) => {
      account.webKey = `key of ${uin}`;
      // They have reached a level that pays.
      while (levelOf(servers.tables, account.experience) < missions.levelStep) account.experience += 10;
    });
  }
  const random = seededRandom(seed);
  const oneOf = <Item>(items: readonly Item[]) => items[Math.floor(random() * items.length)] as Item;

  const tables = {
    ConfigID: [4521001, 4521002, 4521003, 4521004, 4522001, 4522002, 4522003, 4522004, 452001],
    ShopItemID: ['coins_07', 'gems_01', 'buble_07', 'buble_19', 'themeEmoji_01', 'itemcard_01'],
    OpType: [OP_TYPE.OP_TYPE_ADD, OP_TYPE.OP_TYPE_ACCEPT, OP_TYPE.OP_TYPE_IGNORE, OP_TYPE.OP_TYPE_DEL],
    MessageContent: ['hello', '452010001|1|BuyGiftSendSign', '452042001|1|1', '452041002|-5|2'],
  };
  /** What cheats know of each field: from the tables, and from what they were told last. */
  const known: Record<string, (number | string)[]> = { ...tables };
  const numbers = [...uins, 0, 1, 2, 3, 4, 5, 6, -1, -1000, 2 ** 31 - 1, -(2 ** 31), 888_888];
  /** What they have asked for last. */
  const asked: Record<string, number | string> = {};
  const guess = (name: string, others: readonly (number | string)[]) => {
    if (random() < 0.4 && asked[name] !== undefined) return asked[name];
    asked[name] = oneOf(random() < 0.7 && known[name]?.length ? known[name] : others);
    return asked[name];
  };
  const learn = (name: string, value: number | string) => {
    if (name in tables || name.endsWith('Uin')) return;
    const others = (known[name] ?? []).filter((other) => other !== value);
    known[name] = [...others, value].slice(-4);
  };

  const invent = (record: QvStruct) => {
    for (const field of record.layout.fields) {
      const number = () =>
        field.name.endsWith('Uin') ? oneOf(uins) : Number(guess(field.name, numbers)) || 0;
      const text = () => String(guess(field.name, ['', '1', '-1', 'x'.repeat(300)]));
      if (field instanceof NumberField) record.fieldValues[field.index] = number();
      else if (field instanceof TextField) record.fieldValues[field.index] = text();
      else if (field instanceof TextList) field.put(record.fieldValues, [text(), text(), text()]);
      else if (field instanceof NumberList) field.put(record.fieldValues, [1, number(), number()]);
      else if (field instanceof NestedField) {
        const part = field.view(record.fieldValues);
        if (part instanceof QvStruct) invent(part);
      }
    }
  };
  const study = (record: QvStruct) => {
    for (const field of record.layout.fields) {
      const value = record.fieldValues[field.index];
      for (const one of Array.isArray(value) ? value : [value]) {
        if (one instanceof QvStruct) study(one);
        else if (typeof one === 'number' || (typeof one === 'string' && one)) learn(field.name, one);
      }
    }
  };

  const services = Object.keys(most).filter((name) => name.startsWith('/'));
  const visit = (uin: number, path: string) => {
    const whose = random() < 0.1 ? oneOf(uins) : uin;
    const isMail = path === paths.MailConfigUrl;
    const number = () => (random() < 0.7 ? oneOf([1, 2, 3]) : oneOf(numbers));
    const laid = () => ({ grid_id: number(), laid_id: number(), laid_money: number() });
    const body = {
      get_type: number(),
      activity_id: 1,
      laid_grid: [laid(), laid()],
      laid_info: { ...laid(), price_rate: 1000 },
      laid_pool_id: number(),
      is_free_laid: random() < 0.3,
    };
    const query = new URLSearchParams({
      uin: String(whose),
      webskey: `key of ${uin}`,
      servicetag: oneOf(['45201', '45202']),
      mailid: '1,2,3,3,4,5,6,7,8,9,10,11,12,13,14,15,16,17,18,19,20',
    });
    servers.request({
      method: isMail ? 'GET' : 'POST',
      url: `${path.split('?')[0]}?${query}`,
      headers: {},
      body: new TextEncoder().encode(JSON.stringify(body)),
      address: '',
    });
  };

  const coinsOf = () => uins.map((uin) => servers.accounts.get(uin)?.coins ?? Number.NaN);
  const paid: Record<string, number> = {};
  const faults = new Set<string>();
  for (let turn = 0; turn < DAYS * TURNS_PER_DAY; turn++) {
    const day = servers.calendar.today;
    // Once a day they have nothing.
    if (turn % TURNS_PER_DAY === 0) {
      for (const uin of uins) {
        servers.accounts.change([uin], (account) => {
          account.coins = 0;
        });
      }
    }
    const who = turn % 2;
    const player = players[who] as TestPlayer;
    const before = coinsOf();
    let name: string;
    if (random() < 0.15) {
      name = oneOf(services);
      visit(player.uin, name);
    } else {
      const request = oneOf(random() < 0.3 ? paying : requests);
      name = request.name;
      const ask: QvStruct = new request();
      invent(ask);
      // The same again, as a bad network or a cheat sends it.
      for (let i = 0; i < 2; i++) study(player.ask(request.MsgID, ask, request.answer));
    }
    for (const { told } of players) told.length = 0;
    for (const [i, coins] of coinsOf().entries()) {
      const gain = coins - (before[i] ?? 0);
      if (!(coins >= 0)) faults.add(`${name} leaves ${coins} coins`);
      if (gain !== 0 && i !== who) faults.add(`${name} changes the other's coins by ${gain}`);
      if (gain <= 0) continue;
      const { perDay = Infinity, inAll = Infinity } = most[name] ?? { inAll: 0 };
      const today = `${name} ${i} ${day}`;
      const always = `${name} ${i}`;
      paid[today] = (paid[today] ?? 0) + gain;
      paid[always] = (paid[always] ?? 0) + gain;
      paid[name] = (paid[name] ?? 0) + gain;
      if (paid[today] > perDay || paid[always] > inAll) faults.add(`${name} pays too much`);
    }
    clock.advance((24 * HOUR) / TURNS_PER_DAY);
  }
  expect([...faults]).toEqual([]);
  expect(errors).toEqual([]);
  for (const uin of uins) {
    const { items = [], held, experience } = servers.accounts.get(uin) ?? {};
    expect(experience).toBeLessThanOrEqual((DAYS + 1) * mostExperience);
    expect(items.filter(({ count }) => !(count > 0))).toEqual([]);
    expect(held).toBe(0);
  }
  // They have found most ways to coins that there are.
  expect(Object.keys(most).filter((name) => !paid[name]).length).toBeLessThan(8);
});
