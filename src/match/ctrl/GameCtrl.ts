import { ConstDefine } from '@/core/const/ConstDefine';
import { GameTypes, PlayerStates } from '@/core/const/PublicEnum';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS, type PayloadOf } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { TimerManager } from '@/core/util/TimerManager';
import type { Component, GameNode } from '@/engine';
import { reportEvent } from '@/login/reports/reportEvent';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import type { Checkerboard } from '../board/Checkerboard';
import type { MatchRules, MoveChoice } from '../board/partners';
import { tokenNamed } from '../board/queries';
import { EventKick } from '../events/EventKick';
import '../guide/ClassicGuideModel';
import { kindOfMatch } from '../state/matchKind';
import type { ChangeState } from '../state/PlayerInfoModel';
import { beginMatch } from '../state/turn';
import type { Chess } from '../token/Chess';
import { countMatch } from './countMatch';
import { ExpEffect, type ExpGain } from './ExpEffect';
import type { GamePanelView, PlayerStateView } from './partners';

/** The turn goes from one seat to another; -1 when nobody had it before. */
export interface TurnChange {
  localSeatId: number;
  preSeatId: number;
}

declare module '@/core/event/MessageIDS' {
  interface EventPayloads {
    Cast: TurnChange;
    /** The button of the die was pressed. */
    DiceClicked: undefined;
    PlayDiceEnd: undefined;
    /** The only token that can move may do so by itself. */
    AutoMove: MoveChoice;
    NextTurnCast: undefined;
    /** The player wants to leave the match. */
    ExitGame: undefined;
    /** Another game at the same table. */
    OnReplayGame: undefined;
    /** A player has left, or was removed. */
    OnOtherExit: { localseatID: number; isFinishedGame: boolean };
    /** One less than the colour index of seat 0. */
    UpdatePlayerView: number;
    /** The match is over. Online it tells the steps of the last move, whose end is awaited. */
    Settle: number | undefined;
    /** A seat whose tokens are all home needs its base no longer. */
    HideStartPoint: number;
  }
}

/**
 * Runs one match: owns its rules, and drives the board, the die and the views of the seats. Whatever a kind of match
 * does not know stays undone here.
 */
export class GameCtrl implements MatchRules {
  /** The roll that counts when it comes in a row. */
  readonly ContinuousCondition = ConstDefine.DiceCountByTakeOff;
  /** How often the seat on turn has rolled it in a row. */
  ContinuousTime = 0;
  ContinuousRecord = false;
  /** This player's take-off is shown already, before the server has answered. */
  isSelTakeOff = false;
  isSelDice = false;
  isSelChess = false;

  readonly playerModel = DataModelManager.getModel('PlayerInfoModel');
  readonly gameModel = DataModelManager.getModel('GameInfoModel');
  readonly gameLocalRecord = DataModelManager.getModel('GameLocalRecordModel');
  readonly guideModel = DataModelManager.getModel('ClassicGuideModel');

  /** The game panel and what it carries; there from `gameInit` on. */
  gameNode!: GameNode;
  gamePanel!: GamePanelView;
  localPlayerView!: PlayerStateView;
  checkerBoard!: Checkerboard;
  private expEffect?: ExpEffect;

  /** Timers that end with the match. */
  protected timerKey = -1;
  protected timerKey1 = -1;

  constructor() {
    // The player may leave before there is a match.
    MessageCenter.addListen(this, this.onExitGame, MessageIDS.MsgID_ExitGame);
  }

  // The match as a whole

