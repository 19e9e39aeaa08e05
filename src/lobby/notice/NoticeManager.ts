import { CommonCfgModel } from '@/core/config/CommonCfgModel';
import { windowID } from '@/core/const/windowID';
import { SceneManager } from '@/core/scene/SceneManager';
import { PopupsController } from '@/core/ui/PopupsController';
import { host } from '@/core/util/host';
import { Version } from '@/core/util/Version';
import { NetworkManager } from '@/hall/NetworkManager';
import { type NoticeAnswer, OvraManager } from '@/hosts/android/OvraManager';
import { MirvoFacade } from '@/mirvo/MirvoFacade';

/** What the operator tells the players. */
export interface Notice {
  /** 1 text, 2 picture, 3 web page. */
  noticeContentType: number;
  noticeTitle?: string;
  noticeContent?: string;
  noticePics?: { picUrl: string }[];
  noticeContentWebUrl?: string;
  /** Where it leads: a web page, or a place in the game behind "game://". */
  noticeUrl?: string;
}

/** Chooses the notices where the configuration names no other region. */
const USUAL_REGION = 91;
const FETCHED = 1;

/** The notices of the Android application; a page has none. */
class Notices {
  /** Those that have not been shown; what is no notice stands for one that the host has promised. */
  curNoticeList: (Notice | undefined)[] = [];

  /** Fetches the notices of a kind (`ConstDefine.NoticeDataType`), and shows them. */
  checkNotice(kind: number, done?: () => void): void {
    MirvoFacade.getLogger().info(`checkNotice ${kind}`);
    if (host.isInstantGame() || !NetworkManager.isNetworkValid()) {
      done?.();
      return;
    }
    const ovra = OvraManager.getInstance();
    ovra.SetLoadNoticeDataCallback((answer) => {
      this.dealNoticeData(answer);
      done?.();
    });
    ovra.LoadNoticeData(kind, this.getRegion());
  }

  getRegion(): number {
    const regions = CommonCfgModel.getCommonDataByKey<Record<string, number>>('OvraNotice');
    return regions?.[Version.Current.VersionName] || USUAL_REGION;
  }

  dealNoticeData({ nuboRetCode, noticesNum, noticesList }: NoticeAnswer): void {
    MirvoFacade.getLogger().info(`notices: result = ${nuboRetCode} count = ${noticesNum}`);
    const length = nuboRetCode === FETCHED ? noticesNum : 0;
    this.curNoticeList = Array.from({ length }, (_, index) => noticesList[index] as Notice | undefined);
    // The player may have begun a match before they came.
    SceneManager.whenInLobby(() => this.checkShow());
  }

  /** Shows the next notice as soon as the windows before it have closed. */
  checkShow(): void {
    if (this.curNoticeList.length === 0 || !NetworkManager.isNetworkValid()) return;
    PopupsController.getInstance().addShowPopup({ windowId: windowID.WindowID_NoticePanel });
  }
}

export const NoticeManager = new Notices();
