// biome-ignore-all format: a track is easiest to compare with its keys in one line
import { Animation, type Clip, easeBack, easeIn, Sprite } from '@/engine';
import { KickEventEmoji } from '@/match/token/KickEventEmoji';

const clips: Record<string, Clip> = {
  feel: {
    seconds: 1.5,
    tracks: {
      Picture: {
        scale: [[0, 0.2], [0.25, 1, easeBack], [1.35, 1], [1.5, 0, easeIn]],
        rotation: [[0, 0], [0.3, 0], [0.45, -9], [0.65, 9], [0.85, -9], [1.05, 9], [1.2, 0]],
        y: [[0, 0], [0.25, 14], [1.5, 20]],
      },
    },
  },
};

export default (
  <node name="KickEmoji">
    <KickEventEmoji />
    <Animation clips={clips} defaultClip="feel" />
    <node name="Picture" width={62} height={62}>
      <Sprite frame="emoji/daku" />
    </node>
  </node>
);
