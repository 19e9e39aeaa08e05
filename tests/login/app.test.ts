import { beforeEach, expect, test, vi } from 'vitest';
import { GameTypes, LoginType } from '@/core/const/PublicEnum';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { SceneManager } from '@/core/scene/SceneManager';
import { UIManager } from '@/core/ui/UIManager';
import { clock, Label, resources, storage, world } from '@/engine';
import { NetworkManager } from '@/hall/NetworkManager';
import { OvraManager } from '@/hosts/android/OvraManager';
import { logOut } from '@/lobby/settings/account';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { grelm } from '@/mirvo/report/GRELM_REPORT';
import { CVarnokHello } from '@/protocol/platform/appStatus';
import { textOf } from '@/text';
import { find, openScene, startGame, touch, until, wait } from '../harness';
import { openMatch, roll } from '../match/play';
import { TestPlayer } from '../server/TestPlayer';
import {
  alertText,
  enterApp,
  errorsAround,
  type Faults,
  good,
  type Outcome,
  servers,
  tryLogin,
} from './hosts';

const host = enterApp();
await startGame();
const session = () => DataModelManager.getModel('GameInfoModel');

beforeEach(() => {
  for (const key of storage.keys()) storage.removeItem(key);
  DataModelManager.getModel('GameInfoModel').clearUserInfo();
});

async function asGuest(): Promise<void> {
  await until(() => world.root.findDeep('_LoginPanel')?.active);
  await touch('Canvas/_BtnMore');
  await until(() => world.root.findDeep('SelectLoginMethod'));
  await touch('MoreLoginPanel/_BtnMoreGuestLogin');
  await touch('MoreLoginPanel/_BtnMoreGuest');
}

const { mayLogin } = good;
/** The servers answer, and let everybody in. */
const welcome = (path: string) =>
  path.endsWith('Can_Login') ? { status: 200, text: JSON.stringify(mayLogin) } : undefined;
const lobby = { scene: 'SelectGame', ended: [0], asked: { mayLogin: 1, login: 1 } };
const again = { scene: 'LoginApp', ended: [], alert: undefined };

test('script errors reach the operator from the first moment, and name the player once he is known', async () => {
  const owners = await errorsAround(() => tryLogin('LoginApp', good, asGuest));
  expect(owners).toEqual(['0', String(session().userUin)]);
});

test.each<[string, Faults, Partial<Outcome>]>([
  ['all is well', good, { ...lobby, waited: 0 }],
  ['the addresses come late', { ...good, addressesAfter: 4.5 }, { ...lobby, waited: 5 }],
  ['the addresses never come', { mayLogin }, { ...lobby, waited: 5 }],
  [
    'his country is refused',
    { ...good, mayLogin: { result: 0, canlogin: 0 } },
    { scene: 'LoginApp', ended: [], alert: textOf('AlertText.Login_NO_IP') },
  ],
  ['nobody knows whether he may', { ...good, mayLogin: 500 }, { ...again, asked: { mayLogin: 4, login: 0 } }],
  ['the login fails', { ...good, loginStatus: 502 }, { ...again, asked: { mayLogin: 1, login: 4 } }],
])('a new guest, when %s', async (_case, faults, outcome) => {
  expect(await tryLogin('LoginApp', faults, asGuest)).toMatchObject(outcome);
});

test('a question that the link has dropped holds nobody up', async () => {
  vi.spyOn(MirvoFacade.getHallManager(), 'ReqGetGlobalInfoMsgPara').mockReturnValueOnce(undefined);
  expect(await tryLogin('LoginApp', good, asGuest)).toMatchObject(lobby);
});

test('a known player is in the lobby without a touch, and plays on when nobody answers', async () => {
  await tryLogin('LoginApp', good, asGuest);
  const { userUin } = session();
  host.calls.length = 0;
  const nothing = async () => {};
  expect(await tryLogin('LoginApp', good, nothing)).toMatchObject(lobby);
  expect(session().userUin).toBe(userUin);
  expect(host.calls).toContainEqual({ method: 'QuickLogin', args: ['Guest'] });

  expect(await tryLogin('LoginApp', { ...good, loginStatus: 502 }, nothing)).toMatchObject({
    scene: 'SelectGame',
    ended: [],
  });
  expect(session().userLoginType).toBe(LoginType.OfflineLogin);

  // The servers are back: the first thing that needs them logs him in, and the second one works.
  servers.intercept = welcome;
  expect(NetworkManager.onlineNetworkCheck()).toBe(false);
  expect(NetworkManager.onlineNetworkCheck()).toBe(false);
  await until(() => session().loginRes === 0 && !UIManager.getInstance().isShowLoaing());
  expect(NetworkManager.onlineNetworkCheck()).toBe(true);
  expect([session().userUin, session().userLoginType]).toEqual([userUin, LoginType.GuestLogin]);
});

