import { beforeEach, expect, test, vi } from 'vitest';
import { LoginType } from '@/core/const/PublicEnum';
import { DataModelManager } from '@/core/model/DataModelManager';
import { storage } from '@/engine';
import { SNSReport } from '@/login/reports/SNSReport';
import { ReportType } from '@/login/reports/SnsType';
import { GameResultReport } from '@/match/reports/GameResultReport';
import { endMatch } from '@/match/state/turn';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import '@/hall/HallManager';
import '@/login/facade';
import '@/models';
import { time } from '../harness';

const core = MirvoFacade.getCore();
const session = DataModelManager.getModel('GameInfoModel');

function setOnline(isOnline: boolean): void {
  vi.spyOn(core, 'isNetworkStateValid').mockReturnValue(isOnline);
}

beforeEach(() => {
  for (const key of storage.keys()) storage.removeItem(key);
  session.userLoginType = LoginType.GuestLogin;
  session.loginRes = 0;
});

test('reports wait while nobody can take them, and go out in their order', () => {
  const sent = vi.spyOn(core, 'notifySNSReport').mockReturnValue(0);
  const { ClickSnsType } = ReportType;
  setOnline(false);
  SNSReport.notifyReport(ClickSnsType, 1);
  SNSReport.notifyReport(ClickSnsType, 2);
  expect(sent).not.toHaveBeenCalled();
  setOnline(true);
  SNSReport.notifyReport(ClickSnsType, 3);
  expect(sent.mock.calls.map(([type, subtype]) => [type, subtype])).toEqual(
    [1, 2, 3].map((n) => [ClickSnsType, n]),
  );
  expect(storage.keys().some((key) => key.includes(String(ClickSnsType)))).toBe(false);
});

test('no result of a game gets lost, whatever becomes of its report', () => {
  const answers: (() => void)[] = [];
  const sent: number[] = [];
  vi.spyOn(MirvoFacade.getHallManager(), 'reqReportGameScoreMsgPara').mockImplementation((scores, done) => {
    sent.push(scores.length);
    answers.push(() => done?.(0, { Result: { tvalue: 0 } } as never));
    return 0;
  });
  endMatch(session);
  DataModelManager.getModel('PlayerInfoModel').playerInfoItemList[0] = { rank: 0 } as never;
  setOnline(false);
  for (let game = 0; game < 40; game++) GameResultReport.reportResult(true);
  setOnline(true);
  GameResultReport.reportByOfflineToOnline();
  GameResultReport.reportResult(false);
  expect(sent).toEqual([32]);

  // Nobody answers: later all of it goes out again, in portions that the servers take.
  time.advance(15_000);
  GameResultReport.reportByOfflineToOnline();
  answers.at(-1)?.();
  answers.at(-1)?.();
  expect(sent).toEqual([32, 32, 9]);
  const nothingWaits = vi.fn();
  GameResultReport.reportByOfflineToOnline(nothingWaits);
  expect(nothingWaits).toHaveBeenCalled();
});
