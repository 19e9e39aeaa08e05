import type { Prefab } from '@/engine';
import { ReportPanel } from '@/social/profile/ReportPanel';
import { Caption, Chip, TextButton, WindowFrame } from '@/ui';

const INSIDE = 540;

function Reason({ number, y }: { number: number; y: number }): Prefab {
  return (
    <Chip
      name={`_Reason${number}`}
      y={y}
      width={INSIDE}
      height={80}
      group="reason"
      isChecked={number === 1}
      dataID={`ReportText.Report_Content${number}`}
    />
  );
}

export default (
  <node name="ReportPanel" zIndex={9}>
    <ReportPanel />
    <WindowFrame width={640} height={700} title="ReportText.Report_Panel">
      <Caption name="_People" y={210} width={INSIDE} height={48} look="head" />
      <Reason number={1} y={124} />
      <Reason number={2} y={28} />
      <Reason number={3} y={-68} />
      <TextButton
        name="_BtnCancel"
        x={-138}
        y={-222}
        colour="blue"
        width={260}
        dataID="AlertText.Button_Common_Cancel"
      />
      <TextButton
        name="_BtnConfirm"
        x={138}
        y={-222}
        colour="green"
        width={260}
        dataID="AlertText.Button_Common_Confirm"
      />
    </WindowFrame>
  </node>
);
