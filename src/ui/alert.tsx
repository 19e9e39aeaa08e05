import {
  Animation,
  EdgeAlign,
  Layout,
  link,
  type NodeSettings,
  type Prefab,
  Sprite,
  TouchBlocker,
} from '@/engine';
import { CloseButton, TextButton } from './buttons';
import { Caption } from './Caption';
import { FitHeight } from './FitHeight';
import { Cover, opening, Ribbon } from './windows';

const WIDTH = 620;
/** Width of what stands in a `FittingPopup`. */
export const POPUP_INSIDE = WIDTH - 100;
/** Room above and below the content together. */
const MARGIN = 136;

interface AlertSettings {
  /** Keys of the captions, where they are always the same. */
  single?: string;
  confirm?: string;
  cancel?: string;
  /** Whether it has a red cross, a hidden node named "_CloseBtn". */
  close?: boolean;
  children?: unknown;
}

/** The lower edge of the frame is thicker than the upper one. */
const LIP = 6;

/**
 * The inside of a question or a notice, as high as its texts need. The code fills `_title`, `_MessageLab` and the
 * captions, and shows `_TitleRoom` where there is a title, and either `_SingleBtn` or `_ConfirmBtn` and
 * `_CancelBtn`. Children stand between message and buttons.
 */
export function AlertFrame({ single, confirm, cancel, close, children }: AlertSettings): Prefab {
  return (
    <FittingPopup name="_Background" close={close}>
      <PopupTitle name="_TitleRoom" titleName="_title" active={false} />
      <node name="Message">
        <FitHeight content={link('_MessageLab')} least={126} />
        <Caption name="_MessageLab" width={POPUP_INSIDE - 20} overflow="wrap" size={30} />
      </node>
      {children as Prefab}
      <node name="Buttons" width={POPUP_INSIDE} height={96}>
        <AlertButton name="_SingleBtn" colour="green" width={300} dataID={single} />
        <AlertButton name="_CancelBtn" colour="blue" x={-134} dataID={cancel} active={false} />
        <AlertButton name="_ConfirmBtn" colour="green" x={134} dataID={confirm} active={false} />
      </node>
    </FittingPopup>
  );
}

interface PopupSettings {
  /** Name of the frame's node. */
  name: string;
  close?: boolean;
  children?: unknown;
}

/** A small window that is as high as its children, which stand one below the other. It pops open over a cover. */
export function FittingPopup({ name, close, children }: PopupSettings): Prefab {
  return (
    <node name="ShowAnimation">
      <Animation clips={{ open: opening('Mask', 'Alert_Animation') }} defaultClip="open" />
      <Cover name="Mask" />
      <node name="Alert_Animation" fadesWhole>
        <node name={name} width={WIDTH}>
          <Sprite frame="common/popup" />
          <TouchBlocker />
          <FitHeight content={link('_bg')} margin={MARGIN} least={390} />
          <node name="_bg" y={LIP} width={POPUP_INSIDE}>
            <Layout gap={32} />
            {children as Prefab}
          </node>
          {close && (
            <CloseButton name="_CloseBtn" active={false}>
              <EdgeAlign top={-18} right={-18} />
            </CloseButton>
          )}
        </node>
      </node>
    </node>
  );
}

interface TitleSettings extends NodeSettings {
  /** Key of the title, or the name of its label where the code sets it. */
  title?: string;
  titleName?: string;
  width?: number;
}

/** The ribbon on the upper edge of a `FittingPopup`, whose first child it has to be. */
export function PopupTitle({ title, titleName, width = 460, ...node }: TitleSettings): Prefab {
  return (
    <node {...node} height={16}>
      <Ribbon y={8 + MARGIN / 2 - LIP - 20} width={width} title={title} titleName={titleName} />
    </node>
  );
}

function AlertButton(
  settings: NodeSettings & { name: string; colour: 'green' | 'blue'; dataID?: string },
): Prefab {
  return <TextButton label={`${settings.name}Label`} width={248} {...settings} />;
}
