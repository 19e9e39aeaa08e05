import { assign } from '@/base/assign';
import { CommonCfgModel } from '@/core/config/CommonCfgModel';
import { windowID } from '@/core/const/windowID';
import { DataModelManager } from '@/core/model/DataModelManager';
import { LocalManager } from '@/core/storage/LocalManager';
import { moderator } from '@/core/ui/moderator';
import { UIManager } from '@/core/ui/UIManager';
import { getCoolingTimeStr } from '@/core/util/durations';
import { host } from '@/core/util/host';
import { clock, type GameNode } from '@/engine';
import { AdManager } from '@/rewards/AdManager';
import { AdsCfgModel } from '@/rewards/ads/AdsCfgModel';
import { SharePresentModel } from '@/rewards/SharePresentModel';
import { textOf } from '@/text';

/** Whether the wheel opens by itself, and how often in a day. */
interface AutoSpin {
  isOpenApp: boolean;
  isOpenMini: boolean;
  showCountApp: number;
  showCountMini: number;
}

const MAIL_HINT = { contentWidth: 300, contentPosX: -20 };

/** What the lobby offers by itself to a player who comes back to it. */
export const offers = {
  /** Has the lucky wheel's video ready. */
  preLoadRewardedAds(): void {
    const ads = AdManager.getInstance();
    ads.loadAds(ads.getIdLucky());
  },

  /** Finds out once about the gifts of a new player's first days. */
  showSignPanel(): void {
    const gifts = DataModelManager.getModel('NewUserActivityModel');
    if (!DataModelManager.getModel('SessionModel').isNewUser || !gifts.canShow) return;
    gifts.refresh();
    gifts.canShow = false;
  },

  /** Tells a player once that friends have sent him coins. `place` is where his mail is, and `yielding` what lies there. */
  tipsHereCollectMail(place: GameNode, yielding: GameNode): void {
    const hasCoins = DataModelManager.getModel('MailModel').friendMails.length > 0;
    const isOffered = DataModelManager.getModel('FriendsInfoModel').isShowSendBean;
    place.active = hasCoins && isOffered && LocalManager.getTipsHereCollectMail() === null;
    if (!place.active) return;
    const text = textOf('Tips.Tips_Collect_By_Mail');
    UIManager.getInstance().tipsPromt({ parentNode: place, text, yielding, ...MAIL_HINT }, () =>
      LocalManager.setTipsHereCollectMail(),
    );
  },

  /** Opens the lucky wheel, a few times a day. */
  isAutoShowSpin(): void {
    const hasGifts = DataModelManager.getModel('NewUserActivityModel').isOpen;
    if (hasGifts || !SharePresentModel.isShowLottery()) return;
    const shown = LocalManager.getAutoShowSpinOnlyOne();
    if (shown >= spinsADay() || !isWheelReady()) return;
    const callback = () => LocalManager.setAutoShowSpinOnlyOne(shown + 1);
    moderator.open('offer', { id: windowID.WindowID_SharePresent, callback });
  },

  /** Shows the picture that is due after the last match, where the host has any, and forgets the match. */
  clearGameLogo(): void {
    const ads = AdManager.getInstance();
    const { gameAdKey, showAdKey, modeAdKey } = ads;
    if (gameAdKey !== null && showAdKey !== null && modeAdKey !== null) {
      const shown = LocalManager.getAdShowCount(showAdKey);
      const games = LocalManager.getAdGameCount(gameAdKey);
      if (AdsCfgModel.isOpenAdInMain(modeAdKey, shown, games)) ads.showInterstitialAds(showAdKey, gameAdKey);
    }
    assign(ads, { gameAdKey: null, showAdKey: null, modeAdKey: null });
  },
};

function spinsADay(): number {
  const spin = CommonCfgModel.getCommonDataByKey<AutoSpin>('SpinAutoShow');
  if (!spin) return 0;
  const [isOpen, count] = host.isInstantGame()
    ? [spin.isOpenMini, spin.showCountMini]
    : [spin.isOpenApp, spin.showCountApp];
  return isOpen ? count : 0;
}

/** Its video is there, and the pause after the last one is over. */
function isWheelReady(): boolean {
  const ads = AdManager.getInstance();
  const wheel = ads.getIdLucky();
  const pause = DataModelManager.getModel('AdsModel').getCoolingCdTime(wheel);
  const gone = Math.floor((clock.now() - LocalManager.getAppAdCoolCdTime(wheel)) / 1000);
  return ads.isLoaded(wheel) && getCoolingTimeStr(pause - gone) === '';
}
