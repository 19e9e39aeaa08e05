import { expect, it, test } from 'vitest';
import { seededRandom } from '@/base/random';
import * as svr from '@/protocol/gamesvr';
import { Goods } from '@/protocol/goods';
import {
  CHATSVR_CHANNEL_TYPE,
  CHATSVR_MSG_TYPE,
  CNotifyChatMsg,
  CReqPartInChatMsg,
  CReqSendChatMsg,
  SEND_RESULT,
} from '@/protocol/lobby/chat';
import * as so from '@/protocol/logic';
import { addItem } from '../../server/accounts/items';
import { TablePlayer } from './TablePlayer';
import { TestPlayer, testServers } from './TestPlayer';
import { letSpeak, worldLine } from './worldLine';

// What players say and show each other, and what some would like to have shown.

const {
  E_CHATSVR_MSG_TYPE_TEXT: text,
  E_CHATSVR_MSG_TYPE_EMOJI: face,
  E_CHATSVR_MSG_TYPE_DYNAMICS_EMOJI: moving,
  E_CHATSVR_MSG_TYPE_GIFT: gift,
} = CHATSVR_MSG_TYPE;
const [CAT_BUBBLE, DIWALI_BUBBLE, CAT_DIE, CHICK_DIE] = [452021005, 452021007, 452022007, 452022006];
const [WOMAN, MAN, BOMB] = [452024001, 452024002, 452024200];

/** Gives a player goods: counted ones, or days that are over at a time. */
function give({ accounts }: ReturnType<typeof testServers>['servers'], uin: number, ...goods: number[]) {
  accounts.change([uin], ({ items }) => {
    for (const id of goods) items.push({ seq: id, id, count: 1, start: 0, end: 0 });
  });
}

test.each([
  ['a text of many lines', text, 'SERVER CLOSES\r\n'.repeat(3), 'SERVER CLOSES SERVER CLOSES SERVER CLOSES '],
  ['one that turns what follows', text, 'ten \u202e\u2067coins\u200f', 'ten coins'],
  ['letters piled up', text, `a${'\u0335'.repeat(90)}b`, `a${'\u0335'.repeat(6)}b`],
  [
    'all that honest people write',
    text,
    ' नमस्ते, कैसे हो? مرحبا မျှော်လင့် 👩‍👩‍👧 1️⃣ ',
    ' नमस्ते, कैसे हो? مرحبا မျှော်လင့် 👩‍👩‍👧 1️⃣ ',
  ],
  ['nothing', text, '\n\u2028 ', undefined],
  ['a face', face, '7', '7'],
  ['no face', face, 'seven', undefined],
  ['an emoji of a pack that he has', moving, `${WOMAN}|3`, `${WOMAN}|3`],
  ['one that he has not', moving, `${MAN}|3`, undefined],
  ['a gift of millions', gift, `${BOMB}|999999999|${BOMB}`, `${BOMB}|1|${BOMB}`],
])('others get of a message what its sender has to give: %s', (_, MessageType, content, passed) => {
  const { servers, clock } = testServers();
  const [ann, ben] = ['ann', 'ben'].map((name) => new TestPlayer(servers, name).connect('/hall')) as [
    TestPlayer,
    TestPlayer,
  ];
  ann.send(CReqPartInChatMsg.MsgID, new CReqPartInChatMsg());
  ann.told.length = 0;
  letSpeak(servers, ben.uin);
  give(servers, ben.uin, CAT_BUBBLE, WOMAN, BOMB);
  const say = (BubbleID: number) => {
    const line = worldLine(content).fill({ UserInfo: { BubbleID }, Message: { MessageType } });
    const { ResultID } = ben.ask(line.msgid, line, CReqSendChatMsg.answer);
    clock.advance(100);
    if (passed === undefined) expect([ResultID.tvalue, ann.told]).toEqual([SEND_RESULT.NOT_SENT, []]);
    if (ResultID.tvalue !== 0) return undefined;
    const { UserInfo, Message } = ann.next(CNotifyChatMsg.MsgID).read(CNotifyChatMsg);
    expect(Buffer.from(Message.MessageContent.tvalue, 'base64').toString()).toBe(passed);
    return UserInfo.BubbleID.tvalue;
  };
  expect([say(CAT_BUBBLE), MessageType === gift ? 0 : say(DIWALI_BUBBLE)]).toEqual(
    passed === undefined ? [undefined, undefined] : [CAT_BUBBLE, 0],
  );
});

