// Dice in all skins. A skin's faces are "img_<skin>_dice_<1 to 6>_playing"; 7 and 8 show the die that waits to be thrown.
import { dieFace, dieRolling, dieWaiting, ROLL_POSES } from '../pieces/dice.mjs';
import { SKINS } from '../pieces/skins.mjs';

const SIZE = 76; // as it stands in its box beside a player
const SMALL = 24; // in the strip of last rolls

const die = (draw, size = SIZE) => ({ w: size, h: size, draw });
const POINTS = [1, 2, 3, 4, 5, 6];

const ofSkin = (skin) => {
  const name = (face) => `img_${skin}_dice_${face}_playing`;
  const roll = skin === 'default' ? 'dice_roll' : `dice_roll_${skin}`;
  return [
    ...POINTS.map((points) => [name(points), die(() => dieFace(skin, points))]),
    [name(7), die(() => dieWaiting(skin, 1))],
    [name(8), die(() => dieWaiting(skin, -1))],
    ...ROLL_POSES.map((pose) => [`${roll}_${pose}`, die(() => dieRolling(skin, pose))]),
  ];
};

export const dice = {
  scale: 1.5,
  pictures: Object.fromEntries([
    ...POINTS.map((points) => [`dice_small_${points}`, die(() => dieFace('default', points), SMALL)]),
    ...Object.keys(SKINS).flatMap(ofSkin),
  ]),
  // A match shows one or two skins.
  sheets: Object.fromEntries(Object.keys(SKINS).filter((skin) => skin !== 'default').map((skin) => [skin, new RegExp(`_${skin}_`)])),
};
