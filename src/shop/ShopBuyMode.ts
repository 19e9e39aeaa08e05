import { windowID } from '@/core/const/windowID';
import { UIManager } from '@/core/ui/UIManager';

/** Buys what the shop sells. */
export const ShopBuyMode = {
  /** Goods are chosen and paid for in the shop itself. */
  onGoodsBuy(_productId: string): void {
    UIManager.getInstance().ShowWindow(windowID.WindowID_ShopPanel);
  },
};
