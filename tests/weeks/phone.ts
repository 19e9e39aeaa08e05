// A phone with the game on it, and servers of its own. Its modules are loaded once for each phone.

import { setClock } from '@/base/clock';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { SceneManager } from '@/core/scene/SceneManager';
import { storage, world } from '@/engine';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import '@/models';
import { startGame, until, wait } from '../harness';
import { asGuest, enterApp, hostStore, servers } from '../login/hosts';
import { RestingClock } from '../RestingClock';
import { time } from '../time';

export { look } from './look';
export { servers, wait };
export const clock = new RestingClock(time);
setClock(clock);
export const host = enterApp();

/** Few pictures a second are enough: nobody looks at what moves. */
const FRAME = 0.1;

/** All that the phone and its servers keep. */
export function kept() {
  return {
    players: servers.store.keys('').map((key) => [key, servers.store.get(key)] as const),
    phone: storage.keys().map((key) => [key, storage.getItem(key) ?? ''] as const),
    host: hostStore.keys().map((key) => [key, hostStore.getItem(key) ?? ''] as const),
  };
}

export function take({ players, phone, host }: ReturnType<typeof kept>): void {
  for (const [key, value] of players) servers.store.put(key, value);
  for (const [key, value] of phone) storage.setItem(key, value);
  for (const [key, value] of host) hostStore.setItem(key, value);
}

/** What operators have changed: tables by name, and what is done to them. */
export type Release = [name: string, change: (table: never) => unknown];

/** The servers start anew, with these changes. */
export function restart(releases: readonly Release[]): void {
  servers.restart();
  for (const release of releases) change(release);
}

export function change([name, work]: Release): void {
  const table = servers.servers.tables.read<never>(name);
  servers.servers.tables.change(name, work(table) ?? table);
}

/** From the start to the lobby; who is known needs no touch. */
export async function start(): Promise<void> {
  await startGame();
  const isInLobby = () => world.sceneName === SceneManager.getSelectScene() && !world.changing;
  await until(() => isInLobby() || world.root.findDeep('_LoginPanel')?.active);
  if (!isInLobby()) await asGuest();
  await until(isInLobby);
  await wait(5, FRAME);
}

/** He has played for long, and what he can have daily he has had; his game knows it. */
export function useUpTheDay(): void {
  const { accounts, calendar } = servers.servers;
  accounts.change([MirvoFacade.getCore().playerInfo.uin], (account) => {
    for (const kind of account.statistics.kinds) kind.won = 30;
    account.coins = 60_000;
    account.experience = 50;
    account.day = calendar.today;
    account.today = {
      wheel: 4,
      'gem ads': 5,
      presents: 20,
      'presents taken': 20,
      relief: 4,
      'ad/dice_30': 5,
    };
  });
  MessageCenter.sendMessage(MessageIDS.MsgID_AskAnew);
}
