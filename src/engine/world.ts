import { attempt, reportError } from '@/base/attempt';
import type { Loaded } from './AnswerQueue';
import { tickActions } from './actions';
import { tickClips } from './clips';
import { components } from './components';
import { application } from './environment';
import { GameNode } from './GameNode';
import { instantiate, type Prefab } from './prefab';
import { resources } from './resources';
import { tickSchedules } from './schedule';
import { DESIGN_HEIGHT, DESIGN_WIDTH, screen } from './screen';

/** The running scene, the nodes that outlive it, and the frames. */
class World {
  /** Everything that lives hangs below it. Its origin is the design's bottom left corner. */
  readonly root = new GameNode('World');
  scene: GameNode | null = null;
  /** Frames so far. */
  frames = 0;
  private readonly persistent: GameNode[] = [];
  private changes: { name: string; done: Loaded<GameNode>; isCovered: boolean }[] = [];
  private ready: (() => void) | null = null;

  constructor() {
    this.root.setRoot();
    application.on('resize', () => this.fitCanvas());
  }

  /** The name of the running scene. */
  get sceneName(): string {
    return this.scene?.name ?? '';
  }

  /** The running scene's node for everything seen: it fills the window, and its origin is the middle. */
  get canvas(): GameNode | null {
    return this.scene?.getChildByName('Canvas') ?? null;
  }

  /** True while a scene is being loaded or waits for its turn. */
  get changing(): boolean {
    return this.changes.length > 0;
  }

  /**
   * Changes to another scene ("scenes/" + name), always at the end of a later frame and one change at a time:
   * the old scene's destroy steps, the new one's load steps, `done`, and only then the first `start`. One that is
   * covered begins before its pictures have come.
   */
  loadScene(
    name: string,
    done: Loaded<GameNode> = (error) => error && reportError(error),
    isCovered = false,
  ): void {
    this.changes.push({ name, done, isCovered });
    if (this.changes.length === 1) this.prepareNext();
  }

  /** Lets a node of the running scene outlive it. A copy in a later scene is dropped before it starts. */
  addPersistent(node: GameNode): void {
    if (this.persistent.includes(node)) return;
    this.persistent.push(node);
    this.root.addChild(node);
  }

  /** One frame of `dt` seconds. */
  frame(dt: number): void {
    this.frames++;
    tickActions(dt);
    tickClips(dt);
    tickSchedules(dt);
    components.tick(dt);
    this.ready?.();
  }

  private prepareNext(): void {
    const change = this.changes[0];
    if (!change) return;
    const open: Loaded<Prefab> = (error, prefab) => {
      let scene: GameNode | null = null;
      let failed = error;
      // A faulty scene must leave the old one alone.
      const build = (step: () => void) => {
        try {
          step();
        } catch (fault) {
          failed = new Error(`The scene "${change.name}" is faulty: ${fault}`);
        }
      };
      // On a slow phone it takes a frame to make the nodes, and another one to bring them to life.
      this.ready = () => {
        build(() => (scene = prefab && instantiate(prefab)));
        this.ready = () => {
          this.ready = null;
          build(() => scene && this.open(change.name, scene));
          attempt(() => change.done(failed, failed ? null : this.scene));
          this.changes.shift();
          this.prepareNext();
        };
      };
    };
    const path = `scenes/${change.name}`;
    if (change.isCovered) resources.loadBare(path, open);
    else resources.load(path, 'prefab', open);
  }

  private open(name: string, scene: GameNode): void {
    this.scene?.destroy();
    application.emit('sceneEnd', name);
    scene.name = name;
    for (const node of this.persistent) scene.getChildByName(node.name)?.destroy();
    this.scene = scene;
    this.fitCanvas();
    this.root.addChild(scene, -1);
  }

  private fitCanvas(): void {
    this.canvas?.setPosition(DESIGN_WIDTH / 2, DESIGN_HEIGHT / 2);
    this.canvas?.setSize(screen.width, screen.height);
  }
}

export const world = new World();
