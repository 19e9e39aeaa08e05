import { Animation, BoundComponent, EdgeAlign, type GameNode, registerComponent } from '@/engine';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { UISoundManager } from '../audio/UISoundManager';
import { AudioEffectName } from '../const/AudioEffectName';
import { UIWindowAniType, UIWindowColliderMode, UIWindowShowMode, UIWindowType } from '../const/PublicEnum';
import { type WindowId, windowID } from '../const/windowID';
import { UIManager } from './UIManager';

/** Gets a window's node. */
export type WindowCallback = (window: GameNode) => void;

/**
 * Base of every window. `InitWindowOnLoad` runs once for each node, `ShowWindow` and `HideWindow` on every show
 * and hide. A window whose prefab has no size fills its parent.
 */
export class UIBaseWindow extends BoundComponent {
  /** Every window sets its own in `InitWindowOnLoad`; the close button hides this one. */
  curWindowId: WindowId = windowID.WindowID_Invaild;
  /** Windows that cannot be open beside this one: they are hidden when it is shown. */
  mutualList: readonly WindowId[] = [];
  btn_Close: GameNode | null = null;
  /** The animation that plays on every show. */
  teScale: Animation | null = null;

  // What kind of window it is, for its readers: nothing acts on it.
  windowType = UIWindowType.PopUp;
  showMode = UIWindowShowMode.DoNothing;
  colliderMode = UIWindowColliderMode.WithBg;
  aniType = UIWindowAniType.TwScale;
  isLock = false;

  override onLoad(): void {
    if (this.node.width === 0 && this.node.height === 0) this.fillParent();
    this.InitWindowOnLoad();
    this.btn_Close?.on('click', () => {
      UISoundManager.getInstance().playEffect(AudioEffectName.Effect_comm_click);
      UIManager.getInstance().HideWindow(this.curWindowId);
    });
  }

  InitWindowOnLoad(): void {
    this.btn_Close = this.node.findDeep('btn_Close');
    this.teScale = this.node.getComponent(Animation);
  }

  ShowWindow(_args?: unknown, callback?: WindowCallback): void {
    const animated = this.node.findDeep('ShowAnimation');
    if (animated) this.teScale = animated.getComponent(Animation);
    if (this.teScale?.defaultClip) this.teScale.play();
    this.node.active = true;
    const manager = UIManager.getInstance();
    for (const id of this.mutualList) if (manager.GetWindow(id)) manager.HideWindow(id);
    callback?.(this.node);
  }

  /** Switches nodes on or off; a list of states without an entry for a node takes its first. */
  SetNodeState(nodes: GameNode | GameNode[], states: boolean | boolean[]): void {
    const list = [states].flat();
    [nodes].flat().forEach((node, index) => {
      node.active = list[index] ?? list[0] ?? node.active;
    });
  }

  HideWindow(callback?: WindowCallback): void {
    this.node.active = false;
    callback?.(this.node);
  }

  /** Ends the window for good; the next show makes another. */
  ClearWindow(callback?: WindowCallback): void {
    callback?.(this.node);
    this.node.destroy();
  }

  private fillParent(): void {
    const edges = this.node.addComponent(EdgeAlign);
    edges.left = edges.right = edges.top = edges.bottom = 0;
  }
}

registerComponent('UIBaseWindow', UIBaseWindow);
