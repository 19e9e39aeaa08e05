// biome-ignore-all format: a track is easiest to compare with its keys in one line
import { Animation, type Clip, easeBack, easeOut, Sprite } from '@/engine';

/** A star leaps out of the square. */
const leap: Clip = {
  seconds: 0.6,
  tracks: {
    Star: {
      scale: [[0, 0], [0.35, 1.2, easeBack], [0.6, 1]],
      y: [[0, 0], [0.35, 44, easeOut], [0.6, 36]],
      rotation: [[0, -60], [0.45, 0, easeOut]],
    },
    Light: { scale: [[0, 0.2], [0.35, 1.1, easeOut]], opacity: [[0, 255], [0.35, 160], [0.6, 0]] },
  },
};

export default (
  <node name="tarvo_xx">
    <Animation clips={{ leap }} defaultClip="leap" />
    <node name="Light" width={150} height={150}>
      <Sprite frame="match/fx_burst" />
    </node>
    <node name="Star" width={72} height={72}>
      <Sprite frame="match/fx_star" />
    </node>
  </node>
);
