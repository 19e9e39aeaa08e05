import { CommonCfgModel } from '@/core/config/CommonCfgModel';
import { ConstDefine, PLAYER_TYPE } from '@/core/const/ConstDefine';
import { type Held, itemKinds, keptItems } from '@/core/const/itemKinds';
import { GameTypes, PlayerStates, Status } from '@/core/const/PublicEnum';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { toast } from '@/core/ui/toast';
import { TimerManager } from '@/core/util/TimerManager';
import { textOf } from '@/text';
import { member, type UsedItem } from '../../board/records';
import { OfflineCtrl } from '../../ctrl/OfflineCtrl';
import { EventPick } from '../../events/EventPick';
import { EventRoundItem } from '../../events/EventRoundItem';
import type { SavedGame } from '../../save/records';
import type { ChangeState } from '../../state/PlayerInfoModel';
import { endDoubling } from '../../state/turn';
import type { Chess } from '../../token/Chess';
import { endSuggestions } from '../suggestions';
import type { PropsComponent } from '../view/PropsComponent';
import { explainFirstUse } from './firstUse';
import { firstKinds, firstSquares, nextSquare } from './itemSquares';
import { itemView, loadPowerPrefabs } from './powerPrefabs';
import { readItems, readStock, type SavedPowerGame, saveItems } from './savedItems';

const { PS_PlayDice, PS_DiceCourse } = PlayerStates;
const { DoubleCastData, ControlCastData } = ConstDefine.PropsType;
const { DiceCountByTakeOff: SIX, CHESS_COUNT, MyLocalSeatID } = ConstDefine;

/** Seconds until the bar shows what was found, and until a computer player rolls behind its new shield. */
const seconds = { found: 1, shielded: 2 };

/** A power game on one device: items lie on the ring, are picked up and used before a roll. */
export class PropsOfflineCtrl extends OfflineCtrl {
  /** The tokens have appeared; the items follow them. */
  ruChangAniFinished = false;
  /** 1 once the items lie on the board, -1 before. */
  delayShowGameStartPanel = -1;
  /** Whether items are suggested to people. */
  showTips = true;
  propsCom: PropsComponent | null = null;

  override initMessage(): void {
    super.initMessage();
    MessageCenter.addListen(this, this.onUseProps, MessageIDS.MsgID_LocalPlayerUseProps);
    MessageCenter.addListen(this, this.onEventPick, MessageIDS.MsgID_EventPick);
  }

  // The start

  override gameStart(): void {
    super.gameStart();
    this.loadPropsResource();
  }

  private loadPropsResource(): void {
    this.gameModel.initPanelFinished = false;
    // Turns wait until the items can be shown.
    const release = MessageCenter.hold();
    loadPowerPrefabs((hasCome) => {
      if (hasCome) this.loadPrefabFinished();
      else if (!this.isLeft) this.leaveWithoutItems();
      release();
    });
  }

  /** The line is gone, and there is nothing to play with. */
  private leaveWithoutItems(): void {
    this.playerModel.ExitGame(() => toast(textOf('AlertText.Common_Netword_Fail')));
  }

  protected loadPrefabFinished(): void {
    const { gameModel, gameNode } = this;
    if (this.isLeft) return;
    this.InitFirstProps();
    this.propsCom = itemView(gameNode, gameModel.propsComponentName, this);
    this.propsCom.hideItems();
    if (this.ruChangAniFinished) this.showItems();
    gameModel.initPanelFinished = true;
    this.propsCom.initFirstLocalPropPromt();
    this.addPropsComputerNumber();
  }

  override onRuChangAniFinished(): void {
    this.ruChangAniFinished = true;
    if (this.propsCom && this.gameModel.initPanelFinished && this.delayShowGameStartPanel < 0)
      this.showItems();
  }

  private showItems(): void {
    this.ruChangAniFinished = false;
    this.delayShowGameStartPanel = 1;
    this.propsCom?.initPropsItem();
  }

  /** Lays the items out anew, and takes everybody's away. */
  private InitFirstProps(): void {
    const { gameModel, playerModel } = this;
    playerModel.specialPoint = firstSquares(gameModel);
    const kinds = firstKinds(playerModel.specialPoint.length);
    gameModel.ItemPosInfo = playerModel.specialPoint.map((ItemPos, index) => {
      const kind = kinds[index] as number;
      return { ItemPos, ItemType: kind, ItemID: kind };
    });
    for (const { seatId } of playerModel.players()) this.setStock(seatId, () => 0);
  }

