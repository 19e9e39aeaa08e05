import { GAME_STATE_TYPE } from '@/core/const/GameStateType';
import { type WindowArgs, windowID } from '@/core/const/windowID';
import { DataModelManager } from '@/core/model/DataModelManager';
import { SceneManager } from '@/core/scene/SceneManager';
import { OnOnlyRefreshCoins } from '@/core/session/refreshCoins';
import { setUsable } from '@/core/ui/setUsable';
import { tell } from '@/core/ui/tell';
import { toast } from '@/core/ui/toast';
import { UIBaseWindow } from '@/core/ui/UIBaseWindow';
import { UIManager } from '@/core/ui/UIManager';
import { clock, type GameNode, registerComponent } from '@/engine';
import { reportStage } from '@/hall/reportStage';
import { SNSReport } from '@/login/reports/SNSReport';
import { AdiconTypes, GoogleEvaluationTypes, ReportType, ShareSubTypes } from '@/login/reports/SnsType';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { askAfterPrize } from '@/player/askForRating';
import { SIGN_IN_OTHER_DAY } from '@/protocol/lobby/activityCenter';
import { MSGID_C2S_TARVO_GET_AD_REWARD, MSGID_C2S_TARVO_REQ_AD_INFO } from '@/protocol/lobby/ads';
import { flyWon, showWon, skinTitle, type Won, wear } from '@/shop/winnings';
import { textOf } from '@/text';
import { AdManager } from '../AdManager';
import { isAdOffered } from '../adOffers';
import { stateOfDay } from '../days';
import { SignInItem } from './SignInItem';

/** A second touch within so many ms is none. */
const ONE_TOUCH = 1000;
const { WindowID_SignInAwardIncreasePanel: DOUBLE_OFFER } = windowID;

const windows = () => UIManager.getInstance();
const ads = () => AdManager.getInstance();
const signIn = () => DataModelManager.getModel('SignInModel');
const hall = () => MirvoFacade.getHallManager();

/** The calendar of the daily sign-in. Whoever closes it collects, too. */
export class SignInPanel extends UIBaseWindow {
  _BtnCollect!: GameNode;
  _AdBtnNode!: GameNode;
  _BtnShowAd!: GameNode;
  _BtnNoThanks!: GameNode;
  _CloseBtn!: GameNode;

  /** What today has brought, once it is signed. */
  private won?: Won;
  /** The reward can be doubled by a video. */
  private hasSignAd = false;
  /** An answer, a reward or its flight is awaited. */
  private isBusy = false;
  private touchedAt = Number.NEGATIVE_INFINITY;

  override InitWindowOnLoad(): void {
    super.InitWindowOnLoad();
    DataModelManager.getModel('NewUserActivityModel').canShow = false;
    for (const cell of this.cells) cell.collect = () => this.collect();
    ads().loadAds(ads().getIdDaily());
    reportStage(GAME_STATE_TYPE.GST_POPUP_SIGN_IN);
  }

  override ShowWindow(args?: unknown, callback?: (window: GameNode) => void): void {
    super.ShowWindow(args, callback);
    if (SceneManager.isInMatch()) {
      this.close();
      return;
    }
    this.won = undefined;
    this.touchedAt = Number.NEGATIVE_INFINITY;
    this.drawDays();
    this.chooseButtons();
    this.unlock(true);
  }

  /** A new day has begun: shows what can be signed now. False when the calendar has brought its reward already. */
  renew(): boolean {
    if (this.won) return false;
    this.drawDays();
    return true;
  }

  private get cells(): SignInItem[] {
    return this.node.getComponentsInChildren(SignInItem);
  }

  private drawDays(): void {
    const { SignInfo, ConsecLoginDays, SignInDetail } = signIn().signInCfgData;
    for (const [index, cell] of this.cells.entries()) {
      const day = SignInfo[index];
      cell.show(day, stateOfDay(day?.DayIndex ?? 0, ConsecLoginDays, SignInDetail));
    }
  }

  private chooseButtons(): void {
    this.hasSignAd = isAdOffered('Sign');
    this._AdBtnNode.active = this.hasSignAd;
    this._BtnCollect.active = !this.hasSignAd;
  }

  private unlock(isFree: boolean): void {
    this.isBusy = !isFree;
    for (const node of [this._BtnCollect, this._BtnShowAd, this._BtnNoThanks, this._CloseBtn])
      setUsable(node, isFree);
  }

  _onBtnCollectTouchEnd(): void {
    this.collect();
  }
  _onBtnNoThanksTouchEnd(): void {
    this.collect();
  }
  _onCloseBtnTouchEnd(): void {
    this.collect();
  }

  override onBackKey(): boolean {
    this.collect();
    return true;
  }

  _onBtnShowAdTouchEnd(): void {
    if (this.isSecondTouch()) return;
    SNSReport.notifyReport(ReportType.AdiconType, AdiconTypes.AT_DailyAdicon);
    if (this.won) this.watch();
    else this.sign(() => this.askForDouble());
  }

  private collect(): void {
    if (this.isSecondTouch()) return;
    if (this.won) this.showReward(this.won);
    else this.sign((won) => this.showReward(won));
  }