test('a guest whom the servers have forgotten while he played offline bears his new number', async () => {
  await tryLogin('LoginApp', good, asGuest);
  const former = Number(session().userUin);
  await tryLogin('LoginApp', { ...good, loginStatus: 502 }, async () => {});
  servers.servers.accounts.remove(former);
  servers.intercept = welcome;
  NetworkManager.onlineNetworkCheck();
  await until(() => session().userUin !== former);
  expect(session().userNickName).toBe(`Guest${session().userUin}`);
});

test('an application that never answers keeps nobody waiting for ever', async () => {
  await tryLogin('LoginApp', good, asGuest);
  const { userUin } = session();
  const silent = (path: string) => (path === '/host/login' ? 'never' : undefined);
  servers.intercept = silent;
  await openScene('LoginApp');
  const { loadSceneResource } = SceneManager;
  const open = vi.spyOn(SceneManager, 'loadSceneResource').mockImplementationOnce((...lobby) => {
    loadSceneResource(...lobby);
    OvraManager.getInstance().OnOvraLogin(1, [1, 'late', 'token']);
  });
  await until(() => world.sceneName === 'SelectGame');
  await wait(1);
  expect(open).toHaveBeenCalledTimes(1);
  expect(session().userLoginType).toBe(LoginType.OfflineLogin);

  // Nor does it keep him from being logged in later.
  expect(NetworkManager.onlineNetworkCheck()).toBe(false);
  await wait(31);
  servers.intercept = () => undefined;
  expect(NetworkManager.onlineNetworkCheck()).toBe(false);
  await until(() => session().loginRes === 0);
  await wait(1);
  expect(session().userUin).toBe(userUin);

  // Who has chosen an account himself goes back to the choice.
  session().clearUserInfo();
  for (const key of storage.keys()) storage.removeItem(key);
  servers.intercept = silent;
  await openScene('LoginApp');
  await asGuest();
  await touch('_MaskLogin/_BtnBack');
  expect(find('_LoginPanel').active).toBe(true);
});

/** What networks do that keep links out: the other end is never there, hangs up at once, or hears nothing. */
test.each(['opens', 'stays open', 'is answered'])(
  'where no link %s, a known player soon plays without the servers, and reads why',
  async (missing) => {
    await tryLogin('LoginApp', good, asGuest);
    const failure = textOf('Tips.Tips_Longin_Fail');
    const tips = vi.spyOn(UIManager.getInstance(), 'showTips');
    const countFailures = () => tips.mock.calls.filter(([{ hintText }]) => hintText === failure).length;
    servers.isReachable = () => missing !== 'opens';
    const connect = vi.spyOn(servers.servers, 'connect').mockImplementation((_path, link) => {
      if (missing === 'stays open') link.close(1001);
      return { receive() {}, closed() {} };
    });
    for (const socket of servers.sockets) socket.lose();
    await openScene('LoginApp');
    await until(() => world.sceneName === 'SelectGame', 16);
    await wait(1);
    expect([countFailures(), session().isOffline]).toEqual([1, true]);

    // Whoever asks for the servers then is not held up for longer.
    expect(NetworkManager.onlineNetworkCheck()).toBe(false);
    await until(() => countFailures() === 2, 17);
    expect(UIManager.getInstance().isShowLoaing()).toBe(false);

    connect.mockRestore();
    servers.isReachable = () => true;
    NetworkManager.onlineNetworkCheck();
    await until(() => session().isOnline, 20);
    tips.mockRestore();
    await wait(5);
  },
);

