import { DataEEAPanel } from '@/lobby/consent/DataEEAPanel';
import { Agreement, ConsentFrame, ConsentText } from '@/lobby/consent/frame';

export default (
  <node name="DataEEAPanel" zIndex={5}>
    <DataEEAPanel />
    <ConsentFrame title="Region.Data_Outside_Title">
      <ConsentText />
      <Agreement />
    </ConsentFrame>
  </node>
);
