// What stands on and around the board.
import { COLOURS, groovePicture, starPicture } from '../boards/pictures.mjs';
import { token, tokenShadow } from '../pieces/token.mjs';

const ofColours = (colours, make) => Object.fromEntries(colours.map((colour) => make(colour)));

const tokens = {
  ...ofColours(COLOURS, ({ name }) => [`img_pawn_${name}`, { w: 54, h: 72, draw: () => token(name) }]),
  ...ofColours(COLOURS, ({ name }) => [`img_pawn_big_${name}`, { w: 66, h: 88, draw: () => token(name) }]), // on the small board
  img_pawn_shadow: { w: 54, h: 24, draw: tokenShadow },
};

const hollow = (colour, size) => ({ w: size, h: size, draw: () => groovePicture(colour) });
const star = (colour) => ({ w: 40, h: 40, draw: () => starPicture(colour) });
const squares = {
  ...ofColours(COLOURS, (colour) => [`img_chessboard_groove_${colour.name}_playing`, hollow(colour, 62)]),
  ...ofColours(COLOURS.slice(0, 4), (colour) => [`img_chessboard_mini_groove_${colour.name}_playing`, hollow(colour, 66)]),
  ...ofColours(COLOURS, (colour) => [`img_chessboard_star_${colour.name}_playing`, star(colour)]),
  img_chessboard_star_playing: star(),
};

export const match = { scale: 2, pictures: { ...tokens, ...squares } };
