import { Layout, type Prefab, Sprite } from '@/engine';
import { MinutePanel } from '@/lobby/shop/MinutePanel';
import { Caption, Card, Chip, CloseButton, PopupFrame, RoundButton, TextButton } from '@/ui';

const WIDTH = 600;
const HEIGHT = 760;

function Variants({ y }: { y: number }): Prefab {
  return (
    <node name="Variants" y={y} height={72}>
      <Layout direction="horizontal" gap={14} />
      {[1, 2, 3].map((number) => (
        <Chip name={`_Select${number}`} width={164} height={72} group="variants" text="" />
      ))}
    </node>
  );
}

export default (
  <node name="MinutePanel">
    <MinutePanel />
    <PopupFrame width={WIDTH} height={HEIGHT}>
      <CloseButton name="btn_Close" x={WIDTH / 2 - 18} y={HEIGHT / 2 - 18} />
      <Caption name="_GoodsName" y={290} width={460} height={56} look="head" size={38} text="" />
      <Card name="Ground" y={94} width={340} height={320} />
      <node name="_Goods" y={94} width={240} height={240}>
        <Sprite />
      </node>
      <node name="_Hint" x={130} y={236} width={160} height={52} active={false}>
        <Sprite frame="common/tag_hot" />
        <Caption
          name="_HintLabel"
          y={4}
          width={136}
          height={34}
          look="label"
          size={22}
          ground="red"
          text=""
        />
      </node>
      <RoundButton name="_LeftBtn" x={-232} y={94} colour="purple" sign="left" />
      <RoundButton name="_RightBtn" x={232} y={94} colour="purple" sign="right" />
      <Caption name="_Describe" y={-96} width={500} height={40} look="body" size={24} text="" />
      <Variants y={-162} />
      <TextButton name="_BuyBtn" y={-282} width={320} colour="green" label="_Text" text="" />
      <node name="Price" y={-278} height={56}>
        <Layout direction="horizontal" gap={10} />
        <node name="_Coin" width={50} height={50}>
          <Sprite />
        </node>
        <Caption name="_CurNum" look="number" size={40} text="" />
      </node>
    </PopupFrame>
  </node>
);
