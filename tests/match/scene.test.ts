import { beforeAll, beforeEach, expect, test } from 'vitest';
import { assign } from '@/base/assign';
import { GameTypes, PlayerStates } from '@/core/const/PublicEnum';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { SceneManager } from '@/core/scene/SceneManager';
import { LocalManager } from '@/core/storage/LocalManager';
import { UIManager } from '@/core/ui/UIManager';
import { application, boxOf, Label, overlap, Sprite, setSoundOutput, world } from '@/engine';
import type { GamePanel } from '@/match/panel/GamePanel';
import type { LocalPlayerView } from '@/match/seats/LocalPlayerView';
import type { Player } from '@/match/seats/Player';
import type { SeatManager } from '@/match/seats/SeatManager';
import type { GameInfoModel } from '@/match/state/GameInfoModel';
import type { Own } from '@/match/state/own';
import { PlayerInfoItem } from '@/match/state/PlayerInfoItem';
import { seatColour } from '@/match/state/seatColour';
import { find, startGame, touch, until, visible, wait } from '../harness';
import { canRoll, choose, game, openMatch, place, roll, roster, rules } from './play';

const AIRDROP_DICE = 452022001;

const heard: string[] = [];
setSoundOutput({
  play(clip) {
    heard.push(clip.name);
    return { stop() {}, setVolume() {} };
  },
  resume() {},
});

beforeAll(startGame, 60_000);
beforeEach(() => {
  heard.length = 0;
});

const panel = () => rules().gamePanel as GamePanel;
const view = () => rules().localPlayerView as LocalPlayerView;
const seats = () => view().playerManagerCom as SeatManager;
const seat = (index: number) => seats().playerObjList[index] as Player;
const isShown = (name: string) => visible().some((path) => path.includes(name));
const textOn = (path: string) => find(path).getComponent(Label)?.text;
const inLobby = () => SceneManager.getcurSceneName() === SceneManager.Select_Scene_Name && !world.changing;
const computers = { playerTypes: [1, 2, 2, 2], robotLevel: [1, 1, 1, 1] };

test('a seat that is first shown during a match has its colour there', async () => {
  await openMatch({ playerNum: 2, color: 2 });
  roster.playerInfoItemList[1] = new PlayerInfoItem(1, 1);
  seats().onAddPlayer([1]);
  expect(seat(1)._PlayerColor.getComponent(Sprite)?.frame).toBe(`img_avatar96x96_${seatColour(1)}`);
});

test('four people at one device see who is on turn, each from his own side', async () => {
  await openMatch({ playerNum: 4 });
  const frame = (index: number) => seat(index)._PlayerColor.getComponent(Sprite)?.frame;
  expect([0, 1, 2, 3].map(frame)).toEqual(
    ['blue', 'red', 'green', 'yellow'].map((colour) => `img_avatar96x96_${colour}`),
  );
  expect(find('_checkerboard').rotation % 360).toBe(0);
  const turn = () => {
    const { diceObj, diceCom } = panel();
    const marked = seats().playerObjList.findIndex((one) => one?._BreatheNode.active);
    const inBox = diceObj.toWorld().x === seat(marked)._DiceHome.toWorld().x;
    return { marked, inBox, hand: diceCom.hintNode.activeInTree, turned: diceCom.aniPoint.rotation };
  };
  expect(turn()).toEqual({ marked: 0, inBox: true, hand: true, turned: 0 });
  await roll(0, 3);
  await until(() => game.CurSeat === 1);
  expect(turn()).toEqual({ marked: 1, inBox: true, hand: true, turned: 180 });
  expect([seat(0), seat(1)].map((one) => one._PlayerName1.rotation)).toEqual([0, 180]);
  // Dice that are put on now lie on the table at once.
  DataModelManager.getModel('GoodsModel').loadGoodsSetting();
  await wait(0.1);
  MessageCenter.sendMessage(MessageIDS.MsgID_UseSkin, [AIRDROP_DICE, false]);
  expect(roster.getPlayer(3)?.diceSkinId).toBe(AIRDROP_DICE);
});

test('a turn is heard once, and the rolls of a turn stand beside its seat', async () => {
  await openMatch({ playerNum: 2 });
  await roll(0, 6);
  await choose(0, 0);
  await roll(0, 6);
  await choose(0, 0);
  await until(() => panel().diceCom.throwBtn.interactable);
  expect(heard.filter((name) => name === 'tarvo_turn')).toHaveLength(1);
  expect(seats().getRecordDice(0)).toEqual([6, 6]);
  await roll(0, 2);
  await until(() => canRoll() === 2);
  expect(heard.filter((name) => name === 'tarvo_turn')).toHaveLength(2);
  expect(seats().getRecordDice(0)).toEqual([]);
});