  private isSecondTouch(): boolean {
    const now = clock.now();
    const isSecond = now - this.touchedAt < ONE_TOUCH;
    if (!isSecond) this.touchedAt = now;
    return isSecond || this.isBusy;
  }

  private sign(then: (won: Won) => void): void {
    this.unlock(false);
    hall().reqSignInPara((_result, answer) => {
      if (!this.isValid) return;
      if (!answer) {
        signIn().isUnheard = true;
        this.close(); // the player hears what has become of it
        return;
      }
      if (answer.ResultID.tvalue === SIGN_IN_OTHER_DAY) {
        this.unlock(true);
        signIn().reqSignIn();
        return;
      }
      if (answer.ResultID.tvalue !== 0) {
        this.fail();
        return;
      }
      const { ItemID, ItemNum } = answer.SignInfo;
      signIn().token = answer.Token.tvalue;
      this.won = { id: ItemID.tvalue[0] ?? 0, count: ItemNum.tvalue[0] ?? 0 };
      then(this.won);
    }, signIn().signInCfgData.ShownDay);
  }

  private fail(): void {
    windows().alertTips({ text: textOf('DailyBonus.Lobby_Bonus_collect_failed') });
    this.close();
  }

  private showReward(won: Won): void {
    if (this.hasSignAd) this.offerDouble(won);
    else this.handOut(won);
  }

  /** Shows the reward, and lets it fly to where the player finds it. */
  private handOut(won: Won): void {
    this.unlock(false);
    wear(won);
    if (!showWon(won, () => this.fly(won))) this.close();
  }

  private fly(won: Won): void {
    flyWon(won, () => this.close());
    const { ConsecLoginDays, SignInfoNum } = signIn().signInCfgData;
    if (ConsecLoginDays === SignInfoNum) askAfterPrize(GoogleEvaluationTypes.GET_Main7loginRateus);
  }

  private offerDouble(won: Won): void {
    if (!DataModelManager.getModel('GoodsModel').CountGetStyle(won.id, won.count)) {
      this.close();
      return;
    }
    this.unlock(false);
    wear(won);
    const choose = (isWatching: boolean) => {
      if (!isWatching) {
        this.fly(won);
        return;
      }
      SNSReport.notifyReport(ReportType.AdiconType, AdiconTypes.AT_DailyAwardAdicon);
      this.watch();
    };
    const day = signIn().signInCfgData.ConsecLoginDays;
    const offer: WindowArgs['WindowID_SignInAwardIncreasePanel'] = [
      won.id,
      won.count,
      day,
      skinTitle(won),
      choose,
    ];
    windows().ShowWindow(DOUBLE_OFFER, offer, null, undefined, false);
  }

  /** The player wants a video before he has seen his reward: the hall says whether it can be doubled. */
  private askForDouble(): void {
    const noVideo = () => this.failDouble('Tips.Ads_none_tips1');
    hall().reqSignADMsgPara(MSGID_C2S_TARVO_REQ_AD_INFO, signIn().token, (_result, answer) => {
      if (!this.isValid) return;
      this.unlock(true);
      if (answer?.ResultID.tvalue === 0) this.chooseButtons();
      else this.hasSignAd = false;
      if (this.hasSignAd) this.watch();
      else noVideo();
    });
  }

  private watch(): void {
    const { won } = this;
    if (!won) return;
    const { token } = signIn();
    const watched = () => this.double(won, token);
    const showOffer = (isShown: boolean) => () => {
      const offer = windows().GetWindow(DOUBLE_OFFER);
      if (offer) offer.node.active = isShown;
    };
    ads().showAds(ads().getIdDaily(), watched, {
      shareType: ShareSubTypes.SST_Signin,
      shareImage: this.node.findDeep('ShareImage1') ?? undefined,
      shareFinishFun: watched,
      actionFun: showOffer(false),
      cancelShareFun: showOffer(true),
    });
  }

  /** The video was watched. Who has closed the calendar meanwhile gets his reward all the same. */
  private double(won: Won, token: string): void {
    const isSeen = () => this.isValid && this.node.active && this.won === won;
    windows().HideWindow(DOUBLE_OFFER);
    if (isSeen()) this.unlock(false);
    const refused = () => {
      const reason = 'DailyBonus.Lobby_Bonus_collect_failed';
      if (isSeen()) this.failDouble(reason);
      else toast(textOf(reason));
    };
    hall().reqSignADMsgPara(MSGID_C2S_TARVO_GET_AD_REWARD, token, (_result, answer) => {
      const isDoubled = answer?.ResultID.tvalue === 0;
      if (answer && !isDoubled) refused();
      // Without an answer he hears later what has become of the other half.
      else if (isSeen()) this.handOut(isDoubled ? { ...won, count: 2 * won.count } : won);
      else OnOnlyRefreshCoins();
    });
  }

  /** The player still gets what he has signed for. */
  private failDouble(reason: string): void {
    this.unlock(true);
    tell(textOf(reason), () => this.won && this.handOut(this.won));
  }

  override HideWindow(callback?: () => void): void {
    super.HideWindow(callback);
    ads().loadAds(ads().getIdLucky());
    signIn().goOn();
  }
}
registerComponent('SignInPanel', SignInPanel);
