import { readFileSync } from 'node:fs';
import { fileURLToPath } from 'node:url';
import { imageSize } from 'image-size';
import { expect, test } from 'vitest';
import { AudioEffectName } from '@/core/const/AudioEffectName';
import { ConstDefine } from '@/core/const/ConstDefine';
import { readManifest } from '@/engine/node/manifest';
import { boardGeometry } from '@/match/state/boardGeometry';

type Box = [left: number, top: number, width: number, height: number];

const folder = fileURLToPath(new URL('../../assets', import.meta.url));
const manifest = readManifest(folder);
const readJson = (path: string) => JSON.parse(readFileSync(`${folder}/${path}.json`, 'utf8'));
const sheets = Object.values(manifest.atlas).flat();

const apart = ([x1, y1, w1, h1]: Box, [x2, y2, w2, h2]: Box) =>
  x1 + w1 <= x2 || x2 + w2 <= x1 || y1 + h1 <= y2 || y2 + h2 <= y1;

test.each(sheets)(
  'the frames on $picture.file lie apart, and can be stretched',
  ({ picture, scale, size, frames, slices = {} }) => {
    expect(imageSize(readFileSync(`${folder}/${picture.file}`))).toMatchObject({
      width: size[0],
      height: size[1],
    });
    expect(Math.max(...size)).toBeLessThanOrEqual(2048); // what every phone can show
    // On the sheet for small screens the same places are whole pixels, too.
    if (picture.small) {
      const [width = 0, height = 0] = size.map((pixels) => pixels / scale);
      expect(imageSize(readFileSync(`${folder}/${picture.small.file}`))).toMatchObject({ width, height });
      const pixels = Object.values(frames).flat();
      expect(pixels.filter((pixel) => !Number.isInteger(pixel / scale))).toEqual([]);
    }
    const faults: string[] = [];
    const boxes = Object.entries(frames);
    for (const [i, [name, box]] of boxes.entries()) {
      if (apart(box, [0, 0, ...size]) || box[0] + box[2] > size[0] || box[1] + box[3] > size[1])
        faults.push(`${name} leaves the picture`);
      for (const [other, otherBox] of boxes.slice(i + 1))
        if (!apart(box, otherBox)) faults.push(`${name} lies on ${other}`);
    }
    for (const [name, [left, top, right, bottom]] of Object.entries(slices)) {
      const [, , width, height] = frames[name] ?? [0, 0, 0, 0];
      if ((left + right) * scale >= width || (top + bottom) * scale >= height)
        faults.push(`the borders of ${name} leave no middle`);
    }
    expect(faults).toEqual([]);
  },
);

// Names that the code puts together from words and tables; no prefab spells them out.
interface Goods {
  itemStyle: { style: { type: string | number; animationName?: string }[] };
}
const skins = (readJson('config/GoodsCfg') as Goods[]).flatMap(({ itemStyle }) => itemStyle.style);
const skinWords = (type: number) =>
  skins.flatMap((skin) => (skin.type === type && skin.animationName ? [skin.animationName] : []));
const { PlayerColor, HeadKeyArray } = ConstDefine;
const numbers = (count: number) => Array.from({ length: count }, (_, i) => i + 1);
const boards = Object.values(boardGeometry);

test.each([
  ['match', boards.flatMap(({ chessUrl, grooveUrl }) => [...chessUrl, ...grooveUrl])],
  [
    'match',
    PlayerColor.flatMap((colour) => [
      `img_chessboard_star_${colour}_playing`,
      `light_myturn_${colour}_playing`,
    ]),
  ],
  [
    'match',
    PlayerColor.slice(0, 4).flatMap((colour) =>
      ['', '_small'].map((size) => `img_arrive_${colour}${size}_playing`),
    ),
  ],
  ['match', numbers(6).map((place) => `img_ranking_${place}_playing`)],
  [
    'dice',
    ['gold', ...skinWords(3)].flatMap((skin) => numbers(8).map((face) => `img_${skin}_dice_${face}_playing`)),
  ],
  ['bubbles', skinWords(2).map((skin) => `bg_bubble_${skin}`)],
  ['emoji', (readJson('config/CharmGift') as { atlasname: string }[]).map(({ atlasname }) => atlasname)],
  ['HeadIconAtlas', HeadKeyArray],
  ['AIHeadAtlars', numbers(119).map((n) => `img_avatar_ai_${n - 1}`)],
])('the atlas %s holds the pictures that the tables name', (name, wanted) => {
  const frames = manifest.atlas[`image/${name}`]?.flatMap((sheet) => Object.keys(sheet.frames));
  expect(wanted.length).toBeGreaterThan(0);
  expect(wanted.filter((frame) => !frames?.includes(frame))).toEqual([]);
});

test('every board and every theme has its picture', () => {
  const themes = skinWords(4).filter((theme) => theme !== 'default');
  const wanted = [
    ...boards.map(({ checkboardName }) => `checkboard/${checkboardName}`),
    ...themes.map((theme) => `background/bg_background_${theme}_playing`),
    ConstDefine.defaultURL,
  ];
  expect(wanted.filter((path) => !manifest.picture[path])).toEqual([]);
});

test('every effect has its sound, but for three that stay silent', () => {
  const missing = Object.values(AudioEffectName).filter((file) => !manifest.sound[`sound/effect/${file}`]);
  expect(missing).toEqual(['chabei', 'dianzan', 'zhu0ji'].map((gift) => `emoji/tarvo_emoj_${gift}`));
});

test.each([
  ['tarvo_jump', 0.15], // a step takes 0.16 s
  ['tarvo_return_A', 0.65], // when the way home is cut off
])('%s ends in time', (effect, seconds) => {
  expect(manifest.sound[`sound/effect/${effect}`]?.seconds).toBeLessThan(seconds);
});
