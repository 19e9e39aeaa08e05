import { AdAlertType, GoodsCfgId } from '@/core/const/PublicEnum';
import { type WindowId, windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { OnOnlyRefreshCoins } from '@/core/session/refreshCoins';
import { LocalManager } from '@/core/storage/LocalManager';
import { PopupsController } from '@/core/ui/PopupsController';
import { setText } from '@/core/ui/setText';
import { UIManager } from '@/core/ui/UIManager';
import { FormatCoins2 } from '@/core/util/amounts';
import { host } from '@/core/util/host';
import { Animation, BoundComponent, type GameNode, registerComponent } from '@/engine';
import { SNSReport } from '@/login/reports/SNSReport';
import { AdiconTypes, ReportType, ShareSubTypes } from '@/login/reports/SnsType';
import { AdGameOverModel, type AdReward } from '@/rewards/AdGameOverModel';
import { AdManager } from '@/rewards/AdManager';
import { AdConfirmKey } from '@/rewards/AdsModel';
import { goodsFrame } from '@/shop/showGoods';
import { flyWon } from '@/shop/winnings';
import { textOf } from '@/text';
import { LuckyBagModel } from './LuckyBagModel';
import type { ResultRow } from './ResultRow';

const { WindowID_ShareGamePanel, WindowID_LevelUpPanel, WindowID_AssessPanel, WindowID_AdConfirmAlert } =
  windowID;
/** Windows that a match may bring, and that come before an offer. */
const gates = [WindowID_ShareGamePanel, WindowID_LevelUpPanel, WindowID_AssessPanel];

const model = () => AdGameOverModel.getInstance();
const ads = () => AdManager.getInstance();
const windows = () => UIManager.getInstance();
const count = ({ ItemCount }: AdReward) => `+${FormatCoins2(ItemCount)}`;

/** Coins for a video after an online match, offered in the player's own row of the result. */
export class VideoOffer extends BoundComponent {
  _GameOverAdNode!: GameNode;
  _BtnOverWatchedAd!: GameNode;
  _AdRewaredText!: GameNode;
  _AdGetRewardText!: GameNode;

  /** The picture that a share in place of the video sends. */
  shareImage?: GameNode;

  private hasWon = false;
  private canShowAd = false;
  /** The player's own row, and the same while the offer stands in it. */
  private own?: ResultRow;
  private row?: ResultRow;
  /** What may still come first, by window: true when it is settled. */
  private readonly settled = new Map<WindowId, boolean>();

  override onLoad(): void {
    const moving = this._BtnOverWatchedAd.getComponent(Animation);
    moving?.on('finished', () => moving.play('pulse'));
    MessageCenter.addListen(this, this.onAutoAdConfirm, MessageIDS.MsgID_AutoShowSettleAdConfirm);
    MessageCenter.addListen(this, this.onTold, 'MatchVideoTold');
    MessageCenter.addListen(this, this.getAdRewardedSucc, MessageIDS.MsgID_GameOverGetAdRewarded);
  }

  /** Another result begins: nothing is known of what follows on it. */
  begin(): void {
    this.settled.clear();
    this.canShowAd = false;
  }

  /** Shows the offer, if there is one. */
  initAdNode(hasWon: boolean, row?: ResultRow): void {
    this.hasWon = hasWon;
    this.own = row;
    this.canShowAd = row !== undefined && model().isShowAdEntry(hasWon);
    const reward = model().getRewardInfo();
    if (!this.canShowAd || !row || !reward) return;
    ads().loadAds(this.placement);
    setText(this._AdRewaredText, count(reward));
    this.row = row;
    row.setExtra(this._GameOverAdNode);
    this._BtnOverWatchedAd.getComponent(Animation)?.play('appear');
  }

  /** On a slow line the result stands before the hall has told of a video. */
  private onTold(): void {
    if (this.own && !this.row) this.initAdNode(this.hasWon, this.own);
  }

  /** Takes the offer away, and forgets what it was for. */
  reSetAdNode(): void {
    this.canShowAd = false;
    this.own = undefined;
    if (!this.row) return;
    this.row.setExtra(undefined);
    this.row = undefined;
    for (const node of [this._GameOverAdNode, this._AdGetRewardText]) this.node.addChild(node);
    model().clearMsgInfo();
  }

  private get placement(): string {
    return this.hasWon ? ads().getIdGameWin() : ads().getIdGameLose();
  }

  // By itself

  /** Asks by itself once a day, when nothing else wants the player; then come the other offers. */
  onAutoAdConfirm([window, isSettled]: readonly [window: WindowId, isSettled: boolean]): void {
    // The Instant Games host asks for no rating here.
    this.settled.set(window, isSettled || (host.isInstantGame() && window === WindowID_AssessPanel));
    const isFree = gates.every((id) => this.settled.get(id) && !windows().getCurWindow(id));
    if (!isFree || windows().getCurWindow(WindowID_AdConfirmAlert)) return;
    const { SETTLE_AUTO } = AdConfirmKey;
    const left = LocalManager.getAdConfirmAlertCount(SETTLE_AUTO) ?? 0;
    if (this.canShowAd && model().isConfirmAlert() && left > 0 && !ads().isNewUserGift()) {
      this.settled.clear();
      this.confirmShowAd(true);
      LocalManager.setAdConfirmAlertCount(SETTLE_AUTO, left - 1);
      return;
    }
    LuckyBagModel.showFuDai(this.hasWon);
    LuckyBagModel.showDiBao();
  }

  // The video

  _onBtnOverWatchedAdTouchEnd(): void {
    if (model().isConfirmAlert()) this.confirmShowAd();
    else this.onShowAd();
  }

  /** By itself the question waits for what else has opened by itself, such as a gift pack. */
  private confirmShowAd(isInTurn = false): void {
    const reward = model().getRewardInfo();
    if (!reward || windows().GetWindow(WindowID_AdConfirmAlert)) return;
    const num = reward.ItemCount;
    const { token } = model();
    const goods = DataModelManager.getModel('GoodsModel');
    const style = goods.CountGetStyle(reward.ItemID, num);
    const coins = style && goods.getGoodsStyle(GoodsCfgId.Gold, style.id);
    const question = {
      num,
      type: AdAlertType.Picture,
      text: textOf('AdsText.Ad_Confirm_Cions', { num }),
      picture: coins && goodsFrame(coins),
      onConfirm: () => this.onShowAd(token),
    };
    if (isInTurn)
      PopupsController.getInstance().addShowPopup({ windowId: WindowID_AdConfirmAlert, arg: question });
    else windows().ShowWindow(WindowID_AdConfirmAlert, question);
  }

  private onShowAd(token = model().token): void {
    const rewarded = () => model().cRepGetADRewardMsgPara(token);
    ads().showAds(this.placement, rewarded, {
      shareType: ShareSubTypes.SST_BattleSettle,
      shareImage: this.shareImage,
      shareFinishFun: rewarded,
    });
    const { AT_GameWinAdicon, AT_GameLoseAdicon } = AdiconTypes;
    SNSReport.notifyReport(ReportType.AdiconType, this.hasWon ? AT_GameWinAdicon : AT_GameLoseAdicon);
  }

  private getAdRewardedSucc(): void {
    const reward = model().getRewardInfo();
    const { row } = this;
    if (!reward || !row) return;
    this.reSetAdNode();
    this.row = row;
    setText(this._AdGetRewardText, count(reward));
    row.setExtra(this._AdGetRewardText);
    const { ItemID, ItemCount } = reward;
    const closed = () => {
      flyWon({ id: ItemID, count: ItemCount });
      OnOnlyRefreshCoins();
    };
    const shown: [number, number, false, () => void] = [ItemID, ItemCount, false, closed];
    windows().ShowWindow(windowID.WindowID_ReceiveAward, shown, null, undefined, false);
  }
}

registerComponent('VideoOffer', VideoOffer);
