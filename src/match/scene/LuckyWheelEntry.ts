/*
 * Offers the lucky wheel during matches against the computer and offline ones, if the
 * configuration opens rewarded videos for the current host. That question is asked once, on load;
 * afterwards `UpdateLotteryRedDot` messages redraw the button, its red dot and the count of videos
 * left. A touch opens the wheel's window only when the network check passes.
 */
import { CommonCfgModel } from '@/core/config/CommonCfgModel';
import { GameTypes } from '@/core/const/PublicEnum';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { setText } from '@/core/ui/setText';
import { UIManager } from '@/core/ui/UIManager';
import { host } from '@/core/util/host';
import { BoundComponent, type GameNode, registerComponent } from '@/engine';
import { NetworkManager } from '@/hall/NetworkManager';
import { AdManager } from '@/rewards/AdManager';
import { SharePresentModel } from '@/rewards/SharePresentModel';

/** Where a rewarded video may be offered: in the application, and in the Instant Games host. */
interface Offer {
  isOpenAd?: number;
  isOpenAdMini?: number;
}

/** Leads to the lucky wheel from games on this device, where it is on offer. */
export class LuckyWheelEntry extends BoundComponent {
  _LuckyAdNode!: GameNode;
  _AdRedPoint!: GameNode;
  _LeftTimesText!: GameNode;

  override onLoad(): void {
    this._LuckyAdNode.active = false;
    // Leaving before the listener is added keeps the button hidden for good, since `refresh` could
    // otherwise show it.
    if (!isOffered()) return;
    MessageCenter.addListen(this, this.refresh, MessageIDS.MsgID_UpdateLotteryRedDot);
    this.refresh();
  }

  private refresh(): void {
    this._LuckyAdNode.active = SharePresentModel.isShowLottery();
    this._AdRedPoint.active = SharePresentModel.isLottery();
    const videos = DataModelManager.getModel('AdsModel');
    const wheel = AdManager.getInstance().getIdLucky();
    // With a total of 5 and 2 watched, the label reads 3.
    setText(this._LeftTimesText, String(videos.getWatchTotal(wheel) - videos.getWatchCount(wheel)));
  }

  _onLuckyAdNodeTouchEnd(): void {
    if (NetworkManager.onlineNetworkCheck())
      UIManager.getInstance().ShowWindow(windowID.WindowID_SharePresent);
  }
}

function isOffered(): boolean {
  const game = DataModelManager.getModel('GameInfoModel');
  const isComputer = game.gameType === GameTypes.GT_Computer;
  // The computer game is admitted by its type, whatever `isOfflineGame` answers.
  if (!isComputer && !game.isOfflineGame()) return false;
  const offers = CommonCfgModel.getCommonDataByKey<Record<string, Offer>>('RewardedAdsCfg');
  const offer = offers?.[isComputer ? 'ComputerClassic' : 'Local'];
  // Each host has its own flag: `isOpenAd` 1 with `isOpenAdMini` 0 offers the wheel in the
  // application but not in Instant Games. A missing entry or flag means no offer.
  return Boolean(host.isInstantGame() ? offer?.isOpenAdMini : offer?.isOpenAd);
}

registerComponent('LuckyWheelEntry', LuckyWheelEntry);
