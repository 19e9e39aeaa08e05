import { type GameNode, input, world } from '@/engine';
import type { WindowArgsOf, WindowId } from '../const/windowID';
import { SceneManager } from '../scene/SceneManager';
import { UIManager } from './UIManager';
import type { WindowRequest } from './Windows';

/**
 * What comes by itself, by what becomes of it while it cannot speak. All but remarks wait until the player stands in
 * the lobby, in a match or before a result, with no other window open and no finger on the screen.
 */
export type Kind =
  /** A gift, news, an offer: it also waits for the end of a match. Who logs in anew is told anew. */
  | 'offer'
  /** What follows on something in this scene, such as a result: dropped with the scene. */
  | 'sequel'
  /** What is true at this moment only: dropped, unless no window is open at all. */
  | 'remark';

interface Wish {
  kind: Kind;
  speak: () => void;
  /** Where it was told. */
  scene: GameNode | null;
  /** The window that it opens. */
  window?: WindowRequest;
}

const windows = () => UIManager.getInstance();

/** Whoever opens or points by itself asks here, so that one thing speaks at a time. */
class Moderator {
  private wishes: Wish[] = [];

  /** Calls `speak` when its turn has come: at once, or when those before it have been heard. */
  ask(kind: Kind, speak: () => void, window?: WindowRequest): void {
    if (kind === 'remark') {
      if (!windows().isAnyOpen) speak();
      return;
    }
    this.wishes.push({ kind, speak, scene: world.scene, window });
    this.update();
  }

  /** Opens a window when its turn has come; one that waits already comes once. */
  open<Id extends WindowId>(kind: Kind, window: WindowRequest & { id: Id; args?: WindowArgsOf<Id> }): void {
    if (this.wishes.some((wish) => wish.window?.id === window.id && wish.window.args === window.args)) return;
    // Nobody has asked for it, so nobody misses one that does not come.
    const speak = () => windows().request({ failed: () => {}, ...window });
    this.ask(kind, speak, window);
  }

  isAwaited = (id: WindowId): boolean => this.wishes.some(({ window }) => window?.id === id);

  /** Forgets the offers that wait: they were for another player. */
  dropOffers(): void {
    this.wishes = this.wishes.filter(({ kind }) => kind !== 'offer');
  }

  /** Gives the next one his turn. */
  update(): void {
    if (this.wishes.length === 0) return;
    this.wishes = this.wishes.filter(isStillWanted);
    while (isFree()) {
      const next = this.wishes.findIndex(({ scene }) => scene === world.scene || !SceneManager.isInMatch());
      const [wish] = next < 0 ? [] : this.wishes.splice(next, 1);
      if (!wish) return;
      wish.speak();
    }
  }
}

const isStillWanted = ({ kind, scene }: Wish) =>
  scene === world.scene || (kind === 'offer' && world.sceneName !== SceneManager.LoginApp_Scene_Name);

/** Whether nothing lies over the place where the player stands, and he touches nothing. */
const isFree = () => !input.isTouched && !SceneManager.isChanging() && !windows().isPlaceCovered;

export const moderator = new Moderator();