test('the die that undoes rolls is there in the own turn, in rooms that have it', async () => {
  const UNDO_ROOM = 1452;
  await openMatch({ playerNum: 2 });
  assign<Own<GameInfoModel, 'sceneId'>>(game, { sceneId: UNDO_ROOM });
  panel().initUndoNode();
  panel().initUndoNode();
  await wait(0.1);
  const box = panel().undoCom?._DiceBg;
  await roll(0, 2);
  await until(() => canRoll() === 2);
  expect(box?.activeInTree).toBe(false);
  await roll(2, 2);
  await until(() => canRoll() === 0);
  expect(box?.activeInTree).toBe(true);
  expect(visible().filter((path) => path.endsWith('_UndoBtn'))).toHaveLength(1);
});

test('what the tips of a beginner say covers no token', async () => {
  await openMatch({ playerNum: 2 });
  const guide = DataModelManager.getModel('ClassicGuideModel');
  guide.instanceTip();
  await wait(0.1);
  const { checkerBoard } = rules();
  const covered = (bubble: string) => {
    const box = boxOf(find(`${bubble}/Content`));
    const tokens = [0, 2].flatMap((seat) => checkerBoard.getPlayerChess(seat));
    return tokens.flatMap(({ node, seatId }) => (overlap(boxOf(node), box) ? seatId : []));
  };
  guide.localSaveStep = 0;
  guide.tipsRollSix(panel().diceCom.throwBtn.node);
  expect(covered('RollSix')).toEqual([]);
  // The target stands one square above a token of each player, where the bubble has its usual place.
  place(0, 22, 31);
  place(2, 2, 5);
  expect(guide.isCanEatChess(checkerBoard, 0, 6)).toBe(true);
  expect(covered('Remark')).toEqual([]);
});

test('against the computer only the own die can be touched, and nothing is upside down', async () => {
  await openMatch({ gameType: GameTypes.GT_Computer, playerNum: 4, ...computers });
  expect(['_removeBtn', '_TipsSwitchBtn'].filter(isShown)).toEqual([]);
  await roll(0, 2);
  await until(() => game.CurSeat === 1);
  const { throwBtn, hintNode, aniPoint } = panel().diceCom;
  expect([throwBtn.interactable, hintNode.active, aniPoint.rotation]).toEqual([false, false, 0]);
  expect(seat(1)._PlayerIcon.rotation).toBe(0);
});

test.each([
  { gameType: GameTypes.GT_FiveLocal, playerNum: 5, angle: 72, box: 'dicebox_red' },
  { gameType: GameTypes.GT_SixLocal, playerNum: 6, angle: 60, box: 'dicebox_red' },
])('with $playerNum players the die turns to the seat on turn', async ({ angle, box, ...setup }) => {
  await openMatch(setup);
  await roll(0, 3);
  await until(() => game.CurSeat === 1);
  expect(panel().diceObj.rotation).toBe(angle);
  expect(find('DiceBox').getComponent(Sprite)?.frame).toBe(box);
  expect(seats().playerObjList.map((one) => one?.node.rotation)).toEqual(
    Array.from({ length: setup.playerNum }, (_, index) => index * angle),
  );
});

test('people can be removed until two are left, and are back in the next game', async () => {
  await openMatch({ gameType: GameTypes.GT_TeamUpLocal, playerNum: 4 });
  expect(isShown('_removeBtn')).toBe(false);
  await openMatch({ playerNum: 4 });
  const remove = (localseatID: number) =>
    MessageCenter.sendMessage(MessageIDS.MsgID_OnOtherExit, { localseatID, isFinishedGame: false }, false);
  remove(1);
  expect([isShown('_removeBtn'), seat(1).node.active]).toEqual([true, false]);
  remove(3);
  expect(isShown('_removeBtn')).toBe(false);
  MessageCenter.sendMessage(MessageIDS.MsgID_OnReplayGame, undefined, false);
  expect([isShown('_removeBtn'), seat(1).node.active]).toEqual([true, true]);
});

