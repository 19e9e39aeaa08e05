import { beforeAll, expect, test } from 'vitest';
import { CommonCfgModel } from '@/core/config/CommonCfgModel';
import { windowID } from '@/core/const/windowID';
import { UIManager } from '@/core/ui/UIManager';
import { FormatCoins2 } from '@/core/util/amounts';
import { Version } from '@/core/util/Version';
import { EditBox, Label } from '@/engine';
import '@/models';
import { addCoins } from '../../server/accounts/items';
import type { GameServers } from '../gameServers';
import { find, textAt, until, wait } from '../harness';
import { game } from '../match/play';
import { coinsOf } from '../online/play';
import { openActivity } from './activities';
import { answer, tap } from './visit';

const windows = UIManager.getInstance();
let net: GameServers;

beforeAll(async () => {
  net = await openActivity('LuckyDice');
  // The player may choose his dice.
  Object.assign(net.servers.settings, { testSwitches: true });
  const tester = { isOpen: 1, showVersion: Version.Current.VersionName, GMUins: [game.userUin] };
  Object.assign(CommonCfgModel.getCommonDataByKey('NewGMToolController') ?? {}, tester);
}, 60_000);

/** Rolls these dice, and waits until the player may roll again. */
async function roll(...dice: [number, number]): Promise<void> {
  for (const [index, box] of ['_pointOne', '_pointTwo'].entries()) {
    const written = find(box).getComponent(EditBox);
    if (written) written.text = String(dice[index]);
  }
  await tap('_QueRen');
  await tap('_RoleDice');
  await until(() => windows.GetWindow(windowID.WindowID_LuckSevenResultPanel));
  await until(() => !windows.GetWindow(windowID.WindowID_LuckSevenResultPanel));
  await wait(1.5);
}

test('a hit pays, a miss costs, and two sixes bring free rolls', async () => {
  await tap('LuckyDiceInlet');
  await until(() => windows.GetWindow(windowID.WindowID_LuckSevenPanel));
  await wait(0.5);
  expect([textAt('_BtnGroup1/_Coins'), textAt('_BtnGroup1/_Muilt')]).toEqual(['2,600', '5.2X']);
  await tap('_BtnGroup1');
  expect(net.servers.accounts.get(Number(game.userUin))?.luckyDice.guide).toBe(1);

  // Bought coins may come when the shop is closed again.
  net.servers.accounts.change([Number(game.userUin)], (account) => addCoins(account, 70_000));
  net.servers.hall.tellCoins(Number(game.userUin));
  await wait(1);
  expect(textAt('_GoldNum')).toBe(FormatCoins2(coinsOf(net)));

  const had = coinsOf(net);
  await roll(3, 4);
  expect(coinsOf(net)).toBe(had + 2100);
  await roll(6, 6);
  expect([coinsOf(net), textAt('_rollFreeCount')]).toEqual([had + 1600, 'x2']);
  await roll(1, 2);
  expect([coinsOf(net), textAt('_rollFreeCount')]).toEqual([had + 1600, 'x1']);
  expect(find('_ShowSums').children.map((slot) => slot.getComponentInChildren(Label)?.text)).toEqual([
    ...['7', '12', '3'],
    ...['', '', '', ''],
  ]);
  expect(await answer('_AugmentCoins')).toBe('It takes 2 more tosses to unlock more!');
  await tap('_ClearDate');
  expect(windows.GetWindow(windowID.WindowID_LuckSevenPanel)).toBeNull();
  expect(net.servers.accounts.get(Number(game.userUin))?.luckyDice.rolls).toBe(0);
  expect(net.errors).toEqual([]);
});

test('whoever leaves the table does not see how his dice end', async () => {
  const table = () => windows.GetWindow(windowID.WindowID_LuckSevenPanel);
  const enter = async () => {
    await tap('LuckyDiceInlet');
    await until(table);
    await wait(0.5);
  };
  await enter();
  await tap('_RoleDice');
  await until(() => windows.GetWindow(windowID.WindowID_LuckSevenResultPanel));
  expect(windows.goBack()).toBe(true);
  expect([table(), windows.GetWindow(windowID.WindowID_LuckSevenResultPanel)]).toEqual([null, null]);

  await enter();
  net.intercept = (path) => {
    if (!path.endsWith('/Roll')) return;
    windows.goBack();
    return { status: 200, text: '{"code":1}' };
  };
  await tap('_RoleDice');
  expect([table(), windows.getCurWindow(windowID.WindowID_Alert)]).toEqual([null, false]);
});
