import { expect, inject, test } from 'vitest';
import { GamePage } from './harness';
import { serveWithout } from './LossyServer';

test.each(['gone', 'own page'] as const)(
  'an open game whose code is gone with its release offers to start anew (%s)',
  async (fate) => {
    let isReplaced = false;
    const url = await serveWithout(inject('gameUrl'), (path) =>
      isReplaced && /^code\/(?!main|index)/.test(path) ? fate : undefined,
    );
    const game = await GamePage.open(url, { width: 390, height: 844 });
    isReplaced = true;
    await game.touch('_BtnSet');
    expect(await game.tree()).toContain('A new version of the game is here. Update now?');
    const started = game.page.waitForEvent('load');
    const button = await game.page.evaluate(() => window.tarvo?.find('Alert/_ConfirmBtn'));
    await game.page.touchscreen.tap(button?.x ?? 0, button?.y ?? 0);
    await started;
    await game.close();
  },
);
