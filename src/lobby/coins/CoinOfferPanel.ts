import { setFrame } from '@/core/ui/setFrame';
import { setText } from '@/core/ui/setText';
import { UIBaseWindow } from '@/core/ui/UIBaseWindow';
import { FormatCoins2 } from '@/core/util/amounts';
import { clock, type GameNode } from '@/engine';
import { NetworkManager } from '@/hall/NetworkManager';
import { SNSReport } from '@/login/reports/SNSReport';
import { ReportType } from '@/login/reports/SnsType';
import { LuckyBagModel, type OfferState } from '@/match/result/LuckyBagModel';
import { AdManager } from '@/rewards/AdManager';
import { InviteContent } from '@/social/invite/InviteContent';
import { sharePictureOf } from '@/social/invite/SharePictures';
import { shareLink } from '@/social/invite/shareLink';
import { textOf } from '@/text';

/** How an offer is counted: its share, the share that stands in for its video, and the touch that asks for the video. */
interface Counted {
  share: number;
  videoShare: number;
  video: number;
}

/** Gives coins to who shares the game or watches a video. */
export abstract class CoinOfferPanel extends UIBaseWindow {
  _CountNum!: GameNode;
  _HintText!: GameNode;
  _GotoIcon!: GameNode;

  protected configId = 0;

  protected abstract readonly counted: Counted;
  /** Key of what the player has to do, by offer. */
  protected abstract readonly hints: { readonly [offer: number]: string };
  protected abstract amountOf(state: OfferState): string;

  override ShowWindow(configId: number, callback?: (window: GameNode) => void): void {
    super.ShowWindow(configId, callback);
    this.configId = configId;
    const state = LuckyBagModel.getState(configId);
    setText(this._CountNum, state ? this.amountOf(state) : '');
    setText(this._HintText, textOf(this.hints[configId] ?? ''));
    const sign = LuckyBagModel.isShared(configId) ? 'share' : 'video';
    setFrame(this._GotoIcon, `common/sign_${sign}`);
  }

  _onBtnGotoTouchEnd(): void {
    if (!NetworkManager.onlineNetworkCheck()) return;
    if (LuckyBagModel.isShared(this.configId)) this.share();
    else this.showAd();
  }

  /** Shares a link that brings the coins when the player opens it himself. */
  private share(): void {
    const { configId } = this;
    const subtype = this.counted.share;
    const token = LuckyBagModel.getState(configId)?.token ?? '';
    const shareParams = InviteContent.luckyBag({ subtype, token, shareTime: clock.now(), configId });
    const shared = () => {
      if (this.isValid && this.node.active) LuckyBagModel.shareFinish();
    };
    shareLink({ shareParams, picture: () => sharePictureOf(this.node), shared });
    SNSReport.notifyReport(ReportType.ShareSnsType, subtype);
  }

  private showAd(): void {
    const ads = AdManager.getInstance();
    const { configId } = this;
    const pay = () => this.pay(configId);
    ads.showAds(ads.getIdLucky(), pay, {
      shareType: this.counted.videoShare,
      shareImage: this.node.findDeep('ShareImage1') ?? undefined,
      shareFinishFun: pay,
    });
    SNSReport.notifyReport(ReportType.AdiconType, this.counted.video);
  }

  /** Who has closed the window meanwhile gets his coins all the same. */
  private pay(configId: number): void {
    const isSeen = this.isValid && this.node.active && this.configId === configId;
    LuckyBagModel.reqGetADReward(configId, isSeen ? () => this.close() : undefined);
  }
}

/** Amounts between which the coins lie, or the one that there is. */
export const rangeOf = ({ rewardType, coins }: OfferState) =>
  (rewardType === 1 ? coins.slice(0, 2) : coins.slice(0, 1)).map(FormatCoins2).join('-');

/** The most that an offer can bring. */
export const mostOf = ({ rewardType, coins }: OfferState) =>
  FormatCoins2(coins[rewardType === 1 ? 1 : 0] ?? 0);
