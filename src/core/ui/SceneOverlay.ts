import { type Component, type GameNode, instantiate, world } from '@/engine';
import { ResourceLoader } from '../res/ResourceLoader';

/** Something that each scene has one of at most, made from its prefab when it is first needed there. */
export class SceneOverlay<T extends Component> {
  private made: T | null = null;
  /** The request that waits, and the node of its scene that the overlay is to hang from. */
  private waiting: { action: (overlay: T) => void; home: GameNode | null } | null = null;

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
    return this.waiting?.home?.isValid === true;
  }

  /** Hands the overlay over, at once or when it has been loaded; of several requests only the last one waits. */
  use(action: (overlay: T) => void): void {
    if (this.current) {
      action(this.current);
      return;
    }
    const request = { action, home: this.parent === 'root' ? world.scene : world.canvas };
    this.waiting = request;
    ResourceLoader.loadRes(this.prefab, 'prefab', (_error, prefab) => {
      if (this.waiting !== request) return;
      this.waiting = null;
      if (!prefab || !request.home?.isValid) return;
      const node = instantiate(prefab);
      request.home.addChild(node);
      this.made = node.getComponent<T>(this.component);
      if (this.made) action(this.made);
    });
  }

  /** Drops the request that waits. */
  cancel(): void {
    this.waiting = null;
  }
}
