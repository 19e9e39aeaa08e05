import { type Component, type GameNode, instantiate, world } from '@/engine';
import { ResourceLoader } from '../res/ResourceLoader';

/** Something that each scene has one of at most, made from its prefab when it is first needed there. */
export class SceneOverlay<T extends Component> {
  private made: T | null = null;
  private waiting: ((overlay: T) => void) | null = null;

  /** What hangs at the scene's root lies above all windows. */
  constructor(
    private readonly prefab: string,
    private readonly component: string,
    private readonly parent: 'root' | 'Canvas',
  ) {}

  /** Absent until it is made and after its scene has ended. */
  get current(): T | null {
    return this.made?.isValid ? this.made : null;
  }

  /** Whether a request waits for it. */
  get isAwaited(): boolean {
    return this.waiting !== null;
  }

  /** Hands the overlay over, at once or when it has been loaded; of several requests only the last one waits. */
  use(action: (overlay: T) => void): void {
    if (this.current) {
      action(this.current);
      return;
    }
    const home = this.home;
    this.waiting = action;
    ResourceLoader.loadRes(this.prefab, 'prefab', (_error, prefab) => {
      if (this.waiting !== action) return;
      this.waiting = null;
      if (!prefab || !home?.isValid) return;
      const node = instantiate(prefab);
      home.addChild(node);
      this.made = node.getComponent<T>(this.component);
      if (this.made) action(this.made);
    });
  }

  /** Drops the request that waits. */
  cancel(): void {
    this.waiting = null;
  }

  private get home(): GameNode | null {
    return this.parent === 'root' ? world.scene : world.canvas;
  }
}
