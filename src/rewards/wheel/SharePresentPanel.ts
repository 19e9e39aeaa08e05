/*
 * Runs the window of a prize wheel: it draws one field for each prize, sells a turn for a video or
 * a share, and turns the wheel to what the hall answers. The hall picks the prize before the wheel
 * moves, so the turning only shows a result that is already settled. A finished video leads
 * through the request to the turn, then to the handing out and to loading the next video. While
 * the wheel is locked, new prize data is ignored, the window refuses to close and messages are
 * held back. An answer that comes when the window was not in view skips the wheel and is credited
 * directly.
 */
import { UISoundManager } from '@/core/audio/UISoundManager';
import { AudioEffectName } from '@/core/const/AudioEffectName';
import { GoodsCfgId } from '@/core/const/PublicEnum';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { SceneManager } from '@/core/scene/SceneManager';
import { OnOnlyRefreshCoins } from '@/core/session/refreshCoins';
import { LocalManager } from '@/core/storage/LocalManager';
import { setText } from '@/core/ui/setText';
import { setUsable } from '@/core/ui/setUsable';
import { toast } from '@/core/ui/toast';
import { UIBaseWindow } from '@/core/ui/UIBaseWindow';
import { UIManager } from '@/core/ui/UIManager';
import { FormatCoins2 } from '@/core/util/amounts';
import { getCoolingTimeStr } from '@/core/util/durations';
import {
  call,
  clock,
  easeInOut,
  type GameNode,
  instantiate,
  type Prefab,
  registerComponent,
  rotateBy,
  sequence,
} from '@/engine';
import { SNSReport } from '@/login/reports/SNSReport';
import { AdiconTypes, GoogleEvaluationTypes, ReportType, ShareSubTypes } from '@/login/reports/SnsType';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { askAfterPrize } from '@/player/askForRating';
import { flyWon, isSkin, showWon, skinTitle, wear } from '@/shop/winnings';
import { textOf } from '@/text';
import { AdManager } from '../AdManager';
import { type Prize, SharePresentModel } from '../SharePresentModel';
import { SharePresentGoods } from './SharePresentGoods';

const FULL_TURNS = 5;
const SPIN_SECONDS = 2.7;
/** Seconds between two turns. */
const AdCoolDownTime = 30;

const windows = () => UIManager.getInstance();
const ads = () => AdManager.getInstance();
const goods = () => DataModelManager.getModel('GoodsModel');
const tip = (key: string) => toast(textOf(key));
const isCoins = ({ id }: Prize) => goods().isGoodsType(id, GoodsCfgId.Gold);

/** The lucky wheel. A turn costs a video. */
export class SharePresentPanel extends UIBaseWindow {
  _Wheel!: GameNode;
  _Sectors!: GameNode;
  _Light!: GameNode;
  _PointerOn!: GameNode;
  _PointerOff!: GameNode;
  _Hint!: GameNode;
  _Cooling!: GameNode;
  _CoolTime!: GameNode;
  _BtnWatch!: GameNode;
  _CloseBtn!: GameNode;

  /** What stands on one field. */
  sector!: Prefab;

  /** Nobody may close the window between the video and the prize. */
  private isSpinning = false;
  /** No counter tells what was won before the wheel does. */
  private reveal = () => {};
  /**
   * Length of the current wait in seconds, counted from the time that LocalManager keeps for this
   * ad place.
   */
  private coolingTime = 0;
  private isCooling = false;
  /**
   * The clock second that was drawn last, so that update() redraws once a second and not in each
   * frame.
   */
  private shownSecond = -1;
  /** The fields on the wheel. */
  private drawn = '';

  override InitWindowOnLoad(): void {
    super.InitWindowOnLoad();
    MessageCenter.addListen(this, this.onData, MessageIDS.MsgID_UpdateLotteryData);
  }

  override ShowWindow(args?: unknown, callback?: (window: GameNode) => void): void {
    super.ShowWindow(args, callback);
    if (!SharePresentModel.isShowLottery()) {
      this.close();
      return;
    }
    // Stopping the actions also drops a pending call of stop(), so lock(false) has to follow to
    // free the button and the held messages.
    this._Wheel.stopAllActions();
    this._Light.active = false;
    this.lock(false);
    this.drawSectors();
    ads().loadAds(ads().getIdLucky());
    this.coolingTime = AdCoolDownTime;
    this.showTime();
    this.showHint();
  }