  /** A beginner's first games against the computer begin with some items. */
  private addPropsComputerNumber(): void {
    const { gameModel, guideModel } = this;
    const { PowerWin, AllTotal } = DataModelManager.getModel('PersonalInfoModel');
    if (gameModel.gameType !== GameTypes.GT_PropsComputer) return;
    if (PowerWin >= ConstDefine.POWER_WIN_GAME || AllTotal >= ConstDefine.ALL_TOTAL_WIN_GAME) return;
    this.CManager.initRobotTipSwitch();
    if (!guideModel.isRobotTips() || gameModel.LocalPropsTipsSwitch !== 1) return;
    const gift = CommonCfgModel.getCommonDataByKey<{ isOpen: boolean; PropsNum: number }>(
      'GiveNewComputerUserProps',
    );
    if (gift?.isOpen && gift.PropsNum) this.setStock(MyLocalSeatID, () => gift.PropsNum);
  }

  /** Gives a seat so many items of each kind that it can keep. */
  private setStock(seat: number, countOf: (held: Held) => number): void {
    const player = this.playerModel.getPlayer(seat);
    for (const kind of keptItems) {
      const count = countOf(itemKinds[kind].held);
      player?.setItemIdPropsCount(kind, count);
      MessageCenter.sendMessage(MessageIDS.MsgID_InitLocalPlayerProps, [kind, count, seat]);
    }
  }

  // Rolling

  /** A chosen roll holds over a forced one, and that over the drawn one, which is drawn all the same. */
  override onDiceClicked(): void {
    const { gameModel, playerModel } = this;
    const seat = gameModel.CurSeat;
    endDoubling(gameModel);
    endSuggestions();
    MessageCenter.sendMessage(MessageIDS.MsgID_SetItemBtnAni, [seat, PS_DiceCourse]);
    const drawn = this.getDiceCountByStatus(seat);
    const roll = playerModel.controlPoint || gameModel.GMDiceCount || drawn;
    playerModel.controlPoint = 0;
    const player = playerModel.getPlayer(seat);
    const isWatched =
      this.isUseAvoidKick && player?.playerType === PLAYER_TYPE.PT_ROBOT && player.AvoidKickSwitch;
    if (!isWatched) {
      this.setDiceCount(seat, roll);
      return;
    }
    this.timerKey1 = TimerManager.addTimeCallBack(seconds.shielded, () => {
      const isStillOnTurn = gameModel.CurSeat === seat && player.playerState === PS_PlayDice;
      if (isStillOnTurn && !gameModel.isFinishGame) this.setDiceCount(seat, roll);
    });
  }

  /** Uses an item of a seat. All but the shield roll the die at once. */
  onUseProps([kind, seat]: readonly [kind: number, seat: number]): void {
    const player = this.playerModel.getPlayer(seat);
    if (!player) return;
    if (player.playerType !== PLAYER_TYPE.PT_ROBOT) explainFirstUse(kind, this.playerModel.controlPoint);
    EventRoundItem.DisposeEvent(this.checkerBoard, seat, this.useItem(kind));
  }

  private useItem(kind: number): UsedItem {
    const ID = member(kind);
    if (kind === ControlCastData) {
      const Point = member(this.playerModel.controlPoint);
      this.onDiceClicked();
      return { ID, RoundItemData: { ControlCastData: { Point } } };
    }
    if (kind === DoubleCastData) {
      this.onDiceClicked();
      return { ID, RoundItemData: { DoubleCastData: { Point: member(this.currentRoll) } } };
    }
    return { ID, RoundItemData: {} };
  }

  override onPlayDiceEnd(): void {
    const { gameModel } = this;
    if (gameModel.isFinishGame) return;
    endSuggestions();
    const { face } = this;
    if (this.ContinuousRecord) this.localPlayerView.ShowDiceSprite(gameModel.CurSeat, face);
    if (this.isThirdSix) this.nextPlayer();
    else this.playDiceResult(face, face === SIX && gameModel.LastPrposDiceCount === 0);
  }

