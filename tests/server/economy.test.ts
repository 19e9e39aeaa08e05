import { expect, it } from 'vitest';
import { SteppedClock } from '@/base/SteppedClock';
import { Goods, labelType, type Offer as Terms } from '@/protocol/goods';
import {
  CReqGetNewbieReward,
  CReqLotteryMsgPara,
  CReqQueryAnnounceInfoPara,
  CReqQuerySignInfoPara,
  CReqSignInPara,
} from '@/protocol/lobby/activityCenter';
import { CReqGetADRewardMsgPara } from '@/protocol/lobby/ads';
import { FetchEndlessGiftReq, GetRewardEndlessGiftReq } from '@/protocol/lobby/endlessGifts';
import { CReqOpFriendMsgPara, OP_TYPE } from '@/protocol/lobby/friends';
import {
  CReqFetchMissionMsgPara,
  CReqGetRewardMsgPara,
  CReqReportByADMsgPara,
  LEVEL_MISSION,
  MISSION_STATUS,
} from '@/protocol/lobby/missions';
import { CReqGetMailMsgPara, CReqPresentBeanMsgPara } from '@/protocol/lobby/ranking';
import { CRequestHelpSharer } from '@/protocol/lobby/shareHelp';
import { CReqBuyItemMsgPara } from '@/protocol/lobby/shop';
import { CReqDispatchTreasureMsgPara, CReqOpenTreasureMsgPara } from '@/protocol/lobby/treasureChest';
import {
  CReqGenLuckyBagData,
  CReqGenRedEvnelopeData,
  CReqGetADReward,
  CReqGetLuckyBagReward,
  CReqGetRedEvnelopeReward,
  CReqQueryRedEvnelopeInfo,
} from '@/protocol/lobby/welfare';
import { CNotifyLogin } from '@/protocol/platform/appStatus';
import { CReqGetItemInfo, CRspGetItemInfo } from '@/protocol/platform/dbAssist';
import { CReqFetchMsg, CRspFetchMsg } from '@/protocol/platform/postSvr';
import type { Request } from '@/protocol/request';
import type { ContentsOf, QvProtocol, QvStruct } from '@/records';
import { addCoins } from '../../server/accounts/items';
import { countMatch } from '../../server/accounts/statistics';
import { useToday } from '../../server/accounts/today';
import type { Servers } from '../../server/Servers';
import { memoryStore } from '../../server/store/memoryStore';
import { TestPlayer, testServers } from './TestPlayer';

const DAY = 86_400_000;

type Offer = Terms & { productID: string };

function open(...names: string[]) {
  const { servers, clock, errors, lines } = testServers({ shop: { adsPerDay: 5, adGaps: [0, 60, 300] } });
  const players = names.map((name) => new TestPlayer(servers, name).connect('/hall'));
  const coins = (player: TestPlayer) => servers.accounts.get(player.uin)?.coins;
  return { servers, clock, errors, lines, players, coins };
}

function ask<Ask extends QvProtocol, Answer extends QvStruct>(
  player: TestPlayer,
  request: Request<Ask, Answer>,
  contents: ContentsOf<Ask> = {} as ContentsOf<Ask>,
): Answer {
  const record = new request() as Ask & { fill(contents: ContentsOf<Ask>): QvStruct };
  return player.ask(request.MsgID, record.fill(contents), request.answer);
}

