import { Sprite } from '@/engine';
import { NewDibaoRewardPanel } from '@/lobby/coins/NewDibaoRewardPanel';
import { Caption, PopupFrame, TextButton } from '@/ui';

export default (
  <node name="NewDibaoRewardPanel" zIndex={12 /* in front of everything but alerts */}>
    <NewDibaoRewardPanel />
    <PopupFrame width={520} height={480} close>
      <node name="_RewardSpr" y={90} width={170} height={170}>
        <Sprite frame="large/coins" />
      </node>
      <Caption name="_ShowCoinNum" y={-38} width={440} height={56} look="head" size={40} />
      <TextButton name="_BtnStartGame" y={-146} colour="green" width={340} dataID="NewDiBao.StartGame" />
    </PopupFrame>
  </node>
);