it('has newcomers talk with friends only', () => {
  const { servers } = testServers();
  const [ann, ben] = ['ann', 'ben'].map((name) => new TestPlayer(servers, name).connect('/hall')) as [
    TestPlayer,
    TestPlayer,
  ];
  servers.accounts.change([ann.uin], ({ friends }) => friends.push(ben.uin));
  const say = (line: ReturnType<typeof worldLine>) =>
    ann.ask(line.msgid, line, CReqSendChatMsg.answer).ResultID.tvalue;
  const ChannelType = CHATSVR_CHANNEL_TYPE.E_CHATSVR_CHANNEL_TYPE_P2P;
  expect(say(worldLine('buy my coins'))).toBe(SEND_RESULT.NOT_SENT);
  expect(say(worldLine('hello').fill({ Message: { ChannelType, DstUin: ben.uin } }))).toBe(0);
});

it('shows at a table the skins and emoji that a player has', () => {
  const { servers } = testServers();
  const [ann, ben] = ['ann', 'ben'].map((name) => new TablePlayer(servers, name).enter(1452).sitDown()) as [
    TablePlayer,
    TablePlayer,
  ];
  give(servers, ben.uin, CAT_BUBBLE, WOMAN);
  const wear = (...skins: number[]) => {
    ben.play(so.TARVO_MSG_REQUEST_TYPE.CMD_REQUEST_UPDATE_SKIN_INFO, (body) => {
      const Info = new Uint8Array(8);
      for (const [at, skin] of skins.entries()) new DataView(Info.buffer).setInt32(4 * at, skin);
      body.REQUEST_UPDATE_SKIN_INFO.Skin.fill({ Info });
    });
    const { skin = new Uint8Array() } =
      servers.game.tableOf(ben.uin)?.guests.find((one) => one?.profile.uin === ben.uin) ?? {};
    const worn = new DataView(Uint8Array.from(skin).buffer);
    return [worn.getInt32(0), worn.getInt32(4)];
  };
  expect(wear(CAT_BUBBLE, CHICK_DIE)).toEqual([CAT_BUBBLE, 0]);
  give(servers, ben.uin, CAT_DIE);
  expect(wear(DIWALI_BUBBLE, CAT_DIE)).toEqual([0, CAT_DIE]);

  ann.told.length = 0;
  const [womanWaves, manWaves] = [10101, 10201];
  for (const TalkID of [manWaves, womanWaves]) {
    const Type = svr.TALK_TYPE.ETT_EMOJ_USE_ITEM;
    ben.send(svr.MSGID_C2S_BZQ_TALKONTABLE, new svr.CRequestTalkOnTableBZQ().fill({ Type, TalkID }));
  }
  const heard = ann.told
    .filter(({ id }) => id === svr.MSGID_S2C_BZQ_PUSHTABLEMSGS)
    .map(({ read }) => read(svr.CNotifyTableMsgsParaBZQ).TalkID.tvalue);
  expect(heard).toEqual([womanWaves]);
});

test.each([
  ['coins', '1', 100, { coins: 100, gems: 0 }],
  ['gems', '2', 10, { coins: 0, gems: 10 }],
  ['either, here gems', '12', 10, { coins: 0, gems: 10 }],
  ['either, here coins', '12', 100, { coins: 100, gems: 0 }],
  ['gems, by an older game', '2', -1, { coins: 0, gems: 10 }],
])('takes for a gift at the table what its giver was shown: %s', (_, buyType, Price, paid) => {
  const { servers } = testServers();
  const [ann, ben] = ['ann', 'ben'].map((name) => new TablePlayer(servers, name).enter(1452).sitDown()) as [
    TablePlayer,
    TablePlayer,
  ];
  const [tea, ...others] = servers.tables.read<[{ id: number }]>('CharmGift');
  servers.tables.change('CharmGift', [{ ...tea, buyType }, ...others]);
  servers.accounts.change([ann.uin], (account) => addItem(account, Goods.gems, 50));
  const owned = () => servers.game.house.bank.of(ann.uin);
  const before = owned();
  const gift = new svr.CRequestGiveGiftOnTableBZQPara().fill({ DstUin: ben.uin, ItemID: tea.id, Price });
  ann.send(gift.msgid, gift);
  expect({ coins: before.coins - owned().coins, gems: before.gems - owned().gems }).toEqual(paid);
});

