import { CommonCfgModel } from '@/core/config/CommonCfgModel';
import { ConstDefine } from '@/core/const/ConstDefine';
import { LocalManager } from '@/core/storage/LocalManager';
import { host } from '@/core/util/host';
import { random } from '@/engine';
import { isInApp } from '@/hosts/android/bridge';
import { MirvoFacade } from '@/mirvo/MirvoFacade';

type Group = 'A' | 'B';

/** An A/B test. While it is closed, everybody is in its default group. */
interface TestRow {
  Id: number;
  FBDefaultType?: Group;
  ApkDefaultType?: Group;
  IsOpenFB?: boolean;
  IsOpenAPK?: boolean;
}

const { ABTestType, LocalSavedData } = ConstDefine;
const drawnKey = (test: number) => `${LocalSavedData.ABTestRandomType},${test}`;
const groupKey = (test: number) => `${LocalSavedData.ABTestType},${test}`;

let tests = new Map<number, TestRow>();

/** The player's group in the A/B tests. They run in the Android application and the Instant Games host only. */
export const AbTestModel = {
  /** Reads the tests of the common table. */
  init(): void {
    const rows = CommonCfgModel.getCommonDataByKey<TestRow[]>('AbTestData') ?? [];
    tests = new Map(rows.map((row) => [row.Id ?? 0, row]));
  },

  getItem: (test: number): TestRow | undefined => tests.get(test),

  /** `test` is a value of `AbTestId`. */
  getAbTestType(test: number, isLogin = true): Group {
    const group =
      test === ConstDefine.AbTestId.Login ? ABTestType.A : updateAbTest(test, wanted(test, isLogin));
    MirvoFacade.getLogger().info(`A/B test ${test}: group ${group}`);
    return group as Group;
  },
};

/** The group that the table asks for: of an open test the one drawn, which stays; of a closed one its default. */
function wanted(test: number, isLogin: boolean): Group | undefined {
  const row = tests.get(test);
  if (!row || !isLogin) return undefined;
  const [isOpen = false, closedGroup = ABTestType.A] = host.isInstantGame()
    ? [row.IsOpenFB, row.FBDefaultType]
    : isInApp()
      ? [row.IsOpenAPK, row.ApkDefaultType]
      : [];
  if (isOpen) return (LocalManager.getString(drawnKey(test)) as Group | null) ?? undefined;
  abTestRandomType(test);
  return closedGroup as Group;
}

function updateAbTest(test: number, forced?: Group): Group {
  const stored = LocalManager.getString(groupKey(test)) as Group | null;
  const group = forced ?? stored ?? abTestRandomType(test);
  if (group !== stored) LocalManager.setString(groupKey(test), group);
  return group;
}

/** Draws a group and remembers the draw. */
function abTestRandomType(test: number): Group {
  const drawn = Math.floor(100 * random());
  const group = drawn < 50 ? ABTestType.A : ABTestType.B;
  LocalManager.setString(drawnKey(test), group);
  MirvoFacade.getLogger().info(`A/B test ${test}: drew ${drawn}`);
  return group as Group;
}
