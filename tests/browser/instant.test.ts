import type { Route } from 'playwright-core';
import { expect, inject, onTestFinished, test } from 'vitest';
import { temporaryFolder } from '../../scripts/serve';
import { KIT } from '../../scripts/vite-instant';
import { listen } from '../../server/listen';
import { openServers } from '../../server/openServers';
import { defaultSettings } from '../../server/settings';
import { Goods } from '../../src/protocol/goods';
import { ACCOUNT_TYPE } from '../../src/protocol/heads';
import { GamePage } from './harness';
import { instantKit } from './instantKit';
import { nameServer } from './nameServer';

const secret = 'of the application';

test('a player of the Instant Games host, whose page has a site of its own, comes into the lobby and buys gems', async () => {
  const settings = { ...defaultSettings, instantGames: { secret } };
  const { servers, close } = openServers(temporaryFolder(), () => {}, settings);
  const { port, close: stop } = await listen(servers, { folder: inject('gameFolder'), port: 0 });
  const server = `127.0.0.1:${port}`;
  const game = await GamePage.open(
    `${inject('gameUrl')}instant.html`,
    { width: 390, height: 844 },
    undefined,
    undefined,
    async (page) => {
      const kit = { contentType: 'text/javascript', body: instantKit(secret, '1001', 'gems_01') };
      await page.route(KIT, (route) => route.fulfill(kit));
      await page.route(`http://${server}/**`, letIn(new URL(inject('gameUrl')).origin));
      await page.addInitScript(nameServer, [server, servers.loginKey.publicKey] as const);
    },
  );
  onTestFinished(async () => {
    await game.close();
    await stop();
    await close();
  });
  await game.touch('NewRegionPanel/ShowAnimation/Frame/_BtnAgree');
  await expect.poll(() => game.tree()).toContain('"10,000"');
  await expect.poll(() => game.tree()).toContain('_NickNameLab "Anna"');

  const account = () => servers.accounts.find(ACCOUNT_TYPE.facebook, '1001');
  const gems = () => account()?.items.find(({ id }) => id === Goods.gems)?.count ?? 0;
  const had = gems();
  const bought = await game.page.evaluate(
    () => new Promise((done) => Reflect.get(window, 'VantryFbIgPay')({}).buyGoods('gems_01', done)),
  );
  expect([bought, gems() - had]).toEqual([{ status: 1 }, 400]);
  expect(game.errors).toEqual([]);
});

/** As the proxy before the servers does, which lets the pages of a site ask them. */
const letIn = (site: string) => async (route: Route) => {
  const response = await route.fetch();
  const asking = { 'access-control-allow-origin': site, 'access-control-allow-credentials': 'true' };
  await route.fulfill({ response, headers: { ...response.headers(), ...asking } });
};
