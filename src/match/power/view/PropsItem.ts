import { windowID } from '@/core/const/windowID';
import { UIManager } from '@/core/ui/UIManager';
import {
  type Animation,
  Component,
  type GameNode,
  type Point,
  registerComponent,
  type Sprite,
} from '@/engine';
import { kindOfItem } from '../../state/PlayerInfoItem';

declare module '@/core/const/windowID' {
  interface WindowArgs {
    /** Where the item lies, and its id. */
    WindowID_ShowDetailProps: [middle: Point, itemId: number];
  }
}

/** An item: on a square of the board, or on its way to the player who has found it. */
export class PropsItem extends Component {
  /** Pictures of the four kinds. */
  PropsSprite: readonly string[] = [];
  icon!: Sprite;
  /** Lets the item appear. */
  appear!: Animation;
  /** Takes the taps of an item on the board; one on its way has none. */
  tapButton!: GameNode;

  ID = 0;
  /** The index of its square. */
  PropsGridIndex = 0;

  override onLoad(): void {
    this.tapButton.on('click', this.ShowPropsInfo, this);
  }

  /** Lies on a square from now on; `isThere` lets it appear without a show. */
  InitPropsItem(itemId: number, square: number, isThere = false): void {
    this.PropsGridIndex = square;
    this.show(itemId);
    this.appear.play();
    if (isThere) this.appear.time = this.appear.duration();
  }

  /** Looks like an item that cannot be tapped. */
  InitPropsSpr(itemId: number): void {
    this.show(itemId);
    this.tapButton.active = false;
  }

  /** Explains the item beside it. */
  ShowPropsInfo(): void {
    const windows = UIManager.getInstance();
    windows.HideWindow(windowID.WindowID_ShowDetailProps);
    windows.ShowWindow(windowID.WindowID_ShowDetailProps, [this.icon.node.toWorld(), this.ID]);
  }

  private show(itemId: number): void {
    this.ID = itemId;
    this.icon.frame = this.PropsSprite[kindOfItem(itemId) - 1] ?? '';
    this.appear.node.active = true;
  }
}

registerComponent('PropsItem', PropsItem);
