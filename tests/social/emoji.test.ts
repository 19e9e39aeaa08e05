import { expect, test } from 'vitest';
import type { EmojiAnimation } from '@/chat/EmojiModel';
import { FACES, faceFrame } from '@/chat/faces';
import { DataModelManager } from '@/core/model/DataModelManager';
import { Animation, instantiate, type Prefab, resources } from '@/engine';
import { EmojiID, GiftLocalConfig } from '@/shop/emojiTables';
import '@/models';
import '../harness';

const model = DataModelManager.getModel('EmojiModel');
const eight = [0, 1, 2, 3, 4, 5, 6, 7];

/** What a prefab of the tables lacks: itself, or the clip that it is asked for. */
async function faultOf(path: string, clip: string): Promise<string[]> {
  const prefab = await new Promise<Prefab | null>((done) =>
    resources.load(path, 'prefab', (_error, loaded) => done(loaded ?? null)),
  );
  const animation = prefab && instantiate(prefab).getComponent(Animation);
  return animation && animation.duration(clip) > 0 ? [] : [`${path}: ${clip}`];
}

test('every emoji and every gift has its picture and its animation', async () => {
  const packs = [EmojiID.Bovo, EmojiID.ArabWoman, EmojiID.ArabMan];
  const limited = [452024100, 452024101];
  const gifts = Object.keys(GiftLocalConfig.AnimationInfo).map(Number);
  const pictures = [
    ...FACES.map((_, face) => faceFrame(face)),
    ...packs.flatMap((pack) => eight.map((index) => model.getThemeEmojiSprite(pack, index))),
    ...limited.map((id) => model.getLimitEmojiSprite(id)),
    ...gifts.map((id) => model.getGiftSprite(id)),
  ];
  expect(pictures.filter((picture) => !picture || !resources.findFrame(picture))).toEqual([]);

  const emojis = [
    ...packs.flatMap((pack) => eight.map((index) => model.getThemeEmojiAnimationInfo(pack, index))),
    ...limited.map((id) => model.getLimitEmojiAnimationInfo(id)),
  ] as EmojiAnimation[];
  const faults = await Promise.all([
    ...emojis.map(({ emoUrl, aniName }) => faultOf(emoUrl, aniName)),
    ...gifts.map((id) => {
      const gift = model.getGiftAnimationInfo(id);
      return faultOf(gift?.giftUrl ?? '', gift?.aniName ?? '');
    }),
  ]);
  expect(faults.flat()).toEqual([]);
});

test.each([
  [10204, { isThemeEmoji: true, isLimitEmoji: false, index: 3, itemId: EmojiID.ArabMan }],
  [11002, { isThemeEmoji: false, isLimitEmoji: true, index: 0, itemId: 452024101 }],
  [10009, { isThemeEmoji: false, isLimitEmoji: false, index: 0, itemId: 0 }],
])('at the table %i stands for an emoji, or for none', (talkId, emoji) => {
  expect(model.checkEmojiByTalkId(talkId)).toEqual(emoji);
});
