import { DataModelManager } from '@/core/model/DataModelManager';
import { resources, type SpriteFrame } from '@/engine';
import { diceSkins } from './diceClips';

/** The pictures of a skin are named after its word. */
const GOLD = 'gold';
const DEFAULT = 'default';

/** Goods that are skins, and the dice that everybody has. */
const SKINS = 50000001;
const DEFAULT_DICE = 452020200;

interface Goods {
  getGoodsStyle(group: number, style: number): { animationName: string } | undefined;
}

/** The skin of the seat on turn. */
export function skinWord(): string {
  const { CurSeat } = DataModelManager.getModel('GameInfoModel');
  const player = DataModelManager.getModel('PlayerInfoModel').getPlayer(CurSeat);
  if (!player) return DEFAULT;
  const goods = DataModelManager.getModel<Goods>('GoodsModel');
  const word = goods?.getGoodsStyle(SKINS, player.diceSkinId || DEFAULT_DICE)?.animationName ?? DEFAULT;
  return diceSkins.includes(word) ? word : DEFAULT;
}

/** A face of the die of the seat on turn: 1 to 6 are the points, 7 and 8 wait for a roll. */
export function faceOf(number: number, isGold = false): SpriteFrame | null {
  return resources.findFrame(`dice/img_${isGold ? GOLD : skinWord()}_dice_${number}_playing`);
}

/** The clip with which the die of the seat on turn rolls. */
export const rollClip = (isGold: boolean): string => `Dice_${isGold ? GOLD : skinWord()}`;
