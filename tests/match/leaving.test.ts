import { beforeEach, expect, test, vi } from 'vitest';
import { CommonCfgModel } from '@/core/config/CommonCfgModel';
import { GameTypes } from '@/core/const/PublicEnum';
import { MessageCenter } from '@/core/event/MessageCenter';
import { DataModelManager } from '@/core/model/DataModelManager';
import { TimerManager } from '@/core/util/TimerManager';
import { application, storage, world } from '@/engine';
import { AbTestModel } from '@/login/AbTestModel';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { openScene, until } from '../harness';
import '@/models';
import '@/match/online/services';

const game = DataModelManager.getModel('GameInfoModel');
const roster = DataModelManager.getModel('PlayerInfoModel');
const EXIT_REPORTS = '1000010';

beforeEach(async () => {
  storage.removeItem(EXIT_REPORTS);
  await openScene('MainGamePlay');
  game.gameInfo = { gameType: GameTypes.GT_Local, playerNum: 3, color: 2, names: [] };
  roster.InitOfflinePlayerInfo();
  roster.InitModel();
});

const reports = () =>
  JSON.parse(storage.getItem(EXIT_REPORTS) ?? '[]').map(({ overType }: { overType: number }) => overType);

test.each([
  ['before an online match has begun', GameTypes.GT_Online, {}, [5]],
  ['during an online match', GameTypes.GT_Online, { gameStartTime: 1 }, [2]],
  ['after the result', GameTypes.GT_Online, { gameStartTime: 1, isFinishGame: true }, [1]],
  ['during a local game', GameTypes.GT_Local, {}, [2]],
  ['the tutorial', GameTypes.GT_HandGuide, {}, []],
])('leaving %s', async (_when, gameType, state, reported) => {
  game.gameType = gameType;
  Object.assign(game, { CurSeat: 2, isTableFree: true }, state);
  game.Join2v2Info.Owner = 7;
  let timers = 0;
  TimerManager.addTimeCallBack(0.1, () => timers++);
  let seen: unknown;
  roster.ExitGame(() => {
    seen = [world.sceneName, roster.playerInfoItemList, game.CurSeat, game.canReady, game.Join2v2Info.Owner];
  });
  expect([roster.getPlayerCount(), game.CurSeat]).toEqual([3, 2]); // still readable
  await until(() => seen);
  expect(seen).toEqual(['SelectGame', [], 0, false, 0]);
  expect([timers, reports()]).toEqual([0, reported]);
});

test('an online match is restored after a pause, a local one goes on', async () => {
  const heard: string[] = [];
  for (const id of ['RefreshTimeout', 'RefreshPanel', 'NextTurnCast'] as const) {
    MessageCenter.addListen(heard, () => heard.push(id), id);
  }
  MessageCenter.addListen(heard, (paused) => heard.push(`pause ${paused}`), 'ApplicationPause');
  roster.onOfflineApplicationPause(true);
  expect([game.isInBackground, heard]).toEqual([true, []]);
  roster.onOfflineApplicationPause(false);
  roster.onApplicationPause(false);
  roster.onApplicationPause(true);
  roster.onApplicationPause(true);
  MessageCenter.hold();
  MessageCenter.sendMessage('NextTurnCast');
  roster.onApplicationPause(false);
  MessageCenter.delListen(heard);
  expect(heard).toEqual([
    'pause false',
    'RefreshTimeout',
    'pause true',
    'pause true',
    'RefreshPanel',
    'pause false',
  ]);
  expect([game.isInBackground, game.CutBackstage]).toEqual([false, 0]);
});

test('who has gone away while the match was still loading is back in it on his return', async () => {
  const core = vi.spyOn(MirvoFacade.getCore(), 'leaveInterrupt');
  // As the lobby notes it.
  game.isInBackground = true;
  await openScene('MainGamePlay');
  application.emit('show');
  expect([game.isInBackground, core.mock.calls.length]).toEqual([false, 1]);
  core.mockRestore();
});

/** A player with so many online games, classic and power. The shipped table says 1, 3 and 3 games. */
test.each([
  // group, game type, finished, classic, power, offered
  ['A', GameTypes.GT_Online, false, 9, 1, true],
  ['A', GameTypes.GT_Online, false, 0, 2, false],
  ['A', GameTypes.GT_PropsOnline, false, 1, 9, true],
  ['A', GameTypes.GT_Online, true, 0, 0, false],
  ['A', GameTypes.GT_Local, false, 0, 0, false],
  ['B', GameTypes.GT_Online, false, 5, 0, true],
  ['B', GameTypes.GT_Online, false, 5, 1, false],
  ['B', GameTypes.GT_Online, true, 2, 0, false],
  ['B', GameTypes.GT_Online, true, 2, 1, true],
  ['B', GameTypes.GT_TeamUpOnline, false, 0, 0, false],
] as const)(
  'group %s in game type %i, finished %s, after %i and %i games is offered to stay: %s',
  async (group, gameType, isFinishGame, ClassicTotal, PowerTotal, offered) => {
    const groups = vi.spyOn(AbTestModel, 'getAbTestType').mockReturnValue(group);
    await new Promise<void>((done) => CommonCfgModel.loadCommonSetting(done));
    Object.assign(DataModelManager.getModel('PersonalInfoModel'), { ClassicTotal, PowerTotal });
    Object.assign(game, { gameType, isFinishGame });
    expect(roster.isCanShowABtestPanel()).toBe(offered);
    groups.mockRestore();
  },
);
