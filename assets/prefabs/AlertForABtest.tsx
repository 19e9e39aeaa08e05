import { Layout, Sprite } from '@/engine';
import { AlertForABtest } from '@/match/leave/AlertForABtest';
import { Caption, CloseButton, PopupFrame, Ribbon, TextButton } from '@/ui';

const INSIDE = 520;

export default (
  <node name="AlertForABtest">
    <AlertForABtest />
    <PopupFrame width={620} height={680}>
      <Ribbon y={320} width={460} titleName="_title1" />
      <CloseButton name="_CloseBtn" x={288} y={318} />
      <node name="_BgIcon" y={120} width={INSIDE} height={248}>
        <Sprite />
        <node name="_Toys">
          <Sprite />
        </node>
      </node>
      <node name="Texts" y={-96} width={INSIDE}>
        <Layout gap={6} />
        <Caption name="_MessageLab" width={INSIDE} height={88} look="head" size={32} />
        <Caption name="_MessageGiftLab" width={INSIDE} height={72} size={27} />
      </node>
      <TextButton name="_QuitBtn" label="_QuitBtnLabel" x={-134} y={-236} width={248} colour="blue" />
      <TextButton name="_TryBtn" label="_TryBtnLabel" x={134} y={-236} width={248} colour="green" />
    </PopupFrame>
  </node>
);