test('the first game says that its tips are on; later ones begin as the player left them', async () => {
  LocalManager.removeString('LocalTipsTimes');
  await openMatch({ playerNum: 2 });
  expect(textOn('_TipsLab')).toBe('Item tips opened');
  expect(isShown('_TipsBg')).toBe(true);
  await wait(2.1);
  expect(isShown('_TipsBg')).toBe(false);
  await touch('_TipsSwitchBtn');
  expect(textOn('_TipsLab')).toBe('Item tips closed');
  await openMatch({ playerNum: 2 });
  expect([game.LocalTipsSwitch, isShown('_TipsBg')]).toEqual([0, false]);
});

test('an online match that nobody joins ends in the lobby, with a word about it', async () => {
  roster.InitModel();
  game.gameInfo = { gameType: GameTypes.GT_MinimapOnline, playerNum: 4, color: 2, names: [] };
  SceneManager.loadSceneResource(SceneManager.Game_Scene_Name);
  await until(() => isShown('Loading/LoadAnimation'));
  await wait(0.1);
  expect(textOn('Loading/Time')).toBe('29');
  await until(inLobby, 32);
  await wait(0.5);
  expect(textOn('ShowBgText')).toContain('Timed out');
});

test('a board that does not come leads back to the lobby', async () => {
  game.gameInfo = { gameType: GameTypes.GT_MinimapOnline, playerNum: 2, color: 2, names: [] };
  game.gamePanelName = 'LostPanel';
  let entered = false;
  SceneManager.loadSceneResource(SceneManager.Game_Scene_Name, () => {
    entered = true;
  });
  await until(() => !SceneManager.isChanging());
  expect([entered, inLobby()]).toEqual([false, true]);
});

test('a match that cannot be played can be left', async () => {
  roster.InitModel();
  game.gameInfo = { gameType: GameTypes.GT_TeamUpOnline_Old, playerNum: 4, color: 2, names: [] };
  SceneManager.loadSceneResource(SceneManager.Game_Scene_Name);
  await until(() => isShown('_BtnClose'));
  await wait(1);
  await touch('_BtnClose');
  await until(inLobby);
});

test('whoever is away too long while the server plays is asked, and then leaves once', async () => {
  await openMatch({ playerNum: 2 });
  game.MixClearPlayerTime = 60;
  view().SetPlayerTrustState(1);
  await wait(59.5);
  expect(UIManager.getInstance().GetWindow(windowID.WindowID_Alert)).toBeNull();
  await until(() => UIManager.getInstance().GetWindow(windowID.WindowID_Alert), 2);
  expect(textOn('Alert/_MessageLab')).toMatch(/\.\.10$/);
  await until(inLobby, 12);
});

test('a return to the foreground counts once, though it may be told twice', async () => {
  await openMatch({ playerNum: 2 });
  const returns: string[] = [];
  MessageCenter.addListen(returns, () => returns.push('back'), MessageIDS.MsgID_InviteMask);
  for (const event of ['hide', 'show', 'show'] as const) application.emit(event);
  expect(returns).toEqual(['back']);
});

test('a replayed match seats everybody where the server says, and who has left stays away', async () => {
  await openMatch({ playerNum: 4 });
  const tokens = { PlaneNum: 4, PlaneStatus: [0, 0, 0, 0], PlanePosIndex: [0, 0, 0, 0] };
  seats().onReconnect([
    { ...tokens, localSeatID: 3, PlayerStatus: 4 },
    { ...tokens, localSeatID: 0, PlayerStatus: 4 },
    { ...tokens, localSeatID: 2, PlayerStatus: 8 },
    { ...tokens, localSeatID: 1, PlayerStatus: 1 },
  ]);
  expect([0, 1, 2, 3].filter((index) => seat(index).node.active)).toEqual([0, 3]);
  expect([1, 2].map((index) => roster.getPlayerState(index))).toEqual([
    PlayerStates.PS_Leave,
    PlayerStates.PS_Leave,
  ]);
});

test.each([
  [{ TalkType: 1, msgType: 'Response', Msg: '00000000000Nice one' }, 'Nice one'],
  [{ TalkType: 1, Msg: 'Hello everyone at this table' }, 'Hello everyone\nat this table'],
])('%o is said beside the seat, for a moment', async (talk, text) => {
  await openMatch({ playerNum: 2 });
  MessageCenter.sendMessage(MessageIDS.MsgID_NotifyChat, { localSeatId: 2, TalkID: 0, ...talk }, false);
  expect([textOn('PromptBox2/_Text'), isShown('PromptBox2')]).toEqual([text, true]);
  await wait(2.1);
  expect(isShown('PromptBox2')).toBe(false);
});
