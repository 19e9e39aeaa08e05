import { UISoundManager } from '@/core/audio/UISoundManager';
import { AudioEffectName } from '@/core/const/AudioEffectName';
import { ConstDefine } from '@/core/const/ConstDefine';
import { PlayerStates } from '@/core/const/PublicEnum';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { toast } from '@/core/ui/toast';
import { UIBaseWindow } from '@/core/ui/UIBaseWindow';
import { type Animation, type GameNode, registerComponent } from '@/engine';
import { textOf } from '@/text';
import { hasTwoSixes } from '../rules/twoSixes';
import { faceTheSeat } from './faceTheSeat';

declare module '@/core/const/windowID' {
  interface WindowArgs {
    WindowID_SelectDicePanel: undefined;
  }
}

const SIX = ConstDefine.ControlMaxDiceNum;
const FAINT = 90;

/** The player chooses what he rolls. */
export class SelectDicePanel extends UIBaseWindow {
  /** Keeps touches off the match; one closes the window. */
  mask!: GameNode;
  /** By face, from 1. */
  faces!: GameNode[];
  arrow!: Animation;

  private readonly game = DataModelManager.getModel('GameInfoModel');
  private readonly roster = DataModelManager.getModel('PlayerInfoModel');

  override InitWindowOnLoad(): void {
    super.InitWindowOnLoad();
    this.mask.on('touchend', this.close, this);
    for (const [index, face] of this.faces.entries()) face.on('click', () => this.choose(index + 1), this);
    MessageCenter.addListen(this, this.pointAtFace, MessageIDS.MsgID_InitSelectArrowNode);
  }

  override ShowWindow(): void {
    super.ShowWindow();
    this.pointAtFace();
    faceTheSeat(this.node);
    const six = this.faces.at(-1);
    if (six) six.opacity = this.isTurnAtStake(SIX) ? FAINT : 255;
  }

  /** A third six in a row would take the item, and the turn with it. */
  private isTurnAtStake(face: number): boolean {
    const { gameCtrl } = this.game;
    return face === SIX && gameCtrl !== undefined && hasTwoSixes(gameCtrl);
  }

  /** Points at the face that a suggestion is about. */
  private pointAtFace(): void {
    const { roster, game, arrow } = this;
    if (roster.AIDiceControl === game.playerMaxGrid - 1) roster.AIDiceControl = roster.controlPoint;
    // What takes a token out of the base is a six.
    const face = Math.min(roster.AIDiceControl, ConstDefine.ControlMaxDiceNum);
    const target = this.faces[face - 1];
    arrow.node.active = target !== undefined;
    if (!target) return;
    arrow.node.setPosition(target.x, target.y);
    arrow.play();
  }

  private choose(face: number): void {
    if (this.isTurnAtStake(face)) {
      toast(textOf('Tips.Tips_Game__ThreeSixSkip'));
      return;
    }
    this.close();
    UISoundManager.getInstance().playEffect(AudioEffectName.Effect_prop_dice);
    // The turn may have gone on meanwhile.
    if (this.roster.getPlayerState(this.game.CurSeat) !== PlayerStates.PS_PlayDice) return;
    MessageCenter.sendMessage(MessageIDS.MsgID_RequestUseControlProps, [face]);
  }
}

registerComponent('SelectDicePanel', SelectDicePanel);
