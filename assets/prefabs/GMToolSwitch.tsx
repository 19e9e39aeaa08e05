import { EditBox, Layout, link, type Prefab, Sprite } from '@/engine';
import { GMTool, GMToolSwitch } from '@/match/panel/GMTool';
import { Caption, Card, Chip, TextButton } from '@/ui';

function Input({ name, hint, width = 120 }: { name: string; hint: string; width?: number }): Prefab {
  return (
    <node name={name} width={width} height={64}>
      <Sprite frame="common/input" />
      <EditBox placeholder={hint} maxLength={6} />
    </node>
  );
}

/** For testers only, so that its texts are in no other language. */
export default (
  <node name="GMToolSwitch" x={-300} y={560}>
    <GMToolSwitch panel={link('GMTool')} top={link('top')} />
    <Chip name="top" width={96} height={64} text="GM" />
    <node name="GMTool" x={300} y={-180}>
      <GMTool />
      <Card name="Ground" width={660} height={280} />
      <node name="Layout" y={86} height={80}>
        <Layout direction="horizontal" gap={12} />
        {[1, 2, 3, 4, 5, 6].map((value) => (
          <TextButton
            name={String(value)}
            width={92}
            height={80}
            colour="blue"
            textSize={32}
            text={String(value)}
          />
        ))}
      </node>
      <node name="Force" height={80}>
        <Layout direction="horizontal" gap={12} />
        <Caption name="DiceCount" width={60} height={48} look="head" text="0" />
        <Input name="EditBox" hint="dice" />
        <TextButton name="EnterBtn" width={140} height={80} colour="green" textSize={30} text="OK" />
      </node>
      <node name="addProps" y={-86} height={80}>
        <Layout direction="horizontal" gap={12} />
        <Input name="seatId" hint="seat" />
        <Input name="propId" hint="item" />
        <Input name="addNum" hint="count" />
        <TextButton name="sureBtn" width={140} height={80} colour="green" textSize={30} text="Add" />
      </node>
    </node>
  </node>
);
