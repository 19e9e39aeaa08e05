// biome-ignore-all format: a track is easiest to compare with its keys in one line
import { Animation, type Clip, easeBack, easeIn, easeOut, Sprite } from '@/engine';
import { Confetti, confettiTracks } from '@/match/board/confetti';

/** A token has come home. */
const feast = { pieces: 15, seconds: 1.1, reach: 230, rise: 210, fall: 150 };

const clips: Record<string, Clip> = {
  fly: {
    seconds: feast.seconds,
    tracks: {
      Ring: { scale: [[0, 0.2], [0.45, 1.5, easeOut]], opacity: [[0, 255], [0.2, 220], [0.45, 0]] },
      Star: {
        scale: [[0, 0.2], [0.22, 1.1, easeBack], [0.75, 1], [1, 0, easeIn]],
        rotation: [[0, -60], [0.3, 0, easeOut], [1, 20]],
        y: [[0, 0], [0.3, 46, easeOut], [1, 58]],
      },
      ...confettiTracks(feast),
    },
  },
};

export default (
  <node name="Piaodai" y={-15} zIndex={900}>
    <Animation clips={clips} defaultClip="fly" />
    <node name="Ring" width={190} height={190} opacity={0}>
      <Sprite frame="match/fx_ring" />
    </node>
    <Confetti pieces={feast.pieces} />
    <node name="Star" width={92} height={92}>
      <Sprite frame="match/fx_star" />
    </node>
  </node>
);
