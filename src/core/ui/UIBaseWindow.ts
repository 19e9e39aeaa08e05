import { Animation, BoundComponent, EdgeAlign, type GameNode, registerComponent } from '@/engine';
import { UISoundManager } from '../audio/UISoundManager';
import { AudioEffectName } from '../const/AudioEffectName';
import { type WindowId, windowID } from '../const/windowID';
import { UIManager } from './UIManager';

/** How long a closing window is still seen. */
const CLOSE_SECONDS = 0.12;

/**
 * Base of every window. `InitWindowOnLoad` runs once for each node, `ShowWindow` and `HideWindow` on every show
 * and hide. A window whose prefab gives it no size fills its parent.
 */
export class UIBaseWindow extends BoundComponent {
  /** The window's own number, under which it was opened. */
  curWindowId: WindowId = windowID.WindowID_Invaild;
  /** Windows that cannot be open beside this one: they are hidden when it is shown. */
  mutualList: readonly WindowId[] = [];
  btn_Close: GameNode | null = null;
  /** The animation whose default clip plays on every show. */
  teScale: Animation | null = null;

  override onLoad(): void {
    this.node.leaveSeconds = CLOSE_SECONDS;
    if (this.node.width === 0 && this.node.height === 0) this.fillParent();
    this.InitWindowOnLoad();
    this.btn_Close?.on('click', () => {
      UISoundManager.getInstance().playEffect(AudioEffectName.Effect_comm_click);
      this.close();
    });
  }

  /** Sets the window up; overrides begin with the base's. */
  InitWindowOnLoad(): void {
    this.btn_Close = this.node.findDeep('btn_Close');
    this.teScale = this.node.getComponent(Animation);
  }

  ShowWindow(_args?: unknown, callback?: (window: GameNode) => void): void {
    const animated = this.node.findDeep('ShowAnimation');
    if (animated) this.teScale = animated.getComponent(Animation);
    if (this.teScale?.defaultClip) this.teScale.play();
    this.node.active = true;
    const manager = UIManager.getInstance();
    for (const id of this.mutualList) if (manager.GetWindow(id)) manager.HideWindow(id);
    callback?.(this.node);
  }

  /** Switches nodes on or off; where a list of states has none for a node, its first one counts. */
  SetNodeState(nodes: GameNode | GameNode[], states: boolean | boolean[]): void {
    const [first = true, ...others] = [states].flat();
    [nodes].flat().forEach((node, index) => {
      node.active = others[index - 1] ?? first;
    });
  }

  HideWindow(callback?: () => void): void {
    this.node.active = false;
    callback?.();
  }

  /** Has done what it was opened for. */
  close(): void {
    if (this.isValid) UIManager.getInstance().HideWindow(this.curWindowId);
  }

  /** Leaves what lies behind it to be seen, as a bar does. */
  get isBar(): boolean {
    return false;
  }

  /** The player stands here between two windows: what comes by itself opens over it. */
  get isPlace(): boolean {
    return false;
  }

  /** It is about what the player does at the moment, and closes with that. */
  get isPassing(): boolean {
    return false;
  }

  /** Nothing gets around it: the player has to answer before the back key does anything. */
  get wantsAnswer(): boolean {
    return false;
  }

  /** The back key leaves the window: true where that takes more than hiding it, and is done. */
  onBackKey(): boolean {
    return false;
  }

  /** Ends the window's node; the next show makes another. */
  ClearWindow(callback?: () => void): void {
    callback?.();
    this.node.destroy();
  }

  private fillParent(): void {
    const edges = this.node.addComponent(EdgeAlign);
    edges.left = edges.right = edges.top = edges.bottom = 0;
  }
}

registerComponent('UIBaseWindow', UIBaseWindow);
