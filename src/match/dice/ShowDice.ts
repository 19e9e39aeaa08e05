import { UISoundManager } from '@/core/audio/UISoundManager';
import { AudioEffectName } from '@/core/const/AudioEffectName';
import { DataModelManager } from '@/core/model/DataModelManager';
import { Component, type GameNode, type Label, registerComponent, Sprite, type SpriteFrame } from '@/engine';
import type { MatchRules } from '../board/partners';
import { isFar } from '../state/sides';

/** Seconds before the end from which they are shown, and heard at the player's own seat. */
const WARNING_SECONDS = 5;

/** Where the strip stands beside the die. The seats at the lower edge have it below. */
const stripPlaces = {
  usual: { x: -58, lower: -62, upper: 63 },
  power: { x: 212, lower: -20, upper: 10 },
};
const WIDE_SHIFT = 100;

/** The time that a seat has left, as a ring, and the strip of its last rolls. */
export class ShowDice extends Component {
  /** The seconds that are left, and the ring. */
  showTime!: Label;
  showSprite!: Sprite;
  /** The last second that was heard; one more than the first at rest. */
  downTime = WARNING_SECONDS + 1;
  localSeatId = 0;
  /** The rolls in the strip, oldest first. */
  recordDicecounts: number[] = [];

  private found?: GameNode;
  /** Seconds of the full ring; 0 while nothing is counted. */
  private total = 0;
  private gameCtrl?: MatchRules | null;
  private readonly gameModel = DataModelManager.getModel('GameInfoModel');

  /** It is asked for before the seat is shown, too. */
  private get strip(): GameNode {
    this.found ??= this.node.child('ShowDicePoint');
    return this.found;
  }

  /** The places of the strip. */
  get showDices(): readonly GameNode[] {
    return this.strip.children;
  }

  /** Makes the view one of a seat. */
  Init(seat: number, gameCtrl?: MatchRules | null): void {
    this.localSeatId = seat;
    this.gameCtrl = gameCtrl;
    this.CloseShowDicePoints();
    this.showTime.node.active = false;
    this.setDicePointPos(seat, false);
  }

  /** How many rolls the strip shows. */
  get DiceTime(): number {
    return this.recordDicecounts.length;
  }

  // The strip

  /** Places the strip beside a narrow or a wide dice box. */
  setDicePointPos(seat: number, isWide: boolean): void {
    const { way, board, items } = this.gameModel.mode;
    const isPower = way === 'local' && board === 'classic' && items;
    const { x, lower, upper } = isPower ? stripPlaces.power : stripPlaces.usual;
    const shift = isPower && isWide ? WIDE_SHIFT : 0;
    this.strip.setPosition(x + shift, isFar(seat) ? upper : lower);
  }

  /** Adds a roll. After a roll that could be undone, the next one takes its place; a full strip drops the oldest. */
  SetShowSprite(point: number, face: SpriteFrame | null): void {
    const { gameModel, recordDicecounts, showDices } = this;
    if (gameModel.UndoDiceNum !== 0) recordDicecounts.pop();
    else if (recordDicecounts.length === showDices.length) {
      recordDicecounts.shift();
      for (const [i, place] of showDices.entries()) {
        const next = showDices[i + 1];
        if (next) spriteOf(place).spriteFrame = spriteOf(next).spriteFrame;
      }
    }
    recordDicecounts.push(point);
    const place = showDices[recordDicecounts.length - 1] as GameNode;
    spriteOf(place).spriteFrame = face;
    place.active = true;
    this.strip.active = true;
    gameModel.UndoDiceNum = 0;
  }

  /** Empties the strip. */
  ResetData(): void {
    this.recordDicecounts = [];
    this.CloseShowDicePoints();
    this.strip.active = false;
  }

  CloseShowDicePoints(): void {
    for (const place of this.showDices) place.active = false;
  }

  // The time

  /** Starts the time to roll, or to move. */
  ResetFillRange(kind: 'cast' | 'move'): void {
    this.showTime.node.active = false;
    this.showSprite.fillRange = 1;
    this.downTime = WARNING_SECONDS + 1;
    this.total = kind === 'cast' ? this.gameModel.CastSecond : this.gameModel.MoveSecond;
  }

  override update(dt: number): void {
    const { showSprite, showTime, total } = this;
    if (total <= 0 || showSprite.fillRange < 0) return;
    const left = showSprite.fillRange * total - dt;
    if (left <= 0) {
      showTime.node.active = false;
      return;
    }
    showSprite.fillRange = left / total;
    if (left > WARNING_SECONDS) return;
    const second = Math.ceil(left);
    showTime.node.active = true;
    showTime.text = String(second);
    if (second === this.downTime) return;
    this.downTime = second;
    const isAwaited = !this.gameCtrl?.isSelDice && !this.gameCtrl?.isSelChess;
    if (this.localSeatId === 0 && isAwaited) {
      UISoundManager.getInstance().playEffect(AudioEffectName.Effect_move_timeout);
    }
  }
}

const spriteOf = (place: GameNode) => place.part(Sprite);

registerComponent('ShowDice', ShowDice);