  /** What the die shows: half of a doubled roll. */
  protected get face(): number {
    return this.gameModel.LastPrposDiceCount || this.currentRoll;
  }

  // Turns

  override onChangeState(change: ChangeState): void {
    super.onChangeState(change);
    const { seatId, state } = change;
    if (state === PS_PlayDice) {
      this.dropOldShield(seatId);
      this.startRoll(seatId);
    }
    MessageCenter.sendMessage(MessageIDS.MsgID_SetItemBtnAni, [seatId, state]);
    this.localPlayerView.changeStateCloseWindow();
    if (this.isShowTips(seatId, state)) this.propsCom?.showPromt(seatId);
  }

  /** A shield lasts until its seat begins its next turn; another roll of the same turn keeps it. */
  protected dropOldShield(seat: number): void {
    const { playerModel } = this;
    if (playerModel.getPlayer(seat)?.PlayerRound === playerModel.GameRound) return;
    MessageCenter.sendMessage(MessageIDS.MsgID_ShowAvoidKickProps, [seat, 0]);
  }

  protected startRoll(seat: number): void {
    endDoubling(this.gameModel);
    // An item whose roll moved nothing is not the next token's.
    this.playerModel.UsedPropsItemID = -1;
    MessageCenter.sendMessage(MessageIDS.MsgID_SetRequestPropsByOnce, [1, true]);
    MessageCenter.sendMessage(MessageIDS.MsgID_UpdatePlayerDiceBgSize, [seat, false], false);
  }

  protected isShowTips(seat: number, state: number): boolean {
    const isPerson = this.playerModel.getPlayer(seat)?.playerType !== PLAYER_TYPE.PT_ROBOT;
    return this.showTips && this.gameModel.LocalPropsTipsSwitch === 1 && state === PS_PlayDice && isPerson;
  }

  override dealChessArrived(seat: number, chess: Chess): void {
    MessageCenter.sendMessage(MessageIDS.MsgID_SetPlayerShowPropsIcon, [0, seat]);
    if (chess.GridIndex >= this.gameModel.playerMaxGrid - 1) chess.CloseProtectiveCover();
    if (this.isSeatFinished()) {
      this.nextPlayer();
      return;
    }
    this.settleSquare(seat, chess);
    this.endMove(this.face);
  }

  /** The seat on turn has brought all its tokens home. */
  protected isSeatFinished(): boolean {
    return this.checkerBoard.CurStatusCount(Status.Arrived, this.gameModel.CurSeat) === CHESS_COUNT;
  }

  /** An item never shares its square: a token finds one, or captures, or neither. */
  protected settleSquare(seat: number, chess: Chess): void {
    const { gameModel, checkerBoard } = this;
    const square = checkerBoard.squareOf(chess);
    const found = square?.IsGetProps(gameModel.CurSeat);
    if (square && found) EventPick.DisposeEvent(checkerBoard, seat, found, square.ID - 1);
    else if (!this.canKickChess(seat, chess) && gameModel.playerChessArrived) {
      gameModel.playerChessArrived = false;
      if (gameModel.LastPrposDiceCount === 0) this.recordRoll(gameModel.CurSeat);
    }
  }

  /** Begins to record the rolls of the turn, unless they are recorded already. */
  protected recordRoll(seat: number): void {
    if (this.ContinuousRecord) return;
    this.ContinuousRecord = true;
    this.localPlayerView.ShowDiceSprite(seat, this.face);
  }

  // Finding items

  /** A seat has found an item; another of its kind appears elsewhere. */
  onEventPick([seat, itemId, , square]: readonly [number, number, number, number]): void {
    this.propsCom?.deletePropsLocalView(itemId, square);
    const player = this.playerModel.getPlayer(seat);
    if (!player) return;
    player.addPickItemCount(itemId);
    this.addProps(itemId, this.generateOneDiffPos(square), this.fliesToCorner(seat, itemId));
    this.timerKey = TimerManager.addTimeCallBack(seconds.found, () => {
      const count = player.getItemIdPropsCount(itemId) ?? 0;
      MessageCenter.sendMessage(MessageIDS.MsgID_GetPropsAni, [itemId, count, seat]);
      MessageCenter.sendMessage(MessageIDS.MsgID_InitSelfProps, [itemId, count, seat]);
    });
  }

