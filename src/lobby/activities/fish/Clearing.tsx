import { Animation, type Clip, Layout, type Prefab, Sprite } from '@/engine';
import { Caption, Popping, pop, Rays, Ribbon } from '@/ui';
import { EliminatActivityClearing } from './EliminatActivityClearing';

const HOP = 0.9;

/** The light turns, and the animals jump for joy, one after the other. */
function celebrating(animals: readonly string[]): Clip {
  const hops = animals.map((name, index) => {
    const begin = (index * HOP) / (animals.length * 2);
    const top = begin + HOP / 4;
    const y = [
      [begin, 0] as const,
      [top, 44, (part: number) => 1 - (1 - part) ** 2] as const,
      [top + HOP / 4, 0, (part: number) => part ** 2] as const,
    ];
    return [`Animals/${name}`, { y }] as const;
  });
  return { seconds: HOP, loop: true, tracks: Object.fromEntries(hops) };
}

interface ClearingSettings {
  /** Key of what the win is called. */
  title: string;
  /** Who celebrates it. */
  animals: readonly string[];
  /** Size of the figure. */
  size: number;
}

/** What a game has won, over everything else. */
export function Clearing({ title, animals, size }: ClearingSettings): Prefab {
  const step = Math.min(150, 600 / animals.length);
  return (
    <node name="EliminatActivityClearing" zIndex={2}>
      <EliminatActivityClearing />
      <Popping width={720} height={800}>
        <Rays y={40} width={size * 9} height={size * 9} />
        <node name="Show" y={130}>
          <Animation clips={{ celebrating: celebrating(animals) }} defaultClip="celebrating" playOnLoad />
          <node name="Animals">
            {animals.map((name, index) => (
              <node
                name={name}
                x={(index - (animals.length - 1) / 2) * step}
                width={step + 14}
                height={step + 14}
              >
                <Sprite frame={`fish/${name}`} />
              </node>
            ))}
          </node>
        </node>
        <Ribbon y={0} width={560} title={title} />
        <node name="Win" y={-130} height={130}>
          <Animation clips={{ pop }} defaultClip="pop" playOnLoad />
          <Layout direction="horizontal" gap={14} />
          <node name="Coins" width={size * 1.3} height={size * 1.3}>
            <Sprite frame="lobby/coins" />
          </node>
          <Caption name="_Award" look="tile" ground="yellow" size={size} text="0" />
        </node>
      </Popping>
    </node>
  );
}
