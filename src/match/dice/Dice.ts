import { UISoundManager } from '@/core/audio/UISoundManager';
import { AudioEffectName } from '@/core/const/AudioEffectName';
import { ConstDefine } from '@/core/const/ConstDefine';
import { PlayerStates } from '@/core/const/PublicEnum';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { TimerManager } from '@/core/util/TimerManager';
import { Animation, Button, Component, type GameNode, registerComponent, type SpriteFrame } from '@/engine';
import type { MatchPanel, StateView } from '../board/partners';
import { rollClips } from './diceClips';
import { faceOf, rollClip, showFace, skinWord } from './faces';

declare module '@/core/event/MessageIDS' {
  interface EventPayloads {
    /** The dice box of a seat is wide for two dice, or narrow. */
    UpdatePlayerDiceSize: [seat: number, isWide: boolean];
  }
}

/** Seconds from the throw to the result, and from there to the end of the roll. */
const seconds = { throw: 0.3, rest: 0.6 };

/**
 * The die of a match. It stands at the seat on turn and only shows: the rules decide the roll, which lies in
 * `DiceCount` when the die has landed.
 */
export class Dice extends Component {
  /** The button to roll with, and the hint to press it. */
  throwBtn!: Button;
  hintNode!: GameNode;
  /** The face at rest, and the one that tumbles or waits. */
  showPoint!: GameNode;
  aniPoint!: GameNode;
  /** The second die of a doubled roll, and its face. */
  doubleDice!: GameNode;
  doubleDiceSpr!: GameNode;

  private readonly gameModel = DataModelManager.getModel('GameInfoModel');
  private readonly playerModel = DataModelManager.getModel('PlayerInfoModel');
  private gamePanel!: MatchPanel;
  /** The value that was shown last, of both dice together. */
  private shown = 0;
  /** It tumbles until the server has told the roll. */
  private isSpinning = false;
  /** No face is to be seen yet. */
  private isTumbling = false;
  /** The timer of the running roll, and what its end lets go. */
  private timer = -1;
  private landed: () => void = () => {};

  Init(_views: StateView, gamePanel: MatchPanel): void {
    this.gamePanel = gamePanel;
    // Not given in the prefab, which would wait for the pictures of all skins.
    this.node.part(Animation).clips = rollClips;
    this.throwBtn = this.node.child('ThrowDice').part(Button);
    this.hintNode = this.node.child('_HintNode');
    this.showPoint = this.node.child('ShowPoints');
    this.aniPoint = this.node.child('Points');
    this.doubleDice = this.node.child('DoubleDice');
    this.doubleDiceSpr = this.node.child('DoubleDice/ShowPoints');
    this.aniPoint.active = false;
    this.doubleDice.active = false;
    const { x, y, angle } = this.gameModel.diceHintPos;
    this.hintNode.setPosition(x, y);
    this.hintNode.rotation = angle;
    this.throwBtn.node.on('click', this.OnDiceClick, this);
    // The match is being left, or another one begins.
    MessageCenter.addListen(this, this.cancelRoll, MessageIDS.MsgID_ChangeSceneBeing);
    MessageCenter.addListen(this, this.cancelRoll, MessageIDS.MsgID_ChangePlay);
    MessageCenter.addListen(this, this.cancelRoll, MessageIDS.MsgID_OnReplayGame);
  }

  override onDisable(): void {
    this.node.stopAllActions();
    this.hintNode.getComponent(Animation)?.stop();
  }

  override onDestroy(): void {
    this.cancelRoll();
  }

  OnDiceClick(): void {
    this.EnableDiceBtn(false);
    MessageCenter.sendMessage(MessageIDS.MsgID_DiceClicked);
  }

  EnableDiceBtn(enabled: boolean): void {
    this.throwBtn.interactable = enabled;
  }

  // Rolling

  /** Shows a roll that is known, and tells the rules when it has ended; then, or when it is cancelled, `landed` runs. */
  throwDice(landed?: () => void): void {
    this.playDiceAnimation(true, landed);
  }

  /** Rolls while the server decides. */
  OnOnlineDiceClick(landed?: () => void): void {
    this.playDiceAnimation(false, landed);
  }

  playDiceAnimation(tellsEnd: boolean, landed = () => {}): void {
    this.playerModel.notePlayerState(this.gameModel.CurSeat, PlayerStates.PS_DiceCourse);
    this.tumble();
    this.landed = landed;
    const end = () => {
      if (tellsEnd) this.gamePanel.gameCtrl?.onPlayDiceEnd();
      landed();
    };
    this.timer = TimerManager.addTimeCallBack(seconds.throw, () => {
      this.showRoll();
      this.timer = TimerManager.addTimeCallBack(seconds.rest, end);
    });
  }

