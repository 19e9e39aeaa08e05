import { Animation, type Clip, easeOut, Label, link } from '@/engine';
import { KickPlayerGold } from '@/match/panel/KickPlayerGold';
import { Caption } from '@/ui';

const rise: Clip = {
  seconds: 3,
  tracks: {
    gold: {
      y: [
        [0, 0],
        [0.6, 56, easeOut],
        [3, 64],
      ],
      scale: [
        [0, 0.4],
        [0.2, 1.2, easeOut],
        [0.35, 1],
      ],
      opacity: [
        [0, 255],
        [2.5, 255],
        [3, 0],
      ],
    },
  },
};

export default (
  <node name="KickPlayerGold">
    <KickPlayerGold gold={link('gold', Label)} />
    <Animation clips={{ rise }} defaultClip="rise" />
    <Caption name="gold" look="number" size={40} />
  </node>
);
