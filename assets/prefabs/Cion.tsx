import { FlyingCoin } from '@/core/widgets/FlyingCoin';
import { Animation, type Clip, easeOut, Sprite } from '@/engine';

/** The coin flashes up and is gone. */
const cion: Clip = {
  seconds: 0.2,
  tracks: {
    '': {
      scale: [
        [0, 1],
        [0.2, 1.5, easeOut],
      ],
      opacity: [
        [0, 255],
        [0.2, 0],
      ],
    },
  },
};

export default (
  <node name="Cion" width={64} height={64}>
    <Sprite frame="lobby/coin" />
    <Animation clips={{ cion }} />
    <FlyingCoin />
  </node>
);
