// biome-ignore-all format: a track is easiest to compare with its keys in one line
import { easeIn, easeOut } from '@/engine';
import { pops, sways, Thrown } from '@/match/gifts/Thrown';

/** A plunger that sticks to the portrait, pulls at it, and comes off. */
export default (
  <Thrown
    gift="matongun"
    picture="stick"
    size={130}
    turned
    away={[0, 120]}
    way={sways}
    parts={[{ name: 'Pop', frame: 'match/fx_ring', width: 130, y: 23, isBehind: true }]}
    hit={{
      seconds: 1.8,
      tracks: {
        Gift: {
          x: [[0, -34], [0.3, -52, easeOut], [0.45, -34, easeIn], [0.75, -56, easeOut], [0.9, -34, easeIn], [1.3, -62, easeOut], [1.55, -130, easeOut]],
          y: [[0, 62], [0.3, 80, easeOut], [0.45, 62, easeIn], [0.75, 84, easeOut], [0.9, 62, easeIn], [1.3, 90, easeOut], [1.55, 158, easeOut]],
          opacity: [[0, 255], [1.55, 255], [1.8, 0]],
        },
        Pop: pops(1.3, 1.75, 1.1),
      },
    }}
  />
);
