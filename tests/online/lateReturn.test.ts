import { expect, test, vi } from 'vitest';
import { LogicUnitManager } from '@/core/behavior/LogicUnitManager';
import { GameTypes } from '@/core/const/PublicEnum';
import { windowID } from '@/core/const/windowID';
import { DataModelManager } from '@/core/model/DataModelManager';
import { UIManager } from '@/core/ui/UIManager';
import { reachable, resources } from '@/engine';
import { startGame } from '@/game';
import { enterLocalMatch } from '@/match/state/enterLocalMatch';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { CRspRecommandRoom } from '@/protocol/platform/quick';
import { enLockType } from '@/protocol/platform/relation';
import { touch, until, wait } from '../harness';

test('who goes back to his match before its code has come waits for it, and does not land there from another one', async () => {
  vi.spyOn(resources, 'prefetch').mockReturnValue(new Promise(() => {})); // nothing has come beforehand
  startGame();
  const windows = UIManager.getInstance();
  await until(() => windows.GetWindow(windowID.WindowID_MainSelectPanel));
  const game = DataModelManager.getModel('GameInfoModel');
  game.loginRes = 0;
  const held = new CRspRecommandRoom().fill({
    IsLocked: 1,
    LockType: enLockType.en_lock_money,
    SearchResultInfo: { SvrID: 3001, RoomID: 5, SceneID: 1452 },
  });
  const enter = vi.fn(() => 0);
  Object.assign(MirvoFacade.getCore(), {
    isNetworkStateValid: () => true,
    queryPlayerLockState: (done: (result: number, lock: object) => void) => done(0, held),
    enterGameRoomBySvrInfo: enter,
  });
  LogicUnitManager.getBehavior('EnterRoomBehavior').ReqPlayerLockState(0, 'LoginEnd');
  await until(() => windows.GetWindow(windowID.WindowID_Alert));
  await wait(0.6);
  await touch('Alert/_ConfirmBtn');
  expect(reachable().map(({ name }) => name)).toEqual(['Mask']);
  // It stays away, and he plays against the computer.
  enterLocalMatch({
    gameType: GameTypes.GT_Computer,
    playerNum: 2,
    color: 2,
    names: ['Ada', 'Ben'],
    playerTypes: [1, 2],
    robotLevel: [1, 1],
  });
  await until(() => game.gameStartTime > 0);
  await wait(5);
  expect([game.gameType, enter.mock.calls]).toEqual([GameTypes.GT_Computer, []]);
}, 60_000);
