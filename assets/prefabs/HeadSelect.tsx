import { Button, EditBox, Layout, link, type Prefab, Sprite } from '@/engine';
import { HeadSelect } from '@/social/profile/HeadSelect';
import { ScrollArea, TextButton, WindowFrame } from '@/ui';

const HEIGHT = 1164;
const INSIDE = 572;
const NAME_LENGTH = 20;

function Portrait({ size }: { size: number }): Prefab {
  return (
    <>
      <node name="icon" width={size * 0.79} height={size * 0.79}>
        <Sprite frame="HeadIconAtlas/img_avatar_guest" />
      </node>
      <node name="Frame" width={size} height={size}>
        <Sprite frame="common/frame_yellow" />
      </node>
    </>
  );
}

const headItem: Prefab = (
  <node name="HeadItem" width={130} height={130}>
    <Button />
    <Portrait size={124} />
    <node name="Mark" x={44} y={44} width={48} height={48} active={false}>
      <Sprite frame="common/check" />
    </node>
  </node>
);

export default (
  <node name="HeadSelect" zIndex={5}>
    <HeadSelect headItem={headItem} contentNode={link('Grid')} />
    <WindowFrame height={HEIGHT} title="label_text.modify_title">
      <node name="_Banner" x={-206} y={396} width={150} height={150}>
        <Portrait size={150} />
      </node>
      <node name="_EditBox" x={84} y={396} width={400} height={84}>
        <Sprite frame="common/input" />
        <EditBox maxLength={NAME_LENGTH} size={30} />
      </node>
      <ScrollArea name="Heads" y={-50} width={INSIDE} height={716}>
        <node name="Grid" width={INSIDE}>
          <Layout lines={4} lineGap={10} gap={12} padding={8} />
        </node>
      </ScrollArea>
      <TextButton name="_BtnSave" y={-468} colour="green" width={300} dataID="label_text.SaveGame_Save" />
    </WindowFrame>
  </node>
);
