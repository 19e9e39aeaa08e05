import { DESIGN_WIDTH, type GameNode } from '@/engine';

/** Distance of the tiles from the sides of the design. */
export const SIDE = 20;
/** Width of the column at the right, with the gap before it. */
const COLUMN = 110;

/** The large tiles are as wide as the column beside them lets them. */
export function placeTiles(window: GameNode): void {
  const taken = window.findDeep('_Column')?.height ? COLUMN : 0;
  const tiles = window.findDeep('Tiles');
  if (!tiles) return;
  tiles.x = -taken / 2;
  const large = [...(tiles.find('_Offline')?.children ?? []), ...(tiles.find('_Inent1')?.children ?? [])];
  for (const tile of large) {
    const face = tile.find('_BtnBg') ?? tile;
    face.width = DESIGN_WIDTH - 2 * SIDE - taken;
  }
}
