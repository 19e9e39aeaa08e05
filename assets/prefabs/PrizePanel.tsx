import { Button, EdgeAlign, Label, link, Sprite } from '@/engine';
import { PrizePanel } from '@/match/scene/PrizePanel';
import { Caption } from '@/ui';

const WIDTH = 300;

/** A place with its medal, and the coins that it wins. */
function Row({ place, y }: { place: 1 | 2; y: number }) {
  return (
    <node name={`Row${place - 1}`} y={y}>
      <node x={-112} width={56} height={56}>
        <Sprite frame={`common/medal_${place}`} />
      </node>
      <Caption
        x={-48}
        width={72}
        height={36}
        look="label"
        size={28}
        dataID={`label_text.Game_EndOrder_${place}`}
      />
      <node x={12} width={40} height={40}>
        <Sprite frame="common/counter_coin" />
      </node>
      <Caption name="Amount" x={84} width={96} height={40} look="number" size={32} align="left" />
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
