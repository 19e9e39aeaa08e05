import { ConstDefine } from '@/core/const/ConstDefine';
import { itemKinds, keptItems } from '@/core/const/itemKinds';
import { randomInt } from '@/engine';
import type { BoardGeometry } from '../../state/boardGeometry';

// Where the items of a local game lie. Squares are counted from 0 along the ring.

const { LuckyNumData } = ConstDefine.PropsType;

/** What every board holds; larger ones hold more lucky numbers, and as many further items for the bar. */
const kindsOfTen = Object.entries(itemKinds).flatMap(([id, { often }]) => Array(often).fill(Number(id)));

/** The last two squares of the ring hold no item. */
const randomSquare = ({ gridRoundCount }: BoardGeometry) => randomInt(0, gridRoundCount - 3);

/** The squares that hold an item when a game begins: the safe ones that nobody starts from, then others by chance. */
export function firstSquares(board: BoardGeometry): number[] {
  const squares = [...board.firstGeneratePropsPoint];
  while (squares.length < board.firstGeneratePropsCount) {
    const square = randomSquare(board);
    if (!squares.includes(square) && !board.notGeneratePropsPoint.includes(square)) squares.push(square);
  }
  return squares;
}

/** The kinds of so many items, in the order of their squares. */
export function firstKinds(count: number): number[] {
  const kinds: number[] = [...kindsOfTen];
  const left = [...keptItems];
  while (kinds.length < count) {
    kinds.push(LuckyNumData, ...left.splice(randomInt(0, left.length - 1), 1));
  }
  for (let last = kinds.length - 1; last > 0; last--) {
    const other = randomInt(0, last - 1);
    [kinds[last], kinds[other]] = [kinds[other] as number, kinds[last] as number];
  }
  return kinds;
}

/** Where the next item appears: on no start square, and on none of `taken`. */
export function nextSquare(board: BoardGeometry, taken: (square: number) => boolean): number {
  for (;;) {
    const square = randomSquare(board);
    if (!board.notGeneratePropsPoint.includes(square) && !taken(square)) return square;
  }
}
