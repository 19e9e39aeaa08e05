import { beforeEach, expect, test } from 'vitest';
import { LoginType } from '@/core/const/PublicEnum';
import { DataModelManager } from '@/core/model/DataModelManager';
import { UIManager } from '@/core/ui/UIManager';
import { world } from '@/engine';
import { OvraManager } from '@/hosts/android/OvraManager';
import { ReconnectManager } from '@/login/ReconnectManager';
import { Goods } from '@/protocol/goods';
import { textOf } from '@/text';
import { find, startGame, touch, until } from '../harness';
import { alertText, asGuest, enterApp, good, person, servers, tryLogin } from './hosts';

enterApp();
await startGame();
const session = () => DataModelManager.getModel('GameInfoModel');
const accounts = ReconnectManager.getInstance();

/** The account of the network that the player names when he is asked. */
const [HIS, OTHERS] = [0, 1];

beforeEach(async () => {
  session().clearUserInfo();
  person.choice = HIS;
  await tryLogin('LoginApp', good, asGuest);
});

/** Leaves this player for the one of the account at the network. */
async function logInThere(): Promise<void> {
  accounts.onLoginFacebook();
  await until(() => accounts.isReconnecting);
  await until(() => !accounts.isReconnecting && !UIManager.getInstance().isShowLoaing());
}

const isAskedToLogIn = () => world.sceneName === 'LoginApp' && find('_LoginPanel').active;

test('a guest who connects his account is the same player there, from now on', async () => {
  const guest = session().userUin;
  accounts.bindFBAccount();
  await until(() => session().userLoginType === LoginType.FBLogin);
  expect(session().userNickName).not.toMatch(/Guest/);
  await logInThere();
  expect([session().loginRes, session().userUin]).toEqual([0, guest]);
  // The promised coins come once, not with each login.
  const gifts = servers.servers.mails.of(Number(guest)).map(({ goods }) => goods);
  expect(gifts).toEqual([[{ id: Goods.coins, num: 10_000 }]]);
});

test('an account that has a player is not given to a guest; he may log in there', async () => {
  const guest = session().userUin;
  person.choice = OTHERS;
  await logInThere();
  const other = session().userUin;
  expect(other).not.toBe(guest);

  await tryLogin('LoginApp', good, async () => OvraManager.getInstance().OvraGuestLogin());
  expect(session().userUin).toBe(guest);
  accounts.bindFBAccount();
  await until(alertText);
  expect(alertText()).toBe(textOf('AlertText.Bind_FB_Account2'));
  await touch('Alert/_SingleBtn');
  await until(isAskedToLogIn);
  await touch('Canvas/_BtnFixedLogin');
  await until(() => world.sceneName === 'SelectGame');
  expect(session().userUin).toBe(other);
});

test('who thinks better of the other account has to log in anew', async () => {
  person.choice = undefined;
  await logInThere();
  await until(isAskedToLogIn);
  expect(session().userUin).toBe(0);
});
