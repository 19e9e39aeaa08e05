import { type GameNode, world } from '@/engine';
import { Login } from './Login';

/** The login scene's own component; absent in every other scene. */
export function theLogin(): Login | null {
  return canvas()?.getComponent(Login) ?? null;
}

function canvas(): GameNode | null {
  return world.root.findDeep('Canvas');
}
