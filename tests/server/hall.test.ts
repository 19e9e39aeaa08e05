import { expect, it } from 'vitest';
import { randomBytes, randomInt } from '@/base/random';
import { RefreshFetchOnlineListRequest } from '@/protocol/lobby/addFriends';
import { CNotifyChatMsg, CReqSendChatMsg } from '@/protocol/lobby/chat';
import { CNotifyOpFriendMsgPara, CReqOpFriendMsgPara, OP_TYPE } from '@/protocol/lobby/friends';
import { CReqTarvoFetchPersonalInfoMsgPara } from '@/protocol/lobby/personalInfo';
import { msgid } from '@/protocol/msgid';
import { CReqAppDirStuffPara, CRspAppDirStuffPara } from '@/protocol/platform/appDir';
import { CNotifyLogin } from '@/protocol/platform/appStatus';
import { CSimpleHttpRequestMsgPara, CSimpleHttpResponseMsgPara } from '@/protocol/platform/httpOut';
import type { Request } from '@/protocol/request';
import { fixed, type QvStruct, record, u8 } from '@/records';
import { inviteSamples } from '../../server/samples/samplePlayers';
import { defaultSettings } from '../../server/settings';
import { TestPlayer, testServers } from './TestPlayer';

const modules = import.meta.glob<Record<string, unknown>>('../../src/protocol/lobby/*.ts', { eager: true });

/** Every request of the hall. */
const requests = Object.values(modules)
  .flatMap((module) => Object.values(module))
  .filter(
    (item): item is Request<InstanceType<Request<never, never>>, QvStruct> =>
      typeof item === 'function' && 'answer' in item,
  );

/** What nothing in the game sends, and what ends the player. */
const others = ['CReqReportShareInfoMsgPara', 'CReqDelPlayerInfoMsgPara'];

it('answers every request, also an empty one', () => {
  const { servers, errors } = testServers();
  const ann = new TestPlayer(servers, 'ann').connect('/hall');
  const used = requests.filter(({ name }) => !others.includes(name));
  expect(used.length).toBeGreaterThan(50);
  for (const request of used) ann.ask(request.MsgID, new request(), request.answer);
  ann.ask(msgid.ID_C2S_NORMALSTUFF, new CReqAppDirStuffPara(), CRspAppDirStuffPara);
  const relayed = new CSimpleHttpRequestMsgPara().fill({ CgiID: 1007 });
  const reply = ann.ask(msgid.ID_HTTPOUTSVR_SIMPLE_HTTP_REQUEST, relayed, CSimpleHttpResponseMsgPara);
  expect(reply.CgiID.tvalue).toBe(1007);
  expect(errors).toEqual([]);
});

it('has players who are always there, make friends and answer them', () => {
  const { servers, clock, errors } = testServers();
  inviteSamples(servers);
  const ann = new TestPlayer(servers, 'ann').connect('/hall');
  const [uin = 0] = servers.hall.online;
  const add = new CReqOpFriendMsgPara().fill({ DstUin: uin, OpType: OP_TYPE.OP_TYPE_ADD });
  expect(ann.ask(add.msgid, add, CReqOpFriendMsgPara.answer).Result.tvalue).toBe(0);
  clock.advance(3000);
  expect(ann.next(CNotifyOpFriendMsgPara.MsgID).read(CNotifyOpFriendMsgPara).OpType.tvalue).toBe(
    OP_TYPE.OP_TYPE_ACCEPT,
  );
  const hello = new CReqSendChatMsg().fill({
    Message: { DstUin: uin, ChannelType: 1, MessageType: 1, MessageContent: 'hello' },
  });
  expect(ann.ask(hello.msgid, hello, CReqSendChatMsg.answer).ResultID.tvalue).toBe(0);
  clock.advance(3000);
  const { Message, UserInfo } = ann.next(CNotifyChatMsg.MsgID).read(CNotifyChatMsg);
  expect([UserInfo.Uin.tvalue, Message.MessageContent.tvalue]).toEqual([uin, expect.stringMatching(/^\S+$/)]);
  expect(errors).toEqual([]);
});

