// All atlases by their path under assets/.
import { common } from './common.mjs';
import { dice } from './dice.mjs';
import { emojis } from './emoji.mjs';
import { flags } from './flags.mjs';
import { computerHeads, playerHeads } from './heads.mjs';
import { lobby } from './lobby.mjs';
import { match } from './match.mjs';

export const ATLASES = {
  'image/common': common,
  'image/match': match,
  'image/dice': dice,
  'image/lobby': lobby,
  'image/emoji': emojis,
  'image/flags': flags,
  'image/HeadIconAtlas': playerHeads,
  'image/AIHeadAtlars': computerHeads,
};
