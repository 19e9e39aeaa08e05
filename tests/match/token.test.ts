/*
 * Checks a single token: its way along the path, how a touch chooses it, its entrance, its shield
 * and its animations. Tokens come from the real prefab and stand in the running scene, while board
 * is a plain object with just the models, the view and the list of tokens. That list and the scene
 * are emptied before each test. Choices and the end of the entrance are told through
 * MessageCenter, and animations need wait to go on.
 */
import { beforeEach, expect, test } from 'vitest';
import { GameTypes, Status } from '@/core/const/PublicEnum';
import { MessageCenter } from '@/core/event/MessageCenter';
import { DataModelManager } from '@/core/model/DataModelManager';
import { input, instantiate, resources, world } from '@/engine';
import type { Checkerboard } from '@/match/board/Checkerboard';
import { touch, wait } from '../harness';
import '@/match/state/PlayerInfoModel';
import { Chess } from '@/match/token/Chess';
import { Token } from '@/match/token/Token';
import { tokenClips } from '@/match/token/tokenClips';

const gameModel = DataModelManager.getModel('GameInfoModel');
const playerModel = DataModelManager.getModel('PlayerInfoModel');
/**
 * Kept apart from board so that a test can switch isTrust, which beforeEach puts back.
 */
const localPlayerView = { isTrust: false };
const tokens: Chess[] = [];
/**
 * Answers from the tokens made so far, so a token knows only those created before the question.
 */
const getPlayerChess = (seat: number) => tokens.filter((chess) => chess.seatId === seat);
const board = { gameModel, playerModel, localPlayerView, getPlayerChess } as unknown as Checkerboard;

await resources.preloadFrame('match/img_pawn_green');

beforeEach(() => {
  world.root.destroyAllChildren();
  tokens.length = 0;
  localPlayerView.isTrust = false;
  gameModel.gameType = GameTypes.GT_Local;
  gameModel.reconnectState = false;
});

function token(seat = 0, index = 0): Chess {
  const node = instantiate(Token({ board: 'classic' }));
  // Touches find a token by this name, so tokens touched in one test need different indexes.
  node.name = `token${index}`;
  const chess = node.getComponent(Chess)!;
  chess.Init(board, seat, index);
  world.root.addChild(node);
  tokens.push(chess);
  return chess;
}

test('a token stays on its path, and forgets its last move at home', () => {
  const chess = token();
  chess.GridIndex = 60;
  chess.BeginMoveIndex = 50;
  // 56 is the last place of the path, so 60 is cut down to it.
  expect(chess.GridIndex).toBe(56);
  chess.GridIndex = 0;
  expect(chess.BeginMoveIndex).toBe(0);
});

test('a token that may be chosen is chosen through one that may not', async () => {
  const chosen: number[] = [];
  MessageCenter.addListen(chosen, ({ chessIndex }) => chosen.push(chessIndex), 'MsgID_MoveChess');
  const below = token(0, 2);
  below.CanClick(0);
  // Lies right on top of the other token but was never made clickable, so the touch must pass
  // through it.
  token(1, 3).node.zIndex = below.node.zIndex + 1;
  await wait(0.1);
  await touch('token2');
  below.CanNotClick();
  // With both tokens closed to clicks nothing takes the touch, and the list keeps its single
  // entry.
  await expect(touch('token2')).rejects.toThrow();
  MessageCenter.delListen(chosen);
  expect(chosen).toEqual([2]);
});

test('a finger that covers two tokens means the nearer one', async () => {
  const chosen: number[] = [];
  MessageCenter.addListen(chosen, ({ chessIndex }) => chosen.push(chessIndex), 'MsgID_MoveChess');
  const [behind, inFront] = [token(0, 1), token(0, 2)];
  behind.node.y = 40;
  inFront.node.zIndex = behind.node.zIndex + 1;
  for (const chess of [behind, inFront]) chess.CanClick(0);
  await wait(0.1);
  for (const y of [40, 30]) {
    // The input finds the front token both times, so the choice between the two is made
    // afterwards. It does not go by the y of the nodes: at 30 the finger is 10 from the one behind
    // and 30 from the front one, which is still meant.
    expect(input.down(1, 0, y)).toBe(inFront.node);
    input.up(1, 0, y);
  }
  MessageCenter.delListen(chosen);
  expect(chosen).toEqual([1, 2]);
});

test('nothing shines while the server plays for the player', () => {
  localPlayerView.isTrust = true;
  const chess = token();
  chess.CanClick(0);
  // The token stays clickable; only the ring and the animation are left out.
  expect([chess.button.interactable, chess.roundSprite.active, chess.ani.isPlaying]).toEqual([
    true,
    false,
    false,
  ]);
});

test('the last token of this player tells once that all have appeared', async () => {
  let told = 0;
  // Three tokens appear, but only the one with index 3 of seat 0 may tell.
  MessageCenter.addListen(board, () => told++, 'RuChangAniFinished');
  for (const [seat, index] of [
    [0, 2],
    [0, 3],
    [1, 3],
  ] as const)
    token(seat, index).GameStart();
  await wait(2);
  // After a reconnection the same token appears without telling again.
  gameModel.reconnectState = true;
  token(0, 3).GameStart();
  await wait(2);
  MessageCenter.delListen(board);
  expect(told).toBe(1);
});

test('a shield is remembered in the base, seen on the way, and gone at home', async () => {
  const chess = token();
  const shield = chess.protectiveCover!;
  chess.OpenProtectiveCover();
  // The switch is on while the picture stays hidden, since the token has not left its base.
  expect([chess.ProtectiveCoverSwitch, shield.active]).toEqual([1, false]);
  chess.SetActive();
  chess.GridIndex = 5;
  chess.OpenProtectiveCover();
  await wait(1);
  expect([shield.active, chess.shieldAni!.current]).toEqual([true, 'Props_Shield']);
  // Arriving takes the shield away, and opening it once more must not bring it back.
  chess.SetArrived();
  chess.OpenProtectiveCover();
  await wait(1);
  expect([chess.CurrentStatus, shield.active]).toEqual([Status.Arrived, false]);
});

test('a reset token is at rest', async () => {
  const chess = token();
  chess.ani.play('UI_Chess_ChessCrash_UnderAttack');
  chess.shine('FX_shouji');
  // Stops within the crash clip, which lasts at least 0.35 s, so the reset meets a token in
  // motion.
  await wait(0.3);
  expect(chess.light?.node.opacity).toBe(255);
  chess.ResetAni();
  // Time goes on after the reset, to show that no animation moves the token again.
  await wait(0.5);
  const { x, y, rotation, scaleX, scaleY } = chess.aniSprite;
  expect([x, y, rotation, scaleX, scaleY]).toEqual([0, 0, 0, 1, 1]);
  expect([chess.light?.node.opacity, chess.smokeNode.opacity]).toEqual([0, 0]);
});

// What the board does at the same time, in seconds.
test.each([
  ['UI_Chess_MoveOn', 0, 0.16],
  ['UI_Chess_TakeOff', 0, 0.29],
  ['UI_Chess_ChessCrash_UnderAttack', 0.35, 0.5],
  ['UI_Chess_Tilt_Right', 0, 0.5],
  ['UI_Chess_ruchang', 0, 0.9],
])('%s lasts from %f to %f s', (clip, least, most) => {
  // Only the crash has a lower limit, as it must not end before 0.35 s; the others just have to be
  // over in time.
  const { seconds } = tokenClips[clip]!;
  expect(seconds).toBeGreaterThanOrEqual(least);
  expect(seconds).toBeLessThanOrEqual(most);
});
