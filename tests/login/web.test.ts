import { expect, test } from 'vitest';
import { LogicUnitManager } from '@/core/behavior/LogicUnitManager';
import { DataModelManager } from '@/core/model/DataModelManager';
import { NetworkManager } from '@/hall/NetworkManager';
import { QvByteArrayToHexStr } from '@/records/codec';
import { textOf } from '@/text';
import { logIn, useLogin } from '../../server/accounts/logins';
import { startGame, touch, until, wait } from '../harness';
import {
  alertText,
  enterInstantGames,
  errorsAround,
  type Faults,
  good,
  type Outcome,
  person,
  servers,
  tryLogin,
} from './hosts';

const host = await enterInstantGames();
await startGame();
await wait(1); // the game has asked by itself whether he may log in
const session = () => DataModelManager.getModel('GameInfoModel');

const { mayLogin } = good;
const lobby = { scene: 'LoginFb', ended: [0], asked: { mayLogin: 1, login: 1 } };
const stays = { scene: 'FbLaunch', ended: [] };

test('script errors reach the operator from the first moment, and name the player once he is known', async () => {
  session().isLocalFinishAge = true;
  LogicUnitManager.getBehavior('LoginBehavior').isLogin = false;
  const owners = await errorsAround(() => tryLogin('FbLaunch', good, async () => {}));
  expect(owners).toEqual(['0', String(session().userUin)]);
});

test.each<[string, Faults, Partial<Outcome>]>([
  ['all is well', good, { ...lobby, waited: 0 }],
  ['the addresses come late', { ...good, addressesAfter: 4.5 }, { ...lobby, waited: 5 }],
  ['the addresses never come', { mayLogin }, { ...lobby, waited: 5 }],
  [
    'his country is refused',
    { ...good, mayLogin: { result: 0, canlogin: 0 } },
    { ...stays, alert: textOf('AlertText.Login_NO_IP') },
  ],
  [
    'nobody knows whether he may',
    { ...good, mayLogin: 500 },
    { ...stays, asked: { mayLogin: 4, login: 0 }, alert: textOf('label_text.CheckCanLogin_Fail') },
  ],
  [
    'the login fails',
    { ...good, loginStatus: 502 },
    { ...stays, asked: { mayLogin: 1, login: 4 }, alert: textOf('label_text.Mirvo_Login_Game_Fail') },
  ],
])('a player of the Instant Games host, when %s', async (_case, faults, outcome) => {
  session().isLocalFinishAge = true;
  LogicUnitManager.getBehavior('LoginBehavior').isLogin = false;
  host.calls.length = 0;
  expect(await tryLogin('FbLaunch', faults, async () => {})).toMatchObject(outcome);
  const steps = host.calls.map(({ args }) => args[1]);
  expect(steps.slice(0, 4)).toEqual([3, 4, 5, 6]);
  if (outcome.ended?.length) {
    expect(steps).toEqual([3, 4, 5, 6, 7, 8, 9, 11, 10, 12]);
    expect(session().userNickName).toBe('Player');
  }
});

test('who has logged in elsewhere comes back by a touch of his own, where the host keeps the page open', async () => {
  await tryLogin('FbLaunch', good, async () => {});
  const { userUin } = session();
  const elsewhere = QvByteArrayToHexStr(logIn(servers.servers, Number(userUin)).ticket);
  const isElsewhere = () => servers.servers.accounts.get(Number(userUin))?.ticket === elsewhere;
  useLogin(servers.servers, Number(userUin), elsewhere);
  await until(alertText);
  await wait(0.5);
  await touch('Alert/_SingleBtn');
  await wait(60);
  expect([person.closed, isElsewhere()]).toEqual([1, true]);
  expect(NetworkManager.onlineNetworkCheck()).toBe(false);
  await until(() => session().isLoggedIn);
  expect([isElsewhere(), session().userUin, session().userNickName]).toEqual([false, userUin, 'Player']);
});
