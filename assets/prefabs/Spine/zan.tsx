// biome-ignore-all format: a track is easiest to compare with its keys in one line
import { easeBack } from '@/engine';
import { goes, pops, sways, Thrown } from '@/match/gifts/Thrown';

/** A thumb that goes up, with stars around it. */
export default (
  <Thrown
    gift="zan"
    picture="favour"
    way={sways}
    parts={[
      { name: 'Light', frame: 'match/fx_flash', width: 190, isBehind: true },
      ...[1, 2, 3, 4].map((star) => ({ name: `Star${star}`, frame: 'match/fx_star', width: 44 })),
    ]}
    hit={{
      seconds: 1.4,
      tracks: {
        Gift: { scale: [[0, 1], [0.15, 0.7], [0.35, 1.45, easeBack], [1.15, 1.35], [1.4, 0]], rotation: [[0, 0], [0.15, 18], [0.35, -8, easeBack], [0.7, 4], [1.1, -4]] },
        Light: pops(0.2, 1, 1.2),
        Star1: goes(0.25, 1.1, [-20, 20], [-96, 66]),
        Star2: goes(0.25, 1.2, [20, 20], [96, 60]),
        Star3: goes(0.3, 1.15, [-20, -10], [-88, -48]),
        Star4: goes(0.3, 1.1, [20, -10], [86, -54]),
      },
    }}
  />
);
