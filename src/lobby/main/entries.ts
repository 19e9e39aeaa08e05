import { EntryCfgModel, type EntryRow } from '@/core/config/EntryCfgModel';
import { ResourceLoader } from '@/core/res/ResourceLoader';
import { type GameNode, instantiate, ScrollView } from '@/engine';
import { InentItem } from './InentItem';

/** Tiles up to this number stand large in the first rows. */
const LAST_LARGE = 2;
/** Tiles that stand side by side without scrolling. */
const SIDE_BY_SIDE = 3;

/** Builds these ways to play, large and small ones, in place of those that stand there. */
export function initEntryUI(
  rows: readonly EntryRow[],
  large: GameNode,
  small: GameNode,
  placed: () => void,
): void {
  for (const tile of [...large.children, ...small.children]) if (tile.getComponent(InentItem)) tile.destroy();
  for (const row of rows) addTile(row.EntryIndex > LAST_LARGE ? small : large, row, placed);
  const scroll = small.parent?.getComponent(ScrollView);
  if (scroll) scroll.enabled = rows.filter(({ EntryIndex }) => EntryIndex > LAST_LARGE).length > SIDE_BY_SIDE;
}

function addTile(parent: GameNode, row: EntryRow, placed: () => void): void {
  ResourceLoader.loadRes(EntryCfgModel.getEntryItemUrl(row.EntryType, true), 'prefab', (_error, prefab) => {
    if (!prefab || !parent.isValid) return;
    const tile = instantiate(prefab);
    const item = tile.getComponent(InentItem);
    item?.initData(row);
    parent.addChild(tile);
    item?.updateIndex();
    placed();
  });
}