test('a slow login ends behind a match against the computer, and what the lobby tells waits for its end', async () => {
  await tryLogin('LoginApp', good, asGuest);
  const { userUin } = session();
  servers.isReachable = () => false;
  for (const socket of servers.sockets) socket.lose();
  grelm.init({ getuin: () => 0 }); // as in a new page
  await openScene('LoginApp');
  await until(() => world.sceneName === 'SelectGame', 16);
  await openMatch({ gameType: GameTypes.GT_Computer, playerNum: 2 });
  const told = vi.fn();
  MessageCenter.addListen(told, told, MessageIDS.MsgID_LoginEnd);
  servers.isReachable = () => true;
  await until(() => session().isOnline, 10);
  expect([session().userUin, world.sceneName, told.mock.calls]).toEqual([userUin, 'MainGamePlay', []]);
  grelm.push('no dice');
  await wait(2);
  expect(servers.lines.find((line) => line.includes('no dice'))).toContain(
    `script error of player ${userUin}:`,
  );
  SceneManager.returnSelectScene();
  await until(() => told.mock.calls.length > 0);
  MessageCenter.delListen(told);
  await wait(5);
});

test('who logs in on another device while a slow login goes on here can log in anew with his next touch', async () => {
  await tryLogin('LoginApp', good, asGuest);
  const core = MirvoFacade.getCore();
  servers.isReachable = () => false;
  for (const socket of servers.sockets) socket.lose();
  await openScene('LoginApp');
  await until(() => world.sceneName === 'SelectGame', 16);
  servers.isReachable = () => true;
  servers.lineDelay = 3000;
  await until(() => core.isHallFerrinOpened());
  const elsewhere = new TestPlayer(servers.servers, core.playerInfo.openid).connect('/hall');
  elsewhere.send(CVarnokHello.MsgID, new CVarnokHello());
  await until(alertText);
  servers.lineDelay = 10;
  await touch('Alert/_SingleBtn');
  await until(() => world.root.findDeep('_LoginPanel')?.active);
  await touch('Canvas/OfflinePlayBtn');
  await until(() => world.sceneName === 'SelectGame');
  expect(NetworkManager.onlineNetworkCheck()).toBe(false);
  await until(() => session().isOnline, 5);
  await wait(5);
});

/** Leads a known player into the lobby, which takes 2 s to open; the last answer to whether he may log in comes meanwhile. */
async function answerWhileLobbyOpens(last: object): Promise<void> {
  await tryLogin('LoginApp', good, asGuest);
  for (const socket of servers.sockets) socket.lose();
  let asked = 0;
  servers.intercept = (path) => {
    if (!path.endsWith('Can_Login')) return undefined;
    return ++asked < 4 ? { status: 500 } : last;
  };
  servers.delayOf = (path) => (path.endsWith('Can_Login') ? 3500 : 10);
  const load = resources.load.bind(resources);
  const slowly = vi.spyOn(resources, 'load').mockImplementation((path: string, ...rest: unknown[]) => {
    const open = () => Reflect.apply(load, resources, [path, ...rest]);
    clock.setTimeout(open, path.endsWith('SelectGame') ? 2000 : 0);
  });
  await openScene('LoginApp');
  await until(() => world.sceneName === 'SelectGame');
  slowly.mockRestore();
  servers.delayOf = () => 10;
}

test('who is led into the lobby while his login fails can log in anew with his next touch', async () => {
  await answerWhileLobbyOpens({ status: 500 });
  servers.intercept = welcome;
  expect(NetworkManager.onlineNetworkCheck()).toBe(false);
  await until(() => session().isOnline, 5);
  await wait(5);
});

test('who is led into the lobby while his login succeeds is logged in there', async () => {
  const tips = vi.spyOn(UIManager.getInstance(), 'showTips');
  await answerWhileLobbyOpens({ status: 200, text: JSON.stringify(good.mayLogin) });
  await wait(1);
  expect([session().isOnline, tips.mock.calls]).toEqual([true, []]);
  tips.mockRestore();
  servers.intercept = welcome;
});

test('who is led into the lobby while his login is refused reads why there', async () => {
  await answerWhileLobbyOpens({ status: 200, text: JSON.stringify({ result: 0, canlogin: 0 }) });
  await until(alertText, 5);
  expect(alertText()).toBe(textOf('AlertText.Login_NO_IP'));
});

