import { DataModelManager } from '@/core/model/DataModelManager';
import type { AutoTips } from '@/core/ui/AutoTips';
import { clearance } from '@/core/ui/clearPlace';
import { type Box, boxOf, Component, type GameNode, overlap, type Point, registerComponent } from '@/engine';
import type { Placing } from '../state/boardGeometry';
import { tableLayout } from '../state/tableLayout';
import type { Chess } from '../token/Chess';
import { BEHIND, bringForward, FRONT, farAside, sayAtDie } from './atDie';
import type { BubblePlace } from './tipPlaces';

/** A text beside a square of the board. */
interface Remark extends BubblePlace {
  text: string;
  /** Degrees by which it is turned for its reader. */
  rotation: number;
}

/** From the middle of a square to the arrow: below it, and above the token on it. A target has a mark below. */
const distances = { square: [-30, 44], target: [-65, 59] } as const;
const OVER_TOKEN = 56;
const UNDER_SQUARE = -15;
/** Between the board and its tokens. */
const GROUND = -1;

/** The marks of the beginner's tips. They wait below this node and are shown wherever they are needed. */
export class GuideTips extends Component {
  // The parts of the prefab
  /** Over the die. */
  rollSix!: AutoTips;
  /** Beside a square. */
  remark!: AutoTips;
  /** Around a safe square. */
  safeSquare!: GameNode;
  /** Over the token that can capture, and under the one that it captures. */
  captor!: GameNode;
  target!: GameNode;
  /** Under the square that an item's suggestion is about. */
  frame!: GameNode;

  /** Stands where it covers nothing that matters now; false when there is no such place. */
  showRollSix(parent: GameNode, text: string): boolean {
    // The player's name stands above the die; in a wide window the button to undo a roll comes below it.
    const isWide = tableLayout().board > 1;
    const hasUndo = DataModelManager.getModel('GameInfoModel').IsShowUndoEntrance();
    let directions: readonly (0 | 1)[] = [0, 1];
    if (isWide) directions = hasUndo ? [1] : [1, 0];
    const isSaid = sayAtDie(this.rollSix, { parent, text }, directions);
    if (!isSaid) this.hideRollSix();
    return isSaid;
  }

  showSafeSquare(parent: GameNode, { x, y, angle }: Placing, size: number): void {
    this.safeSquare.setSize(size, size);
    this.safeSquare.rotation = angle;
    put(this.safeSquare, parent, { x, y }, GROUND);
  }

  /** Points at the captor and at its target, and says beside that one what to do: never over the captor, nor over the die. */
  showCapture(parent: GameNode, chess: Chess, target: Point, remark: Remark, die: GameNode): void {
    const taken = [boxOf(chess.node), boxOf(die)];
    const spares = (place: Box) => !taken.some((box) => overlap(box, place));
    this.showRemark(parent, target, remark, distances.target, spares);
    put(this.captor, chess.node, { x: 0, y: OVER_TOKEN }, FRONT);
    put(this.target, parent, { x: target.x, y: target.y + UNDER_SQUARE }, FRONT);
  }

  /** Says something beside a square, where it spares what it has to, and covers nothing else if there is such a place. */
  showRemark(
    parent: GameNode,
    { x, y }: Point,
    remark: Remark,
    distance: readonly [below: number, above: number] = distances.square,
    spares = (_place: Box): boolean => true,
  ): void {
    const { text, rotation } = remark;
    const stand = ({ shift, direction, further }: BubblePlace & { further: number }): Box => {
      const offset = distance[direction] + (direction === 1 ? further : -further);
      const pos = { x, y: y + offset };
      this.remark.init({ parent, text, pos, contentX: shift, arrowDire: direction, textRoa: rotation });
      bringForward(this.remark);
      return boxOf(this.remark.content);
    };
    const usual = { ...remark, further: 0 };
    stand(usual);
    // On the other side of the square, then with its arrow at one end, and last behind what stands in the way.
    const aside = farAside(this.remark);
    const across = remark.direction === 1 ? 0 : 1;
    const places = [0, BEHIND].flatMap((further) =>
      [remark.shift, aside, -aside].flatMap((shift) =>
        ([remark.direction, across] as const).map((direction) => ({ shift, direction, further })),
      ),
    );
    const isClear = clearance(this.remark.node);
    const standWhere = (isGood: (box: Box) => boolean) => places.some((place) => isGood(stand(place)));
    if (!standWhere((box) => spares(box) && isClear(box)) && !standWhere(spares)) stand(usual);
  }

  showFrame(parent: GameNode, { x, y }: Point): void {
    put(this.frame, parent, { x, y: y + UNDER_SQUARE }, FRONT);
  }

  hideFrame(): void {
    this.node.addChild(this.frame);
  }

  hideRollSix(): void {
    this.node.addChild(this.rollSix.node);
  }

  /** Takes all tips off the board. */
  hide(): void {
    this.hideRollSix();
    for (const node of [this.remark.node, this.safeSquare, this.captor, this.target])
      this.node.addChild(node);
  }

  /** Ends all marks, wherever they are. */
  end(): void {
    this.hide();
    this.hideFrame();
    this.node.destroy();
  }
}

function put(node: GameNode, parent: GameNode, place: Point, zIndex: number): void {
  parent.addChild(node, zIndex);
  node.position = place;
}

registerComponent('GuideTips', GuideTips);
