// biome-ignore-all format: a track is easiest to compare with its keys in one line
import { easeIn } from '@/engine';
import { pops, Thrown, tumbles } from '@/match/gifts/Thrown';

/** A tomato that bursts, and runs down. */
export default (
  <Thrown
    gift="fanqie"
    picture="tomato"
    way={tumbles}
    parts={[{ name: 'Juice', frame: 'thrown/splat', width: 150, tint: 0xe8352c, isBehind: true }]}
    hit={{
      seconds: 1.7,
      tracks: {
        Gift: { scaleX: [[0, 1], [0.08, 1.4], [0.2, 0.9], [0.3, 0]], scaleY: [[0, 1], [0.08, 0.55], [0.2, 0.4], [0.3, 0]] },
        Juice: { ...pops(0.05, 1.65), y: [[0.4, 0], [1.65, -26, easeIn]] },
      },
    }}
  />
);
