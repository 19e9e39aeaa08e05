import { ConstDefine } from '@/core/const/ConstDefine';
import { emojiTalk } from '@/protocol/emoji';

const { Common, Dynamic, Special } = ConstDefine.EmojiType;

/** The sets of emoji. Those of packs are also the numbers of the packs in the shop. */
export const EmojiID = {
  Common: 1001,
  SpecialLimit: 1002,
  Bovo: 452024000,
  ArabWoman: 452024001,
  ArabMan: 452024002,
} as const;

/** From the middle of the place where an animation plays, in units. */
export type Offset = readonly [x: number, y: number];

export interface PackConfig {
  Type: typeof Dynamic;
  /** Holds a picture for each name. */
  AtlasPath: string;
  /** Holds the animation for each name. */
  PrefabPath: string;
  /** The emoji that stands for the pack. */
  DefaultSpr: number;
  PrefabName: readonly string[];
  /** One for all, or one for each. */
  AnimationName: readonly string[];
  AnimationPos: readonly Offset[];
  /** What each is called at the table. */
  TalkIDs: readonly number[];
}

interface LimitedEmoji {
  TalkID: number;
  PrefabName: string;
  AnimationName: string;
  AnimationPos: Offset;
}

export interface LimitedConfig {
  Type: typeof Special;
  AtlasPath: string;
  PrefabPath: string;
  DefaultSpecialId: number;
  AnimationInfo: Readonly<Record<number, LimitedEmoji>>;
}

const place = (name: string) => ({ AtlasPath: `Emoji/${name}`, PrefabPath: `Emoji/${name}/Prefab` });

export const EmojiLocalConfig: Readonly<
  Record<number, { Type: typeof Common } | PackConfig | LimitedConfig>
> = {
  [EmojiID.Common]: { Type: Common },
  [EmojiID.SpecialLimit]: {
    Type: Special,
    ...place('SpecialLimit'),
    DefaultSpecialId: 452024100,
    AnimationInfo: {
      452024100: {
        TalkID: emojiTalk[452024100][0],
        PrefabName: 'daku',
        AnimationName: 'animation',
        AnimationPos: [0, 0],
      },
      452024101: {
        TalkID: emojiTalk[452024101][0],
        PrefabName: 'dazhaohu',
        AnimationName: 'animation',
        AnimationPos: [0, 0],
      },
    },
  },
  [EmojiID.Bovo]: {
    Type: Dynamic,
    ...place('Bovo'),
    DefaultSpr: 2,
    PrefabName: ['daku', 'linshui', 'mojing', 'shengqi', 'shibai', 'xingxingyan', 'yinyue', 'zhenbang'],
    AnimationName: ['animation'],
    AnimationPos: [
      [0, 10],
      [0, 0],
      [0, 5],
      [0, 5],
      [0, 15],
      [0, 5],
      [0, 5],
      [0, 5],
    ],
    TalkIDs: emojiTalk[EmojiID.Bovo],
  },
  [EmojiID.ArabWoman]: {
    Type: Dynamic,
    ...place('ArabWoman'),
    DefaultSpr: 1,
    PrefabName: ['dazhaohu', 'feiwen', 'jingya', 'kuqi', 'shengqi', 'shuijiao', 'yihuo', 'youqian'],
    AnimationName: ['animation'],
    AnimationPos: [
      [0, 0],
      [0, 0],
      [0, 0],
      [0, 0],
      [0, -5],
      [0, 0],
      [0, 0],
      [0, -3],
    ],
    TalkIDs: emojiTalk[EmojiID.ArabWoman],
  },
  [EmojiID.ArabMan]: {
    Type: Dynamic,
    ...place('ArabMan'),
    DefaultSpr: 6,
    PrefabName: ['dakeshui', 'daxiao', 'ku', 'tanqi', 'yihuo', 'youqian', 'zhaoshou', 'zhuatou'],
    AnimationName: [
      ...['animation', 'animation', 'animation', 'animation2'],
      ...['animation', 'animation2', 'animation', 'animation'],
    ],
    AnimationPos: [[0, 0]],
    TalkIDs: emojiTalk[EmojiID.ArabMan],
  },
};

/** Emoji that are sold one by one. */
export const limitedEmoji = EmojiLocalConfig[EmojiID.SpecialLimit] as LimitedConfig;

/** The picture of such an emoji; null for any other id. */
export function limitedEmojiFrame(id: number): string | null {
  const emoji = limitedEmoji.AnimationInfo[id];
  return emoji ? `${limitedEmoji.AtlasPath}/${emoji.PrefabName}` : null;
}

interface Gift {
  /** Also names its picture and its sound. */
  PrefabName: string;
  AnimationName: string;
  AnimationPos: Offset;
  /** Seconds; the one who shows it knows how long the others take. */
  AnimationTime?: number;
}

export const GiftLocalConfig: {
  AtlasPath: string;
  PrefabPath: string;
  AnimationInfo: Readonly<Record<number, Gift>>;
} = {
  AtlasPath: 'Gift',
  PrefabPath: 'Gift/Prefab',
  AnimationInfo: {
    452024200: {
      PrefabName: 'zhadan',
      AnimationName: 'Test',
      AnimationPos: [-20, 100],
      AnimationTime: 4,
    },
    452024201: {
      PrefabName: 'xiaogui',
      AnimationName: 'animation',
      AnimationPos: [-100, -230],
    },
    452024202: {
      PrefabName: 'qiqiu',
      AnimationName: 'qiqiu',
      AnimationPos: [-10, 180],
      AnimationTime: 6,
    },
    452024203: {
      PrefabName: 'dangao',
      AnimationName: 'animation',
      AnimationPos: [10, 150],
    },
  },
};
