import { Animation, type Clip, easeInOut, Sprite, type Track } from '@/engine';

/** Where each balloon rises, when it starts (s), its size and colour. */
const balloons = [
  { x: -40, at: 0, size: 1.1, tint: 0xffffff },
  { x: 190, at: 0.35, size: 0.9, tint: 0xffd76a },
  { x: -220, at: 0.6, size: 0.8, tint: 0xffd0ff },
  { x: 80, at: 1.1, size: 1.2, tint: 0xff9ad0 },
  { x: -130, at: 1.5, size: 1, tint: 0xffe9c0 },
  { x: 240, at: 1.9, size: 1.1, tint: 0xffffff },
  { x: -20, at: 2.4, size: 0.9, tint: 0xffd76a },
];

/** How long a balloon takes from below the window to above it, in s. */
const RISE = 3.4;

const rising = ({ x, at }: (typeof balloons)[number]): Track => ({
  y: [
    [at, -1000],
    [at + RISE, 900],
  ],
  x: [0, 1, 2, 3, 4].map((turn) => [at + (turn * RISE) / 4, x + (turn % 2 ? 26 : -26), easeInOut]),
});

const clips: Record<string, Clip> = {
  qiqiu: {
    seconds: 6,
    tracks: Object.fromEntries(balloons.map((balloon, i) => [`Balloon${i}`, rising(balloon)])),
  },
};

export default (
  <node name="qiqiu">
    <Animation clips={clips} defaultClip="qiqiu" />
    {balloons.map(({ size, tint }, i) => (
      <node name={`Balloon${i}`} y={-1000} scale={size}>
        <Sprite frame="Gift/qiqiu" tint={tint} />
      </node>
    ))}
  </node>
);
