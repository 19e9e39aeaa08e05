import { AlertAgePanel } from '@/lobby/consent/AlertAgePanel';
import { Answers, ConsentFrame, PlainText } from '@/lobby/consent/frame';

export default (
  <node name="AlertAgePanel" zIndex={6}>
    <AlertAgePanel />
    <ConsentFrame>
      <PlainText />
      <Answers />
    </ConsentFrame>
  </node>
);
