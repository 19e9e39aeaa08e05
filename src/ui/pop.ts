import { type Clip, easeBack } from '@/engine';

/** A node pops up where it stands. */
export const pop: Clip = {
  seconds: 0.4,
  tracks: {
    '': {
      scale: [
        [0, 0.3],
        [0.4, 1, easeBack],
      ],
    },
  },
};
