/*
 * Turns the state of a seat into calls to the panel, the seat manager and the board; it draws
 * nothing itself. A state leads to the end of a turn, to a roll or to a choice, and after that the
 * undo die is settled. `init` finds these partners and has to run before any state arrives and
 * before the first `update`. Beside this runs the state of play by the server, which is kept in
 * the player model, passed to the panel and timed by the idle warning.
 */
import '../social/friendNotices';
import { UISoundManager } from '@/core/audio/UISoundManager';
import { AudioEffectName } from '@/core/const/AudioEffectName';
import { ConstDefine, PLAYER_TYPE } from '@/core/const/ConstDefine';
import { PlayerStates } from '@/core/const/PublicEnum';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { moderator } from '@/core/ui/moderator';
import { UIManager } from '@/core/ui/UIManager';
import { Component, registerComponent } from '@/engine';
import type { FriendRequest } from '@/social/friends/AddFriendTip';
import type { Checkerboard } from '../board/Checkerboard';
import type { PlayerStateView } from '../ctrl/partners';
import type { GamePanel } from '../panel/GamePanel';
import { IdleWarning } from './IdleWarning';
import type { SeatManager } from './SeatManager';

/**
 * Adds the two messages to the shared table of payloads; `undefined` means that they carry
 * nothing.
 */
declare module '@/core/event/MessageIDS' {
  interface EventPayloads {
    /** The server does not play for this player any more. */
    RefreshTimeout: undefined;
    /** The items can be used, or not. */
    InitSelectArrowNode: undefined;
  }
}

const { PS_Wait, PS_PlayDice, PS_TakeOff, PS_SelMove, PS_Win, PS_Leave } = PlayerStates;

/** Shows what the states of the seats mean: whose turn it is, who may roll, and who may choose a token. */
export class LocalPlayerView extends Component implements PlayerStateView {
  gamePanel!: GamePanel;
  checkerboard!: Checkerboard;
  playerManagerCom: SeatManager | null = null;

  private readonly playerModel = DataModelManager.getModel('PlayerInfoModel');
  private readonly gameModel = DataModelManager.getModel('GameInfoModel');
  private readonly idleWarning = new IdleWarning();
  /** The next roll begins a turn, which is heard. */
  private playerTurnEffect = true;

  init(gamePanel: GamePanel): void {
    this.gamePanel = gamePanel;
    this.checkerboard = this.node.part<Checkerboard>('Checkerboard');
    const name = this.gameModel.playerManagerName;
    // The manager sits on a sibling node, and one name serves for both the node and its component.
    // If either is missing this stays null, and the calls with `?.` do nothing.
    this.playerManagerCom = this.node.parent?.getChildByName(name)?.getComponent<SeatManager>(name) ?? null;
    MessageCenter.addListen(this, this.ShowDiceRecord, 'ShowDiceRecord');
    MessageCenter.addListen(this, this.RefreshTimeout, 'RefreshTimeout');
    const showRequest = (args: FriendRequest) =>
      moderator.open('sequel', { id: windowID.WindowID_AddFriendTip, args });
    MessageCenter.addListen(this, showRequest, MessageIDS.MsgID_AddFriendTips);
  }

  // Turns

  changePlayerState(seat: number, state: number): void {
    if (state === PS_Wait || state === PS_Win || state === PS_Leave) this.endTurn(seat);
    else if (state === PS_PlayDice) this.letRoll(seat);
    else if (state === PS_TakeOff || state === PS_SelMove) this.letChoose(seat, state === PS_TakeOff);
    this.showUndo(seat, state);
  }

  private endTurn(seat: number): void {
    const { gamePanel } = this;
    // One flag serves all seats. A player who rolls, chooses and rolls again with no waiting
    // between hears the sound once.
    this.playerTurnEffect = true;
    if (gamePanel.gameCtrl) gamePanel.gameCtrl.ContinuousRecord = false;
    MessageCenter.sendMessage(MessageIDS.MsgID_SetRequestPropsByOnce, [1, false]);
    this.playerManagerCom?.hideDice(seat);
    gamePanel.hideDice();
  }

  private letRoll(seat: number): void {
    const { gamePanel, playerModel } = this;
    gamePanel.resetDiceAnim(seat);
    this.playerManagerCom?.playDice(seat);
    gamePanel.hideDice();
    gamePanel.showDice(seat);
    if (this.playerTurnEffect) {
      this.playerTurnEffect = false;
      UISoundManager.getInstance().playEffect(AudioEffectName.Effect_player_turn);
      this.uncoverDie(seat);
    }
    // A robot's die is locked, and online only the player's own seat can roll. For a person in an
    // offline game neither branch applies, and the die stays as the calls above have left it.
    if (this.isRobot(seat)) gamePanel.enableDic(false);
    else if (this.gameModel.isOnlineGame()) gamePanel.enableDic(seat === ConstDefine.MyLocalSeatID);
    playerModel.BoolIsShowprompt = false;
  }

