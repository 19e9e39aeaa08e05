// biome-ignore-all format: a track is easiest to compare with its keys in one line
import { easeInOut } from '@/engine';
import { pops, Thrown, tumbles } from '@/match/gifts/Thrown';

/** A bomb that swells, and goes off. */
export default (
  <Thrown
    gift="zhadan"
    picture="bomb"
    way={tumbles}
    parts={[
      { name: 'Light', frame: 'match/fx_flash', width: 300 },
      { name: 'Boom', frame: 'thrown/boom', width: 210 },
      { name: 'Smoke', frame: 'match/fx_dust', width: 150, height: 100, y: 10, tint: 0x8f86a8 },
    ]}
    hit={{
      seconds: 1.7,
      tracks: {
        Gift: {
          x: [[0, 0], [0.1, -5], [0.2, 5], [0.3, -7], [0.4, 7], [0.5, 0]],
          scale: [[0, 1], [0.5, 1.35, easeInOut], [0.52, 0]],
        },
        Light: pops(0.48, 0.85, 1.2),
        Boom: pops(0.5, 1.3, 1.1),
        Smoke: { opacity: [[0.9, 0], [1.1, 230], [1.7, 0]], scale: [[0.9, 0.7], [1.7, 1.5]], y: [[0.9, 0], [1.7, 60]] },
      },
    }}
  />
);