  initMessage(): void {
    MessageCenter.addListen(this, this.onPlayDice, MessageIDS.MsgID_Cast);
    MessageCenter.addListen(this, this.onDiceClicked, MessageIDS.MsgID_DiceClicked);
    MessageCenter.addListen(this, this.onPlayDiceEnd, MessageIDS.MsgID_PlayDiceEnd);
    MessageCenter.addListen(this, this.onMoveChess, MessageIDS.MsgID_MoveChess);
    MessageCenter.addListen(this, this.onMoveChessEnd, MessageIDS.MsgID_MoveChessEnd);
    MessageCenter.addListen(this, this.onNextTurnCast, MessageIDS.MsgID_NextTurnCast);
    MessageCenter.addListen(this, this.onChangeState, MessageIDS.MsgID_ChangeState);
    MessageCenter.addListen(this, this.onChessTakeOff, MessageIDS.MsgID_ChessTakeOff);
    MessageCenter.addListen(this, this.onCanAutoMove, MessageIDS.MsgID_AutoMove);
    MessageCenter.addListen(this, this.onRconnectInfo, MessageIDS.MsgID_RconnectInfo);
    MessageCenter.addListen(this, this.onOtherPlayerExit, MessageIDS.MsgID_OnOtherExit);
    MessageCenter.addListen(this, this.onReplay, MessageIDS.MsgID_OnReplayGame);
    MessageCenter.addListen(this, this.onRuChangAniFinished, MessageIDS.MsgID_RuChangAniFinished);
    MessageCenter.addListen(this, this.showGetExpAni, MessageIDS.MsgID_ShowGetExpAni);
    MessageCenter.addListen(this, this.onTakeOffFinished, MessageIDS.MsgID_TakeOffFinished);
    MessageCenter.addListen(this, this.onUndoDiceClicked, MessageIDS.MsgID_UndoDiceClicked);
    MessageCenter.addListen(this, this.OnUndoRoundStart, MessageIDS.MsgID_OnUndoRoundStart);
  }

  /** Takes the game panel's node, sets the board up and begins to listen. */
  gameInit(node: GameNode): void {
    this.gameNode = node;
    this.gamePanel = node.part<Component & GamePanelView>(this.gameModel.gamePanelName);
    this.localPlayerView = node.part<Component & PlayerStateView>('LocalPlayerView');
    this.checkerBoard = node.part<Checkerboard>('Checkerboard');
    this.checkerBoard.initPlayerChess();
    this.checkerBoard.initMapGrid();
    this.expEffect = new ExpEffect(node);
    this.initExpPrefab();
    this.initMessage();
  }

  /** What a match has waited for is of no use to it any more when it has been left meanwhile. */
  protected get isLeft(): boolean {
    return !this.gameNode.isValid || this.gameModel.gameCtrl !== this;
  }

  /** Another game at the same table. */
  onReplay(): void {
    beginMatch(this.gameModel);
    this.checkerBoard.onReplayGame();
  }

  /** Ends everything that the controller hears and waits for. */
  delMessage(): void {
    MessageCenter.delListen(this);
    TimerManager.removeTimeCallBack(this.timerKey);
    TimerManager.removeTimeCallBack(this.timerKey1);
  }

  gameStart(): void {
    beginMatch(this.gameModel);
    if (!this.gameModel.reconnectState) this.countGame();
    this.guideModel.init();
    this.changeAdAndGameCount();
  }

  /** Matches of friends count as such, whatever is played. */
  private countGame(): void {
    const { gameModel, gameLocalRecord } = this;
    const { playType } = DataModelManager.getModel('PrivateRoomModel');
    if (gameModel.isPrivateRoom()) gameLocalRecord.addTypeRecords(GameTypes.GT_FriendToPlay, playType);
    else gameLocalRecord.addTypeRecords(gameModel.gameType);
  }

  /** Every frame, with its seconds. */
  update(_dt: number): void {}

  /** The player leaves the page or the application, or comes back. */
  onPause(_paused: boolean): void {}
  onExitGame(): void {}
  gameOver(): void {}
  onSettle(_lastStep?: number): void {}
  onRuChangAniFinished(): void {}

  /** Takes the match from a saved game, or from the server. */
  onRconnectInfo(_restored: PayloadOf<'RconnectInfo'>): void {}

  // Turns

  /** Gives the turn to a seat. */
  onPlayDice(_turn: TurnChange): void {}
  onDiceClicked(): void {}
  onPlayDiceEnd(): void {}
  onNextTurnCast(): void {}
  nextPlayer(): void {}
  onChangeState(_change: ChangeState): void {}
  onUndoDiceClicked(_roll: number): void {}
  OnUndoRoundStart(_round: PayloadOf<'OnUndoRoundStart'>): void {}

  /** The seat whose tokens are played now. */
  getCurSeatId(): number {
    return this.gameModel.CurSeat;
  }

  /** One less than the colour index of seat 0. */
  getColorIndex(): number {
    return -1;
  }

