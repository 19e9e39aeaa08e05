import { beforeEach, expect, test, vi } from 'vitest';
import { DataModelManager } from '@/core/model/DataModelManager';
import { LocalManager } from '@/core/storage/LocalManager';
import '@/hall/HallManager';
import { GameResultReport } from '@/match/reports/GameResultReport';
import type { Done } from '@/mirvo/core/operations';
import type { QvHallManager } from '@/mirvo/hall/QvHallManager';
import { resetUniqIDs } from '@/mirvo/head/ids';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import {
  type CReqReportGameScoreMsgPara,
  CRspTarvoFetchPersonalInfoMsgPara,
} from '@/protocol/lobby/personalInfo';
import type { CReqReportNewRoundFlowMsgPara } from '@/protocol/lobby/roundFlow';
import { QvStruct, type StructClass } from '@/records';
import { QvByteArrayToHexStr } from '@/records/codec';
import '@/models';
import { wait } from '../harness';

// The link is scripted here: what goes out is looked at byte by byte, and answers come as they are wanted.

const core = MirvoFacade.getCore();
const hall = MirvoFacade.getHallManager();
const game = DataModelManager.getModel('GameInfoModel');

interface Sent {
  head: string;
  request: QvStruct;
  /** Answers with a record, or with one of these contents. */
  answer: (contents?: object, result?: number) => void;
}
const sent: Sent[] = [];
let isDown = false;

const link: Partial<QvHallManager> = {
  sendHallMessage(head, request, reply?: unknown, done: Done = () => {}) {
    const answer = (contents: object = {}, result = 0) => {
      const Answer = reply as StructClass<QvStruct & { fill(contents: object): QvStruct }>;
      const record = contents instanceof QvStruct ? contents : new Answer().fill(contents);
      done(result, result === 0 ? record : { msgid: 0 });
    };
    sent.push({ head: QvByteArrayToHexStr(head.serializeToByteArray()), request, answer });
    if (isDown) answer({}, 1001);
    return 0;
  },
};

beforeEach(() => {
  vi.spyOn(core, 'isNetworkStateValid').mockReturnValue(true);
  core.hallManager = link as QvHallManager;
  Object.assign(core.playerInfo, { uin: 123456, openid: 'abc123', accounttype: 8, clienttype: 64 });
  Object.assign(game, { loginRes: 0, isInBackground: false });
  sent.length = 0;
  isDown = false;
});

test('a request names its message and its server, whose number is cut to a byte', () => {
  resetUniqIDs();
  hall.GetFriendList(2, 0, 50, 1);
  hall.ReqOPFriendMsgPara(0, 1, 7);
  expect(sent.map(({ head }) => head.replace(/(.{8})(.{8})/, '$1-'))).toEqual([
    '90250000-007100000000',
    '90280000-000000000000',
  ]);
});

test('a player who is away, offline or not logged in sends nothing and hears nothing', () => {
  const done = vi.fn();
  for (const state of [{ isInBackground: true }, { loginRes: -1 }]) {
    Object.assign(game, { loginRes: 0, isInBackground: false }, state);
    expect(hall.reqLotteryMsgPara(done)).toBeUndefined();
  }
  Object.assign(game, { loginRes: 0, isInBackground: false });
  vi.spyOn(core, 'isNetworkStateValid').mockReturnValue(false);
  hall.reqLotteryMsgPara(done);
  expect([sent.length, done.mock.calls.length]).toEqual([0, 0]);
});

test('only the lucky wheel is turned again when the link is down', async () => {
  isDown = true;
  const results: number[] = [];
  hall.reqSignInPara((result) => results.push(result));
  hall.reqLotteryMsgPara((result) => results.push(result));
  await wait(0.25);
  isDown = false;
  await wait(0.25);
  expect(sent).toHaveLength(4);
  sent.at(-1)!.answer({ AvailableTime: 2 });
  expect(results).toEqual([1001, 0]);

  isDown = true;
  hall.reqLotteryMsgPara((result) => results.push(result));
  await wait(1);
  expect([sent.length, results]).toEqual([7, [1001, 0, 1001]]);
});

