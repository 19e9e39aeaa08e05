import { Animation, type Clip, easeBack, type NodeSettings, type Prefab, Sprite } from '@/engine';
import { Caption } from '@/ui';
import { LuckyRange } from './LuckyRange';

export const RANGE = { width: 188, height: 290 };

const flash: Clip = {
  seconds: 0.3,
  tracks: {
    '': {
      scale: [
        [0, 0.94],
        [0.3, 1, easeBack],
      ],
    },
  },
};

/** A range of sums, what a hit pays, and how many times the stake that is. */
export function RangeCard(node: NodeSettings): Prefab {
  return (
    <node {...node} {...RANGE}>
      <LuckyRange />
      <Animation clips={{ flash }} defaultClip="flash" />
      <node name="_Card" {...RANGE}>
        <Sprite frame="common/option" />
      </node>
      <Caption name="_Name" y={106} width={164} height={40} look="head" size={30} text="" />
      <Caption name="_Sums" y={50} width={164} height={60} look="head" size={42} text="" />
      <node name="Coin" y={-16} width={52} height={52}>
        <Sprite frame="lobby/coin" />
      </node>
      <Caption name="_Coins" y={-64} width={164} height={40} look="head" size={30} text="" />
      <node name="Rate" y={-112} width={120} height={44}>
        <Sprite frame="common/toast" />
        <Caption name="_Muilt" y={1} width={100} height={34} look="number" size={26} text="" />
      </node>
      <node name="_Chosen" x={84} y={134} width={52} height={52} active={false}>
        <Sprite frame="common/check" />
      </node>
    </node>
  );
}

/** Two dice of a kind and what they bring. */
export function FreeRolls({ y }: { y: number }): Prefab {
  return (
    <node name="FreeRolls" y={y} width={580} height={64}>
      <Sprite frame="common/toast" />
      {[1, 1, 6, 6].map((face, index) => (
        <node name="Die" x={-244 + index * 48 + (index > 1 ? 18 : 0)} width={42} height={42}>
          <Sprite frame={`dice/img_default_dice_${face}_playing`} />
        </node>
      ))}
      <Caption
        name="_GetFreeBet"
        x={118}
        width={310}
        height={44}
        look="number"
        size={30}
        dataID="LuckSeven.Get_Free_Bet"
      />
    </node>
  );
}
