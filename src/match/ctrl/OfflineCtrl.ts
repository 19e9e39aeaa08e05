import { ConstDefine, PLAYER_TYPE } from '@/core/const/ConstDefine';
import { PlayerStates, RobotStates, Status } from '@/core/const/PublicEnum';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { LocalManager } from '@/core/storage/LocalManager';
import { UIManager } from '@/core/ui/UIManager';
import { clock } from '@/engine';
import { SNSReport } from '@/login/reports/SNSReport';
import { LocalGameOverType, OverTypeByPlayerExit } from '@/login/reports/SnsType';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { AdManager } from '@/rewards/AdManager';
import type { MoveChoice } from '../board/partners';
import { rollAmongPersons } from '../dice/localDice';
import { Robot } from '../robot/Robot';
import type { SavedGame } from '../save/records';
import { restoreGame, resumeTurn } from '../save/restoreGame';
import { saveGame } from '../save/saveGame';
import type { ChangeState } from '../state/PlayerInfoModel';
import type { Chess } from '../token/Chess';
import { ComputerManager } from './ComputerManager';
import { GameCtrl, type TurnChange } from './GameCtrl';
import { askToLeave, modeName } from './leaveLocalGame';
import { hasEveryPersonWon, placeTheOthers, placeTheRest } from './places';

declare module '@/core/event/MessageIDS' {
  interface EventPayloads {
    /** The player has put on dice, a theme or a bubble. */
    UseSkin: [skinId: number, ...rest: unknown[]];
    /** A roll to be recorded beside its seat. */
    ShowDiceRecord: [seat: number, point: number];
    InitTipsSwitch: undefined;
  }
}

const { PS_Wait, PS_PlayDice, PS_TakeOff, PS_SelMove, PS_PlayDiceEnd, PS_Win, PS_Leave } = PlayerStates;

const SIXES_THAT_END_A_TURN = 3;
/** Seconds from the end of a match to its result. */
const resultDelay = { local: 1.5, computer: 1 };

/** Runs a match on this device: whose turn it is, what a roll allows, who finishes when. */
export class OfflineCtrl extends GameCtrl {
  /** Rolls without a six since the last one, by seat, while the seat has nothing to move. */
  cantTakeOffTime: number[] = [];
  /** The computer's side of the match. */
  readonly CManager = new ComputerManager(this);
  /** The latest place that was given, from 0; -1 none. */
  finishGameNum = -1;
  /** Against the computer: how many must finish to end the match. */
  WinNum = 1;

  // The match as a whole

  override initMessage(): void {
    super.initMessage();
    MessageCenter.addListen(this, this.onUseSkin, MessageIDS.MsgID_UseSkin);
  }

  override gameStart(): void {
    super.gameStart();
    this.initStart();
    this.guideModel.instanceTip();
    this.guideModel.initLocalModeSwitch();
    UIManager.getInstance().hideLoading();
  }

  /** Sets the table for the first turn, which is always seat 0's. */
  initStart(): void {
    const { gameModel } = this;
    gameModel.isFinishGame = false;
    MessageCenter.sendMessage(MessageIDS.MsgID_UpdatePlayerView, this.getColorIndex(), false);
    this.checkerBoard.showChess();
    this.gamePanel.initGamePanelBg();
    this.ContinuousTime = 0;
    this.finishGameNum = -1;
    gameModel.CurSeat = 0;
    if (!gameModel.reconnectState) this.playerModel.setPlayerState(0, PS_PlayDice);
    gameModel.gameStartTime = clock.now();
    MessageCenter.setGlobalCacheMessage(this.isCacheMessage);
    this.initFirstLocalPromt();
    this.cantTakeOffTime = new Array(ConstDefine.SixPlayerMaxNum).fill(0);
  }

  /** Tips are on in the first local game, and then as the player leaves them. */
  initFirstLocalPromt(): void {
    const isFirst = LocalManager.getLocalTipsTimes();
    this.gameModel.setLocalTipsSwitch(isFirst || LocalManager.getLocalTipsSwitch() ? 1 : 0);
    if (!isFirst) MessageCenter.sendMessage(MessageIDS.MsgID_InitTipsSwitch);
  }

