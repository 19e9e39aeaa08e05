import { GameTypes } from '@/core/const/PublicEnum';
import { DataModelManager } from '@/core/model/DataModelManager';
import { UIBaseWindow } from '@/core/ui/UIBaseWindow';
import { UIManager } from '@/core/ui/UIManager';
import { type GameNode, type Point, registerComponent } from '@/engine';
import { kindOfItem } from '../../state/PlayerInfoItem';
import { isFar } from '../../state/sides';

const SHOW_SECONDS = 3;

/** Where the pointer of the balloon is. */
const Pointer = { left: 0, bottom: 1, right: 2, top: 3 } as const;

/** Items so far to the side have their balloon beside them. */
const EDGE = 200;

interface Placement extends Point {
  pointer?: number;
}

/** Explains an item on the board for a few seconds. */
export class ShowDetailProps extends UIBaseWindow {
  /** By the side of their pointer. */
  balloons!: GameNode[];
  /** By kind. */
  texts!: GameNode[];
  closeBtn!: GameNode;

  override InitWindowOnLoad(): void {
    super.InitWindowOnLoad();
    this.closeBtn.on('touchend', this.closeWindow, this);
  }

  override onDisable(): void {
    this.unschedule(this.closeWindow);
  }

  override ShowWindow([place, itemId]: readonly [place: Point, itemId: number]): void {
    super.ShowWindow();
    this.scheduleOnce(this.closeWindow, SHOW_SECONDS);
    const { gameType, CurSeat } = DataModelManager.getModel('GameInfoModel');
    const isAcross = gameType === GameTypes.GT_PropsLocal && isFar(CurSeat);
    const { x, y, pointer } = isAcross ? placeAcross(place) : placeBeside(place);
    this.node.rotation = isAcross ? 180 : 0;
    this.node.setPosition(x, y);
    for (const [index, balloon] of this.balloons.entries()) balloon.active = index === pointer;
    for (const [index, text] of this.texts.entries()) text.active = index === kindOfItem(itemId) - 1;
  }

  readonly closeWindow = (): void => {
    UIManager.getInstance().HideWindow(this.curWindowId);
  };
}

function placeBeside({ x, y }: Point): Placement {
  if (x < -EDGE) return { x: x + 180, y: y - 15, pointer: Pointer.left };
  if (x > EDGE) return { x: x - 180, y: y - 15, pointer: Pointer.right };
  if (y > 0) return { x, y: y - 195, pointer: Pointer.top };
  return { x, y: y + 165, pointer: Pointer.bottom };
}

/** For a player who sees the board upside down. */
function placeAcross({ x, y }: Point): Placement {
  if (x < -EDGE) return { x: x + 180, y: y - 15, pointer: Pointer.right };
  if (x > EDGE) return { x: x - 180, y: y - 15, pointer: Pointer.left };
  return { x, y: y + 165, pointer: Pointer.top };
}

registerComponent('ShowDetailProps', ShowDetailProps);
