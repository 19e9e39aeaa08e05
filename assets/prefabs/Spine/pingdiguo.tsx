// biome-ignore-all format: a track is easiest to compare with its keys in one line
import { easeIn, easeOut } from '@/engine';
import { pops, Thrown, tumbles } from '@/match/gifts/Thrown';

/** A pan that strikes, and bounces off. */
export default (
  <Thrown
    gift="pingdiguo"
    picture="pan"
    size={108}
    way={tumbles}
    parts={[
      { name: 'Clang', frame: 'match/fx_flash', width: 150, isBehind: true },
      { name: 'Star', frame: 'match/fx_star', width: 46, x: -30, y: 58 },
    ]}
    hit={{
      seconds: 0.65,
      tracks: {
        Gift: { x: [[0, 0], [0.65, 90, easeOut]], y: [[0, 0], [0.15, 30, easeOut], [0.65, -120, easeIn]], rotation: [[0, 0], [0.65, 160]], opacity: [[0, 255], [0.45, 255], [0.65, 0]] },
        Clang: pops(0, 0.35),
        Star: pops(0.05, 0.6),
      },
    }}
  />
);
