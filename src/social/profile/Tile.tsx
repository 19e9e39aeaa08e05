/*
 * Builds a tile with a number above its caption, and fills a row of such tiles by finding the
 * label named "Value" in each.
 */
import { setText } from '@/core/ui/setText';
import type { GameNode, Prefab } from '@/engine';
import { Caption, Card } from '@/ui';

/** A number and what it counts. */
export function Tile({ width, dataID }: { width: number; dataID: string }): Prefab {
  return (
    <Card name="Tile" width={width} height={104}>
      <Caption name="Value" y={18} width={width - 24} height={48} look="head" size={34} />
      <Caption name="Title" y={-22} width={width - 20} height={34} look="small" dataID={dataID} />
    </Card>
  );
}

/** Writes the numbers of a row of tiles. */
export function writeTiles(row: GameNode, values: readonly string[]): void {
  // Matched by position. The empty list that RankPlayerInfo passes without an answer gives every
  // tile the empty text.
  for (const [place, tile] of row.children.entries()) {
    const value = tile.getChildByName('Value');
    if (value) setText(value, values[place] ?? '');
  }
}
