// biome-ignore-all format: a track is easiest to compare with its keys in one line

import type { BoardName } from '@/core/const/gameModes';
import { Animation, type Clip, easeBack, easeOut, Sprite } from '@/engine';
import { houses } from './boardPlan';

/** The colours whose houses have a light: green, yellow, blue, red. */
const COLOURS = [0xa2f5cf, 0xfff2a3, 0xa3d8ff, 0xff8d9c];

/** The house of seat 0 is blue while the board's picture is not turned. */
const FIRST_COLOUR = 2;

/** Middle of the panel's "bg", around which it turns. */
const CENTRE = { x: 0, y: -15 };

const clips: Record<string, Clip> = {
  /** For one token that has come home. */
  single: {
    seconds: 0.9,
    tracks: {
      Glow: { scale: [[0, 0.4], [0.25, 1, easeOut], [0.9, 1.1]], opacity: [[0, 0], [0.1, 230], [0.4, 200], [0.9, 0]] },
      Ring: { scale: [[0, 0.3], [0.6, 1.25, easeOut]], opacity: [[0, 255], [0.25, 220], [0.6, 0]] },
    },
  },
  /** All houses answer the last token of a seat. */
  FX_qipantiaodong: {
    seconds: 1.6,
    tracks: {
      Glow: {
        scale: [[0, 0.5], [0.3, 1.15, easeBack], [0.8, 0.9], [1.1, 1.1], [1.6, 1]],
        opacity: [[0, 0], [0.15, 255], [0.8, 150], [1.1, 230], [1.6, 0]],
      },
      Ring: { scale: [[0, 0.3], [0.6, 1.3, easeOut]], opacity: [[0, 255], [0.25, 220], [0.6, 0]] },
      lan3: {
        scale: [[0, 0], [0.35, 1, easeBack], [1.35, 1.05], [1.6, 0]],
        rotation: [[0, -72], [0.5, 0, easeOut], [1.6, 36]],
      },
    },
  },
};

/** A light in each house, which shines when a token of its colour has come home. */
export function ArrivalLights({ board }: { board: BoardName }) {
  const places = houses(board).map(({ group, middle }) => ({ x: group.x + middle.x, y: group.y + middle.y }));
  return (
    <node name="UI_GamePanel_ChessArriveLightEffect">
      {COLOURS.map((tint, colour) => {
        const { x, y } = places[(colour - FIRST_COLOUR + places.length) % places.length] ?? CENTRE;
        return (
          <node name={`Arrive${colour}`} x={x - CENTRE.x} y={y - CENTRE.y} active={false}>
            <Animation clips={clips} defaultClip="single" />
            <node name="Glow" width={330} height={330} opacity={0}>
              <Sprite frame="common/glow" tint={tint} />
            </node>
            <node name="Ring" width={260} height={260} opacity={0}>
              <Sprite frame="match/fx_ring" />
            </node>
            <node name="lan3" width={110} height={110} scale={0}>
              <Sprite frame="match/fx_star" />
            </node>
          </node>
        );
      })}
    </node>
  );
}
