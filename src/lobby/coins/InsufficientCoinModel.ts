import { GameTypes } from '@/core/const/PublicEnum';
import { type WindowId, windowID } from '@/core/const/windowID';
import { DataModelManager } from '@/core/model/DataModelManager';
import { UIManager } from '@/core/ui/UIManager';
import { RoomCfgModel, type RoomRow } from '@/match/online/RoomCfgModel';
import { RoomManager } from '@/match/online/RoomManager';
import { ownCoins } from '@/player/ownCoins';
import { textOf } from '@/text';

const windows = () => UIManager.getInstance();

/** The window in which a room's stake is chosen. */
export function stakeWindowOf({ GameType }: RoomRow): WindowId {
  return GameType === GameTypes.GT_MinimapPropsOnline
    ? windowID.WindowID_MiniMapPanel
    : windowID.WindowID_OnlineSelectPanel;
}

/** Leads players who cannot pay the chosen stake to a game that they can play. */
export const InsufficientCoinModel = {
  /** `coins` is what the stake asks for, `stakeWindow` the window in which it was chosen. */
  toScene(coins: number, stakeWindow: WindowId): void {
    const { gameType, playerNum } = DataModelManager.getModel('GameInfoModel');
    const [lowest] = RoomCfgModel.getRoomDatas(gameType, playerNum) ?? [];
    const canPlay = lowest && ownCoins() >= lowest.minbean;
    if (canPlay) toOfferScenePlay(stakeWindow);
    else InsufficientCoinModel.toOtherScenePlay(coins, stakeWindow);
  },

  /** Asks whether to play on this device, or with friends. */
  toOtherScenePlay(coins: number, stakeWindow: WindowId): void {
    const goTo = (id: WindowId) => () => {
      windows().HideWindow(windowID.WindowID_InsufficientCoinPanel);
      // It brings the lobby back, whose place the next window takes.
      windows().HideWindow(stakeWindow);
      windows().ShowWindow(id);
    };
    windows().ask({
      mainText: textOf('InsufficientCoin.toOtherModel', { coins }),
      confirmText: textOf('InsufficientCoin.computer'),
      cancelText: textOf('InsufficientCoin.friend'),
      confirmCallback: goTo(windowID.WindowID_OfflineSelectPanel),
      cancelCallback: goTo(windowID.WindowID_FriendPanel),
    });
  },
};

/** Asks whether to play for a stake that the player can pay. */
function toOfferScenePlay(stakeWindow: WindowId): void {
  windows().alertTips({
    text: textOf('InsufficientCoin.toOfferPlay'),
    is_double: true,
    confirom_cb: () => {
      const { gameType, playerNum } = DataModelManager.getModel('GameInfoModel');
      RoomManager.onEnterOnlineGame(gameType, playerNum);
      windows().HideWindow(windowID.WindowID_InsufficientCoinPanel);
    },
    cancel_cb: () => {
      windows().HideWindow(windowID.WindowID_InsufficientCoinPanel);
      windows().HideWindow(stakeWindow);
    },
  });
}
