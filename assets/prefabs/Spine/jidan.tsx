// biome-ignore-all format: a track is easiest to compare with its keys in one line
import { easeIn } from '@/engine';
import { pops, Thrown, tumbles } from '@/match/gifts/Thrown';

/** An egg that breaks. */
export default (
  <Thrown
    gift="jidan"
    picture="egg"
    size={84}
    way={tumbles}
    parts={[{ name: 'Yolk', frame: 'thrown/egg', width: 120, isBehind: true }]}
    hit={{
      seconds: 0.95,
      tracks: {
        Gift: { scaleX: [[0, 1], [0.07, 1.35], [0.14, 0]], scaleY: [[0, 1], [0.07, 0.6], [0.14, 0]] },
        Yolk: { ...pops(0.04, 0.95), y: [[0.3, 0], [0.95, -18, easeIn]] },
      },
    }}
  />
);
