// The emoji that are sold in packs, and those that players are given for a time: somebody, and beside him what he feels.
import { emoji, scene } from '../pieces/scenes.mjs';

const SIZE = 128;
/**
 * The feeling is painted second, so it covers the lower right of the figure: it begins at 70, 66,
 * while the figure reaches to 112, 116. With 58 it ends at 128, exactly at the picture's edge.
 */
const feeling = (who, sign) => scene(SIZE, SIZE, () => [emoji(who, 0, 4, 112), emoji(sign, 70, 66, 58)]);
const pack = (pictures) => ({ scale: 1.5, pictures });
/**
 * For packs in which one figure shows every feeling; only the sign beside it changes.
 */
const somebody = (who, signs) => pack(Object.fromEntries(Object.entries(signs).map(([name, sign]) => [name, feeling(who, sign)])));

/**
 * A hyphen joins the code points of a single emoji.
 */
const WOMAN = '1f9d5-1f3fc', MAN = '1f473-1f3fd-200d-2642', PANDA = '1f43c';

/**
 * Pack names become part of the sheets' paths, and the goods atlas takes three pictures by name.
 * Bovo is written out because its figure changes along with the sign.
 */
export const packs = {
  Bovo: pack({
    daku: feeling('1f63f', '1f4a7'),
    linshui: feeling('1f640', '1f327'),
    mojing: feeling('1f63c', '1f576'),
    shengqi: feeling('1f63e', '1f4a2'),
    shibai: feeling('1f63f', '1f494'),
    xingxingyan: feeling('1f63b', '2b50'),
    yinyue: feeling('1f638', '1f3b5'),
    zhenbang: feeling('1f63a', '1f44d'),
  }),
  ArabWoman: somebody(WOMAN, { dazhaohu: '1f44b', feiwen: '1f48b', jingya: '2757', kuqi: '1f4a7', shengqi: '1f4a2', shuijiao: '1f4a4', yihuo: '2753', youqian: '1f4b0' }),
  ArabMan: somebody(MAN, { dakeshui: '1f4a4', daxiao: '1f602', ku: '1f4a7', tanqi: '1f4a8', yihuo: '2753', youqian: '1f4b5', zhaoshou: '1f44b', zhuatou: '1f4ab' }),
  SpecialLimit: somebody(PANDA, { daku: '1f4a7', dazhaohu: '1f44b' }),
};
