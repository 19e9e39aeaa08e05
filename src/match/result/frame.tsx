// biome-ignore-all format: a track is easiest to compare with its keys in one line
import { Animation, type Clip, easeBack, easeIn, easeInOut, easeOut, type Key, Layout, link, type Prefab, Sprite, type Track } from '@/engine';
import { Cover, FittingPanel, opening, Rays } from '@/ui';
import { Confetti, confettiTracks } from '../board/confetti';
import { Champions } from './Champions';
import { ROW } from './ResultRow';

export const PANEL_WIDTH = 668;
/** What is seen of the tokens; they stand behind the panel. */
const HERO_HEIGHT = 200;
const FEET = -94;

/** Three jumps, each lower than the one before. */
function jumps(delay: number): Track {
  const y = [44, 34, 20].flatMap((height, i): Key<number>[] => {
    const at = 0.5 + delay + 0.5 * i;
    return [[at, FEET], [at + 0.2, FEET + height, easeOut], [at + 0.4, FEET, easeIn]];
  });
  return { y, scale: growth(delay), rotation: [[0.5 + delay, 0], [0.8 + delay, -7, easeInOut], [1.4 + delay, 7, easeInOut], [2 + delay, 0, easeInOut]] };
}
const growth = (delay = 0): Key<number>[] => [[0, 0.3], [0.08 + delay, 0.3], [0.4 + delay, 1, easeBack]];

/** Beside the winners; those further out pop later. */
const stars = [-1, 1].flatMap((side) => [
  { name: `Star${side}`, x: 176 * side, y: 16, size: 92, turn: 14 * side, delay: 0.35 },
  { name: `Star${2 * side}`, x: 264 * side, y: -34, size: 62, turn: 24 * side, delay: 0.5 },
]);
const starTracks = Object.fromEntries(
  stars.map(({ name, delay }) => [`Shine/${name}`, { scale: [[0, 0], [delay, 0], [delay + 0.3, 1, easeBack]] } satisfies Track]),
);

const standing: Track = { y: [[0, FEET]], rotation: [[0, 0]], scale: growth() };

const champions: Record<string, Clip> = {
  won: { seconds: 2.3, tracks: { Token0: jumps(0), Token1: jumps(0.15), ...starTracks } },
  lost: {
    seconds: 1.5,
    tracks: {
      Token0: { ...standing, rotation: [[0.5, 0], [0.8, 8, easeInOut], [1.5, 0, easeInOut]] },
      Token1: standing,
      Clover: { scale: [[0, 0], [0.7, 0], [1, 1, easeBack]], rotation: [[0.7, -60], [1.1, 12, easeOut]] },
    },
  },
  open: { seconds: 0.4, tracks: { Token0: standing, Token1: standing } },
};

const party = { pieces: 44, seconds: 3, reach: 380, rise: 330, fall: 900 };

/** What a result window consists of: the champions, and below them a panel that is as high as its content. */
export function ResultFrame({ children, below }: { children?: unknown; below?: Prefab }): Prefab {
  return (
    <node name="ShowAnimation">
      <Animation clips={{ open: opening('Cover', 'Frame') }} defaultClip="open" />
      <Cover />
      <node name="Frame" width={PANEL_WIDTH}>
        <Layout />
        <Hero />
        <FittingPanel width={PANEL_WIDTH} inside={ROW.width} gap={ROW.gap}>
          {children}
        </FittingPanel>
        {below}
      </node>
      <node name="FX_dapiaodai" y={240}>
        <Animation clips={{ fly: { seconds: party.seconds, tracks: confettiTracks(party) } }} defaultClip="fly" />
        <Confetti pieces={party.pieces} />
      </node>
    </node>
  );
}

function Hero(): Prefab {
  return (
    <node name="WinNode" height={HERO_HEIGHT}>
      <Champions tokens={[link('Token0'), link('Token1')]} shine={link('Shine')} clover={link('Clover')} />
      <Animation clips={champions} />
      <node name="Shine" y={-10}>
        <Rays width={640} height={640} opacity={150} tint={0xffd34d} />
        {stars.map(({ name, x, y, size, turn }) => (
          <node name={name} x={x} y={y} rotation={turn} width={size} height={size}>
            <Sprite frame="common/star" />
          </node>
        ))}
        <node name="Glow" width={420} height={420}>
          <Sprite frame="common/glow" tint={0xffe98a} />
        </node>
      </node>
      <Token name="Token0" />
      <Token name="Token1" />
      <node name="Clover" y={4} width={76} height={76}>
        <Sprite frame="result/clover" />
      </node>
    </node>
  );
}

function Token({ name }: { name: string }): Prefab {
  return (
    <node name={name} y={FEET} anchorY={0} width={144} height={192}>
      <Sprite frame="result/champion_blue" />
      <node name="score_crown_win" x={4} y={190} rotation={8} width={88} height={88}>
        <Sprite frame="result/crown" />
      </node>
    </node>
  );
}
