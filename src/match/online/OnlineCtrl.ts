import { ConstDefine } from '@/core/const/ConstDefine';
import { PlayerStates, Status } from '@/core/const/PublicEnum';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS, type PayloadOf } from '@/core/event/MessageIDS';
import type { SelfMap } from '@/core/util/SelfMap';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import type { MoveChoice } from '../board/partners';
import { tokenNamed } from '../board/queries';
import { type GameEvent, GameEventType } from '../board/records';
import type { TurnChange } from '../ctrl/GameCtrl';
import type { ChangeState } from '../state/PlayerInfoModel';
import { doubleRoll, giveTurn, noteRoll } from '../state/turn';
import type { Chess } from '../token/Chess';
import { OnlineMatchCtrl } from './OnlineMatchCtrl';
import { type CastResult, fetchAnew, type ServerMove } from './turnNotices';
import { isUndoPossible } from './undo';

declare module '@/core/event/MessageIDS' {
  interface EventPayloads {
    /** A seat moves: whoever is no friend yet may be asked. */
    TipsProfileAddFriens: number;
  }
}

const { PS_Wait, PS_PlayDice, PS_DiceCourse, PS_SelMove, PS_MoveChess, PS_PlayDiceEnd } = PlayerStates;
const SELF = ConstDefine.MyLocalSeatID;

/** What this player's own token has shown before the server answers. */
const shownAhead: readonly number[] = [GameEventType.kick, GameEventType.pick];

/**
 * The turns of an online match. The server decides them; this player's die and tokens go at the touch all the same, and
 * the answer is only compared. While something is animated, the answers wait on the bus.
 */
export class OnlineCtrl extends OnlineMatchCtrl {
  /** The last roll left no choice: the server moves by itself. */
  canAutoMove = false;
  /** Tokens that this player may choose now, by path index. */
  canMoveList: SelfMap<number, Chess> | null = null;
  /** A token was launched since the last change of state. */
  isTakeOff = false;
  /** Whether the player has seen his own last move capture, before the server has said so. */
  protected hasCaptured = false;
  /** Of the last roll: 0 when a move follows, and who is on turn otherwise. */
  canMove = 0;
  nextplayer = -1;

  override initMessage(): void {
    super.initMessage();
    MessageCenter.addListen(this, this.onCastResult, MessageIDS.MsgID_CastResult);
    MessageCenter.addListen(this, this.onMoveResult, MessageIDS.MsgID_MoveResult);
    MessageCenter.addListen(this, this.onTrust, MessageIDS.MsgID_Trust);
    MessageCenter.addListen(this, this.onLaunch, MessageIDS.MsgID_TakeOffResult);
    MessageCenter.addListen(this, this.onUndoRequested, MessageIDS.MsgID_UndoRequested);
    MessageCenter.addListen(this, this.onUndoRefused, MessageIDS.MsgID_UndoGemsNotEnough);
  }

  protected get currentRoll(): number {
    return this.gameModel.DiceCount[this.gameModel.CurSeat] ?? 0;
  }

  /** What the die shows. */
  protected get face(): number {
    return this.currentRoll;
  }

  /** The seat whose tokens another one plays: its own. */
  protected playedBy(seat: number): number {
    return seat;
  }

  override getCurSeatId(): number {
    return this.playedBy(this.gameModel.CurSeat);
  }

  // Turns

  override onPlayDice({ localSeatId, preSeatId }: TurnChange): void {
    const { gameModel, playerModel } = this;
    playerModel.MoveResult = -1;
    giveTurn(gameModel, localSeatId, preSeatId);
    if (preSeatId >= 0) playerModel.setPlayerState(preSeatId, PS_Wait, 0, false);
    if (!playerModel.getPlayer(localSeatId)) return;
    playerModel.notePlayerState(localSeatId, PS_PlayDice);
    this.onChangeState({ seatId: localSeatId, state: PS_PlayDice, intervalTime: 0 });
  }

  override onChangeState({ seatId, state }: ChangeState): void {
    this.isTakeOff = false;
    this.localPlayerView?.changePlayerState(seatId, state);
    if (seatId !== SELF && state === PS_MoveChess) {
      MessageCenter.sendMessage(MessageIDS.MsgID_TipsProfileAddFriens, seatId);
    }
  }

  /** Gives the turn on, or lets the same seat roll again. */
  protected passTurn(seat: number, nextTurn: number): void {
    if (nextTurn === -1) this.playerModel.setPlayerState(seat, PS_Wait);
    else if (nextTurn !== seat) this.onPlayDice({ localSeatId: nextTurn, preSeatId: seat });
    else this.playerModel.setPlayerState(seat, PS_PlayDice, 0, false);
  }

  // Rolling

