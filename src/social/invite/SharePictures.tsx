import { randomInt } from '@/base/random';
import { ScreenShot } from '@/core/widgets/ScreenShot';
import { type GameNode, type Prefab, Sprite } from '@/engine';

const looks = [
  ['blue', 'classic'],
  ['orange', 'friends'],
  ['green', 'small'],
  ['purple', 'online'],
  ['red', 'friends'],
] as const;

const nameOf = (place: number) => `ShareImage${place + 1}`;

/** The pictures that go along with a share; they are never seen in the game. */
export function SharePictures(): Prefab {
  return (
    <node name="SharePictures">
      {looks.map(([colour, scene], place) => (
        <node name={nameOf(place)} width={1000} height={524} active={false}>
          <Sprite frame={`common/tile_${colour}`} />
          <node x={-230} width={420} height={220}>
            <Sprite frame="image/logo" />
          </node>
          <node x={240} width={440} height={440}>
            <Sprite frame={`lobby/tile_${scene}`} />
          </node>
        </node>
      ))}
    </node>
  );
}

/** One of the pictures of a window, as a JPEG data address. */
export function sharePictureOf(window: GameNode): string {
  const picture = window.findDeep(nameOf(randomInt(0, looks.length - 1)));
  return picture ? ScreenShot.getShareDataURL(picture) : '';
}
