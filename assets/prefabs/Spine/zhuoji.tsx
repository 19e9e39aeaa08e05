// biome-ignore-all format: a track is easiest to compare with its keys in one line
import { easeInOut } from '@/engine';
import { goes, Thrown } from '@/match/gifts/Thrown';

/** A hen that comes from beside its sender, and runs about on the portrait. */
export default (
  <Thrown
    gift="zhuoji"
    picture="chicken"
    away={[130, 0]}
    way={{ x: [[0, 130], [0.84, 0]], y: [[0, 0], [0.14, 26], [0.28, 0], [0.42, 26], [0.56, 0], [0.7, 26], [0.84, 0]] }}
    parts={[1, 2, 3].map((feather) => ({ name: `Feather${feather}`, frame: 'thrown/feather', width: 44 }))}
    hit={{
      seconds: 1.8,
      tracks: {
        Gift: {
          x: [[0, 0], [0.3, -44, easeInOut], [0.75, 44, easeInOut], [1.2, -30, easeInOut], [1.5, 0, easeInOut]],
          y: [[0, 40], [0.15, 74], [0.3, 44], [0.5, 78], [0.75, 44], [0.95, 76], [1.2, 44], [1.35, 66], [1.5, 44]],
          rotation: [[0, 0], [0.3, -12], [0.75, 12], [1.2, -12], [1.5, 0]],
          scale: [[0, 1], [1.55, 1], [1.8, 0]],
        },
        Feather1: goes(0.25, 1.2, [-20, 60], [-72, -20]),
        Feather2: goes(0.6, 1.5, [20, 60], [70, -26]),
        Feather3: goes(0.95, 1.75, [0, 60], [-30, -36]),
      },
    }}
  />
);
