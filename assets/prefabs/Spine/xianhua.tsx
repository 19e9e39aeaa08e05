// biome-ignore-all format: a track is easiest to compare with its keys in one line
import { easeBack } from '@/engine';
import { goes, sways, Thrown } from '@/match/gifts/Thrown';

/** A rose that opens into hearts. */
export default (
  <Thrown
    gift="xianhua"
    picture="rose"
    size={96}
    way={sways}
    parts={[1, 2].map((heart) => ({ name: `Heart${heart}`, frame: 'match/fx_heart', width: 34 }))}
    hit={{
      seconds: 0.9,
      tracks: {
        Gift: { scale: [[0, 1], [0.2, 1.2, easeBack], [0.65, 1.15], [0.9, 0]], rotation: [[0, 0], [0.3, -12], [0.6, 12]] },
        Heart1: goes(0.1, 0.8, [-16, 20], [-62, 92]),
        Heart2: goes(0.2, 0.9, [16, 20], [62, 86]),
      },
    }}
  />
);
