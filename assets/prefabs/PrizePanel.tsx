import { Button, EdgeAlign, Label, link, Sprite } from '@/engine';
import { PrizePanel } from '@/match/scene/PrizePanel';
import { Caption } from '@/ui';

/** As much as is free between the dice of two seats. */
const WIDTH = 208;

/** A place by its medal, and the coins that it wins. */
function Row({ place, y }: { place: 1 | 2; y: number }) {
  return (
    <node name={`Row${place - 1}`} y={y}>
      <node x={-62} width={56} height={56}>
        <Sprite frame={`common/medal_${place}`} />
      </node>
      <Caption name="Amount" x={32} width={116} height={40} look="number" size={32} />
    </node>
  );
}

export default (
  <node name="PrizePanel">
    <PrizePanel
      plate={link('ShowAnimation')}
      rows={[link('Row0'), link('Row1')]}
      amounts={[link('ShowAnimation/Row0/Amount', Label), link('ShowAnimation/Row1/Amount', Label)]}
      line={link('line')}
    />
    <node name="ShowAnimation" anchorY={1} width={WIDTH} height={190}>
      <EdgeAlign top={112} />
      <Sprite frame="common/toast" />
      <Button />
      <Row place={1} y={-55} />
      <node name="line" y={-95} width={WIDTH - 48} height={2}>
        <Sprite frame="common/strip" />
      </node>
      <Row place={2} y={-135} />
    </node>
  </node>
);
