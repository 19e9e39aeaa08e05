import { ConstDefine } from '@/core/const/ConstDefine';
import type { WindowArgs } from '@/core/const/windowID';
import { DataModelManager } from '@/core/model/DataModelManager';
import { setText } from '@/core/ui/setText';
import { UIBaseWindow } from '@/core/ui/UIBaseWindow';
import { FormatCoins2 } from '@/core/util/amounts';
import { type GameNode, registerComponent, Sprite } from '@/engine';
import { setIcon } from '@/shop/showGoods';
import { isSkin } from '@/shop/winnings';
import { textOf } from '@/text';

declare module '@/core/const/windowID' {
  interface WindowArgs {
    /** The reward, the day of the cycle, a skin's title, and whether the player wants to watch a video for more. */
    WindowID_SignInAwardIncreasePanel: [
      id: number,
      count: number,
      day: number,
      title: string,
      choose: (isWatching: boolean) => void,
    ];
  }
}

/** Offers to double what the daily sign-in has brought. */
export class SignInAwardIncreasePanel extends UIBaseWindow {
  _Icon!: GameNode;
  _Name!: GameNode;
  _Tip!: GameNode;

  private choose: (isWatching: boolean) => void = () => {};

  override ShowWindow(
    args: WindowArgs['WindowID_SignInAwardIncreasePanel'],
    callback?: (window: GameNode) => void,
  ): void {
    super.ShowWindow(args, callback);
    const [id, count, day, title, choose] = args;
    this.choose = choose;
    const style = DataModelManager.getModel('GoodsModel').getGoodsStyle(id, day);
    if (!style) return;
    setIcon(this._Icon.getComponent(Sprite), style);
    const name = textOf(style.name);
    const isCashCard = Number(style.type) === ConstDefine.goodsType.CashCard;
    const hasTitle = isCashCard || isSkin(style.id);
    setText(this._Name, hasTitle ? title || name : `${title || name} x${FormatCoins2(count)}`);
    this._Tip.active = hasTitle;
    if (hasTitle) {
      const use = () => textOf('Tips.Item_Use_Success', { skin: name });
      setText(this._Tip, isCashCard ? textOf(style.awardName ?? '') : use());
    }
  }

  override onBackKey(): boolean {
    this._onCloseBtnTouchEnd();
    return true;
  }

  /** The window stays until the video has been watched. */
  _onBtnShowAdTouchEnd(): void {
    this.choose(true);
  }

  _onCloseBtnTouchEnd(): void {
    this.close();
    this.choose(false);
  }
}
registerComponent('SignInAwardIncreasePanel', SignInAwardIncreasePanel);
