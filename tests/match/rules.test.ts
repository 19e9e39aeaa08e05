import { beforeAll, expect, test } from 'vitest';
import { GameTypes, PlayerStates } from '@/core/const/PublicEnum';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { UIManager } from '@/core/ui/UIManager';
import { type GameNode, input, Label } from '@/engine';
import { find, startGame, until, wait } from '../harness';
import { board, canRoll, choices, choose, dice, game, openMatch, place, places, roll, roster } from './play';

beforeAll(startGame, 60_000);

test('a six takes a token out and rolls again, another roll moves it, and the turn passes', async () => {
  await openMatch({ playerNum: 2 });
  expect(game.playerColor).toBe(2);
  await roll(0, 6);
  expect(choices(0)).toEqual([0, 1, 2, 3]);
  await choose(0, 2);
  await wait(0.3);
  expect(places(0)).toEqual([-1, -1, 0, -1]);
  expect(canRoll()).toBe(0);
  await roll(0, 3);
  await wait(0.5);
  expect(places(0)).toEqual([-1, -1, 3, -1]);
  expect(canRoll()).toBe(2);
});

test('two fingers roll once, and move one token', async () => {
  await openMatch({ playerNum: 2 });
  place(0, 10, 30);
  const withTwoFingers = (nodes: GameNode[]) => {
    const touches = nodes.map((node) => node.middle);
    for (const [id, { x, y }] of touches.entries()) input.down(id, x, y);
    for (const [id, { x, y }] of touches.entries()) input.up(id, x, y);
  };
  game.GMDiceCount = 2;
  withTwoFingers([dice().throwBtn.node, dice().throwBtn.node]);
  game.GMDiceCount = 0;
  await wait(1);
  expect(roster.getPlayer(0)?.CastCount).toBe(1);
  withTwoFingers(
    board()
      .getPlayerChess(0)
      .slice(0, 2)
      .map(({ node }) => node),
  );
  await until(() => canRoll() === 2, 2);
  await wait(1);
  expect([places(0), canRoll()]).toEqual([[12, 30, -1, -1], 2]);
});

test('the third six in a row moves nothing and ends the turn', async () => {
  await openMatch({ playerNum: 2 });
  place(0, 10, 20);
  await roll(0, 6);
  await choose(0, 0);
  await roll(0, 6);
  await choose(0, 0);
  await roll(0, 6);
  expect(places(0)).toEqual([22, 20, -1, -1]);
  await until(() => canRoll() === 2, 1);
});

test.each([
  { why: 'a six that nobody can use', tokens: [52, 53, 56, 56], face: 6, next: 2 },
  { why: 'a roll that leads past home', tokens: [53, 56], face: 5, next: 2 },
  { why: 'nothing on the board', tokens: [], face: 4, next: 2 },
  { why: 'the only token in the base', tokens: [52, 53, 56], face: 6, next: 0, after: [52, 53, 56, 0] },
  {
    why: 'the only token that can move',
    tokens: [51, 10],
    face: 6,
    next: 0,
    chosen: 1,
    after: [51, 16, -1, -1],
  },
  { why: 'two tokens on one square', tokens: [10, 10, 56], face: 2, next: 2, after: [10, 12, 56, -1] },
])('$why: $face is played without a question', async ({ tokens, face, next, chosen, after }) => {
  await openMatch({ playerNum: 2 });
  place(0, ...tokens);
  await roll(0, face);
  if (chosen !== undefined) await choose(0, chosen);
  await until(() => canRoll() === next, 2);
  if (after) expect(places(0)).toEqual(after);
});

test.each([
  { why: 'a lone token', victims: [2], moved: 28, lost: [-1, -1, -1, -1], next: 0 },
  { why: 'a pair', victims: [2, 2], moved: 28, lost: [2, 2, -1, -1], next: 2 },
  { why: 'a token on a star', victims: [8], moved: 34, lost: [8, -1, -1, -1], next: 2 },
])('$why is met', async ({ victims, moved, lost, next }) => {
  await openMatch({ playerNum: 2 });
  place(0, moved - 4);
  place(2, ...victims);
  await roll(0, 4);
  await until(() => canRoll() === next, 3);
  expect(places(0)[0]).toBe(moved);
  await wait(3);
  expect(places(2)).toEqual(lost);
  const captured = next === 0 ? 1 : 0;
  expect([roster.getPlayer(0)?.KickCount, roster.getPlayer(2)?.BeKickedCount]).toEqual([captured, captured]);
});

test('a six that captures earns one more roll, not two', async () => {
  await openMatch({ playerNum: 2 });
  place(0, 22, 5, 6, 7);
  place(2, 2);
  await roll(0, 6);
  await choose(0, 0);
  await roll(0, 1);
  await choose(0, 1);
  await until(() => canRoll() === 2, 1);
});

