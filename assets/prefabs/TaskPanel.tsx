import { type Prefab, Sprite } from '@/engine';
import { MissionAd } from '@/lobby/missions/MissionAd';
import { TaskItem } from '@/lobby/missions/TaskItem';
import { HEIGHT, TaskPanel } from '@/lobby/missions/TaskPanel';
import { Caption, Card, Dot, PRIZE, Progress, ScrollArea, Tab, TabBar, TextButton, WindowFrame } from '@/ui';

const WIDTH = 660;
const ROW = { width: 572, height: 164 };
const tab = { width: 276, group: 'missions' };
const button = { x: 198, width: 156, height: 76, textSize: 28 };

const row = (
  <node name="TaskItem" {...ROW}>
    <TaskItem />
    <Card name="Ground" {...ROW} />
    <node name="_Reward" x={-226} y={14} width={92} height={92}>
      <Sprite />
    </node>
    <Caption
      name="_Count"
      x={-226}
      y={-50}
      width={120}
      height={32}
      look="number"
      size={24}
      color={PRIZE}
      text=""
    />
    <Caption
      name="_Name"
      x={-28}
      y={30}
      width={262}
      height={76}
      overflow="wrap"
      look="head"
      size={24}
      align="left"
      text=""
    />
    <Progress name="_Bar" x={-36} y={-38} width={246}>
      <Caption name="_Progress" y={1} width={200} height={28} look="label" size={20} text="" />
    </Progress>
    <TextButton name="_Go" {...button} colour="blue" dataID="TaskPanel.Task_Play" />
    <TextButton name="_Collect" {...button} colour="green" dataID="TaskPanel.Task_collect" />
    <Caption
      name="_Playing"
      x={198}
      width={150}
      height={40}
      look="body"
      size={24}
      dataID="TaskPanel.Task_Playing"
    />
    <node name="_Collected" x={198} width={64} height={64}>
      <Sprite frame="common/check" />
    </node>
    <TextButton
      name="_Ad"
      x={198}
      y={-39}
      width={156}
      height={68}
      colour="purple"
      label="_AdLab"
      textSize={26}
      indent={38}
      active={false}
    >
      <MissionAd />
      <node name="Icon" x={-44} y={3} width={38} height={38}>
        <Sprite frame="common/sign_video" />
      </node>
    </TextButton>
  </node>
);

function Tabs({ y }: { y: number }): Prefab {
  return (
    <TabBar y={y} width={564}>
      <Tab name="_Daily" x={-140} {...tab} isChecked dataID="TaskPanel.Task_Daily">
        <Dot name="_DailyDot" x={126} y={28} />
      </Tab>
      <Tab name="_Growth" x={140} {...tab} dataID="TaskPanel.Task_Growth">
        <Dot name="_GrowthDot" x={126} y={28} />
      </Tab>
    </TabBar>
  );
}

export default (
  <node name="TaskPanel" zIndex={3}>
    <TaskPanel row={row} />
    <WindowFrame width={WIDTH} height={HEIGHT.most} title="TaskPanel.Task_Title">
      <Tabs y={300} />
      <ScrollArea
        name="List"
        y={-36}
        width={ROW.width}
        height={HEIGHT.most - HEIGHT.around}
        content="_Content"
        gap={14}
      />
      <Caption
        name="_Failed"
        width={500}
        height={90}
        overflow="wrap"
        look="head"
        size={28}
        dataID="Tips.task_load_fail_tips"
        active={false}
      />
      <Caption name="_Note" width={560} height={32} look="body" size={22} dataID="TaskPanel.Task_Tips" />
    </WindowFrame>
  </node>
);
