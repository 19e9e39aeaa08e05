// All atlases, and the sheets that they are divided into, by their path under assets/.
import { BUBBLES } from '../pieces/bubbles.mjs';
import { GUIDE_MARKS } from '../pieces/guide.mjs';
import { THUMBNAILS } from '../pieces/scenes.mjs';
import { divide } from '../tools/divide.mjs';
import { activities } from './activities.mjs';
import { common } from './common.mjs';
import { dice } from './dice.mjs';
import { emojis } from './emoji.mjs';
import { fish } from './fish.mjs';
import { flags } from './flags.mjs';
import { gifts } from './gifts.mjs';
import { goods } from './goods.mjs';
import { computerHeads, playerHeads } from './heads.mjs';
import { large } from './large.mjs';
import { lobby } from './lobby.mjs';
import { match } from './match.mjs';
import { packs } from './packs.mjs';
import { power } from './power.mjs';
import { result } from './result.mjs';
import { thrown } from './thrown.mjs';
import { luckyWheel } from './wheel.mjs';

/**
 * The keys become the paths by which sheets are found, and `ENLARGED` above the end of the module
 * is matched against them, so a renamed key needs a look there as well. Each pack gets an atlas of
 * its own, such as "image/Emoji/Bovo".
 */
const ATLASES = {
  'image/common': common,
  'image/match': match,
  'image/dice': dice,
  'image/power': power,
  'image/result': result,
  'image/bubbles': { scale: 2, pictures: BUBBLES },
  'image/ClassicGuide': { scale: 2, pictures: GUIDE_MARKS },
  'image/lobby': lobby,
  'image/large': large,
  'image/activities': activities,
  'image/fish': fish,
  'image/boards': { scale: 2, pictures: THUMBNAILS, sheets: { small: /small/, five: /five/, six: /six/ } },
  'image/emoji': emojis,
  ...Object.fromEntries(Object.entries(packs).map(([name, pack]) => [`image/Emoji/${name}`, pack])),
  'image/Gift': gifts,
  'image/thrown': thrown,
  'image/flags': flags,
  'image/goods': goods,
  'image/wheel': luckyWheel,
  'image/HeadIconAtlas': playerHeads,
  'image/AIHeadAtlars': computerHeads,
};

/** Windows show pictures of these much larger than they are: small screens need all their pixels, too. */
const ENLARGED = /^image\/(lobby(\.first)?|common\.shine|boards(\.\w+)?|HeadIconAtlas(\.\w+)?|power\.items|dice(\.\w+)?|goods|emoji|Emoji\/\w+|fish)$/;

/**
 * An atlas may give several sheets, so `divide` returns an object of them by path, and these are
 * laid side by side in one list of pairs.
 */
const sheets = Object.entries(ATLASES).flatMap(([path, atlas]) => Object.entries(divide(path, atlas)));
/**
 * The path of the finished sheet decides, not that of the atlas: "image/common.shine" is `alone`,
 * "image/common.first" is not. `alone` stands after the spread, so it wins over a value of that
 * name in the sheet. Should two sheets have the same path, the later one would replace the
 * earlier.
 */
export const SHEETS = Object.fromEntries(sheets.map(([path, sheet]) => [path, { ...sheet, alone: ENLARGED.test(path) }]));
