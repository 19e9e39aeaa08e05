import { windowID } from '@/core/const/windowID';
import { setText } from '@/core/ui/setText';
import { type GameNode, registerComponent } from '@/engine';
import { AdiconTypes, ShareSubTypes } from '@/login/reports/SnsType';
import { CoinOffer } from '@/rewards/LuckyBagModel';
import { textOf } from '@/text';
import { CoinOfferPanel, rangeOf } from './CoinOfferPanel';

const texts = {
  [CoinOffer.shareWin]: 'LuckyBag.Clearing_Win_Share',
  [CoinOffer.shareLoser]: 'LuckyBag.Clearing_Loser_Share',
  [CoinOffer.adsWin]: 'LuckyBag.Clearing_Win_Ads',
  [CoinOffer.adsLoser]: 'LuckyBag.Clearing_Loser_Ads',
};
const keys = (part: string): { readonly [offer: number]: string } =>
  Object.fromEntries(Object.entries(texts).map(([offer, text]) => [offer, `${text}_${part}`]));
const titles = keys('Title');

/** The lucky bag that follows on some matches. */
export class FuDaiPanel extends CoinOfferPanel {
  _TitleText!: GameNode;

  protected readonly counted = {
    share: ShareSubTypes.SST_Clearing_FuDai,
    videoShare: ShareSubTypes.SST_FuDai,
    video: AdiconTypes.AT_Clearing_FuDai,
  };
  protected readonly hints = keys('Content');
  protected readonly amountOf = rangeOf;

  override InitWindowOnLoad(): void {
    super.InitWindowOnLoad();
    this.curWindowId = windowID.WindowID_FuDaiPanel;
  }

  override ShowWindow(configId: number, callback?: (window: GameNode) => void): void {
    super.ShowWindow(configId, callback);
    setText(this._TitleText, textOf(titles[configId] ?? ''));
  }

  protected leave(): void {
    this.hide();
  }
}

registerComponent('FuDaiPanel', FuDaiPanel);
