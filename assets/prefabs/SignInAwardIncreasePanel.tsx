import { Sprite } from '@/engine';
import { SignInAwardIncreasePanel } from '@/rewards/signIn/SignInAwardIncreasePanel';
import { Caption, CloseButton, PopupFrame, TextButton } from '@/ui';

const WIDTH = 580;
const HEIGHT = 560;

export default (
  <node name="SignInAwardIncreasePanel" zIndex={12}>
    <SignInAwardIncreasePanel />
    <PopupFrame width={WIDTH} height={HEIGHT}>
      <CloseButton name="_CloseBtn" x={WIDTH / 2 - 18} y={HEIGHT / 2 - 18} />
      <node name="Light" y={104} width={300} height={300}>
        <Sprite frame="common/rays" />
      </node>
      <node name="_Icon" y={104} width={190} height={190}>
        <Sprite />
      </node>
      <Caption name="_Name" y={-34} width={480} height={60} look="head" size={42} text="" />
      <Caption name="_Tip" y={-88} width={480} height={64} overflow="wrap" look="body" text="" />
      <TextButton
        name="_BtnShowAd"
        y={-172}
        width={320}
        colour="green"
        indent={52}
        dataID="AdsText.Btn_Reward_x2"
      >
        <node name="Video" x={-112} y={4} width={52} height={52}>
          <Sprite frame="common/sign_video" />
        </node>
      </TextButton>
    </PopupFrame>
  </node>
);