  override onReplay(): void {
    const { playerModel, localPlayerView } = this;
    this.checkerBoard.unscheduleAllCallbacks();
    super.onReplay();
    playerModel.InitModel();
    playerModel.InitOfflinePlayerInfo();
    localPlayerView.initLocalReplayPlayerView();
    localPlayerView.playerManagerCom?.initOfflinePlayer();
    this.gamePanel.resetDiceSeatId = -1;
    AdManager.getInstance().isSaveGame = false;
    this.gameStart();
  }

  /** Only the seat on turn has anything to do. */
  override update(dt: number): void {
    if (!this.gameModel.isFinishGame) this.playerModel.getPlayer(this.gameModel.CurSeat)?.update(dt);
  }

  override getColorIndex(): number {
    return this.gameModel.playerColor - 1;
  }

  /** Everybody at this device rolls the dice that the player has put on. */
  onUseSkin(): void {
    this.playerModel.updateOfflinePlayerDiceSkin();
  }

  // Rolling

  override onDiceClicked(): void {
    const { gameModel } = this;
    const drawn = this.getDiceCountByStatus(gameModel.CurSeat);
    gameModel.LastPrposDiceCount = 0;
    this.setDiceCount(gameModel.CurSeat, gameModel.GMDiceCount > 0 ? gameModel.GMDiceCount : drawn);
  }

  /** Draws the roll of a seat. */
  getDiceCountByStatus(seat: number): number {
    const isRobot = this.playerModel.getPlayer(seat)?.playerType === PLAYER_TYPE.PT_ROBOT;
    return isRobot ? this.CManager.getDiceCountByStatus(seat) : rollAmongPersons(this, seat);
  }

  /** Notes a roll, and throws the die. */
  setDiceCount(seat: number, roll: number): void {
    this.addCastCount(seat);
    this.gameModel.DiceCount[seat] = roll;
    if (roll === this.ContinuousCondition) {
      this.ContinuousRecord = true;
      this.ContinuousTime++;
    } else {
      this.ContinuousTime = 0;
    }
    MirvoFacade.getLogger().info(`setDiceCount seat = ${seat} roll = ${roll} sixes = ${this.ContinuousTime}`);
    this.gamePanel.diceCom?.throwDice();
  }

  /** The die lies still. */
  override onPlayDiceEnd(): void {
    const { gameModel } = this;
    const { CurSeat } = gameModel;
    if (gameModel.isFinishGame) return;
    const roll = gameModel.DiceCount[CurSeat] ?? 0;
    this.playerModel.setPlayerState(CurSeat, PS_PlayDiceEnd);
    if (this.ContinuousRecord) MessageCenter.sendMessage('ShowDiceRecord', [CurSeat, roll]);
    if (this.ContinuousTime >= SIXES_THAT_END_A_TURN) this.nextPlayer();
    else this.playDiceResult(roll);
  }

  /** Lets the seat on turn use its roll, or passes the turn when it cannot. */
  playDiceResult(roll: number, isSix = roll === ConstDefine.DiceCountByTakeOff): void {
    const { gameModel, playerModel, checkerBoard } = this;
    const { CurSeat: seatId } = gameModel;
    const player = playerModel.getPlayer(seatId);
    if (!player) return;
    if (player instanceof Robot) {
      const isDoubled = gameModel.LastPrposDiceCount > 0;
      player.stateMachine.changeState(RobotStates.RS_SelMove, [
        gameModel.DiceCount[seatId] ?? 0,
        seatId,
        isDoubled,
      ]);
      return;
    }
    const inBase = isSix ? checkerBoard.CurStatusCount(Status.Inactive, seatId) : 0;
    const canMove = isSix
      ? checkerBoard.AutoMoveCount(seatId, roll) > 0
      : checkerBoard.CurStatusCount(Status.Active, seatId) > 0;
    if (inBase === 0 && !canMove) {
      this.nextPlayer();
      return;
    }
    player.playerState = inBase > 0 ? PS_TakeOff : PS_SelMove;
    this.onChangeState({ seatId, state: player.playerState, intervalTime: 0 });
  }

