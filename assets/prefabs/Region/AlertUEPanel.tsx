import { AlertUEPanel } from '@/lobby/consent/AlertUEPanel';
import { Answers, ConsentFrame, PlainText } from '@/lobby/consent/frame';

export default (
  <node name="AlertUEPanel" zIndex={5}>
    <AlertUEPanel />
    <ConsentFrame>
      <PlainText />
      <Answers />
    </ConsentFrame>
  </node>
);
