import { ConstDefine } from '@/core/const/ConstDefine';
import { GoodsCfgId } from '@/core/const/PublicEnum';
import { DataModelManager } from '@/core/model/DataModelManager';
import { BUBBLE_DEFAULT_SKIN_ID } from '@/core/session/PersonalInfoModel';

/** What a speech bubble looks like. */
export interface BubbleLook {
  frame: string;
  /** Of the text: 0xrrggbb. */
  color: number;
}

export const USUAL_BUBBLE: BubbleLook = { frame: 'bubbles/bg_bubble_default', color: 0x444987 };

/** The bubble that a player wears; 0 for the one that everybody has. */
export function bubbleLook(skin: number): BubbleLook {
  const goods = DataModelManager.getModel('GoodsModel');
  const style = goods.getGoodsStyle(GoodsCfgId.Skin, skin || BUBBLE_DEFAULT_SKIN_ID);
  const isBubble = Number(style?.type) === ConstDefine.goodsType.Bubble;
  if (!style?.animationName || !isBubble) return USUAL_BUBBLE;
  const color = style.color ? Number.parseInt(style.color.slice(1), 16) : USUAL_BUBBLE.color;
  return { frame: `bubbles/bg_bubble_${style.animationName}`, color };
}
