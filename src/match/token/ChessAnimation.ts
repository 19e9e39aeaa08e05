import { UISoundManager } from '@/core/audio/UISoundManager';
import { AudioEffectName } from '@/core/const/AudioEffectName';
import { Component } from '@/engine';
import type { Checkerboard } from '../board/Checkerboard';
import type { Chess } from './Chess';

/** Hears the events of a token's clips. */
export class ChessAnimation extends Component {
  chess!: Chess;
  board!: Checkerboard;

  init(chess: Chess, board: Checkerboard): void {
    this.chess = chess;
    this.board = board;
  }

  /** Sends a captured token home. */
  onUnderAttackFinished(): void {
    UISoundManager.getInstance().playEffect(AudioEffectName.Effect_chess_return);
    this.chess.SetSpritePosition();
    this.board.ReturnBeginPoint(this.chess);
  }
}
