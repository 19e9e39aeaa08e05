import { UIToggle } from '@/core/ui/UIToggle';
import { Button, link, type NodeSettings, type Prefab, ProgressBar, Sprite, Toggle } from '@/engine';
import { Caption, type CaptionSettings } from './Caption';

type Children = { children?: unknown };

interface ChoiceSettings extends NodeSettings, Children {
  /** Toggles of one group: exactly one is chosen. Without a group the code shows what is chosen. */
  group?: string;
  isChecked?: boolean;
  /** Whether what is chosen also carries a green check. */
  checked?: boolean;
  dataID?: string;
  text?: string;
  label?: string;
  /** Where its text differs from that of other choices. */
  caption?: CaptionSettings;
}

/** Shows one of two pictures and takes the player's taps: the base of chips, tabs and options. */
function Choice(
  settings: ChoiceSettings & {
    off?: string;
    on: string;
    captionSettings: CaptionSettings;
  },
): Prefab {
  const {
    group = '',
    isChecked = false,
    dataID,
    text,
    label = 'Label',
    off,
    on,
    checked = false,
    captionSettings,
    caption,
    children,
    ...node
  } = settings;
  const { width = 0, height = 0 } = node;
  return (
    <node {...node}>
      <Toggle
        group={group}
        isChecked={isChecked}
        checkMark={link('Checked')}
        uncheckedMark={link('Unchecked')}
      />
      <node name="Unchecked" width={width} height={height} active={!isChecked}>
        {off && <Sprite frame={off} />}
      </node>
      <node name="Checked" width={width} height={height} active={isChecked}>
        <Sprite frame={on} />
        {checked && (
          <node name="Check" x={width / 2 - 8} y={height / 2 - 8} width={48} height={48}>
            <Sprite frame="common/check" />
          </node>
        )}
      </node>
      {(dataID || text !== undefined) && (
        <Caption name={label} dataID={dataID} text={text} {...captionSettings} {...caption} />
      )}
      {children as Prefab}
    </node>
  );
}

/** A short choice such as a number of players. */
export function Chip({ width = 120, height = 64, ...settings }: ChoiceSettings): Prefab {
  return (
    <Choice
      off="common/chip"
      on="common/chip_on"
      width={width}
      height={height}
      touchMargin={13}
      captionSettings={{ look: 'head', size: 28, y: 3, width: width - 32, height: 40 }}
      {...settings}
    />
  );
}

/** One tab of a `TabBar`. */
export function Tab({ width = 200, ...settings }: ChoiceSettings): Prefab {
  return (
    <Choice
      on="common/tab_on"
      width={width}
      height={72}
      touchMargin={9}
      captionSettings={{ look: 'head', size: 28, y: 3, width: width - 32, height: 40 }}
      {...settings}
    />
  );
}

/** The sunken bar that tabs lie in. */
export function TabBar({ children, ...node }: NodeSettings & Children): Prefab {
  return (
    <node height={76} {...node}>
      <Sprite frame="common/well" />
      {children as Prefab}
    </node>
  );
}

/** A choice with a picture, which is given as a child, and a text below it. */
export function OptionTile({ width = 160, height = 160, ...settings }: ChoiceSettings): Prefab {
  return (
    <Choice
      off="common/option"
      on="common/option_on"
      checked
      width={width}
      height={height}
      captionSettings={{ look: 'head', size: 26, y: -height / 2 + 34, width: width - 24, height: 36 }}
      {...settings}
    />
  );
}

interface RowSettings extends NodeSettings, Children {
  /** A white sign of the atlas "common", without its "sign_". */
  sign?: string;
  dataID?: string;
  /** Name of the text's node. */
  label?: string;
  /** Room at the right for what the row is about. */
  aside: number;
}

