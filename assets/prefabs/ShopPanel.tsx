import { Layout, link, Mask, type Prefab, ScrollView } from '@/engine';
import { GoodsCell } from '@/lobby/shop/GoodsCell';
import { ShopPanel } from '@/lobby/shop/ShopPanel';
import { Terms } from '@/lobby/shop/Terms';
import { Caption, PictureButton, RoundButton, Tab, TabBar, WindowFrame } from '@/ui';

const tab = { width: 114, group: 'shop', caption: { size: 25, width: 106 } };
const skinTab = { width: 184, group: 'skins' };

function Tabs(): Prefab {
  return (
    <TabBar y={424} width={592}>
      <Tab name="_ConinsBtn" x={-236} {...tab} dataID="Shop.Shop_Tab_Coins" />
      <Tab name="_SkinBtn" x={-118} {...tab} isChecked dataID="Shop.Shop_Tab_Spin" />
      <Tab name="_PropBtn" {...tab} dataID="Shop.Shop_Tab_Items" />
      <Tab name="_GemBtn" x={118} {...tab} dataID="GoodsName.GoodsName_Gems" />
      <Tab name="_EmojiBtn" x={236} {...tab} dataID="ChatEmoji.Emoji" />
    </TabBar>
  );
}

export default (
  <node name="ShopPanel" zIndex={3}>
    <ShopPanel cell={GoodsCell({})} />
    <WindowFrame width={680} height={1170} title="Shop.Shop_Tab_Name" list="_List">
      <Tabs />
      <node name="_SkinToggle" y={340}>
        <TabBar width={592}>
          <Tab name="_DiceBtn" x={-194} {...skinTab} isChecked dataID="Shop.Shop_Tab_Spin_DiceTab" />
          <Tab name="_BubbleBtn" {...skinTab} dataID="Shop.Shop_Tab_Spin_BubbleTab" />
          <Tab name="_ThemeBtn" x={194} {...skinTab} dataID="Shop.Shop_Tab_Spin_ThemeTab" />
        </TabBar>
      </node>
      <node name="_List" y={296} anchorY={1} width={600} height={716}>
        <Mask />
        <ScrollView content={link('_ItemGrid')} />
        <node name="_ItemGrid" anchorY={1} width={600}>
          <Layout lines={3} lineGap={12} gap={16} padding={20} />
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
        y={-474}
        width={124}
        height={98}
        frame="lobby/backpack"
        dataID="label_text.Main_Backpack"
      />
      <Terms name="_Terms" x={26} y={-476} />
      <Caption
        name="_BackpackTip"
        x={26}
        y={-498}
        width={388}
        height={52}
        overflow="wrap"
        size={22}
        dataID="Shop.Shop_Backpack_Tip"
      />
      <RoundButton
        name="_ReloadBtn"
        x={272}
        y={-476}
        width={76}
        colour="blue"
        sign="refresh"
        active={false}
      />
    </WindowFrame>
  </node>
);
