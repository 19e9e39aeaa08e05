import { expect, test } from 'vitest';
import { DataModelManager } from '@/core/model/DataModelManager';
import { LocalManager } from '@/core/storage/LocalManager';
import { find, touch, until, wait } from '../harness';
import { canRoll, dice, game } from '../match/play';
import { playOn, sitDown, startOnline } from './play';

test('only a roll that was seen can be undone, however often the button is touched', async () => {
  const servers = await startOnline();
  const gems = () =>
    servers.servers.game.tableOf(Number(game.userUin))?.house.bank.of(Number(game.userUin)).gems;
  LocalManager.setUndoSwitch(true);
  const [ben] = await sitDown(servers, 1452, 1);
  while (canRoll() !== 0) await playOn(ben ? [ben] : [], 0);
  const button = find('UndoNode/_UndoBtn');
  const had = gems() as number;
  DataModelManager.getModel('BackpackDataModel').gemObj.num = had;
  const isSeen = () => dice().showPoint.active;
  const paid = async () => {
    for (const _ of [1, 2, 3]) await touch(button);
    await wait(0.05);
    return had - Number(gems());
  };
  await touch(dice().throwBtn.node);
  expect([await paid(), isSeen()]).toEqual([0, false]);
  await until(isSeen);
  expect([await paid(), isSeen()]).toEqual([1, false]);
  await until(isSeen);
  expect(await paid()).toBe(1 + 2);
  // The lobby shows what is left.
  await wait(1);
  expect(DataModelManager.getModel('PersonalInfoModel').Gem).toBe(gems());
}, 60_000);
