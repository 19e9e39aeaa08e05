import { UISoundManager } from '@/core/audio/UISoundManager';
import { type AudioEffect, AudioEffectName, matchEffects } from '@/core/const/AudioEffectName';
import { ConstDefine } from '@/core/const/ConstDefine';
import { GAME_STATE_TYPE } from '@/core/const/GameStateType';
import { GameTypes } from '@/core/const/PublicEnum';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS, type PayloadOf } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { ResourceLoader } from '@/core/res/ResourceLoader';
import { LocalManager } from '@/core/storage/LocalManager';
import { UIManager } from '@/core/ui/UIManager';
import { TimerManager } from '@/core/util/TimerManager';
import { application, Component, type GameNode, instantiate, registerComponent, sound } from '@/engine';
import { reportStage } from '@/hall/reportStage';
import { OverTypeByPlayerExit } from '@/login/reports/SnsType';
import { tellEnd, tellNoConnection } from '@/match/online/alerts';
import type { EntryOrigin } from '@/match/online/EnterRoomBehavior';
import { MIRVORoomService } from '@/match/online/MIRVORoomService';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { SNSReport } from '../reports/SNSReport';
import '@/match/online/services';
import { textOf } from '@/text';
import { GameStatus } from '../board/records';
import { openFriendsRoom } from '../online/openFriendsRoom';
import type { GamePanel } from '../panel/GamePanel';

declare module '@/core/event/MessageIDS' {
  interface EventPayloads {
    /** Waits for opponents: for so many seconds, for `MatchTimeOut` when absent, without end when null. */
    MatchGame: number | null | undefined;
    EnterRoomSucceed: EntryOrigin;
    EnterRoomFailed: undefined;
    /** A running match was taken over, with so many players. */
    NotifyGameReplayPlayerNum: { playerNum: number };
    /** The player stays in a room of friends for another match. */
    FriendReplay: undefined;
  }
}

function loadEffects(names: readonly AudioEffect[]): void {
  for (const name of names) ResourceLoader.loadRes(`sound/effect/${name}`, 'sound');
}

/** Seconds after which a system that has silenced the game lets it be heard again. */
const SOUND_RETURNS = 0.5;

/**
 * The root of a match. It brings the seats and the game panel into the scene, waits for the opponents of an online
 * match, and starts the game.
 */
export class GameEvent extends Component {
  private readonly gameModel = DataModelManager.getModel('GameInfoModel');
  private readonly playerModel = DataModelManager.getModel('PlayerInfoModel');
  /** The game has been started. */
  private initFinished = false;
  /** A match that was taken over starts, whoever is still missing. */
  private isAllReady = false;
  /** The game panel; absent until it is loaded. */
  private gamePanelObj: GameNode | null = null;
  /** What is to be done next. Each step has a frame of its own: on a slow phone it fills one. */
  private readonly steps = [() => this.addSeats()];
  /** A return to the foreground may be told twice. */
  private isGameShow = true;

  override onLoad(): void {
    loadEffects(matchEffects.start);
    ResourceLoader.loadRes('prefabs/ClassicGuide', 'prefab'); // a beginner's first turn has a tip already
    MessageCenter.addListen(this, this.onMatchGame, MessageIDS.MsgID_MatchGame);
    MessageCenter.addListen(this, this.onEnterRoomSucceed, MessageIDS.MsgID_EnterRoomSucceed);
    MessageCenter.addListen(this, this.onEnterRoomFailed, MessageIDS.MsgID_EnterRoomFailed);
    MessageCenter.addListen(this, this.onSitdown, MessageIDS.MsgID_SitdownEnd);
    MessageCenter.addListen(this, this.onReplayed, MessageIDS.MsgID_NotifyGameReplayPlayerNum);
    MessageCenter.addListen(this, this.onFriendReplay, MessageIDS.MsgID_FriendReplay);
    // The player may have gone away while the match was loading.
    this.playerModel.isBackGround = this.gameModel.isInBackground;
    application.on('hide', this.onHide, this);
    application.on('show', this.onShow, this);
    // Before anything can be heard that ends the waiting.
    if (this.gameModel.isOnlineGame()) this.onMatchGame();
  }

