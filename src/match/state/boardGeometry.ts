import type { BoardName } from '@/core/const/gameModes';
import type { Point } from '@/engine';

/** A place and the turn of what stands there, in degrees. */
export interface Placing extends Point {
  angle: number;
}

/** Everything that differs from board to board. A square index counts from 0; the square's id is one more. */
export interface BoardGeometry {
  /** Seats that the board has. */
  playerMaxCount: number;
  /** Squares on one seat's path: the ring squares that it walks, and its home column. */
  playerMaxGrid: number;
  /** Squares of the ring. */
  gridRoundCount: number;
  /** Id of the ring's last square, just behind the first path's start. */
  gridRoundLastNum: number;
  /** Ring squares from one seat's start to the next one's. */
  playerSpaceGridCount: number;
  /** Indices of the safe squares. */
  specialPoints: readonly number[];
  /** Indices of the squares that hold an item when a local power game begins. */
  firstGeneratePropsPoint: readonly number[];
  /** Items on the board when a local power game begins. */
  firstGeneratePropsCount: number;
  /** Indices of the squares that never hold an item. */
  notGeneratePropsPoint: readonly number[];
  /** How far two tokens on one square stand from its middle. */
  chessOffSet: number;
  /** Degrees from one seat to the next. */
  checkerboardRotation: number;
  /** Degrees that the board is turned by before it is turned for a player. */
  checkerboardInitRotation: number;
  /** Prefab and component of the game panel. */
  gamePanelName: string;
  /** Prefab, node and component of the seats' views. */
  playerManagerName: string;
  /** Component of the items in power games. */
  propsComponentName: string;
  /** The board's picture, below "checkboard/". */
  checkboardName: string;
  /** Frames of the tokens by colour. */
  chessUrl: readonly string[];
  /** Frames of a base's hollows by colour. */
  grooveUrl: readonly string[];
  /** Where the four tokens of each seat stand in its base. */
  beginPos: readonly (readonly Point[])[];
  /** Where the hint stands that asks for a roll, beside the die. */
  diceHintPos: Placing;
  /** Where an item's use is shown, by seat. */
  propsAniInfoPositon: readonly Point[];
  /** The arrows of the beginner's tip about safe squares. */
  safeGridPosArr: readonly Placing[];
}

type Pair = readonly [x: number, y: number];

const points = (...pairs: Pair[]): Point[] => pairs.map(([x, y]) => ({ x, y }));
const placed = (...places: (readonly [x: number, y: number, angle?: number])[]): Placing[] =>
  places.map(([x, y, angle = 0]) => ({ x, y, angle }));

const colours = ['green', 'yellow', 'blue', 'red', 'orange', 'purple'];
const frames = (seats: number, before: string, after = '') =>
  colours.slice(0, seats).map((colour) => before + colour + after);

const classic: BoardGeometry = {
  playerMaxCount: 4,
  playerMaxGrid: 57,
  gridRoundCount: 52,
  gridRoundLastNum: 76,
  playerSpaceGridCount: 13,
  specialPoints: [0, 8, 13, 21, 26, 34, 39, 47],
  firstGeneratePropsPoint: [8, 21, 34, 47],
  firstGeneratePropsCount: 10,
  notGeneratePropsPoint: [0, 13, 26, 39],
  chessOffSet: 10,
  checkerboardRotation: 90,
  checkerboardInitRotation: 180,
  gamePanelName: 'GamePanel',
  playerManagerName: 'PlayerManager',
  propsComponentName: 'PropsComponent',
  checkboardName: 'img_chessboard_playing',
  chessUrl: frames(4, 'img_pawn_'),
  grooveUrl: frames(4, 'img_chessboard_groove_', '_playing'),
  beginPos: Array(4).fill(points([-34, 23], [-34, 92], [36, 92], [36, 23])),
  diceHintPos: { x: -210, y: 0, angle: 90 },
  propsAniInfoPositon: points([-155, -315], [-155, 290], [155, 290], [155, -315]),
  safeGridPosArr: placed(
    [-46, -296],
    [-235, -61],
    [-282, 33],
    [-47, 220],
    [46, 268],
    [235, 32],
    [282, -61],
    [48, -249],
  ),
};

const small: BoardGeometry = {
  ...classic,
  playerMaxGrid: 30,
  gridRoundCount: 28,
  gridRoundLastNum: 40,
  playerSpaceGridCount: 7,
  specialPoints: [0, 7, 14, 21],
  chessOffSet: 12.5,
  gamePanelName: 'MiniGamePanel',
  checkboardName: 'img_chessboard_mini_playing',
  chessUrl: frames(4, 'img_pawn_big_'),
  grooveUrl: frames(4, 'img_chessboard_mini_groove_', '_playing'),
  beginPos: Array(4).fill(points([-38.4, -30.5], [-38.4, 44.2], [36.4, 44.2], [36.4, -30.5])),
  safeGridPosArr: placed([-79, -248], [-234, 66], [78, 220], [235, -90]),
};

