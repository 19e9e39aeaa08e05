import { LoopScrow } from '@/core/widgets/LoopScrow';
import { Layout, link, Mask, type NodeSettings, type Prefab, ScrollView, Sprite } from '@/engine';
import { Caption } from './Caption';
import { MoreBelow } from './MoreBelow';

interface ScrollSettings extends NodeSettings {
  width: number;
  height: number;
  /** Name of the node that scrolls. */
  content?: string;
  gap?: number;
  padding?: number;
  children?: unknown;
}

/** Children one below the other, which scroll up and down. */
export function ScrollArea(settings: ScrollSettings): Prefab {
  const { content = 'content', gap = 0, padding = 0, children, ...node } = settings;
  return (
    <node {...node}>
      <Mask />
      <ScrollView content={link(content)} />
      <MoreBelow content={link(content)} sign={link('More')} />
      <node name={content} y={node.height / 2} anchorY={1} width={node.width}>
        <Layout gap={gap} padding={padding} />
        {children as Prefab}
      </node>
      <node
        name="More"
        x={node.width / 2 - 26}
        y={22 - node.height / 2}
        width={52}
        height={34}
        active={false}
      >
        <Sprite frame="common/tooltip_arrow" />
      </node>
    </node>
  );
}

interface EmptySettings extends NodeSettings {
  picture: string;
  width: number;
  /** Name of the sentence, and its key where the code does not write it. */
  label?: string;
  dataID?: string;
  children?: unknown;
}

/** What stands in place of an empty list: a large picture, a sentence, and below them perhaps a button. */
export function EmptyList({
  picture,
  width,
  label = 'Sentence',
  dataID,
  children,
  ...node
}: EmptySettings): Prefab {
  return (
    <node {...node}>
      <node name="Picture" y={110} width={220} height={220}>
        <Sprite frame={picture} />
      </node>
      <Caption name={label} y={-48} width={width} height={110} overflow="wrap" size={30} dataID={dataID} />
      {children as Prefab}
    </node>
  );
}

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