  addCastCount(seat: number): void {
    const player = this.playerModel.getPlayer(seat);
    if (player) player.CastCount++;
  }

  // Moves

  /** The player has chosen a token. */
  onMoveChess(_choice: { chessIndex: number }): void {}
  onMoveChessEnd(_move: { seatId: number; chess: Chess; nextTurn: number }): void {}
  onChessTakeOff(_offer: { seatId: number }): void {}
  onCanAutoMove(_choice: MoveChoice): void {}

  /** Brings a token from the base to the seat's start square. */
  TakeOffResult([seat, tokenIndex]: readonly [seat: number, tokenIndex: number]): void {
    const { playerModel, checkerBoard } = this;
    playerModel.UsedPropsItemID = -1;
    MessageCenter.sendMessage(MessageIDS.MsgID_InitSelectedBox, [0]);
    if (!tokenNamed(checkerBoard, seat, tokenIndex)) return;
    for (const chess of checkerBoard.getPlayerChess(seat)) {
      chess.CanNotClick();
      checkerBoard.squareOf(chess)?.ChessInSamePos();
    }
    checkerBoard.takeOff(seat, tokenIndex);
  }

  onTakeOffFinished([seat, chess]: readonly [seat: number, chess: Chess]): void {
    this.takeOffFinished(seat, chess);
  }

  /** The token stands on its start square; the seat rolls again at once. */
  takeOffFinished(seat: number, chess: Chess): void {
    chess.SetActive();
    this.boolAvoidKick(seat, chess);
    chess.GridIndex = 0;
    this.playerModel.setPlayerState(seat, PlayerStates.PS_PlayDice, 0, false);
  }

  /** Shows the shield of a token that has one. */
  boolAvoidKick(seat: number, chess: Chess): void {
    if (this.playerModel.getPlayer(seat) && chess.ProtectiveCoverSwitch === 1) chess.OpenProtectiveCover();
  }

  /** Lets a token capture what it has landed on; a capture earns another roll. */
  canKickChess(seat: number, chess: Chess): boolean {
    const captured = this.checkerBoard.squareAt(seat, chess.GridIndex)?.getKickPlayers();
    if (!captured) return false;
    this.playerModel.CanContinueDice = true;
    EventKick.DisposeEvent(this.checkerBoard, seat, captured, chess);
    return true;
  }

  // Seats that finish or leave

  onAllChessArrived(_arrived: { playerIndex: number; chess: Chess }): void {}
  onPlayerFinishedGame(_seat: number): void {}

  onOtherPlayerExit({ localseatID, isFinishedGame }: { localseatID: number; isFinishedGame: boolean }): void {
    const { isFinishGame } = this.gameModel;
    if (!isFinishedGame) this.checkerBoard.otherPlayerExit(localseatID);
    MirvoFacade.getLogger().info(`onOtherPlayerExit seat = ${localseatID} isFinishGame = ${isFinishGame}`);
    if (!isFinishGame) this.localPlayerView.initOtherPlayerExit(localseatID);
  }

  // Experience

  initExpPrefab(): void {
    if (this.earnsExperience()) this.expEffect?.initExpPrefab();
  }

  /** Shows what a capture or an arrival has earned. */
  showGetExpAni(gain: ExpGain): void {
    if (this.earnsExperience()) this.expEffect?.showGetExpAni(gain);
  }

  /** A player who is logged in earns it wherever the others are not his guests on this device. */
  private earnsExperience(): boolean {
    return !this.gameModel.isOfflineGame() && Boolean(this.gameModel.userUin);
  }

  // Statistics

  /** Counts the match for the advertisements after it. */
  changeAdAndGameCount(): void {
    countMatch(this.gameModel);
  }
  /** Tells the host's statistics that the player leaves. */
  quitReport(eventName: `custom_${string}`): void {
    const { playerNum: players, roomData } = this.gameModel;
    const bet = this.gameModel.isOnlineGame() ? roomData?.minbean : undefined;
    reportEvent(eventName, { ...kindOfMatch(), players, bet });
  }
  /** Tells the game's statistics how a local match has ended: a value of `LocalGameOverType`. */
  notifyReport(_overType: number): void {}
}
