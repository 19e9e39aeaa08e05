import { afterEach, expect, test } from 'vitest';
import { environment, screen } from '@/engine';

afterEach(() => Object.assign(environment, { windowWidth: 720, windowHeight: 1280 }));

test.each([
  ['a phone', 390, 844, 720, 1558.15],
  ['the design', 720, 1280, 720, 1280],
  ['a tablet', 768, 1024, 960, 1280],
  ['a wide window', 1280, 800, 2048, 1280],
  ['just below the limit', 1000, 1700, 752.94, 1280],
])('%s shows the design as large as it can, in its middle', (_, width, height, units, high) => {
  Object.assign(environment, { windowWidth: width, windowHeight: height });
  expect([screen.width, screen.height]).toEqual([expect.closeTo(units, 1), expect.closeTo(high, 1)]);
  expect(screen.toPage({ x: 360, y: 640 })).toEqual({ x: width / 2, y: height / 2 });
  const corner = screen.toWorld({ x: 0, y: 0 });
  expect(corner).toEqual({ x: expect.closeTo(360 - units / 2, 1), y: expect.closeTo(640 + high / 2, 1) });
});
