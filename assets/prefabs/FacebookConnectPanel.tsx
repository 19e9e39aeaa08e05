import { RichTextCallBack } from '@/core/widgets/RichTextCallBack';
import { RichText } from '@/engine';
import { FacebookConnectPanel } from '@/login/FacebookConnectPanel';
import { CloseButton, PopupFrame, TextButton } from '@/ui';

const TEXT = 540;

export default (
  <node name="FacebookConnectPanel" zIndex={3}>
    <FacebookConnectPanel />
    <PopupFrame width={620} height={560}>
      <CloseButton name="_BtnClose" x={288} y={258} />
      <node name="_Content1" y={168} width={TEXT} height={56}>
        <RichText look="head" size={34} overflow="shrink" />
      </node>
      <node name="_Content2" y={54} width={TEXT} height={150}>
        <RichText look="body" size={30} overflow="shrink" />
      </node>
      <TextButton
        name="_BtnMoreFB"
        y={-90}
        width={420}
        height={104}
        colour="green"
        dataID="label_text.Set_FB_Bind"
      />
      <node name="_Content3" y={-190} width={TEXT} height={56}>
        <RichText look="body" size={30} overflow="shrink" />
        <RichTextCallBack />
      </node>
    </PopupFrame>
  </node>
);
