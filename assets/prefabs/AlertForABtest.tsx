import { CoinsInfo } from '@/core/widgets/CoinsInfo';
import { Layout, link, Sprite } from '@/engine';
import { AlertForABtest } from '@/match/leave/AlertForABtest';
import { Caption, CloseButton, PopupFrame, Ribbon, TextButton } from '@/ui';
import costs from './CoinsInfo';

const INSIDE = 520;

export default (
  <node name="AlertForABtest" zIndex={15}>
    <AlertForABtest CoinsInfo={link('CoinsInfo', CoinsInfo)} />
    <PopupFrame width={620} height={760}>
      <Ribbon y={360} width={460} titleName="_title1" />
      <CloseButton name="_CloseBtn" x={288} y={358} />
      <node name="_BgIcon" y={160} width={INSIDE} height={248}>
        <Sprite />
        <node name="_Toys">
          <Sprite />
        </node>
      </node>
      <node name="Texts" y={-86} width={INSIDE}>
        <Layout gap={6} />
        <Caption name="_MessageLab" width={INSIDE} height={88} look="head" size={32} />
        <Caption name="_MessageGiftLab" width={INSIDE} height={72} size={27} />
        {costs}
      </node>
      <TextButton name="_QuitBtn" label="_QuitBtnLabel" x={-134} y={-276} width={248} colour="blue" />
      <TextButton name="_TryBtn" label="_TryBtnLabel" x={134} y={-276} width={248} colour="green" />
    </PopupFrame>
  </node>
);
