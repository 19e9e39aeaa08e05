import { afterEach, expect, test, vi } from 'vitest';
import { setClock } from '@/engine';
import { runFrames } from '@/engine/web/frames';

afterEach(() => {
  vi.unstubAllGlobals();
  setClock();
});

test('frames have their real length, and an ordinary one after the page was hidden or the device slept', () => {
  let elapsed = 0;
  let picture = () => {};
  const page = new EventTarget();
  vi.stubGlobal('document', page);
  vi.stubGlobal('requestAnimationFrame', (next: () => void) => {
    picture = next;
  });
  setClock({ now: () => elapsed, elapsed: () => elapsed });

  const lengths: number[] = [];
  runFrames((dt) => lengths.push(dt));
  const after = (ms: number) => {
    elapsed += ms;
    picture();
  };
  after(20);
  after(400);
  page.dispatchEvent(new Event('visibilitychange'));
  after(400);
  after(20);
  after(60_000);
  expect(lengths).toEqual([0.02, 0.4, 1 / 60, 0.02, 1 / 60]);
});
