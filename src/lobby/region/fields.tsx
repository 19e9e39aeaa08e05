import { Button, type NodeSettings, type Prefab, Sprite, TouchBlocker } from '@/engine';
import { Caption, List } from '@/ui';

const ROW = { width: 240, height: 68 };
/** The frame of a list around its rows. */
const EDGE = 12;

function OptionsItem({ width }: { width: number }): Prefab {
  return (
    <node name="OptionsItem" width={width} height={ROW.height}>
      <Button />
      <node name="_SelectBg" width={width} height={ROW.height - 4} active={false}>
        <Sprite frame="common/card" tint={0x8f4be8} />
      </node>
      <Caption name="_Label" width={width - 40} height={44} look="head" size={30} />
    </node>
  );
}

interface FieldSettings extends NodeSettings {
  name: string;
  width: number;
  /** Names of the nodes for the chosen text, and for the arrow. */
  label: string;
  arrow: string;
}

/** A field whose text is chosen from a `FieldList`. */
export function ChoiceField({ label, arrow, ...node }: FieldSettings): Prefab {
  const { width } = node;
  return (
    <node height={80} touchMargin={5} {...node}>
      <Sprite frame="common/input" />
      <Button />
      <Caption name={label} x={-20} width={width - 100} height={48} look="head" size={30} />
      <node name={arrow} x={width / 2 - 42} width={36} height={36}>
        <Sprite frame="common/sign_down" tint={0x6a548e} />
      </node>
    </node>
  );
}

interface ListSettings extends NodeSettings {
  name: string;
  width: number;
  /** How many can be seen at once: half a row more tells that the list goes on. */
  rows: number;
}

/** What can be chosen; it hangs from its place. It is laid over what stands below the field. */
export function FieldList({ width, rows, ...node }: ListSettings): Prefab {
  const height = rows * ROW.height + 2 * EDGE;
  return (
    <node {...node} width={width} height={height} anchorY={1} active={false}>
      <Sprite frame="common/tooltip" />
      <TouchBlocker />
      <List
        name="Rows"
        y={-height / 2}
        width={width - 2 * EDGE}
        height={height - 2 * EDGE}
        row={<OptionsItem width={width - 2 * EDGE} />}
        pitch={ROW.height}
      />
    </node>
  );
}
