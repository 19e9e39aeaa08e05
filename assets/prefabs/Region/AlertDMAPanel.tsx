import { link, Mask, ScrollView } from '@/engine';
import { AlertDMAPanel } from '@/lobby/consent/AlertDMAPanel';
import { Answers, ConsentFrame, ConsentText } from '@/lobby/consent/frame';
import { FitHeight, POPUP_INSIDE } from '@/ui';

export default (
  <node name="AlertDMAPanel" zIndex={5}>
    <AlertDMAPanel />
    <ConsentFrame titleName="_TitleLabel">
      <node name="Text" width={POPUP_INSIDE} anchorY={1}>
        <FitHeight content={link('_Content')} most={560} />
        <Mask />
        <ScrollView content={link('_Content')} />
        <ConsentText anchorY={1} />
      </node>
      <Answers suffix={1} />
      <Answers suffix={2} stacked />
    </ConsentFrame>
  </node>
);
