import { AgreementPanel } from '@/lobby/consent/AgreementPanel';
import { Agreement, ConsentFrame, ConsentText, Hint } from '@/lobby/consent/frame';

export default (
  <node name="AgreementPanel" zIndex={5}>
    <AgreementPanel />
    <ConsentFrame title="Region.Agreement_Title">
      <ConsentText />
      <Hint dataID="Region.Agreement_Hint" />
      <Agreement />
    </ConsentFrame>
  </node>
);
