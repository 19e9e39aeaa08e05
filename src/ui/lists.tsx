import { LoopScrow } from '@/core/widgets/LoopScrow';
import { link, Mask, type NodeSettings, type Prefab, ScrollView } from '@/engine';

interface ListSettings extends NodeSettings {
  /** The prefab of a row. */
  row: Prefab;
  /** From one row to the next, in units. */
  pitch: number;
  /** More than one makes a grid; its cells are `cellWidth` apart. */
  perLine?: number;
  cellWidth?: number;
}

/** A list that scrolls up and down. The code fills it by its `LoopScrow`. */
export function List({ row, pitch, perLine = 1, cellWidth = 0, ...node }: ListSettings): Prefab {
  return (
    <node {...node}>
      <Mask />
      <ScrollView content={link('Content')} />
      <LoopScrow origiItem={row} cellHeight={pitch} cellWidth={cellWidth} maxPerLine={perLine} />
      <node name="Content" width={node.width} />
    </node>
  );
}
