// biome-ignore-all format: a track is easiest to compare with its keys in one line
import { Animation, type Clip, easeBack, easeIn, easeOut, Sprite } from '@/engine';
import { Caption } from '@/ui';

/** Stars gather where something was earned, and then fly to the player. */
const stars: Clip = {
  seconds: 0.45,
  tracks: {
    Star0: { scale: [[0, 0], [0.3, 1, easeBack]], rotation: [[0, -40], [0.45, 0, easeOut]] },
    Star1: { scale: [[0, 0], [0.08, 0], [0.38, 1, easeBack]], x: [[0, 0], [0.38, -26, easeOut]], y: [[0, 0], [0.38, -14, easeOut]] },
    Star2: { scale: [[0, 0], [0.15, 0], [0.45, 1, easeBack]], x: [[0, 0], [0.45, 24, easeOut]], y: [[0, 0], [0.45, -18, easeOut]] },
  },
};

/** What they are worth rises from the seat. */
const worth: Clip = {
  seconds: 1.4,
  tracks: {
    FX_EXP: {
      scale: [[0, 0.3], [0.25, 1, easeBack]],
      y: [[0, 0], [0.25, 20, easeOut], [1.1, 34], [1.4, 58, easeIn]],
      opacity: [[0, 255], [1.1, 255], [1.4, 0]],
    },
  },
};

export default (
  <node name="FX_EXPAni" zIndex={900}>
    <node name="FX_EXPxingxing" active={false}>
      <Animation clips={{ stars }} defaultClip="stars" />
      {[52, 30, 26].map((size, i) => (
        <node name={`Star${i}`} width={size} height={size}>
          <Sprite frame="match/fx_star" />
        </node>
      ))}
    </node>
    <node name="FX_EXP" active={false}>
      <Animation clips={{ worth }} defaultClip="worth" />
      <Caption name="FX_EXP" look="label" ground="purple" size={34} />
    </node>
  </node>
);
