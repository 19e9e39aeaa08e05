import {
  Animation,
  type Clip,
  easeOut,
  Layout,
  link,
  type NodeSettings,
  type Prefab,
  Sprite,
  TouchBlocker,
} from '@/engine';
import { CloseButton } from './buttons';
import { Caption, type CaptionSettings } from './Caption';
import { FitHeight } from './FitHeight';
import { GrowInTall } from './GrowInTall';

type Children = { children?: unknown };

/** A window pops open while its cover fades in; both are named below the node that the clip plays on. */
export function opening(cover: string, frame: string): Clip {
  return {
    seconds: 0.28,
    tracks: {
      [cover]: {
        opacity: [
          [0, 0],
          [0.15, 255],
        ],
      },
      [frame]: {
        scale: [
          [0, 0.8],
          [0.18, 1.04, easeOut],
          [0.28, 1],
        ],
        opacity: [
          [0, 0],
          [0.08, 255],
        ],
      },
    },
  };
}

/** Larger than any window of a browser, in units. */
const EVERYWHERE = 6000;

/** The dark that keeps touches from everything behind a window. With `night` hardly anything of that is seen. */
export function Cover({ night = false, ...node }: NodeSettings & { night?: boolean }): Prefab {
  return (
    <node name="Cover" width={EVERYWHERE} height={EVERYWHERE} {...node}>
      <Sprite frame="common/cover" />
      <TouchBlocker />
      {night && (
        <node name="Night" width={EVERYWHERE} height={EVERYWHERE}>
          <Sprite frame="common/cover" />
        </node>
      )}
    </node>
  );
}

/** Lets what stands in a node named "Frame" pop open, over a cover. */
export function Popping({
  width,
  height,
  night,
  children,
}: { width: number; height: number; night?: boolean } & Children): Prefab {
  return (
    <node name="ShowAnimation">
      <Animation clips={{ open: opening('Cover', 'Frame') }} defaultClip="open" />
      <Cover night={night} />
      <node name="Frame" width={width} height={height} fadesWhole>
        {children as Prefab}
      </node>
    </node>
  );
}

interface RibbonSettings extends NodeSettings, Children {
  title?: string;
  titleName?: string;
  /** Another ribbon than the red one, and the colour family of its outlines. */
  frame?: string;
  ground?: CaptionSettings['ground'];
}

/** The ribbon with a title; its middle lies 20 below the upper edge of a frame. Children are components of the title. */
export function Ribbon({
  width = 480,
  title,
  titleName = 'Title',
  frame = 'common/ribbon',
  ground,
  children,
  ...node
}: RibbonSettings): Prefab {
  return (
    <node name="Ribbon" {...node} width={width} height={112}>
      <Sprite frame={frame} />
      <Caption
        name={titleName}
        y={12}
        width={width - 130}
        height={72}
        look="title"
        ground={ground}
        dataID={title}
      >
        {children}
      </Caption>
    </node>
  );
}

interface WindowSettings extends Children {
  width?: number;
  height: number;
  /** Key of the title on the ribbon. */
  title?: string;
  /** The picture of the frame. */
  frame?: string;
  /** Whether it has the red cross, a node named "btn_Close". */
  close?: boolean;
  /** Name of a long list, for which the window is higher on a tall screen. */
  list?: string;
}

/**
 * The inside of a window's prefab: a cover, and over it a violet frame with cream inside, a red ribbon with the
 * title and a cross. Children are placed from the frame's middle; content may reach from 106 below the upper edge
 * to 58 above the lower one, and to 44 from the sides.
 */
export function WindowFrame({
  width = 660,
  height,
  title,
  frame = 'common/panel',
  close = true,
  list,
  children,
}: WindowSettings): Prefab {
  return (
    <Popping width={width} height={height}>
      {list && <GrowInTall panel={link('Panel')} list={link(list)} />}
      <node name="Panel" width={width} height={height}>
        <Sprite frame={frame} />
      </node>
      {title !== undefined && <Ribbon y={height / 2 - 20} width={Math.min(width - 120, 480)} title={title} />}
      {close && <CloseButton name="btn_Close" x={width / 2 - 22} y={height / 2 - 22} />}
      {children as Prefab}
    </Popping>
  );
}

/** Room that the picture of a panel needs above and below its content. */
const panelRoom = { top: 106, bottom: 54 };

/** A violet frame with cream inside that is as high as its content: the children, one below the other. */
export function FittingPanel({
  width,
  inside,
  gap,
  children,
}: { width: number; inside: number; gap: number } & Children): Prefab {
  return (
    <node name="Panel" width={width}>
      <Sprite frame="common/panel" />
      <FitHeight content={link('Content')} margin={panelRoom.top + panelRoom.bottom} />
      <node name="Content" y={(panelRoom.bottom - panelRoom.top) / 2} width={inside}>
        <Layout gap={gap} />
        {children as Prefab}
      </node>
    </node>
  );
}

/**
 * Stands on the upper edge of a `FittingPanel`, where a ribbon and the cross belong. Its place is within the first
 * child, whose height it has to know.
 */
export function OnEdge({ height, children }: { height: number } & Children): Prefab {
  return <node y={panelRoom.top - 20 + height / 2}>{children as Prefab}</node>;
}

/** The inside of a small window without a title: a question, a choice. */
export function PopupFrame({
  width = 600,
  close = false,
  ...settings
}: Omit<WindowSettings, 'title' | 'frame'>): Prefab {
  return <WindowFrame frame="common/popup" width={width} close={close} {...settings} />;
}
