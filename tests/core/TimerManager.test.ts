import { afterEach, beforeEach, expect, test } from 'vitest';
import { TimerManager } from '@/core/util/TimerManager';
import { setClock } from '@/engine';
import { faults } from '../faults';

let time = 0;
const calls: string[] = [];
const call = (name: unknown) => calls.push(`${name}@${time}`);

/** Lets the frames up to `end` ms pass, one every 100 ms. */
function run(end: number): void {
  while (time < end) {
    time += 100;
    TimerManager.update();
  }
}

beforeEach(() => {
  time = 0;
  calls.length = 0;
  setClock({ now: () => 0, elapsed: () => time });
});
afterEach(() => {
  TimerManager.removeAllTimeCallBack();
  setClock();
});

test('timers fire at the first frame at or after their time, as often as asked', () => {
  TimerManager.addTimeCallBack(0.45, call, 'once');
  TimerManager.addCountTimeCallBack(0.4, ([count]) => call(`three of ${count}`), [3]);
  TimerManager.addCountTimeCallBack(0.2, () => call('one'), [0]);
  const endless = TimerManager.addAlwayTimeCallBack(1, call, 'always');
  run(2500);
  TimerManager.removeTimeCallBack(endless);
  run(5000);
  expect(calls).toEqual([
    'one@200',
    'three of 3@400',
    'once@500',
    'three of 3@800',
    'always@1000',
    'three of 3@1200',
    'always@2000',
  ]);
});

test('0 seconds means now, without a timer', () => {
  expect(TimerManager.addTimeCallBack(0, call, 'never passed')).toBe(-1);
  expect(calls).toEqual(['undefined@0']);
});

test('a pause without frames makes a repeating timer fire once', () => {
  TimerManager.addAlwayTimeCallBack(1, call, 'tick');
  time = 60_000;
  TimerManager.update();
  run(61_000);
  expect(calls).toEqual(['tick@60000', 'tick@61000']);
});

test('callbacks may remove and add timers, and a faulty one stops no other', () => {
  TimerManager.addTimeCallBack(0.1, () => {
    TimerManager.removeTimeCallBack(removed);
    throw new Error('broken timer');
  });
  const removed = TimerManager.addTimeCallBack(0.1, call, 'removed');
  TimerManager.addTimeCallBack(0.1, () => TimerManager.addTimeCallBack(-1, call, 'added when due'));
  run(300);
  expect(calls).toEqual(['added when due@100']);
  expect(faults.splice(0)).toHaveLength(1);
});
