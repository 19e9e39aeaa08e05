// biome-ignore-all format: a track is easiest to compare with its keys in one line
import { Animation, type Clip, easeOut, Sprite } from '@/engine';

/** The counter lights up as a star arrives. */
const burst: Clip = {
  seconds: 0.45,
  tracks: {
    Flash: { scale: [[0, 0.2], [0.2, 1, easeOut]], opacity: [[0, 255], [0.45, 0]] },
    Ring: { scale: [[0, 0.3], [0.45, 1.3, easeOut]], opacity: [[0, 255], [0.45, 0]] },
  },
};

export default (
  <node name="tarvo_bd1">
    <Animation clips={{ burst }} defaultClip="burst" />
    <node name="Flash" width={110} height={110}>
      <Sprite frame="match/fx_burst" />
    </node>
    <node name="Ring" width={90} height={90}>
      <Sprite frame="match/fx_ring" />
    </node>
  </node>
);