test('who may not log in reads so after his match against the computer, which a slow login has let him begin', async () => {
  await tryLogin('LoginApp', good, asGuest);
  for (const socket of servers.sockets) socket.lose();
  let asked = 0;
  servers.intercept = (path) => {
    if (!path.endsWith('Can_Login')) return undefined;
    return ++asked < 4 ? { status: 500 } : { status: 200, text: JSON.stringify({ result: 0, canlogin: 0 }) };
  };
  servers.delayOf = (path) => (path.endsWith('Can_Login') ? 4800 : 10);
  await openScene('LoginApp');
  await until(() => world.sceneName === 'SelectGame', 16);
  await openMatch({ gameType: GameTypes.GT_Computer, playerNum: 2 });
  await until(() => asked === 4);
  await wait(10);
  expect([world.sceneName, alertText()]).toEqual(['MainGamePlay', undefined]);
  SceneManager.returnSelectScene();
  await until(alertText);
  expect([world.sceneName, alertText()]).toEqual(['SelectGame', textOf('AlertText.Login_NO_IP')]);
});

test('who reads why he may not play is not led past it', async () => {
  await tryLogin('LoginApp', good, asGuest);
  const refused = { ...good, mayLogin: { result: 0, canlogin: 0 } };
  await tryLogin('LoginApp', refused, async () => {});
  await wait(20);
  expect([world.sceneName, alertText()]).toEqual(['LoginApp', textOf('AlertText.Login_NO_IP')]);
});

test('who logs out is at the login, also when the application does not answer', async () => {
  await tryLogin('LoginApp', good, asGuest);
  const answer = vi.spyOn(OvraManager.getInstance(), 'OnOvraLogout').mockReturnValue();
  logOut();
  await until(() => world.sceneName === 'LoginApp', 10);
  answer.mockRestore();
  // Its late answer ends no other login.
  const again = tryLogin('LoginApp', good, asGuest);
  await wait(1);
  OvraManager.getInstance().OnOvraLogout(1);
  expect(await again).toMatchObject({ scene: 'SelectGame' });
  // But it may log him out by itself.
  OvraManager.getInstance().OnOvraLogout(1);
  await until(() => world.sceneName === 'LoginApp', 10);
});

test('a banned player is told until when, and led back to the login', async () => {
  await tryLogin('LoginApp', good, asGuest);
  servers.servers.settings.bans.game[Number(session().userUin)] = 2_000_000_000;
  const { alert } = await tryLogin('LoginApp', good, async () => {});
  expect(alert).toMatch(/banned until 2033-05-1/);
  servers.servers.settings.bans.game = {};
  await touch('Alert/_SingleBtn');
  await until(() => world.sceneName === 'SelectGame');
});

/** How many links to the hall were ever asked for. Reports go by others. */
const hallLinks = () => servers.sockets.filter(({ address }) => address.endsWith('/hall')).length;

test('who logs in on another device is told here, and comes back only when he wants', async () => {
  await tryLogin('LoginApp', good, asGuest);
  const core = MirvoFacade.getCore();
  const { uin, openid } = core.playerInfo;
  const elsewhere = new TestPlayer(servers.servers, openid).connect('/hall');
  elsewhere.send(CVarnokHello.MsgID, new CVarnokHello());
  await until(alertText);
  const links = hallLinks();
  SceneManager.loadSceneResource('SelectGame');
  await wait(60);
  expect(alertText()).toBe(textOf('AlertText.Common_Notify_Client_Logout'));
  expect([hallLinks() - links, elsewhere.closeCode]).toEqual([0, undefined]);
  await touch('Alert/_SingleBtn');
  await wait(60);
  expect([find('_LoginPanel').active, elsewhere.closeCode]).toEqual([true, undefined]);
  await asGuest();
  await until(() => elsewhere.closeCode !== undefined);
  expect([core.isHallFerrinOpened(), core.playerInfo.uin]).toEqual([true, uin]);
  await wait(5); // until he is in the lobby again
});

test('a match on this device goes on when its player logs in on another one, and he is told after it', async () => {
  await tryLogin('LoginApp', good, asGuest);
  await openMatch({ playerNum: 2 });
  const elsewhere = new TestPlayer(servers.servers, MirvoFacade.getCore().playerInfo.openid).connect('/hall');
  elsewhere.send(CVarnokHello.MsgID, new CVarnokHello());
  await wait(2);
  for (let turn = 0; turn < 4; turn++) await roll(turn % 2 ? 2 : 0, 1);
  expect([alertText(), world.sceneName]).toEqual([undefined, 'MainGamePlay']);
  DataModelManager.getModel('PlayerInfoModel').ExitGame();
  await until(alertText);
  expect([alertText(), world.sceneName]).toEqual([
    textOf('AlertText.Common_Notify_Client_Logout'),
    'SelectGame',
  ]);
  await wait(0.5);
  await touch('Alert/_SingleBtn');
  await until(() => world.root.findDeep('_LoginPanel')?.active);
  expect(elsewhere.closeCode).toBeUndefined();
});