  /** Tumbles until the roll is known and thrown, or the last one stays. */
  spin(): void {
    this.playerModel.notePlayerState(this.gameModel.CurSeat, PlayerStates.PS_DiceCourse);
    this.tumble();
    this.isSpinning = true;
    this.timer = TimerManager.addTimeCallBack(seconds.throw, () => this.spin());
  }

  /** The last roll stays. */
  endSpin(): void {
    if (!this.isSpinning) return;
    this.cancelRoll();
    this.showRoll();
  }

  /** Ends a roll whose player has gone: nothing follows from it. */
  cancelRoll(): void {
    TimerManager.removeTimeCallBack(this.timer);
    this.isSpinning = false;
    this.landed();
  }

  /** Nobody has seen how it went on: the die lies still, and nothing follows from its roll. */
  stopRoll(): void {
    this.cancelRoll();
    if (this.isTumbling) this.showRoll();
  }

  private tumble(): void {
    const { playerModel, isSpinning } = this;
    const sounds = UISoundManager.getInstance();
    this.cancelRoll();
    this.isTumbling = true;
    if (!isSpinning) sounds.playEffect(AudioEffectName.Effect_dice_roll);
    this.EnableDiceBtn(false);
    this.hintNode.active = false;
    this.showPoint.active = false;
    this.aniPoint.active = true;
    if (playerModel.ShowGoldPointAni) sounds.playEffect(AudioEffectName.Effect_prop_lucky_number);
    this.getComponent(Animation)?.play(rollClip(playerModel.ShowGoldPointAni));
    playerModel.ShowGoldPointAni = false;
  }

  /** Shows the roll of the seat on turn, on two dice when it is doubled. */
  showRoll(): void {
    const { gameModel } = this;
    this.isTumbling = false;
    const { CurSeat } = gameModel;
    const roll = gameModel.DiceCount[CurSeat] ?? 0;
    const isDoubled = gameModel.LastPrposDiceCount > 0 || roll > ConstDefine.ControlMaxDiceNum;
    const undo = gameModel.IsShowUndoEntrance() && CurSeat === 0 ? this.gamePanel.undoCom : null;
    if (isDoubled) {
      this.setShowPoint(roll / 2);
      this.SetdoubleDiceSpr(CurSeat, roll / 2);
      undo?.SetDoubleDiceSpr(CurSeat, roll / 2);
    } else {
      this.setShowPoint(roll);
      if (undo) {
        this.SetdoubleDiceSpr(CurSeat, 0);
        undo.SetDoubleDiceSpr(CurSeat, 0);
        undo.setShowPoint(roll);
      }
    }
    this.shown = roll;
  }

  /** Shows the roll again when the server's answer came after the die had landed. */
  correctRoll(): void {
    this.endSpin();
    const { DiceCount, CurSeat } = this.gameModel;
    if (this.showPoint.active && this.shown !== DiceCount[CurSeat]) this.showRoll();
  }

  // Faces

  /** Shows the face after the given one as waiting: 6 and 7 are the idle ones. */
  setAniPoint(point: number): void {
    this.aniPoint.active = true;
    this.aniPoint.scale = 1;
    this.showPoint.active = false;
    showFace(this.aniPoint, this.getDiceSprite(point + 1));
  }

  /** Shows a roll. */
  setShowPoint(point: number): void {
    MessageCenter.sendMessage(MessageIDS.MsgID_InitSelectedBox, [0]);
    this.node.active = true;
    this.aniPoint.active = false;
    this.showPoint.active = true;
    showFace(this.showPoint, this.getDiceSprite(point));
  }

  /** Shows the roll that a lucky number gives; the next one tumbles in gold. */
  setShowGoldDice(point: number): void {
    const face = this.getDiceSprite(point, true);
    this.aniPoint.active = false;
    this.showPoint.active = true;
    showFace(this.showPoint, face);
    showFace(this.doubleDiceSpr, face);
    this.playerModel.ShowGoldPointAni = true;
  }

  /** Shows the second die with a point, or hides it. */
  SetdoubleDiceSpr(seat: number, point: number): void {
    const isShown = point > 0;
    const face = isShown ? this.getDiceSprite(point, this.playerModel.ShowGoldPointAni) : null;
    showFace(this.doubleDiceSpr, face);
    this.doubleDice.active = isShown;
    MessageCenter.sendMessage(MessageIDS.MsgID_UpdatePlayerDiceSize, [seat, isShown], false);
  }

  getDiceSprite(face: number, isGold = false): SpriteFrame | null {
    return faceOf(face, isGold);
  }

  /** The skin of the seat on turn. */
  getAniName(): string {
    return skinWord();
  }
}

registerComponent('Dice', Dice);
