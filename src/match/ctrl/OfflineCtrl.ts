import { ConstDefine, PLAYER_TYPE } from '@/core/const/ConstDefine';
import { PlayerStates, Status } from '@/core/const/PublicEnum';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { SceneManager } from '@/core/scene/SceneManager';
import { LocalManager } from '@/core/storage/LocalManager';
import { UIManager } from '@/core/ui/UIManager';
import { clock } from '@/engine';
import { LocalGameOverType, OverTypeByPlayerExit } from '@/login/reports/SnsType';
import { AdManager } from '@/rewards/AdManager';
import { showRank } from '../board/seatSigns';
import { rollAmongPersons } from '../dice/localDice';
import { GameResultReport } from '../reports/GameResultReport';
import { SNSReport } from '../reports/SNSReport';
import type { SavedGame } from '../save/records';
import { restoreGame, resumeTurn } from '../save/restoreGame';
import { interruptedGame } from '../save/savedGames';
import { saveGame } from '../save/saveGame';
import { beginMatch, endMatch, giveTurn } from '../state/turn';
import type { Chess } from '../token/Chess';
import { ComputerManager } from './ComputerManager';
import { LocalTurnCtrl } from './LocalTurnCtrl';
import { askToLeave, isUnderWay, modeName } from './leaveLocalGame';
import { reportLocalGame, reportSave } from './localReports';
import { placeTheOthers, placeTheRest } from './places';

declare module '@/core/event/MessageIDS' {
  interface EventPayloads {
    InitTipsSwitch: undefined;
  }
}

const { PS_PlayDice, PS_Win, PS_Leave } = PlayerStates;

/** Seconds from the end of a match to its result. */
const resultDelay = { local: 1.5, computer: 1 };

/** What `withComputers` and `withPartners` add to. */
// biome-ignore lint/suspicious/noExplicitAny: TypeScript asks for it where any class may be extended
export type LocalRules = new (...args: any[]) => OfflineCtrl;

/** Runs a match on this device from its start to the last place. */
export class OfflineCtrl extends LocalTurnCtrl {
  /** Rolls without a six since the last one, by seat, while the seat has nothing to move. */
  cantTakeOffTime: number[] = [];
  /** The computer's side of the match. */
  readonly CManager = new ComputerManager(this);
  /** The latest place that was given, from 0; -1 none. */
  finishGameNum = -1;
  /** Against the computer: how many must finish to end the match. */
  WinNum = 1;

  // What a computer player notes in power games

  /** `PS_SelMove` while a chosen roll waits to be used for a move, also when it is a six; else 0. */
  CtrlState = 0;
  /** The computer player has just raised its shield. */
  isUseAvoidKick = false;

  // The match as a whole

  override initMessage(): void {
    super.initMessage();
    MessageCenter.addListen(this, this.onUseSkin, MessageIDS.MsgID_RequestUpdateSkinInfo);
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
    beginMatch(gameModel);
    MessageCenter.sendMessage(MessageIDS.MsgID_UpdatePlayerView, this.getColorIndex(), false);
    this.checkerBoard.showChess();
    this.gamePanel.initGamePanelBg();
    this.ContinuousTime = 0;
    this.finishGameNum = -1;
    giveTurn(gameModel, 0);
    if (!gameModel.reconnectState) this.playerModel.setPlayerState(0, PS_PlayDice);
    gameModel.gameStartTime = clock.now();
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

  /** Draws the roll of a seat. */
  getDiceCountByStatus(seat: number): number {
    const isRobot = this.playerModel.getPlayer(seat)?.playerType === PLAYER_TYPE.PT_ROBOT;
    return isRobot ? this.CManager.getDiceCountByStatus(seat) : rollAmongPersons(this, seat);
  }

  // Finishing

  override onAllChessArrived({ playerIndex: seat, chess }: { playerIndex: number; chess: Chess }): void {
    const { playerModel } = this;
    const player = playerModel.getPlayer(seat);
    // A player was removed, and with him the match ended, while the last token was on its way.
    if (!player || this.gameModel.isFinishGame) return;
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
    showRank(this.checkerBoard, seat, (this.playerModel.getPlayer(seat)?.rank ?? 0) + 1);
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

  /** Only computer players are left; a person who was removed has not finished. */
  isPlayerAllWin(): boolean {
    const persons = this.playerModel
      .players()
      .filter((player) => player.playerType === PLAYER_TYPE.PT_NORMAL);
    return persons.length > 0 && persons.every((player) => player.playerState === PS_Win);
  }

  override gameOver(): void {
    this.notifyReport(LocalGameOverType.LGOT_Normal);
    endMatch(this.gameModel);
    this.gamePanel.hideDice();
    MessageCenter.sendMessage(MessageIDS.MsgID_Settle);
    this.showResult(windowID.WindowID_LocalGameOver, resultDelay.local);
  }

  /** Ends a match against the computer when its player, or enough of the others, have finished. */
  computeComputerGameOver(seat: number): void {
    if (this.playerModel.winID.length < this.WinNum && seat !== ConstDefine.MyLocalSeatID) return;
    placeTheOthers(this);
    this.notifyReport(LocalGameOverType.LGOT_Normal);
    endMatch(this.gameModel);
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
    this.checkerBoard.scheduleOnce(() => UIManager.getInstance().request({ id, isUnasked: true }), seconds);
  }

  /** Counts a result against the computer. */
  reportComputer(): void {
    if (this.gameModel.isFinishGame)
      GameResultReport.reportResult(this.playerModel.winID.includes(ConstDefine.MyLocalSeatID));
  }

  // Removing a player

  override onOtherPlayerExit({ localseatID: seat }: { localseatID: number }): void {
    const { gameModel, playerModel, checkerBoard } = this;
    const player = playerModel.getPlayer(seat);
    if (!player || gameModel.isFinishGame) return;
    if (player.playerState === PS_Leave || player.playerState === PS_Win) return;
    // What still waits, as for the end of a move, is about the seats as they were.
    MessageCenter.endHolds();
    const isOnTurn = seat === gameModel.CurSeat;
    if (isOnTurn) this.gamePanel.diceCom.cancelRoll();
    checkerBoard.hidePlayerChessBySeatID(seat);
    this.localPlayerView.initOtherPlayerExit(seat);
    playerModel.noteLeft(seat);
    playerModel.leaveID.push(seat);
    gameModel.WinNum--;
    this.updateRemoveButton();
    if (isOnTurn) this.nextPlayer();
    this.computerGameOver(seat, null);
    player.arrivedCount = checkerBoard.CurStatusCount(Status.Arrived, seat);
    const { OT_Normal, OT_Flee } = OverTypeByPlayerExit;
    SNSReport.reportPlayerExit(player.rank === -1 ? OT_Flee : OT_Normal, player);
  }

  // Leaving, saving and restoring

  override onExitGame(): void {
    askToLeave(this);
  }

  /** A page in the background may be thrown away, and the match with it. */
  override onPause(paused: boolean): void {
    if (!paused) interruptedGame.drop();
    else if (isUnderWay(this) && !SceneManager.isChanging()) interruptedGame.keep(this.getSaveData());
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
  notifySaveReport(): void {
    reportSave(this);
  }

  override notifyReport(overType: number): void {
    reportLocalGame(this, overType);
  }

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
