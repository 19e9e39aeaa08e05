import { UISoundManager } from '@/core/audio/UISoundManager';
import { AudioEffectName } from '@/core/const/AudioEffectName';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { LocalManager } from '@/core/storage/LocalManager';
import { setText } from '@/core/ui/setText';
import { BoundComponent, type GameNode, registerComponent, Sprite, Toggle } from '@/engine';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { textOf } from '@/text';
import { faceOf, showFace } from './faces';

declare module '@/core/event/MessageIDS' {
  interface EventPayloads {
    /** A roll of this player can be undone for some seconds. */
    OnUndoRoundStart: { seatId: number; canMove: number; nextplayer: number; diceCount: number };
    /** The server has rolled again, and the die is to show it. */
    OnUndoSucc: number;
    UndoDiceClicked: number;
    /** The player has asked to undo his roll. */
    UndoRequested: undefined;
    UndoGemsNotEnough: '';
    /** Rolls left to undo, their price or the gems have changed. */
    RefreshUndoUI: undefined;
    /** The match was restored, perhaps in the seconds in which a roll can be undone. */
    RefreshUndoTime: '';
  }
}

/** Idle faces, before and between this player's turns. */
const faces = { first: 8, waiting: 7 };

/** Sizes and places of the dice in the box: of one, and of two. */
const dice = { one: { size: 42, places: [-99] }, two: { size: 30, places: [-115, -83] } };

/**
 * Lets the player undo a roll for gems: a small die that mirrors his own, the button with the seconds that are
 * left, and a prompt that explains why there is nothing to undo.
 */
export class UndoDice extends BoundComponent {
  _UndoBtn!: GameNode;
  _CountDownSpr!: GameNode;
  _CheckBtn!: GameNode;
  _checkmark!: GameNode;
  _Diamond!: GameNode;
  _Price!: GameNode;
  _UndoSetPrompt!: GameNode;
  _Title!: GameNode;
  _Description!: GameNode;
  _LeftTimes!: GameNode;
  _CloseBtn!: GameNode;
  _CloseMask!: GameNode;
  _SwitchBtn!: GameNode;
  _LeftLabel!: GameNode;
  _DiceBg!: GameNode;
  _ShowPoints!: GameNode;
  _DoublePoints!: GameNode;

  private readonly gameModel = DataModelManager.getModel('GameInfoModel');
  private readonly playerModel = DataModelManager.getModel('PlayerInfoModel');

  override onLoad(): void {
    this.Init();
  }

  Init(): void {
    const isOn = LocalManager.getUndoSwitch();
    this.SetPromptActive(false);
    this._CheckBtn.on('toggle', this.SetIsChecked, this);
    this.toggle.isChecked = isOn;
    this._checkmark.active = isOn;
    this._CountDownSpr.active = false;
    this.flushGem();
    this.ChangeDiceBgSize(false);
    showFace(this._ShowPoints, faceOf(faces.first));
    this.gameModel.isRequestingUndo = false;
    MessageCenter.addListen(this, this.OnUndoRoundStart, MessageIDS.MsgID_OnUndoRoundStart);
    MessageCenter.addListen(this, this.OnUseUndoSucc, MessageIDS.MsgID_OnUndoSucc);
    MessageCenter.addListen(this, this.UndoGemsNotEnough, MessageIDS.MsgID_UndoGemsNotEnough);
    MessageCenter.addListen(this, this.RefreshUndoUI, MessageIDS.MsgID_RefreshUndoUI);
    MessageCenter.addListen(this, this.RefreshUndoTime, MessageIDS.MsgID_RefreshUndoTime);
    MessageCenter.addListen(this, this.onCastResult, MessageIDS.MsgID_CastResult);
    MessageCenter.addListen(this, this.onCastResult, MessageIDS.MsgID_RconnectInfo);
    MessageCenter.addListen(this, this.flushGem, MessageIDS.MsgID_UpdateBackpackItemList);
    this.RefreshUndoTime();
  }

  override onDisable(): void {
    this.onCastResult();
  }

  override update(dt: number): void {
    const { waitRecallCD } = this.gameModel;
    if (this.ring.fillRange > 0 && waitRecallCD > 0) this.ring.fillRange -= dt / waitRecallCD;
  }

  private get ring(): Sprite {
    return this._CountDownSpr.part(Sprite);
  }

  private get toggle(): Toggle {
    return this._CheckBtn.part(Toggle);
  }

  private get gems(): number {
    return DataModelManager.getModel('BackpackDataModel').gemObj.num;
  }

  /** The player could pay for an undo. */
  private get canPay(): boolean {
    return this.gems >= this.gameModel.nextRecallPrice;
  }

  _onUndoBtnTouchEnd(): void {
    this.OnUndoBtnClicked();
  }

  _onCloseBtnTouchEnd(): void {
    this.SetPromptActive(false);
  }

  _onCloseMaskTouchEnd(): void {
    this.SetPromptActive(false);
  }

  // Undoing

  /** A roll is undone when it has been seen: while the die is still in the air, a touch counts for nothing. */
  OnUndoBtnClicked(): void {
    const die = this.gameModel.gameCtrl?.gamePanel.diceCom;
    if (this.ring.fillRange > 0 && die && !die.showPoint.active) return;
    if (this._UndoSetPrompt.active) {
      this.SetPromptActive(false);
      return;
    }
    const { remainRecallNum } = this.gameModel;
    if (this.toggle.isChecked && this.ring.fillRange > 0 && this.canPay && remainRecallNum > 0) {
      this.ReqUndo();
      return;
    }
    this.SetTitleAndDesc(this.toggle.isChecked, this.CheckIsLackGems());
    this.SetPromptActive(true);
    setText(this._LeftTimes, String(remainRecallNum));
  }

