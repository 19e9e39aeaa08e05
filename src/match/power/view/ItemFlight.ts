import { bezierTo, call, delay, type GameNode, moveTo, type Point, sequence } from '@/engine';
import type { PropsItem } from './PropsItem';

const seconds = { wait: 0.1, way: 0.7 };

/** The one item that is on its way: a new flight takes the place of a running one. */
export class ItemFlight {
  constructor(
    /** Over the board; seen only while something flies. */
    private readonly layer: GameNode,
    private readonly item: PropsItem,
  ) {
    layer.active = false;
  }

  /** Flies an item to a target, past a point at the side where there is one. */
  start(itemId: number, from: Point, target: Point, side?: Point): void {
    const { layer, item } = this;
    item.node.stopAllActions();
    layer.active = true;
    item.node.active = true;
    item.InitPropsSpr(itemId);
    item.appear.play('FX_fly');
    item.node.position = from;
    const way = side ? bezierTo(seconds.way, from, side, target) : moveTo(seconds.way, target.x, target.y);
    const end = () => {
      layer.active = false;
    };
    item.node.runAction(sequence(delay(seconds.wait), way, call(end)));
  }
}
