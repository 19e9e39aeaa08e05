import { clock, EditBox, type GameNode, input, world } from '@/engine';
import type { WindowArgsOf, WindowId } from '../const/windowID';
import { SceneManager } from '../scene/SceneManager';
import { UIManager } from './UIManager';
import type { WindowRequest } from './Windows';

/**
 * What comes by itself, by what becomes of it while it cannot speak. All but calls and remarks wait until the player stands in
 * the lobby, in a match or before a result, with no other window open and no finger on the screen.
 */
export type Kind =
  /** Somebody waits for an answer: it opens over other windows, but not while the player writes, is asked or touches. */
  | 'call'
  /** A gift, news, an offer: it also waits for the end of a match. Who logs in anew is told anew. */
  | 'offer'
  /** What follows on something, such as a result: dropped when that is gone. */
  | 'sequel'
  /** A bubble that explains something: the last of all, and dropped with it. */
  | 'hint'
  /** What is true at this moment only: dropped, unless no window is open at all. */
  | 'remark';

interface Wish {
  kind: Kind;
  speak: () => void;
  /** What it follows on, or explains. */
  about: GameNode | null;
  scene: GameNode | null;
  /** The window that it opens. */
  window?: WindowRequest;
}

/** Ms between two that point; a bubble is made a little before it is seen. */
const PAUSE = 300;

const windows = () => UIManager.getInstance();

/** Whoever opens or points by itself asks here, so that one thing speaks at a time. */
class Moderator {
  private wishes: Wish[] = [];
  /** Who points, and when he did so last, in ms of the running clock. */
  private pointer?: object;
  private pointedAt = Number.NEGATIVE_INFINITY;
  /** Bubbles that their owners have switched on, each with what it is about. */
  private readonly bubbles = new Map<GameNode, GameNode>();

  /** Calls `speak` when its turn has come: at once, or when those before it have been heard. */
  ask(kind: Kind, speak: () => void, about = world.scene, window?: WindowRequest): void {
    if (kind === 'remark') {
      if (!windows().isAnyOpen) windows().openUnasked(speak);
      return;
    }
    this.wishes.push({ kind, speak, about, scene: world.scene, window });
    this.update();
  }

  /** Opens a window when its turn has come; one that waits already comes once. */
  open<Id extends WindowId>(
    kind: Kind,
    window: WindowRequest & { id: Id; args?: WindowArgsOf<Id> },
    about?: GameNode,
  ): void {
    if (this.wishes.some((wish) => wish.window?.id === window.id && wish.window.args === window.args)) return;
    // Nobody has asked for it, so nobody misses one that does not come.
    const speak = () => windows().request({ failed: () => {}, isRemark: kind === 'remark', ...window });
    this.ask(kind, speak, about, window);
  }

  /** Whether something can be pointed at: nothing lies over it, and nobody else points. */
  isQuiet(about: GameNode, who?: object): boolean {
    const isOthers = this.pointer && this.pointer !== who && clock.elapsed() - this.pointedAt < PAUSE;
    return !isOthers && about.activeInTree && !windows().isCovered(about);
  }

  /**
   * Whether a bubble about something may be seen now. It asks again in every frame, and has had its turn when it no longer
   * does.
   */
  mayPoint(who: object, about: GameNode): boolean {
    if (!this.isQuiet(about, who)) return false;
    this.pointer = who;
    this.pointedAt = clock.elapsed();
    return true;
  }

  /** A bubble that its owner switches on and off is only seen while it may point. */
  show(bubble: GameNode, about: GameNode): void {
    bubble.active = true;
    this.bubbles.set(bubble, about);
    this.updateBubbles();
  }

  private updateBubbles(): void {
    for (const [bubble, about] of this.bubbles) {
      if (bubble.isValid && bubble.active) bubble.opacity = this.mayPoint(bubble, about) ? 255 : 0;
      else {
        this.bubbles.delete(bubble);
        this.letGo(bubble);
      }
    }
  }

  /** He has said what he had to say: the next one may point at once. */
  letGo(who: object): void {
    if (this.pointer === who) this.pointer = undefined;
  }

  isAwaited = (id: WindowId): boolean => this.wishes.some(({ window }) => window?.id === id);

  /** Forgets the offers that wait: they were for another player. */
  dropOffers(): void {
    this.wishes = this.wishes.filter(({ kind }) => kind !== 'offer');
  }

  /** Gives the next one his turn. */
  update(): void {
    this.updateBubbles();
    if (this.wishes.length === 0) return;
    this.wishes = this.wishes.filter(isStillWanted);
    for (let next = this.next(); next; next = this.next()) {
      this.wishes.splice(this.wishes.indexOf(next), 1);
      windows().openUnasked(next.speak);
    }
  }

  private next(): Wish | undefined {
    const possible = this.wishes.filter(
      ({ kind, scene }) => isFreeFor(kind) && (scene === world.scene || !SceneManager.isInMatch()),
    );
    return possible.find(({ kind }) => kind !== 'hint') ?? possible[0];
  }
}

const isStillWanted = ({ kind, about, scene }: Wish) =>
  kind === 'offer'
    ? scene === world.scene || world.sceneName !== SceneManager.LoginApp_Scene_Name
    : !about || about.activeInTree;

/** Whether the player touches nothing, and has nothing before him that this kind must not cover. */
const isFreeFor = (kind: Kind) =>
  !input.isTouched &&
  !SceneManager.isChanging() &&
  (kind === 'call' ? !windows().isAsking && !isWriting() : !windows().isPlaceCovered);

const isWriting = () => world.canvas?.getComponentsInChildren(EditBox).some(({ editing }) => editing);

export const moderator = new Moderator();
