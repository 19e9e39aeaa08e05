import { Layout, Mask, type Prefab, Sprite } from '@/engine';
import { GrandPrixPanel } from '@/lobby/activities/GrandPrixPanel';
import { Caption, Card, Rays, TextButton, WindowFrame } from '@/ui';

const INSIDE = 560;

/** A picture, and what it stands for. */
function Fact({
  x,
  picture,
  sprite,
  label,
}: {
  x: number;
  picture: string;
  sprite?: string;
  label: string;
}): Prefab {
  const width = (INSIDE - 16) / 2;
  return (
    <Card name="Fact" x={x} y={-66} width={width} height={96}>
      <node name={sprite ?? 'Picture'} x={56 - width / 2} y={2} width={64} height={64}>
        <Sprite frame={`lobby/${picture}`} />
      </node>
      <Caption name={label} x={40} y={2} width={width - 112} height={44} look="head" size={28} text="" />
    </Card>
  );
}

export default (
  <node name="GrandPrixPanel">
    <GrandPrixPanel />
    <WindowFrame width={660} height={940} title="GrandPrix.Title">
      <node name="Ground" y={198} width={INSIDE} height={304}>
        <Sprite frame="common/tile_purple" />
        <Mask />
        <Rays y={16} width={520} height={520} />
        <node name="Trophy" y={24} width={210} height={210}>
          <Sprite frame="large/trophy" />
        </node>
      </node>
      <node name="Award" y={52} width={360} height={84}>
        <Sprite frame="common/toast" />
        <node name="Coin" x={-130} width={68} height={68}>
          <Sprite frame="lobby/coin" />
        </node>
        <Caption name="_Award" x={30} y={2} width={240} height={60} look="number" size={46} text="" />
      </node>
      <Fact x={-144} picture="bolt" sprite="_Picture" label="_GameType" />
      <Fact x={144} picture="friends" label="_PlayerNum" />
      <Card name="Entry" y={-174} width={INSIDE} height={88}>
        <Caption
          name="Label"
          x={28 - INSIDE / 2}
          anchorX={0}
          y={2}
          width={280}
          height={44}
          look="head"
          size={28}
          align="left"
          dataID="label_text.Grand_Prix_Entry"
        />
        <node name="Coin" x={74} y={2} width={52} height={52}>
          <Sprite frame="lobby/coin" />
        </node>
        <Caption name="_Tickets" x={184} y={2} width={150} height={48} look="head" size={34} text="" />
      </Card>
      <TextButton
        name="_BtnPlay"
        y={-290}
        width={360}
        height={104}
        textSize={44}
        colour="green"
        dataID="label_text.Grand_Prix_Play"
      />
      <node name="Left" y={-376} height={40}>
        <Layout direction="horizontal" gap={16} asRead />
        <Caption name="EndsIn" look="small" size={25} dataID="label_text.Grand_Prix_Endsin" />
        <Caption name="_Time" look="head" size={26} text="" />
      </node>
    </WindowFrame>
  </node>
);
