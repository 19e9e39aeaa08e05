// biome-ignore-all format: a track is easiest to compare with its keys in one line
import { type Clip, easeBack, easeIn, easeOut, type Track } from '@/engine';

// The board waits for some of these clips, or goes on without them: the seconds are part of the rules.
// The picture's scale, place and turn are the only things that the code puts back at rest; all else ends as it began.

/** Clips of the token itself; its picture is "Sprite", with the foot at its origin. */
export const tokenClips: Record<string, Clip> = {
  /** Drops into its place in the base. */
  UI_Chess_ruchang: {
    seconds: 0.5,
    tracks: {
      Sprite: {
        y: [[0, 70], [0.28, 0, easeIn], [0.5, 0]],
        scaleX: [[0, 0.9], [0.28, 0.92], [0.34, 1.16], [0.42, 0.96], [0.5, 1]],
        scaleY: [[0, 1.08], [0.28, 1.08], [0.34, 0.82], [0.42, 1.05], [0.5, 1]],
      },
      yan1_00000: { opacity: [[0, 0], [0.28, 0], [0.31, 220], [0.5, 0]], scale: [[0, 0.5], [0.28, 0.5], [0.5, 1]] },
    },
  },
  /** Is glad to be there. */
  UI_Chess_ziji: {
    seconds: 0.5,
    tracks: {
      Sprite: {
        y: [[0, 0], [0.12, 16, easeOut], [0.24, 0, easeIn], [0.34, 8, easeOut], [0.44, 0, easeIn]],
        rotation: [[0, 0], [0.12, -8], [0.34, 8], [0.44, 0]],
      },
    },
  },
  /** Breathes while it can be chosen. */
  UI_BlueChessBreath: {
    seconds: 0.8,
    loop: true,
    tracks: {
      Sprite: {
        y: [[0, 0]],
        scaleX: [[0, 1], [0.4, 0.96], [0.8, 1]],
        scaleY: [[0, 1], [0.4, 1.08], [0.8, 1]],
      },
      Round: {
        opacity: [[0, 255], [0.4, 130], [0.8, 255]],
      },
    },
  },
  /** Hops to the next square, which takes 0.16 s. */
  UI_Chess_MoveOn: {
    seconds: 0.15,
    tracks: {
      Sprite: {
        y: [[0, 0], [0.02, 0], [0.08, 17, easeOut], [0.14, 0, easeIn]],
        scaleX: [[0, 1.08], [0.08, 0.95], [0.14, 1.05], [0.15, 1]],
        scaleY: [[0, 0.9], [0.08, 1.07], [0.14, 0.94], [0.15, 1]],
      },
    },
  },
  /** Comes to rest, heavily. */
  UI_Chess_Land: {
    seconds: 0.26,
    tracks: {
      Sprite: {
        y: [[0, 0]],
        scaleX: [[0, 1.18], [0.09, 0.93], [0.17, 1.04], [0.26, 1]],
        scaleY: [[0, 0.78], [0.09, 1.1], [0.17, 0.96], [0.26, 1]],
      },
      yan1_00000: { opacity: [[0, 0], [0.02, 255], [0.1, 220], [0.26, 0]], scaleX: [[0, 0.8], [0.26, 1.7, easeOut]], scaleY: [[0, 0.5], [0.26, 0.8, easeOut]] },
    },
  },
  /** Crouches for 0.13 s and leaps to the start square in 0.16 s. */
  UI_Chess_TakeOff: {
    seconds: 0.29,
    tracks: {
      Sprite: {
        y: [[0, 0], [0.13, 0], [0.21, 44, easeOut], [0.29, 0, easeIn]],
        scaleX: [[0, 1], [0.1, 1.18], [0.15, 0.88], [0.29, 1]],
        scaleY: [[0, 1], [0.1, 0.74], [0.15, 1.16], [0.29, 1]],
      },
    },
  },
  /** Is knocked over; the way home begins when this has ended. */
  UI_Chess_ChessCrash_UnderAttack: {
    seconds: 0.4,
    tracks: {
      Sprite: {
        y: [[0, 0], [0.1, 0], [0.22, 26, easeOut], [0.34, 0, easeIn]],
        rotation: [[0, 0], [0.06, 10], [0.1, -6], [0.22, -50], [0.34, -70], [0.4, 0]],
        scaleX: [[0, 0.84], [0.1, 1], [0.34, 1.1], [0.4, 1]],
        scaleY: [[0, 1.12], [0.1, 1], [0.34, 0.88], [0.4, 1]],
      },
      yan1_00000: { opacity: [[0, 0], [0.3, 0], [0.34, 230], [0.4, 0]], scale: [[0, 0.6], [0.3, 0.6], [0.4, 1]] },
    },
  },
  /** Bumps against a shield; only then it stands on its square. */
  UI_Chess_Tilt_Right: {
    seconds: 0.45,
    tracks: {
      Sprite: {
        y: [[0, 0]],
        rotation: [[0, 0], [0.1, 26, easeOut], [0.25, 18], [0.45, 0, easeBack]],
      },
    },
  },
};

