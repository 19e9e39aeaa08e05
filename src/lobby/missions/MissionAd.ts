import { AdAlertType } from '@/core/const/PublicEnum';
import { windowID } from '@/core/const/windowID';
import { LocalManager } from '@/core/storage/LocalManager';
import { setText } from '@/core/ui/setText';
import { setUsable } from '@/core/ui/setUsable';
import { toast } from '@/core/ui/toast';
import { UIManager } from '@/core/ui/UIManager';
import { getCoolingTimeStr } from '@/core/util/durations';
import { BoundComponent, clock, type GameNode, registerComponent } from '@/engine';
import { SNSReport } from '@/login/reports/SNSReport';
import { AdiconTypes, ReportType, ShareSubTypes } from '@/login/reports/SnsType';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { AdManager } from '@/rewards/AdManager';
import { type AdOffer, adOffer, asksFirst } from '@/rewards/adOffers';
import type { Mission } from '@/rewards/TaskModel';
import { textOf } from '@/text';

/** The offer in the common table. */
interface Offer extends AdOffer {
  /** Seconds between two videos. */
  cdTime: number;
}

const ads = () => AdManager.getInstance();
/** Under which it is kept when a video for a mission was watched last. */
const keyOf = (mission: number) => `taskAdCdId${mission}`;

/** Brings a daily mission forward for watching a video. */
export class MissionAd extends BoundComponent {
  _AdLab!: GameNode;

  private mission!: Mission;
  private offer?: Offer;
  private shownSecond = -1;

  /** Shows the offer for a mission, where there is one. */
  offerFor(mission: Mission): void {
    this.mission = mission;
    this.offer = adOffer('Mission');
    this.node.active = mission.AdRewardNum > 0 && this.offer !== undefined;
    if (this.node.active) this.showTime();
  }

  /** Seconds until the next video; a start in the future counts from now. */
  private secondsLeft(): number {
    const wait = this.offer?.cdTime ?? 0;
    const key = keyOf(this.mission.MissionID);
    const gone = Math.floor((clock.now() - LocalManager.getAppAdCoolCdTime(key)) / 1000);
    if (gone < 0) LocalManager.setAppAdCoolCdTime(key, clock.now());
    return gone < 0 ? wait : wait - gone;
  }

  override update(): void {
    const second = Math.floor(clock.now() / 1000);
    if (second === this.shownSecond) return;
    this.shownSecond = second;
    this.showTime();
  }

  private showTime(): void {
    const time = getCoolingTimeStr(this.secondsLeft());
    setUsable(this.node, time === '');
    setText(this._AdLab, time || `+${this.mission.AdRewardNum}`);
  }

  _onAdTouchEnd(): void {
    if (!this.offer || !asksFirst(this.offer)) this.watch();
    else {
      UIManager.getInstance().ShowWindow(windowID.WindowID_AdConfirmAlert, {
        num: this.mission.AdRewardNum,
        type: AdAlertType.Task,
        text: textOf('AdsText.Ad_Confirm_Task'),
        onConfirm: () => this.watch(),
      });
    }
  }

  private watch(): void {
    const { mission } = this;
    const watched = () => this.watched(mission);
    ads().showAds(ads().getIdMission(), watched, {
      shareType: ShareSubTypes.SST_Task,
      shareFinishFun: watched,
    });
    SNSReport.notifyReport(ReportType.AdiconType, AdiconTypes.AT_MisssionAdicon);
  }

  /** The row may show another mission by now, or be gone with its window. */
  private watched({ MissionID, MissionType }: Mission): void {
    if (this.isValid && this.mission.MissionID === MissionID) this.node.active = false;
    const hall = MirvoFacade.getHallManager();
    hall.reqReportByADMsgPara([
      MissionID,
      MissionType,
      (_result, answer) => {
        // Also when nothing has come of it: the next one too soon would be in vain, too.
        LocalManager.setAppAdCoolCdTime(keyOf(MissionID), clock.now());
        if (answer && answer.ResultID.tvalue !== 0) toast(textOf('TaskPanel.Task_get_award_failed'));
        hall.reqFetchMissionMsgPara(true, false);
      },
    ]);
  }
}
registerComponent('MissionAd', MissionAd);
