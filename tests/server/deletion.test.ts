import { expect, test } from 'vitest';
import {
  CHATSVR_CHANNEL_TYPE,
  CHATSVR_MSG_TYPE,
  CReqFetchChatMsg,
  CReqSendChatMsg,
} from '@/protocol/lobby/chat';
import { CReqDelPlayerInfoMsgPara } from '@/protocol/lobby/globalInfo';
import { TestPlayer, testServers } from './TestPlayer';

const DAY = 86_400_000;

/** Ann has asked for the deletion of her account; her friend has not heard her last words. */
function afterwards() {
  const world = testServers();
  const { servers, clock, kept, lines } = world;
  const [ann, ben] = ['ann', 'ben'].map((name) => new TestPlayer(servers, name)) as [TestPlayer, TestPlayer];
  servers.accounts.change([ann.uin, ben.uin], (one, other) => {
    one.coins = 123_456;
    one.friends = [other.uin];
    other.friends = [one.uin];
  });
  ann.connect('/hall');
  const words = new CReqSendChatMsg().fill({
    Message: {
      DstUin: ben.uin,
      ChannelType: CHATSVR_CHANNEL_TYPE.E_CHATSVR_CHANNEL_TYPE_P2P,
      MessageType: CHATSVR_MSG_TYPE.E_CHATSVR_MSG_TYPE_TEXT,
      MessageContent: 'farewell',
    },
  });
  expect(ann.ask(words.msgid, words, CReqSendChatMsg.answer).ResultID.tvalue).toBe(0);
  servers.archive.keep(`log-of-${ann.uin}`, 'her log', '');
  const forget = new CReqDelPlayerInfoMsgPara();
  expect(ann.ask(forget.msgid, forget, CReqDelPlayerInfoMsgPara.answer).ResultID.tvalue).toBe(0);
  // Whoever goes back to a backup reads there who has to be forgotten anew.
  expect(lines).toContain(`player ${ann.uin}, here since 2027-01-15T12:00:00.000Z, wants to be forgotten`);
  clock.advance(10_000);
  return { servers, clock, kept, lines, ann, ben, words: () => servers.store.get(`chat/${ben.uin}`) };
}

test('a login within seven days takes the deletion of an account back; a game that stayed open does not', () => {
  const { servers, clock, lines, ann } = afterwards();
  expect(ann.closeCode).toBeDefined();
  ann.connect('/hall').send(CReqFetchChatMsg.MsgID, new CReqFetchChatMsg());
  expect(ann.closeCode).toBeDefined();
  clock.advance(6.9 * DAY);
  expect(new TestPlayer(servers, 'ann').uin).toBe(ann.uin);
  // After a backup nobody forgets her by her first line.
  expect(lines.at(-1)).toBe(`player ${ann.uin} wants to be forgotten no more`);
  clock.advance(30 * DAY);
  expect(servers.accounts.get(ann.uin)?.coins).toBe(123_456);
});

test('after seven days nothing is left of a player', () => {
  const { servers, clock, kept, ann, ben, words } = afterwards();
  expect([words(), kept]).toEqual([[expect.anything()], { [`log-of-${ann.uin}`]: 'her log' }]);
  clock.advance(7.1 * DAY);
  expect([words(), kept]).toEqual([undefined, {}]);
  expect(servers.store.keys('').filter((key) => key.includes(`${ann.uin}`))).toEqual([]);
  // He takes nobody's place among the friends that one can have.
  expect(servers.accounts.get(ben.uin)?.friends).toEqual([]);
  expect(new TestPlayer(servers, 'ann').uin).not.toBe(ann.uin);
});
