import { existsSync } from 'node:fs';
import { expect, inject, onTestFinished, test } from 'vitest';
import { onPath } from '../../scripts/chromium';
import { FIREFOX, openFirefox } from './firefox';
import { serveWithout } from './LossyServer';
import { openWebKit, SCREEN, WEBKIT } from './webkit';

test.for([
  { name: 'Firefox', program: FIREFOX, open: openFirefox },
  { name: 'WebKit', program: onPath([SCREEN]) ? WEBKIT : SCREEN, open: openWebKit },
])(
  'in $name a touch in the lobby opens a window whose code was lost before, written in the font of the game',
  async ({ program, open }, { skip }) => {
    if (!existsSync(program)) {
      console.log(`The game is not tried here, because ${program} is not installed.`);
      skip();
    }
    const browser = await open({ width: 390, height: 844 });
    onTestFinished(browser.close);
    let lost = 0;
    const url = await serveWithout(inject('gameUrl'), (path) => {
      if (lost === 3 || !/^code\/ComputerPanel-/.test(path)) return;
      lost++;
      return 'lost';
    });
    await browser.goTo(`${url}?test=1`);
    const ask = <T>(question: string) => browser.evaluate<T | null>(`window.tarvo?.${question}`);
    await expect.poll(() => ask('quiet()')).toBe(true);
    expect(lost).toBe(3); // the lobby has it come before anybody touches its tile
    const tile = await ask<{ x: number; y: number }>('find("_BtnComputer")');
    await browser.tap(tile?.x ?? 0, tile?.y ?? 0);
    await expect.poll(() => ask('tree()')).toContain('ComputerPanel');
    expect(await browser.evaluate('[...document.fonts].map(({ family }) => family)')).toContain('Baloo2');
  },
);
