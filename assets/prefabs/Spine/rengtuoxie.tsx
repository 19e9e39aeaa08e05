// biome-ignore-all format: a track is easiest to compare with its keys in one line
import { easeIn, easeOut } from '@/engine';
import { pops, Thrown, tumbles } from '@/match/gifts/Thrown';

/** A slipper that slaps, and falls. */
export default (
  <Thrown
    gift="rengtuoxie"
    picture="slipper"
    size={92}
    way={tumbles}
    parts={[{ name: 'Slap', frame: 'match/fx_flash', width: 130, isBehind: true }]}
    hit={{
      seconds: 0.6,
      tracks: {
        Gift: { y: [[0, 0], [0.12, 26, easeOut], [0.6, -150, easeIn]], rotation: [[0, 0], [0.6, 200]], opacity: [[0, 255], [0.4, 255], [0.6, 0]] },
        Slap: pops(0, 0.35),
      },
    }}
  />
);
