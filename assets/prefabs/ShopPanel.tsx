import { Button, Layout, link, Mask, type Prefab, ScrollView, Sprite } from '@/engine';
import { ShopGoodsItem } from '@/lobby/shop/ShopGoodsItem';
import { ShopPanel } from '@/lobby/shop/ShopPanel';
import { Terms } from '@/lobby/shop/Terms';
import { Caption, Card, PictureButton, RoundButton, Tab, TabBar, TextButton, WindowFrame } from '@/ui';

const CELL = { width: 188, height: 250 };
const tab = { width: 114, group: 'shop', caption: { size: 25, width: 106 } };
const skinTab = { width: 184, group: 'skins' };

const cell = (
  <node name="ShopGoodsItem" {...CELL}>
    <ShopGoodsItem />
    <node name="_Ground" {...CELL}>
      <Button />
      <Card name="Card" {...CELL} />
    </node>
    <node name="_GoodsSprite" y={42} width={116} height={116}>
      <Sprite />
    </node>
    <Caption name="_GoodsName" y={-40} width={176} height={36} look="head" size={25} text="" />
    <Caption name="_OriginalNum" y={-64} width={176} height={26} look="body" size={20} text="" />
    <TextButton name="_BuyBtn" y={-94} width={168} height={64} colour="green" label="_Text" text="" />
    <node name="Price" y={-90} height={44}>
      <Layout direction="horizontal" gap={6} />
      <node name="_Coin" width={34} height={34}>
        <Sprite />
      </node>
      <Caption name="_CurNum" look="number" size={26} text="" />
    </node>
    <node name="_Hint" x={30} y={112} width={140} height={46} active={false}>
      <Sprite frame="common/tag_hot" />
      <Caption name="_HintLabel" y={4} width={120} height={30} look="label" size={20} ground="red" text="" />
    </node>
  </node>
);

function Tabs(): Prefab {
  return (
    <TabBar y={410} width={592}>
      <Tab name="_ConinsBtn" x={-236} {...tab} dataID="Shop.Shop_Tab_Coins" />
      <Tab name="_SkinBtn" x={-118} {...tab} isChecked dataID="Shop.Shop_Tab_Spin" />
      <Tab name="_PropBtn" {...tab} dataID="Shop.Shop_Tab_Items" />
      <Tab name="_GemBtn" x={118} {...tab} dataID="GoodsName.GoodsName_Gems" />
      <Tab name="_EmojiBtn" x={236} {...tab} dataID="ChatEmoji.Emoji" />
    </TabBar>
  );
}

export default (
  <node name="ShopPanel">
    <ShopPanel cell={cell} />
    <WindowFrame width={680} height={1140} title="Shop.Shop_Tab_Name">
      <Tabs />
      <node name="_SkinToggle" y={326}>
        <TabBar width={592}>
          <Tab name="_DiceBtn" x={-194} {...skinTab} isChecked dataID="Shop.Shop_Tab_Spin_DiceTab" />
          <Tab name="_BubbleBtn" {...skinTab} dataID="Shop.Shop_Tab_Spin_BubbleTab" />
          <Tab name="_ThemeBtn" x={194} {...skinTab} dataID="Shop.Shop_Tab_Spin_ThemeTab" />
        </TabBar>
      </node>
      <node name="_List" y={282} anchorY={1} width={600} height={716}>
        <Mask />
        <ScrollView content={link('_ItemGrid')} />
        <node name="_ItemGrid" anchorY={1} width={600}>
          <Layout lines={3} lineGap={12} gap={12} padding={6} />
        </node>
      </node>
      <Caption
        name="_Failed"
        width={500}
        height={100}
        overflow="wrap"
        look="head"
        size={28}
        dataID="AlertText.Store_Open_Failed"
        active={false}
      />
      <PictureButton
        name="_BackpackBtn"
        x={-234}
        y={-486}
        width={124}
        height={104}
        frame="lobby/backpack"
        dataID="label_text.Main_Backpack"
      />
      <Terms name="_Terms" x={26} y={-496} />
      <RoundButton
        name="_ReloadBtn"
        x={272}
        y={-496}
        width={76}
        colour="blue"
        sign="refresh"
        active={false}
      />
    </WindowFrame>
  </node>
);
