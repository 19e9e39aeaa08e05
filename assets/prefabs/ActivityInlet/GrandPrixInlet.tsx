import { type Prefab, Sprite } from '@/engine';
import { GrandPrixInlet } from '@/rewards/inlets/GrandPrixInlet';
import { InletIcon } from '@/rewards/inlets/InletIcon';
import { Caption } from '@/ui';

/** A short text across the picture. */
function Strip({ name, label, lines }: { name: string; label: string; lines: number }): Prefab {
  const height = 10 + 26 * lines;
  return (
    <node name={name} y={height / 2 - 23} width={112} height={height} zIndex={1}>
      <Sprite frame="common/toast" />
      <Caption
        name={label}
        y={1}
        width={96}
        height={height - 6}
        look="number"
        size={20}
        overflow="wrap"
        text=""
      />
    </node>
  );
}

export default (
  <InletIcon name="GrandPrixInlet" picture="trophy" title="GrandPrix.Title">
    <GrandPrixInlet />
    <Strip name="_LeveLcok" label="_LcokLab" lines={2} />
    <Strip name="_Time" label="_TimeLab" lines={1} />
    <node name="_Lcok" x={34} y={50} width={42} height={42} zIndex={1}>
      <Sprite frame="lobby/lock" />
    </node>
  </InletIcon>
);
