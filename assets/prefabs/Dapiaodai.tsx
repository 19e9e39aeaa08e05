// biome-ignore-all format: a track is easiest to compare with its keys in one line
import { Animation, type Clip, easeBack, easeIn, easeOut, Sprite } from '@/engine';
import { Confetti, confettiTracks } from '@/match/board/confetti';

/** The last token of a seat has come home. */
const feast = { pieces: 36, seconds: 2.2, reach: 350, rise: 420, fall: 420 };

const clips: Record<string, Clip> = {
  fly: {
    seconds: feast.seconds,
    tracks: {
      Rays: { rotation: [[0, 0], [2.2, 66]], scale: [[0, 0.2], [0.4, 1, easeOut], [2.2, 1.1]], opacity: [[0, 0], [0.2, 235], [1.7, 235], [2.1, 0]] },
      Ring: { scale: [[0, 0.2], [0.6, 1.8, easeOut]], opacity: [[0, 255], [0.3, 220], [0.6, 0]] },
      Face: {
        scale: [[0, 0.1], [0.35, 1, easeBack], [1.8, 1], [2.1, 0, easeIn]],
        rotation: [[0, -25], [0.4, 0], [0.7, -8], [1, 8], [1.3, -8], [1.6, 0]],
      },
      ...confettiTracks(feast),
    },
  },
};

export default (
  <node name="Dapiaodai" y={-15} zIndex={900}>
    <Animation clips={clips} defaultClip="fly" />
    <node name="Rays" width={420} height={420} opacity={0}>
      <Sprite frame="common/rays" />
    </node>
    <node name="Ring" width={260} height={260} opacity={0}>
      <Sprite frame="match/fx_ring" />
    </node>
    <Confetti pieces={feast.pieces} />
    <node name="Face" width={132} height={132}>
      <Sprite frame="match/fx_party" />
    </node>
  </node>
);
