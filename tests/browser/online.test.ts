import { expect, inject, onTestFinished, test } from 'vitest';
import { temporaryFolder } from '../../scripts/serve';
import { standInTexts } from '../../scripts/standins';
import { listen } from '../../server/listen';
import { openServers } from '../../server/openServers';
import { defaultSettings } from '../../server/settings';
import { GamePage } from './harness';

const STAKE = 2000;

/** Logs a new guest in. The first thing he is offered is a classic match of two. */
async function enter(url: string): Promise<GamePage> {
  const game = await GamePage.open(url, { width: 390, height: 844 });
  await game.touch('_BtnMore');
  await game.touch('_BtnMoreGuestLogin');
  await game.touch('_BtnMoreGuest');
  await expect.poll(() => game.tree()).toContain('NewUserSelectPanel');
  // The stake that he is offered depends on his coins.
  await expect.poll(() => game.tree()).toContain('"10,000"');
  return game;
}

test('two devices meet online; when one gives up, the other wins', { retry: 1 }, async () => {
  const errors: string[] = [];
  const log = (level: string, line: string) => void (level !== 'info' && errors.push(line));
  // They have to find each other, however long one of them takes.
  const tables = { ...defaultSettings.tables, areComputersOn: false };
  const settings = { ...defaultSettings, tables, standForHosts: true };
  const { servers, close } = openServers(temporaryFolder(), log, settings);
  const folder = inject('gameFolder');
  const { port, close: stop } = await listen(servers, { folder, texts: await standInTexts(folder), port: 0 });
  const url = `http://127.0.0.1:${port}/`;
  const [ann, ben] = await Promise.all([enter(url), enter(url)]);
  const games = [ann, ben];
  onTestFinished(async () => {
    await Promise.all(games.map((game) => game.close()));
    await stop();
    await close();
  });
  await Promise.all(games.map((game) => game.touch('NewUserSelectPanel/_BtnPlay')));

  /** Rolls for the one whose die lies ready. */
  const roll = async () => {
    for (const { page } of games) {
      const offered = (await page.evaluate(() => window.tarvo?.buttons())) ?? [];
      const die = offered.find(({ path }) => path.endsWith('/ThrowDice'));
      if (die) await page.touchscreen.tap(die.x, die.y);
      // On a busy machine the server may play for both already, until they touch the screen.
      else if (offered.some(({ path }) => path.endsWith('/_PrizeBtn'))) await page.touchscreen.tap(195, 740);
      if (die) return true;
    }
    return false;
  };
  await expect.poll(roll).toBe(true);

  await ben.touch('_Top/Left/_BtnClose');
  await ben.touch('Alert/_ConfirmBtn');
  // A newcomer is made an offer to stay.
  await ben.touch('AlertForABtest/_QuitBtn');
  await expect.poll(() => ben.tree()).toContain('SelectGame/Canvas');
  await expect.poll(() => ann.tree()).toContain('Canvas/GameOver');
  const coins = servers.accounts.all().map((uin) => servers.accounts.get(uin)?.coins);
  expect(coins).toEqual(expect.arrayContaining([10_000 - STAKE, 10_000 + 0.9 * STAKE]));
  expect(games.flatMap((game) => game.errors)).toEqual([]);
  expect(errors).toEqual([]);
});
