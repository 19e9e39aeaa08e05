import { clock } from './clock';

/**
 * Waits so many ms for an answer. The returned function takes it and hands it on; when the time is over first,
 * `late` is called instead. Only one of the two happens, and only once. As long as `isComing` says so then, the
 * same time is given again.
 */
export function within<Answer extends unknown[]>(
  ms: number,
  answered: (...answer: Answer) => void,
  late: () => void,
  isComing = () => false,
): (...answer: Answer) => void {
  let isOver = false;
  const end = (work: () => void) => {
    if (isOver) return;
    isOver = true;
    clock.clearTimeout(timer);
    work();
  };
  const look = () => {
    if (isComing()) timer = clock.setTimeout(look, ms);
    else end(late);
  };
  let timer = clock.setTimeout(look, ms);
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
