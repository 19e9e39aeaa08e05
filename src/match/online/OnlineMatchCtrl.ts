import { AdModeKey, GameTypes, PlayerStates, SaveAdCount } from '@/core/const/PublicEnum';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS, type PayloadOf } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { toast } from '@/core/ui/toast';
import { UIManager } from '@/core/ui/UIManager';
import { TimerManager } from '@/core/util/TimerManager';
import { clock, world } from '@/engine';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { ownCoins } from '@/player/ownCoins';
import { GameSvrErrorCode } from '@/protocol/GameSvrErrorCode';
import { PLAYER_STATUS } from '@/protocol/gamesvr';
import { AdManager } from '@/rewards/AdManager';
import { textOf } from '@/text';
import type { SeatSnapshot } from '../board/records';
import { GameCtrl } from '../ctrl/GameCtrl';
import { SNSReport } from '../reports/SNSReport';
import { endMatch, giveTurn } from '../state/turn';
import { lookForAnother, play, rest, setOut } from '../state/way';
import { findFriends } from './backToFriends';
import { forgetLastMatch } from './forgetLastMatch';
import { MIRVORoomService } from './MIRVORoomService';
import { openFriendsRoom } from './openFriendsRoom';
import { RoomCfgModel } from './RoomCfgModel';

declare module '@/core/event/MessageIDS' {
  interface EventPayloads {
    /** An online match has started: invitations to others are over. */
    OnlineGameStart: null;
  }
}

const { PS_Wait, PS_Win } = PlayerStates;

/** Seconds from the settlement to the result, and for each step that the last token still has to go. */
const resultDelay = { least: 1.5, step: 0.15 };

const STILL_PLAYING = 3;

/** An online match from its start to its result: who is there, and who stays for another one. */
export abstract class OnlineMatchCtrl extends GameCtrl {
  /** The player has finished, and wants to play again with friends who still play. */
  private isWaitingForFriends = false;

  override initMessage(): void {
    super.initMessage();
    MessageCenter.addListen(this, this.onSettle, MessageIDS.MsgID_Settle);
    MessageCenter.addListen(this, this.onOtherPlayerExitNextTurn, MessageIDS.MsgID_OnOtherExitNextTurn);
    MessageCenter.addListen(this, this.onGameStart, MessageIDS.MsgID_GameStart);
    MessageCenter.addListen(this, this.SetClassicByCanPickChess, MessageIDS.MsgID_SetClassicByCanPickChess);
    MessageCenter.addListen(this, this.onNetworkDisconnection, MessageIDS.MsgID_NetworkDisconnection);
    MessageCenter.addListen(this, this.onSvrHelpStandUp, MessageIDS.MsgID_SvrHelpStandUp);
    MessageCenter.addListen(this, this.onRequestUpdateSkinInfo, MessageIDS.MsgID_RequestUpdateSkinInfo);
  }

  override delMessage(): void {
    super.delMessage();
    UIManager.getInstance().hideTips();
  }

  // The start

  override gameStart(): void {
    super.gameStart();
    const { gameModel, gamePanel, checkerBoard } = this;
    const windows = UIManager.getInstance();
    windows.HideWindow(windowID.WindowID_RestartBtn);
    windows.HideWindow(windowID.WindowID_GameOver);
    SNSReport.reportNetworkAverageSpeed(true);
    play();
    DataModelManager.getModel('PartyModel').change({ phase: 'plays' });
    this.playerModel.notReady();
    checkerBoard.playerManagerCom?.hidePlayerReady();
    leaveOtherWindows();
    DataModelManager.getModel('charmModel').playerList = [];
    checkerBoard.showChess();
    gamePanel.initGamePanelBg();
    gamePanel.checkboardPanel?.createChatPanel();
    if (gameModel.IsShowUndoEntrance()) gamePanel.initUndoNode();
    gameModel.ShowGameOver = false;
    gameModel.gameStartTime = clock.now();
    MessageCenter.sendMessage(MessageIDS.MsgID_UpdatePlayerView, this.getColorIndex(), false);
    this.guideModel.instanceTip();
    if (gameModel.isPrivateRoom()) gameModel.reconnectState = false;
    MessageCenter.sendMessage(MessageIDS.MsgID_OnlineGameStart, null, false);
    // The server hears by it that the match has begun here: until then it costs nothing to leave.
    this.onRequestUpdateSkinInfo();
  }

