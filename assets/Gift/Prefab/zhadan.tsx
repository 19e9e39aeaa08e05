// biome-ignore-all format: a track is easiest to compare with its keys in one line
import { Animation, type Clip, easeIn, easeOut, Sprite } from '@/engine';

/** The bomb goes off when it is heard to. */
const clips: Record<string, Clip> = {
  Test: {
    seconds: 4,
    tracks: {
      Bomb: {
        y: [[0, 620], [0.45, 0, easeIn], [0.65, 70, easeOut], [0.85, 0, easeIn]],
        x: [[0.9, 0], [1, -8], [1.1, 8], [1.2, -10], [1.3, 10], [1.4, -12], [1.5, 0]],
        scale: [[0, 1], [0.9, 1], [1.5, 1.35]],
        active: [[0, true], [1.5, false]],
      },
      Light: { active: [[0, false], [1.5, true]], scale: [[1.5, 0.4], [1.8, 5, easeOut], [2.6, 6]], opacity: [[1.5, 255], [1.8, 230], [2.6, 0]] },
      Boom: {
        active: [[0, false], [1.5, true]],
        scale: [[1.5, 0.3], [1.7, 2.3, easeOut], [3, 2.5]],
        rotation: [[1.5, -20], [1.7, 0, easeOut], [3, 6]],
        opacity: [[1.5, 255], [2.6, 255], [3.4, 0]],
      },
    },
  },
};

export default (
  <node name="zhadan">
    <Animation clips={clips} defaultClip="Test" />
    <node name="Light">
      <Sprite frame="common/glow" />
    </node>
    <node name="Boom">
      <Sprite frame="Gift/boom" />
    </node>
    <node name="Bomb">
      <Sprite frame="Gift/zhadan" />
    </node>
  </node>
);
