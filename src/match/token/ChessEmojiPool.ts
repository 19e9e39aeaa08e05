import { safeLoadRes } from '@/core/res/SafeLoader';
import { type Component, type GameNode, instantiate, type Prefab } from '@/engine';
import type { Chess } from './Chess';

/** How high above the foot of a token its emoji stands. */
const HEIGHT = 70;

/** The component of the emoji's prefab. */
type Emoji = Component & { ShowAnim(emojiIndex: number, key: string): void };

/** The emoji that tokens show at captures, used again and again. */
export class ChessEmojiPool {
  private static instance?: ChessEmojiPool;

  static getInstance(): ChessEmojiPool {
    ChessEmojiPool.instance ??= new ChessEmojiPool();
    return ChessEmojiPool.instance;
  }

  private idle: GameNode[] = [];

  /** Empties the pool. */
  init(): void {
    for (const node of this.idle) node.destroy();
    this.idle = [];
  }

  /** Takes a node back. */
  recover(node: GameNode): void {
    node.removeFromParent();
    if (node.isValid) this.idle.push(node);
  }

  /** Shows an emoji over a token; one that has to be loaded first is dropped when the token is gone by then. */
  getEmojiObj(chess: Chess, emojiIndex: number, key: string, onReady?: (node: GameNode) => void): void {
    const show = (node: GameNode) => {
      node.active = true;
      node.setPosition(0, HEIGHT);
      chess.spriteNode.addChild(node);
      node.getComponent<Emoji>('KickEventEmoji')?.ShowAnim(emojiIndex, key);
      onReady?.(node);
    };
    const idle = this.idle.shift();
    if (idle) show(idle);
    else {
      safeLoadRes<Prefab>('prefabs/KickEmoji', (_error, prefab) => {
        if (prefab && chess.node.activeInTree) show(instantiate(prefab));
      });
    }
  }
}
