import { UISoundManager } from '@/core/audio/UISoundManager';
import { LOBBY_MUSIC } from '@/core/const/AudioEffectName';
import { GAME_STATE_TYPE } from '@/core/const/GameStateType';
import { GameTypes, PopGiftBagSceneType } from '@/core/const/PublicEnum';
import { type WindowId, windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { OnOnlyRefreshCoins } from '@/core/session/refreshCoins';
import { UIManager } from '@/core/ui/UIManager';
import { host } from '@/core/util/host';
import { application, Component } from '@/engine';
import { reportStage } from '@/hall/reportStage';
import '@/hall/HallManager';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { offerGiftPacks } from '@/shop/offerGiftPacks';
import { fetchAfterLogin, listenToHall, queryFriendRequests, queryProfile } from './afterLogin';

/** Seconds that a returning device gets to wake its sound output. */
const MUSIC_DELAY = 0.5;

/** Windows that lead back to the lobby's main window themselves. */
const SETUP_WINDOWS = [
  windowID.WindowID_OfflinePanel,
  windowID.WindowID_Online2Panel,
  windowID.WindowID_OnlineSelectPanel,
  windowID.WindowID_OfflineSelectPanel,
  windowID.WindowID_FriendPanel,
];

/** What every build's lobby does: the work after a login, the way back from a match, and the background. */
export class SelectPanelBase extends Component {
  /** Whether the next return to the foreground counts. */
  private isGameShow = true;

  override start(): void {
    reportStage(GAME_STATE_TYPE.GST_ENTER_MAIN_SELECT_PANEL);
    UISoundManager.getInstance().playMusic(LOBBY_MUSIC);
  }

  /** Called once, when the scene loads. */
  init(): void {
    this.initMessage();
    this.subscriptionPermission();
  }

  protected initMessage(): void {
    MessageCenter.addListen(this, this.onReconnectSucc, MessageIDS.MsgID_OnHandleReconnectSucc);
    MessageCenter.addListen(this, this.isOpenPopGiftBag, MessageIDS.MsgID_ToOpenPopLogin);
    application.on('hide', () => this.onApplicationPause(true), this);
    application.on('show', () => this.onApplicationPause(false), this);
    // The log is written to files again, which rests during a match.
    MirvoFacade.getLogger().setLightMode(false);
  }

  loginEndCallBack(): void {
    fetchAfterLogin();
  }

  /** Offers the gift packs that are due at a login. */
  isOpenPopGiftBag(): void {
    offerGiftPacks(PopGiftBagSceneType.Login);
  }

  /** Back from a match: the main window, and over it the one in which the match was set up. */
  showMainSelectPanel(): void {
    const windows = UIManager.getInstance();
    // One that is still on its way takes the main window's place when it comes; without a line it may not.
    if (!SETUP_WINDOWS.some((id) => windows.GetWindow(id))) {
      windows.ShowWindow(windowID.WindowID_MainSelectPanel, undefined, null, undefined, false);
      this.showLastSetup();
    }
    this.scheduleOnce(this.askForNews); // on a slow phone the windows have filled this frame
  }

  private askForNews(): void {
    queryProfile();
    queryFriendRequests();
    listenToHall();
  }

  private showLastSetup(): void {
    const last = DataModelManager.getModel('GameInfoModel');
    if (last._gameType === 0 || last.isMiniGame()) return;
    const lead = (id: WindowId, args?: GameTypes) =>
      UIManager.getInstance().request({ id, args, isLedTo: true });
    const { WindowID_FriendPanel, WindowID_OnlineSelectPanel, WindowID_OfflineSelectPanel } = windowID;
    if (last.isPrivateRoom()) lead(WindowID_FriendPanel);
    else if (last.isOfflineGame()) lead(WindowID_OfflineSelectPanel, GameTypes.GT_Local);
    else if (last.isOnlineGame()) lead(WindowID_OnlineSelectPanel);
    else if (last.isComputerGame()) lead(WindowID_OfflineSelectPanel, GameTypes.GT_Computer);
  }

  onReconnectSucc(): void {
    queryProfile();
    DataModelManager.getModel('BackpackDataModel').getBackpackData();
  }

  /** Pages tell of every return, also of one that followed no leave. */
  onApplicationPause(paused: boolean): void {
    if (!paused && !this.isGameShow) return;
    this.isGameShow = paused;
    const session = DataModelManager.getModel('SessionModel');
    session.isInBackground = paused;
    if (paused) {
      UISoundManager.getInstance().pauseMusic();
      MirvoFacade.getCore().enterInterrupt();
      session.isInterruptMirvo = true;
    } else {
      MirvoFacade.getCore().leaveInterrupt();
      this.scheduleOnce(this.playMusic, MUSIC_DELAY);
      if (host.isInstantGame()) OnOnlyRefreshCoins();
    }
    MessageCenter.sendMessage('ApplicationPause', paused);
    if (!paused) MessageCenter.sendMessage(MessageIDS.MsgID_InviteMask);
  }

  private readonly playMusic = () => UISoundManager.getInstance().continueMusic(LOBBY_MUSIC);

  /** Lets the bot of the Instant Games host write to the player, where he may be asked. */
  subscriptionPermission(): void {
    if (!host.isInstantGame()) return;
    const logger = MirvoFacade.getLogger();
    host.subscribeBot().then(
      (subscribed) => logger.info(`subscribeBot ${subscribed}`),
      (error) => logger.info(`subscribeBot failed: ${error}`),
    );
  }
}