it('pays each reward once', () => {
  const { clock, errors, players, coins } = open('ann');
  const [ann] = players as [TestPlayer];
  const gained = (work: () => unknown) => {
    const before = coins(ann) ?? 0;
    work();
    return (coins(ann) ?? 0) - before;
  };

  const signIn = () => ask(ann, CReqSignInPara).Token.tvalue;
  let Token = '';
  const signed = gained(() => {
    Token = signIn();
  });
  expect([signed, gained(signIn)]).toEqual([500, 0]);
  const double = () => ask(ann, CReqGetADRewardMsgPara, { Token });
  expect([gained(double), gained(double)]).toEqual([500, 0]);

  const newcomer = () => ask(ann, CReqGetNewbieReward);
  const mission = () => ask(ann, CReqGetRewardMsgPara, { MissionID: 1 });
  const gift = () => ask(ann, GetRewardEndlessGiftReq, { RewardId: 1 });
  for (const [claim, amount] of [
    [newcomer, 1000],
    [mission, 100],
    [gift, 300],
  ] as const) {
    expect([gained(claim), gained(claim)]).toEqual([amount, 0]);
  }
  // The next gift of the chain is for sale.
  expect(gained(() => ask(ann, GetRewardEndlessGiftReq, { RewardId: 2 }))).toBe(0);
  expect(ask(ann, FetchEndlessGiftReq).CurGetGiftList.tvalue[0]?.IsPayType.tvalue).toBe(1);

  const watch = () => ask(ann, CReqReportByADMsgPara, { MissionID: 3 }).ResultID.tvalue;
  expect([watch(), watch()]).toEqual([0, -1]);
  clock.advance(120_000);
  expect(watch()).toBe(0);

  const spin = () => ask(ann, CReqLotteryMsgPara);
  expect(gained(spin)).toBeGreaterThan(0);
  expect(gained(spin)).toBe(0);
  clock.advance(30_000);
  expect(gained(spin)).toBeGreaterThan(0);

  const chest = ask(ann, CReqDispatchTreasureMsgPara).TreasureInfo.TreasureID.tvalue;
  const openChest = () => ask(ann, CReqOpenTreasureMsgPara, { TreasureID: chest });
  expect(gained(openChest)).toBe(0);
  clock.advance(3_600_000);
  expect([gained(openChest), gained(openChest)]).toEqual([1000, 0]);

  clock.advance(DAY);
  expect([gained(signIn), gained(newcomer), gained(mission)]).toEqual([1000, 1000, 100]);
  expect(errors).toEqual([]);
});

it.each([
  ['also from a window that was open at midnight', true, 300_000, [1000, 1500, 0], [1000, 1500, 0]],
  ['also when a run of days began in that window', false, 300_000, [500, 1000, 0], [1000, 1500, 0]],
  ['but not the next day', true, 1_200_000, [500, 0, 0], [1500, 0, 0]],
])('gives what a day brings %s', (_, hasSigned, afterMidnight, signedIn, welcomed) => {
  const { clock, players, coins } = open('ann');
  const [ann] = players as [TestPlayer];
  const three = (claim: () => unknown) =>
    [1, 2, 3].map(() => {
      const before = coins(ann) ?? 0;
      claim();
      return (coins(ann) ?? 0) - before;
    });
  /** The day that the calendar shows, when it was open on another one. */
  const look = (ShownDay = 0) => ask(ann, CReqQuerySignInfoPara, { ShownDay }).ShownDay.tvalue;
  look();
  if (hasSigned) ask(ann, CReqSignInPara);
  clock.advance(DAY);
  const ShownDay = look();
  clock.advance(6.5 * 3_600_000 + afterMidnight);
  expect(three(() => ask(ann, CReqSignInPara, { ShownDay: look(ShownDay) }))).toEqual(signedIn);
  expect(three(() => ask(ann, CReqGetNewbieReward, { ShownDay }))).toEqual(welcomed);
});

it.each([
  [
    'goes on with the run of days of one that was open at midnight',
    false,
    [1000, 1500, 0],
    [1000, 1500, 0],
    2000,
  ],
  ['begins anew for one that has come after midnight', true, [500, 0, 0], [1500, 0, 0], 1000],
])('does without the day that a former page does not name: %s', (_, isNew, signedIn, welcomed, tomorrow) => {
  const { clock, players, coins } = open('ann');
  const [ann] = players as [TestPlayer];
  const gain = (claim: () => unknown) => {
    const before = coins(ann) ?? 0;
    claim();
    return (coins(ann) ?? 0) - before;
  };
  const come = () => ann.send(CNotifyLogin.MsgID, new CNotifyLogin());
  const sign = () => gain(() => ask(ann, CReqSignInPara));
  const welcome = () => gain(() => ask(ann, CReqGetNewbieReward));
  sign();
  clock.advance(DAY);
  come();
  clock.advance(6.5 * 3_600_000 + 120_000);
  if (isNew) come();
  // Open pages ask by themselves when a day begins, and leave the calendar as it is.
  ask(ann, CReqQuerySignInfoPara);
  expect([sign(), sign(), sign()]).toEqual(signedIn);
  expect([welcome(), welcome(), welcome()]).toEqual(welcomed);
  clock.advance(DAY);
  expect(sign()).toBe(tomorrow);
});

