import { clock, type TimerId } from '@/base/clock';
import { DataModelManager } from '@/core/model/DataModelManager';
import { attempt } from '@/engine';
import { MirvoFacade } from '@/mirvo/MirvoFacade';

interface Waiting {
  tell: () => void;
  /** It brings questions to the servers, whose link rests behind a window. */
  needsHall: boolean;
}

/** Ms between two looks whether the hall is back, and for which it is waited for. */
const LOOK = 100;
const PATIENCE = 10_000;

/**
 * Keeps what came of a window of the application until the player is back: the window answers while it still lies over the
 * game, and what that shows or asks for then is lost.
 */
export class Presence {
  private isAway = false;
  private backSince = 0;
  private readonly waiting: Waiting[] = [];
  private looking: TimerId | undefined;

  leave(): void {
    this.isAway = true;
  }

  comeBack(): void {
    this.isAway = false;
    this.backSince = clock.elapsed();
    this.look();
  }

  /** Whether he is away, or was so within these last ms. */
  wasAway(ms: number): boolean {
    return this.isAway || clock.elapsed() - this.backSince < ms;
  }

  /** Tells it at once when he is there, after all that came before. */
  whenBack(tell: () => void, needsHall = false): void {
    this.waiting.push({ tell, needsHall });
    this.look();
  }

  private look(): void {
    clock.clearTimeout(this.looking);
    for (let [next] = this.waiting; next && !this.isAway; [next] = this.waiting) {
      if (next.needsHall && this.isHallComing()) {
        this.looking = clock.setTimeout(() => this.look(), LOOK);
        return;
      }
      this.waiting.shift();
      attempt(next.tell);
    }
  }

  private isHallComing(): boolean {
    if (!DataModelManager.getModel('SessionModel').isLoggedIn) return false;
    const isNew = clock.elapsed() - this.backSince < PATIENCE;
    return isNew && !MirvoFacade.getCore().isHallFerrinOpened();
  }
}
