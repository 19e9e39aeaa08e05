import { UISoundManager } from '@/core/audio/UISoundManager';
import { AudioEffectName } from '@/core/const/AudioEffectName';
import { ResourceManager } from '@/core/res/ResourceManager';
import { type GameNode, instantiate, type Point } from '@/engine';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import type { Checkerboard } from '../../board/Checkerboard';
import { BELOW } from './ItemPicture';
import { type ItemPlaces, turnOn } from './itemPlaces';
import type { PropsItem } from './PropsItem';

/** The squares of the small board are larger. */
const SMALL_BOARD = 1.5;

/** The items that lie on the board. Their nodes are kept, and used again. */
export class BoardItems {
  readonly nodes: GameNode[] = [];

  constructor(
    private readonly container: GameNode,
    private readonly board: Checkerboard,
    private readonly places: ItemPlaces,
  ) {}

  /** Puts an item on a square, on the node of that number or on a new one. */
  put(number: number, itemId: number, square: number, isThere = false): void {
    const node = this.nodes[number] ?? this.make();
    if (node) this.show(node, itemId, square, isThere);
  }

  /** Lets a further item appear. */
  add(itemId: number, square: number): void {
    const free = this.nodes.find((node) => !node.active);
    if (free) UISoundManager.getInstance().playEffect(AudioEffectName.Effect_prop_born);
    const node = free ?? this.make();
    if (node) this.show(node, itemId, square, false);
  }

  /** Takes the item off a square; gives the place where it lay. */
  take(square: number): Point | undefined {
    const node = this.nodes.find((node) => node.active && itemOf(node)?.PropsGridIndex === square);
    if (!node) return undefined;
    UISoundManager.getInstance().playEffect(AudioEffectName.Effect_prop_get);
    node.active = false;
    return node.position;
  }

  hide(): void {
    for (const node of this.nodes) node.active = false;
  }

  private make(): GameNode | undefined {
    const prefab = ResourceManager.getInstance().getPrefab('PropsItem');
    if (!prefab) {
      MirvoFacade.getLogger().error('the prefab of an item on the board is missing');
      return undefined;
    }
    const node = instantiate(prefab);
    this.container.addChild(node);
    this.nodes.push(node);
    return node;
  }

  private show(node: GameNode, itemId: number, square: number, isThere: boolean): void {
    const place = this.board.grids[square]?.MapPos ?? { x: 0, y: 0 };
    const degrees = turnOn(this.places, square);
    const angle = (degrees * Math.PI) / 180;
    const scale = this.board.gameModel.mode.board === 'small' ? SMALL_BOARD : 1;
    node.active = true;
    itemOf(node)?.InitPropsItem(itemId, square, isThere);
    // Below, as seen from the square itself.
    const below = BELOW * scale;
    node.setPosition(place.x - below * Math.sin(angle), place.y - below * Math.cos(angle));
    node.scale = scale;
    node.rotation = degrees;
  }
}

const itemOf = (node: GameNode) => node.getComponent<PropsItem>('PropsItem');
