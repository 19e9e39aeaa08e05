// biome-ignore-all format: a track is easiest to compare with its keys in one line
import { easeIn } from '@/engine';
import { pops, Thrown, tumbles } from '@/match/gifts/Thrown';

/** A slice that lands on the face, and slides off. */
export default (
  <Thrown
    gift="pisa"
    picture="pizza"
    size={124}
    away={[0, 50]}
    way={{ ...tumbles, y: [[0, 50], [0.84, 0]] }}
    parts={[{ name: 'Sauce', frame: 'thrown/splat', width: 150, tint: 0xf2541b, isBehind: true }]}
    hit={{
      seconds: 1.8,
      tracks: {
        Gift: {
          scale: [[0, 1], [0.08, 1.25], [0.2, 1.05]],
          y: [[0, 0], [0.7, -4], [1.6, -120, easeIn]],
          rotation: [[0, 0], [0.7, 4], [1.6, 50, easeIn]],
          opacity: [[0, 255], [1.35, 255], [1.6, 0]],
        },
        Sauce: { ...pops(0.02, 1.8), y: [[0.6, 0], [1.8, -22]] },
      },
    }}
  />
);
