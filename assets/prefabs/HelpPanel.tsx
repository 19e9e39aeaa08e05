import { Layout, type Prefab } from '@/engine';
import { HelpPanel } from '@/lobby/settings/HelpPanel';
import { Caption, CloseButton, ScrollArea, Tab, TabBar, WindowFrame } from '@/ui';

const WIDTH = 660;
const HEIGHT = 1080;
const TEXT = 540;

const rule: Prefab = (
  <node name="Rule" width={TEXT}>
    <Layout gap={2} />
    <Caption name="Title" width={TEXT} look="head" size={28} align="left" overflow="wrap" />
    <Caption name="Content" width={TEXT} align="left" overflow="wrap" />
  </node>
);

const pages = ['_ClassicItem', '_TeamUpItem', '_PowerUpItem', '_MiniMapItem'];
const tab = { width: 141, group: 'pages', caption: { width: 124, size: 25 } };

export default (
  <node name="HelpPanel" zIndex={3}>
    <HelpPanel rule={rule} />
    <WindowFrame width={WIDTH} height={HEIGHT} title="label_text.Set_Panel_Help" close={false}>
      <CloseButton name="_BtnClose" x={WIDTH / 2 - 22} y={HEIGHT / 2 - 22} />
      <TabBar y={HEIGHT / 2 - 156} width={572}>
        <Tab name="_Classic" x={-213} {...tab} dataID="label_text.help_classic_title" />
        <Tab name="_TeamUp" x={-71} {...tab} dataID="label_text.Scene_local_ChooseMode_TeamUp" />
        <Tab name="_PowerUp" x={71} {...tab} dataID="label_text.help_powerUp_title" />
        <Tab name="_MiniMap" x={213} {...tab} dataID="label_text.Scene_MiniMapOnline_Title" />
      </TabBar>
      <ScrollArea name="_ScrollView" content="_content" y={-76} width={572} height={808} padding={12}>
        {pages.map((name) => (
          <node name={name} width={TEXT} active={false}>
            <Layout gap={20} />
          </node>
        ))}
      </ScrollArea>
    </WindowFrame>
  </node>
);
