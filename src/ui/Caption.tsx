import { Label, type NodeSettings, type Prefab } from '@/engine';
import { LocalizedLabel } from '@/text/LocalizedLabel';

/** The colour of prizes and prices on white and cream. */
export const PRIZE = 0xb34700;

export interface CaptionSettings extends NodeSettings {
  /** A text's key in the language tables; it follows the player's language. */
  dataID?: string;
  /** A text that is the same in every language, or stands until the code sets another. */
  text?: string;
  look?: Label['look'];
  /** Colour family of what the text stands on; its outline takes the darkest of them. */
  ground?: Label['ground'];
  size?: number;
  color?: number;
  align?: Label['align'];
  /** What becomes of a text that is too long for the node's box. */
  overflow?: Label['overflow'];
  /** Further components of the node. */
  children?: unknown;
}

/** A text in the game's own styles. Without a width the node is as wide as its text. */
export function Caption(settings: CaptionSettings): Prefab {
  const {
    dataID,
    text = '',
    look = 'body',
    ground,
    size,
    color,
    align = 'center',
    overflow = settings.width ? 'shrink' : 'grow',
    children,
    ...node
  } = settings;
  return (
    <node {...node}>
      <Label
        look={look}
        text={text}
        ground={ground}
        size={size}
        color={color}
        align={align}
        overflow={overflow}
      />
      {dataID && <LocalizedLabel dataID={dataID} />}
      {children as Prefab}
    </node>
  );
}