test('a refused profile changes nothing, and another one all of it', () => {
  const profile = DataModelManager.getModel('PersonalInfoModel');
  Object.assign(profile, { Bean: 500, NickName: 'Ada' });
  hall.queryTarvoPersonalInfo(23, null, hall.rspTarvoPersonalInfo);
  sent[0]!.answer({ Result: -1 });
  expect(profile).toMatchObject({ Bean: 500, NickName: 'Ada' });

  hall.queryTarvoPersonalInfo(23, null, hall.rspTarvoPersonalInfo);
  const answer = new CRspTarvoFetchPersonalInfoMsgPara();
  answer.fill({ Bean: 10_000, NickName: 'Eva', Profile: 'img_avatar_guest', Reserve0: 3 });
  const { GameStatis } = answer.GameStatis;
  // Against computer players, and classic; the hall tells of no other kind.
  GameStatis.tvalue = [3, 1].map((Win) => GameStatis.createXerlElement().fill({ Win, Lose: 2, Equal: 9 }));
  sent[1]!.answer(answer);
  expect(profile).toMatchObject({ Bean: 10_000, NickName: 'Eva', IsAcceptFriend: 1, ComputerTotal: 5 });
  expect(profile).toMatchObject({ AllWin: 4, AllTotal: 8, PowerMiniMapTotal: 0 });
  expect(core.playerInfo.nickname).toBe('Eva');
});

test('names and pictures of the platform go before chosen ones', () => {
  const fields = () => {
    const { Field } = sent.at(-1)!.request as unknown as {
      Field: { tvalue: { FieldType: { tvalue: number } }[] };
    };
    return Field.tvalue.map(({ FieldType }) => FieldType.tvalue);
  };
  const done = vi.fn();
  hall.updateNickAndProfile({ CustomNick: 'Eva', PlatNick: 'Ada' }, done);
  expect(fields()).toEqual([1]);
  hall.updateNickAndProfile({ CustomNick: 'Eva', CustomProfile: '' }, done);
  expect(fields()).toEqual([3, 4]);
});

test('results of computer games go out in full records, and count only when the hall says so', async () => {
  const score = {
    Result: 1,
    Type: 0,
    PlayerNum: 2,
    Rank: 0,
    KickNum: 1,
    BeKickNum: 0,
    UseItemNum: 0,
    FinishNum: 4,
  };
  const ofNewerRelease = { ...score, Stars: 3 };
  LocalManager.setString('computerScore', JSON.stringify([ofNewerRelease, ...Array(39).fill(score)]));
  const waiting = () => LocalManager.getJson<unknown[]>('computerScore')?.length;
  GameResultReport.reportByOfflineToOnline();
  const { ScoreInfo } = sent[0]!.request as InstanceType<typeof CReqReportGameScoreMsgPara>;
  expect(ScoreInfo.tvalue).toHaveLength(32);
  sent[0]!.answer({ Result: -1 });
  expect(waiting()).toBe(40);
  await wait(12.1);
  GameResultReport.reportByOfflineToOnline();
  sent[1]!.answer();
  expect([waiting(), sent.length]).toEqual([8, 3]);
});

test('a local game is told seat by seat', () => {
  const seat = [
    1,
    '12345678901234567890',
    2,
    0,
    90,
    4,
    12,
    3,
    0,
    -1,
    3,
    1,
    0,
    0,
    0,
    0,
    0,
    -1,
    0,
    0,
    0,
    1002452,
    0,
    5,
    30,
    2,
    1,
    1,
  ];
  hall.reqReportNewRoundFlow(seat as never);
  const { Win, Lose, Equal, K5, K10, V1, V10, ExtraInfo1, SceneID, RoundID } = sent[0]!
    .request as InstanceType<typeof CReqReportNewRoundFlowMsgPara>;
  const told = [Win, Lose, Equal, K5, K10, V1, V10, ExtraInfo1, SceneID, RoundID].map(({ tvalue }) => tvalue);
  expect(told).toEqual([0, 0, 1, 12, '0', '0', '4', 3, 1002452, '12345678901234567890']);
});
