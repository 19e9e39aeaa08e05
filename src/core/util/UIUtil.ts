/*
 * Gathers helpers of several modules in one object, some under another name, and adds a random
 * pick and the greying of sprites.
 */
import { type GameNode, randomInt, Sprite } from '@/engine';
import { calInteger2Percent } from './amounts';
import { CheckStringSaveLocalData } from './chatCommands';
import { GetClienType } from './clientType';
import { formatTimestamp, fromatLeftTime, fromatTime } from './durations';
import { autoLine, labelMaxWidth } from './names';
import { SearchComp, SearchNode } from './UITool';
import { Util } from './Util';

/** Small helpers of nearly every window. */
export const UIUtil = {
  searchNode: SearchNode,
  searchComp: SearchComp,
  calInteger2Percent,
  formatTimestamp,
  fromatTime,
  fromatLeftTime,
  labelMaxWidth,
  autoLine,
  GetClienType,
  CheckStringSaveLocalData,

  objIsNull: Util.isNone,

  getRandomArrayValue<Value>(values: readonly Value[]): Value | undefined {
    // For three values the bounds are 0 and 2; an empty list holds nothing at any index, so it
    // gives undefined.
    return values[randomInt(0, values.length - 1)];
  },

  /** Greys the pictures of the node itself, or gives them their colours back. */
  grayWidget(node: GameNode | null, grey = true): void {
    // Without a node the loop runs over an empty list, so null changes nothing.
    for (const part of node?.components ?? []) if (part instanceof Sprite) part.grey = grey;
  },
};
