import { Animation, Layout, link, type NodeSettings, type Prefab, Sprite, TouchBlocker } from '@/engine';
import { TextButton } from './buttons';
import { Caption } from './Caption';
import { FitHeight } from './FitHeight';
import { Cover, opening, Ribbon } from './windows';

const WIDTH = 620;
const INSIDE = WIDTH - 100;
/** Room above and below the content together. */
const MARGIN = 136;

interface AlertSettings {
  /** Keys of the captions, where they are always the same. */
  single?: string;
  confirm?: string;
  cancel?: string;
  children?: unknown;
}

/** The lower edge of the frame is thicker than the upper one. */
const LIP = 6;

/**
 * The inside of a question or a notice, as high as its texts need. The code fills `_title`, `_MessageLab` and the
 * captions, and shows `_TitleRoom` where there is a title, and either `_SingleBtn` or `_ConfirmBtn` and
 * `_CancelBtn`. Children stand between message and buttons.
 */
export function AlertFrame({ single, confirm, cancel, children }: AlertSettings): Prefab {
  return (
    <node name="ShowAnimation">
      <Animation clips={{ open: opening('Mask', 'Alert_Animation') }} defaultClip="open" />
      <Cover name="Mask" />
      <node name="Alert_Animation" fadesWhole>
        <node name="_Background" width={WIDTH}>
          <Sprite frame="common/popup" />
          <TouchBlocker />
          <FitHeight content={link('_bg')} margin={MARGIN} least={390} />
          <node name="_bg" y={LIP} width={INSIDE}>
            <Layout gap={32} />
            <node name="_TitleRoom" height={16} active={false}>
              <Ribbon y={8 + MARGIN / 2 - LIP - 20} width={460} titleName="_title" />
            </node>
            <node name="Message">
              <FitHeight content={link('_MessageLab')} least={126} />
              <Caption name="_MessageLab" width={INSIDE - 20} overflow="wrap" size={30} />
            </node>
            {children as Prefab}
            <node name="Buttons" width={INSIDE} height={96}>
              <AlertButton name="_SingleBtn" colour="green" width={300} dataID={single} />
              <AlertButton name="_CancelBtn" colour="blue" x={-134} dataID={cancel} active={false} />
              <AlertButton name="_ConfirmBtn" colour="green" x={134} dataID={confirm} active={false} />
            </node>
          </node>
        </node>
      </node>
    </node>
  );
}

function AlertButton(
  settings: NodeSettings & { name: string; colour: 'green' | 'blue'; dataID?: string },
): Prefab {
  return <TextButton label={`${settings.name}Label`} width={248} {...settings} />;
}
