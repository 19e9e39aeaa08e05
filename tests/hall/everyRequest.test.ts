import { beforeAll, expect, test, vi } from 'vitest';
import { UIManager } from '@/core/ui/UIManager';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import '@/models';
import { until, wait } from '../harness';
import { logIn, net } from './loggedIn';

const hall = MirvoFacade.getHallManager();
type Done = (result: number, answer?: unknown) => void;

/** Every request that tells its caller how it ended, with what a player could ask at that moment. */
const requests: Record<string, (done: Done) => unknown> = {
  queryTarvoPersonalInfo: (done) => hall.queryTarvoPersonalInfo(31, null, done),
  updateNickAndProfile: (done) => hall.updateNickAndProfile({ CustomNick: 'Eva' }, done),
  reqUpdatePersonalInfoData: (done) => hall.reqUpdatePersonalInfoData('{"recordData":[0,2]}', done),
  reqFetchPersonalInfoData: (done) => hall.reqFetchPersonalInfoData(done),
  reqReportGameScoreMsgPara: (done) => hall.reqReportGameScoreMsgPara([], done),
  ReqSetGlobalInfoMsgPara: (done) => hall.ReqSetGlobalInfoMsgPara(5, 356, 356, done),
  ReqGetGlobalInfoMsgPara: (done) => hall.ReqGetGlobalInfoMsgPara(done),
  GetFriendList: (done) => hall.GetFriendList(2, 0, 50, 1, done),
  GetFriendAddList: (done) => hall.GetFriendAddList(1, 0, 50, done),
  GetFriendApplyList: (done) => hall.GetFriendApplyList(0, 50, done),
  ReqOPFriendMsgPara: (done) => hall.ReqOPFriendMsgPara(0, 1, 1, done),
  ReqInviteFriendMsgPara: (done) => hall.ReqInviteFriendMsgPara([1, 'source=1'], done),
  setRejectFriendFlag: (done) => hall.setRejectFriendFlag(0, done),
  reqFetchChatMsg: (done) => hall.reqFetchChatMsg(done),
  FetchRankDataMsgPara: (done) => hall.FetchRankDataMsgPara(0, 80, ['nobody'], done),
  FetchTerminalRankDataMsgPara: (done) => hall.FetchTerminalRankDataMsgPara(0, 80, done),
  CReqFetchGlobalRankDataMsgPara: (done) => hall.CReqFetchGlobalRankDataMsgPara(1, 50, done),
  ReqPresentBeanMsgPara: (done) => hall.ReqPresentBeanMsgPara(1, done),
  sendFriendBean: (done) => hall.sendFriendBean([1], done),
  CReqGetMailMsgPara: (done) => hall.CReqGetMailMsgPara(0, [], done),
  readMails: (done) => hall.readMails(1, done),
  ReqAddExpMsgPara: (done) => hall.ReqAddExpMsgPara(452004, done),
  reqReportMsgPara: (done) => hall.reqReportMsgPara({ ReportedUin: 1, ReportedNick: 'X', Reason: 'Y' }, done),
  reqResportDeviceToken: (done) => hall.reqResportDeviceToken('token', done),
  reqQuerySignInfoPara: (done) => hall.reqQuerySignInfoPara(done),
  reqSignInPara: (done) => hall.reqSignInPara(done),
  reqQueryLotteryInfoMsgPara: (done) => hall.reqQueryLotteryInfoMsgPara(done),
  reqLotteryMsgPara: (done) => hall.reqLotteryMsgPara(done),
  reqQueryNewPlayerGiftMsgPara: (done) => hall.reqQueryNewPlayerGiftMsgPara([10001], done),
  reqGetNewPlayerGiftMsgPara: (done) => hall.reqGetNewPlayerGiftMsgPara(10001, done),
  reqLookAdGetReward: (done) => hall.reqLookAdGetReward(0, done),
  reqActivityCenterMsgPara: (done) => hall.reqActivityCenterMsgPara(done),
  reqGetNewbieReward: (done) => hall.reqGetNewbieReward(done),
  ReqQueryAnnounceInfoPara: (done) => hall.ReqQueryAnnounceInfoPara(done),
  ReqGetAnnounceRewardPara: (done) => hall.ReqGetAnnounceRewardPara(1, done),
  'reqGameOverADMsgPara, what is on offer': (done) => hall.reqGameOverADMsgPara(37201, 'none', done),
  'reqSignADMsgPara, a watched ad': (done) => hall.reqSignADMsgPara(37202, 'none', done),
  reqGetAdItemInfoMsgPara: (done) => hall.reqGetAdItemInfoMsgPara(done),
  reqBuyItemMsgPara: (done) => hall.reqBuyItemMsgPara(done, 0, 'none', 1),
  ReqGetRewardMsgPara: (done) => hall.ReqGetRewardMsgPara(1, 1, done),
  reqReportByADMsgPara: (done) => hall.reqReportByADMsgPara([2, 1, done]),
  reqQueryLuckyBagInfo: (done) => hall.reqQueryLuckyBagInfo(4521003, done),
  reqGenLuckyBagData: (done) => hall.reqGenLuckyBagData(4521003, done),
  reqQueryADInfo: (done) => hall.reqQueryADInfo(4522003, done),
  reqGetADReward: (done) => hall.reqGetADReward(4522003, done),
  reqQueryRedEvnelopeInfo: (done) => hall.reqQueryRedEvnelopeInfo(envelope, done),
  reqGenRedEvnelopeData: (done) => hall.reqGenRedEvnelopeData({ ...envelope, callback: done }),
  reqGetRedEvnelopeReward: (done) => hall.reqGetRedEvnelopeReward(envelope, done),
  reqInvitePresentInfo: (done) => hall.reqInvitePresentInfo(356, 22080, done),
  reqFetchEndlessGiftReq: (done) => hall.reqFetchEndlessGiftReq(done),
  reqGetRewardEndlessGiftReq: (done) => hall.reqGetRewardEndlessGiftReq(1, done),
  reqAddFriendsActivityData: (done) => hall.reqAddFriendsActivityData(done),
  reqAddFriendsActivityAward: (done) => hall.reqAddFriendsActivityAward(1, done),
  reqAddFriendsActivityRefresh: (done) => hall.reqAddFriendsActivityRefresh(done),
  queryCustomConfig: (done) => hall.queryCustomConfig({ ReqGroupID: 5, 1000: {} }, done),
  reqQueryDateByDateStr: (done) => hall.reqQueryDateByDateStr('123456', done),
  getBackpackItemInfo: (done) => hall.getBackpackItemInfo(done),
};
const envelope = { ConfigID: 4520001, SrcUin: 0, Token: '', TestType: 0 };

