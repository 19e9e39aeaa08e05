import { clock } from './clock';

/**
 * Waits so many ms for an answer. The returned function takes it and hands it on; when the time is over first,
 * `late` is called instead. Only one of the two happens, and only once.
 */
export function within<Answer extends unknown[]>(
  ms: number,
  answered: (...answer: Answer) => void,
  late: () => void,
): (...answer: Answer) => void {
  let isOver = false;
  const end = (work: () => void) => {
    if (isOver) return;
    isOver = true;
    clock.clearTimeout(timer);
    work();
  };
  const timer = clock.setTimeout(() => end(late), ms);
  return (...answer) => end(() => answered(...answer));
}

/** Waits so many ms for an answer that was promised; after that it counts as refused. */
export const promisedWithin = <Answer>(ms: number, promised: Promise<Answer>): Promise<Answer> =>
  new Promise((done, fail) => {
    const settle = within(
      ms,
      (end: () => void) => end(),
      () => fail(new Error('there was no answer')),
    );
    promised.then(
      (answer) => settle(() => done(answer)),
      (error) => settle(() => fail(error)),
    );
  });
