/*
 * Builds the fish board as prefabs, together with the clips that move them. `FishBoard` hands the
 * prefabs for cells, fish, bursts, coins and chips to `EliminatGameCtrl` and lays out named nodes
 * around it. Clips and nodes meet by name: the track `Spark0` moves the node `Spark0`, so a rename
 * has to be made on both sides. `bursting` gives the motion of the small burst and also of the
 * large bubble, whose clip `baozha` delays and shortens the keys it gets.
 */
import {
  Animation,
  type Clip,
  easeBack,
  easeIn,
  easeOut,
  type Key,
  Mask,
  type Prefab,
  Sprite,
} from '@/engine';
import { Caption } from '@/ui';
import { ElementItem } from './ElementItem';
import { BURST, EliminatGameCtrl, PITCH } from './EliminatGameCtrl';

/** Cells to each side, and the frame around them. */
const CELLS = 8 * PITCH;
/**
 * `side` serves for the left, the right and the top; the bottom edge is thicker.
 */
const FRAME = { side: 13, bottom: 21 };
const WIDTH = CELLS + 2 * FRAME.side;
const HEIGHT = CELLS + FRAME.side + FRAME.bottom;
const STRIP = 84;
const GAP = 8;

/**
 * The size before `scale`: the frame adds 26 to the width of the cells, and frame, gap and strip
 * add 126 to their height.
 */
export const BOARD = { width: WIDTH, height: HEIGHT + GAP + STRIP };

// A fish

/** It lands softly, and moves a little from time to time. */
const swim: Clip = {
  seconds: 4,
  loop: true,
  tracks: {
    _Icon: {
      scaleX: [
        [0, 1.14],
        [0.12, 0.94, easeOut],
        [0.3, 1],
        [4, 1],
      ],
      scaleY: [
        [0, 0.84],
        [0.12, 1.08, easeOut],
        [0.3, 1],
        [4, 1],
      ],
    },
  },
};

/**
 * It plays once: the icon swells to 1.16, shakes until 0.42 s, and grows to 1.3 in the last 0.08
 * s. The final keys leave it large and `Select` visible, so a fish that is to swim on needs both
 * put back.
 */
const caught: Clip = {
  seconds: 0.5,
  tracks: {
    Select: {
      opacity: [
        [0, 0],
        [0.14, 255],
      ],
      scale: [
        [0, 0.6],
        [0.24, 1, easeBack],
      ],
    },
    _Icon: {
      scale: [
        [0, 1],
        [0.2, 1.16, easeBack],
        [0.42, 1.16],
        [0.5, 1.3, easeIn],
      ],
      rotation: [
        [0.1, 0],
        [0.18, -9],
        [0.26, 9],
        [0.34, -7],
        [0.42, 0],
      ],
    },
  },
};

/**
 * No clip starts by itself here, unlike in `burst`. `Select` comes before `_Icon` and so lies
 * behind it, and the icon has no picture until one is set.
 */
const fish: Prefab = (
  <node name="Fish">
    <ElementItem />
    <Animation clips={{ swim, caught }} />
    <node name="Select" width={82} height={82} opacity={0}>
      <Sprite frame="fish/select" />
    </node>
    <node name="_Icon" width={68} height={68}>
      <Sprite />
    </node>
  </node>
);

// A burst

const SPARKS = 6;

/** Sparks fly to all sides from a ring of light. */
function bursting(seconds: number, reach: number): Clip {
  const fading: Key<number>[] = [
    [0, 255],
    [seconds * 0.5, 255],
    [seconds, 0],
  ];
  const sparks = Array.from({ length: SPARKS }, (_, index) => {
    // Half a step of offset puts the sparks at 30, 90, 150 degrees and so on, measured from
    // straight up because x takes the sine. With a reach of 64 the first one ends at x 32, y 55.
    const turn = ((index + 0.5) * 2 * Math.PI) / SPARKS;
    const track = {
      x: [[0, 0] as const, [seconds, reach * Math.sin(turn), easeOut] as const],
      y: [[0, 0] as const, [seconds, reach * Math.cos(turn), easeOut] as const],
      rotation: [[0, 0] as const, [seconds, 180] as const],
      opacity: fading,
    };
    return [`Spark${index}`, track] as const;
  });
  return {
    seconds,
    tracks: {
      Ring: {
        scale: [
          [0, 0.3],
          [seconds, 1, easeOut],
        ],
        opacity: fading,
      },
      Flash: {
        scale: [
          [0, 0.5],
          [seconds * 0.35, 1, easeOut],
          [seconds, 0.2],
        ],
        opacity: fading,
      },
      ...Object.fromEntries(sparks),
    },
  };
}

