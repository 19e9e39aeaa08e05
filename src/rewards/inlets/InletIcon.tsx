import { Button, type Prefab, Sprite } from '@/engine';
import { Caption, Dot } from '@/ui';

interface IconSettings {
  name: string;
  /** A picture of the atlas "lobby". */
  picture: string;
  /** Key of its name, where the table of activities has none. */
  title?: string;
  /** Names of the dot for what is new, and of the number on it. */
  dot?: string;
  count?: string;
  /** The icon's component. */
  children: unknown;
}

/** A name may have two lines below it. */
const PICTURE = 68;

/** An icon of the lobby's column: a picture, and its name below. */
export function InletIcon({ name, picture, title, dot, count, children }: IconSettings): Prefab {
  return (
    <node name={name} width={110} height={124}>
      {children as Prefab}
      <Button />
      <node name="_Icon" y={28} width={PICTURE} height={PICTURE}>
        <Sprite frame={`lobby/${picture}`} />
      </node>
      <Caption name="_Name" y={-34} width={110} height={56} look="label" size={23} dataID={title} />
      {dot && <Dot name={dot} x={34} y={50} label={count} />}
    </node>
  );
}

/** A short text across the foot of an icon's picture: the time that is left, or why it is locked. */
export function InletStrip({ name, label }: { name: string; label: string }): Prefab {
  return (
    <node name={name} y={7} width={112} height={27} zIndex={1}>
      <Sprite frame="common/toast" />
      <Caption name={label} y={1} width={104} height={24} look="number" size={19} text="" />
    </node>
  );
}
