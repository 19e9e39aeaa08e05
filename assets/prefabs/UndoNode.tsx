import { Button, link, Sprite, Toggle, TouchBlocker } from '@/engine';
import { UndoDice } from '@/match/dice/UndoDice';
import { Caption, CloseButton } from '@/ui';

const PROMPT = { width: 580, height: 370 };
/** The prompt stands above the widget, over the board. */
const PROMPT_Y = PROMPT.height / 2 + 108;

const die = (name: string) => (
  <node name={name} y={13}>
    <Sprite />
  </node>
);

/** Stands between the two near seats, where the hint to roll and a second die leave room. */
export default (
  <node name="UndoNode" y={-468}>
    <UndoDice />
    <node name="_DiceBg" x={100} anchorX={1} width={140} height={88} scale={0.86}>
      <Sprite frame="common/slot" />
      {die('_ShowPoints')}
      {die('_DoublePoints')}
      <node name="_Diamond" x={-113} y={-23} width={28} height={28}>
        <Sprite frame="lobby/gem" />
      </node>
      <Caption name="_Price" x={-86} y={-22} width={34} height={30} look="label" />
      <node name="_UndoBtn" x={-42} width={64} height={64} touchMargin={14}>
        <Sprite frame="common/round_purple" />
        <Button />
        <node name="Sign" y={3} width={36} height={36}>
          <Sprite frame="common/sign_undo" />
        </node>
        <node name="_CountDownSpr" width={74} height={74}>
          <Sprite frame="common/turn" tint={0xffd34d} fill="ring" fillRange={0} />
        </node>
      </node>
    </node>
    <node name="_UndoSetPrompt" y={PROMPT_Y} zIndex={10} active={false}>
      <node name="_CloseMask" width={6000} height={6000}>
        <TouchBlocker />
      </node>
      <node name="Frame" {...PROMPT}>
        <Sprite frame="common/popup" />
      </node>
      <Caption name="_Title" y={114} width={440} height={46} look="head" />
      <Caption name="_Description" y={38} width={480} overflow="wrap" />
      <node name="_LeftLabel" x={-44} y={-42}>
        <Caption x={-60} width={300} height={36} align="right" dataID="label_text.Common_Game_Undo_Left" />
        <Caption name="_LeftTimes" x={128} width={60} height={40} look="head" align="left" />
      </node>
      <node name="_SwitchBtn" x={-60} y={-108}>
        <Caption x={-80} width={260} height={36} align="right" dataID="label_text.Common_Game_Undo_Switch" />
        <node name="_CheckBtn" x={122} width={112} height={64} touchMargin={12}>
          <Toggle checkMark={link('_checkmark')} uncheckedMark={link('Off')} />
          <node name="Off" width={112} height={64}>
            <Sprite frame="common/switch_off" />
          </node>
          <node name="_checkmark" width={112} height={64}>
            <Sprite frame="common/switch_on" />
          </node>
        </node>
      </node>
      <CloseButton name="_CloseBtn" x={PROMPT.width / 2 - 22} y={PROMPT.height / 2 - 22} />
    </node>
  </node>
);
