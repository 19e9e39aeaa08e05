import { within } from '@/base/within';

/** Ms without a piece of any file after which a player should not be kept waiting. A silent request ends sooner. */
const PATIENCE = 15_000;

/** How many pieces of files have come. */
let count = () => 0;

/** Tells by what to see that the line is alive. */
export function watchLine(pieces: () => number): void {
  count = pieces;
}

/**
 * As `within`, for what comes with files. However slow the line is, the answer is waited for: only when that has
 * brought nothing at all for a while, `late` is called instead. The files come all the same, and are at hand later.
 */
export function patiently<Answer extends unknown[]>(
  answered: (...answer: Answer) => void,
  late: () => void,
  patience = PATIENCE,
): (...answer: Answer) => void {
  let known = count();
  return within(patience, answered, late, () => {
    const before = known;
    known = count();
    return known > before;
  });
}

/** Resolves when this has ended, or is late. */
export function inTime(work: Promise<unknown>): Promise<void> {
  return new Promise((resolve) => {
    const end = patiently(resolve, resolve);
    work.then(
      () => end(),
      () => end(),
    );
  });
}