it('pays for the mission that a window still shows at midnight, once', () => {
  const { servers, clock, players } = open('ann');
  const [ann] = players as [TestPlayer];
  const claim = () => ask(ann, CReqGetRewardMsgPara, { MissionID: 3 }).ResultID.tvalue === 0;
  expect(claim()).toBe(false);
  servers.missions.count(ann.uin, 'onlineWins', 5);
  clock.advance(Date.UTC(2027, 0, 15, 18, 31) - clock.now());
  const shown = () => ask(ann, CReqFetchMissionMsgPara).MissionInfoList.tvalue[2]?.Progress.tvalue;
  expect(shown()).toBe(5);
  // Who plays on loses nothing by it.
  servers.missions.count(ann.uin, 'onlineWins');
  expect(shown()).toBe(5);
  expect([claim(), claim()]).toEqual([true, false]);
  expect(shown()).toBe(1);
  servers.missions.count(ann.uin, 'onlineWins', 4);
  expect([claim(), claim()]).toEqual([true, false]);
  servers.missions.count(ann.uin, 'friendPresents', 5);
  clock.advance(DAY + 600_000);
  expect(ask(ann, CReqGetRewardMsgPara, { MissionID: 2 }).ResultID.tvalue).not.toBe(0);
});

it('pays coin offers only to those for whom they are, and as often as the day allows', () => {
  const { servers, players, coins } = open('ann');
  const [ann] = players as [TestPlayer];
  const [bag, otherBag, relief, unknown] = [4521003, 4521004, 4522002, 1];
  // Bags are switched off until the operators have games offer them.
  expect(ask(ann, CReqGenLuckyBagData, { ConfigID: bag }).ResultID.tvalue).toBe(-1);
  const [common] =
    servers.tables.read<[{ clearing_the_bag: { item: { isShow: boolean[] }[] } }]>('TarvoCommonCfg');
  for (const row of common.clearing_the_bag.item) row.isShow = [true, false, false, false];
  servers.tables.change('TarvoCommonCfg', [common]);
  const video = (ConfigID: number) => ask(ann, CReqGetADReward, { ConfigID }).ResultID.tvalue;
  const link = (ConfigID: number) => ask(ann, CReqGenLuckyBagData, { ConfigID }).Token.tvalue;
  const claim = (ConfigID: number, Token: string) =>
    ask(ann, CReqGetLuckyBagReward, { ConfigID, Token }).ResultID.tvalue;
  // Relief is for the poor, a shared bag not for a video, and the rest for nobody.
  expect([relief, bag, unknown].map(video)).toEqual([-1, -1, -1]);
  const [old, token] = [link(bag), link(bag)];
  expect([claim(bag, old), claim(otherBag, token), claim(bag, token), claim(bag, token)]).toEqual([
    -1, -1, 0, -1,
  ]);
  for (const _ of [2, 3]) expect(claim(bag, link(bag))).toBe(0);
  expect(link(bag)).toBe('');

  servers.accounts.change([ann.uin], (account) => {
    account.coins = 0;
  });
  expect([relief, relief, relief].map(video)).toEqual([0, 0, -1]);
  expect(coins(ann)).toBe(2000);
});

it('pays for a new player who came through a link, once, and never for guests, who could be anybody', () => {
  const { servers, players } = open('ann', 'ben', 'cleo');
  const [ann, ben, cleo] = players as [TestPlayer, TestPlayer, TestPlayer];
  servers.accounts.change([cleo.uin], (account) => {
    account.isGuest = true;
  });
  const comes = (player: TestPlayer) =>
    ask(player, CRequestHelpSharer, { SharerUin: ann.uin }).ResultID.tvalue;
  expect([ben, ben, cleo, ann].map(comes)).toEqual([0, -1, -1, -1]);
  expect(servers.mails.of(ann.uin).map(({ goods }) => goods)).toEqual([[{ id: Goods.coins, num: 1500 }]]);
});

