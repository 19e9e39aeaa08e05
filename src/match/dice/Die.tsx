import { Animation, Button, Sprite } from '@/engine';
import { Dice } from './Dice';
import { hintClips } from './diceClips';

/** Side of a die's picture. */
const SIDE = 66;
/** From the middle of a die to that of the second one. */
export const SECOND = 76;

/** The die of a match; its prefab is a setting of the game panel. */
export function Die() {
  return (
    <node name="Dice">
      <Dice />
      <Animation />
      <node name="ThrowDice" width={112} height={112}>
        <Button />
      </node>
      <node name="Dust" y={-SIDE / 2 + 6} width={92} height={40} opacity={0}>
        <Sprite frame="match/fx_dust" />
      </node>
      <node name="Points" width={SIDE} height={SIDE}>
        <Sprite frame="dice/img_default_dice_7_playing" />
      </node>
      <node name="ShowPoints" width={SIDE} height={SIDE}>
        <Sprite frame="dice/img_default_dice_1_playing" />
      </node>
      <node name="DoubleDice">
        <node name="ShowPoints" x={SECOND} width={SIDE} height={SIDE}>
          <Sprite />
        </node>
      </node>
      {/* The hint stands at the left and is turned by a quarter: the hand lies above it, close to the die. */}
      <node name="_HintNode">
        <Animation clips={hintClips} defaultClip="point" playOnLoad />
        <node name="Hand" y={112} rotation={-90} width={74} height={74}>
          <Sprite frame="match/hand" />
        </node>
      </node>
    </node>
  );
}
