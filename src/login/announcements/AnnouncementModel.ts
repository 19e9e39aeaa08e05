import { CustomConfigLoader } from '@/core/config/CustomConfigLoader';
import { ConstDefine } from '@/core/const/ConstDefine';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelBase } from '@/core/model/DataModelBase';
import { DataModelManager } from '@/core/model/DataModelManager';
import { SceneManager } from '@/core/scene/SceneManager';
import { PopupsController } from '@/core/ui/PopupsController';
import { toast } from '@/core/ui/toast';
import { UIManager } from '@/core/ui/UIManager';
import { UITool } from '@/core/util/UITool';
import type { CanLoginReply } from '@/hall/webServices';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { textOf } from '@/text';
import {
  AnnouncementData,
  type AnnouncementRow,
  AnnouncementType,
  loginBeforeAnnouncement,
  PopUpType,
} from './AnnouncementData';
import { forgetPops, popsToday } from './popCounts';

declare module '@/core/event/MessageIDS' {
  interface EventPayloads {
    /** Some of the announcements on display may be gone, and new ones there. */
    AnnouncementsLeft: undefined;
  }
}

declare module '@/core/const/windowID' {
  interface WindowArgs {
    WindowID_AnnouncementPanel: { announcementList: AnnouncementData[] };
  }
}

const {
  ENUM_ANNOUNCEMENT_TYPE_COMMON,
  ENUM_ANNOUNCEMENT_TYPE_GUIDE_AVATAR,
  ENUM_ANNOUNCEMENT_TYPE_SERVER_LAUNCH,
} = AnnouncementType;
const { WindowID_AnnouncementPanel } = windowID;

const log = (text: string) => MirvoFacade.getLogger().info(text);

/** What the operators tell everybody: in place of the login while the game is closed, else after it. */
export class AnnouncementModel extends DataModelBase {
  private loginBeforeAnnouncement?: AnnouncementData;
  /** Those that this login shows; a window that is open has the same list. */
  private readonly loginAfterAnnouncements: AnnouncementData[] = [];
  /** Those that the hall has for this player. */
  private loginAfterAnnounceIds: number[] = [];
  private readonly announcementCfgMap = new Map<number, AnnouncementRow>();
  /** This login has asked for them. The hall tells news on one day: later ones are asked for when they can be shown. */
  private isAsked = false;
  /** The window opens as soon as all are ready. */
  private isDue = false;
  /** The hall has told which portrait the player has. */
  private isPortraitKnown = false;

  constructor() {
    super();
    MessageCenter.addListen(this, this.notePortrait, MessageIDS.MsgID_UpdatePersonalData);
    MessageCenter.addListen(this, this.loadAnnouncementConfig, MessageIDS.MsgID_TablesArrived);
    const isOnDisplay = () => PopupsController.getInstance().isExistWindow(WindowID_AnnouncementPanel);
    MessageCenter.addListen(this, () => isOnDisplay() && this.askAnew(), MessageIDS.MsgID_AskAnew);
  }

  private resetAnnouncement(): void {
    this.loginBeforeAnnouncement = undefined;
    this.loginAfterAnnouncements.length = 0;
    this.loginAfterAnnounceIds = [];
    this.announcementCfgMap.clear();
    this.isAsked = false;
    this.isDue = false;
    this.isPortraitKnown = false;
  }

  // Before the login

  /** A login has begun, and its service may have something to say; or the game is closed, or open again, for who is in. */
  setLoginBeforeAnnouncement(reply: CanLoginReply, isIn = false): void {
    if (!isIn) this.resetAnnouncement();
    this.loginBeforeAnnouncement = loginBeforeAnnouncement(reply);
    if (this.loginBeforeAnnouncement) fetchBanner(this.loginBeforeAnnouncement);
  }

