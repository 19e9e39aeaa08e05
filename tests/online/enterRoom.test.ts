import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { GameTypes } from '@/core/const/PublicEnum';
import { windowID } from '@/core/const/windowID';
import { DataModelManager } from '@/core/model/DataModelManager';
import { SceneManager } from '@/core/scene/SceneManager';
import { UIManager } from '@/core/ui/UIManager';
import { resources, storage, world } from '@/engine';
import { nodeAssets } from '@/engine/node/assets';
import { RoomManager } from '@/match/online/RoomManager';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { CRspRecommandRoom } from '@/protocol/platform/quick';
import { startGame, touch, until, visible, wait } from '../harness';

const { Select_Scene_Name: LOBBY, Game_Scene_Name: MATCH } = SceneManager;
const windows = UIManager.getInstance();

/** What the servers answer when they are asked for the player's lock. */
let lockResult = 0;

// All of the game is compiled here.
beforeAll(async () => {
  await startGame();
  DataModelManager.getModel('GameInfoModel').loginRes = 0;
  Object.assign(MirvoFacade.getCore(), {
    isNetworkStateValid: () => true,
    queryPlayerLockState: (done: (result: number, lock: object) => void) =>
      done(lockResult, new CRspRecommandRoom()),
  });
}, 60_000);

beforeEach(async () => {
  SceneManager.returnSelectScene();
  await until(() => world.sceneName === LOBBY && !world.changing);
  await wait(0.5);
});

test.each([
  ['too few coins', 100, 0, () => visible().some((path) => path.includes('TipsManage'))],
  ['no answer', 5000, 1004, () => windows.GetWindow(windowID.WindowID_Alert)],
  ['a line that is lost, and stays away', 5000, 1017, () => windows.GetWindow(windowID.WindowID_Alert)],
])(
  '%s: the player is told, and stays in the lobby with nothing in his way or left of his wish',
  async (_why, coins, result, told) => {
    DataModelManager.getModel('PersonalInfoModel').Bean = coins;
    lockResult = result;
    const chat = DataModelManager.getModel('MainChatModel');
    chat.isTeamRecruitment = true;
    RoomManager.onEnterOnlineGame(GameTypes.GT_Online, 2);
    await until(told);
    expect(chat.isTeamRecruitment).toBe(false);
    expect([world.sceneName, world.changing, windows.isShowLoaing()]).toEqual([LOBBY, false, false]);
    windows.HideWindow(windowID.WindowID_Alert);
    await wait(4);
  },
);

test.each<[string, () => void]>([
  ['strangers', () => RoomManager.onEnterOnlineGame(GameTypes.GT_Online, 2)],
  [
    'a team that has invited him',
    () => {
      const link = { gameType: GameTypes.GT_TeamUpOnline, Owner: 12, ServerID: 3001, RoomID: 8, Token: 'a1' };
      const params = new Map(Object.entries(link).map(([key, value]) => [key, String(value)]));
      DataModelManager.getModel('InviteLinkModel').follow(params);
    },
  ],
])('who cannot load the table of %s takes no seat there, and is told', async (_whose, go) => {
  DataModelManager.getModel('PersonalInfoModel').Bean = 5000;
  lockResult = 0;
  const enter = vi.spyOn(MirvoFacade.getCore(), 'enterGameRoomBySceneID').mockReturnValue(0);
  const shipped = nodeAssets();
  resources.open({
    ...shipped,
    loadModule: async (path) => {
      if (path === 'prefabs/GamePanel') throw new Error('the line is dead');
      return shipped.loadModule(path);
    },
  });
  go();
  await until(() => visible().some((path) => path.includes('TipsManage')));
  expect([world.sceneName, enter.mock.calls]).toEqual([LOBBY, []]);
  expect(DataModelManager.getModel('PartyModel').invitation).toBeUndefined();
  resources.open(shipped);
  enter.mockRestore();
});

test('a player whom the room refuses is told, and comes back to the lobby', async () => {
  DataModelManager.getModel('PersonalInfoModel').Bean = 5000;
  lockResult = 0;
  const entered: number[] = [];
  let refuse = () => {};
  Object.assign(MirvoFacade.getCore(), {
    enterGameRoomBySceneID: (sceneId: number, _pieces: unknown, done: (result: number) => void) => {
      entered.push(sceneId);
      refuse = () => done(1000);
    },
  });
  RoomManager.onEnterOnlineGame(GameTypes.GT_Online, 2);
  await until(() => world.sceneName === MATCH && !world.changing);
  await wait(1);
  // The second stake suits 5000 coins.
  expect([entered, storage.getItem('VSOnlinePanelPlayersItem')]).toEqual([[30452], '2']);
  refuse();
  await until(() => windows.GetWindow(windowID.WindowID_Alert));
  await wait(0.5);
  await touch('Alert/_SingleBtn');
  await until(() => world.sceneName === LOBBY);
});

test('a player whom nobody joins is back in the lobby when the seconds have run out', async () => {
  DataModelManager.getModel('PersonalInfoModel').Bean = 5000;
  Object.assign(MirvoFacade.getCore(), { enterGameRoomBySceneID: () => {} });
  RoomManager.onEnterOnlineGame(GameTypes.GT_Online, 2);
  await until(() => world.sceneName === MATCH && !world.changing);
  await wait(28);
  expect([world.sceneName, windows.isShowLoaing()]).toEqual([MATCH, true]);
  await until(() => world.sceneName === LOBBY, 3);
  await until(() => visible().some((path) => path.includes('TipsManage')));
});