/** Clips of the shield around the token. */
export const shieldClips: Record<string, Clip> = {
  Props_Shield_Appear: {
    seconds: 0.3,
    tracks: {
      '': { scale: [[0, 0.2], [0.3, 1, easeBack]], opacity: [[0, 0], [0.15, 255]] },
    },
  },
  Props_Shield: {
    seconds: 1.6,
    loop: true,
    tracks: {
      '': { scale: [[0, 1], [0.8, 1.05], [1.6, 1]], opacity: [[0, 255], [0.8, 170], [1.6, 255]] },
    },
  },
  Props_Shield_ENDAppear: {
    seconds: 0.25,
    tracks: {
      '': { scale: [[0, 1], [0.25, 1.35, easeOut]], opacity: [[0, 255], [0.25, 0]] },
    },
  },
  /** Throws a captor back. */
  Props_Shield_trigger: {
    seconds: 0.4,
    tracks: {
      '': { scale: [[0, 1], [0.08, 1.3, easeOut], [0.2, 0.92], [0.4, 1]], opacity: [[0, 255]] },
    },
  },
};

const STAR = 'match/fx_star';
const SPARKLE = 'match/fx_sparkle';

/** What shines around a token. */
export const lightClips: Record<string, Clip> = {
  /** It has captured another one: a burst, and stars before the eyes. */
  FX_shouji: {
    seconds: 0.7,
    tracks: {
      '': { opacity: [[0, 255], [0.69, 255], [0.7, 0]] },
      Burst: {
        scale: [[0, 0.3], [0.12, 0.85, easeOut], [0.35, 0.95]],
        rotation: [[0, -15], [0.35, 10]],
        opacity: [[0, 255], [0.2, 255], [0.35, 0]],
      },
      Flash: { scale: [[0, 0.2], [0.1, 1, easeOut], [0.25, 0]] },
      Ring: { opacity: [[0, 0]] },
      Star0: flyingStar(-74, 30),
      Star1: flyingStar(-58, 92),
      Star2: flyingStar(72, 36),
    },
  },
  /** It is safe: a ring around its foot, and sparkles. */
  FX_safe: {
    seconds: 0.6,
    tracks: {
      '': { opacity: [[0, 255], [0.59, 255], [0.6, 0]] },
      Burst: { opacity: [[0, 0]] },
      Flash: { scale: [[0, 0]] },
      Ring: {
        scaleX: [[0, 0.4], [0.4, 1.15, easeOut]],
        scaleY: [[0, 0.2], [0.4, 0.6, easeOut]],
        opacity: [[0, 255], [0.15, 220], [0.4, 0]],
      },
      Star0: sparkle(-26, 6, 0.05),
      Star1: sparkle(25, 20, 0.13),
      Star2: sparkle(-12, 40, 0.21),
    },
  },
};

function flyingStar(x: number, y: number): Track {
  return {
    frame: [[0, STAR]],
    x: [[0, 0], [0.4, x, easeOut], [0.7, 1.15 * x]],
    y: [[0, 0], [0.4, y, easeOut], [0.7, y - 34, easeIn]],
    rotation: [[0, 0], [0.7, 3 * x]],
    scale: [[0, 0.2], [0.15, 1], [0.5, 0.9], [0.7, 0.2]],
    opacity: [[0, 0], [0.05, 255], [0.5, 255], [0.7, 0]],
  };
}

function sparkle(x: number, y: number, at: number): Track {
  return {
    frame: [[0, SPARKLE]],
    x: [[0, x]],
    y: [[0, y], [0.6, y + 12]],
    rotation: [[0, 0], [0.6, 60]],
    scale: [[0, 0], [at, 0], [at + 0.12, 1, easeBack], [at + 0.36, 0]],
    opacity: [[0, 255]],
  };
}
