/*
 * Pairs a picture with a clip that turns it once a second from load on.
 */
import { Animation, type Clip, type NodeSettings, type Prefab, Sprite } from '@/engine';

const turn: Clip = {
  seconds: 1,
  loop: true,
  tracks: {
    '': {
      rotation: [
        [0, 0],
        [1, 360],
      ],
    },
  },
};

/** Turns while the player has to wait. */
export function Spinner(node: NodeSettings): Prefab {
  // The caller's settings are spread last, so a given name or size replaces these.
  return (
    <node name="Spinner" width={136} height={136} {...node}>
      <Sprite frame="common/spinner" />
      <Animation clips={{ turn }} defaultClip="turn" playOnLoad />
    </node>
  );
}