it('hears everybody in the world, whoever else talks without end', () => {
  const { servers, clock } = testServers();
  const random = seededRandom(3);
  const enter = (name: string) => new TestPlayer(servers, name).connect('/hall');
  const flood = Array.from({ length: 20 }, (_, i) => enter(`flood ${i}`));
  const players = Array.from({ length: 20 }, (_, i) => enter(`player ${i}`));
  const all = [...flood, ...players];
  for (const one of all) one.send(CReqPartInChatMsg.MsgID, new CReqPartInChatMsg());
  letSpeak(servers, ...all.map(({ uin }) => uin));
  const line = worldLine('hello');
  const results: number[] = [];
  const next = new Map(players.map((player) => [player, random() * 60_000]));
  for (let time = 0; time < 100_000; time += 50) {
    clock.advance(50);
    for (const [i, one] of flood.entries()) if ((time + i * 50) % 1000 === 0) one.send(line.msgid, line);
    for (const player of players) {
      player.told.length = 0;
      if (time < (next.get(player) ?? 0)) continue;
      next.set(player, time + 30_000 + random() * 60_000);
      results.push(player.ask(line.msgid, line, CReqSendChatMsg.answer).ResultID.tvalue);
    }
    for (const one of flood) one.told.length = 0;
  }
  expect(results.length).toBeGreaterThan(20);
  expect(new Set(results)).toEqual(new Set([0]));
});

it('keeps the last words of all friends for who is away, however much one of them writes', () => {
  const { servers, clock } = testServers();
  const { store } = servers;
  const ann = new TestPlayer(servers, 'ann');
  const [ill, chatty, ...others] = Array.from(
    { length: 40 },
    (_, i) => new TestPlayer(servers, `friend ${i}`),
  ) as [TestPlayer, TestPlayer, ...TestPlayer[]];
  const friends = [ill, chatty, ...others].map(({ uin }) => uin);
  for (const uin of friends) servers.accounts.change([uin], (account) => void account.friends.push(ann.uin));
  const ChannelType = CHATSVR_CHANNEL_TYPE.E_CHATSVR_CHANNEL_TYPE_P2P;
  const write = (friend: TestPlayer, text: string) => {
    const line = worldLine(text).fill({ Message: { ChannelType, DstUin: ann.uin } });
    friend.connect('/hall').send(line.msgid, line);
    clock.advance(1000);
  };
  const kept = () =>
    (store.get<{ message: { SrcUin: number; MessageContent: string } }[]>(`chat/${ann.uin}`) ?? []).map(
      ({ message }) => [message.SrcUin, Buffer.from(message.MessageContent, 'base64').toString()],
    );
  write(ill, 'please call');
  for (let i = 1; i <= 150; i++) write(chatty, `${i}`);
  const latest = Array.from({ length: 99 }, (_, i) => [chatty.uin, `${i + 52}`]);
  expect(kept()).toEqual([[ill.uin, 'please call'], ...latest]);
  for (const word of ['how', 'are', 'you']) for (const friend of others) write(friend, word);
  expect(kept()).toHaveLength(100);
  expect(new Set(kept().map(([uin]) => uin))).toEqual(new Set(friends));
});

it('notes at once what many friends have written to who says nothing', () => {
  const { servers, clock } = testServers();
  const ann = new TestPlayer(servers, 'ann').connect('/hall');
  ann.send(CReqPartInChatMsg.MsgID, new CReqPartInChatMsg());
  const friends = Array.from({ length: 40 }, (_, i) =>
    new TestPlayer(servers, `friend ${i}`).connect('/hall'),
  );
  servers.accounts.change([ann.uin], (account) => {
    account.friends = friends.map(({ uin }) => uin);
  });
  for (const { uin } of friends)
    servers.accounts.change([uin], (account) => void account.friends.push(ann.uin));
  const ChannelType = CHATSVR_CHANNEL_TYPE.E_CHATSVR_CHANNEL_TYPE_P2P;
  const line = worldLine('are you there?').fill({ Message: { ChannelType, DstUin: ann.uin } });
  const write = (friend?: TestPlayer) =>
    expect(friend?.ask(line.msgid, line, CReqSendChatMsg.answer).ResultID.tvalue).toBe(0);
  for (let second = 0; second < 5; second++) {
    for (const friend of friends) write(friend);
    clock.advance(1000);
  }
  clock.advance(5000);
  write(friends[0]);
  const { store } = servers;
  const before = store.writes;
  const waiting = () => store.get<unknown[]>(`chat/${ann.uin}`)?.length;
  ann.send(CReqPartInChatMsg.MsgID, new CReqPartInChatMsg());
  // The last one may still be under way.
  expect([store.writes - before, waiting()]).toEqual([1, 1]);
  clock.advance(6000);
  ann.send(CReqPartInChatMsg.MsgID, new CReqPartInChatMsg());
  expect(waiting()).toBeUndefined();
});