const five: BoardGeometry = {
  ...classic,
  playerMaxCount: 5,
  playerMaxGrid: 70,
  gridRoundCount: 65,
  gridRoundLastNum: 71,
  specialPoints: [...classic.specialPoints, 52, 60],
  firstGeneratePropsPoint: [8, 21, 34, 47, 60],
  firstGeneratePropsCount: 12,
  notGeneratePropsPoint: [0, 13, 26, 39, 52],
  checkerboardRotation: 72,
  checkerboardInitRotation: 144,
  gamePanelName: 'FiveGamePanel',
  playerManagerName: 'FivePlayerManager',
  propsComponentName: 'FivePropsComponent',
  checkboardName: 'checkerboard_five_local',
  chessUrl: frames(5, 'img_pawn_'),
  grooveUrl: frames(5, 'img_chessboard_groove_', '_playing'),
  beginPos: [
    points([-1, 3], [-1, 58], [-56, -17], [53, -17]),
    points([1, 0], [54, 17], [-34, 46], [-1, -60]),
    points([1, 8], [32, -40], [33, 54], [-56, -10]),
    points([0, 3], [-32, -43], [57, -15], [-32, 49]),
    points([-1, 7], [-54, 23], [1, -52], [33, 53]),
  ],
  diceHintPos: { x: -212, y: 7, angle: 90 },
  propsAniInfoPositon: points([3, -260], [-225, -91], [-136, 179], [149, 184], [233, -96]),
  safeGridPosArr: placed(
    [127, -259, 324],
    [-99, -224, 36],
    [-191, -210, 36],
    [-232, 18, 108],
    [-244, 110, 108],
    [-38, 216, 180],
    [45, 255, 180],
    [208, 96, 254],
    [274, 31, 254],
    [170, -176, 324],
  ),
};

const six: BoardGeometry = {
  ...five,
  playerMaxCount: 6,
  playerMaxGrid: 83,
  gridRoundCount: 78,
  gridRoundLastNum: 84,
  specialPoints: [...five.specialPoints, 65, 73],
  firstGeneratePropsPoint: [8, 21, 34, 47, 60, 73],
  firstGeneratePropsCount: 14,
  notGeneratePropsPoint: [0, 13, 26, 39, 52, 65],
  checkerboardRotation: 60,
  checkerboardInitRotation: 120,
  gamePanelName: 'SixGamePanel',
  playerManagerName: 'SixPlayerManager',
  propsComponentName: 'SixPropsComponent',
  checkboardName: 'checkerboard_six_local',
  chessUrl: frames(6, 'img_pawn_'),
  grooveUrl: frames(6, 'img_chessboard_groove_', '_playing'),
  beginPos: [
    points([-1, 57], [-1, 3], [-50, -24], [44, -23]),
    points([1, 0], [49, 29], [-45, 29], [0, -51]),
    points([-4, 61], [45, -20], [1, 8], [-48, -18]),
    points([0, 2], [0, -52], [45, 31], [-46, 31]),
    points([2, 60], [-46, -21], [46, -21], [-1, 7]),
    points([-1, 7], [-49, 35], [43, 37], [-1, -46]),
  ],
  propsAniInfoPositon: points([4, -278], [-237, -152], [-232, 135], [9, 267], [243, 125], [257, -153]),
  safeGridPosArr: placed(
    [113, -285, 330],
    [-88, -248, 30],
    [-181, -243, 30],
    [-251, -52, 90],
    [-292, 33, 90],
    [-161, 190, 150],
    [-110, 266, 150],
    [91, 230, 210],
    [184, 224, 210],
    [255, 30, 270],
    [295, -52, 270],
    [163, -208, 330],
  ),
};

export const boardGeometry: Readonly<Record<BoardName, BoardGeometry>> = { classic, small, five, six };

const upright = { x: 0, y: -15 };

/** Where the board's picture goes at an angle, so that its squares stay under the tokens; `upright` for the rest. */
const picturePlaces: Record<BoardName, Record<number, Point>> = {
  classic: {},
  small: {},
  five: { 72: { x: 1, y: -13 }, 144: { x: 2, y: -13 }, 216: { x: 3, y: -15 }, 288: { x: 2, y: -17 } },
  six: {
    60: { x: -4, y: -11 },
    120: { x: -2, y: -7 },
    180: { x: 3, y: -5 },
    240: { x: 6, y: -9 },
    300: { x: 5, y: -14 },
  },
};

/** The place of a board's picture when it is turned by so many degrees. */
export function picturePlace(board: BoardName, degrees: number): Point {
  return picturePlaces[board][((degrees % 360) + 360) % 360] ?? upright;
}
