/*
 * Pairs a tintable picture with a looping clip that starts by itself on load.
 */
import { Animation, type Clip, type NodeSettings, type Prefab, Sprite } from '@/engine';

/**
 * 360 degrees looks the same as 0, so the loop restarts without a jump.
 */
const turn: Clip = {
  seconds: 12,
  loop: true,
  tracks: { '': { rotation: [[0, 0] as const, [12, 360] as const] } },
};

interface Settings extends NodeSettings {
  tint?: number;
}

/** Light that turns behind something precious. */
export function Rays({ tint, ...node }: Settings): Prefab {
  return (
    <node name="Rays" {...node}>
      <Sprite frame="common/rays" tint={tint} />
      <Animation clips={{ turn }} defaultClip="turn" playOnLoad />
    </node>
  );
}