  ReqUndo(): void {
    if (this.gameModel.isRequestingUndo) return;
    this.gameModel.isRequestingUndo = true;
    MessageCenter.sendMessage(MessageIDS.MsgID_UndoRequested, undefined, false);
    MirvoFacade.getGameSoManager().requestCast(0, 1, 1);
  }

  /** A roll can be undone from now on. */
  OnUndoRoundStart(): void {
    if (!this.toggle.isChecked) return;
    this.showRing(1);
    this.gameModel.isRequestingUndo = false;
  }

  OnUseUndoSucc(point: number): void {
    this.playerModel.UsedPropsItemID = -1;
    this.gameModel.isRequestingUndo = false;
    MessageCenter.sendMessage(MessageIDS.MsgID_UndoDiceClicked, point, false);
  }

  OnUseUndoFailed(): void {
    this.gameModel.isRequestingUndo = false;
  }

  UndoGemsNotEnough(): void {
    this.SetTitleAndDesc(this.toggle.isChecked, true);
    this.SetPromptActive(true);
    this.OnUseUndoFailed();
    this._CountDownSpr.active = false;
  }

  /** The roll stands, or the match comes anew: a request that has not been answered never will be. */
  onCastResult(): void {
    this.gameModel.isRequestingUndo = false;
    this.ring.fillRange = 0;
    this._CountDownSpr.active = false;
  }

  /** Goes on with the seconds that a restored match has left. */
  RefreshUndoTime(): void {
    const { gameModel } = this;
    const isOwnTurn = gameModel.CurSeat === 0;
    if (isOwnTurn && gameModel.LeftRecallSecond !== 0) {
      this.showRing(gameModel.LeftRecallSecond / gameModel.waitRecallCD);
      gameModel.LeftRecallSecond = 0;
      gameModel.UndoDiceNum = gameModel.DiceCount[0] ?? 0;
    }
    this.SetNodeActive(isOwnTurn && gameModel.CastSecond !== 0);
  }

  private showRing(part: number): void {
    this.ring.fillRange = part;
    this._CountDownSpr.active = true;
  }

  // The switch, the price and the prompt

  SetIsChecked(isChecked: boolean): void {
    UISoundManager.getInstance().playEffect(AudioEffectName.Effect_comm_switch);
    this._checkmark.active = isChecked;
    this._Diamond.active = isChecked;
    LocalManager.setUndoSwitch(isChecked);
    this.SetTitleAndDesc(isChecked, this.CheckIsLackGems());
  }

  SetPromptActive(active: boolean): void {
    this._UndoSetPrompt.active = active;
    this.showSwitch();
  }

  /** Without an undo to be had there is nothing to switch on. */
  private showSwitch(): void {
    this._SwitchBtn.active = this.gameModel.remainRecallNum > 0 && this.canPay;
  }

  SetTitleAndDesc(isChecked: boolean, isLackGems: boolean): void {
    const { remainRecallNum, waitRecallCD } = this.gameModel;
    const canUndo = isChecked && !isLackGems && remainRecallNum > 0;
    const reason =
      remainRecallNum <= 0
        ? 'Desc_Use_Up'
        : isLackGems
          ? 'Lack_Tip'
          : isChecked
            ? 'Desc_Enable'
            : 'Desc_Disable';
    setText(this._Title, textOf(`label_text.Common_Game_Undo_Title_${canUndo ? 'Enable' : 'Disable'}`));
    setText(this._Description, textOf(`label_text.Common_Game_Undo_${reason}`, { num: waitRecallCD }));
  }

  CheckIsLackGems(): boolean {
    return this.gems === 0 || !this.canPay;
  }

  flushGem(): void {
    const { remainRecallNum, nextRecallPrice } = this.gameModel;
    this._Diamond.active = remainRecallNum > 0;
    const price = this.gems === 0 ? textOf('label_text.Common_Game_Undo_Lack') : String(nextRecallPrice);
    setText(this._Price, price);
  }

  RefreshUndoUI(): void {
    this.flushGem();
    this._LeftLabel.active = this.canPay;
    this.showSwitch();
  }

  // The die

  setShowPoint(point: number): void {
    if (this.gameModel.CurSeat === 0) showFace(this._ShowPoints, faceOf(point));
  }

  /** Shows a doubled roll on two dice; without one the second die goes. */
  SetDoubleDiceSpr(seat: number, point: number): void {
    if (seat !== 0) return;
    const { DiceCount, LastPrposDiceCount } = this.gameModel;
    const roll = DiceCount[0] ?? 0;
    const isDoubled = LastPrposDiceCount > 0 || roll > 6;
    const isShown = isDoubled && point > 0;
    if (isDoubled) this.setShowPoint(roll / 2);
    if (isShown) showFace(this._DoublePoints, faceOf(point, this.playerModel.ShowGoldPointAni));
    this.ChangeDiceBgSize(isShown);
  }

  /** Makes room for a second die, or takes it back. The box keeps its size: two are smaller. */
  ChangeDiceBgSize(hasTwo: boolean): void {
    const { size, places } = hasTwo ? dice.two : dice.one;
    this._DoublePoints.active = hasTwo;
    for (const [index, die] of [this._ShowPoints, this._DoublePoints].entries()) {
      die.setSize(size, size);
      die.x = places[index] ?? 0;
    }
  }

  /** Waits for this player's roll. */
  ResetUndoNode(): void {
    this.ChangeDiceBgSize(false);
    showFace(this._ShowPoints, faceOf(faces.waiting));
  }

  SetNodeActive(active: boolean): void {
    this._DiceBg.active = active;
  }
}

registerComponent('UndoDice', UndoDice);