test('the match ends when all but one have finished, and another one begins', async () => {
  await openMatch({ playerNum: 4 });
  for (const seat of [0, 1, 2, 3]) place(seat, 56, 56, 56, 50 + seat);
  await roll(0, 1);
  await roll(1, 2);
  await roll(2, 4);
  await roll(3, 1);
  await roll(0, 5);
  await until(() => canRoll() === 1, 2);
  expect(roster.winID).toEqual([2, 0]);
  await roll(1, 3);
  await wait(1);
  expect([game.isFinishGame, roster.winID]).toEqual([true, [2, 0, 1, 3]]);
  expect(roster.players().map(({ rank, isWin }) => [rank, isWin])).toEqual([
    [1, 1],
    [2, 1],
    [0, 1],
    [3, 2],
  ]);
  expect(canRoll()).toBeUndefined();
  await until(() => UIManager.getInstance().getCurWindow(windowID.WindowID_LocalGameOver), 1);
  MessageCenter.sendMessage('OnReplayGame');
  await until(() => canRoll() === 0, 1);
  expect([0, 1, 2, 3].flatMap(places)).toEqual(Array(16).fill(-1));
  expect(roster.winID).toEqual([]);
});

test('the computer players are placed when the last person has finished', async () => {
  await openMatch({ playerNum: 4, playerTypes: [1, 2, 1, 2] });
  place(0, 56, 56, 56, 55);
  place(2, 56, 56, 56, 55);
  await roll(0, 1);
  await roll(2, 1);
  await until(() => game.isFinishGame, 2);
  expect(roster.winID).toEqual([0, 2, 1, 3]);
});

test('a player who is logged in sees what a capture of the computer is worth', async () => {
  game.userUin = 1000007;
  await openMatch({ gameType: GameTypes.GT_Computer, playerNum: 2, playerTypes: [1, 2] });
  place(0, 24);
  place(2, 2);
  await roll(0, 4);
  await wait(2.2);
  game.userUin = '';
  expect(find('FX_EXPAni/FX_EXP/FX_EXP').getComponent(Label)?.text).toBe('EXP+2');
});

test('against the computer the match ends with its player', async () => {
  await openMatch({ gameType: GameTypes.GT_Computer, playerNum: 4, playerTypes: [1, 2, 2, 2] });
  place(0, 56, 56, 56, 55);
  await roll(0, 1);
  await until(() => game.isFinishGame, 1);
  expect([roster.winID, roster.loseID]).toEqual([[0], [1, 2, 3]]);
  await until(() => UIManager.getInstance().getCurWindow(windowID.WindowID_GameOver), 1.2);
});

test('whoever is home plays on for his partner until all eight tokens are home', async () => {
  await openMatch({ gameType: GameTypes.GT_TeamUpLocal, playerNum: 4 });
  place(0, 56, 56, 56, 54);
  place(2, 56, 56, 56);
  await roll(0, 2);
  await roll(0, 6);
  await until(() => places(2)[3] === 0, 1);
  expect(roster.getPlayerState(2)).toBe(PlayerStates.PS_Wait);
  await roll(0, 4);
  await wait(1);
  expect(places(2)[3]).toBe(4);
  for (const seat of [1, 2, 3]) {
    await roll(seat, 1);
    await wait(0.5);
  }
  expect(places(2)[3]).toBe(5);
  place(2, 56, 56, 56, 55);
  await roll(0, 1);
  await until(() => game.isFinishGame, 1);
  expect(roster.winID).toEqual([0, 2]);
});

// The match goes on behind the question whom to remove.
test.each([
  { when: 'thinks', seconds: 0.3 },
  { when: 'rolls', seconds: 0.7 },
  { when: 'is about to move', seconds: 1.3 },
  { when: 'walks', seconds: 1.8 },
])(
  'a computer player that is removed while it $when leaves the next one a turn of his own',
  async ({ seconds }) => {
    await openMatch({ playerNum: 4, playerTypes: [1, 2, 1, 2] });
    place(1, 10);
    await roll(0, 1);
    await until(() => game.CurSeat === 1, 1);
    game.GMDiceCount = 5;
    await wait(seconds);
    game.GMDiceCount = 0;
    MessageCenter.sendMessage('OnOtherExit', { localseatID: 1, isFinishedGame: false });
    await until(() => canRoll() === 2, 1);
    await wait(2);
    expect([canRoll(), game.DiceCount[2], places(1), places(2)]).toEqual([
      2,
      undefined,
      Array(4).fill(-1),
      Array(4).fill(-1),
    ]);
    await roll(2, 6);
    expect(choices(2)).toHaveLength(4);
  },
);

test('once only two are left nobody more can be removed, and one winner is enough', async () => {
  await openMatch({ playerNum: 3 });
  MessageCenter.sendMessage('OnOtherExit', { localseatID: 0, isFinishedGame: false });
  await until(() => canRoll() === 1, 1);
  place(1, 56, 56, 56, 55);
  await roll(1, 1);
  await until(() => game.isFinishGame, 1);
  expect(roster.winID).toEqual([1, 2, 0]);
  MessageCenter.sendMessage('OnOtherExit', { localseatID: 2, isFinishedGame: false });
  expect(roster.getPlayerState(2)).not.toBe(PlayerStates.PS_Leave);
});
