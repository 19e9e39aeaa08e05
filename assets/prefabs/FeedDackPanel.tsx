import { EditBox, Mask, Sprite } from '@/engine';
import { FeedDackPanel } from '@/lobby/settings/FeedDackPanel';
import { TextButton, WindowFrame } from '@/ui';

const BOX = { width: 560, height: 380 };
const MOST_LETTERS = 500;

export default (
  <node name="FeedDackPanel" zIndex={3}>
    <FeedDackPanel />
    <WindowFrame width={660} height={720} title="Feedback.Set_Feedbeck_Title">
      <node name="Box" y={40} {...BOX}>
        <Sprite frame="common/input" />
      </node>
      <node name="_EditBox" y={40} width={BOX.width} height={BOX.height - 48}>
        <Mask />
        <EditBox lines maxLength={MOST_LETTERS} size={28} />
      </node>
      <TextButton
        name="_BtnSubmit"
        y={-230}
        width={320}
        colour="green"
        dataID="Feedback.Set_Feedbeck_Submit"
      />
    </WindowFrame>
  </node>
);
