// biome-ignore-all format: a track is easiest to compare with its keys in one line
import { Animation, type Clip, easeInOut, easeOut, type Prefab, Sprite, type Track } from '@/engine';

const SECONDS = 1.8;

/** How an emoji moves. Each begins and ends at rest, so that it can stand still, too. */
const motions = {
  sob: { y: [[0, 0], [0.2, -10], [0.4, 0], [0.6, -10], [0.8, 0], [1, -10], [1.2, 0]], scaleY: [[0, 1], [0.2, 0.9], [0.4, 1], [0.6, 0.9], [0.8, 1], [1, 0.9], [1.2, 1]] },
  tremble: { x: [[0, 0], [0.1, -9], [0.2, 9], [0.3, -9], [0.4, 9], [0.5, -9], [0.6, 9], [0.7, -9], [0.8, 9], [0.9, 0]], scale: [[0, 1], [0.5, 1.12, easeOut], [1.1, 1]] },
  jump: { y: [[0, 0], [0.25, 44, easeOut], [0.5, 0, easeInOut], [0.75, 30, easeOut], [1, 0, easeInOut]], rotation: [[0, 0], [0.25, -8], [0.5, 0], [0.75, 8], [1, 0]] },
  sway: { rotation: [[0, 0], [0.3, -14, easeInOut], [0.7, 14, easeInOut], [1.1, -14, easeInOut], [1.4, 0, easeInOut]] },
  nod: { rotation: [[0, 0], [0.5, 16, easeInOut], [1.2, 16], [1.6, 0, easeInOut]], y: [[0, 0], [0.5, -12, easeInOut], [1.2, -12], [1.6, 0, easeInOut]] },
  swell: { scale: [[0, 1], [0.3, 1.2, easeOut], [0.6, 1, easeInOut], [0.9, 1.2, easeOut], [1.2, 1, easeInOut]] },
} satisfies Record<string, Track>;

interface FeelingSettings {
  picture: string;
  motion: keyof typeof motions;
  /** Name of its clip. */
  clip?: string;
}

/** An emoji of a pack, as it moves when somebody sends it. */
export function Feeling({ picture, motion, clip = 'animation' }: FeelingSettings): Prefab {
  const moving: Clip = { seconds: SECONDS, tracks: { Picture: motions[motion] } };
  return (
    <node name="Feeling">
      <Animation clips={{ [clip]: moving }} defaultClip={clip} />
      <node name="Picture" width={200} height={200}>
        <Sprite frame={picture} />
      </node>
    </node>
  );
}
