import { afterEach, beforeAll, expect, test } from 'vitest';
import { CustomConfigLoader } from '@/core/config/CustomConfigLoader';
import { PLAYER_TYPE } from '@/core/const/ConstDefine';
import { GameTypes, Status } from '@/core/const/PublicEnum';
import { DataModelManager } from '@/core/model/DataModelManager';
import { resources, setRandomSource } from '@/engine';
import { ComputerCtrl } from '@/match/ctrl/ComputerCtrl';
import { OfflineCtrl } from '@/match/ctrl/OfflineCtrl';
import { getProbabilityDice } from '@/match/dice/localDice';
import { OfflineProbabilityModel } from '@/match/dice/OfflineProbabilityModel';
import { seed, until } from '../harness';
import { openTable, put } from './table';

const { PT_NORMAL, PT_ROBOT } = PLAYER_TYPE;
const game = DataModelManager.getModel('GameInfoModel');
const roster = DataModelManager.getModel('PlayerInfoModel');

/** The next draws, in percent; a choice among n things takes the one at this part of them. */
function draw(...percent: number[]): void {
  setRandomSource(() => {
    const next = percent.shift();
    if (next === undefined) throw new Error('one draw too many');
    return (next + 0.5) / 100;
  });
}

beforeAll(async () => {
  await Promise.all(
    ['match/img_pawn_green', 'dice/dice_roll_1', 'common/glow'].map((frame) => resources.preloadFrame(frame)),
  );
  OfflineProbabilityModel.loadConfig();
  await until(() => OfflineProbabilityModel.getPersonData());
});
afterEach(() => seed(1));

/** A match that is set up, without its views. */
function open(gameType: GameTypes, playerTypes: number[], level = 3): OfflineCtrl {
  const { board } = openTable(gameType, playerTypes.length);
  game.gameInfo = {
    gameType,
    playerNum: playerTypes.length,
    color: 2,
    names: [],
    playerTypes,
    robotLevel: playerTypes.map(() => level).concat([level, level]),
  };
  roster.playerInfoItemList = [];
  roster.InitOfflinePlayerInfo();
  const ctrl = gameType === GameTypes.GT_Computer ? new ComputerCtrl() : new OfflineCtrl();
  ctrl.checkerBoard = board;
  return ctrl;
}

test.each([
  ['10,10,10,10,10,50', [11, 10, 10, 10, 10, 49]],
  ['1,1,1,1,1,95', [2, 1, 1, 1, 1, 94]],
  ['0,0,0,0,0,100', [1, 0, 0, 0, 0, 99]],
  ['15,15,15,17,20,18', [16, 15, 15, 17, 20, 17]],
  ['16.67,16.67,16.67,16.67,16.67,16.67', [17, 16, 16, 16, 16, 19]],
])('of a hundred draws the weights %s give %j', (text, expected) => {
  const [weights] = OfflineProbabilityModel.parseTakeOffProbability(text);
  const faces = [0, 0, 0, 0, 0, 0];
  for (let percent = 0; percent < 100; percent++) {
    draw(percent);
    faces[getProbabilityDice(weights) - 1]!++;
  }
  expect(faces).toEqual(expected);
});

test('whoever cannot get out is helped more with every failure', () => {
  const ctrl = open(GameTypes.GT_Local, [PT_NORMAL, PT_NORMAL]);
  draw(5, 5, 5, 5, 5);
  expect([1, 2, 3, 4, 5].map(() => ctrl.getDiceCountByStatus(0))).toEqual([1, 1, 5, 6, 1]);
});

test('whoever is home and plays for his partner rolls as on the board', () => {
  const ctrl = open(GameTypes.GT_TeamUpLocal, [PT_NORMAL, PT_NORMAL, PT_NORMAL, PT_NORMAL]);
  for (const chess of ctrl.checkerBoard.getPlayerChess(0)) {
    ctrl.checkerBoard.updateChessStatus(0, chess, Status.Arrived, 56);
  }
  draw(60);
  expect(ctrl.getDiceCountByStatus(0)).toBe(4);
});

test.each([
  { who: 'a person', level: 1, draws: [0, 30], roll: 3 },
  { who: 'a person', level: 1, draws: [0, 31, 0], roll: 1 },
  { who: 'a person', level: 3, draws: [0, 0], roll: 3 },
  { who: 'a person', level: 3, draws: [0, 1, 99], roll: 6 },
])('$who at level $level with the draws $draws rolls $roll', ({ level, draws, roll }) => {
  const ctrl = open(GameTypes.GT_Computer, [PT_NORMAL, PT_ROBOT], level);
  put(ctrl.checkerBoard, 0, 0, 28);
  put(ctrl.checkerBoard, 2, 0, 5);
  draw(...draws);
  expect(ctrl.getDiceCountByStatus(0)).toBe(roll);
});

test.each([
  { level: 1, draws: [0, 60, 0], roll: 1 },
  { level: 1, draws: [0, 60, 45], roll: 4 },
  { level: 3, draws: [0, 10, 0], roll: 1 },
  { level: 3, draws: [0, 11, 40], roll: 3 },
])(
  'a computer player of level $level that could capture the person draws $draws and rolls $roll',
  ({ level, draws, roll }) => {
    const ctrl = open(GameTypes.GT_Computer, [PT_NORMAL, PT_ROBOT], level);
    put(ctrl.checkerBoard, 0, 0, 31);
    put(ctrl.checkerBoard, 2, 0, 2);
    draw(...draws);
    expect(ctrl.getDiceCountByStatus(2)).toBe(roll);
  },
);

test('a computer player does not spare another one', () => {
  const ctrl = open(GameTypes.GT_Computer, [PT_NORMAL, PT_ROBOT, PT_ROBOT, PT_ROBOT], 1);
  put(ctrl.checkerBoard, 1, 0, 18);
  put(ctrl.checkerBoard, 2, 0, 2);
  draw(0);
  expect(ctrl.getDiceCountByStatus(2)).toBe(1);
});

test('a damaged table of the server leaves the shipped one in use', async () => {
  const served = CustomConfigLoader.getConfigByKey;
  CustomConfigLoader.getConfigByKey = (() => ({ Person: {} })) as typeof served;
  OfflineProbabilityModel.loadConfig();
  CustomConfigLoader.getConfigByKey = served;
  await until(() => resources.pending === 0);
  expect(OfflineProbabilityModel.getPersonData()?.moveProbability).toEqual([15, 15, 15, 17, 20, 18]);
  expect(OfflineProbabilityModel.getRobotData(4, 1)?.avoidKick).toBe(60);
  expect(OfflineProbabilityModel.getRobotData(4, 4)).toBeUndefined();
});
