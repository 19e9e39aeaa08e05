import { AudioEffectName } from './AudioEffectName';
import { ConstDefine } from './ConstDefine';

const { LuckyNumData, DoubleCastData, ControlCastData, AvoidKickData } = ConstDefine.PropsType;

/** The number of a kind of item. */
export type ItemId =
  typeof LuckyNumData | typeof DoubleCastData | typeof ControlCastData | typeof AvoidKickData;

/** All that is known of a kind of item, but for what it does: that stands in `itemEffects` (`match/events/`). */
interface ItemKind {
  /** Its picture on the board. */
  picture: string;
  /** How many of the first ten items of a board are of this kind. */
  often: number;
  /** The counters of a player for it: those held, picked up and used. */
  held: 'LuckyNum' | 'DoubleCast' | 'ControlCast' | 'AvoidKick';
  picked: 'pickKuckyNum' | 'pickDoubleCast' | 'pickControlCast' | 'pickAvoidKick';
  used?: 'useDoubleCast' | 'useControlCast' | 'useAvoidKick';
  /** Players keep it in a slot of their bar, and read there what it does: names its texts, and its pictures. */
  bar?: { texts: string; explains: string; icon: string };
  /** It gives a roll, and shows it beside the seat: which of the dice, by which clip, and with which sound. */
  roll?: {
    dice: readonly number[];
    clip: string;
    sound: (typeof AudioEffectName)[keyof typeof AudioEffectName];
  };
}

/** The counter of a player for the items of a kind that he holds. */
export type Held = ItemKind['held'];

/** The kinds of items, by their numbers, which the servers know as well. The bar has them in this order. */
export const itemKinds: Readonly<Record<ItemId, ItemKind>> = {
  [LuckyNumData]: { picture: 'power/item_lucky', often: 4, held: 'LuckyNum', picked: 'pickKuckyNum' },
  [DoubleCastData]: {
    picture: 'power/item_double',
    often: 2,
    held: 'DoubleCast',
    picked: 'pickDoubleCast',
    used: 'useDoubleCast',
    bar: { texts: 'DoubleDice', explains: 'power/explain_double', icon: 'lobby/double' },
    roll: { dice: [1, 2], clip: 'Avatar_prop', sound: AudioEffectName.Effect_prop_double },
  },
  [ControlCastData]: {
    picture: 'power/item_control',
    often: 2,
    held: 'ControlCast',
    picked: 'pickControlCast',
    used: 'useControlCast',
    bar: { texts: 'AssignDice', explains: 'power/explain_control', icon: 'lobby/target' },
    roll: { dice: [0], clip: 'Avatar_prop - 001', sound: AudioEffectName.Effect_prop_asigned },
  },
  [AvoidKickData]: {
    picture: 'power/item_shield',
    often: 2,
    held: 'AvoidKick',
    picked: 'pickAvoidKick',
    used: 'useAvoidKick',
    bar: { texts: 'Protection', explains: 'power/explain_shield', icon: 'lobby/shield' },
  },
};

/** What is known of an item; nothing of a number that is none. */
export const itemKind = (id: number): ItemKind | undefined => itemKinds[id as ItemId];

const ids = Object.keys(itemKinds).map(Number) as ItemId[];

/** The kinds that players keep, in the order of their slots. */
export const keptItems: readonly ItemId[] = ids.filter((id) => itemKinds[id].bar);

/** The slot of a kind, from 0; -1 when it has none. */
export const slotOf = (id: number): number => keptItems.indexOf(id as ItemId);
