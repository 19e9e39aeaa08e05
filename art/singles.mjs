// Pictures too large for an atlas, by their path under assets/.
import { christmasFrame, goldenFrame } from './backgrounds/board-frames.mjs';
import { background } from './backgrounds/index.mjs';
import { BOARDS } from './boards/layout.mjs';
import { basePicture, boardPicture } from './boards/pictures.mjs';
import { logo } from './logo.mjs';
import { PLAYERS } from './pieces/portrait.mjs';

const PHONE = [720, 1600]; // the tallest phones see all of it
const WIDE = [2048, 1280];

const backgrounds = (scene, path) => ({ [path]: background(scene, ...PHONE), [`${path}_wide`]: background(scene, ...WIDE) });

/** The board that turns, and under it its thickness and shadow, which never turn. */
const board = (name, path) => {
  const layout = BOARDS[name], under = layout.size + 120;
  return {
    [path]: { w: layout.size, h: layout.size, scale: 2, draw: () => boardPicture(layout) },
    [`${path}_base`]: { w: under, h: under, draw: () => basePicture(layout) },
  };
};

export const SINGLES = {
  'image/logo': { w: 620, h: 372, scale: 1.5, alone: true, quality: 72, draw: logo },
  'image/img_avatar_guest': { ...PLAYERS.img_avatar_guest, scale: 2 },
  ...board('classic', 'checkboard/img_chessboard_playing'),
  ...board('small', 'checkboard/img_chessboard_mini_playing'),
  ...board('five', 'checkboard/checkerboard_five_local'),
  ...board('six', 'checkboard/checkerboard_six_local'),
  ...backgrounds('login', 'background/login'),
  ...backgrounds('lobby', 'background/lobby'),
  ...backgrounds('sea', 'background/sea'),
  ...backgrounds('match', 'background/bg_background_default_playing'),
  ...backgrounds('neon', 'background/bg_background_neon_playing'),
  ...backgrounds('cricket', 'background/bg_background_cricket_playing'),
  ...backgrounds('airdrop', 'background/bg_background_airdrop_playing'),
  ...backgrounds('christmas', 'background/bg_background_christmas_playing'),
  'background/img_board_frame': { w: 720, h: 780, scale: 2, draw: goldenFrame },
  'background/img_christmas_frame': { w: 720, h: 780, scale: 2, draw: christmasFrame },
};
