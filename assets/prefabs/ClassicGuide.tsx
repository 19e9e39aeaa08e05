import { AutoTips } from '@/core/ui/AutoTips';
import { link, type Prefab, Sprite } from '@/engine';
import { GuideTips } from '@/match/guide/GuideTips';
import bubble from './AutoTips';

const Bubble = ({ name }: { name: string }): Prefab => ({ ...bubble, node: { ...bubble.node, name } });

export default (
  <node name="ClassicGuide">
    <GuideTips
      rollSix={link('RollSix', AutoTips)}
      remark={link('Remark', AutoTips)}
      safeSquare={link('SafeSquare')}
      captor={link('Captor')}
      target={link('Target')}
      frame={link('Frame')}
    />
    <Bubble name="RollSix" />
    <Bubble name="Remark" />
    <node name="SafeSquare">
      <Sprite frame="ClassicGuide/img_power_up_arrow_5" />
    </node>
    <node name="Captor" anchorY={0} width={45} height={48}>
      <Sprite frame="ClassicGuide/img_power_up_arrow_3" />
    </node>
    <node name="Target" anchorY={1} width={45} height={48}>
      <Sprite frame="ClassicGuide/img_power_up_arrow_4" />
    </node>
    <node name="Frame" anchorY={1}>
      <Sprite frame="ClassicGuide/img_power_up_arrow_4" />
    </node>
  </node>
);