  override onChangeState({ seatId, state, intervalTime }: ChangeState): void {
    const player = this.playerModel.getPlayer(seatId);
    if (player instanceof Robot && state === PS_PlayDice) {
      player.stateMachine.changeState(RobotStates.RS_PlayDice, intervalTime);
    }
    this.localPlayerView.changePlayerState(seatId, state);
  }

  // Moving

  override onChessTakeOff({ seatId }: { seatId: number }): void {
    this.checkerBoard.ChessTakeOff(seatId);
  }

  /** Does what leaves no choice, and offers the rest. */
  override onCanAutoMove({ canAutoMove, canAutoTakeOff, seatId, canMoveList }: MoveChoice): void {
    const { checkerBoard } = this;
    this.localEatChessTips(seatId);
    const tokens = canMoveList.values();
    if (canAutoMove && tokens[0]) {
      this.moveToken(seatId, tokens[0].SelfIndex);
      return;
    }
    if (canAutoTakeOff) {
      const inBase = checkerBoard
        .getPlayerChess(seatId)
        .find((chess) => chess.CurrentStatus === Status.Inactive);
      if (inBase) this.TakeOffResult([seatId, inBase.SelfIndex]);
      return;
    }
    for (const chess of tokens) {
      chess.CanClick(seatId, true);
      checkerBoard.showOverlayChess(seatId, chess);
    }
    if (tokens.length === 0 && this.currentRoll !== ConstDefine.DiceCountByTakeOff) this.nextPlayer();
  }

  /** Points at a capture that the roll allows. */
  localEatChessTips(seat: number): void {
    this.guideModel.isCanEatChess(this.checkerBoard, seat, this.currentRoll);
  }

  override onMoveChess({ chessIndex }: { chessIndex: number }): void {
    const seat = this.getCurSeatId();
    const chess = this.checkerBoard.getChess(seat, chessIndex);
    if (chess?.CurrentStatus === Status.Inactive) this.TakeOffResult([seat, chessIndex]);
    else this.moveToken(seat, chessIndex);
  }

  /** Moves a token by the roll of the seat on turn. */
  protected moveToken(seatId: number, planeId: number): void {
    this.checkerBoard.MoveResult({
      seatId,
      planeId,
      events: null,
      eventNum: 0,
      nextTurn: 0,
      step: this.currentRoll,
    });
  }

  override onMoveChessEnd({ seatId, chess }: { seatId: number; chess: Chess }): void {
    this.checkerBoard.onChessArrived(seatId, chess, () => this.dealChessArrived(seatId, chess));
  }

  /** Ends a move: a capture, an arrival or a six earns one more roll. */
  dealChessArrived(seat: number, chess: Chess): void {
    const { gameModel, playerModel, checkerBoard } = this;
    const { CurSeat } = gameModel;
    if (checkerBoard.CurStatusCount(Status.Arrived, CurSeat) === ConstDefine.CHESS_COUNT) {
      this.nextPlayer();
      return;
    }
    this.canKickChess(seat, chess);
    if (gameModel.playerChessArrived) {
      gameModel.playerChessArrived = false;
      if (!this.ContinuousRecord) {
        this.ContinuousRecord = true;
        this.localPlayerView.ShowDiceSprite(CurSeat, this.currentRoll);
      }
    }
    if (this.currentRoll === ConstDefine.DiceCountByTakeOff || playerModel.CanContinueDice) {
      playerModel.CanContinueDice = false;
      playerModel.setPlayerState(CurSeat, PS_PlayDice);
    } else {
      this.nextPlayer();
    }
  }