  /** Shows that the game is closed for now; whether it is. Nothing leads on from there. */
  checkLoginBeforeAnnouncement(): boolean {
    const notice = this.loginBeforeAnnouncement;
    if (!notice) return false;
    const args = { announcementList: [notice] };
    UIManager.getInstance().ShowWindow(WindowID_AnnouncementPanel, args, null, undefined, false);
    return true;
  }

  // After the login

  /** Only the servers have this table. */
  private loadAnnouncementConfig(): void {
    const { id } = ConstDefine.ConfigsType.AnnouncementCfg;
    const table = CustomConfigLoader.getConfigByKey<{ announcement_info?: Record<string, AnnouncementRow> }>(
      id,
    );
    for (const row of Object.values(table?.announcement_info ?? {})) {
      this.announcementCfgMap.set(row.announcement_id ?? 0, row);
    }
    if (this.announcementCfgMap.size > 0 && !this.isAsked) this.reqQueryAnnounceInfo();
    this.isAsked = true;
  }

  private reqQueryAnnounceInfo(done: () => void = () => {}): void {
    MirvoFacade.getHallManager().ReqQueryAnnounceInfoPara((_result, answer) => {
      if (answer?.ResultID.tvalue !== 0) return;
      this.loginAfterAnnounceIds = answer.AnnounceInfo.tvalue.map(({ AnnounceID }) => AnnounceID.tvalue);
      done();
    });
  }

  /** Asks which there are now: what was taken unheard, or has ended, is not offered again. */
  private askAnew(done?: () => void): void {
    this.reqQueryAnnounceInfo(() => {
      const left = this.loginAfterAnnounceIds;
      for (const { announcement_id: id } of [...this.loginAfterAnnouncements]) {
        if (!left.includes(id)) this.forget(id);
      }
      MessageCenter.sendMessage('AnnouncementsLeft');
      done?.();
    });
  }

  /** An open game has come into a new day, which has announcements of its own. */
  checkThoseOfToday(): void {
    forgetPops();
    this.askAnew(() => SceneManager.whenInLobby(() => this.checkLoginAfterAnnouncement()));
  }

  /** The lobby stands: what is due opens after the windows that wait already. */
  checkLoginAfterAnnouncement(): void {
    for (const id of this.loginAfterAnnounceIds) {
      const row = this.announcementCfgMap.get(id);
      if (row) this.checkAnnouncement(row);
    }
    this.isDue = this.loginAfterAnnouncements.length > 0;
    if (this.isPortraitKnown) this.setAlterHeadAnnouncementState();
    this.loginAfterAnnouncementReayPop();
  }

  private checkAnnouncement(row: AnnouncementRow): void {
    const { announcement_id: id, announcement_type: type, announcement_content: content } = row;
    if (content === '') {
      log(`announcement ${id} has no text`);
      return;
    }
    if (type === ENUM_ANNOUNCEMENT_TYPE_COMMON || type === ENUM_ANNOUNCEMENT_TYPE_SERVER_LAUNCH) {
      if (isToPop(row)) this.createLoginAfterAnnouncement(row, true);
    } else if (type === ENUM_ANNOUNCEMENT_TYPE_GUIDE_AVATAR) {
      if (canAlterHead() && isToPop(row)) this.createLoginAfterAnnouncement(row, false);
    } else log(`announcement ${id} is of no known type: ${type}`);
  }

  private createLoginAfterAnnouncement(row: AnnouncementRow, isReady: boolean): void {
    const announcement = new AnnouncementData(row, isReady);
    const list = this.loginAfterAnnouncements;
    // It may say something else than on the day before.
    const place = list.findIndex(({ announcement_id: id }) => id === announcement.announcement_id);
    fetchBanner(announcement);
    list.splice(place < 0 ? list.length : place, 1, announcement);
  }

  private notePortrait(): void {
    this.isPortraitKnown = true;
    this.setAlterHeadAnnouncementState();
    this.loginAfterAnnouncementReayPop();
  }