  /** Another match at the same table begins. */
  onGameStart(): void {
    UIManager.getInstance().hideLoading(true);
    this.localPlayerView.initLocalReplayPlayerView();
    this.gameStart();
  }

  /** This player's own colour lies before him. */
  override getColorIndex(): number {
    const { playerNum } = this.gameModel;
    // Until the server has seated him.
    const mySeatId = Math.max(0, this.gameModel.mySeatId);
    if (this.gameModel.isPrivateRoom()) {
      const { colorIndex } = DataModelManager.getModel('PrivateRoomModel');
      return ((mySeatId + colorIndex + 2) % 4) - 1;
    }
    return playerNum === 2 ? 2 * mySeatId - 1 : mySeatId - 1;
  }

  // The end

  override onSettle(lastStep = 1): void {
    const { gameModel, playerModel, checkerBoard } = this;
    // When the end is told while the game still loads, the late start has undone it.
    if (!gameModel.isFinishGame) endMatch(gameModel);
    for (const chess of checkerBoard.getPlayerChess(0)) chess.CanNotClick();
    if (!gameModel.settleResult.PlayerStatus.includes(STILL_PLAYING)) {
      playerModel.setPlayerState(gameModel.CurSeat, PS_Wait, 0, false);
      rest();
      // Others may be ready for the next match already, when he hears of this one's end late.
      DataModelManager.getModel('PartyModel').change({ phase: 'rests', hasPlayed: true });
      if (this.isWaitingForFriends) {
        this.onReplay();
        return;
      }
    }
    if (!gameModel.ShowGameOver) {
      const delay = resultDelay.step * lastStep + resultDelay.least;
      // Told twice, as to who comes back to his table, it is shown once.
      TimerManager.removeTimeCallBack(this.timerKey);
      this.timerKey = TimerManager.addTimeCallBack(delay, () => {
        const args = [delay, clock.now()];
        UIManager.getInstance().request({ id: windowID.WindowID_GameOver, args, isUnasked: true });
      });
    }
    if (gameModel.IsShowUndoEntrance()) this.gamePanel.undoCom?.SetNodeActive(false);
  }

  /** All tokens of a seat are home. */
  override onPlayerFinishedGame(seat: number): void {
    this.playerModel.setPlayerState(seat, PS_Win, 0, false);
    this.checkerBoard.OnPlayerFinishedGame(seat);
  }

  // Another match

  override onReplay(): void {
    const { gameModel, playerModel } = this;
    const windows = UIManager.getInstance();
    this.isWaitingForFriends =
      gameModel.isPrivateRoom() && gameModel.settleResult.PlayerStatus.includes(STILL_PLAYING);
    if (this.isWaitingForFriends) {
      toast(textOf('label_text.Game_friends_invite_waiting'));
      return;
    }
    windows.HideWindow(windowID.WindowID_RestartBtn);
    windows.HideWindow(windowID.WindowID_InGamePlayerInfo);
    super.onReplay();
    playerModel.InitReplay();
    lookForAnother();
    this.gamePanel.resetDiceSeatId = -1;
    const room = RoomCfgModel.getRoomData(gameModel.sceneId);
    if (!room) playerModel.ExitGame();
    else if (room.GameType === GameTypes.GT_FriendToPlay) this.stayWithFriends();
    else if (ownCoins() < this.leastCoins(room.ticket)) {
      MIRVORoomService.sitDownError(GameSvrErrorCode.ERR_SITDOWN_LACK_DONNER);
    } else this.findAnotherMatch();
  }

