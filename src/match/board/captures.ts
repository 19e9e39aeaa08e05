/*
 * Plays the capture of a token, from the blow to its landing in the base. The square's index gives
 * a direction, the token is pushed that way, and when its clip has ended it starts home through
 * the board's ReturnBPAni. The walk back repeats one step until the path index is 0, then the
 * token leaps to its own place in the base. Each stage starts from the callback of the one before,
 * so a callback that is not called ends the chain.
 */
import { UISoundManager } from '@/core/audio/UISoundManager';
import { AudioEffectName } from '@/core/const/AudioEffectName';
import { ConstDefine } from '@/core/const/ConstDefine';
import { TimerManager } from '@/core/util/TimerManager';
import { UITool } from '@/core/util/UITool';
import { call, delay, moveTo, scaleTo, sequence, sound, together } from '@/engine';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import type { Chess } from '../token/Chess';
import { ChessEmojiPool } from '../token/ChessEmojiPool';
import { playThen } from '../token/playThen';
import type { Checkerboard } from './Checkerboard';

/** Seconds of the knock-back, of each square on the way home, and of the last leap into the base. */
const seconds = { shock: 0.1, knock: 0.25, square: 0.01, leap: 0.16 };

/** Seconds after which the sound of the way home is cut. */
const RETURN_SOUND = 0.65;

const CRYING_EMOJI = 8;

/** Where a token is knocked to from the square indices up to `last`. */
const directions = [
  { last: -1, direction: 1 },
  { last: 9, direction: -1 },
  { last: 10, direction: -2 },
  { last: 35, direction: 1 },
  { last: 36, direction: 2 },
  { last: Number.POSITIVE_INFINITY, direction: -1 },
];

/**
 * With y pointing up, 1 knocks to the right, -1 to the left, 2 down and -2 up. The negative
 * directions also flip the token.
 */
const knocks = new Map([
  [1, { dx: 60, dy: -10, mirrored: false }],
  [-1, { dx: -60, dy: -10, mirrored: true }],
  [2, { dx: 0, dy: -60, mirrored: false }],
  [-2, { dx: 0, dy: 60, mirrored: true }],
]);

export function kickDirection(board: Checkerboard, seat: number, chess: Chess): number {
  const index = (board.squareAt(seat, chess.GridIndex)?.ID ?? 0) - 1;
  if (index <= 0 || index >= board.gameModel.playerMaxGrid)
    MirvoFacade.getLogger().info(`getKickAnim at square ${index} of seat ${seat}`);
  // The first entry that reaches the index wins, so the list must stay in ascending order. Id 10
  // is index 9 and gives -1, id 11 is index 10 and gives -2. A missing square counts as index -1
  // and gives 1.
  return directions.find(({ last }) => index <= last)?.direction ?? 1;
}

export function knockBack(board: Checkerboard, direction: number, chess: Chess, farthest: Chess): void {
  const { node } = chess;
  const knock = knocks.get(direction) ?? { dx: 60, dy: -10, mirrored: false };
  const side = knock.mirrored ? -1 : 1;
  UISoundManager.getInstance().playEffect(AudioEffectName.Effect_chess_hit);
  if (knock.mirrored) node.scaleX = -1;
  node.stopAllActions();
  // The scale ends at -1 for a flipped token, so the flip lasts through the push instead of being
  // turned back by it.
  node.runAction(
    sequence(
      delay(seconds.shock),
      together(moveTo(seconds.knock, node.x + knock.dx, node.y + knock.dy), scaleTo(seconds.knock, side, 1)),
    ),
  );
  chess.SetCallback();
  playThen(chess.ani, 'UI_Chess_ChessCrash_UnderAttack', () => {
    // One sound for all tokens of a capture.
    if (chess.GridIndex > 0 && chess === farthest) {
      UISoundManager.getInstance().playEffect(AudioEffectName.Effect_chess_return);
    }
    returnHome(board, chess);
  });
}

/** Sends a captured token home, backwards over its path. */
export function returnHome(board: Checkerboard, chess: Chess): void {
  if (chess.GridIndex === 0) return;
  chess.SetSpriteNode();
  chess.aniSprite.setPosition(0, 0);
  // Undoes the flip that a knock to the left or up leaves in scaleX.
  chess.node.scale = 1;
  board.ReturnBPAni(chess);
}

/**
 * Relies on each round lowering GridIndex before its callback runs, as stepBack does; otherwise it
 * would never end. From index 3 the token passes 2 and 1, and leaps once it is at 0.
 */
export function walkBack(board: Checkerboard, chess: Chess): void {
  board.moveToBeginPoint(chess, () => {
    if (chess.GridIndex > 0) walkBack(board, chess);
    else leapIntoBase(board, chess);
  });
}

/** Where the square before its own is missing, the token stays. */
export function stepBack(board: Checkerboard, chess: Chess, then: () => void): void {
  chess.GridIndex = Math.max(0, chess.GridIndex - 1);
  chess.node.stopAllActions();
  const square = board.squareOf(chess);
  if (!square) return;
  chess.node.runAction(sequence(moveTo(seconds.square, square.MapPos.x, square.MapPos.y), call(then)));
}

function leapIntoBase(board: Checkerboard, chess: Chess): void {
  const { seatId, SelfIndex, node } = chess;
  const place = board.beginPos[seatId]?.[SelfIndex];
  if (!place) return;
  // The place in the base is measured within the seat's root, so the token must hang there before
  // it moves to it.
  board.changeParent(node, board.playerChess?.getChessRoot(seatId) ?? null);
  node.stopAllActions();
  chess.SetInactive();
  chess.ani.play('UI_Chess_MoveOn');
  const land = () => {
    UITool.SetNodeLevel(node, 0);
    chess.ani.play('UI_Chess_Land');
    board.StopReturnEffect();
    ChessEmojiPool.getInstance().getEmojiObj(chess, CRYING_EMOJI, `daku${SelfIndex}${seatId}`, (emoji) => {
      board.changeParent(emoji, board.mapPoint);
      // The two tokens at the lower side of the base stand in front of the others.
      emoji.zIndex = SelfIndex === 0 || SelfIndex === ConstDefine.PlayerChessMaxNum - 1 ? 1100 : 1000;
    });
  };
  node.runAction(sequence(moveTo(seconds.leap, place.x, place.y), call(land)));
}

/**
 * Looks at how far the sound has really played and comes back for the rest: at 0.4 seconds it
 * waits another 0.25. A sound that is not playing reads 0, which ends the checks.
 */
export function cutReturnSound(): void {
  const effect = AudioEffectName.Effect_chess_return;
  const played = UISoundManager.getInstance().getSoundParams(effect);
  const heard = played ? sound.getCurrentTime(played._soundId) : 0;
  if (heard <= 0) return;
  if (heard >= RETURN_SOUND) UISoundManager.getInstance().stopEffect(effect);
  else TimerManager.addTimeCallBack(RETURN_SOUND - heard, cutReturnSound);
}
