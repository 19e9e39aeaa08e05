import { AlertDataPanel } from '@/lobby/consent/AlertDataPanel';
import { Answers, ConsentFrame, PlainText } from '@/lobby/consent/frame';

export default (
  <node name="AlertDataPanel" zIndex={5}>
    <AlertDataPanel />
    <ConsentFrame title="Region.Data_Outside_Title">
      <PlainText />
      <Answers no="blue" />
    </ConsentFrame>
  </node>
);