  override start(): void {
    if (this.gameModel.isOnlineGame()) return;
    const release = MessageCenter.hold(); // the panel does so from then on
    this.steps.push(() => {
      this.initGamePanel();
      release();
    });
  }

  override onDestroy(): void {
    UIManager.getInstance().hideLoading(true);
  }

  /** Starts the game as soon as everything is there. */
  override update(): void {
    const step = this.steps.shift();
    if (step) {
      step();
      return;
    }
    if (this.initFinished || !this.gamePanelObj) return;
    const { gameModel, playerModel } = this;
    if (gameModel.isOnlineGame()) {
      if (!playerModel.addFinished() && !this.isAllReady) return;
      this.isAllReady = false;
    }
    this.initFinished = true;
    UIManager.getInstance().hideLoading(true);
    const isNew = !gameModel.reconnectState;
    this.gamePanel?.gameStart();
    if (isNew) this.steps.push(() => this.addBanner());
    this.steps.push(() => this.loadEnd());
  }

  /** Over the board and its players, and behind any window. */
  private addBanner(): void {
    this.add('GameStart', (banner) => {
      if (banner && this.gamePanelObj) banner.siblingIndex = this.gamePanelObj.siblingIndex + 1;
    });
  }

  private get gamePanel(): GamePanel | null {
    return this.gamePanelObj?.getComponent<GamePanel>(this.gameModel.gamePanelName) ?? null;
  }

  /** Has ready what ends a match: the network may be gone by then. */
  private loadEnd(): void {
    const isLocal = this.gameModel.isOfflineGame();
    const windows = isLocal
      ? ['LocalGameOver', 'AlertLeaveLocalGamePanel']
      : ['GameOver', 'Alert', 'TipsPromt'];
    for (const name of windows) ResourceLoader.loadRes(`prefabs/${name}`, 'prefab');
    loadEffects(matchEffects.end);
    MirvoFacade.getLogger().setLightMode(true);
  }

  private addSeats(): void {
    this.add(this.gameModel.playerManagerName);
    if (this.gameModel.playerMaxCount === ConstDefine.PLAYER_FOUR) this.add('PromptBoxPanel');
  }

  // The game panel

  private initGamePanel(): void {
    UISoundManager.getInstance().stopMusic();
    if (this.gamePanelObj) return;
    // What happens meanwhile waits until the panel is there, which holds it back until the rules can hear it.
    const release = MessageCenter.hold();
    this.add(this.gameModel.gamePanelName, (panel) => {
      release();
      this.gamePanelObj = panel;
      // Meanwhile the panel takes the rules.
      if (panel) this.steps.push(() => this.keepQuickStart());
      else tellNoConnection(() => this.playerModel.ExitGame());
    });
  }

  /** Brings a prefab into the scene; one that was loaded before is there within the call. */
  private add(name: string, done?: (node: GameNode | null) => void): void {
    ResourceLoader.loadRes(`prefabs/${name}`, 'prefab', (_error, prefab) => {
      if (!this.isValid) return;
      const node = prefab && instantiate(prefab);
      if (node) this.node.parent?.addChild(node);
      done?.(node);
    });
  }

  /** Notes what was played last. */
  private keepQuickStart(): void {
    const { gameModel } = this;
    if (gameModel.isGuideGame()) return;
    const { playType } = DataModelManager.getModel('PrivateRoomModel');
    LocalManager.setQuickStart(
      [gameModel.gameType, gameModel.playerNum, gameModel.sceneId, playType].join('|'),
    );
  }

  // Waiting for opponents

  private onMatchGame(countdown: number | null = ConstDefine.MatchTimeOut): void {
    const { gameModel } = this;
    const isArranging = gameModel.isOnlineTeamUp() && !gameModel.isStart2v2;
    const isFriends = gameModel.gameType === GameTypes.GT_FriendToPlay;
    const text = isArranging || isFriends ? 'Friend_Room_Entering' : 'Scene_Online_matching';
    // An overlay that is up already would keep this one off, and nobody would count.
    UIManager.getInstance().hideLoading(true);
    UIManager.getInstance().showLoading({
      text: textOf(`label_text.${text}`),
      showDelay: 0,
      isDian: false,
      CountDownTime: isArranging ? 0 : (countdown ?? 0),
      maskOpacity: 0,
      showMidleback: true,
      canClose: false,
      fontSize: 34,
      timeCallBack: () => this.leaveUnmatched(),
    });
    UISoundManager.getInstance().playEffect(AudioEffectName.Effect_comm_seaching);
  }

