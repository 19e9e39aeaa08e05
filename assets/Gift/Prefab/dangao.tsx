// biome-ignore-all format: a track is easiest to compare with its keys in one line
import { Animation, type Clip, easeBack, easeIn, Sprite } from '@/engine';

const clips: Record<string, Clip> = {
  animation: {
    seconds: 3,
    tracks: {
      Rays: { scale: [[0, 0], [0.6, 2.4, easeBack], [2.6, 2.6], [3, 0]], rotation: [[0, 0], [3, 90]], opacity: [[0, 0], [0.3, 230], [2.6, 230], [3, 0]] },
      Left: { scale: [[0.4, 0], [0.7, 1, easeBack], [2.6, 1], [2.9, 0, easeIn]], rotation: [[0.7, 0], [0.9, -16], [1.1, 8], [1.3, 0]] },
      Right: { scaleX: [[0.4, 0], [0.7, -1, easeBack], [2.6, -1], [2.9, 0, easeIn]], scaleY: [[0.4, 0], [0.7, 1, easeBack], [2.6, 1], [2.9, 0, easeIn]], rotation: [[0.7, 0], [0.9, 16], [1.1, -8], [1.3, 0]] },
      Cake: { scale: [[0, 0], [0.45, 1.9, easeBack], [2.6, 1.9], [3, 0, easeIn]], rotation: [[0.6, 0], [0.9, -6], [1.3, 6], [1.7, -6], [2.1, 6], [2.4, 0]] },
    },
  },
};

export default (
  <node name="dangao">
    <Animation clips={clips} defaultClip="animation" />
    <node name="Rays">
      <Sprite frame="common/rays" />
    </node>
    <node name="Left" x={-220} y={-70} scale={0}>
      <Sprite frame="Gift/popper" />
    </node>
    <node name="Right" x={220} y={-70} scale={0}>
      <Sprite frame="Gift/popper" />
    </node>
    <node name="Cake" scale={0}>
      <Sprite frame="Gift/dangao" />
    </node>
  </node>
);
