import { beforeAll, expect, test } from 'vitest';
import { CommonCfgModel } from '@/core/config/CommonCfgModel';
import { CustomConfigLoader } from '@/core/config/CustomConfigLoader';
import { GameTypes, LoginType } from '@/core/const/PublicEnum';
import { windowID } from '@/core/const/windowID';
import { DataModelManager } from '@/core/model/DataModelManager';
import { UIManager } from '@/core/ui/UIManager';
import type { GameServers } from '../gameServers';
import { until, wait } from '../harness';
import { game, openMatch, place, roll } from '../match/play';
import { isShown } from '../windows';
import { leaveEarly, startOnline } from './play';

let servers: GameServers;

beforeAll(async () => {
  servers = await startOnline();
  game.userLoginType = LoginType.GuestLogin;
  DataModelManager.getModel('PersonalInfoModel').Score = 0;
}, 60_000);

/** Wins a game of two against the computer; gives the experience that the player is shown, and has at the servers. */
async function win(): Promise<[shown: number, real: number | undefined]> {
  await openMatch({ playerNum: 2, gameType: GameTypes.GT_Computer, playerTypes: [1, 2], robotLevel: [1, 1] });
  place(0, 56, 56, 56, 55);
  await roll(0, 1);
  await until(() => isShown(windowID.WindowID_GameOver));
  await wait(4);
  return [
    DataModelManager.getModel('PersonalInfoModel').Score,
    servers.servers.accounts.get(Number(game.userUin))?.experience,
  ];
}

test('a won game against the computer brings the level that the result shows, so often a day', async () => {
  servers.servers.settings.computerGames.perDay = 2;
  const seen: unknown[] = [];
  for (let played = 0; played < 3; played++) {
    seen.push([...(await win()), isShown(windowID.WindowID_LevelUpPanel)]);
    UIManager.getInstance().HideWindow(windowID.WindowID_LevelUpPanel);
    await leaveEarly();
  }
  // One token home and a win: 2 and 5 points. The second level begins with 10.
  expect(seen).toEqual([
    [7, 7, false],
    [14, 14, true],
    [14, 14, false],
  ]);
}, 120_000);

test('operators change what is earned, in the game and at the servers', async () => {
  const { settings, tables } = servers.servers;
  settings.computerGames.perDay = 3;
  const [common] = tables.read<[{ LevelExp: { arrivedChessExp: number } }]>('TarvoCommonCfg');
  common.LevelExp.arrivedChessExp = 4;
  tables.change('TarvoCommonCfg', [common]);
  let isLoaded = false;
  CustomConfigLoader.loadCfgFromSvr(() => CommonCfgModel.loadCommonSetting(() => (isLoaded = true)));
  await until(() => isLoaded);
  expect(await win()).toEqual([14 + 4 + 5, 14 + 4 + 5]);
}, 60_000);
