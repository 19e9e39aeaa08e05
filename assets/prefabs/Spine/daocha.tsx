// biome-ignore-all format: a track is easiest to compare with its keys in one line
import { easeBack } from '@/engine';
import { goes, sways, Thrown } from '@/match/gifts/Thrown';

/** A cup of tea that steams, and pleases. */
export default (
  <Thrown
    gift="daocha"
    picture="tea"
    way={sways}
    parts={[
      { name: 'Steam1', frame: 'match/fx_dust', width: 46, height: 30, isBehind: true },
      { name: 'Steam2', frame: 'match/fx_dust', width: 38, height: 26, isBehind: true },
      { name: 'Heart1', frame: 'match/fx_heart', width: 38 },
      { name: 'Heart2', frame: 'match/fx_heart', width: 30 },
    ]}
    hit={{
      seconds: 1.7,
      tracks: {
        Gift: { y: [[0, 0], [0.12, -10], [0.3, 0, easeBack]], scale: [[0, 1], [0.12, 1.08], [0.3, 1], [1.45, 1], [1.7, 0]] },
        Steam1: goes(0.2, 1.1, [-14, 40], [-26, 104]),
        Steam2: goes(0.6, 1.5, [14, 40], [26, 104]),
        Heart1: goes(0.4, 1.3, [-34, 44], [-54, 116]),
        Heart2: goes(0.7, 1.6, [34, 44], [50, 110]),
      },
    }}
  />
);