it('has them there for years: they come back, and have room for new friends', () => {
  const { servers, clock, errors } = testServers();
  inviteSamples(servers);
  const { accounts, hall } = servers;
  const [uin = 0] = hall.online;
  const former = Array.from({ length: 199 }, (_, i) => accounts.create(8, `former ${i}`).uin);
  accounts.change([uin, ...former], (sample, ...others) => {
    sample.friends = former;
    for (const other of others) other.friends = [uin];
  });
  hall.drop(uin);
  clock.advance(60_000);
  const friends = ['ann', 'ben'].map((name) => {
    const player = new TestPlayer(servers, name).connect('/hall');
    player.send(CNotifyLogin.MsgID, new CNotifyLogin());
    const add = new CReqOpFriendMsgPara().fill({ DstUin: uin, OpType: OP_TYPE.OP_TYPE_ADD });
    player.ask(add.msgid, add, CReqOpFriendMsgPara.answer);
    clock.advance(3000);
    return accounts.get(player.uin)?.friends;
  });
  expect(friends).toEqual([[uin], [uin]]);
  expect(errors).toEqual([]);
});

it('serves others while thousands are told that there is something new', () => {
  const { servers, clock } = testServers();
  const players = Array.from({ length: 100 }, (_, i) =>
    new TestPlayer(servers, `player ${i}`).connect('/hall'),
  );
  for (const player of players) player.send(CNotifyLogin.MsgID, new CNotifyLogin());
  const told = () => players.filter((player) => player.told.length > 0).length;
  servers.hall.tellNews();
  expect(told()).toBeLessThan(50);
  clock.advance(100);
  expect(told()).toBe(100);
});

it('recommends others each time, not always those who have been there for longest', () => {
  const { servers } = testServers();
  for (let i = 0; i < 60; i++)
    new TestPlayer(servers, `player ${i}`).connect('/hall').send(0, new CNotifyLogin());
  const ann = new TestPlayer(servers, 'ann').connect('/hall');
  const { MsgID, answer } = RefreshFetchOnlineListRequest;
  const shown = Array.from({ length: 20 }, () =>
    ann
      .ask(MsgID, new RefreshFetchOnlineListRequest(), answer)
      .GetOnlinePlayers.tvalue.map((player) => player.InvitePlayerUin.tvalue),
  );
  expect(shown.map((players) => new Set(players).size)).toEqual(Array(20).fill(30));
  expect(new Set(shown.flat()).size).toBe(60);
});

it('stands whatever a player sends', () => {
  const links = { ...defaultSettings.links, messagesPerSecond: 1e9, burst: 1e9 };
  const { servers, clock, errors } = testServers({ links });
  const mallory = new TestPlayer(servers, 'mallory').connect('/hall');
  const used = requests.filter(({ name }) => !others.includes(name));
  for (let round = 0; round < 60; round++) {
    const Noise = record('Noise', { Bytes: fixed(u8, round * 10) });
    for (const { MsgID } of used) {
      // Many zeros, so that lengths and counts are often possible.
      const Bytes = randomBytes(round * 10).map((byte) => (randomInt(0, 2) ? 0 : byte));
      mallory.send(MsgID, new Noise().fill({ Bytes: [...Bytes] }));
    }
    clock.advance(3_600_000);
    mallory.told.length = 0;
  }
  expect(errors).toEqual([]);
  for (const uin of servers.accounts.all()) {
    const { coins, items, experience } = servers.accounts.get(uin) ?? { items: [] };
    const amounts = [coins, experience, ...items.map(({ count }) => count)];
    expect(amounts.every((amount) => Number.isSafeInteger(amount) && (amount ?? -1) >= 0)).toBe(true);
    expect(coins).toBeLessThan(200_000);
  }
  const ann = new TestPlayer(servers, 'ann').connect('/hall');
  const ask = new CReqTarvoFetchPersonalInfoMsgPara().fill({ GameUin: ann.uin });
  expect(ann.ask(ask.msgid, ask, CReqTarvoFetchPersonalInfoMsgPara.answer).Bean.tvalue).toBe(10_000);
});
