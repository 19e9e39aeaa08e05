import { ConstDefine } from '@/core/const/ConstDefine';
import { AdAlertType, GameTypes } from '@/core/const/PublicEnum';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { LocalManager } from '@/core/storage/LocalManager';
import { moderator } from '@/core/ui/moderator';
import { setText } from '@/core/ui/setText';
import { toast } from '@/core/ui/toast';
import { UIManager } from '@/core/ui/UIManager';
import { BoundComponent, clock, type GameNode, registerComponent } from '@/engine';
import { SNSReport } from '@/login/reports/SNSReport';
import { AdiconTypes, ReportType, ShareSubTypes } from '@/login/reports/SnsType';
import { AdManager } from '@/rewards/AdManager';
import { AdConfirmKey } from '@/rewards/AdsModel';
import { type AdOffer, adOffer, asksFirst } from '@/rewards/adOffers';
import { textOf } from '@/text';
import { dailyWatches } from './dailyWatches';

/** The offer in the common table. */
interface Offer extends AdOffer {
  /** Minutes to wait after so many watches. */
  cdTime: number[];
  /** Watches a day; -1 without end. */
  watchCount: number[];
  /** Items of each kind, by watch. */
  awardNum: number[];
}

const { PropsType, MyLocalSeatID } = ConstDefine;
const kinds = [PropsType.ControlCastData, PropsType.DoubleCastData, PropsType.AvoidKickData] as const;

/** In power games against the computer: one more of each item for watching a video. */
export class ComputerPropAdCtrl extends BoundComponent {
  _BtnWatchedAd!: GameNode;
  _WatchCDTime!: GameNode;
  ShareImg!: GameNode;

  private offer!: Offer;
  private placement = '';
  /** Watches left today. */
  private watchCount = 0;
  private isBeginCdTime = false;
  /** The offer of this match that came by itself. */
  private isAutoConfirm = false;
  private asksFirst = false;
  private shownSecond = -1;

  private readonly ads = AdManager.getInstance();
  private readonly game = DataModelManager.getModel('GameInfoModel');

  override onLoad(): void {
    const offer = adOffer<Offer>('Computer');
    if (offer) this.asksFirst = asksFirst(offer, AdConfirmKey.COMPUTER_AUTO);
    this.node.active = offer !== undefined && this.game.gameType === GameTypes.GT_PropsComputer;
    if (!offer || !this.node.active) return;
    this.offer = offer;
    this.placement = this.ads.getIdComputer();
    this.ads.loadAds(this.placement);
    this.watchCount = dailyWatches.left(this.placement, offer.watchCount[0] ?? 0);
    this.isBeginCdTime = this.secondsLeft() > 0;
    this.showTime();
    MessageCenter.addListen(this, this.offerByItself, MessageIDS.MsgID_AutoShowPropsAdConfirm);
  }

  // Watching

  _onBtnWatchedAdTouchEnd(): void {
    SNSReport.notifyReport(ReportType.AdiconType, AdiconTypes.AT_ComputerAdicon);
    if (this.isBeginCdTime || this.watchCount === 0) {
      const key = this.isBeginCdTime ? 'Ads_coolCd_tips' : 'Ads_times_tips';
      toast(textOf(`Tips.${key}`));
    } else if (this.asksFirst) this.ask();
    else this.watch();
  }

  private ask(): void {
    const text = textOf('AdsText.Ad_Confirm_Item');
    const onConfirm = () => this.watch();
    UIManager.getInstance().ShowWindow(windowID.WindowID_AdConfirmAlert, {
      num: this.itemsNow,
      type: AdAlertType.Item,
      text,
      onConfirm,
    });
  }

  private watch(): void {
    this.ads.showAds(this.placement, () => this.reward(), {
      shareType: ShareSubTypes.SST_BattleProp,
      shareImage: this.ShareImg,
      shareFinishFun: () => this.reward(),
    });
  }

  /** The computer players' turns are a good moment, once in a match, when the player has nothing else before him. */
  private offerByItself(): void {
    const left = LocalManager.getAdConfirmAlertCount(AdConfirmKey.COMPUTER_AUTO) ?? 0;
    if (left <= 0 || this.isAutoConfirm || this.isBeginCdTime || this.watchCount === 0) return;
    if (this.ads.isNewUserGift()) return;
    moderator.ask('remark', () => {
      this.isAutoConfirm = true;
      this.ask();
      LocalManager.setAdConfirmAlertCount(AdConfirmKey.COMPUTER_AUTO, left - 1);
    });
  }

  /** Items of each kind for the next video. */
  private get itemsNow(): number {
    return this.offer.awardNum[this.watched] ?? this.offer.awardNum[0] ?? 0;
  }

  private reward(): void {
    if (!this.isValid || !this.node.activeInTree) return;
    const items = this.itemsNow;
    if (this.watchCount > 0) this.watchCount--;
    dailyWatches.note(this.placement, this.watchCount);
    this.isBeginCdTime = true;
    const self = DataModelManager.getModel('PlayerInfoModel').getPlayer(MyLocalSeatID);
    if (!self) return;
    for (const kind of kinds) {
      const count = (self.getItemIdPropsCount(kind) ?? 0) + items;
      self.setItemIdPropsCount(kind, count);
      MessageCenter.sendMessage(MessageIDS.MsgID_InitLocalPlayerProps, [kind, count, MyLocalSeatID]);
    }
    const { ControlCastData } = PropsType;
    const chosen = self.getItemIdPropsCount(ControlCastData) ?? 0;
    MessageCenter.sendMessage(MessageIDS.MsgID_InitSelfProps, [ControlCastData, chosen, MyLocalSeatID]);
  }

  // Waiting

  /** Watches of today; 0 where there is no limit. */
  private get watched(): number {
    return this.watchCount < 0 ? 0 : (this.offer.watchCount[0] ?? 0) - this.watchCount;
  }

  private secondsLeft(): number {
    const { cdTime } = this.offer;
    const wait = 60 * ((this.watchCount > 0 ? cdTime[this.watched] : cdTime[0]) ?? 0);
    return dailyWatches.wait(this.placement, wait);
  }

  override update(): void {
    const second = new Date(clock.now()).getSeconds();
    if (!this.isBeginCdTime || second === this.shownSecond) return;
    this.shownSecond = second;
    this.showTime();
  }

  private showTime(): void {
    const left = this.secondsLeft();
    this.isBeginCdTime = left > 0;
    const two = (number: number) => String(number).padStart(2, '0');
    const time = `${two(Math.floor(left / 60))}:${two(left % 60)}`;
    setText(this._WatchCDTime, left > 0 ? time : textOf('APPAdsText.ItemsAddOne'));
  }
}

registerComponent('ComputerPropAdCtrl', ComputerPropAdCtrl);
