// The four game boards: one layout formula gives every square, and the pictures are drawn from the same squares.
// This file needs nothing but itself.
//
// A board is a regular polygon with an arm on every side, three lanes wide. The ring of squares runs round all arms;
// each middle lane is a seat's home column and ends in the centre. Between two arms lies a seat's house.
// Places are in design units on the game panel, y up. Angles are in degrees, clockwise; an arm with turn 0 points down.

const SQUARE = [[-34, 23], [-34, 92], [36, 92], [36, 23]];
const LARGE_SQUARE = [[-38.4, -30.5], [-38.4, 44.2], [36.4, 44.2], [36.4, -30.5]];

export const BOARDS = {
  classic: {
    seats: 4,
    arm: 6, // squares along an arm, and in a home column
    pitch: 47, // from square to square
    firstArm: 0, // turn of seat 0's arm
    safe: [0, 8], // steps from a start square to the safe squares
    lastId: 76, // of the ring square just behind seat 0's start
    centre: { x: 0, y: -15 }, // the ring's centre on the panel
    off: { x: 0, y: 0 }, // the ring's centre, seen from the middle of the picture
    size: 720, // of the picture
    rim: 6.5, // around the squares
    bulge: 0, // how much rounder the houses are than the rim
    corner: 46, // radius of a house's outer corner
    house: 299.1, // from the ring's centre to the middle of a house
    hollows: [SQUARE, SQUARE, SQUARE, SQUARE], // where the tokens stand in each seat's group
    hollow: 62, // width of one
    yard: { around: [[0, -49], [49, 0], [0, 49], [-49, 0]], margin: 20 }, // the white ground around a house's hollows
  },
  small: {
    seats: 4, arm: 3, pitch: 78, firstArm: 0, safe: [0], lastId: 40,
    centre: { x: 0, y: -15 }, off: { x: 0, y: 0 }, size: 720, rim: 8, bulge: 0, corner: 46, house: 330.9,
    hollows: [LARGE_SQUARE, LARGE_SQUARE, LARGE_SQUARE, LARGE_SQUARE], hollow: 66, yard: { around: [[0, -53], [53, 0], [0, 53], [-53, 0]], margin: 13 },
  },
  five: {
    seats: 5, arm: 6, pitch: 41.4, firstArm: -36, safe: [0, 8], lastId: 71,
    centre: { x: 2, y: -14.5 }, off: { x: 1.6, y: 0.6 }, size: 728, rim: 8, bulge: 0, corner: 248, house: 240,
    hollows: [
      [[-1, 3], [-1, 58], [-56, -17], [53, -17]], [[1, 0], [54, 17], [-34, 46], [-1, -60]], [[1, 8], [32, -40], [33, 54], [-56, -10]],
      [[0, 3], [-32, -43], [57, -15], [-32, 49]], [[-1, 7], [-54, 23], [1, -52], [33, 53]],
    ], hollow: 52, yard: { around: [[0, -52], [55, 24], [-55, 24]], margin: 5 },
  },
  six: {
    seats: 6, arm: 6, pitch: 41.4, firstArm: -30, safe: [0, 8], lastId: 84,
    centre: { x: 1.5, y: -10 }, off: { x: 1.5, y: 4.9 }, size: 780, rim: 2.5, bulge: 48, corner: 248, house: 277,
    hollows: [
      [[-1, 57], [-1, 3], [-50, -24], [44, -23]], [[1, 0], [49, 29], [-45, 29], [0, -51]], [[-4, 61], [45, -20], [1, 8], [-48, -18]],
      [[0, 2], [0, -52], [45, 31], [-46, 31]], [[2, 60], [-46, -21], [46, -21], [-1, 7]], [[-1, 7], [-49, 35], [43, 37], [-1, -46]],
    ], hollow: 50, yard: { around: [[0, -54], [46, 27], [-46, 27]], margin: 5 },
  },
};

