import { expect, test } from 'vitest';
import { CReqOpFriendMsgPara, FRIENDS_OPERATION_ERR_CODE, OP_TYPE } from '@/protocol/lobby/friends';
import { CReqGetRewardMsgPara, LEVEL_MISSION } from '@/protocol/lobby/missions';
import { CReqFetchGlobalRankDataMsgPara } from '@/protocol/lobby/ranking';
import { CVarnokHello } from '@/protocol/platform/appStatus';
import { levelOf } from '../../server/accounts/levels';
import { countMatch } from '../../server/accounts/statistics';
import { TestPlayer, testServers } from './TestPlayer';

// What players have a right to, once and no more.

const { servers, clock } = testServers();
const [ann, ben] = ['ann', 'ben'].map((name) => new TestPlayer(servers, name).connect('/hall')) as [
  TestPlayer,
  TestPlayer,
];
for (const player of [ann, ben]) player.send(CVarnokHello.MsgID, new CVarnokHello());

test('each level that pays pays once', () => {
  const { levelStep } = servers.settings.missions;
  const level = servers.accounts.change([ann.uin], (account) => {
    while (levelOf(servers.tables, account.experience) < 3 * levelStep) account.experience += 10;
    return levelOf(servers.tables, account.experience);
  });
  const claim = new CReqGetRewardMsgPara().fill({ MissionID: LEVEL_MISSION });
  const results = Array.from({ length: 6 }, () => {
    clock.advance(1000);
    return ann.ask(claim.msgid, claim, CReqGetRewardMsgPara.answer).ResultID.tvalue;
  });
  expect(results.filter((result) => result === 0)).toHaveLength(Math.floor(level / levelStep));
});

test('who wants no friend requests gets none', () => {
  servers.accounts.change([ben.uin], (account) => {
    account.refusesRequests = true;
  });
  const wish = new CReqOpFriendMsgPara().fill({ OpType: OP_TYPE.OP_TYPE_ADD, DstUin: ben.uin });
  const { Result } = ann.ask(wish.msgid, wish, CReqOpFriendMsgPara.answer);
  const { EM_ERR_PLAYER_REFUSE_ADD } = FRIENDS_OPERATION_ERR_CODE;
  expect([Result.tvalue, servers.accounts.get(ben.uin)?.requests]).toEqual([EM_ERR_PLAYER_REFUSE_ADD, []]);
});

test('the first of the week is told that he is the first', () => {
  servers.accounts.change([ann.uin], (account) =>
    countMatch(account, 'Classic', true, servers.calendar.week, 100),
  );
  const wish = new CReqFetchGlobalRankDataMsgPara().fill({ StartIndex: 1, RspPlayerNum: 10 });
  const { MyRank, Uin } = ann.ask(wish.msgid, wish, CReqFetchGlobalRankDataMsgPara.answer);
  expect([MyRank.tvalue, Array.from(Uin.tvalue)[0]]).toEqual([1, ann.uin]);
});
