import { Animation, type Clip, easeIn, easeOut, Label, Layout, link, Sprite } from '@/engine';
import { KickPlayerGold } from '@/match/panel/KickPlayerGold';
import { Caption } from '@/ui';

const pop: Clip = {
  seconds: 2.4,
  tracks: {
    Coins: {
      y: [
        [0, -14],
        [0.2, 0, easeOut],
      ],
      scale: [
        [0, 0.4],
        [0.2, 1.15, easeOut],
        [0.35, 1],
      ],
      opacity: [
        [0, 255],
        [2.1, 255],
        [2.4, 0, easeIn],
      ],
    },
  },
};

export default (
  <node name="KickPlayerGold" zIndex={900}>
    <KickPlayerGold gold={link('gold', Label)} />
    <Animation clips={{ pop }} defaultClip="pop" />
    <node name="Coins">
      <Layout direction="horizontal" gap={4} />
      <node width={50} height={50}>
        <Sprite frame="lobby/coin" />
      </node>
      <Caption name="gold" look="tile" size={44} />
    </node>
  </node>
);
