import { AlertEuropeanPanel } from '@/lobby/consent/AlertEuropeanPanel';
import { Answers, ConsentFrame, ConsentText } from '@/lobby/consent/frame';

export default (
  <node name="AlertEuropeanPanel" zIndex={6}>
    <AlertEuropeanPanel />
    <ConsentFrame titleName="_TitleLabel">
      <ConsentText />
      <Answers no="blue" />
    </ConsentFrame>
  </node>
);
