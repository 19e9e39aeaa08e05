// biome-ignore-all format: a track is easiest to compare with its keys in one line
import { Animation, type Clip, easeBack, easeInOut, easeOut, type Prefab, Sprite, type Track } from '@/engine';

/** Something that is seen only when the gift hits. */
interface Part {
  name: string;
  frame: string;
  width: number;
  height?: number;
  x?: number;
  y?: number;
  tint?: number;
  /** Lies below the gift. */
  isBehind?: boolean;
}

interface ThrownSettings {
  /** Name of the animation. */
  gift: string;
  /** Its picture, which the tracks call "Gift". */
  picture: string;
  size?: number;
  /** The picture is turned round. */
  turned?: boolean;
  /** How far the gift stands from the place of its node until it hits. */
  away?: readonly [x: number, y: number];
  /** How it moves on its way. */
  way?: Track;
  hit: Clip;
  parts?: readonly Part[];
}

/** Turns over in the air. */
export const tumbles: Track = { rotation: [[0, 0], [0.84, 720]] };
/** Sways a little. */
export const sways: Track = { rotation: [[0, 0], [0.21, -14, easeInOut], [0.63, 14, easeInOut], [0.84, 0, easeInOut]] };

/** Is there with a pop, for some time. */
export const pops = (at: number, until: number, size = 1): Track => ({
  opacity: [[at, 0], [at + 0.04, 255], [until - 0.2, 255], [until, 0]],
  scale: [[at, 0.3], [at + 0.18, size, easeBack]],
});

/** Goes from one place to another, and is gone. */
export const goes = (at: number, until: number, from: readonly [number, number], to: readonly [number, number]): Track => ({
  opacity: [[at, 0], [at + 0.06, 255], [(at + 2 * until) / 3, 255], [until, 0]],
  x: [[at, from[0]], [until, to[0]]],
  y: [[at, from[1]], [until, to[1], easeOut]],
});

/** A gift that flies from one seat to another: it appears, moves, and does something to the portrait that it hits. */
export function Thrown(settings: ThrownSettings): Prefab {
  const { gift, picture, size = 112, turned = false, away: [x, y] = [0, 0], way = {}, hit, parts = [] } = settings;
  const clips: Record<string, Clip> = {
    chuxian: {
      seconds: 0.6,
      tracks: {
        Gift: {
          x: [[0, x]],
          y: [[0, y]],
          scale: [[0, 0], [0.3, 1.25, easeBack], [0.6, 1, easeInOut]],
          rotation: [[0, -30], [0.3, 10, easeOut], [0.6, 0, easeInOut]],
        },
      },
    },
    weiyi: { seconds: 0.84, tracks: { Gift: { x: [[0, x]], y: [[0, y]], ...way } } },
    [gift]: hit,
  };
  const show = ({ name, frame, tint, isBehind: _, height, width, ...place }: Part): Prefab => (
    <node name={name} {...place} width={width} height={height ?? width} opacity={0}>
      <Sprite frame={frame} tint={tint} />
    </node>
  );
  return (
    <node name={gift}>
      <Animation clips={clips} defaultClip="chuxian" />
      {parts.filter(({ isBehind }) => isBehind).map(show)}
      <node name="Gift" x={x} y={y}>
        <node width={size} height={size} scaleX={turned ? -1 : 1}>
          <Sprite frame={`emoji/img_gift_${picture}_playing`} />
        </node>
      </node>
      {parts.filter(({ isBehind }) => !isBehind).map(show)}
    </node>
  );
}
