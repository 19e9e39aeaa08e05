// What players say and throw: the basic emoji, and the gifts thrown at a portrait.
import { emojiSet } from '../tools/sources.mjs';

/** All are in the chat; the first eleven are also felt by tokens, and the first eight said at the table. */
const FACES = {
  bang: '1f44d', ziya: '1f601', zhuakuang: '1f92f', haqian: '1f971', touxiao: '1f92d', bishi: '1f612', ku: '1f60e', kanren: '1f621', daku: '1f62d', deyi: '1f60f', ye: '1f973',
  xiaoku: '1f602', aixin: '2764', feiwen: '1f618', jingya: '1f631', guzhang: '1f44f', jiayou: '1f4aa', baituo: '1f64f',
};
const THROWN = {
  tea: '1f375', favour: '1f44d', bucket: '1faa3', bomb: '1f4a3', tomato: '1f345', clock: '23f0', anger: '1f621', chicken: '1f414',
  slipper: '1fa74', rose: '1f339', alcohol: '1f37a', pan: '1f373', stick: '1faa0', pizza: '1f355', graffiti: '1f3a8', egg: '1f95a',
};

export const emojis = {
  scale: 2,
  pictures: { ...emojiSet(FACES, 80), ...emojiSet(THROWN, 80, (name) => `img_gift_${name}_playing`) },
};
