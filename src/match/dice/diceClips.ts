// biome-ignore-all format: a track is easiest to compare with its keys in one line
import { type Clip, easeIn, easeInOut, easeOut } from '@/engine';

/** The words by which skins name their pictures and clips. */
export const diceSkins = [
  'default', 'gold', 'cricket', 'jewelry', 'airdrop', 'cupid', 'cat', 'planet', 'chick', 'aidkit', 'machinery',
  'christmas', 'diwali',
];

const TUMBLING_FRAMES = 6;
const FRAME_SECONDS = 0.05;

/** The die flies up and tumbles for 0.3 s; then its face falls on the table, heavily. */
function roll(skin: string): Clip {
  const name = skin === 'default' ? '' : `${skin}_`;
  const frames = Array.from({ length: TUMBLING_FRAMES }, (_, i) => [i * FRAME_SECONDS, `dice/dice_roll_${name}${i + 1}`] as const);
  return {
    seconds: 0.6,
    tracks: {
      Points: {
        frame: frames,
        y: [[0, 0], [0.14, 46, easeOut], [0.3, 0, easeIn]],
        scale: [[0, 0.95], [0.14, 1.28, easeOut], [0.3, 1.06, easeIn]],
        rotation: [[0, -330], [0.3, 0]],
      },
      ShowPoints: {
        y: [[0, 0], [0.36, 0], [0.43, 9, easeOut], [0.5, 0, easeIn]],
        scaleX: [[0, 1.2], [0.3, 1.2], [0.36, 0.95], [0.43, 1], [0.5, 1.06], [0.6, 1]],
        scaleY: [[0, 0.8], [0.3, 0.8], [0.36, 1.08], [0.43, 1], [0.5, 0.95], [0.6, 1]],
      },
      Dust: {
        opacity: [[0, 0], [0.29, 0], [0.31, 210], [0.6, 0]],
        scaleX: [[0, 0.5], [0.3, 0.5], [0.6, 1, easeOut]],
        scaleY: [[0, 0.5], [0.3, 0.5], [0.6, 0.7, easeOut]],
      },
    },
  };
}

export const rollClips: Record<string, Clip> = Object.fromEntries(
  diceSkins.map((skin) => [`Dice_${skin}`, roll(skin)]),
);

export const hintClips: Record<string, Clip> = {
  point: {
    seconds: 0.8,
    loop: true,
    tracks: { Hand: { y: [[0, 112], [0.4, 126, easeInOut], [0.8, 112, easeInOut]] } },
  },
};
