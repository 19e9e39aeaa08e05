// biome-ignore-all format: a track is easiest to compare with its keys in one line
import { easeOut } from '@/engine';
import { goes, sways, Thrown } from '@/match/gifts/Thrown';

/** A glass that is raised, and foams over. */
export default (
  <Thrown
    gift="pijiu"
    picture="alcohol"
    size={100}
    way={sways}
    parts={[1, 2].map((foam) => ({ name: `Foam${foam}`, frame: 'match/fx_dust', width: 40, height: 27 }))}
    hit={{
      seconds: 0.8,
      tracks: {
        Gift: { rotation: [[0, 0], [0.14, -24, easeOut], [0.3, 10], [0.45, 0]], scale: [[0, 1], [0.14, 1.15], [0.6, 1.05], [0.8, 0]] },
        Foam1: goes(0.12, 0.7, [-18, 40], [-56, 60]),
        Foam2: goes(0.16, 0.75, [10, 44], [44, 72]),
      },
    }}
  />
);
