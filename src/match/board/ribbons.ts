import { ResourceLoader } from '@/core/res/ResourceLoader';
import { Animation, type GameNode, instantiate } from '@/engine';
import type { Own } from '../state/own';
import { playThen, stopClip } from '../token/playThen';
import type { Checkerboard } from './Checkerboard';

// The ribbons that fly over the board when a token comes home. Without them the match goes on all the same.

export function loadRibbons(board: Checkerboard): void {
  const load = (path: string, keep: (node: GameNode) => void) =>
    ResourceLoader.loadRes(path, 'prefab', (_error, prefab) => {
      if (!prefab || !board.isValid) return;
      const node = instantiate(prefab);
      node.active = false;
      board.node.addChild(node);
      keep(node);
    });
  const ribbons: Own<Checkerboard, 'chessArrivedAnimNode' | 'allChessArrivedAnim'> = board;
  load('prefabs/Piaodai', (node) => {
    ribbons.chessArrivedAnimNode = node;
  });
  load('prefabs/Dapiaodai', (node) => {
    ribbons.allChessArrivedAnim = node;
  });
}

/** Shows a ribbon until its clip has ended. */
export function playRibbon(node: GameNode | null): void {
  const animation = node?.getComponent(Animation);
  if (!node || !animation) return;
  node.active = true;
  playThen(animation, animation.defaultClip, () => {
    node.active = false;
  });
}

export function resetRibbon(node: GameNode | null): void {
  const animation = node?.getComponent(Animation);
  if (!node || !animation) return;
  stopClip(animation);
  node.active = false;
}