  override onDiceClicked(): void {
    const { gameModel } = this;
    if (gameModel.CurSeat !== SELF) return;
    // A second touch, or one that chose an item before, has waited until the die was free.
    if (this.playerModel.getPlayerState(SELF) === PS_DiceCourse) return;
    if (this.playerModel.TrustState === 1) {
      this.gamePanel.enableDic(true);
      return;
    }
    gameModel.UndoDiceNum = 0;
    this.addCastCount(SELF);
    const announced = gameModel.preDiceCounts.pop();
    this.isSelDice = announced !== undefined;
    if (announced !== undefined) noteRoll(gameModel, SELF, announced);
    this.requestCast();
    if (this.isSelDice) this.showOwnRoll();
    // On a slow line a token may be out of its base before the server has told the roll that it has earned.
    else this.gamePanel.diceCom.spin();
  }

  /** Asks the server for the roll; items go with it in power games. */
  protected requestCast(): void {
    MirvoFacade.getGameSoManager().requestCast(0, Number(isUndoPossible()), 0);
  }

  /** Throws the die without waiting for the server. */
  private showOwnRoll(): void {
    this.gamePanel.diceCom.OnOnlineDiceClick(MessageCenter.hold());
  }

  onCastResult({ seatId, canMove, nextplayer, diceCount }: CastResult): void {
    const { gameModel } = this;
    this.takeRoll(seatId, canMove, nextplayer, diceCount);
    if (seatId !== SELF) this.isSelDice = false;
    if (this.isSelDice) {
      this.isSelDice = false;
      this.onPlayDiceEnd();
      return;
    }
    if (seatId === SELF) gameModel.preDiceCounts.pop();
    this.gamePanel.diceCom.throwDice(MessageCenter.hold());
  }

  private takeRoll(seat: number, canMove: number, nextplayer: number, point: number): void {
    giveTurn(this.gameModel, seat);
    this.takeFace(seat, point);
    this.canMove = canMove;
    this.nextplayer = nextplayer;
  }

  /** A roll that an item doubles stays doubled when it is undone. */
  private takeFace(seat: number, point: number): void {
    const { gameModel } = this;
    if (gameModel.LastPrposDiceCount > 0) doubleRoll(gameModel, point, seat);
    else noteRoll(gameModel, seat, point);
  }

  override onPlayDiceEnd(): void {
    this.recordRoll();
    this.checkerBoard.OnCastResultMove(this.gameModel.CurSeat, this.canMove, this.nextplayer);
  }

  /** From the first roll that earns another one the rolls of a turn stand beside the seat. */
  private recordRoll(): void {
    this.isSelChess = false;
    this.isSelTakeOff = false;
    if (this.earnsRoll()) this.ContinuousRecord = true;
    if (this.ContinuousRecord) this.localPlayerView.ShowDiceSprite(this.gameModel.CurSeat, this.face);
  }

  protected earnsRoll(): boolean {
    return this.currentRoll === this.ContinuousCondition;
  }

  /** This player's roll waits for some seconds: he may undo it. */
  override OnUndoRoundStart({ seatId, canMove, nextplayer, diceCount }: PayloadOf<'OnUndoRoundStart'>): void {
    this.takeRoll(seatId, canMove, nextplayer, diceCount);
    if (!this.isSelDice) this.showOwnRoll();
    this.isSelDice = true;
    this.recordRoll();
    this.gameModel.UndoDiceNum = diceCount;
  }

  /** The player pays for an undo: nobody knows yet what it brings. */
  onUndoRequested(): void {
    this.gamePanel.diceCom.spin();
  }

  /** The roll stays. */
  onUndoRefused(): void {
    this.gamePanel.diceCom.endSpin();
  }

  /** The server has rolled again. */
  override onUndoDiceClicked(point: number): void {
    const { gameModel } = this;
    if (gameModel.CurSeat !== SELF) return;
    this.takeFace(SELF, point);
    gameModel.preDiceCounts.pop();
    this.showOwnRoll();
  }

  // Choosing a token

  override onChessTakeOff({ seatId }: { seatId: number }): void {
    if (this.gameModel.CurSeat === SELF) this.checkerBoard.ChessTakeOff(seatId);
  }

  /** What leaves no choice the server does; the rest this player chooses. */
  override onCanAutoMove({ canAutoMove, canAutoTakeOff, seatId, canMoveList }: MoveChoice): void {
    const { checkerBoard } = this;
    this.canAutoMove = canAutoMove;
    if (canAutoMove || canAutoTakeOff) {
      for (const chess of checkerBoard.getPlayerChess(seatId)) {
        chess.CanNotClick();
        this.closeShieldAtHome(chess);
      }
      this.canMoveList = null;
      return;
    }
    if (this.gameModel.CurSeat !== SELF) return;
    this.canMoveList = canMoveList;
    for (const chess of canMoveList.values()) {
      chess.CanClick(seatId, true);
      if (this.playerModel.TrustState === 0) checkerBoard.showOverlayChess(seatId, chess);
      this.closeShieldAtHome(chess);
    }
  }

  /** A token at home needs no shield any more. */
  protected closeShieldAtHome(chess: Chess): void {
    if (chess.GridIndex >= this.gameModel.playerMaxGrid - 1) chess.CloseProtectiveCover();
  }

