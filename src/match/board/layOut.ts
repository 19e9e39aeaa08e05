import type { Checkerboard } from './Checkerboard';
import { MapGrid } from './MapGrid';

/**
 * Makes the squares and the paths from the children of "map_point". Their names are lists such as "1.14-2.1-3.40":
 * first a seat with the square's id, then, for each further seat, the step at which its path crosses the square.
 * Seats and steps count from 1. Of seat 1 the id is also the step.
 */
export function layOut(board: Checkerboard): void {
  const mapPoint = board.node.getChildByName('map_point');
  if (!mapPoint) throw new Error('A board needs the node "map_point"');
  board.mapPoint = mapPoint;
  for (const node of mapPoint.children) {
    const parts = node.name.split('-').map((part) => part.split('.').map(Number) as [number, number]);
    const [first, ...others] = parts;
    if (!first) continue;
    const [firstSeat, id] = first;
    const square = new MapGrid(id, node.position, board);
    square.isSpecialPoint = board.gameModel.isSpecialPoint(id - 1);
    board.grids[id - 1] = square;
    for (const [seat, step] of firstSeat === 1 ? parts : others) {
      square.playerGridIndex[seat - 1] = step;
      const path = board.playerGrids[seat - 1];
      if (path && step <= board.gameModel.playerMaxGrid) path[step - 1] = id;
    }
  }
}
