// biome-ignore-all format: a track is easiest to compare with its keys in one line
import { Animation, type Clip, easeBack, easeInOut, easeOut, Sprite } from '@/engine';

/** A ghost floats up from below, comes near and is gone. */
const clips: Record<string, Clip> = {
  animation: {
    seconds: 3,
    tracks: {
      Ghost: {
        x: [[0, -120], [0.6, 180, easeInOut], [1.2, 0, easeInOut], [1.6, 100, easeInOut]],
        y: [[0, -260], [1.6, 260, easeOut]],
        rotation: [[0, -14], [0.6, 14, easeInOut], [1.2, -10, easeInOut], [1.6, 0]],
        scale: [[0, 0.7], [1.6, 1], [2, 2.6, easeBack], [2.6, 2.7], [3, 3.4]],
        opacity: [[0, 0], [0.3, 230], [2.5, 230], [3, 0]],
      },
    },
  },
};

export default (
  <node name="xiaogui">
    <Animation clips={clips} defaultClip="animation" />
    <node name="Ghost">
      <Sprite frame="Gift/xiaogui" />
    </node>
  </node>
);
