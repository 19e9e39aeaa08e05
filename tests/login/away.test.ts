import { beforeEach, expect, test, vi } from 'vitest';
import { GameTypes, LoginType } from '@/core/const/PublicEnum';
import { DataModelManager } from '@/core/model/DataModelManager';
import { UIManager } from '@/core/ui/UIManager';
import { host } from '@/core/util/host';
import { application, storage, world } from '@/engine';
import { NetworkManager } from '@/hall/NetworkManager';
import { OvraManager } from '@/hosts/android/OvraManager';
import { people } from '@/hosts/standin/HostWorld';
import { ReconnectManager } from '@/login/ReconnectManager';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { payWithMoney } from '@/shop/payWithMoney';
import { textOf } from '@/text';
import { openScene, startGame, until, wait } from '../harness';
import { openMatch } from '../match/play';
import { alertText, asGuest, enterApp, good, person, servers, tryLogin } from './hosts';

const app = enterApp();
await startGame();
const session = () => DataModelManager.getModel('GameInfoModel');
const profile = () => DataModelManager.getModel('PersonalInfoModel');

beforeEach(() => {
  for (const key of storage.keys()) storage.removeItem(key);
  session().clearUserInfo();
});

/** The game and its host answer each other. */
async function settle(seconds: number): Promise<void> {
  for (let gone = 0; gone < seconds; gone += 0.1) await wait(0.1);
}

test.each([
  [1, 0],
  [90, 1],
])('a player who was %s s in windows of the application sees what came of them', async (seconds, account) => {
  await tryLogin('LoginApp', good, asGuest);
  servers.intercept = () => undefined;
  await settle(3);
  const told: string[] = [];
  const spy = vi.spyOn(UIManager.getInstance(), 'showTips').mockImplementation((tip) => {
    // Behind a window nobody sees it, and the hall that comes back takes it away.
    const isSeen = !session().isInBackground && MirvoFacade.getCore().isHallFerrinOpened();
    if (isSeen) told.push((tip as { hintText: string }).hintText);
  });
  Object.assign(person, { choice: account, thinksFor: seconds });
  ReconnectManager.getInstance().bindFBAccount();
  await settle(seconds + 3);
  expect([profile().NickName, session().userLoginType]).toEqual([
    people[account]?.split(' ')[0],
    LoginType.FBLogin,
  ]);
  expect(alertText()).toBeUndefined();

  person.choice = 0;
  const had = profile().Gem;
  payWithMoney('gems_01', () => {});
  await settle(seconds + 5);
  expect([told, profile().Gem]).toEqual([[textOf('Shop.Shop_Buy_Success_Prop')], had + 400]);
  person.thinksFor = 0;
  spy.mockRestore();
});

test('who looks at something else while he is logged in again has all that is his when he is back', async () => {
  await tryLogin('LoginApp', good, asGuest);
  servers.disconnect();
  await openScene('LoginApp');
  await until(() => world.sceneName === 'SelectGame');
  const coins = 12_345;
  servers.servers.accounts.change([Number(session().userUin)], (account) =>
    Object.assign(account, { coins }),
  );
  servers.isOnline = true;
  await until(() => MirvoFacade.getCore().isNetworkStateValid());
  NetworkManager.onlineNetworkCheck();
  application.emit('hide');
  await until(() => session().loginRes === 0);
  await settle(3);
  application.emit('show');
  await settle(3);
  expect(profile().Bean).toBe(coins);
});

test('who looks at something else in a match against the computer, while he is logged in again, stays logged in', async () => {
  await tryLogin('LoginApp', good, asGuest);
  servers.disconnect();
  await openScene('LoginApp');
  await until(() => world.sceneName === 'SelectGame');
  await openMatch({ gameType: GameTypes.GT_Computer, playerNum: 2 });
  servers.isOnline = true;
  await until(() => MirvoFacade.getCore().isNetworkStateValid());
  NetworkManager.onlineNetworkCheck();
  application.emit('hide');
  await until(() => session().isLoggedIn);
  application.emit('show');
  await settle(35);
  expect([session().isLoggedIn, session().isOffline]).toEqual([true, false]);
});

test('who has taken too long to choose his account can log in when he is back', async () => {
  await tryLogin('LoginApp', good, asGuest);
  await settle(3);
  person.thinksFor = 130;
  ReconnectManager.getInstance().onLoginFacebook();
  await settle(140);
  person.thinksFor = 0;
  expect(await tryLogin('LoginApp', good, asGuest)).toMatchObject({ scene: 'SelectGame', ended: [0] });
}, 20_000);

test('who looks away for a moment while the hall is called is logged in all the same', async () => {
  await tryLogin('LoginApp', good, asGuest);
  servers.disconnect();
  await openScene('LoginApp');
  await until(() => world.sceneName === 'SelectGame');
  servers.isOnline = true;
  await until(() => MirvoFacade.getCore().isNetworkStateValid());
  servers.lineDelay = 2000;
  const { sockets } = servers;
  const before = sockets.length;
  NetworkManager.onlineNetworkCheck();
  await until(() => sockets.length > before && sockets.at(-1)?.address.includes('hall'));
  application.emit('hide');
  await wait(1);
  application.emit('show');
  servers.lineDelay = 10;
  await until(() => session().loginRes === 0, 10);
  await settle(3);
});

test('the answer for a login that a page has begun, which died behind its window, logs the player in', async () => {
  person.choice = 0;
  await tryLogin('LoginApp', good, async () => OvraManager.getInstance().OvraFBLogin());
  const { openid, accesstoken: token } = MirvoFacade.getCore().playerInfo;
  const { userUin } = session();
  session().clearUserInfo();
  // As in a new page, which knows only what was stored.
  session().m_UserloginType = LoginType.OfflineLogin;
  const answer = async () => OvraManager.getInstance().OnOvraLogin(1, [1, openid, token, 'Anna Berg']);
  expect(await tryLogin('LoginApp', good, answer)).toMatchObject({ scene: 'SelectGame', ended: [0] });
  expect([session().userUin, session().userLoginType]).toEqual([userUin, LoginType.FBLogin]);
});

test('pages that leave the game are opened by the application, whose window is none of the page', () => {
  app.calls.length = 0;
  host.openPageOutside('https://community.example/');
  expect(app.calls.map(({ method }) => method)).toEqual(['OpenWithWebview']);
});