  /** The player's portrait decides whether he is invited to choose one. */
  private setAlterHeadAnnouncementState(): void {
    const invitation = this.loginAfterAnnouncements.find(
      ({ announcement_type }) => announcement_type === ENUM_ANNOUNCEMENT_TYPE_GUIDE_AVATAR,
    );
    if (!invitation) return;
    invitation.isReadyPop = true;
    invitation.isRealPop = !DataModelManager.getModel('PersonalInfoModel').isNewProfile;
  }

  private loginAfterAnnouncementReayPop(): void {
    const announcementList = this.loginAfterAnnouncements;
    if (!this.isDue || announcementList.some(({ isReadyPop }) => !isReadyPop)) return;
    this.isDue = false;
    announcementList.splice(0, Infinity, ...announcementList.filter(({ isRealPop }) => isRealPop));
    // While the game is closed that window says why: the news come after it.
    if (!this.loginBeforeAnnouncement && UIManager.getInstance().GetWindow(WindowID_AnnouncementPanel)) {
      MessageCenter.sendMessage('AnnouncementsLeft');
      return;
    }
    if (announcementList.length === 0) return;
    PopupsController.getInstance().addShowPopup({
      windowId: WindowID_AnnouncementPanel,
      arg: { announcementList },
    });
  }

  /** Takes the reward of an announcement; `done` is called when the player has seen what he got. */
  reqGetAnnounceReward(id: number, done: (isTaken: boolean) => void): void {
    MirvoFacade.getHallManager().ReqGetAnnounceRewardPara(id, (_result, answer) => {
      if (answer?.ResultID.tvalue !== 0) {
        if (answer) toast(textOf('DailyBonus.Lobby_Bonus_collect_failed'));
        done(false);
        return;
      }
      this.forget(id);
      const rewardInfo = answer.RewardInfoList.tvalue.map(({ ItemID, ItemCount }) => ({
        itemId: ItemID.tvalue,
        itemNum: ItemCount.tvalue,
      }));
      const seen = () => {
        MessageCenter.sendMessage(
          'GoodsReceived',
          rewardInfo.map(({ itemId }) => itemId),
          false,
        );
        done(true);
      };
      if (rewardInfo.length === 0) seen();
      else {
        SceneManager.whenInLobby(() =>
          UIManager.getInstance().CommonOpenReceiveAwardPanel({ rewardInfo, callback: seen }),
        );
      }
    });
  }

  /** Whose reward was taken is not shown again, also when the player logs in anew. */
  private forget(id: number): void {
    this.loginAfterAnnounceIds = this.loginAfterAnnounceIds.filter((other) => other !== id);
    const place = this.loginAfterAnnouncements.findIndex(({ announcement_id }) => announcement_id === id);
    if (place >= 0) this.loginAfterAnnouncements.splice(place, 1);
  }

  protected override onDestroy(): void {
    this.resetAnnouncement();
  }
}

/** The picture is there when the window opens. */
function fetchBanner({ isBanner, announcement_image_url }: AnnouncementData): void {
  if (isBanner) UITool.loadIcon(announcement_image_url);
}

/** Whether an announcement opens by itself now. */
function isToPop({ announcement_id: id = 0, announcement_pop_up_info: rule }: AnnouncementRow): boolean {
  if (rule?.pop_up_type === PopUpType.ENUM_POPUP_TYPE_EVERY_LOGIN) return true;
  return rule?.pop_up_type === PopUpType.ENUM_POPUP_TYPE_EVERY_DAY && popsToday(id) < (rule.pop_up_num ?? 0);
}

/** The other clients have their portraits from elsewhere. */
const canAlterHead = () =>
  !MirvoFacade.isZpGamePack() && !MirvoFacade.isAppGamePack() && !MirvoFacade.isVantryBuyGamePack();

declare module '@/core/model/DataModelManager' {
  interface DataModels {
    AnnouncementModel: AnnouncementModel;
  }
}
DataModelManager.register('AnnouncementModel', AnnouncementModel);