it('sells at the prices of its table, and tells the operator what was asked for', () => {
  const { servers, clock, lines, players, coins } = open('ann');
  const [ann] = players as [TestPlayer];
  const buy = (ShopItemID: string, BuyType = 0) =>
    ask(ann, CReqBuyItemMsgPara, { ShopItemID, BuyType }).Result.tvalue;
  const days = (id: number) => {
    const item = servers.accounts.get(ann.uin)?.items.find((item) => item.id === id);
    return item && (item.end - item.start) / 86_400;
  };
  expect([buy('buble_07'), coins(ann), days(452021002)]).toEqual([0, 5000, 7]);
  expect(lines.at(-1)).toBe(`player ${ann.uin} had 10000 coins, and has 5000 coins: CReqBuyItemMsgPara`);
  expect([buy('buble_07'), coins(ann), days(452021002)]).toEqual([0, 0, 14]);
  expect([buy('buble_07'), buy('gems_01'), buy('themeEmoji_01', 5), buy('nothing')]).toEqual([
    -10012, -1, -10012, -1,
  ]);
  // A watched ad pays, but not one right after the other.
  expect([buy('coins_07'), buy('coins_07'), coins(ann)]).toEqual([0, -10007, 800]);
  clock.advance(60_000);
  expect([buy('coins_07'), coins(ann)]).toEqual([0, 1600]);
});

it('shows what was bought for many years as long as it lasts', () => {
  const { players, servers, clock } = open('ann');
  const [ann] = players as [TestPlayer];
  servers.accounts.change([ann.uin], (account) => addCoins(account, 10_000_000));
  for (let i = 0; i < 150; i++) {
    ask(ann, CReqBuyItemMsgPara, { BuyType: 2, ShopItemID: 'buble_13' });
    clock.advance(1000);
  }
  const { Item } = ann.ask(CReqGetItemInfo.MsgID, new CReqGetItemInfo(), CRspGetItemInfo);
  const years =
    Number(Item.tvalue.find(({ ID }) => ID.tvalue === 452021002)?.ValidTime.tvalue) / 365.25 / 86_400 + 1970;
  expect(Math.floor(years)).toBe(2038);
});

it('tells news on one day, and offers coins until they are taken', () => {
  const { players, servers, clock } = open('ann');
  const [ann] = players as [TestPlayer];
  const told = () =>
    ask(ann, CReqQueryAnnounceInfoPara).AnnounceInfo.tvalue.map(({ AnnounceID }) => AnnounceID.tvalue);
  expect(told()).toEqual([]);
  servers.accounts.change([ann.uin], (account) => {
    account.experience = 10;
  });
  const [first, again] = [told(), told()];
  clock.advance(DAY);
  expect([first, again, told()]).toEqual([[1, 2, 3], [1, 2, 3], [1]]);

  const write = (text: string) => {
    const table = structuredClone(
      servers.tables.read<{ announcement_info: Record<string, object> }>('AnnouncementCfg'),
    );
    Object.assign(table.announcement_info[2] ?? {}, { announcement_content: text });
    servers.tables.change('AnnouncementCfg', table);
  };
  write('On Saturday the tables are closed.');
  expect(told()).toEqual([1, 2]);
  clock.advance(60_000);
  write('They are open.');
  // His game shows one of them a day.
  const days = [0, 1, 1].map((wait) => {
    clock.advance(wait * DAY);
    return told();
  });
  expect(days).toEqual([[1, 2], [1, 2], [1]]);
});

it('names the reward for levels to the match only when it can be taken', () => {
  const { players, servers } = open('ann');
  const [ann] = players as [TestPlayer];
  const told = [0, 1_000_000].map((experience) => {
    servers.accounts.change([ann.uin], (account) => {
      account.experience = experience;
    });
    return ask(ann, CReqFetchMissionMsgPara).MissionInfoList.tvalue.at(-1)?.Reserve1.tvalue;
  });
  expect(told).toEqual([0, LEVEL_MISSION]);
});

