import { ConstDefine } from '@/core/const/ConstDefine';
import { Status } from '@/core/const/PublicEnum';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import type { SelfMap } from '@/core/util/SelfMap';
import { Component, type GameNode, type Point, registerComponent } from '@/engine';
import '../guide/ClassicGuideModel';
import type { Chess } from '../token/Chess';
import * as arrivals from './arrivals';
import * as captures from './captures';
import * as choices from './choices';
import type { MapGrid } from './MapGrid';
import * as moves from './moves';
import type { PlayerChess } from './PlayerChess';
import type { MatchPanel, MatchRules, SeatViews, StateView } from './partners';
import * as queries from './queries';
import type { GameEvent, SeatSnapshot } from './records';
import * as reset from './reset';
import * as restore from './restore';
import { loadRibbons, playRibbon, resetRibbon } from './ribbons';
import { forgetPlaces, showLeft, showLoser, showWinner } from './seatSigns';
import { settleServerMove } from './serverMove';
import { join, layOut, makeTokens } from './setUp';
import { offerShortcut } from './shortcut';

/** Seconds before which no token comes home. */
const FIRST_ARRIVAL = 1;

/**
 * The board of a match: its squares, the seats' paths over them, and every movement of a token. It decides no
 * rule of the game: the rules tell it of rolls and moves, and hear what follows from them.
 * A path index counts a token's steps from its start square, which is 0.
 */
export class Checkerboard extends Component {
  // Everybody may read these fields. Each is changed in one file, which asks for it with `Own`.

  // Changed in `setUp`
  readonly gamePanel!: MatchPanel;
  readonly localPlayerView!: StateView;
  /** The views of all seats; absent in a scene without them. */
  readonly playerManagerCom: SeatViews | null = null;
  readonly playerModel = DataModelManager.getModel('PlayerInfoModel');
  readonly gameModel = DataModelManager.getModel('GameInfoModel');
  readonly guideModel = DataModelManager.getModel('ClassicGuideModel');
  /** The tokens of all seats; absent until the match is set up. */
  readonly playerChess: PlayerChess | null = null;
  /** By seat, the places of its tokens in the base. */
  readonly beginPos: readonly (readonly Point[])[] = [];
  /** Holds the squares and every token on them; absent until the match is set up. */
  readonly mapPoint: GameNode | null = null;
  readonly grids: readonly MapGrid[] = [];
  /** By seat and path index, the ids of the squares. */
  readonly playerGrids: readonly (readonly number[])[] = [];

  // Changed in `moves`
  /** The token that walks or leaves its base. */
  readonly curChess: Chess | null = null;
  /** The step of the walk, from 1. */
  readonly moveAnitTime: number = 1;
  /** What the server's move brings about when it has ended, and how many of it count. */
  readonly gameEvents: readonly GameEvent[] = [];
  readonly eventNum: number = 0;
  /** Ends the waiting of messages for the token that moves. */
  readonly letGo: () => void = () => {};

  // Changed in `seatSigns`
  /** Seats that have finished, and the place of the next one that loses. */
  readonly winPlayerCount: number = 0;
  readonly losePlayerRank: number = 0;
  /** Hide the bases of players who have just left. */
  readonly leaving: readonly (() => void)[] = [];

  // Changed in `ribbons`
  /** The ribbons for one token, and for the last one of a seat, that has come home; absent until they are loaded. */
  readonly chessArrivedAnimNode: GameNode | null = null;
  readonly allChessArrivedAnim: GameNode | null = null;

  /** The rules of the running match. */
  get gameCtrl(): MatchRules | null | undefined {
    return this.gamePanel.gameCtrl;
  }

  // Setup, in this order

  /** Joins the board with its game panel. */
  init(gamePanel: MatchPanel): void {
    join(this, gamePanel);
    forgetPlaces(this);
    MessageCenter.addListen(this, this.OnRefreshPanel, 'RefreshPanel');
    MessageCenter.addListen(this, this.OnCreateShortcut, 'CreateShortcut');
    MessageCenter.addListen(this, this.ChessProtectiveCover, MessageIDS.MsgID_ChessProtectiveCover);
    MessageCenter.addListen(this, this.hidePlayerChessBySeatID, MessageIDS.MsgID_RemovePlayer);
    MessageCenter.addListen(this, this.onShowPlayerRank, MessageIDS.MsgID_ShowPlayerRank);
    MessageCenter.addListen(this, this.onReplayGame, MessageIDS.MsgID_ChangePlay);
    this.scheduleOnce(() => loadRibbons(this), FIRST_ARRIVAL);
  }

  /** Makes the tokens. */
  initPlayerChess(): void {
    if (!this.playerChess) makeTokens(this);
  }

  /** Makes the squares and the paths. */
  initMapGrid(): void {
    if (!this.mapPoint) layOut(this);
  }

  // Tokens and squares

  getChess(seat: number, index: number): Chess | undefined {
    return this.playerChess?.getChess(seat, index);
  }

  /** The four tokens of a seat; none before they are made. */
  getPlayerChess(seat: number): readonly Chess[] {
    return this.playerChess?.playerChess[seat] ?? [];
  }

