// What every screen needs: the interface parts and the white signs for buttons.
import { PARTS } from '../parts/index.mjs';
import { sign } from '../tools/sources.mjs';
import { FILLED_SIGNS, LINE_SIGNS } from './signs.mjs';

/** In the login and its questions, in the lobby, in tips and while something loads. */
const FIRST = /^(popup|close|check|button_(green|blue|purple|off)|tile|bar|counter|tag|dot|toast|tooltip|strip|cover|spinner|plus|progress$|progress_green|frame_yellow|round_(purple|off)|sign_(settings|globe|smile|down)$|panel|ribbon|card$|input$)/;
const SEATS = /^(frame|level|dicebox|medal|turn|slot|bubble)/;
/** Lights and stars, which are enlarged a lot. */
const SHINE = /^(star|rays|glow|breath)/;

const SIGN_SIZE = 54; // as it stands on a round button of 88

const signs = (icons, bolder) => Object.fromEntries(Object.entries(icons).map(([name, icon]) => [`sign_${name}`, sign(icon, SIGN_SIZE, bolder)]));

export const common = {
  scale: 1.5, // sharp enough on phones; even sizes stay whole pixels
  quality: 72, // nobody sees the difference, and everybody waits for the first sheet
  pictures: { ...PARTS, ...signs(LINE_SIGNS, 14), ...signs(FILLED_SIGNS) },
  sheets: { first: FIRST, shine: SHINE, seats: SEATS, signs: /^sign_/ },
};
