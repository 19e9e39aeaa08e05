import {
  type Action,
  Component,
  DESIGN_HEIGHT,
  DESIGN_WIDTH,
  delay,
  easeOut,
  fadeTo,
  type GameNode,
  type Label,
  moveTo,
  registerComponent,
  sequence,
  together,
} from '@/engine';
import { TimerManager } from '../util/TimerManager';
import { setFrame } from './setFrame';

export interface TipsOptions {
  hintText?: string;
  /** Seconds that the toast stays; beside a cover they are counted down in the text. */
  closeTime?: number;
  /** A sad face above the text. */
  isExpression?: boolean;
  /** A dark cover and a countdown, while the connection is lost. */
  isNetworkBg?: boolean;
  fontSize?: number;
  /** Called when the countdown has come to its end, not when the toast is hidden before. */
  closeCallback?: () => void;
}

const FONT_SIZE = 28;
/** It is loaded when it is first seen. */
const SAD_FACE = 'lobby/cry';
const ABOVE_WINDOWS = 20;
/** The size of the smallest toast, in units. */
const LEAST_WIDTH = 200;
const LEAST_HEIGHT = 72;
const RISE = 40; // units
const FADE_SECONDS = 0.2;

/** The toast: a short text that goes by itself. */
export class Tips extends Component {
  /** The parts of the prefab. */
  group!: GameNode;
  cover!: GameNode;
  background!: GameNode;
  label!: Label;
  expression!: GameNode;

  private hideTimer = -1;
  /** What the countdown shows and does; absent while none runs. */
  private countdown: { text: string; seconds: number; ended?: () => void } | null = null;

  override onLoad(): void {
    this.node.setPosition(DESIGN_WIDTH / 2, DESIGN_HEIGHT / 2);
    this.node.zIndex = ABOVE_WINDOWS;
    this.hideTips();
  }

  override onDestroy(): void {
    TimerManager.removeTimeCallBack(this.hideTimer);
  }

  showTips(options: TipsOptions): void {
    const { hintText = '', closeTime = 3, isNetworkBg = false, isExpression = false } = options;
    if (isNetworkBg) {
      this.hideTips();
      this.countdown = { text: hintText, seconds: closeTime, ended: options.closeCallback };
      this.schedule(this.tick, 1);
      this.showSeconds();
    } else {
      this.setHihtText(hintText, options.fontSize);
      // A countdown goes on, and writes its own text again at its next second.
      if (this.countdown) return;
      TimerManager.removeTimeCallBack(this.hideTimer);
      this.hideTimer = TimerManager.addTimeCallBack(closeTime, () => this.hideTips());
    }
    this.cover.active = isNetworkBg;
    this.expression.active = isExpression;
    if (isExpression) setFrame(this.expression, SAD_FACE);
    this.group.active = true;
    this.appear();
    if (!isNetworkBg) this.group.runAction(fadeAfter(closeTime));
  }

  hideTips(): void {
    this.countdown = null;
    this.unschedule(this.tick);
    TimerManager.removeTimeCallBack(this.hideTimer);
    this.setHihtText('');
    this.group.active = false;
    this.cover.active = false;
  }

  setHihtText(text: string, fontSize = FONT_SIZE): void {
    this.label.size = fontSize;
    this.label.text = text;
  }

  /** The text takes its final size only when its letters are loaded. */
  override update(): void {
    const { textWidth, textHeight } = this.label;
    this.background.setSize(Math.max(LEAST_WIDTH, textWidth + 80), Math.max(LEAST_HEIGHT, textHeight + 32));
  }

  private readonly tick = (): void => {
    if (!this.countdown) return;
    this.countdown.seconds--;
    if (this.countdown.seconds >= 1) {
      this.showSeconds();
      return;
    }
    const { ended } = this.countdown;
    this.hideTips();
    ended?.();
  };

  private showSeconds(): void {
    if (this.countdown) this.setHihtText(`${this.countdown.text}(${Math.floor(this.countdown.seconds)}s)`);
  }

  private appear(): void {
    this.group.stopAllActions();
    this.group.setPosition(0, -RISE);
    this.group.opacity = 0;
    this.group.runAction(together(moveTo(FADE_SECONDS, 0, 0, easeOut), fadeTo(FADE_SECONDS, 255)));
  }
}

/** Fades so as to be gone after `seconds`. */
function fadeAfter(seconds: number): Action {
  return sequence(delay(seconds - FADE_SECONDS), fadeTo(FADE_SECONDS, 0));
}

registerComponent('Tips', Tips);
