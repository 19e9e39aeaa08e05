import { beforeAll, beforeEach, expect, test } from 'vitest';
import { GameTypes, LoginType } from '@/core/const/PublicEnum';
import { type WindowId, windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { SceneManager } from '@/core/scene/SceneManager';
import type { PersonalInfoSummary } from '@/core/session/PersonalInfoModel';
import { UIManager } from '@/core/ui/UIManager';
import { application, EditBox, environment, type GameNode, Label, storage, Toggle, world } from '@/engine';
import { OnlineStepState } from '@/match/guide/GuidanceModel';
import type { SavedGame } from '@/match/save/records';
import { savedComputerGame, savedGames } from '@/match/save/savedGames';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import '@/models';
import { find, pathOf, startGame, textAt, touch, until, wait } from '../harness';
import { answer, openLobby, tap } from './visit';

const windows = UIManager.getInstance();
const match = DataModelManager.getModel('GameInfoModel');
const {
  WindowID_MainSelectPanel: LOBBY,
  WindowID_OfflinePanel: LOCAL,
  WindowID_ComputerPanel: COMPUTER,
  WindowID_OfflineSelectPanel: TABS,
  WindowID_LoadGamesList: SAVED,
  WindowID_Alert: ALERT,
} = windowID;

const roster = DataModelManager.getModel('PlayerInfoModel');
const open = () => [LOBBY, LOCAL, COMPUTER, TABS, SAVED, ALERT].filter((id) => windows.GetWindow(id));
const opened = (...ids: WindowId[]) => until(() => String(open()) === String(ids));

/** Leaves whatever runs and opens the lobby as after the login. */
async function enterLobby(): Promise<void> {
  if (world.sceneName === SceneManager.Game_Scene_Name) {
    roster.ExitGame();
    await until(() => world.sceneName === SceneManager.getSelectScene() && !world.changing);
  }
  await openLobby();
  expect(open()).toEqual([LOBBY]);
}

// All of the game is compiled here.
beforeAll(async () => {
  environment.system = 'android'; // which has a back key
  await startGame();
}, 60_000);
beforeEach(async () => {
  for (const key of storage.keys()) storage.removeItem(key);
  // The last game on this device was one of two people.
  storage.setItem('classicDataOriginal', JSON.stringify({ playerNum: 2, color: 2, names: [] }));
  storage.setItem('SavedSelectedModelType', String(GameTypes.GT_Local));
  await enterLobby();
});

test('two touches lead a newcomer into a game, and one press of the back key out of its set-up', async () => {
  await tap('_BtnComputer');
  expect(open()).toEqual([COMPUTER]);
  await touch('_EnterGame');
  await until(() => world.sceneName === SceneManager.Game_Scene_Name && !world.changing);
  expect(match.gameInfo).toMatchObject({
    gameType: GameTypes.GT_Computer,
    playerNum: 2,
    color: 2,
    names: ['You', 'Computer1 Easy', 'Computer2 Easy', 'Computer3 Easy'],
    robotLevel: [1, 1, 1, 1],
  });
  expect(roster.players().map(({ playerType }) => playerType)).toEqual([1, 2]);
  await wait(1);
  application.emit('keydown', 'GoBack');
  await opened(ALERT);
  await wait(0.6);
  await tap('Alert/_CancelBtn');
  await opened(COMPUTER, TABS);
  await tap('_Local');
  expect(open()).toEqual([LOCAL, TABS]);
  application.emit('keydown', 'GoBack');
  await wait(0.6);
  expect(open()).toEqual([LOBBY]);
});

test('what a player on a plain page cannot have says why', async () => {
  const why = expect.stringMatching(/^This needs an account/);
  for (const node of [
    '_BtnOnline',
    '_BtnMiniMap',
    '_BtnOnlineFriends',
    '_BtnPlayer',
    'AddCoinSpr',
    'AddDiamondSpr',
    '_BtnMail',
    '_BtnRankList',
    '_BtnTask',
  ]) {
    expect([node, await answer(node)]).toEqual([node, why]);
  }
  expect(open()).toEqual([LOBBY]);
});

test.each([
  { way: '_BtnLocal', type: GameTypes.GT_PropsLocal },
  { way: '_BtnComputer', type: GameTypes.GT_PropsComputer },
])('$way leads to a game with items, and remembers the choice', async ({ way, type }) => {
  await tap(way);
  await tap('_BtnPower');
  await tap('_P2');
  await touch('_EnterGame');
  await until(() => world.sceneName === SceneManager.Game_Scene_Name && !world.changing);
  expect(match.gameType).toBe(type);
  await enterLobby();
  await tap(way);
  expect(find('_BtnPower').getComponent(Toggle)?.isChecked).toBe(true);
});

test('who is logged in sees what the servers tell', async () => {
  Object.assign(match, { userLoginType: LoginType.GuestLogin, loginRes: 0, BirthTime: 0 });
  Object.assign(DataModelManager.getModel('FriendsInfoModel'), { applyFriendsList: [{}, {}] });
  const profile = {
    Result: 0,
    NickName: 'Priyanka Chandra',
    Profile: 'img_avatar_indian_women_2',
    Bean: 12345,
    Score: 100,
  };
  MirvoFacade.getHallManager().rspTarvoPersonalInfo(0, profile as PersonalInfoSummary);
  MessageCenter.sendMessage(MessageIDS.MsgID_LoginEnd);
  MessageCenter.sendMessage(MessageIDS.MsgID_UpdateApplyFriendList, [4]);
  MessageCenter.sendMessage(MessageIDS.MsgID_UpdateEuropeanBG);
  const texts = ['_NickNameLab', '_Coinlab', '_LevelLabel', '_ApplyTip'].map(textAt);
  const shown = ['_FriendRedDot', 'BtnFacebook', '_OfflineMark', '_EuropeanBG'].map(
    (node) => find(node).activeInTree,
  );
  MessageCenter.sendMessage(MessageIDS.MsgID_AddCoin, 500);
  texts.push(textAt('_Coinlab'));
  Object.assign(match, { userLoginType: LoginType.OfflineLogin, loginRes: -1, BirthTime: -1 });
  Object.assign(DataModelManager.getModel('FriendsInfoModel'), { applyFriendsList: [] });
  expect(texts).toEqual(['Priyanka Cha', '12,345', 'Lv.4', '2 Friend Requests', '12,845']);
  expect(shown).toEqual([true, true, false, true]);
});

test('the help tells the rules of the game that is set up, and leads back to it', async () => {
  await tap('_BtnComputer');
  await tap('_BtnHelp');
  const rules = find('_ClassicItem').children.map((rule) => rule.getComponentInChildren(Label)?.text);
  expect([rules.length, rules[0], rules[13]]).toEqual([17, 'Tokens', '']);
  await tap('_TeamUp');
  expect([find('_ClassicItem').active, find('_TeamUpItem').activeInTree]).toEqual([false, true]);
  application.emit('keydown', 'GoBack');
  await wait(0.5);
  expect(open()).toEqual([COMPUTER]);
});

test('the hand of the guide is seen below the tabs, too', async () => {
  await enterLobby();
  windows.ShowWindow(TABS, GameTypes.GT_Local);
  await until(() => windows.GetWindow(LOCAL));
  windows.showGuide(2, OnlineStepState.LocalPower);
  await until(() => world.canvas?.find('GameGuide')?.findDeep('_HintNode')?.activeInTree);
  await until(() => find('GameGuide').opacity === 255);
});

test('people and computers sit down as they were chosen, and are remembered', async () => {
  await tap('_BtnLocal');
  await tap('_P4');
  await tap('_InputName2');
  find('_InputName2').getComponent(EditBox)?.write('Ann');
  await tap('_BtnSelColor');
  await tap('_RobotBtn3');
  await tap('_RobotBtn4');
  expect(await answer('_RobotBtn1')).toBe('At least 2 humans are needed.');
  await touch('_EnterGame');
  await until(() => world.sceneName === SceneManager.Game_Scene_Name && !world.changing);
  expect(roster.players().map(({ nickName, playerType }) => [nickName, playerType])).toEqual([
    ['Player1', 1],
    ['Ann', 1],
    ['Computer1', 2],
    ['Computer2', 2],
  ]);
  expect(match.playerColor).toBe(1);
  await enterLobby();
  await tap('_BtnLocal');
  expect(find('_P4').getComponent(Toggle)?.isChecked).toBe(true);
  expect(find('_InputName2').getComponent(EditBox)?.text).toBe('Ann');
});

test('the first game in teams asks once whether to learn them', async () => {
  storage.removeItem('classicDataOriginal');
  storage.removeItem('SavedSelectedModelType');
  await tap('_BtnLocal');
  expect(find('_2v2').getComponent(Toggle)?.isChecked).toBe(true);
  await tap('_EnterGame');
  await tap('Alert/_CancelBtn');
  expect(open()).toEqual([LOCAL]);
  await touch('_EnterGame');
  await until(() => world.sceneName === SceneManager.Game_Scene_Name && !world.changing);
  expect(match.gameInfo).toMatchObject({ gameType: GameTypes.GT_TeamPropsLocal, teamCodes: [1, 2, 1, 2] });
});

test('damaged notes of earlier games keep nobody from playing', async () => {
  for (const key of ['classicDataOriginal', 'LoadSavedGamesObjects', 'GameComputerSaveData']) {
    storage.setItem(key, '{"broken');
  }
  await tap('_BtnLocal');
  expect(open()).toEqual([LOCAL]);
  await tap('_BtnReturn');
  await tap('_BtnComputer');
  await touch('_EnterGame');
  await until(() => world.sceneName === SceneManager.Game_Scene_Name);
});

/** A match of two people as it is stored. */
function savedGame(savedName: string): SavedGame {
  const player = {
    PlaneNum: 4,
    CastPoint: [],
    CastPointNum: [],
    PlaneStatus: [1, 0, 0, 0],
    PlanePosIndex: [20, 0, 0, 0],
    PlayerStatus: 1,
    rank: -1,
  };
  return {
    savedName,
    gameInfo: {
      gameType: GameTypes.GT_Local,
      playerNum: 2,
      color: 3,
      names: ['Ann', savedName],
      playerTypes: [1, 1],
      CurSeat: 0,
      gameStatus: 2,
      WinNum: 1,
      LeaveID: [],
      winID: [],
      LocalSaveWinPlayer: [],
      moveingChessIndex: 0,
    },
    playersInfo: [{ ...player, PlayerStatus: 2 }, player],
  };
}
const savedNames = () => savedGames.list().map(({ game }) => game.savedName);

test('a saved game is deleted after a question, and loaded once', async () => {
  for (const name of ['Cleo', 'Bob', 'Eve', 'Dan']) savedGames.add(savedGame(name));
  await tap('_BtnLocal');
  await tap('_LoadGameBtn');
  const button = (row: number, name: string) => find('content').children[row]?.findDeep(name) as GameNode;
  await tap(pathOf(button(0, '_DeleteBtn')));
  await tap('Alert/_ConfirmBtn');
  expect(savedNames()).toEqual(['Eve', 'Bob', 'Cleo']);
  const load = button(1, '_LoadBtn');
  load.emit('touchend');
  load.emit('touchend');
  await until(() => match.playState === 2);
  expect([savedNames(), roster.players().map(({ nickName }) => nickName)]).toEqual([
    ['Eve', 'Cleo'],
    ['Ann', 'Bob'],
  ]);
});

test.each([
  ['_ConfirmBtn', 2, 'Computer1 Normal'],
  ['_CancelBtn', 4, 'Computer1 Hard'],
])('a game against the computer that was left: %s', async (button, players, opponent) => {
  const game = savedGame('Bob');
  Object.assign(game.gameInfo, { gameType: GameTypes.GT_Computer, robotLevel: [2, 2, 2, 2] });
  savedComputerGame.write(game);
  await tap('_BtnComputer');
  await tap('_P4');
  await tap('_Hard');
  await tap('_EnterGame');
  await tap(`Alert/${button}`);
  await until(() => world.sceneName === SceneManager.Game_Scene_Name && !world.changing);
  expect([match.playerNum, match.names[1], savedComputerGame.read()]).toEqual([players, opponent, undefined]);
});

test('a game against the computer goes on where another tab has left it meanwhile', async () => {
  const game = savedGame('Bob');
  Object.assign(game.gameInfo, { gameType: GameTypes.GT_Computer, gameRound: 3 });
  savedComputerGame.write(game);
  await tap('_BtnComputer');
  await tap('_EnterGame');
  savedComputerGame.write({ ...game, gameInfo: { ...game.gameInfo, gameRound: 37 } });
  await tap('Alert/_ConfirmBtn');
  await until(() => match.playState === 2);
  expect([roster.GameRound, savedComputerGame.read()]).toEqual([37, undefined]);
});

test('the return to the foreground is told once', () => {
  const told: unknown[] = [];
  MessageCenter.addListen(told, (paused) => told.push(paused), 'ApplicationPause');
  for (const event of ['show', 'show', 'hide', 'show', 'show'] as const) application.emit(event);
  MessageCenter.delListen(told);
  expect(told).toEqual([false, true, false]);
});
