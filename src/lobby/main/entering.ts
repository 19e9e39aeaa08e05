import { type Clip, easeOut, type Key } from '@/engine';

const SECONDS = 0.3;
const APART = 0.05;

/** Slides to its place at 0, as the n-th to come. */
const slide = (from: number, order: number): Key<number>[] => [
  [order * APART, from],
  [order * APART + SECONDS, 0, easeOut],
];

/** Bars and tiles slide in from their edges. */
export const entering: Clip = {
  seconds: SECONDS + 5 * APART,
  tracks: {
    'Top/Bar': { y: slide(140, 0) },
    '_Bottom/Bar': { y: slide(-170, 0) },
    'Middle/Large/Tiles/_Offline/_BtnLocal': { x: slide(-720, 1) },
    'Middle/Large/Tiles/_Offline/_BtnComputer': { x: slide(720, 2) },
    'Middle/Large/Tiles/_Inent1': { x: slide(-720, 1) },
    'Middle/Small/_Online/_BtnOnline': { y: slide(-700, 3) },
    'Middle/Small/_Online/_BtnMiniMap': { y: slide(-700, 4) },
    'Middle/Small/_Online/_BtnOnlineFriends': { y: slide(-700, 5) },
    'Middle/Small/_Inent2': { y: slide(-700, 3) },
  },
};