  override onDisable(): void {
    // Lets held messages go when the window is disabled in mid-turn. This function may already
    // have been called by lock(), so calling it again must do no harm.
    this.reveal();
  }

  /** Turns that are left today. */
  private get leftCount(): number {
    const counts = DataModelManager.getModel('AdsModel');
    const place = ads().getIdLucky();
    return counts.getWatchTotal(place) - counts.getWatchCount(place);
  }

  private onData(): void {
    // Drawing anew would set the wheel back to 0 under a running turn. A hidden window catches up
    // in ShowWindow().
    if (this.isSpinning || !this.node.active) return;
    this.drawSectors();
    this.showTime();
    this.showHint();
  }

  private drawSectors(): void {
    const { itemInfo } = SharePresentModel.getLotteryData();
    const fields = JSON.stringify(itemInfo);
    if (fields === this.drawn) return;
    // Remembered before the check for an empty list: a list that arrives later differs from it,
    // gets drawn and ends the loading sign.
    this.drawn = fields;
    this._Wheel.rotation = 0;
    if (itemInfo.length === 0) {
      windows().showLoading({ showDelay: 0 });
      return;
    }
    // Goes through a copy, because destroying a node may change the list of children during the
    // loop.
    for (const old of [...this._Sectors.children]) old.destroy();
    for (const [index, prize] of itemInfo.entries()) {
      const node = instantiate(this.sector);
      this._Sectors.addChild(node);
      const style = goods().CountGetStyle(prize.id, prize.num);
      // Spreads the fields evenly: with 8 prizes, the one at index 3 stands at 3 * 360 / 8 = 135
      // degrees.
      node.getComponent(SharePresentGoods)?.init((index * 360) / itemInfo.length, prizeText(prize), style);
    }
    windows().hideLoading();
  }

  private lock(isLocked: boolean): void {
    this.isSpinning = isLocked;
    setUsable(this._BtnWatch, !isLocked);
    if (!isLocked) this.reveal();
  }

  _onBtnWatchTouchEnd(): void {
    SNSReport.notifyReport(ReportType.AdiconType, AdiconTypes.AT_MainWatch);
    if (this.isCooling) tip('Tips.Ads_coolCd_tips');
    else if (this.leftCount <= 0) tip('Tips.Ads_times_tips');
    else {
      // A watched video and a finished share both end in spin().
      ads().showAds(ads().getIdLucky(), () => this.spin(), {
        shareType: ShareSubTypes.SST_SharePresent,
        shareImage: this.node.findDeep('ShareImage1') ?? undefined,
        shareFinishFun: () => this.spin(),
      });
    }
  }

  /** The video was watched: the turn is the player's, also when he has closed the window meanwhile. */
  private spin(): void {
    // Must be read before lock(true) sets isSpinning. A second video that ends during a turn
    // counts as unseen, so its prize is credited without disturbing the running wheel.
    const isSeen = this.isValid && this.node.active && !this.isSpinning;
    if (isSeen) this.lock(true);
    MirvoFacade.getHallManager().reqLotteryMsgPara((_result, answer) => {
      const prize = SharePresentModel.CRspLotteryMsgPara(answer);
      // The window can be destroyed while the answer is under way, so isValid is checked again
      // here.
      if (!isSeen || !this.isValid) takeUnseen(prize);
      else if (prize) this.turnTo(prize);
      else this.fail();
    });
  }

  private fail(): void {
    this.lock(false);
    this.showHint();
    MessageCenter.sendMessage(MessageIDS.MsgID_UpdateLotteryRedDot);
  }

  private turnTo(prize: Prize): void {
    this._Light.active = false;
    this.reveal = MessageCenter.hold();
    const text = prizeText(prize);
    const fields = this._Sectors.getComponentsInChildren(SharePresentGoods);
    // The prize is found by its text, not by an index. Of fields with equal text the first is
    // taken; without a match the wheel goes to angle 0, the first field.
    const angle = fields.find((field) => field.text === text)?.angle ?? 0;
    const now = this._Wheel.rotation % 360;
    // The rest of the way that brings the field to the top. With the field at 90 and the wheel at
    // 45 it is (720 - 90 - 45) % 360 = 225, and 45 + 225 + 90 is a full circle. Starting from 720
    // keeps the result from going negative, as both angles are below 360.
    const way = (720 - angle - now) % 360;
    this._Wheel.stopAllActions();
    this._Wheel.runAction(
      sequence(
        rotateBy(SPIN_SECONDS, FULL_TURNS * 360 + way, easeInOut),
        call(() => this.stop(prize)),
      ),
    );
    UISoundManager.getInstance().playEffect(AudioEffectName.Effect_zhuan_pan);
  }

