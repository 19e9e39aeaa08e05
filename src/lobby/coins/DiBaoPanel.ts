import { PopGiftBagSceneType } from '@/core/const/PublicEnum';
import { DataModelManager } from '@/core/model/DataModelManager';
import { type GameNode, registerComponent } from '@/engine';
import { AdiconTypes, ShareSubTypes } from '@/login/reports/SnsType';
import { CoinOffer, LuckyBagModel } from '@/match/result/LuckyBagModel';
import { offerGiftPacks } from '@/shop/offerGiftPacks';
import { CoinOfferPanel, mostOf } from './CoinOfferPanel';
import { NewDiBaoModel } from './NewDiBaoModel';

const SHARE = 'LuckyBag.Clearing_Welfare_Share_Title';
const VIDEO = 'LuckyBag.Clearing_Welfare_Ads_Content';

/** Relief for a player who has run out of coins. */
export class DiBaoPanel extends CoinOfferPanel {
  protected readonly counted = {
    share: ShareSubTypes.SST_Clearing_DiBao,
    videoShare: ShareSubTypes.SST_DiBao,
    video: AdiconTypes.AT_Clearing_DiBao,
  };
  protected readonly hints = {
    [CoinOffer.shareDiBaoIos]: SHARE,
    [CoinOffer.shareDiBaoAndroid]: SHARE,
    [CoinOffer.adsDibaoIos]: VIDEO,
    [CoinOffer.adsDibaoAndroid]: VIDEO,
  };
  protected readonly amountOf = mostOf;

  override InitWindowOnLoad(): void {
    super.InitWindowOnLoad();
    this.btn_Close?.on('click', this.refuse, this);
  }

  override ShowWindow(configId: number, callback?: (window: GameNode) => void): void {
    super.ShowWindow(configId, callback);
    offerGiftPacks(PopGiftBagSceneType.Broke, DataModelManager.getModel('GameInfoModel').roomData?.id);
  }

  /** The player has closed the window without taking anything. */
  private refuse(): void {
    NewDiBaoModel.openPopGiftBag();
    LuckyBagModel.showNotEnoughCoin();
  }

  override onBackKey(): boolean {
    this.close();
    this.refuse();
    return true;
  }
}

registerComponent('DiBaoPanel', DiBaoPanel);
