import { clack } from '@/core/audio/clack';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { SceneManager } from '@/core/scene/SceneManager';
import { setChecked } from '@/core/ui/setChecked';
import { setText } from '@/core/ui/setText';
import { toast } from '@/core/ui/toast';
import { UIBaseWindow } from '@/core/ui/UIBaseWindow';
import { UIManager } from '@/core/ui/UIManager';
import { type GameNode, registerComponent } from '@/engine';
import { NetworkManager } from '@/hall/NetworkManager';
import { SNSReport } from '@/login/reports/SNSReport';
import { AdiconTypes, ReportType, ShareSubTypes } from '@/login/reports/SnsType';
import { ownCoins } from '@/player/ownCoins';
import { Goods } from '@/protocol/goods';
import { AdManager } from '@/rewards/AdManager';
import { textOf } from '@/text';
import { NewDiBaoModel } from './NewDiBaoModel';

const COINS = String(Goods.coins);

const windows = () => UIManager.getInstance();
const ads = () => AdManager.getInstance();

/** Gives coins to a player who has run out of them, and more for a video. */
export class NewDiBaoPanel extends UIBaseWindow {
  _CloseBtn!: GameNode;
  _BtnShowAd!: GameNode;
  _SelectBtn!: GameNode;
  _bg500!: GameNode;
  _UpLabel!: GameNode;
  _bg1500!: GameNode;
  _leftLabel!: GameNode;
  _rightLabel!: GameNode;
  _AdImg!: GameNode;
  _gouLabel!: GameNode;

  private isWithAd = false;
  /** The coins are taken once. */
  private isClaimed = false;

  override InitWindowOnLoad(): void {
    super.InitWindowOnLoad();
    MessageCenter.addListen(this, this.watchedFail, MessageIDS.MsgID_WatchedFail);
    this._SelectBtn.on('toggle', this.onChosen, this);
  }

  override ShowWindow(args?: unknown, callback?: (window: GameNode) => void): void {
    super.ShowWindow(args, callback);
    const info = NewDiBaoModel.getNewDiBaoDate();
    if (!info || ownCoins() >= info.trigger_count) {
      this.close();
      return;
    }
    this.isClaimed = false;
    const { reward_normal, reward_ads } = info;
    setText(this._UpLabel, String(reward_normal));
    setText(this._rightLabel, String(reward_normal));
    setText(this._leftLabel, String(reward_ads));
    setText(this._gouLabel, textOf('NewDiBao.togle', { num: reward_normal + reward_ads }));
    ads().loadAds(ads().getIdLucky());
    // Where no videos are shown there is nothing to choose.
    this._SelectBtn.active = ads().isSupport();
    this.choose(ads().isSupport());
  }

  private onChosen(isWithAd: boolean): void {
    clack();
    this.choose(isWithAd);
  }

  private choose(isWithAd: boolean): void {
    this.isWithAd = isWithAd;
    setChecked(this._SelectBtn, isWithAd);
    this._bg1500.active = isWithAd;
    this._bg500.active = !isWithAd;
    this._AdImg.active = isWithAd;
  }

  _onBtnShowAdTouchEnd(): void {
    if (!this.isWithAd) {
      this.claim(false);
      return;
    }
    ads().showAds(ads().getIdLucky(), () => this.watched(), {
      shareType: ShareSubTypes.SST_NewDiBao,
      shareImage: this.node.findDeep('ShareImg') ?? undefined,
      shareFinishFun: () => this.watched(),
    });
    SNSReport.notifyReport(ReportType.AdiconType, AdiconTypes.AT_DailyAdicon);
  }

  /** Who closes the window takes what he gets without a video. */
  _onCloseBtnTouchEnd(): void {
    this.claim(false);
    // Without a network he can play here, and is offered them again.
    if (!NetworkManager.isNetworkValid()) this.close();
  }

  override onBackKey(): boolean {
    this._onCloseBtnTouchEnd();
    return true;
  }

  private watchedFail(): void {
    if (this.node.active) toast(textOf('Tips.Ads_notFull_tips'));
  }

  /** Who has closed the window meanwhile gets his coins all the same. */
  private watched(): void {
    if (this.isValid && this.node.active) this.claim(true);
    else NewDiBaoModel.updateRewardNormalOrAds(true);
  }

  private claim(isWithAd: boolean): void {
    if (this.isClaimed || !this.node.active) return;
    // A video that was watched brings more, as soon as the servers are back.
    if (!isWithAd && ads().hasUnpaid) {
      this.close();
      return;
    }
    if (!NetworkManager.otherNetworkCheck()) return;
    this.isClaimed = true;
    NewDiBaoModel.updateRewardNormalOrAds(isWithAd, (count) => {
      const start = () => NewDiBaoModel.opendPowwerOrClass();
      const received = { num: COINS, count, callback: start };
      // He may have begun to play something else.
      SceneManager.whenInLobby(() =>
        windows().ShowWindow(windowID.WindowID_NewDiBaoRewardPanel, received, null, undefined, false),
      );
    });
    this.close();
  }
}
registerComponent('NewDiBaoPanel', NewDiBaoPanel);
