import { AgreementAndDataPanel } from '@/lobby/consent/AgreementAndDataPanel';
import { Agreement, ConsentFrame, ConsentText, Hint } from '@/lobby/consent/frame';

export default (
  <node name="AgreementAndDataPanel" zIndex={5}>
    <AgreementAndDataPanel />
    <ConsentFrame title="Region.Agreement_And_Data_Title">
      <ConsentText />
      <Hint dataID="Region.Agreement_And_Data_Hint" />
      <Agreement />
    </ConsentFrame>
  </node>
);
