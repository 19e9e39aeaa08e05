import { afterEach, beforeAll, expect, it, vi } from 'vitest';
import { flags } from '@/base/flags';
import { LoginType } from '@/mirvo/const/account';
import { loadRareHosts } from '@/mirvo/core/hostAdapters';
import { QvCore } from '@/mirvo/core/QvCore';
import { startEnvironment } from '@/mirvo/head/environment';
import { platform } from '@/mirvo/platform';
import { settings } from '@/mirvo/settings';
import { GameServers } from '../gameServers';
import { until, wait } from '../harness';

const { zuliGame, storeApp, hostSession } = settings.hosts;
const marks: string[] = [];
const game = new GameServers();
const body = JSON.stringify({ kind: 'guest', device: 'phone' });
const account = JSON.parse(game.ask({ url: '/host/login', method: 'POST', body }).text ?? '');
const proof = { openid: account.openid, accesstoken: account.token };
const login = async () => proof;
/** A mini-game host, as far as the start asks it. */
const miniGame = {
  getNetworkType: (done: (type: string) => void) => done('wifi'),
  onNetworkStatusChange() {},
};
const refuses = () => Promise.reject(new Error('nobody is logged in'));

beforeAll(() => {
  flags._QV_COMPILE_IN_WEB_ = true;
  startEnvironment();
});

afterEach(() => {
  for (const mark of marks.splice(0)) Reflect.deleteProperty(globalThis, mark);
  platform.miniGame = undefined;
});

/** Starts the framework inside a host, which leaves its marks in the page. */
async function enter(hosts: Record<string, object>): Promise<QvCore> {
  for (const [mark, host] of Object.entries(hosts)) {
    if (mark === 'miniGame') platform.miniGame = host as typeof platform.miniGame;
    else Reflect.set(globalThis, mark, host);
    marks.push(mark);
  }
  await loadRareHosts();
  const core = new QvCore();
  core.initialize(452);
  core.reloadQvConfigFiles();
  return core;
}

/** What the host's step of a login ends with: the player's record, or the failure. */
async function prove(core: QvCore): Promise<unknown> {
  const ended = vi.fn();
  core.authManager.finishPlatformLogin = () => ended(core.playerInfo);
  core.authManager.loginGame(LoginType.ovra, ended);
  await wait(0.1);
  expect(ended).toHaveBeenCalledOnce();
  return ended.mock.calls[0]?.[0];
}

it.each([
  ['the game host of a messenger', { [zuliGame]: { login } }, proof],
  ['the same without a user', { [zuliGame]: { login: refuses } }, -1],
  ['a store', { [storeApp]: { login } }, proof],
  ['a store without a user', { [storeApp]: { login: refuses } }, -1],
  [
    'a mini-game host',
    { miniGame: { ...miniGame, login: async () => ({ code: 'c0de' }) } },
    { platLoginCode: 'c0de' },
  ],
  [
    'its game kit',
    {
      miniGame,
      [hostSession]: { init() {}, checkLogin: async () => ({ openid: 'ann', sessionId: 's' }) },
    },
    { openid: 'ann', hostSessionId: 's' },
  ],
])('%s proves who plays', async (_name, hosts, proved) => {
  const result = await prove(await enter(hosts));
  if (typeof proved === 'number') expect(result).toBe(proved);
  else expect(result).toMatchObject(proved);
});

it('pays in the store that has opened the game, and closes it there', async () => {
  const pay = vi.fn(async (_order: object) => ({ code: 1, data: 'receipt' }));
  const close = vi.fn();
  const core = await enter({ [storeApp]: { login, pay, close, isFromShortcut: () => true } });
  const paid = vi.fn();
  core.payByVantryWeb(30, paid);
  await wait(0.1);
  expect(pay.mock.calls[0]?.[0]).toMatchObject({ buy_quantity: 30, sandbox: true });
  expect(paid).toHaveBeenCalledExactlyOnceWith(1, 'receipt');
  core.closeWebView();
  expect([close.mock.calls.length, core.isLanuchFromDesktop(), core.isSupportCloseGame()]).toEqual([
    1,
    true,
    true,
  ]);
});

it('logs in at the servers with what the store has proved', async () => {
  const core = await enter({ [storeApp]: { login } });
  const done = vi.fn();
  core.loginGame(LoginType.ovra, done);
  await until(() => done.mock.calls.length > 0);
  expect(done).toHaveBeenCalledExactlyOnceWith(0, { uin: core.playerInfo.uin });
});
