import { Layout, Sprite } from '@/engine';
import { AboutPanel } from '@/lobby/settings/AboutPanel';
import { credits } from '@/lobby/settings/credits';
import { Caption, ScrollArea, WindowFrame } from '@/ui';

const TEXT = 540;

export default (
  <node name="AboutPanel" zIndex={3}>
    <AboutPanel />
    <WindowFrame height={1000} title="label_text.Set_Panel_About">
      <ScrollArea name="Texts" y={-24} width={572} height={836} gap={24} padding={16}>
        <node name="Logo" width={330} height={220}>
          <Sprite frame="image/logo" />
        </node>
        <Caption name="_Version" width={TEXT} height={40} look="head" />
        <Caption name="Thanks" width={TEXT} overflow="wrap" dataID="label_text.Set_Panel_About_Detail" />
        {credits.map(({ title, text }) => (
          <node name="Credit" width={TEXT}>
            <Layout gap={2} />
            <Caption
              name="Title"
              width={TEXT}
              look="head"
              size={25}
              align="left"
              overflow="wrap"
              text={title}
            />
            <Caption name="Text" width={TEXT} look="small" align="left" overflow="wrap" text={text} />
          </node>
        ))}
      </ScrollArea>
    </WindowFrame>
  </node>
);