  private stop(prize: Prize): void {
    UISoundManager.getInstance().playEffect(AudioEffectName.Effect_zhong_jang);
    this._Light.active = true;
    this.lock(false);
    // After the last turn there is no next one to wait for. This has to be set before showTime(),
    // which counts down from it.
    this.coolingTime = this.leftCount > 0 ? AdCoolDownTime : 0;
    SharePresentModel.beginPause();
    this.showTime();
    this.showHint();
    this.handOut(prize);
  }

  private handOut(prize: Prize): void {
    const won = { id: prize.id, count: prize.num };
    // Done before anything is shown, so it does not depend on the player closing the prize
    // display.
    wear(won);
    const isKnown = isCoins(prize) || isSkin(prize.id);
    const seen = () => {
      const isInMatch = SceneManager.isInMatch();
      if (isCoins(prize) && !isInMatch) {
        flyWon(won);
        // The best field is the last one.
        const best = SharePresentModel.getLotteryData().itemInfo.at(-1);
        // Only the amount is compared. With an empty list there is no best prize and nobody is
        // asked.
        if (prize.num === best?.num) askAfterPrize(GoogleEvaluationTypes.GET_MainWheelRateus);
      }
      this.refresh();
    };
    if (!isKnown || !showWon(won, seen)) tip('DailyBonus.Lobby_Bonus_collect_failed');
  }

  private refresh(): void {
    // Closes after the last turn; otherwise the video for the next one is loaded, also when the
    // window is already gone.
    if (this.isValid && this.leftCount <= 0) this.close();
    else ads().loadAds(ads().getIdLucky());
    MessageCenter.sendMessage(MessageIDS.MsgID_UpdateLotteryRedDot);
    SharePresentModel.refresh();
  }

  override update(): void {
    if (!this.isCooling) return;
    const second = Math.floor(clock.now() / 1000);
    if (second !== this.shownSecond) this.showTime();
  }

  private showTime(): void {
    this.shownSecond = Math.floor(clock.now() / 1000);
    const place = ads().getIdLucky();
    let gone = Math.floor((clock.now() - LocalManager.getAppAdCoolCdTime(place)) / 1000);
    // A stored time in the future would make the wait longer than coolingTime. Storing the present
    // time limits it to one full wait.
    if (gone < 0) {
      // The device's clock was set back.
      LocalManager.setAppAdCoolCdTime(place, clock.now());
      gone = 0;
    }
    // With a wait of 30 seconds and 12 gone, 18 are left to show.
    const text = getCoolingTimeStr(this.coolingTime - gone);
    this.isCooling = text !== '';
    setText(this._CoolTime, text);
    this._Cooling.active = this.isCooling;
    this._PointerOff.active = this.isCooling;
    this._PointerOn.active = !this.isCooling;
  }

  private showHint(): void {
    const key =
      this.leftCount > 0 ? 'AdsText.Lab_Lucky_Declare' : 'SharePresentLottery.Lobby_Lottery_Upper_Limit';
    setText(this._Hint, textOf(key));
  }

  _onCloseBtnTouchEnd(): void {
    // onBackKey() returns true while the wheel turns and has then shown the tip, so the button and
    // the back key obey the same rule.
    if (!this.onBackKey()) this.close();
  }

  override onBackKey(): boolean {
    if (this.isSpinning) tip('SharePresentLottery.Lobby_Lottery_Close');
    return this.isSpinning;
  }
}

/** Hands out what was won while nobody looked at the wheel. */
function takeUnseen(prize?: Prize): void {
  if (prize) {
    // The pause begins here as it does in stop(), since this turn never gets there.
    SharePresentModel.beginPause();
    wear({ id: prize.id, count: prize.num });
    OnOnlyRefreshCoins();
  }
  MessageCenter.sendMessage(MessageIDS.MsgID_UpdateLotteryRedDot);
}

/** What stands on a field: an amount of coins, or a skin with its days. */
function prizeText(prize: Prize): string {
  // Used both to draw a field and to find it again in turnTo(), so the same prize must give the
  // same text both times.
  if (isCoins(prize)) return FormatCoins2(prize.num);
  if (isSkin(prize.id)) return skinTitle({ id: prize.id, count: prize.num }) || String(prize.num);
  return '';
}

registerComponent('SharePresentPanel', SharePresentPanel);