  /** What a player was looking at while he waited lies over his die, and over the time that he has. */
  private uncoverDie(seat: number): void {
    // Offline, everyone plays on this device, so each seat counts as here.
    const isHere = !this.gameModel.isOnlineGame() || seat === ConstDefine.MyLocalSeatID;
    if (!isHere || this.isRobot(seat) || this.isTrust) return;
    const windows = UIManager.getInstance();
    windows.HideWindow(windowID.WindowID_InGamePlayerInfo);
    windows.HideWindow(windowID.WindowID_PropsUsedExplainPanel);
  }

  private letChoose(seat: number, canTakeOff: boolean): void {
    this.gamePanel.enableDic(false);
    // The die is locked in every case, but only a person in an offline game is offered tokens from
    // here.
    if (!this.gameModel.isOnlineGame() && !this.isRobot(seat))
      this.checkerboard.ChessSelMove(seat, canTakeOff);
  }

  /** The die that lets a roll be undone is there in the player's own turn. */
  private showUndo(seat: number, state: number): void {
    const { undoCom } = this.gamePanel;
    if (!undoCom || !this.gameModel.IsShowUndoEntrance()) return;
    const isOwn = seat === ConstDefine.MyLocalSeatID;
    // These states decide for every seat: another player's roll hides the die, the own one resets
    // and shows it.
    if (state === PS_PlayDice || state === PS_TakeOff || state === PS_SelMove) {
      if (isOwn) undoCom.ResetUndoNode();
      undoCom.SetNodeActive(isOwn);
    } else if (isOwn && (state === PS_Wait || state === PS_Win || state === PS_Leave)) {
      undoCom.SetNodeActive(false);
      undoCom.ChangeDiceBgSize(false);
    }
  }

  private isRobot(seat: number): boolean {
    // An empty seat gives undefined and so does not count as a robot.
    return this.playerModel.getPlayer(seat)?.playerType === PLAYER_TYPE.PT_ROBOT;
  }

  /** Records a roll beside its seat. */
  ShowDiceSprite(seat: number, point: number): void {
    this.playerManagerCom?.addRecodeDice(seat, point);
  }

  private ShowDiceRecord([seat, point]: readonly [seat: number, point: number]): void {
    this.ShowDiceSprite(seat, point);
  }

  // Seats

  initTeamSign(): void {
    this.playerManagerCom?.initTeamSign();
  }

  /** Shows a seat as left. */
  initOtherPlayerExit(seat: number): void {
    this.playerManagerCom?.onPlayerExit(seat);
  }

  /** Lets every seat wait, for another game. */
  initLocalReplayPlayerView(): void {
    // Goes through the usual change of state, so each seat ends its turn fully and the sound of a
    // turn is ready again.
    for (let seat = 0; seat < this.gameModel.playerMaxCount; seat++) this.changePlayerState(seat, PS_Wait);
  }

  // Items

  /** Closes what the last turn has opened. */
  changeStateCloseWindow(): void {
    const { playerModel } = this;
    const windows = UIManager.getInstance();
    // Asked before the window is withdrawn: the choice of a die is dropped only if its panel was
    // open.
    if (windows.GetWindow(windowID.WindowID_SelectDicePanel)) {
      playerModel.AIDiceControl = -1;
      MessageCenter.sendMessage(MessageIDS.MsgID_InitSelectArrowNode);
    }
    windows.withdraw(windowID.WindowID_SelectDicePanel);
    playerModel.ClearPropsPoint();
    MessageCenter.sendMessage(MessageIDS.MsgID_InitSelectedBox, [0]);
    MessageCenter.sendMessage(MessageIDS.MsgID_InitArrowItem, [0, 0]);
    MessageCenter.sendMessage(MessageIDS.MsgID_LocalPropsPromtPanel, [0, 0]);
    windows.HideWindow(windowID.WindowID_PropsPromtPanel);
  }

  // Play by the server

  /** The server plays for this player (1), or does so no longer. In the background that is nothing new. */
  SetPlayerTrustState(state: number): void {
    if (!this.playerModel.isBackGround) this.takeTrustState(state);
  }

  /**
   * Goes past the test for the background, so the end of play by the server counts there, too.
   */
  RefreshTimeout(): void {
    this.takeTrustState(0);
  }

  get isTrust(): boolean {
    return this.playerModel.TrustState === 1;
  }

  private takeTrustState(state: number): void {
    this.playerModel.TrustState = state;
    // Any report starts the idle time from 0, even one that repeats the present state.
    this.idleWarning.reset();
    this.gamePanel.SetPlayerTrustState(state);
  }

  override update(dt: number): void {
    // Another match begins without it.
    this.gamePanel.SetPlayerTrustState(this.playerModel.TrustState);
    // When the match is finished the time stands still, so no warning comes up over the result.
    if (this.isTrust && !this.gameModel.isFinishGame) this.idleWarning.update(dt);
  }
}

registerComponent('LocalPlayerView', LocalPlayerView);
