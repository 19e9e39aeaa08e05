import { isAtLeft } from '../state/sides';

/** By so many units to the right and up; to the right means outwards, as the one who is hit sits. */
type Shift = readonly [outwards: number, up: number];

interface Placing {
  /** The picture is turned round for those who sit on this side. */
  mirrored?: 'left' | 'right';
  /** From the middle of the sender's portrait, and of the receiver's. */
  from?: Shift;
  to?: Shift;
  /** Where it jumps as it hits. */
  hit?: Shift;
}

/** By the name of the animation. What is not named here flies from portrait to portrait. */
const placings: { readonly [animation: string]: Placing } = {
  daocha: { mirrored: 'right', from: [0, -15], to: [0, -25] },
  zhuoji: { mirrored: 'right', from: [130, -15], to: [0, -50] },
  shuitong: { mirrored: 'right', from: [0, -40], to: [-90, 80] },
  pingdiguo: { mirrored: 'right' },
  matongun: { mirrored: 'left', from: [-5, -120], to: [-5, -120], hit: [0, 97] },
  pisa: { from: [0, -50] },
  penqi: { mirrored: 'left', from: [0, -70], to: [-145, -55], hit: [150, 40] },
  jidan: { from: [0, -15] },
};

const NONE: Shift = [0, 0];

/** How a gift is placed for the seat that it hits. */
export function placingOf(animation: string, receiver: number) {
  const { mirrored, from = NONE, to = NONE, hit = NONE } = placings[animation] ?? {};
  const outwards = isAtLeft(receiver) ? -1 : 1;
  const shift = ([x, y]: Shift) => ({ x: x * outwards, y });
  return {
    side: mirrored === (isAtLeft(receiver) ? 'left' : 'right') ? -1 : 1,
    from: shift(from),
    to: shift(to),
    hit: shift(hit),
  };
}