  /** Whether the find is shown on its way to the seat's corner; else it flies into the bar. */
  protected fliesToCorner(_seat: number, _itemId: number): boolean {
    return true;
  }

  private addProps(itemId: number, square: number, fliesToCorner: boolean): void {
    if (fliesToCorner) this.propsCom?.localGetPropsItemAni(itemId, this.gameModel.CurSeat);
    this.propsCom?.addPropsLocalView(itemId, square);
  }

  /** Finds a free square in place of one, and notes it. */
  private generateOneDiffPos(picked: number): number {
    const { playerModel, checkerBoard } = this;
    const { specialPoint } = playerModel;
    const isTaken = (square: number) =>
      specialPoint.includes(square) || (checkerBoard.grids[square]?.ChessCount ?? 0) > 0;
    const next = nextSquare(this.gameModel, isTaken);
    playerModel.specialPoint = [...specialPoint.filter((square) => square !== picked), next];
    return next;
  }

  // Leaving and ending

  override onOtherPlayerExit(exit: { localseatID: number; isFinishedGame: boolean }): void {
    super.onOtherPlayerExit(exit);
    this.propsCom?.removePlayer(exit.localseatID);
  }

  /** Another game lays its items out when its tokens have appeared. */
  override onReplay(): void {
    this.delayShowGameStartPanel = -1;
    this.ruChangAniFinished = false;
    super.onReplay();
  }

  // Saving and restoring

  override getSaveData(): SavedGame {
    return saveItems(super.getSaveData(), this.gameModel, this.playerModel);
  }

  override onRconnectInfo({ playerInfo }: { playerInfo: SavedGame }): void {
    const { gameModel, playerModel } = this;
    const saved: SavedPowerGame = playerInfo;
    const items = readItems(saved, gameModel);
    if (items) {
      gameModel.ItemPosInfo = items.ItemPosInfo;
      playerModel.specialPoint = items.specialPoint;
      gameModel.LocalPropsTipsSwitch = items.LocalPropsTipsSwitch;
      endDoubling(gameModel, items.LastPrposDiceCount);
      playerModel.ShowGoldPointAni = items.ShowGoldPointAni;
    }
    super.onRconnectInfo({ playerInfo });
    this.initPropsGamePanel(saved);
    this.showRestored();
    super.disposePlayerState(saved, this.getCurSeatId());
    MessageCenter.sendMessage(MessageIDS.MsgID_InitTipsSwitch);
  }

  /** The turn goes on when the items are back as well. */
  override disposePlayerState(): void {}

  /** Gives every player what he had. */
  protected initPropsGamePanel(saved: SavedPowerGame): void {
    const { gameModel, playerModel } = this;
    for (let index = 0; index < gameModel.playerNum; index++) {
      const stock = readStock(saved, index);
      const player = playerModel.getPlayer(playerModel.GetSeatId(index));
      if (!stock || !player) continue;
      const rollsNow = player.seatId === gameModel.CurSeat && player.playerState === PS_PlayDice;
      const hasEnded = rollsNow && stock.PlayerRound !== playerModel.GameRound;
      player.AvoidKickSwitch = stock.AvoidKickSwitch && !hasEnded;
      player.PlayerRound = stock.PlayerRound;
      if (player.AvoidKickSwitch) this.showShields(player.seatId);
      this.setStock(player.seatId, (held) => stock[held] ?? 0);
    }
  }

  protected showShields(seat: number): void {
    MessageCenter.sendMessage(MessageIDS.MsgID_ChessProtectiveCover, [seat, 1], false);
  }

  private showRestored(): void {
    const { gameModel, playerModel, propsCom } = this;
    const { CurSeat } = gameModel;
    this.delayShowGameStartPanel = 1;
    propsCom?.hideItems();
    propsCom?.initPropsItem();
    propsCom?.onChangeState({ seatId: CurSeat, state: PS_PlayDice });
    MessageCenter.sendMessage(MessageIDS.MsgID_SetItemBtnAni, [CurSeat, PS_PlayDice]);
    propsCom?.closePropsIcon();
    gameModel.CutBackstage = 1;
    if (playerModel.ShowGoldPointAni) this.gamePanel.diceCom.setShowGoldDice(this.face);
  }
}