it('asks nobody for a level that there is not', () => {
  const { players, servers } = open('ann');
  const [ann] = players as [TestPlayer];
  servers.accounts.change([ann.uin], (account) => {
    account.experience = 1_000_000;
  });
  const claim = () => ask(ann, CReqGetRewardMsgPara, { MissionID: LEVEL_MISSION }).ResultID.tvalue;
  const claims = Array.from({ length: 21 }, claim);
  expect(claims.filter((result) => result === 0)).toHaveLength(20);
  const growth = ask(ann, CReqFetchMissionMsgPara).MissionInfoList.tvalue.at(-1);
  expect([growth?.Condition.tvalue, growth?.Status.tvalue]).toEqual([100, MISSION_STATUS.COLLECTED]);
});

it('lets friends send each other coins, and strangers nothing', () => {
  const { players, coins, errors } = open('ann', 'ben');
  const [ann, ben] = players as [TestPlayer, TestPlayer];
  const present = () => ask(ann, CReqPresentBeanMsgPara, { DstUin: ben.uin }).Result.tvalue;
  expect(present()).toBe(-20004);
  ask(ann, CReqOpFriendMsgPara, { DstUin: ben.uin, OpType: OP_TYPE.OP_TYPE_ADD });
  const accept = { DstUin: ann.uin, OpType: OP_TYPE.OP_TYPE_ACCEPT };
  expect(ask(ben, CReqOpFriendMsgPara, accept).Result.tvalue).toBe(0);
  expect(ask(ben, CReqOpFriendMsgPara, accept).Result.tvalue).toBe(-10005);

  expect([present(), present()]).toEqual([0, -20004]);
  const fetch = new CReqFetchMsg().fill({ m_iMsgServiceTag: 45202, m_uiMsgStat: 3 });
  const mails = () =>
    ben.ask(11001, fetch, CRspFetchMsg).m_astMsg.tvalue.map(({ m_iMsgID }) => m_iMsgID.tvalue);
  const MailID = mails();
  expect(MailID).toHaveLength(1);
  const take = () => ask(ben, CReqGetMailMsgPara, { MailID }).BeanNum.tvalue;
  expect([take(), take(), coins(ann), coins(ben), mails()]).toEqual([100, 0, 10_000, 10_100, []]);

  const Token = ask(ann, CReqGenRedEvnelopeData).Token.tvalue;
  const envelope = { SrcUin: ann.uin, Token };
  expect(ask(ann, CReqGetRedEvnelopeReward, envelope).ResultID.tvalue).not.toBe(0);
  ask(ben, CReqQueryRedEvnelopeInfo, envelope);
  for (const player of [ann, ben]) {
    expect(ask(player, CReqGetRedEvnelopeReward, envelope).ResultID.tvalue).toBe(0);
    expect(ask(player, CReqGetRedEvnelopeReward, envelope).ResultID.tvalue).not.toBe(0);
  }
  expect(errors).toEqual([]);
});

it('gives nothing daily twice, and keeps the ranking, when the clock is set back', () => {
  const store = memoryStore();
  // Monday has just begun.
  const monday = Date.UTC(2027, 0, 17, 18, 35);
  const worldAt = (time: number) => testServers({}, store, new SteppedClock(time)).servers;
  const sign = (servers: Servers) => {
    const ann = new TestPlayer(servers, 'ann').connect('/hall');
    servers.accounts.change([ann.uin], (account) => {
      if (useToday(account, 'reward', 1, servers.calendar.today)) addCoins(account, 1000);
      countMatch(account, 'Classic', true, servers.calendar.week);
    });
    const { coins, statistics } = servers.accounts.get(ann.uin) ?? {};
    return [coins, statistics?.weekWins];
  };
  expect(sign(worldAt(monday))).toEqual([11_000, 1]);
  expect(sign(worldAt(monday - 600_000))).toEqual([11_000, 2]);
  expect(sign(worldAt(monday + 600_000))).toEqual([11_000, 3]);
  expect(sign(worldAt(monday + 86_400_000))).toEqual([12_000, 4]);
  // It had been wrong for long.
  expect(sign(worldAt(monday - 9 * 86_400_000))).toEqual([13_000, 1]);
});

