import { readdirSync, readFileSync } from 'node:fs';
import path from 'node:path';
import { expect, inject, test } from 'vitest';
import { KIT } from '../../scripts/vite-instant';
import { GamePage } from './harness';

test('the game boots without an error in a wide window', async () => {
  const game = await GamePage.open(inject('gameUrl'), { width: 1280, height: 800 });
  const tree = await game.tree();
  await game.close();
  expect(game.errors).toEqual([]);
  expect(tree).not.toBe('');
});

test("on a phone with a notch the game's grounds reach the edges of the screen, and its buttons keep clear", async () => {
  const notch = { top: 59, bottom: 34 };
  const game = await GamePage.open(inject('gameUrl'), { width: 390, height: 844 });
  const device = await game.page.context().newCDPSession(game.page);
  await device.send('Emulation.setSafeAreaInsetsOverride', { insets: notch });
  const canvas = () => game.page.locator('canvas').boundingBox();
  await expect.poll(canvas).toEqual({ x: 0, y: 0, width: 390, height: 844 });
  const heights = await game.page.evaluate(() => window.tarvo?.buttons().map(({ y }) => y) ?? []);
  await game.touch('_BtnComputer');
  const tree = await game.tree();
  await game.close();
  expect(game.errors).toEqual([]);
  expect(Math.min(...heights)).toBeGreaterThan(notch.top);
  expect(Math.max(...heights)).toBeLessThan(844 - notch.bottom);
  expect(tree).toContain('ComputerPanel');
});

test('all that everybody waits for comes in one script: pieces of it would be asked for one after the other', () => {
  const folder = path.join(inject('gameFolder'), 'code');
  const [main = ''] = readdirSync(folder).filter((file) => file.startsWith('main-'));
  const needed = readFileSync(path.join(folder, main), 'utf8').matchAll(
    /(?:from|import) ?["'`]\.\/([\w-]+)/g,
  );
  expect(new Set(Array.from(needed, ([, file]) => file)).size).toBeLessThan(4);
});

test('the page of the Instant Games host lets in its kit, and no other script from elsewhere', () => {
  const page = readFileSync(path.join(inject('gameFolder'), 'instant.html'), 'utf8');
  const [own, kit, inPage, ...others] = /script-src ([^;]+);/.exec(page)?.[1]?.split(' ') ?? [];
  expect([own, kit, others]).toEqual(["'self'", KIT, []]);
  expect(inPage).toMatch(/^'sha256-/);
  const scripts = [...page.matchAll(/<script[^>]+src="([^"]+)"/g)].map(([, address]) => address);
  expect(scripts).toEqual([
    KIT,
    expect.stringMatching(/^.\/code\/instant-/),
    expect.stringMatching(/^.\/code\//),
  ]);
});
