// biome-ignore-all format: a track is easiest to compare with its keys in one line
import { type Clip, easeIn, easeOut, Sprite } from '@/engine';

// Confetti, as nodes and as the tracks that let them fly. The same pieces fly the same way every time.

interface Flight {
  pieces: number;
  seconds: number;
  /** How far pieces fly to the sides and up, and how far they fall, from the middle. */
  reach: number;
  rise: number;
  fall: number;
}

/** Spreads pieces without a pattern: steps that never meet. */
const spread = (i: number, step = 0.754878) => (i * step) % 1;

export function Confetti({ pieces }: Pick<Flight, 'pieces'>) {
  return (
    <>
      {Array.from({ length: pieces }, (_, i) => (
        <node name={`Piece${i}`} opacity={0}>
          <Sprite frame={i % 5 === 4 ? `match/streamer_${((i - 4) / 5) % 4 + 1}` : `match/confetti_${i % 6 + 1}`} />
        </node>
      ))}
    </>
  );
}

export function confettiTracks({ pieces, seconds, reach, rise, fall }: Flight): Clip['tracks'] {
  return Object.fromEntries(
    Array.from({ length: pieces }, (_, i) => {
      const x = (2 * spread(i) - 1) * reach;
      const top = (0.35 + 0.65 * spread(i, 0.414214)) * rise;
      const turn = (i % 2 ? 1 : -1) * (240 + 400 * spread(i, 0.732051));
      const up = 0.28 * seconds;
      return [
        `Piece${i}`,
        {
          x: [[0, 0], [up, 0.8 * x, easeOut], [seconds, x]],
          y: [[0, 0], [up, top, easeOut], [seconds, -fall, easeIn]],
          rotation: [[0, 0], [seconds, turn]],
          scale: [[0, 0.3], [0.15, 1]],
          opacity: [[0, 0], [0.03, 255], [0.75 * seconds, 255], [seconds, 0]],
        },
      ];
    }),
  );
}
