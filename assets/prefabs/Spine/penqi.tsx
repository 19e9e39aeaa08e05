// biome-ignore-all format: a track is easiest to compare with its keys in one line
import { easeOut } from '@/engine';
import { pops, sways, Thrown } from '@/match/gifts/Thrown';

/** A palette that stays beside the portrait while its colours land on it. */
export default (
  <Thrown
    gift="penqi"
    picture="graffiti"
    away={[0, 70]}
    way={{ ...sways, y: [[0, 70], [0.84, 0]] }}
    parts={[
      { name: 'Pink', frame: 'thrown/splat', width: 92, x: -26, y: 42, tint: 0xff4fa0 },
      { name: 'Blue', frame: 'thrown/splat', width: 84, x: 32, y: 26, tint: 0x2fa4ff },
      { name: 'Green', frame: 'thrown/splat', width: 80, x: 0, y: -12, tint: 0x38d36a },
    ]}
    hit={{
      seconds: 2,
      tracks: {
        Gift: {
          x: [[0, -150], [0.2, -128, easeOut], [0.3, -150], [0.55, -128, easeOut], [0.65, -150], [0.9, -128, easeOut], [1, -150]],
          y: [[0, -40], [0.3, -20], [0.65, 10], [1, -20]],
          rotation: [[0, 0], [0.2, 26, easeOut], [0.3, 0], [0.55, 26, easeOut], [0.65, 0], [0.9, 26, easeOut], [1, 0]],
          scale: [[0, 1], [1.1, 1], [1.35, 0]],
        },
        Pink: pops(0.22, 2),
        Blue: pops(0.57, 2),
        Green: pops(0.92, 2),
      },
    }}
  />
);
