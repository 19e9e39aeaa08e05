import { ConstDefine } from '@/core/const/ConstDefine';
import { GameTypes, GotoType } from '@/core/const/PublicEnum';
import { type WindowId, windowID } from '@/core/const/windowID';
import { DataModelManager } from '@/core/model/DataModelManager';
import { SceneManager } from '@/core/scene/SceneManager';
import { LocalManager } from '@/core/storage/LocalManager';
import { UIManager } from '@/core/ui/UIManager';
import { host } from '@/core/util/host';
import { openUrl, openUrlOutside } from '@/core/util/pages';
import { ScreenShot } from '@/core/widgets/ScreenShot';
import type { GameNode } from '@/engine';
import { NetworkManager } from '@/hall/NetworkManager';
import { RoomCfgModel } from '@/match/online/RoomCfgModel';
import { RoomManager } from '@/match/online/RoomManager';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { ownCoins } from '@/player/ownCoins';
import { AdManager } from '@/rewards/AdManager';
import { ShareInviteManager, ShareKind, ShareType } from '@/social/invite/ShareInviteManager';
import { ShopBuyMode } from '../shop/ShopBuyMode';
import { setUpOnline } from '../stakes/setUpOnline';
import { type GotoLink, readLink } from './gotoLink';
import { emptyWindows, lobbyWindows } from './linkedWindows';
import { isLocalGame, startLocalGame } from './localGames';

const windows = () => UIManager.getInstance();
const log = (text: string) => MirvoFacade.getLogger().info(text);

/** Leaves a match that is being played, and then does what was asked for. */
function inLobby(work: () => void): void {
  const isInMatch = SceneManager.isInMatch();
  if (isInMatch) DataModelManager.getModel('PlayerInfoModel').ExitGame(work);
  else work();
}

type Callback = (result?: number) => void;
/** What a kind of link does; false when the link lacks something for it. */
type Action = (link: GotoLink, shareNode?: GameNode, callback?: Callback) => boolean;

const enterRoom: Action = ({ value }) => {
  NoticeGotoController.gotoOnlineScene(Number.parseInt(value, 10));
  return true;
};

const play = (gameType = '', players = ''): boolean => {
  NoticeGotoController.gotoScene(Number.parseInt(gameType, 10), Number.parseInt(players, 10));
  return true;
};

const openWindow: Action = ({ value }) => {
  NoticeGotoController.gotoUIPanel(Number.parseInt(value, 10));
  return true;
};

const openPage: Action = ({ type, value }) => {
  NoticeGotoController.gotoUrl(type, value);
  return true;
};

const actions: Readonly<Record<GotoType, Action>> = {
  [GotoType.OnlineScene]: enterRoom,
  [GotoType.NewOnlineScene]: enterRoom,
  [GotoType.Scene]: ({ value }) => value.includes(';') && play(...(value.split(';') as [string, string])),
  [GotoType.NewScene]: ({ value, further }) => further !== undefined && play(value, further),
  [GotoType.UiPlane]: openWindow,
  [GotoType.NewUiPlane]: openWindow,
  [GotoType.WebInlay]: openPage,
  [GotoType.WebOuter]: openPage,
  [GotoType.NewWebInlay]: openPage,
  [GotoType.NewWebOuter]: openPage,
  [GotoType.Share]: (_link, shareNode, callback) => {
    if (shareNode) NoticeGotoController.gotoShare(shareNode, callback);
    return shareNode !== undefined;
  },
  [GotoType.ShopBuy]: ({ value }) => {
    NoticeGotoController.gotoShopBuy(value);
    return true;
  },
  [GotoType.Ads]: ({ value, further }, _shareNode, callback) => {
    if (!callback || further === undefined) return false;
    NoticeGotoController.gotoAds(host.isInstantGame() ? further : value, callback);
    return true;
  },
};

/** Leads to the places that links name, from the lobby and from a match. */
export const NoticeGotoController = {
  /** Opens the place of a link such as "scenetype=3&detailtype=175"; false when the link is none. */
  goto(link?: string, shareNode?: GameNode, callback?: Callback): boolean {
    const read = link ? readLink(link) : undefined;
    const isOpened = read !== undefined && actions[read.type as GotoType](read, shareNode, callback);
    if (!isOpened) log(`goto refuses a link of ${link?.length ?? 0} letters`);
    return isOpened;
  },

  /** Enters a room when it suits the player's coins, else the one of its kind that does. */
  gotoOnlineScene(roomId: number): void {
    const room = RoomCfgModel.getRoomData(roomId);
    if (!room || roomId === GameTypes.GT_FriendToPlay) return;
    const suits = room.recommendMin < ownCoins() && ownCoins() <= room.recommendMax;
    inLobby(() => RoomManager.onEnterOnlineGame(room.GameType, room.playerNum, suits ? room.id : undefined));
  },

  /** Starts a match: an online one for the stake that suits the player's coins. */
  gotoScene(gameType: number, playerNum: number): void {
    if (gameType === GameTypes.GT_FriendToPlay) {
      // Friends need a room first.
      NoticeGotoController.gotoUIPanel(windowID.WindowID_FriendPanel);
    } else if (isLocalGame(gameType, playerNum)) {
      inLobby(() => {
        startLocalGame(gameType, playerNum);
        LocalManager.setString(ConstDefine.LocalSavedData.LocalSelectModelItem, gameType);
      });
    } else {
      const room = RoomManager.roomFor(gameType, playerNum);
      if (room) inLobby(() => RoomManager.enter(room));
    }
  },

  /** Opens a window; online games are set up in power mode. */
  gotoUIPanel(id: number): void {
    log(`gotoUIPanel ${id}`);
    const isOnlineSetup = id === windowID.WindowID_Online2Panel;
    const window = (isOnlineSetup ? windowID.WindowID_OnlineSelectPanel : id) as WindowId;
    const show = () => {
      if (isOnlineSetup) setUpOnline(GameTypes.GT_PropsOnline);
      else windows().ShowWindow(window);
    };
    // The missions open when they have come.
    if (id === windowID.WindowID_TaskPanel) MirvoFacade.getHallManager().reqFetchMissionMsgPara(false, false);
    else if (lobbyWindows.includes(window)) inLobby(show);
    else if (!emptyWindows.includes(window)) show();
  },

  /** Shows a page of the web: in the application where the link wants it and the host can, else outside the game. */
  gotoUrl(type: number, address: string): void {
    const isInside = type === GotoType.WebInlay || type === GotoType.NewWebInlay;
    if (isInside && !host.isInstantGame()) openUrl(address);
    else openUrlOutside(address);
  },

  /** Shares a picture of the node in the Instant Games host, in the application a link to the game. */
  gotoShare(node: GameNode, callback?: Callback): void {
    if (!NetworkManager.onlineNetworkCheck()) return;
    if (host.isInstantGame()) {
      const imgData = ScreenShot.getShareDataURL(node);
      ShareInviteManager.shareToMini({ imgData, callback }, ShareKind.MINI_FACEBOOK);
    } else ShareInviteManager.shareToApk({ type: ShareType.TYPE_DIALOG_LINK }, ShareKind.APK_FACEBOOK);
  },

  gotoAds(placement: string, callback: Callback): void {
    log(`gotoAds ${placement}`);
    AdManager.getInstance().showAds(placement, callback);
  },

  gotoShopBuy(productId: string): void {
    ShopBuyMode.onGoodsBuy(productId);
  },
};
