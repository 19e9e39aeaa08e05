// biome-ignore-all format: a track is easiest to compare with its keys in one line
import { easeInOut } from '@/engine';
import { goes, pops, sways, Thrown } from '@/match/gifts/Thrown';

const DROPS = [0, 1, 2, 3, 4, 5, 6];

/** A bucket that is poured over the portrait below it. */
export default (
  <Thrown
    gift="shuitong"
    picture="bucket"
    way={sways}
    parts={[
      ...DROPS.map((drop) => ({ name: `Drop${drop}`, frame: 'thrown/drop', width: 30, height: 44, isBehind: true })),
      { name: 'Water', frame: 'thrown/water', width: 130, x: -90, y: -70 },
    ]}
    hit={{
      seconds: 1.8,
      tracks: {
        Gift: { rotation: [[0, 0], [0.35, -118, easeInOut], [1.35, -118], [1.6, -60]], scale: [[0, 1], [1.5, 1], [1.8, 0]] },
        ...Object.fromEntries(
          DROPS.map((drop) => [`Drop${drop}`, goes(0.3 + drop * 0.13, 0.72 + drop * 0.13, [-58, -4], [-76 - (drop % 3) * 14, -96])]),
        ),
        Water: pops(0.65, 1.75, 1.1),
      },
    }}
  />
);
