import { setText } from '@/core/ui/setText';
import { type GameNode, registerComponent } from '@/engine';
import { AdiconTypes, ShareSubTypes } from '@/login/reports/SnsType';
import { CoinOffer } from '@/match/result/LuckyBagModel';
import { textOf } from '@/text';
import { CoinOfferPanel, rangeOf } from './CoinOfferPanel';

const { shareWin, shareLoser, adsWin, adsLoser } = CoinOffer;
const titles: { readonly [offer: number]: string } = {
  [shareWin]: 'LuckyBag.Clearing_Win_Share_Title',
  [shareLoser]: 'LuckyBag.Clearing_Loser_Share_Title',
  [adsWin]: 'LuckyBag.Clearing_Win_Ads_Title',
  [adsLoser]: 'LuckyBag.Clearing_Loser_Ads_Title',
};

/** The lucky bag that follows on some matches. */
export class FuDaiPanel extends CoinOfferPanel {
  _TitleText!: GameNode;

  protected readonly counted = {
    share: ShareSubTypes.SST_Clearing_FuDai,
    videoShare: ShareSubTypes.SST_FuDai,
    video: AdiconTypes.AT_Clearing_FuDai,
  };
  protected readonly hints = {
    [shareWin]: 'LuckyBag.Clearing_Win_Share_Content',
    [shareLoser]: 'LuckyBag.Clearing_Loser_Share_Content',
    [adsWin]: 'LuckyBag.Clearing_Win_Ads_Content',
    [adsLoser]: 'LuckyBag.Clearing_Loser_Ads_Content',
  };
  protected readonly amountOf = rangeOf;

  override ShowWindow(configId: number, callback?: (window: GameNode) => void): void {
    super.ShowWindow(configId, callback);
    setText(this._TitleText, textOf(titles[configId] ?? ''));
  }
}

registerComponent('FuDaiPanel', FuDaiPanel);
