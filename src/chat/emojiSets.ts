/*
 * Tells for packs and limited emoji alike what must be owned, how an emoji looks and how it moves,
 * so that callers need just a set and an index.
 */
import { ConstDefine } from '@/core/const/ConstDefine';
import { DataModelManager } from '@/core/model/DataModelManager';
import type { EmojiAnimation, MovingSet } from './EmojiModel';

const { goodsType, EmojiType } = ConstDefine;

const emojis = () => DataModelManager.getModel('EmojiModel');

/** What has to be owned to send an emoji of a set: a value of `goodsType`, and the goods. */
export function goodsOf(set: MovingSet, index: number): { type: number; id: number } {
  // A pack is owned as a whole, so the index plays no part; limited emoji are owned singly, and an
  // index past the list gives id 0.
  return set.EmoType === EmojiType.Dynamic
    ? { type: goodsType.ThemeEmoji, id: set.EmoId }
    : { type: goodsType.LimitEmoji, id: set.EmoSpecialIdList[index]?.SpecialId ?? 0 };
}

export function pictureOf(set: MovingSet, index: number): string {
  const picture =
    set.EmoType === EmojiType.Dynamic
      ? emojis().getThemeEmojiSprite(set.EmoId, index)
      : emojis().getLimitEmojiSprite(goodsOf(set, index).id);
  return picture ?? '';
}

/**
 * Null when the tables have no such emoji; EmojiCollection then opens no bubble.
 */
export function animationOf(set: MovingSet, index: number): EmojiAnimation | null {
  return set.EmoType === EmojiType.Dynamic
    ? emojis().getThemeEmojiAnimationInfo(set.EmoId, index)
    : emojis().getLimitEmojiAnimationInfo(goodsOf(set, index).id);
}
