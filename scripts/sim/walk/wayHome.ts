import { SceneManager } from '@/core/scene/SceneManager';
import { input, world } from '@/engine';
import { pathOf } from '../../../tests/harness';
import { servers } from '../../../tests/login/hosts';
import { game } from '../../../tests/match/play';
import { isInLobby } from '../../../tests/online/play';
import { files } from './files';
import { nameOf, offer, offers, tap, textsOf, windowOf } from './screen';
import type { Walk } from './Walk';

/** Touches after which a player gives up. */
const PATIENCE = 90;
const WAY_OUT = /close|return|back$/i;
/** What changes something on the way is touched after that. */
const ANSWER = /quit|cancel|reject|leave|great|collect|confirm|single/i;
/** Seconds for which he lets a login go on, on the slowest line. */
const LOGIN_TAKES = 40;
/** In the first scene: to play online. */
const WAY_IN = /^_BtnMore/;
const NO_WAY = /offline|language/i;
/** Beside every window, in parts of the screen. */
const MARGIN = 0.02;

/** What the lobby offers with a network; without an account it is another one. */
const friends = () => (Number(game.userUin) === 0 ? '_BtnOnlineFriends' : 'InentFriends');

/** Nothing lies over the lobby; without a network it offers less. */
export const isHome = () =>
  isInLobby() && offer(servers.isOnline ? friends() : 'MainSelectPanel1') !== undefined;

/**
 * He goes home as anybody would who sees the game for the first time: he touches what looks like a way out, the topmost
 * first, and what has not helped before after all else.
 */
export async function goHome(walk: Walk): Promise<void> {
  const tried = new Map<string, number>();
  for (let touches = 0; touches < PATIENCE; touches++) {
    if (isHome()) {
      await walk.pass(1); // something may open by itself
      if (isHome()) return;
    }
    const ranked = offers().map((node, order) => {
      const key = `${pathOf(node)} ${textsOf(windowOf(node)).slice(0, 60)}`;
      const rank = 3 * (tried.get(key) ?? 0) + attraction(node.name);
      return { node, key, rank, order };
    });
    ranked.sort((one, other) => one.rank - other.rank || other.order - one.order);
    const [best] = ranked;
    if (best) {
      tried.set(best.key, (tried.get(best.key) ?? 0) + 1);
      walk.say(`touches ${nameOf(best.node)}`);
      tap(best.node);
    }
    if (touches % 5 === 4) touchBeside();
    await walk.pass(isLoggingIn() ? 3 : 1);
    for (let gone = 0; gone < LOGIN_TAKES && offer('_MaskLogin/_BtnBack'); gone++) await walk.pass(1);
  }
  if (!files.areThere) return; // something is still being loaded
  walk.blame(`he cannot get home from ${world.sceneName}`);
  for (const node of offers()) walk.say(`  sees ${nameOf(node)}`);
}

const isLoggingIn = () => world.sceneName === SceneManager.LoginApp_Scene_Name;

/** How likely a name leads home; the lower, the sooner it is touched. */
function attraction(name: string): number {
  if (NO_WAY.test(name)) return 20;
  if ((isLoggingIn() ? WAY_IN : WAY_OUT).test(name)) return 0;
  return !isLoggingIn() && ANSWER.test(name) ? 1 : 4;
}

/** Many windows close at a touch beside them. */
function touchBeside(): void {
  const { canvas } = world;
  if (!canvas) return;
  const { x, y } = canvas.middle;
  const edge = y + canvas.height * (MARGIN - 0.5);
  input.down(1, x, edge);
  input.up(1, x, edge);
}