/** Asks everything, and notes for each what its caller heard. */
async function askAll(): Promise<Record<string, string>> {
  const heard: Record<string, string> = {};
  for (const [name, ask] of Object.entries(requests)) {
    heard[name] = '';
    ask((result, answer) => {
      heard[name] += answer ? `${result} with an answer` : `${result}`;
    });
    await wait(0.05);
  }
  await wait(1);
  return heard;
}

const everybody = (told: (name: string) => string) =>
  Object.fromEntries(Object.keys(requests).map((name) => [name, told(name)]));

beforeAll(() => logIn('everybody'));

test('the servers answer every request, and its caller hears it once', async () => {
  expect(await askAll()).toEqual(everybody(() => '0 with an answer'));
  expect(net.errors).toEqual([]);
});

test('whoever waits for an answer that was lost hears of it once, when the line breaks', async () => {
  const heard: Record<string, string> = {};
  for (const socket of net.sockets) socket.isDeaf = true;
  for (const [name, ask] of Object.entries(requests)) {
    heard[name] = '';
    ask((result) => {
      heard[name] = `${heard[name]}${result}`;
    });
  }
  await wait(2);
  net.disconnect();
  await wait(1);
  const told = (name: string) => (name === 'reqQuerySignInfoPara' ? '1' : '1017');
  expect(heard).toEqual(everybody(told));
  net.isOnline = true;
  await until(() => MirvoFacade.getCore().isHallFerrinOpened());
});

test('without a link every caller hears it once', async () => {
  const core = MirvoFacade.getCore();
  vi.spyOn(core, 'isNetworkStateValid').mockReturnValue(true);
  vi.spyOn(UIManager.getInstance(), 'ShowWindow').mockReturnValue();
  vi.spyOn(UIManager.getInstance(), 'ask').mockReturnValue();
  net.disconnect();
  const told = (name: string) => (name === 'reqQuerySignInfoPara' ? '1' : '1001');
  expect(await askAll()).toEqual(everybody(told));
});
