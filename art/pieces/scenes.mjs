// The compositions on the lobby's tiles: toys set together on a light.
// Places are in units from the upper left of a tile's face. Large tiles leave the upper left to the name, small ones the lower edge.
import { BOARDS, drawnAt, houses, squares } from '../boards/layout.mjs';
import { boardPicture, COLOURS, groovePicture, starPicture } from '../boards/pictures.mjs';
import { INK } from '../look/colours.mjs';
import { join, picture, upTo } from '../look/svg.mjs';
import { drawingData, emojiData } from '../tools/sources.mjs';
import { dieFace } from './dice.mjs';
import { token } from './token.mjs';

/**
 * Composes the pictures of the lobby's tiles and the small views of the boards. Helpers return
 * either SVG text or a promise of it; scene waits for all of them and joins them in the order of
 * the list, which is also the order of painting. Lights, shadows and bubbles refer by id to the
 * paints that scene puts in front, so they work only inside a scene. Boards are first flattened by
 * boardTop into one image, which a tile tilts and a thumbnail uses as it is.
 */
const image = (data, x, y, w, h, turn = 0) => `<image href="${data}" x="${x}" y="${y}" width="${w}" height="${h}" transform="rotate(${turn} ${x + w / 2} ${y + h / 2})"/>`;
export const emoji = async (code, x, y, size, turn) => image(await emojiData(code, 2 * size), x, y, size, size, turn);
/**
 * A token is 96 by 128, so its width is three quarters of h. The shift of h / 8 centres it in a
 * square of side h: at 112 it is 84 wide and set in by 14.
 */
export const pawn = async (colour, x, y, h) => image(await drawingData(token(colour), 1.5 * h), x + h / 8, y, h * 0.75, h);
export const die = async (points, x, y, size, turn) => image(await drawingData(dieFace('default', points), 2 * size), x, y, size, size, turn);
export const shadow = (x, y, w) => `<ellipse cx="${x}" cy="${y}" rx="${w / 2}" ry="${w / 10}" fill="${INK.night}" opacity=".3" filter="url(#soft)"/>`;
const light = (x, y, size) => `<circle cx="${x}" cy="${y}" r="${size / 2}" fill="url(#light)"/>`;

/** A board from above with its hollows and stars. */
async function boardTop(board, pixels) {
  const half = board.size / 2;
  const lay = async (svg, { x, y }, size) => {
    const at = drawnAt(board, { x, y });
    // Board places count from the middle with y upwards, SVG from the upper left with y downwards,
    // hence the minus before at.y.
    return image(await drawingData(svg, size * 2), half + at.x - size / 2, half - at.y - size / 2, size, size);
  };
  // The colour is taken two seats further on and wraps around: with four seats, seat 3 gets entry
  // 1.
  const hollows = houses(board).flatMap((house, seat) => house.hollows.map((place) => lay(groovePicture(COLOURS[(seat + 2) % board.seats]), place, board.hollow)));
  const stars = squares(board).filter(({ kind }) => kind === 'start' || kind === 'safe').map((square) => lay(starPicture(square.kind === 'start' ? COLOURS[square.colour] : undefined), square, board.pitch * 0.85));
  // Promise.all keeps the order, so stars are painted over hollows whichever is ready first.
  const pieces = await Promise.all([...hollows, ...stars]);
  const ground = image(await drawingData(boardPicture(board), board.size), 0, 0, board.size, board.size);
  return drawingData(picture(board.size, board.size, () => ground + pieces.join('')), pixels);
}

/** A board on the table, seen from the side; `size` is its width before it is turned. */
async function table(name, x, y, size) {
  const top = await boardTop(BOARDS[name], 3 * size), half = size / 2;
  // Transforms apply from right to left: turn by 45 degrees, flatten to 0.6, then move. Flattening
  // before the turn would skew the board.
  const layer = (lift, body) => `<g transform="translate(${x} ${y + 18 - lift}) scale(1 .6) rotate(45)">${body}</g>`;
  const plate = (fill) => `<rect x="${-half}" y="${-half}" width="${size}" height="${size}" rx="${size * 0.07}" fill="${fill}"/>`;
  // Nine plates, 2 units apart, are stacked from below to form the rim, the lower five dark and
  // the upper four lighter. The board lies at a lift of 18, which cancels the 18 in layer and
  // centres it on (x, y).
  return join(upTo(9), (i) => layer(i * 2, plate(i < 5 ? '#43198a' : '#8f4be8'))) + layer(18, image(top, -half, -half, size, size));
}

