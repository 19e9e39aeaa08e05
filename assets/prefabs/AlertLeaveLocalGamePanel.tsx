import { EditBox, link, Sprite, Toggle } from '@/engine';
import { AlertLeaveLocalGamePanel } from '@/match/leave/AlertLeaveLocalGamePanel';
import { Caption, PopupFrame, TextButton } from '@/ui';

const INSIDE = 520;

export default (
  <node name="AlertLeaveLocalGamePanel" zIndex={10}>
    <AlertLeaveLocalGamePanel />
    <PopupFrame width={620} height={580}>
      <Caption name="_messageLab" y={186} width={INSIDE} height={84} look="head" />
      <node name="_CheckBtn" y={98} width={INSIDE} height={80} touchMargin={5}>
        <Toggle isChecked checkMark={link('_checkmark')} />
        <node x={-INSIDE / 2 + 36} width={72} height={68}>
          <Sprite frame="common/input" />
        </node>
        <node name="_checkmark" x={-INSIDE / 2 + 36} width={54} height={54}>
          <Sprite frame="common/check" />
        </node>
        <Caption
          x={46}
          width={INSIDE - 92}
          height={44}
          look="head"
          size={30}
          align="left"
          dataID="label_text.SaveGame_Save"
        />
      </node>
      <node name="_Kept">
        <node name="_SavedNameEdit" y={8} width={INSIDE} height={80}>
          <Sprite frame="common/input" />
          <EditBox maxLength={60} />
        </node>
        <Caption name="_KeptLab" y={-76} width={INSIDE - 20} height={64} look="small" size={25} />
      </node>
      <node name="_Lost" y={-30}>
        <node y={40} width={84} height={84}>
          <Sprite frame="lobby/cry" />
        </node>
        <Caption y={-34} width={INSIDE - 20} height={48} size={28} dataID="SaveGame.Lost_Note" />
      </node>
      <TextButton name="_BtnNo" label="_BtnNoLabel" x={-134} y={-190} width={248} colour="green" />
      <TextButton name="_BtnYes" label="_BtnYesLabel" x={134} y={-190} width={248} colour="red" />
    </PopupFrame>
  </node>
);
