import { windowID } from '@/core/const/windowID';
import { UIManager } from '@/core/ui/UIManager';
import { environment, registerComponent } from '@/engine';
import { PopGiftBagModel } from '@/shop/PopGiftBagModel';
import { VantryFbModel } from '@/shop/VantryFbModel';
import { ActivityInletBase } from './ActivityInletBase';

/** Leads to the gift pack that its type names, while the host sells it. */
export class GiftBagBuyInlet extends ActivityInletBase {
  override isShow(): boolean {
    if (environment.system === 'ios' || !super.isShow()) return false;
    const pack = PopGiftBagModel.GetCurWindowInfo(this.getData().aticity_type);
    return (
      pack !== undefined &&
      PopGiftBagModel.IsShowTime(pack.BeginTime, pack.EndTime) &&
      PopGiftBagModel.isLimit(pack.LimitID) &&
      VantryFbModel.getProductData().length > 0
    );
  }

  protected override onClick(): void {
    UIManager.getInstance().ShowWindow(windowID.WindowID_PopGiftBagPanel, this.getData().aticity_type);
  }
}
registerComponent('GiftBagBuyInlet', GiftBagBuyInlet);
