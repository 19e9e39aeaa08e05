import { ConstDefine } from '@/core/const/ConstDefine';
import { PlayerStates, RobotStates, Status } from '@/core/const/PublicEnum';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { UIManager } from '@/core/ui/UIManager';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import type { MoveChoice } from '../board/partners';
import { Robot } from '../robot/Robot';
import type { ChangeState } from '../state/PlayerInfoModel';
import { endDoubling, giveTurn, noteRoll } from '../state/turn';
import type { Chess } from '../token/Chess';
import { GameCtrl, type TurnChange } from './GameCtrl';
import { offerRoll } from './offerRoll';

declare module '@/core/event/MessageIDS' {
  interface EventPayloads {
    /** A roll to be recorded beside its seat. */
    ShowDiceRecord: [seat: number, point: number];
  }
}

const { PS_Wait, PS_PlayDice, PS_PlayDiceEnd, PS_Win, PS_Leave } = PlayerStates;

const SIXES_THAT_END_A_TURN = 3;

/** The turns of a match on this device: what a roll allows, what a move earns, and who is next. */
export abstract class LocalTurnCtrl extends GameCtrl {
  // Rolling

  override onDiceClicked(): void {
    const { gameModel } = this;
    const drawn = this.getDiceCountByStatus(gameModel.CurSeat);
    endDoubling(gameModel);
    this.setDiceCount(gameModel.CurSeat, gameModel.GMDiceCount > 0 ? gameModel.GMDiceCount : drawn);
  }

  /** Draws the roll of a seat. */
  abstract getDiceCountByStatus(seat: number): number;

  /** Notes a roll, and throws the die. */
  setDiceCount(seat: number, roll: number): void {
    this.addCastCount(seat);
    noteRoll(this.gameModel, seat, roll);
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
    if (this.isThirdSix) this.nextPlayer();
    else this.playDiceResult(roll);
  }

  /** It moves nothing, and ends the turn. */
  get isThirdSix(): boolean {
    return this.ContinuousTime >= SIXES_THAT_END_A_TURN;
  }

  /** Lets the seat on turn use its roll, or passes the turn when it cannot. */
  playDiceResult(roll: number, canTakeOff = roll === ConstDefine.DiceCountByTakeOff): void {
    const { gameModel } = this;
    const { CurSeat: seatId } = gameModel;
    const player = this.playerModel.getPlayer(seatId);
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
    offerRoll(this, seatId, canTakeOff);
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
      this.moveToken(seatId, tokens[0].SelfIndex, true);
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
  protected moveToken(seatId: number, planeId: number, isAutomatic = false): void {
    this.checkerBoard.MoveResult({
      seatId,
      planeId,
      events: null,
      eventNum: 0,
      nextTurn: 0,
      step: this.currentRoll,
      isAutomatic,
    });
  }

  override onMoveChessEnd({ seatId, chess }: { seatId: number; chess: Chess }): void {
    this.checkerBoard.onChessArrived(seatId, chess, () => this.dealChessArrived(seatId, chess));
  }

  /** Ends a move: a capture, an arrival or a six earns one more roll. */
  dealChessArrived(seat: number, chess: Chess): void {
    const { gameModel, checkerBoard } = this;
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
    this.endMove(this.currentRoll);
  }

  /** What a six, a capture, an arrival or an item has earned comes after so many seconds; else the turn passes. */
  protected endMove(face: number, seconds?: number): void {
    const { gameModel, playerModel } = this;
    const rollsAgain = face === ConstDefine.DiceCountByTakeOff || playerModel.CanContinueDice;
    playerModel.CanContinueDice = false;
    if (rollsAgain) playerModel.setPlayerState(gameModel.CurSeat, PS_PlayDice, seconds);
    else this.nextPlayer();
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
    endDoubling(gameModel);
    if (playerModel.winID.length >= gameModel.playerNum) return;
    const next = this.checkWin();
    if (next === undefined) return;
    if (next <= gameModel.CurSeat) playerModel.GameRound++;
    this.onPlayDice({ localSeatId: next, preSeatId: gameModel.CurSeat });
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
    if (!this.playerModel.getPlayer(localSeatId)) {
      this.nextPlayer();
      return;
    }
    if (preSeatId >= 0) this.playerModel.setPlayerState(preSeatId, PS_Wait);
    giveTurn(this.gameModel, localSeatId, preSeatId);
    this.playerModel.setPlayerState(localSeatId, PS_PlayDice);
  }
}
