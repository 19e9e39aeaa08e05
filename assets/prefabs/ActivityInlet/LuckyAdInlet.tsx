import { InletIcon } from '@/rewards/inlets/InletIcon';
import { LuckyAdInlet } from '@/rewards/inlets/LuckyAdInlet';

export default (
  <InletIcon name="LuckyAdInlet" picture="wheel" dot="_AdRedPoint" count="_LeftTimesText">
    <LuckyAdInlet />
  </InletIcon>
);
