// biome-ignore-all format: a track is easiest to compare with its keys in one line
import { Animation, type Clip, easeBack, easeIn } from '@/engine';
import { Caption } from '@/ui';

/** What was won rises and fades. */
const flutter: Clip = {
  seconds: 1.2,
  tracks: {
    gold: {
      scale: [[0, 0.3], [0.25, 1, easeBack]],
      y: [[0, 0], [0.8, 14], [1.2, 40, easeIn]],
      opacity: [[0, 255], [0.8, 255], [1.2, 0]],
    },
  },
};

export default (
  <node name="FlutterScore">
    <Animation clips={{ flutter }} defaultClip="flutter" />
    <Caption name="gold" look="label" ground="yellow" size={40} />
  </node>
);
