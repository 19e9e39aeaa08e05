import { safeLoadRes } from '@/core/res/SafeLoader';
import { Animation, type GameNode, instantiate, type Point, type Prefab, Sprite } from '@/engine';
import { playThen } from './playThen';

/** Tints by colour index. */
const COLOURS = [0x00ff1d, 0xffff11, 0x0047ff, 0xff0000];

/** The trails that tokens can leave, used again and again. */
export class MoveTrailManager {
  private static instance?: MoveTrailManager;

  static getInstance(): MoveTrailManager {
    MoveTrailManager.instance ??= new MoveTrailManager();
    return MoveTrailManager.instance;
  }

  private idle: GameNode[] = [];

  /** Empties the pool. */
  init(): void {
    for (const node of this.idle) node.destroy();
    this.idle = [];
  }

  /** Takes a node back; it stays where it is. */
  recover(node: GameNode): void {
    this.idle.push(node);
  }

  /** Shows a trail at a place. One that was used before stays under the parent that it had. */
  getTrailAnim(position: Point, colourIndex: number, parent: GameNode): void {
    const show = (node: GameNode) => {
      const star = node.getChildByName('img_star_start_00000')?.getComponent(Sprite);
      if (star) star.tint = COLOURS[colourIndex] ?? 0xffffff;
      node.position = position;
      const animation = node.getComponent(Animation);
      if (animation) playThen(animation, 'FX_tuowei', () => this.recover(node));
    };
    const idle = this.idle.shift();
    if (idle) show(idle);
    else {
      safeLoadRes<Prefab>('prefabs/FX_tuowei', (_error, prefab) => {
        if (!prefab) return;
        const node = instantiate(prefab);
        parent.addChild(node);
        show(node);
      });
    }
  }
}
