// What stands on and around the board.
import { COLOURS, groovePicture, starPicture } from '../boards/pictures.mjs';
import { PARTS } from '../parts/index.mjs';
import { EFFECTS, tokenLight } from '../pieces/effects.mjs';
import { PLAYERS, ROBOT } from '../pieces/portrait.mjs';
import { allHome, left, oneHome, pennant, place, teamLetter } from '../pieces/seat-signs.mjs';
import { token, tokenShadow } from '../pieces/token.mjs';
import { emoji } from '../tools/sources.mjs';

/**
 * The order of `COLOURS` matters: its first four must be the colours of the boards with four
 * seats.
 */
const SIX = COLOURS, FOUR = COLOURS.slice(0, 4); // colours of the largest board, and of those with four seats
/**
 * Makes one picture for each colour, with the colour's name in place of the star: "img_pawn_*"
 * gives "img_pawn_purple" for purple. Only the first star is replaced. `make` gets the whole
 * colour, and callers that need just the name take it out themselves.
 */
const ofColours = (colours, name, make) => Object.fromEntries(colours.map((colour) => [name.replace('*', colour.name), make(colour)]));
const square = (size, draw) => ({ w: size, h: size, draw });

/**
 * Both sizes of a token have the proportion 3 to 4, as 54 x 72 and 66 x 88 do, since `token` draws
 * the same shape without being told a size. Another proportion would not fit it.
 */
const tokens = {
  ...ofColours(SIX, 'img_pawn_*', ({ name }) => ({ w: 54, h: 72, draw: () => token(name) })),
  ...ofColours(SIX, 'img_pawn_big_*', ({ name }) => ({ w: 66, h: 88, draw: () => token(name) })), // on the small board
  img_pawn_shadow: { w: 54, h: 24, draw: tokenShadow },
  ...ofColours(SIX, 'light_myturn_*_playing', ({ name }) => square(96, () => tokenLight(name))),
};

/**
 * The small board has four seats, so its grooves exist in four colours only. The last star is
 * drawn without a colour, for squares that belong to nobody.
 */
const squares = {
  ...ofColours(SIX, 'img_chessboard_groove_*_playing', (colour) => square(62, () => groovePicture(colour))),
  ...ofColours(FOUR, 'img_chessboard_mini_groove_*_playing', (colour) => square(66, () => groovePicture(colour))),
  ...ofColours(SIX, 'img_chessboard_star_*_playing', (colour) => square(40, () => starPicture(colour))),
  img_chessboard_star_playing: square(40, () => starPicture()),
};

/**
 * Places go up to six, but the signs for tokens at home are made for the first four colours only.
 */
const houses = {
  ...Object.fromEntries([1, 2, 3, 4, 5, 6].map((n) => [`img_ranking_${n}_playing`, { w: 140, h: 160, draw: () => place(n) }])),
  ...ofColours(FOUR, 'img_arrive_*_playing', ({ name }) => square(128, () => allHome(name))),
  ...ofColours(FOUR, 'img_arrive_*_small_playing', ({ name }) => square(40, () => oneHome(name))),
  img_player_leave_playing: square(128, left),
};

/**
 * Frames, the robot and the guest are ready pictures that other atlases use as well, so they are
 * taken over whole and not wrapped in a size again.
 */
const players = {
  ...ofColours(SIX, 'img_avatar96x96_*', ({ name }) => PARTS[`frame_${name}`]),
  img_avatar_robert: ROBOT,
  img_avatar_guest: PLAYERS.img_avatar_guest,
  img_team_bg1_playing: { w: 44, h: 56, draw: () => pennant('a') },
  img_team_bg2_playing: { w: 44, h: 56, draw: () => pennant('b') },
  img_team_a_playing: square(32, () => teamLetter('a')),
  img_team_b_playing: square(32, () => teamLetter('b')),
};

/**
 * The names sort them: `fx_cry` and `fx_party` match `LATER`, while `hand` does not and so stays
 * out of that sheet.
 */
const feelings = { fx_cry: emoji('1f62d', 64), fx_party: emoji('1f973', 64), hand: emoji('1f449', 74) };

/** What no board begins with, and the colours that only the larger ones have. */
const LATER = /^(img_ranking|img_arrive|confetti|streamer|fx_(party|cry|beam))/;
/**
 * The colour must stand at the end or just before "_playing", as in "light_myturn_orange_playing".
 * A name with something else in between, such as "_small", would not be found.
 */
const SIX_ONLY = /_(orange|purple)(_playing)?$/;

export const match = {
  scale: 2,
  pictures: { ...tokens, ...squares, ...houses, ...players, ...EFFECTS, ...feelings },
  sheets: { later: LATER, six: SIX_ONLY },
};