  protected get currentRoll(): number {
    return this.gameModel.DiceCount[this.gameModel.CurSeat] ?? 0;
  }

  // Passing the turn

  override onNextTurnCast(): void {
    this.nextPlayer();
  }

  override nextPlayer(): void {
    const { gameModel, playerModel } = this;
    this.ContinuousRecord = false;
    if (!playerModel.getPlayer(0)) {
      MirvoFacade.getLogger().info('nextPlayer without players');
      return;
    }
    this.initNextPlayerInfo();
    this.ContinuousTime = 0;
    gameModel.LastPrposDiceCount = 0;
    if (playerModel.winID.length >= gameModel.playerNum) return;
    const next = this.checkWin();
    if (next === undefined) return;
    if (next <= gameModel.CurSeat) playerModel.GameRound++;
    gameModel.PreSeat = gameModel.CurSeat;
    this.onPlayDice({ localSeatId: next, preSeatId: gameModel.PreSeat });
  }

  /** Closes what an item has opened for the last turn. */
  initNextPlayerInfo(): void {
    if (!this.gameModel.isLocalPropsGame()) return;
    UIManager.getInstance().HideWindow(windowID.WindowID_SelectDicePanel);
    this.playerModel.ShowGoldPointAni = false;
  }

  /** The next seat whose player has neither finished nor left; absent when there is none. */
  checkWin(): number | undefined {
    const { CurSeat, playerMaxCount } = this.gameModel;
    for (let step = 1; step <= playerMaxCount; step++) {
      const seat = (CurSeat + step) % playerMaxCount;
      const state = this.playerModel.getPlayer(seat)?.playerState;
      if (state !== undefined && state !== PS_Win && state !== PS_Leave) return seat;
    }
    return undefined;
  }

  override onPlayDice({ localSeatId, preSeatId }: TurnChange): void {
    if (preSeatId >= 0) this.playerModel.setPlayerState(preSeatId, PS_Wait);
    this.gameModel.CurSeat = localSeatId;
    this.playerModel.setPlayerState(localSeatId, PS_PlayDice);
  }

  // Finishing

  override onAllChessArrived({ playerIndex: seat, chess }: { playerIndex: number; chess: Chess }): void {
    const { playerModel } = this;
    const player = playerModel.getPlayer(seat);
    if (!player) return;
    playerModel.CanContinueDice = false;
    player.rank = ++this.finishGameNum;
    player.isWin = 1;
    this.onPlayerFinishedGame(seat);
    playerModel.LocalSaveWinPlayer.push(seat);
    playerModel.winID.splice(player.rank, 0, seat);
    playerModel.setPlayerState(seat, PS_Win);
    this.computerGameOver(seat, chess);
  }

  /** Shows the place of a seat that has finished. */
  override onPlayerFinishedGame(seat: number): void {
    const place = (this.playerModel.getPlayer(seat)?.rank ?? 0) + 1;
    MessageCenter.sendMessage(MessageIDS.MsgID_HideStartPoint, seat, false);
    this.checkerBoard.playerChess?.updatePlayerStateImage(seat, `img_ranking_${place}_playing`, true);
  }

  /** Ends the match when enough players have finished, or every person has. */
  computerGameOver(seat: number, chess: Chess | null): void {
    const { gameModel, playerModel } = this;
    this.updateRemoveButton();
    if (playerModel.winID.length < gameModel.WinNum && !this.isPlayerAllWin()) return;
    placeTheRest(this);
    MessageCenter.sendMessage(MessageIDS.MsgID_SetPlayerShowPropsIcon, [0, seat]);
    chess?.CloseProtectiveCover();
    this.gameOver();
  }

  /** Nobody can be removed once only two are playing. */
  private updateRemoveButton(): void {
    const stillPlaying = this.gameModel.WinNum + 1 - this.playerModel.winID.length;
    const hud = this.gamePanel.checkboardPanel;
    if (stillPlaying <= 2 && hud) hud._removeBtn.active = false;
  }

  isPlayerAllWin(): boolean {
    return hasEveryPersonWon(this);
  }

