// biome-ignore-all format: a track is easiest to compare with its keys in one line
import { pops, sways, Thrown } from '@/match/gifts/Thrown';

const SHAKES = Array.from({ length: 17 }, (_, i): [number, number] => [i * 0.07, i % 2 ? 16 : -16]);

/** An alarm clock that rings. */
export default (
  <Thrown
    gift="naozhong"
    picture="clock"
    way={sways}
    parts={[1, 2, 3].map((ring) => ({ name: `Ring${ring}`, frame: 'match/fx_ring', width: 190, isBehind: true }))}
    hit={{
      seconds: 1.5,
      tracks: {
        Gift: { rotation: [...SHAKES, [1.25, 0]], scale: [[0, 1], [0.1, 1.2], [1.25, 1.2], [1.5, 0]] },
        Ring1: pops(0.05, 0.5, 1.15),
        Ring2: pops(0.4, 0.85, 1.15),
        Ring3: pops(0.75, 1.2, 1.15),
      },
    }}
  />
);