/** One line of a card: a sign, a text, and what the row is about, which is given as a child. */
export function Row({
  sign,
  dataID,
  label = 'Label',
  aside,
  width = 540,
  height = 88,
  children,
  ...node
}: RowSettings): Prefab {
  const indent = sign ? 76 : 0;
  const room = width - indent - aside - 24;
  return (
    <node {...node} width={width} height={height}>
      {sign && (
        <node name="Sign" x={30 - width / 2} width={60} height={60}>
          <Sprite frame="common/round_purple" />
          <node name="Picture" y={3} width={36} height={36}>
            <Sprite frame={`common/sign_${sign}`} />
          </node>
        </node>
      )}
      <Caption
        name={label}
        x={indent - width / 2}
        anchorX={0}
        width={room}
        height={44}
        look="head"
        align="left"
        dataID={dataID}
      />
      {children as Prefab}
    </node>
  );
}

/** A setting that is on or off: the whole row takes the tap. The code sets it up through its `UIToggle`. */
export function SwitchRow({ width = 540, ...settings }: Omit<RowSettings, 'aside' | 'label'>): Prefab {
  const place = { x: width / 2 - 56, width: 112, height: 64 };
  return (
    <Row label="Text" aside={112} width={width} {...settings}>
      <UIToggle />
      <node name="Switch_1" {...place}>
        <Sprite frame="common/switch_off" />
      </node>
      <node name="Switch_2" {...place} active={false}>
        <Sprite frame="common/switch_on" />
      </node>
    </Row>
  );
}

interface ProgressSettings extends NodeSettings, Children {
  colour?: 'green' | 'yellow' | 'blue';
  progress?: number;
}

/** A track that fills from the left; 32 high. */
export function Progress({
  colour = 'green',
  progress = 0,
  width = 200,
  children,
  ...node
}: ProgressSettings): Prefab {
  return (
    <node {...node} width={width} height={32}>
      <Sprite frame="common/progress" />
      <ProgressBar bar={link('Bar')} totalWidth={width - 8} minWidth={28} progress={progress} />
      <node name="Bar" x={-width / 2 + 4} anchorX={0} width={width - 8} height={24}>
        <Sprite frame={`common/progress_${colour}`} />
      </node>
      {children as Prefab}
    </node>
  );
}

/** A row of a list, or a group of things: white, or yellow for the own or chosen one. */
export function Card({
  own = false,
  children,
  ...node
}: NodeSettings & Children & { own?: boolean }): Prefab {
  return (
    <node {...node}>
      <Sprite frame={own ? 'common/card_own' : 'common/card'} />
      {children as Prefab}
    </node>
  );
}

interface CounterSettings extends NodeSettings, Children {
  kind: 'coin' | 'gem';
  /** Name of the label's node. */
  label: string;
  /** Name of the plus, which takes the touches of the whole counter; without one there is no plus. */
  plus?: string;
}

/** A balance of coins or gems. Coins fly to its "CoinIconSpr". */
export function Counter({ kind, label, plus, width = 186, children, ...node }: CounterSettings): Prefab {
  const plusX = width / 2 - 24;
  return (
    <node {...node} width={width} height={56}>
      <Sprite frame={`common/counter_${kind}`} />
      <node name={kind === 'coin' ? 'CoinIconSpr' : 'Icon'} x={20 - width / 2} width={64} height={64}>
        <Sprite frame={`lobby/${kind}`} />
      </node>
      <Caption
        name={label}
        x={plus ? 4 : 20}
        width={width - (plus ? 104 : 72)}
        height={40}
        look="number"
        text="0"
      />
      {plus && (
        <node name={plus} x={plusX} anchorX={0.5 + plusX / width} width={width} height={56} touchMargin={16}>
          <Button />
          <node name="Plus" width={48} height={48}>
            <Sprite frame="common/plus" />
          </node>
        </node>
      )}
      {children as Prefab}
    </node>
  );
}

/** A red dot on the upper right corner of what has news; with a label it tells how many. */
export function Dot({ label, ...node }: NodeSettings & { label?: string }): Prefab {
  return label ? (
    <node width={42} height={42} {...node}>
      <Sprite frame="common/dot_count" />
      <Caption name={label} y={1} width={30} height={30} look="number" size={25} text="1" />
    </node>
  ) : (
    <node width={30} height={30} {...node}>
      <Sprite frame="common/dot" />
    </node>
  );
}
