import { DESIGN_WIDTH, type GameNode } from '@/engine';

/** Distance of the tiles from the sides of the design. */
export const SIDE = 20;
/** Width of the column at the right, with the gap before it. */
const COLUMN = 110;

/** The large tiles are as wide as the column beside them lets them. */
export function placeTiles(window: GameNode): void {
  const column = window.findDeep('_Right');
  const taken = column?.children.some((icon) => icon.active) ? COLUMN : 0;
  for (const name of ['_BtnLocal', '_BtnComputer']) {
    const tile = window.findDeep(name);
    if (!tile) continue;
    tile.width = DESIGN_WIDTH - 2 * SIDE - taken;
    // The tile itself slides in from the side.
    if (tile.parent) tile.parent.x = -taken / 2;
  }
}