const { PI, sin, cos, tan, atan2 } = Math;
const upTo = (n) => [...Array(n).keys()];
const armTurn = (board, seat) => board.firstArm + (seat * 360) / board.seats;
export const houseTurn = (board, seat) => armTurn(board, seat + 0.5);
export const innerEdge = (board) => (1.5 * board.pitch) / tan(PI / board.seats);
export const outerEdge = (board) => innerEdge(board) + board.arm * board.pitch;

/** The place `out` units from the ring's centre in the direction `turn`, and `aside` units clockwise of it. */
function place({ centre }, turn, out, aside = 0) {
  const a = (turn * PI) / 180;
  return { x: centre.x - out * sin(a) - aside * cos(a), y: centre.y - out * cos(a) + aside * sin(a) };
}

/**
 * All squares of a board; the square with id n is entry n - 1.
 * `seat`, `turn` and `colour` are those of its arm while the board is not turned; `way` points to the next square.
 * `steps[seat]` tells at which step that seat's path crosses it, from 1, or 0 for never.
 * A gate is the ring square in front of a home column.
 */
export function squares(board) {
  const { seats, arm, pitch, safe, lastId } = board;
  const lap = 2 * arm + 1, ringLength = seats * lap;
  const cell = (seat, row, lane) => {
    const turn = armTurn(board, seat);
    return { ...place(board, turn, innerEdge(board) + (row - 0.5) * pitch, lane * pitch), turn, seat, colour: (seat + 2) % seats };
  };

  // The ring as tokens walk it: out along an arm, across its end and in again, then on to the next arm.
  const ring = upTo(seats).flatMap((seat) => [
    ...upTo(arm).map((i) => cell(seat, i + 1, -1)),
    cell(seat, arm, 0),
    ...upTo(arm).map((i) => cell(seat, arm - i, 1)),
  ]);
  ring.push(...ring.splice(0, arm + 2)); // seat 0's start comes first
  ring.forEach((square, i) => {
    const next = ring[(i + 1) % ringLength], sinceStart = i % lap;
    square.way = (atan2(next.x - square.x, next.y - square.y) * 180) / PI;
    square.kind = sinceStart === 0 ? 'start' : safe.includes(sinceStart) ? 'safe' : sinceStart === lap - 2 ? 'gate' : 'ring';
    square.steps = upTo(seats).map((seat) => (i - seat * lap + ringLength + 1) % ringLength);
  });

  const home = upTo(seats).flatMap((seat) => upTo(arm).map((i) => ({
    ...cell(seat, arm - 1 - i, 0),
    way: armTurn(board, seat),
    kind: i === arm - 1 ? 'arrival' : 'home',
    steps: upTo(seats).map((other) => (other === seat ? ringLength + i : 0)),
  })));

  const last = ring.pop(), all = [...ring, ...home];
  all.splice(lastId - 1, 0, last);
  return all.map((square, i) => ({ id: i + 1, name: squareName(i + 1, square.steps), ...square }));
}

/** The square's name under "map_point": its id, then its step on every path that crosses it. */
function squareName(id, steps) {
  const parts = steps.flatMap((step, seat) => (step ? [`${seat + 1}.${step}`] : []));
  return (steps[0] ? parts : [`${parseInt(parts[0], 10)}.${id}`, ...parts]).join('-');
}

/** Each seat's house: the place of its token group, and of the four hollows on the panel. */
export function houses(board) {
  return board.hollows.map((hollows, seat) => {
    const middle = place(board, houseTurn(board, seat), board.house);
    const mean = (axis) => hollows.reduce((sum, hollow) => sum + hollow[axis], 0) / hollows.length;
    const group = { x: middle.x - mean(0), y: middle.y - mean(1) };
    return { group, hollows: hollows.map(([x, y]) => ({ x: group.x + x, y: group.y + y })) };
  });
}

/** Where the picture shows a square, seen from the picture's middle. */
export const drawnAt = ({ centre, off }, { x, y }) => ({ x: x - centre.x + off.x, y: y - centre.y + off.y });
