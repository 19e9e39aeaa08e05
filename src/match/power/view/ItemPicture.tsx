import { itemKinds } from '@/core/const/itemKinds';
import { Animation, Button, type Clip, easeBack, link, type Prefab, Sprite } from '@/engine';
import { PropsItem } from './PropsItem';

/** Pictures by kind, from 1. */
const itemFrames = Object.values(itemKinds).map(({ picture }) => picture);

/** As wide as a square of the smallest board. */
const SIZE = 42;

/** Items are placed so far below the middle of their square; their picture stands in it. */
export const BELOW = 8;

const appear: Clip = {
  seconds: 0.5,
  tracks: {
    Light: {
      scale: [
        [0, 0.3],
        [0.25, 1.5],
        [0.5, 1.7],
      ],
      opacity: [
        [0, 0],
        [0.12, 255],
        [0.5, 0],
      ],
    },
    img_chessboard_assign_dice_playing: {
      scale: [
        [0, 0],
        [0.1, 0],
        [0.4, 1, easeBack],
      ],
    },
  },
};

/** An item as it lies on the board. */
export function ItemPicture({ name }: { name: string }): Prefab {
  return (
    <node name={name}>
      <PropsItem
        PropsSprite={itemFrames}
        icon={link('FX_baoguang/img_chessboard_assign_dice_playing', Sprite)}
        appear={link('FX_baoguang', Animation)}
        tapButton={link('propsBtn')}
      />
      <node name="FX_baoguang" y={BELOW} active={false}>
        <Animation clips={{ FX_baoguang: appear }} defaultClip="FX_baoguang" />
        <node name="Light" width={SIZE * 1.4} height={SIZE * 1.4} opacity={0}>
          <Sprite frame="common/glow" />
        </node>
        <node name="img_chessboard_assign_dice_playing" width={SIZE} height={SIZE}>
          <Sprite frame={itemFrames[0]} />
        </node>
      </node>
      <node name="propsBtn" y={BELOW} width={SIZE} height={SIZE} touchMargin={2}>
        <Button />
      </node>
    </node>
  );
}
