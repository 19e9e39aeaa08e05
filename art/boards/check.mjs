// Checks the layout of the boards: node boards/check.mjs
import assert from 'node:assert/strict';
import { BOARDS, drawnAt, squares } from './layout.mjs';

// `moved`: where the game puts the picture for each angle. `at`: places of some squares by name.
const STILL = { 0: [0, -15], 90: [0, -15], 180: [0, -15], 270: [0, -15] };
const CASES = {
  classic: {
    count: 76, path: 57, starts: [1, 14, 27, 40], safe: [1, 9, 14, 22, 27, 35, 40, 48], arrivals: [57, 63, 69, 75], moved: STILL,
    at: {
      '1.1-2.40-3.27-4.14': [-47, -297], '1.14-2.1-3.40-4.27': [-282, 32], '1.13-3.39-4.26': [-329, 32], '2.76-2.39-3.26-4.13': [-47, -344],
      1.52: [0, -297], 1.57: [0, -62], '2.58-2.52': [-282, -15],
    },
  },
  small: {
    count: 40, path: 30, starts: [1, 8, 15, 22], safe: [1, 8, 15, 22], arrivals: [30, 33, 36, 39], moved: STILL,
    at: { '1.1-2.22-3.15-4.8': [-78, -249], '2.40-2.21-3.14-4.7': [-78, -327], 1.28: [0, -249], '1.30': [0, -93], '2.31-2.28': [-234, -15] },
  },
  five: {
    count: 95, path: 70, starts: [1, 14, 27, 40, 53], safe: [1, 9, 14, 22, 27, 35, 40, 48, 53, 61], arrivals: [70, 77, 83, 89, 95],
    moved: { 0: [0, -15], 72: [1, -13], 144: [2, -13], 216: [3, -15], 288: [2, -17] },
    at: {
      '1.1-2.53-3.40-4.27-5.14': [128, -259], '1.14-2.1-3.53-4.40-5.27': [-191, -210], '2.71-2.52-3.39-4.26-5.13': [153, -292],
      1.65: [162, -234], '1.70': [40, -67],
    },
  },
  six: {
    count: 114, path: 83, starts: [1, 14, 27, 40, 53, 66], safe: [1, 9, 14, 22, 27, 35, 40, 48, 53, 61, 66, 74], arrivals: [83, 90, 96, 102, 108, 114],
    moved: { 0: [0, -15], 60: [-4, -11], 120: [-2, -7], 180: [3, -5], 240: [6, -9], 300: [5, -14] },
    at: { '1.1-2.66-3.53-4.40-5.27-6.14': [113, -285], '2.84-2.65-3.52-4.39-5.26-6.13': [133, -321], 1.78: [148, -264], 1.83: [45, -85] },
  },
};

const distance = (a, b) => Math.hypot(a.x - b.x, a.y - b.y);

for (const [name, want] of Object.entries(CASES)) {
  const board = BOARDS[name], all = squares(board), { seats } = board;
  const ids = (...kinds) => all.filter(({ kind }) => kinds.includes(kind)).map(({ id }) => id);
  assert.equal(all.length, want.count);
  assert.deepEqual([ids('start'), ids('start', 'safe'), ids('arrival')], [want.starts, want.safe, want.arrivals]);
  for (const [square, [x, y]] of Object.entries(want.at)) {
    const found = all.find((one) => one.name === square);
    assert(found && distance(found, { x, y }) < 1, `${name}: ${square}`);
  }

  for (let seat = 0; seat < seats; seat++) {
    const path = all.filter(({ steps }) => steps[seat]).sort((a, b) => a.steps[seat] - b.steps[seat]);
    assert.deepEqual(path.map(({ steps }) => steps[seat]), Array.from({ length: want.path }, (_, i) => i + 1));
    assert.deepEqual([path[0].id, path.at(-1).id], [want.starts[seat], want.arrivals[seat]]);
    assert(path.every((square, i) => i === 0 || distance(square, path[i - 1]) < board.pitch * 1.42), `${name}: seat ${seat} leaps`);
  }

  // For each own colour: turn the picture, move it, and look for the square under every token.
  let farthest = 0;
  for (let own = 0; own < seats; own++) {
    const angle = (((2 - own + seats) % seats) * 360) / seats, a = (angle * Math.PI) / 180, [dx, dy] = want.moved[angle];
    const drawn = all.map((square) => {
      const { x, y } = drawnAt(board, square);
      return { ...square, x: x * Math.cos(a) + y * Math.sin(a) + dx, y: y * Math.cos(a) - x * Math.sin(a) + dy };
    });
    for (const square of all) {
      const alike = drawn.filter(({ kind, colour }) => kind === square.kind && colour === (own + square.seat) % seats);
      farthest = Math.max(farthest, Math.min(...alike.map((one) => distance(one, square))));
    }
  }
  assert(farthest < 1.5, `${name}: a token stands ${farthest} units off its square`);
  console.log(`${name}: ${all.length} squares, tokens at most ${farthest.toFixed(2)} units off the drawn squares`);
}
