import { ConstDefine } from '@/core/const/ConstDefine';
import { keptItems } from '@/core/const/itemKinds';
import { GameTypes, PlayerStates, Status } from '@/core/const/PublicEnum';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { UIManager } from '@/core/ui/UIManager';
import { TimerManager } from '@/core/util/TimerManager';
import type { MoveChoice } from '../../board/partners';
import { OfflineCtrl } from '../../ctrl/OfflineCtrl';
import { EventPick } from '../../events/EventPick';
import type { ChangeState } from '../../state/PlayerInfoModel';
import { endDoubling } from '../../state/turn';
import type { Chess } from '../../token/Chess';
import { itemView, loadPowerPrefabs } from '../rules/powerPrefabs';
import { endSuggestions } from '../suggestions';
import type { PropsComponent } from '../view/PropsComponent';

declare module '@/core/event/MessageIDS' {
  interface EventPayloads {
    /** The game has come to a scene of its tutorial; the first number tells what has happened. */
    PlayerMoveChessEnd: [event: number, scene: number];
    /** Points at the player's tokens: shown or not, in the base (1) or on the way (0). */
    GuideArrowBaseNode: [isShown: number, inBase: number];
  }
}

const { PS_PlayDice, PS_TakeOff, PS_Wait } = PlayerStates;
const { MyLocalSeatID, DiceCountByTakeOff: SIX, PLAYER_FOUR } = ConstDefine;

/** The squares of the four items, by kind from 1, and where the one that is picked up appears again. */
const squares = [10, 21, 34, 47];
const NEXT_SQUARE = 30;

/** The roll that a doubled five gives. */
const DOUBLED_FIVE = 10;

/** The opponent that runs into the player's shield, and his rolls. */
const attacker = { seat: 1, rolls: [6, 1] } as const;

const seconds = { found: 1, opponentRolls: 0.5, launch: 1.5, attack: 1 };

/** Of the turns that pass: from here the player shields himself, and is attacked. */
const Turn = { shield: 4, attack: 5 };

/** A game with a script that teaches the power items; its window tells the player what to do. */
export class NewHandGuideCtrl extends OfflineCtrl {
  private propsCom: PropsComponent | null = null;
  /** Turns that have passed. */
  private guideTimes = 0;
  /** The window is there, so that the player knows what he leaves. */
  private canExit = false;

  override initMessage(): void {
    super.initMessage();
    MessageCenter.addListen(this, this.onEventPick, MessageIDS.MsgID_EventPick);
  }

  // The start

  override gameStart(): void {
    super.gameStart();
    this.gamePanel.enableDic(false);
    this.gamePanel.hideHintNode(false);
    this.gameModel.initPanelFinished = false;
    const release = MessageCenter.hold();
    loadPowerPrefabs(() => {
      this.begin();
      release();
    });
  }

  private begin(): void {
    const { gameModel, gameNode } = this;
    if (this.isLeft) return;
    const letGo = () => {
      this.canExit = true;
      // From now on the window tells what to do.
      this.guideModel.hideTips(0);
    };
    UIManager.getInstance().ShowWindow(windowID.WindowID_NewHandGuide, undefined, null, letGo, false, letGo);
    this.propsCom = itemView(gameNode, gameModel.propsComponentName, this);
    gameModel.ItemPosInfo = squares.map((ItemPos, index) => ({
      ItemPos,
      ItemID: index + 1,
      ItemType: index + 1,
    }));
    for (const kind of keptItems) {
      this.playerModel.GetSelfInfo()?.setItemIdPropsCount(kind, 1);
      MessageCenter.sendMessage(MessageIDS.MsgID_InitSelfProps, [kind, 1, MyLocalSeatID]);
    }
    this.propsCom.initPropsItem();
    gameModel.initPanelFinished = true;
  }

  override onExitGame(): void {
    if (!this.canExit) return;
    this.gameModel.chooseMode(GameTypes.GT_Online);
    this.playerModel.ExitGame(() => UIManager.getInstance().ShowWindow(windowID.WindowID_OnlineSelectPanel));
  }

  // Rolling

  /** The player rolls by hand only where the script has told him to. */
  letRoll(isTold = true): void {
    this.gamePanel.enableDic(isTold);
    this.gamePanel.hideHintNode(isTold);
  }

  override onDiceClicked(): void {
    const { gameModel, playerModel } = this;
    const drawn = this.getDiceCountByStatus(gameModel.CurSeat);
    const roll =
      playerModel.controlPoint || 2 * gameModel.LastPrposDiceCount || gameModel.GMDiceCount || drawn;
    this.setDiceCount(gameModel.CurSeat, roll);
  }

  override onPlayDiceEnd(): void {
    const { gameModel } = this;
    endSuggestions();
    if (this.ContinuousRecord) this.localPlayerView.ShowDiceSprite(gameModel.CurSeat, this.face);
    this.playDiceResult(this.currentRoll, this.currentRoll === SIX && gameModel.LastPrposDiceCount === 0);
  }

  private get face(): number {
    return this.gameModel.LastPrposDiceCount || this.currentRoll;
  }