  /** Coins without which another match is not even asked for. */
  private leastCoins(ticket: number): number {
    return this.gameModel.isOnlineTeamUp() ? this.gameModel.stake : ticket;
  }

  private stayWithFriends(): void {
    const { gameModel, playerModel } = this;
    if (!gameModel.canReady) {
      playerModel.ExitGame(openFriendsRoom);
      return;
    }
    MessageCenter.sendMessage(MessageIDS.MsgID_FriendReplay);
    const isSeated = (playerModel.GetSelfInfo()?.playerServerState ?? 0) !== PLAYER_STATUS.E_PS_IDLE;
    if (isSeated) MIRVORoomService.reqReady();
    else findFriends();
  }

  private findAnotherMatch(): void {
    const { gameModel, playerModel } = this;
    const self = playerModel.GetSelfInfo();
    this.localPlayerView.playerManagerCom?.emptySeats();
    const isStillSeated = self && gameModel.canReady && self.playerServerState !== PLAYER_STATUS.E_PS_IDLE;
    if (!isStillSeated) playerModel.clearOtherPlayerInfo();
    const sitDown = () => {
      MIRVORoomService.SitDown();
      MessageCenter.sendMessage(MessageIDS.MsgID_AddPlayerInfo, [0], false);
    };
    if (!self || !gameModel.canReady) {
      MIRVORoomService.OnStandUp(() => {
        forgetLastMatch();
        MessageCenter.sendMessage(MessageIDS.MsgID_MatchGame);
        sitDown();
      });
      return;
    }
    // Who has lost his seat meanwhile meets his partner in their room again.
    const meetsPartner = !isStillSeated && gameModel.isOnlineTeamUp();
    MessageCenter.sendMessage(MessageIDS.MsgID_MatchGame);
    if (isStillSeated) MIRVORoomService.reqReady();
    else if (meetsPartner) this.returnToTeam();
    else sitDown();
  }

  /** The room's match starts as a first one does. */
  private returnToTeam(): void {
    const { gameModel } = this;
    setOut();
    const parties = DataModelManager.getModel('PartyModel');
    MIRVORoomService.LeaveRoom(() => {
      parties.invitation = parties.party;
      MIRVORoomService.SceneRoomSendEnterRoom(gameModel.sceneId);
    });
  }

  // Leaving

  override onExitGame(): void {
    const { gameModel, playerModel } = this;
    if (gameModel.isFinishGame || gameModel.gameStartTime === 0) playerModel.ExitGame();
    else this.askToLeave(undefined, () => this.offerToStay() || this.leave());
  }

  /** Some newcomers who give a match up are offered something better; false when there is nothing. */
  private offerToStay(): boolean {
    const { gameModel, playerModel } = this;
    const isDue = !gameModel.isFinishGame && playerModel.isCanShowABtestPanel();
    if (isDue) playerModel.showABtestPanel();
    return isDue;
  }

  protected leave(left?: () => void): void {
    this.quitReport('custom_game_quit');
    this.playerModel.ExitGame(left);
  }

  /** Asks a player who would lose something whether he means it. */
  protected askToLeave(question = 'Common_Game_Online_Leave', leave = () => this.leave()): void {
    const ads = AdManager.getInstance();
    const options = {
      mainText: textOf(`AlertText.${question}`),
      confirmText: textOf('AlertText.Button_Common_Yes'),
      cancelText: textOf('AlertText.Button_Common_No'),
      confirmCallback: leave,
      closed: () => ads.closeBannerAds(),
      isLoss: true,
    };
    const parent = world.scene?.findDeep('TopUI') ?? null;
    UIManager.getInstance().ask(options, parent);
    if (this.gameModel.isPrivateRoom()) ads.loadBannerAds250(SaveAdCount.BannerExitFriend, AdModeKey.Friend);
    else ads.loadBannerAds250(SaveAdCount.BannerExitOnline, AdModeKey.Online);
  }

