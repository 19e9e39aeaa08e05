import { expect, it } from 'vitest';
import { seededRandom } from '@/base/random';
import {
  CNotifyUpdatePlatFriendListMsgPara,
  CReqFetchFriendListMsgPara,
  FRIEND_TYPE,
} from '@/protocol/lobby/friends';
import { CReqFetchGlobalRankDataMsgPara } from '@/protocol/lobby/ranking';
import { countMatch } from '../../server/accounts/statistics';
import { secondsOf } from '../../server/times';
import { TestPlayer, testServers } from './TestPlayer';

const WEEK = 7 * 86_400_000;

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
    accounts.change([uin], (account) => countMatch(account, 'Classic', true, secondsOf(clock)));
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
