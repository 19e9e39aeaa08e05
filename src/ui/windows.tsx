import {
  Animation,
  type Clip,
  EdgeAlign,
  easeOut,
  type NodeSettings,
  type Prefab,
  Sprite,
  TouchBlocker,
} from '@/engine';
import { CloseButton } from './buttons';
import { Caption } from './Caption';

type Children = { children?: unknown };

/** A window pops open while its cover fades in. */
const open: Clip = {
  seconds: 0.28,
  tracks: {
    Cover: {
      opacity: [
        [0, 0],
        [0.15, 255],
      ],
    },
    Frame: {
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

/** The dark that keeps touches from everything behind a window. */
export function Cover(node: NodeSettings): Prefab {
  return (
    <node name="Cover" {...node}>
      <Sprite frame="common/cover" />
      <EdgeAlign left={0} right={0} top={0} bottom={0} />
      <TouchBlocker />
    </node>
  );
}

/** Lets what stands in a node named "Frame" pop open, over a cover. */
export function Popping({ width, height, children }: { width: number; height: number } & Children): Prefab {
  return (
    <node name="ShowAnimation">
      <EdgeAlign left={0} right={0} top={0} bottom={0} />
      <Animation clips={{ open }} defaultClip="open" />
      <Cover />
      <node name="Frame" width={width} height={height}>
        <TouchBlocker />
        {children as Prefab}
      </node>
    </node>
  );
}

interface WindowSettings extends Children {
  width?: number;
  height: number;
  /** Key of the title on the ribbon. */
  title?: string;
  titleName?: string;
  /** Whether it has the red cross, a node named "btn_Close". */
  close?: boolean;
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
  titleName = 'Title',
  close = true,
  children,
}: WindowSettings): Prefab {
  const ribbon = Math.min(width - 120, 480);
  return (
    <Popping width={width} height={height}>
      <node name="Panel" width={width} height={height}>
        <Sprite frame="common/panel" />
      </node>
      {title !== undefined && (
        <node name="Ribbon" y={height / 2 - 20} width={ribbon} height={112}>
          <Sprite frame="common/ribbon" />
          <Caption name={titleName} y={12} width={ribbon - 130} height={62} look="title" dataID={title} />
        </node>
      )}
      {close && <CloseButton name="btn_Close" x={width / 2 - 22} y={height / 2 - 22} />}
      {children as Prefab}
    </Popping>
  );
}

/** The inside of a small window without a title: a question, a choice. */
export function PopupFrame({
  width = 600,
  height,
  close = false,
  children,
}: Omit<WindowSettings, 'title'>): Prefab {
  return (
    <Popping width={width} height={height}>
      <node name="Panel" width={width} height={height}>
        <Sprite frame="common/popup" />
      </node>
      {close && <CloseButton name="btn_Close" x={width / 2 - 22} y={height / 2 - 22} />}
      {children as Prefab}
    </Popping>
  );
}