/** The shield's bubble: its glass lies behind what it protects, its shine in front. */
export const bubble = (x, y, r) => `<circle cx="${x}" cy="${y}" r="${r}" fill="url(#glass)"/>`;
/**
 * The radius is 2 smaller because half of the stroke of 4 lies outside it, so the rim ends exactly
 * at r.
 */
export const shine = (x, y, r) => `<circle cx="${x}" cy="${y}" r="${r - 2}" fill="none" stroke="#fff" stroke-width="4"/><circle cx="${x - r * 0.42}" cy="${y - r * 0.52}" r="${r * 0.42}" fill="url(#shine)"/>`;

/**
 * The filter's area is far taller than the shadow, which is very flat. With the default margin of
 * a tenth, the blur would be cut off above and below.
 */
const PAINTS = `<filter id="soft" x="-50%" y="-200%" width="200%" height="500%"><feGaussianBlur stdDeviation="4"/></filter>
  <radialGradient id="light"><stop stop-color="#fff" stop-opacity=".72"/><stop offset=".45" stop-color="#fff" stop-opacity=".36"/><stop offset="1" stop-color="#fff" stop-opacity="0"/></radialGradient>
  <radialGradient id="glass"><stop offset=".5" stop-color="#7fd4ff" stop-opacity=".18"/><stop offset="1" stop-color="#d9f3ff" stop-opacity=".62"/></radialGradient>
  <radialGradient id="shine"><stop stop-color="#fff"/><stop offset="1" stop-color="#fff" stop-opacity="0"/></radialGradient>`;

export const scene = (w, h, things) => ({
  w,
  h,
  draw: async () => {
    // `things` is called only here, so images are fetched when a tile is drawn. Plain strings pass
    // through Promise.all unchanged, and one failed image fails the whole scene.
    const drawn = await Promise.all(things());
    return picture(w, h, () => PAINTS + drawn.join(''));
  },
});
const LARGE = [560, 268], SMALL = [206, 238]; // the faces of the lobby's tiles

export const SCENES = {
  tile_power: scene(...LARGE, () => [
    light(410, 140, 420), shadow(428, 246, 200), emoji('1f3b2', 334, 52, 196, -7),
    shadow(262, 240, 90), bubble(262, 180, 73), pawn('yellow', 206, 122, 112), shine(262, 180, 73),
    emoji('1f340', 34, 142, 98, -10), emoji('1f3af', 116, 174, 86, 6), emoji('23e9', 486, 66, 66, 12), emoji('1f6e1', 470, 170, 84, 10),
  ]),
  tile_classic: scene(...LARGE, () => [
    light(384, 140, 440), table('classic', 384, 140, 238), pawn('red', 296, 60, 66), pawn('green', 352, 14, 64), pawn('yellow', 426, 64, 70), pawn('blue', 340, 110, 80),
    shadow(130, 240, 90), die(6, 60, 150, 88, -12),
  ]),
  tile_computer: scene(...LARGE, () => [
    light(390, 134, 440), shadow(400, 244, 250), emoji('1f916', 288, 4, 216, 4), pawn('red', 436, 106, 138), die(5, 236, 144, 98, -12),
    shadow(126, 240, 90), pawn('yellow', 62, 160, 84), pawn('green', 112, 172, 76),
  ]),
  tile_small: scene(...SMALL, () => [light(104, 100, 230), table('small', 103, 106, 130), pawn('blue', 44, 36, 92), pawn('red', 82, 62, 104)]),
  tile_friends: scene(...SMALL, () => [light(104, 100, 230), emoji('1f468-1f3fc', 14, 40, 120), emoji('1f469-1f3fb', 74, 56, 128)]),
  tile_local: scene(...SMALL, () => [light(104, 100, 230), emoji('1f916', 84, 30, 118, 6), emoji('1f4f1', 20, 56, 120, -8)]),
  tile_online: scene(...SMALL, () => [light(104, 100, 230), emoji('1f30d', 34, 22, 138), pawn('blue', 26, 78, 92), pawn('red', 108, 78, 92)]),
};

const BOARD_SIZE = 300;

/** The boards from above, as large as the window needs them in which a game is set up. */
export const THUMBNAILS = Object.fromEntries(Object.entries(BOARDS).map(([name, board]) => [name, {
  w: BOARD_SIZE,
  h: BOARD_SIZE,
  // boardTop gives a data URL; what follows its comma is decoded to bytes, so this draw yields a
  // Buffer, not SVG text. It is rendered at 600 pixels for 300 units.
  draw: async () => Buffer.from((await boardTop(board, 2 * BOARD_SIZE)).split(',')[1], 'base64'),
}]));