/** What `bursting` moves, for something so large; the sparks are pictures of the atlas "fish". */
function Burst({ size, flash = size, spark, sparkSize }: BurstSettings): Prefab {
  // The nodes start at opacity 0, so nothing shows until a clip drives them. Both this list and
  // the tracks count to `SPARKS`, which keeps their names in step.
  return (
    <>
      <node name="Ring" width={size} height={size} opacity={0}>
        <Sprite frame="fish/fx_ring" />
      </node>
      <node name="Flash" width={flash} height={flash} opacity={0}>
        <Sprite frame="fish/fx_flash" />
      </node>
      {Array.from({ length: SPARKS }, (_, index) => (
        <node name={`Spark${index}`} width={sparkSize} height={sparkSize} opacity={0}>
          <Sprite frame={`fish/${spark}`} />
        </node>
      ))}
    </>
  );
}

interface BurstSettings {
  size: number;
  flash?: number;
  spark: string;
  sparkSize: number;
}

/**
 * It needs no call to start: the clip plays as soon as the node is loaded, and lasts `BURST`
 * seconds.
 */
const burst: Prefab = (
  <node name="GoldExplosion">
    <Animation clips={{ burst: bursting(BURST, 64) }} defaultClip="burst" playOnLoad />
    <Burst size={120} spark="fx_star" sparkSize={30} />
  </node>
);

// The bubble that waits on the board

const FLOAT = 3.2;

/**
 * Half a cosine wave leads up and another down, so the speed is zero at both ends and the loop has
 * no jerk. For a height of 14, y is 7 after 0.8 s, 14 after 1.6 s and 0 again after 3.2 s.
 */
const floating = (height: number): Key<number>[] => [
  [0, 0],
  [FLOAT / 2, height, (part) => (1 - Math.cos(part * Math.PI)) / 2],
  [FLOAT, 0, (part) => (1 - Math.cos(part * Math.PI)) / 2],
];

/**
 * `baozha` ends with the bubble at scale 1.2 and opacity 0; these single keys bring it back when
 * `daiji` plays again.
 */
const still = { scale: [[0, 1] as const], opacity: [[0, 255] as const] };
const hidden = { opacity: [[0, 0] as const] };
const sparksHidden = Array.from({ length: SPARKS }, (_, index) => [`Spark${index}`, hidden]);

const daiji: Clip = {
  seconds: FLOAT,
  loop: true,
  tracks: {
    Bubble: { y: floating(14), ...still },
    Ring: hidden,
    Flash: hidden,
    ...Object.fromEntries(sparksHidden),
  },
};

const POP = 0.16;
/**
 * In `baozha` each key moves to `POP` plus 0.6 of its time: the one at 0.25 s comes at 0.31 s, the
 * last at 0.46 s. Before that, two added keys hold opacity at 0 and other values at 0.01 until
 * 0.15 s, so that ring, flash and sparks stay unseen while the bubble swells.
 */
const free = bursting(0.5, 330);

/** It swells and bursts. */
const baozha: Clip = {
  seconds: POP + free.seconds * 0.6,
  tracks: {
    ...Object.fromEntries(
      Object.entries(free.tracks).map(([name, track]) => [
        name,
        Object.fromEntries(
          Object.entries(track).map(([key, keys]) => [
            key,
            [
              [0, key === 'opacity' ? 0 : 0.01],
              [POP - 0.01, key === 'opacity' ? 0 : 0.01],
              ...(keys as Key<number>[]).map(([at, ...rest]) => [POP + at * 0.6, ...rest] as const),
            ],
          ]),
        ),
      ]),
    ),
    Bubble: {
      scale: [
        [0, 1],
        [POP, 1.14, easeOut],
        [POP + 0.06, 1.2],
      ],
      opacity: [
        [0, 255],
        [POP, 255],
        [POP + 0.06, 0],
      ],
    },
  },
};

