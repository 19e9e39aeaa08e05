import { EndlessGiftInlet } from '@/rewards/inlets/EndlessGiftInlet';
import { InletIcon, InletStrip } from '@/rewards/inlets/InletIcon';

export default (
  <InletIcon name="EndlessGiftInlet" picture="key" dot="_RedPoint" count="_RedCount">
    <EndlessGiftInlet />
    <InletStrip name="Time" label="_TimeLab" />
  </InletIcon>
);