  // The others

  /** A player has left during the match. */
  onOtherPlayerExitNextTurn({ localseatID, isNextTurn, nextTurn }: PayloadOf<'OnOtherExitNextTurn'>): void {
    if (isNextTurn) this.onPlayDice({ localSeatId: nextTurn, preSeatId: localseatID });
    this.checkerBoard.otherPlayerExit(localseatID);
    this.localPlayerView.initOtherPlayerExit(localseatID);
  }

  /** A player has stood up. */
  override onOtherPlayerExit({ localseatID }: PayloadOf<'OnOtherExit'>): void {
    const player = this.playerModel.getPlayer(localseatID);
    const isFriend = this.gameModel.isPrivateRoom();
    // As long as somebody plays, the board shows who has left.
    if (!player || !(isFriend || this.gameModel.canReady)) return;
    this.playerModel.noteLeft(localseatID);
    if (!isFriend) MessageCenter.sendMessage(MessageIDS.MsgID_RemovePlayer, localseatID, false);
  }

  /** The table was dissolved under this player. */
  onSvrHelpStandUp(): void {
    for (let seat = 1; seat < this.gameModel.playerMaxCount; seat++) {
      this.checkerBoard.hidePlayerChessBySeatID(seat);
      this.localPlayerView.initOtherPlayerExit(seat);
    }
    const { gameModel } = this;
    // He waits for another match, and this table has none for him.
    if (!gameModel.isMatching || !gameModel.canReady) return;
    if (gameModel.isPrivateRoom()) findFriends();
    else this.findAnotherMatch();
  }

  // The line

  /** Nobody can play for now. */
  onNetworkDisconnection(): void {
    this.onChangeState({ seatId: this.gameModel.CurSeat, state: PS_Wait, intervalTime: 0 });
  }

  /** The match as the server has sent it anew. */
  override onRconnectInfo({ playerInfo, turn, pools }: PayloadOf<'RconnectInfo'>): void {
    // An animation that was still to end may have given the turn on, and counted a capture twice.
    if (turn !== undefined) giveTurn(this.gameModel, turn);
    if (pools) [this.gameModel.firstPoolAllBean, this.gameModel.secondPoolAllBean] = pools;
    this.ContinuousRecord = false;
    this.isSelDice = false;
    this.isSelChess = false;
    this.isSelTakeOff = false;
    this.checkerBoard.onReconnect(playerInfo as readonly SeatSnapshot[]);
    AdManager.getInstance().closeBannerAds();
  }

  // Skins and tips

  onRequestUpdateSkinInfo(): void {
    const self = this.playerModel.GetSelfInfo();
    if (!self || self.playerServerState <= PLAYER_STATUS.E_PS_IDLE) return;
    MirvoFacade.getGameSoManager().requestUpdateSkinInfo(self.SeverSeatId);
  }

  /** Helps a beginner with his roll. */
  SetClassicByCanPickChess([seat]: PayloadOf<'SetClassicByCanPickChess'>): void {
    const { gameModel, guideModel } = this;
    if (seat !== 0 || !guideModel.isNeedPrompt) return;
    const roll = gameModel.DiceCount[seat] ?? 0;
    if (roll === this.ContinuousCondition) guideModel.isSix();
    guideModel.isCanEatChess(this.checkerBoard, seat, roll);
  }
}

/** What a player opens while he waits must not lie over his match. */
function leaveOtherWindows(): void {
  const { WindowID_ShopPanel, WindowID_BackpackPanel, WindowID_TaskPanel } = windowID;
  for (const id of [WindowID_BackpackPanel, WindowID_ShopPanel, WindowID_TaskPanel]) {
    UIManager.getInstance().withdraw(id);
  }
}
