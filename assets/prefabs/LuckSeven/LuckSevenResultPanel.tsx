import { Animation, type Clip, RichText, Sprite } from '@/engine';
import { LuckSevenResultPanel } from '@/lobby/activities/LuckSevenResultPanel';
import { Caption, Popping, pop } from '@/ui';

const roll: Clip = {
  seconds: 0.36,
  loop: true,
  tracks: {
    '': {
      frame: [1, 2, 3, 4, 5, 6].map((step, index) => [index * 0.06, `dice/dice_roll_${step}`] as const),
    },
  },
};

const popping = <Animation clips={{ pop }} defaultClip="pop" />;

export default (
  <node name="LuckSevenResultPanel" zIndex={2}>
    <LuckSevenResultPanel />
    <Popping width={720} height={900}>
      <node name="_Dice1" x={-120} y={120} width={190} height={190}>
        <Animation clips={{ roll }} defaultClip="roll" />
        <Sprite frame="dice/dice_roll_1" />
      </node>
      <node name="_Dice2" x={120} y={120} width={190} height={190}>
        <Animation clips={{ roll }} defaultClip="roll" />
        <Sprite frame="dice/dice_roll_4" />
      </node>
      <node name="_Win" y={-90} active={false}>
        {popping}
        <node name="Rays" width={560} height={560}>
          <Sprite frame="common/rays" />
        </node>
        <node name="Coins" y={30} width={150} height={150}>
          <Sprite frame="lobby/coins" />
        </node>
        <Caption name="_WinsReward" y={-84} width={560} height={90} look="title" size={72} text="" />
      </node>
      <node name="_Lose" y={-90} width={150} height={150} active={false}>
        {popping}
        <Sprite frame="lobby/cry" />
      </node>
      <node name="_DoubleReward" y={-270} width={600} height={80} active={false}>
        {popping}
        <RichText look="title" size={48} align="center" overflow="shrink" />
      </node>
    </Popping>
  </node>
);
