import type { Page } from 'playwright-core';
import { expect, inject, onTestFinished, test } from 'vitest';
import { temporaryFolder } from '../../scripts/serve';
import type { Host } from '../../server/hosts/Host';
import { listen } from '../../server/listen';
import { openServers } from '../../server/openServers';
import { defaultSettings } from '../../server/settings';
import { GamePage } from './harness';
import { nameServer } from './nameServer';

/** The operator's own account service. */
const appHost: Host = {
  whoIs: async (openid, token) => (token === `of ${openid}` ? { kind: 'google' } : undefined),
  paidOrder: async () => undefined,
};

/** What the application answers at once. */
const known = { getAPNType: 5, GetVersionName: '2.2.8', GetUnVarnishedInfo: '', GetDeviceToken: '' };

test('a player of an Android application comes into the lobby, and his back key leads out of the game', async () => {
  const { servers, close } = openServers(temporaryFolder(), () => {}, defaultSettings, appHost);
  const { port, close: stop } = await listen(servers, { folder: inject('gameFolder'), port: 0 });
  const calls: string[] = [];
  const answer = (page: Page, call: string) => page.evaluate(`OvraManager.getInstance().${call}`);
  const around = async (page: Page) => {
    await page.exposeFunction('application', async (method: string) => {
      calls.push(method);
      if (method === 'Prepare_GoogleLogin') await answer(page, "OnOvraLogin(1, [1, 'ann', 'of ann', 'Ann'])");
    });
    await page.addInitScript((known) => {
      const callStaticMethod = (_class: string, method: string) => {
        Reflect.get(window, 'application')(method);
        return Reflect.get(known, method) ?? null;
      };
      Object.assign(window, { 'mirvo-boot-nativeBridge': { callStaticMethod } });
    }, known);
    await page.addInitScript(nameServer, [`127.0.0.1:${port}`, servers.loginKey.publicKey] as const);
  };
  const url = `http://127.0.0.1:${port}/`;
  const game = await GamePage.open(url, { width: 390, height: 844 }, undefined, undefined, around);
  onTestFinished(async () => {
    await game.close();
    await stop();
    await close();
  });
  expect(calls).toContain('CloseSplashScreen');
  await game.touch('_BtnDynamicLogin');
  await expect.poll(() => game.tree()).toContain('"10,000"');

  // The first press closes what lies over the lobby.
  const isAsked = async () => {
    await answer(game.page, 'onBackPressed()');
    await game.untilQuiet();
    return (await game.tree()).includes('Alert/');
  };
  await expect.poll(isAsked).toBe(true);
  await game.touch('Alert/_ConfirmBtn');
  await expect.poll(() => calls).toContain('onExitGame');
  expect(game.errors).toEqual([]);
});