  /** The square of a seat's path. */
  squareAt(seat: number, pathIndex: number): MapGrid | undefined {
    return this.grids[(this.playerGrids[seat]?.[pathIndex] ?? 0) - 1];
  }

  /** The square to which a token's path index belongs. */
  squareOf(chess: Chess): MapGrid | undefined {
    return this.squareAt(chess.ChessColor, chess.GridIndex);
  }

  /** How many tokens of a seat have a status. */
  CurStatusCount(status: Status, seat: number): number {
    return queries.statusCount(this, status, seat);
  }

  /** How many tokens of a team have a status; absent for team 0, which is none. */
  TeamCurStatusCount(status: Status, teamCode: number): number | undefined {
    return queries.teamStatusCount(this, status, teamCode);
  }

  /** How many tokens of a seat could go so many steps. */
  AutoMoveCount(seat: number, steps: number): number {
    return queries.movable(this, seat, steps).length;
  }

  /** How many tokens of a seat the current roll can move. */
  getPlayerCanMoveList(seat: number): number {
    return this.AutoMoveCount(seat, queries.currentRoll(this));
  }

  /** The tokens of a seat that the current roll can move, by path index: of those on one square only one. */
  getCanMoveList(seat: number): SelfMap<number, Chess> {
    return queries.canMoveList(this, seat);
  }

  // What the power items ask for

  /** Tokens on the ring. */
  getNoSafePosChessList(seat: number): Chess[] {
    return queries.activeWhere(this, seat, (index, lastOfRing) => index <= lastOfRing);
  }

  /** Tokens for which a six leads home. */
  getCanUseSixDicecontrolFinishList(seat: number): Chess[] {
    return queries.activeWhere(this, seat, (index, lastOfRing) => index === lastOfRing);
  }

  /** Tokens that one roll can bring home. */
  getCanUseDicecontrolFinishList(seat: number): Chess[] {
    return queries.activeWhere(this, seat, (index, lastOfRing) => index >= lastOfRing);
  }

  /** Tokens, in the base too, that no single roll brings home. */
  getNoCanUseDicecontrolFinishList(seat: number): Chess[] {
    const lastOfRing = this.gameModel.gridRoundCount - 2;
    return this.getPlayerChess(seat).filter((chess) => chess.GridIndex < lastOfRing);
  }

  /** Tokens that have room for any doubled roll. */
  getCanUseDoubleChessList(seat: number): Chess[] {
    return queries.activeWhere(this, seat, (index) => index <= ConstDefine.CanUseDoubleGridIndex);
  }

  // After a roll

  /** The die has shown a roll of an online match: the seat chooses a token, or another seat is on turn. */
  OnCastResultMove(seat: number, skipReason: number, nextSeat: number): void {
    choices.afterOnlineRoll(this, seat, skipReason, nextSeat);
  }

  /** Tells the rules what the current roll lets a seat do. */
  ChessSelMove(seat: number, isCanTakeOff: boolean): void {
    choices.offerRoll(this, seat, isCanTakeOff);
  }

  /** Offers the tokens in a seat's base. */
  ChessTakeOff(seat: number): void {
    choices.offerBase(this, seat);
  }

  /** Moves the other tokens on an offered token's square aside. */
  showOverlayChess(_seat: number, chess: Chess): void {
    choices.clearTheWay(this, chess);
  }

  // Moves

  /** Starts a move; `MsgID_MoveChessEnd` tells its end. */
  MoveResult(move: moves.Move): void {
    moves.startMove(this, move);
  }

  /** Walks this player's token before the server has confirmed the move; `then` goes on when it stands there. */
  walkAhead(seat: number, chess: Chess, steps: number, then: () => void): void {
    moves.walkAhead(this, seat, chess, steps, then);
  }

  /** Walks a token the rest of so many steps; `MsgID_MoveChessEnd` tells the end. */
  ChessMoveAni(seat: number, chess: Chess, steps: number, nextTurn: number): void {
    moves.walk(this, seat, chess, steps, () => moves.tellEnd(seat, chess, nextTurn));
  }

  /** Lets `curChess` hop to the next square of a seat's path. */
  moveEvent(seat: number, onStep: () => void, steps: number): void {
    moves.hop(this, seat, onStep, steps);
  }

  /** Launches a token from its base; `MsgID_TakeOffFinished` tells the end. */
  takeOff(seat: number, index: number): void {
    moves.takeOff(this, seat, index);
  }

  /** Hangs a node below another one; it keeps its place and angle on the screen. */
  changeParent(node: GameNode, newParent: GameNode | null): void {
    moves.changeParent(node, newParent);
  }

  // The end of a move

  /** Ends a move that was decided here; `then` goes on with it, unless the match is over. */
  onChessArrived(seat: number, chess: Chess, then: () => void): void {
    arrivals.settleLocalMove(this, seat, chess, then);
  }

  /** Notes what the server says that the present move brings about. */
  noteEvents(events: readonly GameEvent[], eventNum: number): void {
    moves.noteEvents(this, events, eventNum);
  }

