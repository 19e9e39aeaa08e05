import { Sprite } from '@/engine';
import { EndlessGiftInlet } from '@/rewards/inlets/EndlessGiftInlet';
import { InletIcon } from '@/rewards/inlets/InletIcon';
import { Caption } from '@/ui';

export default (
  <InletIcon name="EndlessGiftInlet" picture="key" dot="_RedPoint" count="_RedCount">
    <EndlessGiftInlet />
    <node name="Time" y={9} width={104} height={34} zIndex={1}>
      <Sprite frame="common/toast" />
      <Caption name="_TimeLab" y={1} width={88} height={28} look="number" size={20} text="" />
    </node>
  </InletIcon>
);
