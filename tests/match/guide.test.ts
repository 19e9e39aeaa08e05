import { beforeEach, expect, test } from 'vitest';
import { GameTypes } from '@/core/const/PublicEnum';
import { DataModelManager } from '@/core/model/DataModelManager';
import { LocalManager } from '@/core/storage/LocalManager';
import { TimerManager } from '@/core/util/TimerManager';
import { GameNode, Label, resources, world } from '@/engine';
import { wait } from '../harness';
import '@/match/guide/ClassicGuideModel';
import { selectTable } from '@/text';
import { openTable, put } from './table';

const guide = DataModelManager.getModel('ClassicGuideModel');
const gameModel = DataModelManager.getModel('GameInfoModel');
const roster = DataModelManager.getModel('PlayerInfoModel');

for (const frame of ['match/img_pawn_green', 'dice/img_default_dice_1_playing'])
  await resources.preloadFrame(frame);
selectTable('English');

beforeEach(async () => {
  TimerManager.removeAllTimeCallBack();
  guide.instanceTip();
  await wait(0.1);
});

/** The texts on the board. */
function remarks(): string[] {
  return world.root
    .getComponentsInChildren(Label)
    .flatMap(({ node, text }) => (node.activeInTree ? text : []));
}

const open = (gameType = GameTypes.GT_Local, players = 4) => openTable(gameType, players).board;

test('a capture is asked for where there is a choice, for the first token that can', async () => {
  const board = open();
  put(board, 2, 0, 2); // the ring's 28th square, 27 steps from seat 0's start
  const captor = put(board, 0, 1, 24);
  expect(guide.isCanEatChess(board, 0, 4)).toBe(false);
  put(board, 0, 2, 25);
  expect([3, 4, 5].map((roll) => guide.isCanEatChess(board, 0, roll))).toEqual([true, true, false]);
  guide.isCanEatChess(board, 0, 4);
  expect(captor.node.getChildByName('Captor')).toBeTruthy();
  expect(remarks()).toEqual(['Kick this token!']);
  guide.hideTips(0);
  expect(remarks()).toEqual([]);
});

test.each([
  ['four', GameTypes.GT_Local, 4, 2, 21, 3],
  ['five', GameTypes.GT_FiveLocal, 5, 0, 39, 2],
])(
  'on the board for %s the tip does not hide the token that captures',
  (_, type, players, seat, at, roll) => {
    const board = open(type, players);
    const captor = put(board, seat, 0, at);
    put(board, seat, 1, 2);
    const target = board.squareAt(seat, at + roll);
    const other = (seat + 1) % players;
    const path = Array.from({ length: board.gameModel.gridRoundCount }, (_, index) => index);
    put(
      board,
      other,
      0,
      path.findIndex((index) => board.squareAt(other, index) === target),
    );
    expect(guide.isCanEatChess(board, seat, roll)).toBe(true);
    const text = world.root.getComponentsInChildren(Label).find(({ node }) => node.activeInTree)!;
    const { x, y } = captor.node.toWorld(0, 30);
    expect(text.node.parent!.contains(x, y)).toBe(false);
  },
);

test('the tips about sixes and stars come once in a game', async () => {
  const board = open();
  const die = new GameNode('Die');
  board.node.addChild(die);
  guide.tipsRollSix(die);
  expect(remarks()).toEqual(['Roll 6 to take off!']);
  guide.hideTips(0);
  const tellSafe = () => guide.tipsInSafeGrid(board.node, 0, 8, board.grids);
  guide.tipsRollSix(die);
  tellSafe();
  expect(remarks()).toEqual(['All star squares are safe!']);
  guide.hideTips(0);
  tellSafe();
  expect(remarks()).toEqual([]);
  guide.init();
  expect(guide.localSaveStep).toBe(0);
});

// Path indices of seat 1's token, and of an opponent's. The ring has 52 squares; seat 1 starts on the 14th.
test.each([
  ['six steps behind, across the end of the ring', [41], 2, 22, true],
  ['on the last square of the ring', [38], 2, 22, true],
  ['seven steps behind', [41], 2, 21, false],
  ['on the same square', [41], 2, 28, false],
  ['by one who turns home before', [40], 0, 49, false],
  ['on a star', [39], 2, 24, false],
  ['as one of two', [41, 41], 2, 22, false],
] as const)('a token is in danger %s', (_, own, seat, at, isInDanger) => {
  const board = open();
  const [chess] = own.map((index, i) => put(board, 1, i, index));
  put(board, seat, 0, at);
  expect(guide.hasBeingkicked(board, 1, chess!)).toBe(isInDanger);
  chess!.ProtectiveCoverSwitch = 1;
  expect(guide.hasBeingkicked(board, 1, chess!)).toBe(false);
});

test('tips show where they are wanted', () => {
  const shown = (gameType: GameTypes) => {
    gameModel.gameType = gameType;
    return guide.isContinue();
  };
  guide.isNeedPrompt = 1;
  expect([GameTypes.GT_Local, GameTypes.GT_Online, GameTypes.GT_Computer].map(shown)).toEqual([
    true,
    true,
    false,
  ]);
  guide.setRobotClassicStatus(true);
  expect(shown(GameTypes.GT_Computer)).toBe(false);
  guide.setRobotPropsStatus(true);
  expect(shown(GameTypes.GT_Computer)).toBe(true);
  guide.closeLocalModeTips();
  expect(shown(GameTypes.GT_Local)).toBe(false);
  gameModel.gameType = GameTypes.GT_MinimapOnline;
  guide.isNeedPrompt = 1;
  expect(shown(GameTypes.GT_MinimapOnline)).toBe(false);
});

test('the record against the computer ends with a win, or after eleven games', () => {
  const play = (type: GameTypes, wins: boolean[], read: () => number | null) =>
    wins.map((won) => {
      roster.LocalSaveWinPlayer = won ? [2, 0] : [2];
      guide.saveWinData(type);
      return read();
    });
  const { GT_Computer, GT_PropsComputer } = GameTypes;
  expect(play(GT_Computer, [false, false, true, true], LocalManager.getRobotClassic)).toEqual([
    100, 110, 121, 121,
  ]);
  expect(play(GT_PropsComputer, Array(12).fill(false), LocalManager.getRobotProps).slice(-3)).toEqual([
    190, 200, 200,
  ]);
});