  /** Ends a move of the server with all that it brings about. */
  DisposeEvent(chess: Chess, seat: number): void {
    settleServerMove(this, chess, seat);
  }

  /** Tells a beginner that his token is safe. */
  safeGridTip(chess: Chess): void {
    arrivals.safeGridTip(this, chess);
  }

  // Captures and arrivals

  /** Where a token on this square is knocked to: 1 right, -1 left, 2 down, -2 up. */
  getKickAnim(seat: number, chess: Chess): number {
    return captures.kickDirection(this, seat, chess);
  }

  /** Knocks a token over and sends it home. */
  getUnderAttackAnim(direction: number, chess: Chess, farthest: Chess): void {
    captures.knockBack(this, direction, chess, farthest);
  }

  /** Sends a captured token home, backwards over its path. */
  ReturnBeginPoint(chess: Chess): void {
    captures.returnHome(this, chess);
  }

  /** The way back to the start square, and from there into the base. */
  ReturnBPAni(chess: Chess): void {
    captures.walkBack(this, chess);
  }

  /** One square back. */
  moveToBeginPoint(chess: Chess, then: () => void): void {
    captures.stepBack(this, chess, then);
  }

  /** Stops the sound of the way home as soon as it has lasted long enough. */
  StopReturnEffect(): void {
    captures.cutReturnSound();
  }

  /** Shows and counts that a token of a seat has come home. */
  PlayerChessArrive(seat: number): void {
    arrivals.celebrate(this, seat);
  }

  updatePlayerChessArrivedCount(seat: number): void {
    arrivals.countArrival(this, seat);
  }

  oneChessArrivedAni(): void {
    playRibbon(this.chessArrivedAnimNode);
  }

  allPlayerChessArrivedAni(): void {
    playRibbon(this.allChessArrivedAnim);
  }

  resetChessArriveAnim(): void {
    resetRibbon(this.chessArrivedAnimNode);
    resetRibbon(this.allChessArrivedAnim);
  }

  // Beginning anew, and restoring a match

  /** Shows the tokens of all players in their bases. */
  showChess(): void {
    reset.showTokens(this);
  }

  /** Takes the board from the server's snapshot. */
  onReconnect(records: readonly SeatSnapshot[]): void {
    restore.reconnect(this, records);
  }

  /** Puts the tokens where a snapshot says. */
  initReconnectPlayerChess(records: readonly SeatSnapshot[]): void {
    restore.restoreSeats(this, records);
  }

  updateChessStatus(seat: number, chess: Chess, status: Status, pathIndex: number): void {
    restore.placeToken(this, seat, chess, status, pathIndex);
  }

  /** Shows whose turn it is, and what he may do. */
  updateGameStatus(): void {
    restore.restoreTurn(this);
  }

  /** Stops all that moves, and empties the squares. */
  OnRefreshPanel(): void {
    this.OnRefreshPanel1();
    this.OnRefreshPanel2();
  }

  /** Stops all that moves or is to come. */
  OnRefreshPanel1(): void {
    this.unscheduleAllCallbacks();
    this.letGo();
    this.OnRefreshChess();
    this.resetChessArriveAnim();
  }

  /** Stops all tokens. */
  OnRefreshChess(): void {
    reset.stopTokens(this);
  }

  /** Empties the squares. */
  OnRefreshPanel2(): void {
    reset.clearSquares(this);
  }

  /** Clears the board for another game. */
  onReplayGame(): void {
    reset.clearBoard(this);
  }

  /** Returns a seat's tokens to the base, and hides them. */
  hidePlayerChessBySeatID(seat: number): void {
    reset.removeTokens(this, seat);
  }

  /** A player has left: his tokens go, and his seat shows it for a while. */
  otherPlayerExit(seat: number): void {
    this.hidePlayerChessBySeatID(seat);
    if (this.playerChess) this.initOtherPlayerExitIcon(seat);
  }

  initOtherPlayerExitIcon(seat: number): void {
    showLeft(this, seat);
  }

  /** Shows the place of a seat that did not finish. */
  onShowPlayerRank([seat, rank]: readonly [seat: number, rank?: number]): void {
    showLoser(this, seat, rank);
  }

  /** Shows the place of a seat that has finished. */
  OnPlayerFinishedGame(seat: number): void {
    showWinner(this, seat);
  }

  /** Raises (1) or drops the shields of a seat. */
  ChessProtectiveCover([seat, flag]: readonly [seat: number, flag: number]): void {
    for (const chess of this.getPlayerChess(seat)) {
      if (flag === 1) chess.OpenProtectiveCover();
      else chess.CloseProtectiveCover();
    }
  }

  /** Offers to put the game on the home screen. */
  OnCreateShortcut(): void {
    offerShortcut();
  }

  /** Shows all tokens of seat 0 at home, as the tutorial needs it. */
  OneArrived(): void {
    const last = this.gameModel.playerMaxGrid - 1;
    for (const chess of this.getPlayerChess(0)) this.updateChessStatus(0, chess, Status.Arrived, last);
  }
}

registerComponent('Checkerboard', Checkerboard);
