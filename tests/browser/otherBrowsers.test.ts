import { existsSync } from 'node:fs';
import { expect, inject, onTestFinished, test } from 'vitest';
import { FIREFOX, openFirefox } from './firefox';
import { openWebKit, WEBKIT } from './webkit';

test.for([
  { name: 'Firefox', program: FIREFOX, open: openFirefox },
  { name: 'WebKit', program: WEBKIT, open: openWebKit },
])(
  'in $name a touch in the lobby opens a window, written in the font of the game',
  async ({ program, open }, { skip }) => {
    if (!existsSync(program)) {
      console.log(`The game is not tried here, because ${program} is not installed.`);
      skip();
    }
    const browser = await open({ width: 390, height: 844 });
    onTestFinished(browser.close);
    await browser.goTo(`${inject('gameUrl')}?test=1`);
    const ask = <T>(question: string) => browser.evaluate<T | null>(`window.tarvo?.${question}`);
    await expect.poll(() => ask('quiet()'), { timeout: 30_000 }).toBe(true);
    const tile = await ask<{ x: number; y: number }>('find("_BtnComputer")');
    await browser.tap(tile?.x ?? 0, tile?.y ?? 0);
    await expect.poll(() => ask('tree()'), { timeout: 10_000 }).toContain('ComputerPanel');
    expect(await browser.evaluate('[...document.fonts].map(({ family }) => family)')).toContain('Baloo2');
  },
);
