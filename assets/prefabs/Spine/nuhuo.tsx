// biome-ignore-all format: a track is easiest to compare with its keys in one line
import { easeOut } from '@/engine';
import { pops, sways, Thrown } from '@/match/gifts/Thrown';

/** Anger that breaks out in flames. */
export default (
  <Thrown
    gift="nuhuo"
    picture="anger"
    way={sways}
    parts={[
      { name: 'Left', frame: 'thrown/flame', width: 90, x: -52, y: 36, isBehind: true },
      { name: 'Right', frame: 'thrown/flame', width: 90, x: 52, y: 36, isBehind: true },
      { name: 'Middle', frame: 'thrown/flame', width: 112, y: 66, isBehind: true },
    ]}
    hit={{
      seconds: 1.7,
      tracks: {
        Gift: {
          x: [[0, 0], [0.35, 0], [0.42, -6], [0.5, 6], [0.58, -6], [0.66, 6], [0.74, -6], [0.82, 6], [0.9, 0]],
          scale: [[0, 1], [0.35, 1.25, easeOut], [1.45, 1.25], [1.7, 0]],
        },
        Left: pops(0.35, 1.4),
        Right: pops(0.45, 1.5),
        Middle: pops(0.5, 1.6, 1.15),
      },
    }}
  />
);