  private leaveUnmatched(): void {
    const { isMatching, gameStartTime } = this.gameModel;
    // His match has begun while his line was cut, and he is about to see it.
    if (isMatching && gameStartTime > 0) return;
    MirvoFacade.getLogger().info('nobody came to play');
    this.playerModel.ExitGame(() =>
      UIManager.getInstance().showTips({
        hintText: textOf('AlertText.Common_Scene_Online_Matching_TimeOut'),
      }),
    );
  }

  // The room of an online match

  private onEnterRoomSucceed(origin: EntryOrigin): void {
    const { gameModel } = this;
    // The server may be faster than the frames.
    for (const step of this.steps.splice(0)) step();
    reportStage(GAME_STATE_TYPE.GST_ENTER_ROOM_SUCCEED);
    this.initGamePanel();
    if (gameModel.isInGame) {
      this.takeOver();
      return;
    }
    // A return to the last match may have counted everybody as there.
    this.isAllReady = false;
    // A room of friends starts its match by itself.
    this.initFinished = gameModel.isPrivateRoom();
    if (this.initFinished) this.steps.push(() => this.loadEnd());
    if (!gameModel.Join2v2Info.TeamSitDown) MIRVORoomService.SitDown(origin);
  }

  /** Goes on with the match in which the player sits already. */
  private takeOver(): void {
    const isFriends = this.gameModel.isPrivateRoom();
    if (isFriends && DataModelManager.getModel('PrivateRoomModel').roomOwnerUin === 0) {
      tellEnd('Game_Friend_Join_Room_Closed', openFriendsRoom);
      return;
    }
    MirvoFacade.getCore().queryGameSvrInfo(MirvoFacade.getGameSoManager().onHandleNotifyGameReplay);
    if (isFriends) this.isAllReady = true;
  }

  /** A running match goes on with whoever is left, and one that is over shows its result; else the last player is awaited. */
  private onReplayed({ playerNum }: { playerNum: number }): void {
    const { gameStatus, canReady: isOver, playerNum: seats } = this.gameModel;
    const hasBegun = gameStatus > GameStatus.sit;
    this.isAllReady = hasBegun || isOver || playerNum !== seats - 1;
  }

  /** Waits with friends for another match. */
  private onFriendReplay(): void {
    const { gameModel } = this;
    gameModel.gameType = GameTypes.GT_FriendToPlay;
    this.gamePanel?.initGameCtrl();
  }

  private onEnterRoomFailed(): void {
    reportStage(GAME_STATE_TYPE.GST_ENTER_ROOM_FAILED);
    UIManager.getInstance().hideLoading();
    SNSReport.reportPlayerExit(OverTypeByPlayerExit.OT_EnterRoomFailed);
  }

  private onSitdown({ ret, obj }: PayloadOf<'SitdownEnd'>): void {
    if (ret === 0) return;
    MIRVORoomService.sitDownError(ret, obj);
    SNSReport.reportPlayerExit(OverTypeByPlayerExit.OT_MatchFailed);
    reportStage(GAME_STATE_TYPE.GST_SIT_DOWN_FAILED);
  }

  // Background and foreground

  private onHide(): void {
    this.isGameShow = true;
    this.tellPause(true);
    UISoundManager.getInstance().pauseMusic();
  }

  private onShow(): void {
    if (!this.isGameShow) return;
    this.isGameShow = false;
    this.tellPause(false);
    MessageCenter.sendMessage(MessageIDS.MsgID_InviteMask);
    TimerManager.addTimeCallBack(SOUND_RETURNS, () => sound.resume());
  }

  private tellPause(isPaused: boolean): void {
    if (this.gameModel.isOnlineGame()) this.playerModel.onApplicationPause(isPaused);
    else this.playerModel.onOfflineApplicationPause(isPaused);
  }
}

registerComponent('GameEvent', GameEvent);
