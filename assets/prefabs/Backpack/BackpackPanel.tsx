import { Button, Layout, link, Mask, type Prefab, ScrollView, Sprite } from '@/engine';
import { BackpackItem } from '@/lobby/backpack/BackpackItem';
import { BackpackPanel } from '@/lobby/backpack/BackpackPanel';
import { Caption, Card, Dot, EmptyList, Tab, TabBar, TextButton, WindowFrame } from '@/ui';

const CELL = { width: 188, height: 250 };
const tab = {
  width: 142,
  group: 'backpack',
  caption: { size: 25, width: 126, height: 64, overflow: 'wrap' },
} as const;
const button = { y: -96, width: 180, height: 60, textSize: 24 };

const cell = (
  <node name="BackpackItem" {...CELL}>
    <BackpackItem />
    <Card name="_Ground" {...CELL}>
      <Button />
    </Card>
    <node name="_Picture" y={56} width={104} height={104}>
      <Sprite />
    </node>
    <Dot name="_Num" label="_NumLab" x={62} y={94} />
    <Caption name="_Name" y={-13} width={176} height={32} look="head" size={25} text="" />
    <Caption name="_Time" y={-46} width={180} height={44} overflow="wrap" look="body" size={20} text="" />
    <Caption
      name="_Using"
      y={-94}
      width={160}
      height={40}
      look="head"
      size={25}
      color={0x1f9a49}
      dataID="label_text.Button_Item_Using"
    />
    <TextButton name="_UseBtn" {...button} colour="green" dataID="label_text.Button_Item_Use" />
    <TextButton name="_GoBtn" {...button} colour="blue" dataID="label_text.Button_Item_gotouse" />
    <TextButton name="_OpenBtn" {...button} colour="yellow" dataID="RetainUser.newsuserA_tips_open" />
  </node>
);

function SubTabs({
  name,
  group,
  tabs,
}: {
  name: string;
  group: string;
  tabs: [name: string, dataID: string][];
}): Prefab {
  const width = 584 / tabs.length;
  return (
    <node name={name} y={306}>
      <TabBar width={592}>
        {tabs.map(([tabName, dataID], index) => (
          <Tab
            name={tabName}
            x={(index - (tabs.length - 1) / 2) * width}
            width={width - 8}
            group={group}
            isChecked={index === 0}
            dataID={dataID}
          />
        ))}
      </TabBar>
    </node>
  );
}

export default (
  <node name="BackpackPanel" zIndex={4}>
    <BackpackPanel cell={cell} />
    <WindowFrame width={680} height={1100} title="label_text.Main_Backpack">
      <TabBar y={390} width={592}>
        <Tab name="_SkinBtn" x={-219} {...tab} isChecked dataID="Shop.Shop_Tab_Spin" />
        <Tab name="_PropBtn" x={-73} {...tab} dataID="Shop.Shop_Tab_Items" />
        <Tab name="_EmojiBtn" x={73} {...tab} dataID="ChatEmoji.Emoji" />
        <Tab name="_GiftBtn" x={219} {...tab} dataID="ChatEmoji.Gift" />
      </TabBar>
      <SubTabs
        name="_SkinTabs"
        group="ownSkins"
        tabs={[
          ['_DicTab', 'Shop.Shop_Tab_Spin_DiceTab'],
          ['_BubbleTab', 'Shop.Shop_Tab_Spin_BubbleTab'],
          ['_ThemeTab', 'Shop.Shop_Tab_Spin_ThemeTab'],
        ]}
      />
      <SubTabs
        name="_EmojiTabs"
        group="ownEmoji"
        tabs={[
          ['_ThemeEmojiTab', 'ChatEmoji.Theme'],
          ['_LimitEmojiTab', 'ChatEmoji.Limited'],
        ]}
      />
      <node name="_List" y={257} anchorY={1} width={600} height={762}>
        <Mask />
        <ScrollView content={link('_ItemGrid')} />
        <node name="_ItemGrid" anchorY={1} width={600}>
          <Layout lines={3} lineGap={12} gap={12} padding={6} />
        </node>
      </node>
      <EmptyList
        name="_Empty"
        y={-60}
        active={false}
        picture="large/backpack"
        width={480}
        label="_EmptyText"
      />
      <TextButton
        name="_ShopBtn"
        y={-430}
        width={300}
        colour="green"
        dataID="Shop.Shop_Tab_Name"
        active={false}
      />
    </WindowFrame>
  </node>
);
