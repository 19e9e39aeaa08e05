import { Animation, type Clip, easeOut, Sprite } from '@/engine';

/** What a running token leaves behind. */
const clips: Record<string, Clip> = {
  FX_tuowei: {
    seconds: 0.4,
    tracks: {
      img_star_start_00000: {
        scale: [
          [0, 1],
          [0.4, 0.3, easeOut],
        ],
        opacity: [
          [0, 230],
          [0.4, 0],
        ],
      },
    },
  },
};

export default (
  <node name="FX_tuowei">
    <Animation clips={clips} defaultClip="FX_tuowei" />
    <node name="img_star_start_00000">
      <Sprite frame="match/img_star_start_00000" />
    </node>
  </node>
);
