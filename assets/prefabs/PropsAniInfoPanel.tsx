import { Animation, type Clip, easeBack, easeOut, link, Sprite, type Track } from '@/engine';
import { PropsAniInfoPanel } from '@/match/power/windows/PropsAniInfoPanel';

const SIZE = 92;

/** Pops up, stays long enough to be read, and is gone before the window closes. */
const appear: Track = {
  scale: [
    [0, 0],
    [0.3, 1.15, easeBack],
    [0.45, 1],
    [1.35, 1],
    [1.6, 0.6, easeOut],
  ],
  opacity: [
    [0, 255],
    [1.35, 255],
    [1.6, 0],
  ],
};
const turn = (from: number): Track => ({
  rotation: [
    [0, from],
    [0.45, 0, easeOut],
  ],
});

const one: Clip = {
  seconds: 1.6,
  tracks: { Light: appear, img_dice_1_playing: { ...appear, ...turn(-200) } },
};
const two: Clip = {
  seconds: 1.6,
  tracks: {
    Light: appear,
    img_dice_2_playing: { ...appear, ...turn(-160) },
    img_dice_3_playing: { ...appear, ...turn(160) },
  },
};

/** Beside a seat: the die of a chosen roll, or the two of a doubled one. */
export default (
  <node name="PropsAniInfoPanel">
    <PropsAniInfoPanel
      ShowDices={[1, 2, 3, 4, 5, 6].map((face) => `dice/img_default_dice_${face}_playing`)}
      group={link('Avatar_prop', Animation)}
      dice={[1, 2, 3].map((die) => link(`Avatar_prop/img_dice_${die}_playing`, Sprite))}
    />
    <node name="Avatar_prop">
      <Animation clips={{ Avatar_prop: two, 'Avatar_prop - 001': one }} defaultClip="Avatar_prop" />
      <node name="Light" width={260} height={260}>
        <Sprite frame="common/glow" />
      </node>
      <node name="img_dice_1_playing" width={SIZE} height={SIZE} active={false}>
        <Sprite />
      </node>
      <node name="img_dice_2_playing" x={-52} width={SIZE} height={SIZE} active={false}>
        <Sprite />
      </node>
      <node name="img_dice_3_playing" x={52} width={SIZE} height={SIZE} active={false}>
        <Sprite />
      </node>
    </node>
  </node>
);