it('has nobody wait for years whose last time was noted by a clock that was wrong', () => {
  const store = memoryStore();
  const spinIn = (year: number) => {
    const { servers } = testServers({}, store, new SteppedClock(Date.UTC(year, 0, 15)));
    return ask(new TestPlayer(servers, 'ann').connect('/hall'), CReqLotteryMsgPara).ResultID.tvalue;
  };
  expect([spinIn(2030), spinIn(2027)]).toEqual([0, 0]);
});

it('keeps all coins that mails bring to who is away for months', () => {
  const { servers, players } = open('ann');
  const { uin } = players[0] as TestPlayer;
  const coins = [{ id: Goods.coins, num: 1500 }];
  for (let i = 0; i < 250; i++) servers.mails.sendNews(uin, 'A friend joined!', 'Thank you.', coins);
  const mails = servers.mails.of(uin);
  const brought = mails.flatMap(({ goods }) => goods).reduce((sum, { num }) => sum + num, 0);
  expect([mails.length, brought]).toEqual([200, 250 * 1500]);
  expect(mails[0]?.texts).toContain(`${Goods.coins},${51 * 1500}`);
});

it('lets a lucky bag grow with each friend who joins', () => {
  const { servers, players } = open('ann', 'ben', 'cleo', 'dan');
  const [ann, ...friends] = players as [TestPlayer, ...TestPlayer[]];
  const Token = ask(ann, CReqGenRedEvnelopeData).Token.tvalue;
  const held = () => servers.accounts.get(ann.uin)?.envelopes[0]?.coins ?? 0;
  const amounts = [held()];
  for (const friend of friends) {
    // Who looks twice has joined once.
    for (let i = 0; i < 2; i++) ask(friend, CReqQueryRedEvnelopeInfo, { SrcUin: ann.uin, Token });
    amounts.push(held());
  }
  expect(amounts).toEqual([...new Set(amounts)].sort((one, other) => one - other));
  expect(held()).toBeLessThanOrEqual(Math.max(...servers.settings.welfare.envelope));
});

it('pays a few dozen players for a lucky bag, however many its link is known to', () => {
  const crowd = Array.from({ length: 60 }, (_, i) => `player ${i}`);
  const { players } = open(...crowd);
  const [ann, ...others] = players as [TestPlayer, ...TestPlayer[]];
  const link = { SrcUin: ann.uin, Token: ask(ann, CReqGenRedEvnelopeData).Token.tvalue };
  const paid = others.filter((player) => {
    ask(player, CReqQueryRedEvnelopeInfo, link);
    return ask(player, CReqGetRedEvnelopeReward, link).ResultID.tvalue === 0;
  });
  expect(paid).toHaveLength(50);
});

it('gives most for the money where it says so', () => {
  const { servers, players, coins } = open('ann');
  const [ann] = players as [TestPlayer];
  const rows = Object.values(servers.tables.read<Record<string, unknown>>('ShopCfg')).flat() as Offer[];
  const prices = servers.tables
    .read<{ GoodsCash: { productID: string; price: string }[] }[]>('StoreCfg')
    .flatMap(({ GoodsCash }) => GoodsCash);
  const perDollar = (id: string) => {
    const had = coins(ann) ?? 0;
    servers.accounts.change([ann.uin], (account) => servers.catalogue.paid(id)?.(account));
    const price = prices.find(({ productID }) => productID === id)?.price.replace(/[^\d.]/g, '');
    return ((coins(ann) ?? 0) - had) / Number(price);
  };
  const packs = rows.filter(({ productID, buyType }) => /^coins_/.test(productID) && buyType.includes(1));
  const best = packs.toSorted((one, other) => perDollar(other.productID) - perDollar(one.productID))[0];
  expect(packs.filter((row) => row.labelType === labelType.BestDeal)).toEqual([best]);
});
