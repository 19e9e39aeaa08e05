import { GoodsCfgId } from '@/core/const/PublicEnum';
import { DataModelManager } from '@/core/model/DataModelManager';
import { DICE_DEFAULT_SKIN_ID } from '@/core/session/PersonalInfoModel';
import { type GameNode, resources, Sprite, type SpriteFrame } from '@/engine';
import { diceSkins } from './diceClips';

/** The pictures of a skin are named after its word. */
const GOLD = 'gold';
const DEFAULT = 'default';

/** The skin of the seat on turn. */
export function skinWord(): string {
  const { CurSeat } = DataModelManager.getModel('GameInfoModel');
  const player = DataModelManager.getModel('PlayerInfoModel').getPlayer(CurSeat);
  if (!player) return DEFAULT;
  const skin = player.diceSkinId || DICE_DEFAULT_SKIN_ID;
  const goods = DataModelManager.getModel('GoodsModel').getGoodsStyle(GoodsCfgId.Skin, skin);
  const word = goods?.animationName ?? DEFAULT;
  return diceSkins.includes(word) ? word : DEFAULT;
}

/** A face of the die of the seat on turn: 1 to 6 are the points, 7 and 8 wait for a roll. */
export function faceOf(number: number, isGold = false): SpriteFrame | null {
  return resources.findFrame(`dice/img_${isGold ? GOLD : skinWord()}_dice_${number}_playing`);
}

/** Shows a face on a part of a die; null leaves it empty. */
export function showFace(node: GameNode, face: SpriteFrame | null): void {
  const sprite = node.getComponent(Sprite);
  if (sprite) sprite.spriteFrame = face;
}

/** The clip with which the die of the seat on turn rolls. */
export const rollClip = (isGold: boolean): string => `Dice_${isGold ? GOLD : skinWord()}`;
