import { Sprite } from '@/engine';
import { GrandPrixInlet } from '@/rewards/inlets/GrandPrixInlet';
import { InletIcon, InletStrip } from '@/rewards/inlets/InletIcon';

export default (
  <InletIcon name="GrandPrixInlet" picture="trophy" title="GrandPrix.Title">
    <GrandPrixInlet />
    <InletStrip name="_LeveLcok" label="_LcokLab" />
    <InletStrip name="_Time" label="_TimeLab" />
    <node name="_Lcok" x={34} y={50} width={42} height={42} zIndex={1}>
      <Sprite frame="lobby/lock" />
    </node>
  </InletIcon>
);
