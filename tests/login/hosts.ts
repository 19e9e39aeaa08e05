import { clock } from '@/base/clock';
import { memoryStore, setStorage } from '@/base/storage';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { SceneManager } from '@/core/scene/SceneManager';
import { UIManager } from '@/core/ui/UIManager';
import { Label, world } from '@/engine';
import { AndroidStandIn } from '@/hosts/standin/AndroidStandIn';
import type { HostWorld } from '@/hosts/standin/HostWorld';
import { InstantStandIn } from '@/hosts/standin/InstantStandIn';
import '@/login/LoginBehavior';
import { urlConfig } from '@/mirvo/head/urlConfig';
import { grelm } from '@/mirvo/report/GRELM_REPORT';
import { GameServers } from '../gameServers';
import { openScene, time, touch, until, wait } from '../harness';

export const servers = new GameServers();

/** What the player at the device answers, and after how many seconds; he agrees to everything at once unless told. */
export const person = { choice: 0 as number | undefined, thinksFor: 0, closed: 0 };

/** What the host keeps on the device. */
export const hostStore = memoryStore();

const around: HostWorld = {
  device: 'phone',
  player: '1',
  launch: '',
  store: hostStore,
  dialogs: {
    choose: async () => {
      const { thinksFor } = person;
      if (thinksFor) await new Promise<void>((done) => void clock.setTimeout(done, thinksFor * 1000));
      return person.choice;
    },
    watch: async () => person.choice !== undefined,
    openPage: async () => {},
    note: () => {},
    banner: () => {},
    close: () => {
      person.closed++;
    },
  },
  isOnline: () => servers.isOnline,
  ask: async (method, url, body) => {
    if (!servers.isOnline) throw new Error('no network');
    const ask = () => servers.ask({ method, url, body: body && JSON.stringify(body) });
    const answer = servers.intercept(url, ask) ?? ask();
    if (answer === 'never') return new Promise(() => {});
    const { status, text = '' } = answer;
    if (status !== 200) throw new Error(`${url}: ${status}`);
    return JSON.parse(text);
  },
};

/** The player takes another device, on which nobody has played yet. */
export function takeNewDevice(device: string): void {
  Object.assign(around, { device, launch: '', store: memoryStore() });
  setStorage(memoryStore());
}

/** The Android application holds the game. */
export function enterApp(): AndroidStandIn {
  const host = new AndroidStandIn(around);
  Reflect.set(globalThis, 'mirvo-boot-nativeBridge', host);
  return host;
}

/** The Instant Games host holds it. */
export async function enterInstantGames(): Promise<InstantStandIn> {
  const host = new InstantStandIn(around);
  await host.start();
  Object.assign(globalThis, { 'mirvo-boot-config-isInFacebook': true, FBInstant: host.sdk });
  return host;
}

export interface Faults {
  /** Seconds until the published addresses can be had; for ever when absent. */
  addressesAfter?: number;
  /** What the question whether the player may log in is answered with; a number is a status. */
  mayLogin?: object | number;
  /** The status of the login service's answer, where it is none of the servers'. */
  loginStatus?: number;
}

const paths = {
  addresses: '/unity/cgi/TarvoUrlCfg.json',
  mayLogin: '/cgi-bin/CommonMobileCGI/Tarvo_Check_Can_Login',
  login: '/cgi-bin/CommonMobileCGI/Tarvo_Brimo_SafeLogin',
};
export const good: Faults = { addressesAfter: 0, mayLogin: { result: 0, canlogin: 1, countryid: 356 } };

export interface Outcome {
  /** Seconds until it was asked whether the player may log in. */
  waited: number;
  /** How often that was asked, and how often he logged in. */
  asked: { mayLogin: number; login: number };
  /** The scene, and the question or notice that stands over it. */
  scene: string;
  alert?: string;
  /** Results of the event that ends a login. */
  ended: number[];
}

/** Chooses to play as a guest of the application. */
export async function asGuest(): Promise<void> {
  await until(() => world.root.findDeep('_LoginPanel')?.active);
  await touch('Canvas/_BtnMore');
  await until(() => world.root.findDeep('SelectLoginMethod'));
  await touch('MoreLoginPanel/_BtnMoreGuestLogin');
  await touch('MoreLoginPanel/_BtnMoreGuest');
}

/** Opens the first scene of a host, goes through its login, and tells what the player sees at the end. */
export async function tryLogin(first: string, faults: Faults, choose: () => Promise<void>): Promise<Outcome> {
  const { addressesAfter, mayLogin, loginStatus } = faults;
  const ended: number[] = [];
  const listener = {};
  MessageCenter.addListen(listener, ({ ret }) => ended.push(ret), MessageIDS.MsgID_MirvoLoginInfo);
  servers.requests.length = 0;
  Object.assign(urlConfig, { cgiconfigdata: undefined, isComing: false });
  servers.intercept = (path) => {
    if (path === paths.addresses && addressesAfter === undefined) return { status: 500 };
    if (path === paths.mayLogin)
      return typeof mayLogin === 'number'
        ? { status: mayLogin }
        : { status: 200, text: JSON.stringify(mayLogin) };
    return path === paths.login && loginStatus ? { status: loginStatus } : undefined;
  };
  servers.delayOf = (path) => (path === paths.addresses ? 1000 * (addressesAfter ?? 0) : 10);
  await openScene(first);
  await choose();
  const since = time.now();
  await until(() => servers.requests.includes(paths.mayLogin));
  const waited = Math.round((time.now() - since) / 1000);
  const lobby = SceneManager.getSelectScene();
  const hasEnded = () => world.sceneName === lobby || alertText() !== undefined || isAskedAgain();
  await until(hasEnded, 60);
  await wait(1);
  MessageCenter.delListen(listener);
  const count = (wanted: string) => servers.requests.filter((path) => path === wanted).length;
  const asked = { mayLogin: count(paths.mayLogin), login: count(paths.login) };
  return { waited, asked, scene: world.sceneName, alert: alertText(), ended };
}

/** Has a script error happen before a login, and one after it. Gives whose they are, as the operator hears of them. */
export async function errorsAround(login: () => Promise<unknown>): Promise<(string | undefined)[]> {
  grelm.push('no ground');
  await wait(2);
  await login();
  grelm.push('no table');
  await wait(2);
  const told = (text: string) => servers.lines.find((line) => line.includes(text));
  return ['no ground', 'no table'].map((text) => /^script error of player (\d+)/.exec(told(text) ?? '')?.[1]);
}

const isAskedAgain = () => world.root.findDeep('_LoginPanel')?.active === true;

export function alertText(): string | undefined {
  const alert = UIManager.getInstance().GetWindow(windowID.WindowID_Alert);
  return alert?.node.findDeep('_MessageLab')?.getComponent(Label)?.text;
}
