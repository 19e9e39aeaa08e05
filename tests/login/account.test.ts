import { beforeEach, expect, test } from 'vitest';
import { LoginType } from '@/core/const/PublicEnum';
import { windowID } from '@/core/const/windowID';
import { DataModelManager } from '@/core/model/DataModelManager';
import { UIManager } from '@/core/ui/UIManager';
import { RichTextCallBack } from '@/core/widgets/RichTextCallBack';
import { world } from '@/engine';
import { OvraManager } from '@/hosts/android/OvraManager';
import { changeAccount } from '@/lobby/settings/account';
import { askDeletion } from '@/lobby/settings/personalData';
import { ReconnectManager } from '@/login/ReconnectManager';
import { Goods } from '@/protocol/goods';
import { textOf } from '@/text';
import { find, startGame, touch, until, wait } from '../harness';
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
  // Strangers read his first name only.
  expect(session().userNickName).toBe('Anna');
  await logInThere();
  expect([session().loginRes, session().userUin, session().userNickName]).toEqual([0, guest, 'Anna']);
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

test('a guest reads that he stays behind before he logs in as somebody else, and keeps what he has until then', async () => {
  const profile = DataModelManager.getModel('PersonalInfoModel');
  await until(() => profile.Gem > 0);
  person.choice = undefined;
  changeAccount();
  await until(alertText);
  expect(profile.Gem).toBeGreaterThan(0);
  await wait(0.5);
  await touch('Alert/_SingleBtn');
  await until(() => !alertText());

  person.choice = OTHERS;
  const guest = session().userUin;
  UIManager.getInstance().ShowWindow(windowID.WindowID_FacebookConnectPanel);
  await until(() => world.root.findDeep('FacebookConnectPanel')?.activeInTree);
  find('FacebookConnectPanel/_Content3').getComponent(RichTextCallBack)?.handler();
  await until(alertText);
  expect([alertText(), session().userUin]).toEqual([expect.stringContaining('“Play as Guest”'), guest]);
  await touch('Alert/_ConfirmBtn');
  await until(() => session().userUin && session().userUin !== guest && !accounts.isReconnecting);
  expect([session().userLoginType, session().userNickName]).toEqual([
    LoginType.FBLogin,
    expect.not.stringMatching(/Guest/),
  ]);
});

test('who thinks better of the other account has to log in anew', async () => {
  person.choice = undefined;
  await logInThere();
  await until(isAskedToLogIn);
  expect(session().userUin).toBe(0);
});

test('who has his account deleted takes that back by his next login, not by a game that stays open', async () => {
  const { store } = servers.servers;
  const uin = session().userUin;
  const isLeaving = () => store.has(`leaving/${uin}`);
  const { closed } = person;
  askDeletion();
  await until(() => UIManager.getInstance().GetWindow(windowID.WindowID_AlertDMAPanel));
  await touch('_BtnNo1');
  await until(() => person.closed > closed);
  await wait(120);
  expect(isLeaving()).toBe(true);
  session().clearUserInfo();
  await tryLogin('LoginApp', good, asGuest);
  expect([session().userUin, isLeaving()]).toEqual([uin, false]);
});

test('who wants his account deleted, and is not heard, does not take it for done', async () => {
  servers.lineDelay = 100;
  askDeletion();
  await until(() => UIManager.getInstance().GetWindow(windowID.WindowID_AlertDMAPanel));
  await touch('_BtnNo1');
  servers.disconnect();
  await until(alertText);
  expect(alertText()).toBe(textOf('AlertText.Common_Netword_Fail'));
  Object.assign(servers, { isOnline: true, lineDelay: 10 });
});
