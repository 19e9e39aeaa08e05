import { RichTextCallBack } from '@/core/widgets/RichTextCallBack';
import { type NodeSettings, type Prefab, RichText } from '@/engine';
import { type ButtonColour, Caption, FittingPopup, POPUP_INSIDE, PopupTitle, TextButton } from '@/ui';

interface FrameSettings {
  /** Key of the title, or the name of its label where the code sets it. */
  title?: string;
  titleName?: string;
  children?: unknown;
}

/** The inside of a window that asks for a consent: a title if there is one, then the children. */
export function ConsentFrame({ title, titleName, children }: FrameSettings): Prefab {
  return (
    <FittingPopup name="_Bg">
      {(title || titleName) && <PopupTitle name="_Title" title={title} titleName={titleName} width={540} />}
      {children as Prefab}
    </FittingPopup>
  );
}

/** The text of the question, whose links can be touched. */
export function ConsentText(node: NodeSettings): Prefab {
  return (
    <node name="_Content" width={POPUP_INSIDE - 20} {...node}>
      <RichText look="body" size={30} overflow="wrap" align="center" />
      <RichTextCallBack />
    </node>
  );
}

/** The text of the question where it is plain. */
export function PlainText(): Prefab {
  return <Caption name="_Content" width={POPUP_INSIDE - 20} overflow="wrap" size={30} />;
}

/** A smaller note below the question. */
export function Hint({ dataID }: { dataID: string }): Prefab {
  return (
    <Caption name="Hint" width={POPUP_INSIDE - 20} overflow="wrap" look="small" size={26} dataID={dataID} />
  );
}

interface AnswerSettings extends NodeSettings {
  name: string;
  colour: ButtonColour;
  dataID?: string;
  label?: string;
}

function Answer(settings: AnswerSettings): Prefab {
  return <TextButton width={260} {...settings} />;
}

interface AnswersSettings {
  /** Follows the names of the buttons and their labels. */
  suffix?: number | '';
  /** Colour of the no: red where it leaves the game. */
  no?: ButtonColour;
  /** One below the other, with room for long captions. */
  stacked?: boolean;
}

/** Yes and no, whose captions the code sets. */
export function Answers({ suffix = '', no = 'red', stacked = false }: AnswersSettings): Prefab {
  const [x, y] = stacked ? [0, 58] : [145, 0];
  const width = stacked ? 420 : 260;
  const label = (answer: string) => `_Btn${answer}Label${suffix}`;
  return (
    <node name={`_Style${suffix}`} width={POPUP_INSIDE} height={stacked ? 212 : 96}>
      <Answer name={`_BtnNo${suffix}`} x={-x} y={-y} width={width} colour={no} label={label('No')} />
      <Answer name={`_BtnYes${suffix}`} x={x} y={y} width={width} colour="green" label={label('Yes')} />
    </node>
  );
}

/** Agree and disagree. */
export function Agreement(): Prefab {
  return (
    <node name="Answers" width={POPUP_INSIDE} height={96}>
      <Answer name="_BtnDisagree" x={-145} colour="blue" dataID="Region.Disagree" />
      <Answer name="_BtnAgree" x={145} colour="green" dataID="Region.Agree" />
    </node>
  );
}