  override playDiceResult(roll: number, canTakeOff?: boolean): void {
    const { gameModel, playerModel } = this;
    // The attacker's token leaves its base by itself.
    const isScripted = gameModel.CurSeat === attacker.seat && roll === SIX;
    if (!isScripted) super.playDiceResult(roll, canTakeOff);
    playerModel.controlPoint = 0;
    if (gameModel.CurSeat !== MyLocalSeatID) return;
    if (roll === SIX) this.point(1, 1);
    else if (roll === DOUBLED_FIVE) this.point(1, 0);
  }

  private point(isShown: number, inBase: number): void {
    MessageCenter.sendMessage(MessageIDS.MsgID_GuideArrowBaseNode, [isShown, inBase]);
  }

  // Moving

  /** The player moves his first token by himself. */
  override onCanAutoMove(choice: MoveChoice): void {
    const isOwnMove = this.currentRoll === DOUBLED_FIVE;
    super.onCanAutoMove({ ...choice, canAutoMove: choice.canAutoMove && !isOwnMove });
  }

  override localEatChessTips(): void {}

  override onMoveChess(choice: { chessIndex: number }): void {
    if (this.gameModel.CurSeat === MyLocalSeatID) this.point(0, 0);
    super.onMoveChess(choice);
  }

  override takeOffFinished(seat: number, chess: Chess): void {
    super.takeOffFinished(seat, chess);
    MessageCenter.sendMessage(MessageIDS.MsgID_PlayerMoveChessEnd, [seat, 7]);
  }

  override dealChessArrived(seat: number, chess: Chess): void {
    const { gameModel, playerModel, checkerBoard } = this;
    const { CurSeat } = gameModel;
    MessageCenter.sendMessage(MessageIDS.MsgID_SetPlayerShowPropsIcon, [0, seat]);
    MessageCenter.sendMessage(MessageIDS.MsgID_UpdatePlayerDiceBgSize, [seat, false]);
    const square = checkerBoard.squareOf(chess);
    const found = square?.IsGetProps(seat);
    if (square && found) EventPick.DisposeEvent(checkerBoard, seat, found, square.ID - 1);
    this.canKickChess(seat, chess);
    const rollsAgain = this.face === SIX || playerModel.CanContinueDice;
    endDoubling(gameModel);
    playerModel.CanContinueDice = false;
    if (rollsAgain) playerModel.setPlayerState(CurSeat, PS_PlayDice);
    else this.nextPlayer();
  }

  private onEventPick([seat, itemId, count, square]: readonly [number, number, number, number]): void {
    MessageCenter.sendMessage(MessageIDS.MsgID_PlayerMoveChessEnd, [5, 10]);
    this.propsCom?.deletePropsLocalView(itemId, square);
    this.propsCom?.localGetPropsItemAni(itemId, seat);
    this.propsCom?.addPropsLocalView(itemId, NEXT_SQUARE);
    this.timerKey = TimerManager.addTimeCallBack(seconds.found, () =>
      MessageCenter.sendMessage(MessageIDS.MsgID_GetPropsAni, [itemId, count, seat]),
    );
  }

  // Turns

  override onChangeState({ seatId, state }: ChangeState): void {
    this.localPlayerView.changePlayerState(seatId, state);
    this.letRoll(false);
    MessageCenter.sendMessage(MessageIDS.MsgID_SetItemBtnAni, [seatId, state]);
  }

  override nextPlayer(): void {
    const { gameModel, playerModel } = this;
    endDoubling(gameModel);
    this.ContinuousTime = 0;
    this.ContinuousRecord = false;
    this.guideTimes++;
    gameModel.GMDiceCount = gameModel.guideDicePoint[this.guideTimes] ?? 0;
    if (this.guideTimes > Turn.attack) return;
    const preSeatId = gameModel.CurSeat;
    const localSeatId = (preSeatId + 1) % PLAYER_FOUR;
    if (localSeatId === 0) playerModel.GameRound++;
    if (this.guideTimes === Turn.shield) {
      MessageCenter.sendMessage(MessageIDS.MsgID_PlayerMoveChessEnd, [4, 11]);
    }
    if (this.guideTimes === Turn.attack) gameModel.GMDiceCount = attacker.rolls[0];
    this.onPlayDice({ localSeatId, preSeatId });
    if (localSeatId !== MyLocalSeatID) this.rollFor(localSeatId, seconds.opponentRolls);
    if (this.guideTimes === Turn.attack) this.attack();
  }

  private rollFor(seat: number, delay: number): void {
    this.checkerBoard.scheduleOnce(() => {
      if (this.gameModel.CurSeat === seat) MessageCenter.sendMessage(MessageIDS.MsgID_DiceClicked);
    }, delay);
  }

  /** Brings the attacker's token out, and onto the square of the player's shielded one. */
  private attack(): void {
    const { gameModel, playerModel, checkerBoard } = this;
    const isReady = () => playerModel.getPlayerState(attacker.seat) !== PS_Wait;
    checkerBoard.scheduleOnce(() => {
      if (!isReady() || checkerBoard.CurStatusCount(Status.Active, attacker.seat) > 0) return;
      // Otherwise the launch would offer the choice to the player.
      playerModel.notePlayerState(attacker.seat, PS_TakeOff);
      this.TakeOffResult([attacker.seat, 0]);
      gameModel.GMDiceCount = attacker.rolls[1];
      MessageCenter.sendMessage(MessageIDS.MsgID_PlayerMoveChessEnd, [1, 12]);
      this.rollFor(attacker.seat, seconds.attack);
    }, seconds.opponentRolls + seconds.launch);
  }
}
