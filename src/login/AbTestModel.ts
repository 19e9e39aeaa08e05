import { ConstDefine } from '@/core/const/ConstDefine';

/** The player's group in the A/B tests. They run in the Android application and the Instant Games host only. */
export const AbTestModel = {
  /** `testId` is a value of `AbTestId`. */
  getAbTestType(_testId: number, _isLogin = true): 'A' | 'B' {
    return ConstDefine.ABTestType.A;
  },
};