  override gameOver(): void {
    this.notifyReport(LocalGameOverType.LGOT_Normal);
    this.gameModel.isFinishGame = true;
    this.gamePanel.hideDice();
    MessageCenter.sendMessage(MessageIDS.MsgID_Settle);
    this.showResult(windowID.WindowID_LocalGameOver, resultDelay.local);
  }

  /** Ends a match against the computer when its player, or enough of the others, have finished. */
  computeComputerGameOver(seat: number): void {
    if (this.playerModel.winID.length < this.WinNum && seat !== ConstDefine.MyLocalSeatID) return;
    placeTheOthers(this);
    this.notifyReport(LocalGameOverType.LGOT_Normal);
    this.gameModel.isFinishGame = true;
    this.reportComputer();
    this.showResult(windowID.WindowID_GameOver, resultDelay.computer);
    this.gamePanel.hideDice();
    MessageCenter.sendMessage(MessageIDS.MsgID_Settle);
  }

  /** Another game, or the end of the scene, comes before the result. */
  private showResult(
    id: typeof windowID.WindowID_GameOver | typeof windowID.WindowID_LocalGameOver,
    seconds: number,
  ): void {
    this.checkerBoard.scheduleOnce(() => UIManager.getInstance().ShowWindow(id), seconds);
  }

  /** Counts a result against the computer. */
  reportComputer(): void {}

  // Removing a player

  override onOtherPlayerExit({ localseatID: seat }: { localseatID: number }): void {
    const { gameModel, playerModel, checkerBoard } = this;
    const player = playerModel.getPlayer(seat);
    if (!player || gameModel.isFinishGame) return;
    if (player.playerState === PS_Leave || player.playerState === PS_Win) return;
    const isOnTurn = seat === gameModel.CurSeat;
    if (isOnTurn) this.stopTurn();
    checkerBoard.hidePlayerChessBySeatID(seat);
    this.localPlayerView.initOtherPlayerExit(seat);
    player.playerState = PS_Leave;
    playerModel.leaveID.push(seat);
    gameModel.WinNum--;
    this.updateRemoveButton();
    if (isOnTurn) this.nextPlayer();
    this.computerGameOver(seat, null);
    player.arrivedCount = checkerBoard.CurStatusCount(Status.Arrived, seat);
    const { OT_Normal, OT_Flee } = OverTypeByPlayerExit;
    SNSReport.reportPlayerExit(player.rank === -1 ? OT_Flee : OT_Normal, player);
  }

  /** Drops whatever the seat on turn has begun: its roll, its walk, and the messages that wait for their end. */
  private stopTurn(): void {
    this.gamePanel.diceCom.cancelRoll();
    this.playerModel.CanContinueDice = false;
    MessageCenter.setGlobalCacheMessage(false);
  }

  // Leaving, saving and restoring

  override onExitGame(): void {
    askToLeave(this);
  }

  /** The mode in brackets, as the name of a save begins. */
  getModelName(): string | undefined {
    return modeName(this.gameModel.gameType);
  }

  /** Who leaves is last. */
  initPlayerExitRank(): void {
    const self = this.playerModel.GetSelfInfo();
    if (self && self.rank === -1) self.rank = this.gameModel.playerNum - 1;
  }

  getSaveData(): SavedGame {
    return saveGame(this);
  }

  /** Tells the statistics that the match was saved. */
  notifySaveReport(): void {}

  /** Place of a seat in the lists of a saved game. */
  GetPlayerInfoIndex(seat: number): number {
    return this.gameModel.playerNum === ConstDefine.PLAYER_TWO && seat > 1 ? 1 : seat;
  }

  override onRconnectInfo({ playerInfo }: { playerInfo: SavedGame }): void {
    restoreGame(this, playerInfo);
  }

  /** Goes on with the turn that was interrupted. */
  disposePlayerState(saved: SavedGame, seat: number): void {
    resumeTurn(this, saved, seat);
  }
}
