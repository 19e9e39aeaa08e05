import { beforeAll, expect, test, vi } from 'vitest';
import { GameTypes } from '@/core/const/PublicEnum';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { UIManager } from '@/core/ui/UIManager';
import { Label, resources } from '@/engine';
import { nodeAssets } from '@/engine/node/assets';
import { AbTestModel } from '@/login/AbTestModel';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import type { GameServers } from '../gameServers';
import { find, touch, until, visible, wait } from '../harness';
import { game } from '../match/play';
import { TablePlayer } from '../server/TablePlayer';
import { coinsOf, isInLobby, playOn, sitDown, startOnline } from './play';

let servers: GameServers;

beforeAll(async () => {
  servers = await startOnline();
}, 60_000);

const offer = () => UIManager.getInstance().GetWindow(windowID.WindowID_AlertForABtest);

/** Touches the arrow that leaves the match, and reads what it costs. */
async function askToLeave(): Promise<void> {
  await touch(find('_BtnClose'));
  await until(() => UIManager.getInstance().GetWindow(windowID.WindowID_Alert));
  await wait(0.5);
  expect([find('Alert/_MessageLab').getComponent(Label)?.text, offer()]).toEqual([
    'You will lose if you leave the game. Leave anyway?',
    null,
  ]);
  await touch('Alert/_ConfirmBtn');
  await until(() => offer()?.node.active);
}

test('a newcomer who wants to leave a classic match may change to power mode, or go', async () => {
  const had = coinsOf(servers);
  await sitDown(servers, 1452, 1);
  MessageCenter.sendMessage(MessageIDS.MsgID_Trust, { trustState: 1 });
  await askToLeave();
  expect(find('AlertForABtest/EntryCoins').getComponent(Label)?.text).toBe('2,000');
  // The pictures of the items come when they are asked for once more.
  const shipped = nodeAssets();
  const asked: string[] = [];
  resources.open({
    ...shipped,
    loadModule: async (path) => {
      if (path === 'prefabs/PropsItemInfo' && asked.push(path) === 1) throw new Error('the line is dead');
      return shipped.loadModule(path);
    },
  });
  await touch(find('AlertForABtest/_TryBtn'));
  // The match that he leaves goes on until the server knows, and its last move waits behind a roll.
  const heard = vi.spyOn(MirvoFacade.getLogger(), 'info');
  MessageCenter.hold();
  MessageCenter.sendMessage(MessageIDS.MsgID_MoveResult, { seatId: 2, planeId: 0 } as never);
  await until(() => game.gameType === GameTypes.GT_PropsOnline && game.isMatching);
  // His old opponent has gone from the board.
  expect(visible().filter((path) => path.includes('PlayerManager/TopPlayer'))).toEqual([]);
  expect(heard.mock.calls.flat().filter((line) => String(line).startsWith('MoveResult'))).toEqual([]);
  heard.mockRestore();
  const ben = new TablePlayer(servers.servers, 'ben');
  ben.enter(game.sceneId).sitDown();
  await until(() => !game.isMatching);
  // Nobody plays for him any more.
  expect(visible().some((path) => path.includes('TrustToggle'))).toBe(false);
  await playOn([ben], 10);
  expect([ben.faults, asked.length]).toEqual([[], 2]);
  await askToLeave();
  await touch(find('AlertForABtest/_QuitBtn'));
  await until(isInLobby);
  // Both stakes are lost; the second one suits his coins.
  expect(coinsOf(servers)).toBe(had - 500 - 2000);
}, 60_000);

test('who could not pay for the other mode just leaves', async () => {
  const coins = 1000;
  servers.servers.accounts.change([Number(game.userUin)], (account) => {
    account.coins = coins;
  });
  DataModelManager.getModel('PersonalInfoModel').Bean = coins;
  await sitDown(servers, 1452, 1);
  await touch(find('_BtnClose'));
  await until(() => UIManager.getInstance().GetWindow(windowID.WindowID_Alert));
  await wait(0.5);
  await touch('Alert/_ConfirmBtn');
  await until(isInLobby);
}, 60_000);

test('one of the other group is told how many matches bring him a box', async () => {
  vi.spyOn(AbTestModel, 'getAbTestType').mockReturnValue('B');
  const players = await sitDown(servers, 1452, 1);
  await askToLeave();
  const texts = ['_MessageLab', '_MessageGiftLab'].map((name) => find(name).getComponent(Label)?.text);
  expect(texts).toEqual([
    'Complete 3 games (2/3) to get the Green Crate.',
    'Open it for a chance to win coins!',
  ]);
  await touch(find('AlertForABtest/_TryBtn'));
  await playOn(players, 1);
  expect(offer()?.node.active).toBeFalsy();
  expect(game.isFinishGame).toBe(false);
}, 60_000);
