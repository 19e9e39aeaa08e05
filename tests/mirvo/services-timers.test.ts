import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { mirvo } from '@/mirvo/head/mirvo';
import {
  QvDelay,
  QvDelayTask,
  QvDoTimeoutJob,
  QvIntervalTask,
  QvWaitObjectExist,
  QvWaitObjectsExist,
} from '@/mirvo/util/QvTimer';

const silent = { debug() {}, info() {}, warn() {}, error() {} };

beforeEach(() => {
  vi.useFakeTimers();
  mirvo.logger = silent;
});
afterEach(() => vi.useRealTimers());

it('restarts a repeating task only for a new period, with both hooks', () => {
  const seen: string[] = [];
  const task = new QvIntervalTask<string>('hello', 0, (word) => seen.push(word));
  task.onTaskBeforeStartRunning = () => seen.push('start');
  task.onTaskBeforeStopRunning = () => seen.push('stop');
  task.resume();
  expect(task.isTaskRunning()).toBe(false);
  task.resume(1000, false, 'a');
  vi.advanceTimersByTime(2500);
  task.resume(0, false, 'b');
  task.resume(2000, false, 'c');
  vi.advanceTimersByTime(2000);
  task.stop();
  vi.advanceTimersByTime(9000);
  expect(seen.join(' ')).toBe('start a a stop start c stop');
});

it('runs a delayed task once, and again when it is resumed from its own run', () => {
  const at: number[] = [];
  const start = Date.now();
  const task = new QvDelayTask('retry', 100, () => {
    at.push(Date.now() - start);
    if (at.length < 3) task.resume(at.length === 2 ? 50 : 0);
  });
  vi.runAllTimers();
  expect(at).toEqual([100, 200, 250]);
  expect(task.stop()).toBe(false);
  task.resume();
  expect(task.stop()).toBe(true);
  vi.runAllTimers();
  expect(at).toHaveLength(3);
});

it('starts each delay when the callback before it ran', () => {
  const at: string[] = [];
  const start = Date.now();
  const note = (name: string) => () => at.push(`${name}${Date.now() - start}`);
  new QvDelay().add(100, note('a')).add(50, note('b'));
  vi.runAllTimers();
  expect(at).toEqual(['a100', 'b150']);
});

it('waits for objects and gives up after limit + 2 looks', () => {
  const holder: Record<string, unknown> = {};
  const answers: unknown[] = [];
  const note =
    (name: string) =>
    (...answer: unknown[]) =>
      answers.push([name, ...answer]);
  QvWaitObjectExist(holder, 'never', 100, 3, note('one'));
  QvWaitObjectsExist(
    [
      [holder, 'bridge'],
      [holder, 'sdk'],
    ],
    100,
    0,
    note('all'),
  );
  vi.advanceTimersByTime(399);
  expect(answers).toEqual([]);
  vi.advanceTimersByTime(1);
  holder.bridge = 1;
  holder.sdk = 1;
  vi.advanceTimersByTime(100);
  expect(answers).toEqual([
    ['one', -1],
    ['all', 0, 5],
  ]);
});

it.each([
  [90, [0, 'done']],
  [110, [-1000]],
])('answers a job of %i ms with a limit of 100 ms once', (takes, answer) => {
  const answers: unknown[] = [];
  const job = (done: (result: string) => void) => setTimeout(() => done('done'), takes);
  QvDoTimeoutJob('job', job, 100, (...given) => answers.push(given));
  vi.runAllTimers();
  expect(answers).toEqual([answer]);
});