test('who has logged in elsewhere while this device had no line is told so, and may play offline first', async () => {
  await tryLogin('LoginApp', good, asGuest);
  const core = MirvoFacade.getCore();
  servers.disconnect();
  const elsewhere = new TestPlayer(servers.servers, core.playerInfo.openid).connect('/hall');
  elsewhere.send(CVarnokHello.MsgID, new CVarnokHello());
  await wait(5);
  servers.isOnline = true;
  await until(alertText);
  expect(alertText()).toBe(textOf('AlertText.Common_Notify_Client_Logout'));
  const links = hallLinks();
  await wait(60);
  expect(hallLinks()).toBe(links);
  await touch('Alert/_SingleBtn');
  await until(() => world.root.findDeep('_LoginPanel')?.active);
  await touch('Canvas/OfflinePlayBtn');
  await until(() => world.sceneName === 'SelectGame');
  await wait(60);
  expect([core.isHallFerrinOpened(), elsewhere.closeCode]).toEqual([false, undefined]);
  expect(NetworkManager.onlineNetworkCheck()).toBe(false);
  await until(() => core.isHallFerrinOpened());
  await wait(5); // until he is in the lobby again
});

test('a new player without a network may go offline, and is asked again the next time', async () => {
  servers.disconnect();
  await wait(5);
  await openScene('LoginApp');
  await until(() => alertText());
  expect(alertText()).toBe(textOf('AlertText.Common_Netword_Fail_Offline'));
  await touch('Alert/_CancelBtn');
  expect(find('_LoginPanel').active).toBe(true);
  await touch('Canvas/OfflinePlayBtn');
  await until(() => alertText());
  await touch('Alert/_ConfirmBtn');
  await until(() => world.sceneName === 'SelectGame');
  servers.isOnline = true;
  await wait(5);
  await openScene('LoginApp');
  await until(() => find('_LoginPanel').active);
});

test('who goes back in the last moment of his login and plays offline is asked to log in again', async () => {
  vi.spyOn(MirvoFacade.getHallManager(), 'ReqGetGlobalInfoMsgPara').mockReturnValueOnce(undefined);
  servers.intercept = () => undefined;
  await openScene('LoginApp');
  await asGuest();
  await until(() => MirvoFacade.getCore().isHallFerrinOpened());
  await touch('_MaskLogin/_BtnBack');
  await touch('Canvas/OfflinePlayBtn');
  await until(() => world.sceneName === 'SelectGame');
  expect(NetworkManager.onlineNetworkCheck()).toBe(false);
  await until(alertText);
  expect(alertText()).toBe(textOf('AlertText.Common_Netword_Fail_Reconnect'));
  await touch('Alert/_CancelBtn');
});

test('a login that ends while its scene opens anew leads into the lobby all the same', async () => {
  const ask = vi.spyOn(MirvoFacade.getHallManager(), 'ReqGetGlobalInfoMsgPara');
  ask.mockReturnValueOnce(undefined);
  servers.intercept = () => undefined;
  await openScene('LoginApp');
  await asGuest();
  await until(() => ask.mock.calls.length > 0);
  await wait(1);
  SceneManager.loadSceneResource('LoginApp');
  ask.mock.calls[0]?.[0](1);
  await until(() => world.sceneName === 'SelectGame');
  await wait(1);
  expect(session().loginRes).toBe(0);
});

test('nobody is logged in without his consent', async () => {
  await openScene('LoginApp');
  await until(() => find('_LoginPanel').active);
  await touch('Canvas/_PrivacyPolicyToggle');
  const calls = host.calls.length;
  await touch('Canvas/_BtnFixedLogin');
  expect(host.calls.slice(calls).some(({ method }) => method.startsWith('Prepare'))).toBe(false);
  expect(find('Tips').getComponentInChildren(Label)?.text).toBe(textOf('PrivacyPolicy.SelectNone'));
});
