import { Button, type NodeSettings, type Prefab, Sprite } from '@/engine';
import { BesideText } from './BesideText';
import { ButtonLabel } from './ButtonLabel';
import { Caption, type CaptionSettings } from './Caption';

/** Least width and height of what a finger has to hit: 40 pixels on the smallest phones. */
const FINGER = 90;
/** What a button is touched by around its picture. */
const around = (width: number, height: number) => Math.max(0, (FINGER - Math.min(width, height)) / 2);

export type ButtonColour = 'green' | 'yellow' | 'blue' | 'red' | 'purple';

type Children = { children?: unknown };

interface TextButtonSettings extends NodeSettings, Children {
  colour: ButtonColour;
  /** Key of the button's text, or a text that needs no translation. */
  dataID?: string;
  text?: string;
  /** Name of the label's node; code that changes the text finds it by this. */
  label?: string;
  textSize?: number;
  /** Room for a picture beside the text, which is given as the first child. */
  indent?: number;
}

/** A long button with a text; 96 high unless said otherwise. Green goes on, blue leads elsewhere, red leaves. */
export function TextButton(settings: TextButtonSettings): Prefab {
  const { colour, dataID, text, label = 'Label', textSize = 38, indent = 0, children, ...node } = settings;
  const { width = 240, height = 96 } = node;
  return (
    <node touchMargin={around(width, height)} {...node} width={width} height={height}>
      <Sprite frame={`common/button_${colour}`} />
      <Button pressedFrame={`common/button_${colour}_down`} disabledFrame="common/button_off" />
      <ButtonLabel label={label} />
      {indent > 0 && <BesideText label={label} />}
      <Caption
        name={label}
        x={indent / 2}
        y={4}
        width={width - 48 - indent}
        height={height - 32}
        look="button"
        ground={colour}
        size={textSize}
        dataID={dataID}
        text={text}
      />
      {children as Prefab}
    </node>
  );
}

interface RoundButtonSettings extends NodeSettings, Children {
  colour: ButtonColour;
  /** A white sign of the atlas "common", without its "sign_". */
  sign?: string;
}

/** A round button with a white sign, 88 wide unless said otherwise. */
export function RoundButton({ colour, sign, children, ...node }: RoundButtonSettings): Prefab {
  const { width = 88, height = width } = node;
  const signSize = width * 0.61;
  return (
    <node touchMargin={around(width, height)} {...node} width={width} height={height}>
      <Sprite frame={`common/round_${colour}`} />
      <Button disabledFrame="common/round_off" />
      {sign && (
        <node name="Sign" y={width * 0.045} width={signSize} height={signSize}>
          <Sprite frame={`common/sign_${sign}`} />
        </node>
      )}
      {children as Prefab}
    </node>
  );
}

/** The round button that leaves a screen. */
export function BackButton(node: NodeSettings): Prefab {
  return (
    <node width={88} height={88} touchMargin={1} {...node}>
      <Sprite frame="common/back" />
      <Button />
    </node>
  );
}

/** The red cross of a window. */
export function CloseButton({ children, ...node }: NodeSettings & Children): Prefab {
  return (
    <node width={80} height={80} touchMargin={8} {...node}>
      <Sprite frame="common/close" />
      <Button />
      {children as Prefab}
    </node>
  );
}

interface PictureButtonSettings extends NodeSettings, Children {
  frame: string;
  /** The text below the picture. */
  dataID?: string;
  captionSettings?: CaptionSettings;
}

/** A picture with a small outlined text beneath, as in the lobby's bars. */
export function PictureButton({
  frame,
  dataID,
  captionSettings,
  children,
  ...node
}: PictureButtonSettings): Prefab {
  const { width = 112, height = 128 } = node;
  const size = Math.min(width - 16, height - 46);
  return (
    <node {...node} width={width} height={height}>
      <Button />
      <node name="Picture" y={(height - size) / 2} width={size} height={size}>
        <Sprite frame={frame} />
      </node>
      {dataID && (
        <Caption
          name="Caption"
          y={-height / 2 + 20}
          width={width}
          height={32}
          look="label"
          size={25}
          dataID={dataID}
          {...captionSettings}
        />
      )}
      {children as Prefab}
    </node>
  );
}