const crowd = [
  { kind: 'shark', x: 0, y: 104, size: 136, rotation: 0 },
  { kind: 'green', x: -112, y: 22, size: 124, rotation: -8 },
  { kind: 'puffer', x: 112, y: 26, size: 124, rotation: 8 },
  { kind: 'octopus', x: -62, y: -96, size: 130, rotation: -6 },
  { kind: 'sealion', x: 66, y: -92, size: 130, rotation: 6 },
];

/**
 * The node starts inactive and has to be activated before a clip can be seen. `Skin` is the last
 * child, which puts the bubble's surface over the fish; the clips move fish and skin together
 * through their parent `Bubble`.
 */
function Bubble({ y }: { y: number }): Prefab {
  return (
    <node name="_PaoPao" y={y} active={false}>
      <Animation clips={{ daiji, baozha }} />
      <Burst size={620} flash={380} spark="drop" sparkSize={56} />
      <node name="Bubble" width={470} height={470} fadesWhole>
        {crowd.map(({ kind, size, ...place }) => (
          <node name="Fish" {...place} width={size} height={size}>
            <Sprite frame={`fish/${kind}`} />
          </node>
        ))}
        <node name="Skin" width={470} height={470}>
          <Sprite frame="fish/bubble" />
        </node>
      </node>
    </node>
  );
}

// The board

const cell: Prefab = (
  <node name="EliminatGridItem" width={70} height={70}>
    <Sprite frame="fish/cell" />
  </node>
);

const coins: Prefab = <Caption name="AddGoldNum" look="tile" ground="yellow" size={52} text="" />;

const chip: Prefab = (
  <node name="EliminatFishItem" width={100} height={68}>
    <Sprite frame="common/strip" />
    <node name="Icon" x={-18} width={54} height={54}>
      <Sprite />
    </node>
    <Caption name="Count" x={28} y={1} width={40} height={36} look="number" size={26} text="" />
  </node>
);

/** The board with its fish, and above it the lines that have disappeared. */
export function FishBoard({ scale }: { scale: number }): Prefab {
  // Strip, gap and board are centred as one block, so the board sinks by half of what stands above
  // it: (8 + 84) / 2 = 46.
  const boardY = -(GAP + STRIP) / 2;
  // The thicker bottom edge pushes the middle of the cells up by (21 - 13) / 2 = 4.
  const cellsY = (FRAME.bottom - FRAME.side) / 2;
  // The mask reaches 5 beyond the cells on each side and cuts off what is farther out, such as
  // fish still above the board.
  const swimming = { y: cellsY, width: CELLS + 10, height: CELLS + 10 };
  // The outer node has the scaled size, for whoever lays it out, while the inner one keeps plain
  // measures and carries the scale. `_Cells`, `_Swimmers` and `_Bursts` share one centre, so the
  // same coordinates fit all three; bursts lie outside the mask and may spread past the edge.
  return (
    <node name="Board" width={BOARD.width * scale} height={BOARD.height * scale}>
      <node name="_EliminatGameCtrl" scale={scale} {...BOARD}>
        <EliminatGameCtrl cell={cell} fish={fish} burst={burst} coins={coins} chip={chip} />
        <node name="Strip" y={(HEIGHT + GAP) / 2} width={WIDTH} height={STRIP} opacity={130}>
          <Sprite frame="common/toast" />
        </node>
        <node name="_EliminatFish" y={(HEIGHT + GAP) / 2} width={WIDTH - 40} height={STRIP}>
          <Mask />
        </node>
        <node name="_GridBg" y={boardY} width={WIDTH} height={HEIGHT}>
          <Sprite frame="fish/board" />
          <node name="_Cells" y={cellsY} />
          <node name="_Swimmers" {...swimming}>
            <Mask />
          </node>
          <node name="_Bursts" y={cellsY} />
        </node>
        <Bubble y={boardY + cellsY} />
      </node>
    </node>
  );
}