  /** The player has chosen: his token goes at once. */
  override onMoveChess({ chessIndex }: { chessIndex: number }): void {
    const { checkerBoard } = this;
    const seat = this.getCurSeatId();
    const chess = tokenNamed(checkerBoard, seat, chessIndex);
    if (!chess) return;
    for (const other of checkerBoard.getPlayerChess(seat)) other.CanNotClick();
    if (chess.CurrentStatus === Status.Inactive) {
      this.TakeOffResult([seat, chessIndex]);
      this.isSelTakeOff = true;
      MirvoFacade.getGameSoManager().requestTakeOff(chessIndex);
      return;
    }
    this.selfClickMoveChess(seat, chess, this.currentRoll);
    MirvoFacade.getGameSoManager().requestMove(chessIndex);
  }

  // Moving

  /** The server launches a token, which this player has seen leave already, unless his choice came too late. */
  onLaunch(told: readonly [seat: number, tokenIndex: number]): void {
    const [seat, token] = told;
    if (seat !== SELF || !(this.isSelTakeOff || this.isSelChess)) this.TakeOffResult(told);
    else if (tokenNamed(this.checkerBoard, this.playedBy(seat), token)?.CurrentStatus === Status.Inactive)
      fetchAnew();
  }

  override TakeOffResult(launched: readonly [seat: number, tokenIndex: number]): void {
    this.canMoveList = null;
    this.isTakeOff = true;
    super.TakeOffResult(launched);
  }

  /** Walks the chosen token before the server has confirmed it. When the server plays, its moves are shown. */
  protected selfClickMoveChess(seat: number, chess: Chess, steps: number): void {
    if (this.playerModel.TrustState !== 0) return;
    this.isSelChess = true;
    this.checkerBoard.walkAhead(seat, chess, steps, () => this.selfMoveEnd(seat, chess));
  }

  protected selfMoveEnd(seat: number, chess: Chess): void {
    this.hasCaptured = this.canKickChess(seat, chess);
  }

  onMoveResult(told: ServerMove): void {
    const move = { ...told, seatId: this.playedBy(told.seatId) };
    const isOwn = told.seatId === SELF;
    // He has launched a token too late, or the board has missed whose turn it is.
    if (told.seatId !== this.gameModel.CurSeat || (isOwn && this.isSelTakeOff)) fetchAnew();
    else if (isOwn && this.isSelChess && !this.canAutoMove) this.checkMoveResult(move);
    else this.checkerBoard.MoveResult(move);
  }

  /** Compares the server's move with the one that was shown, and goes on. */
  protected checkMoveResult({ seatId, planeId, events, nextTurn, posIndex }: ServerMove): void {
    const { checkerBoard, gameModel } = this;
    this.isSelChess = false;
    const chess = tokenNamed(checkerBoard, seatId, planeId);
    if (!chess) return;
    const captures = events.some(({ Type }) => Type.tvalue === GameEventType.kick);
    if (posIndex !== chess.GridIndex || captures !== this.hasCaptured) {
      MirvoFacade.getLogger().error(
        `token ${planeId} stands at ${chess.GridIndex}, captures: ${this.hasCaptured}; the server says ${posIndex}, ${captures}`,
      );
      fetchAnew();
    }
    this.closeShieldAtHome(chess);
    const left = events.filter((event) => !this.isShown(event));
    checkerBoard.noteEvents(left, left.length);
    checkerBoard.DisposeEvent(chess, seatId);
    this.passTurn(gameModel.CurSeat, nextTurn);
  }

  /** What this player's own move has brought about before the answer. */
  protected isShown({ Type }: GameEvent): boolean {
    return shownAhead.includes(Type.tvalue);
  }

  /** A move that the server has ordered is over. */
  override onMoveChessEnd({
    seatId,
    chess,
    nextTurn,
  }: {
    seatId: number;
    chess: Chess;
    nextTurn: number;
  }): void {
    const { playerModel, gameModel, checkerBoard } = this;
    const { CurSeat } = gameModel;
    MessageCenter.sendMessage(MessageIDS.MsgID_SetPlayerShowPropsIcon, [0, seatId]);
    this.closeShieldAtHome(chess);
    checkerBoard.DisposeEvent(chess, seatId);
    if (nextTurn !== -1 && nextTurn !== CurSeat) {
      playerModel.ShowGoldPointAni = false;
      playerModel.Shown = false;
    }
    this.passTurn(CurSeat, nextTurn);
  }

  // Play by the server

  onTrust({ trustState }: { trustState: number }): void {
    const { gameModel, playerModel, checkerBoard } = this;
    if (!this.localPlayerView) return;
    this.localPlayerView.SetPlayerTrustState(trustState);
    if (this.guideModel.isNeedPrompt) this.guideModel._isLoaded = trustState === 0;
    const state = playerModel.getPlayerState(SELF);
    if (trustState !== 0 || gameModel.CurSeat !== SELF) return;
    if (state !== PS_PlayDiceEnd && state !== PS_SelMove) return;
    for (const chess of this.canMoveList?.values() ?? []) chess.CanClick(chess.seatId, true);
    if (!this.isTakeOff && this.currentRoll === ConstDefine.DiceCountByTakeOff)
      checkerBoard.ChessTakeOff(this.getCurSeatId());
  }
}
