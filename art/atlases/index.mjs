// All atlases by their path under assets/.
import { common } from './common.mjs';
import { dice } from './dice.mjs';
import { computerHeads, playerHeads } from './heads.mjs';
import { match } from './match.mjs';

export const ATLASES = {
  'image/common': common,
  'image/match': match,
  'image/dice': dice,
  'image/HeadIconAtlas': playerHeads,
  'image/AIHeadAtlars': computerHeads,
};
