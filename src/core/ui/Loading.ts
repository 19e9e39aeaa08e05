import {
  attempt,
  Component,
  DESIGN_HEIGHT,
  DESIGN_WIDTH,
  type GameNode,
  registerComponent,
  world,
} from '@/engine';
import { TimerManager } from '../util/TimerManager';
import { textOf } from '../util/textOf';
import { setText } from './setText';
import { UIManager } from './UIManager';

/** In front of the board, which comes later than the overlay. */
const BEHIND_WINDOWS = 1;

export interface LoadingOptions {
  /** "Loading" in the player's language when absent. */
  text?: string;
  /** Seconds during which touches are kept off already, but nothing is drawn. */
  showDelay?: number;
  /** Seconds until the overlay closes by itself; with -1 it neither does so nor draws anything. */
  closeTime?: number;
  isText?: boolean;
  /** The moving dots. */
  isDian?: boolean;
  /** 0 to 255. */
  maskOpacity?: number;
  /** Seconds to count down from; 0 for none. */
  CountDownTime?: number;
  /** No cover: touches go past the overlay, and the windows that they open lie in front of it. */
  showMidleback?: boolean;
  /** Whether it may be closed without force. */
  canClose?: boolean;
  fontSize?: number;
  /** Called when the countdown has come to its end. */
  timeCallBack?: () => void;
  /** Percent; 0 shows none. */
  progress?: number;
  /** Gets the overlay at once, to tell it of the progress later. */
  showCallBack?: (loading: Loading) => void;
}

/** The overlay for waiting: spinner, text, and if wanted a progress or the seconds left. */
export class Loading extends Component {
  isCanClose = true;
  /** Seconds left of the countdown. */
  m_CountDownTime = 0;

  // The parts of the prefab
  spinner!: GameNode;
  content!: GameNode;
  progress!: GameNode;
  dots!: GameNode;
  time!: GameNode;
  cover!: GameNode;

  private showTimer = -1;
  private closeTimer = -1;
  private countTimer = -1;

  show(options: LoadingOptions, defaultCloseTime = 6): void {
    const {
      text = textOf('label_text.Notice_Panel'),
      showDelay = 4,
      closeTime = defaultCloseTime,
      isText = true,
      isDian = true,
      maskOpacity = 178,
      CountDownTime = 0,
      showMidleback = false,
      canClose = true,
      fontSize = 30,
      timeCallBack,
      progress = 0,
      showCallBack,
    } = options;
    if (showMidleback) this.hangFrom(world.canvas, BEHIND_WINDOWS, 0, 0);
    else this.hangFrom(world.scene, 0, DESIGN_WIDTH / 2, DESIGN_HEIGHT / 2);
    this.node.active = true;
    this.spinner.active = false;
    this.cover.opacity = 0;
    this.cover.active = !showMidleback;
    this.content.active = isText;
    this.dots.active = isDian;
    this.isCanClose = canClose;
    setText(this.content, text, fontSize);
    if (progress) this.showProgress(progress);
    else this.hideProgress();
    showCallBack?.(this);

    this.stopTimers();
    if (closeTime === -1) return;
    this.showTimer = TimerManager.addTimeCallBack(showDelay, () => {
      this.spinner.active = true;
      this.cover.opacity = maskOpacity;
      if (CountDownTime > 0) this.showCountDown(CountDownTime, timeCallBack);
    });
    this.closeTimer = TimerManager.addTimeCallBack(closeTime, () => UIManager.getInstance().hideLoading());
  }

  private hangFrom(parent: GameNode | null, zIndex: number, x: number, y: number): void {
    if (parent && parent !== this.node.parent) parent.addChild(this.node);
    this.node.zIndex = zIndex;
    this.node.setPosition(x, y);
  }

  /** Percent, from 0 to 100, in place of the dots. */
  showProgress(value: number): void {
    this.dots.active = false;
    this.progress.active = true;
    setText(this.progress, `${value}%`);
  }

  hideProgress(): void {
    this.progress.active = false;
  }

  hide(): void {
    this.hideProgress();
    this.node.active = false;
    this.stopTimers();
  }

  /** Shows the seconds left, from one less than given; at 0 it calls back and the overlay closes. */
  showCountDown(seconds: number, ended?: () => void): void {
    this.m_CountDownTime = (this.m_CountDownTime || seconds) - 1;
    this.time.active = true;
    setText(this.time, `${this.m_CountDownTime}`);
    const tick = () => {
      this.m_CountDownTime--;
      setText(this.time, `${this.m_CountDownTime}`);
      if (this.m_CountDownTime > 0) return;
      if (ended) attempt(ended);
      this.isCanClose = true;
      UIManager.getInstance().hideLoading();
    };
    this.countTimer = TimerManager.addCountTimeCallBack(1, tick, [this.m_CountDownTime]);
  }

  hideCountDown(): void {
    this.m_CountDownTime = 0;
    this.time.active = false;
    setText(this.time, '');
    TimerManager.removeTimeCallBack(this.countTimer);
  }

  override onDestroy(): void {
    this.stopTimers();
  }

  private stopTimers(): void {
    TimerManager.removeTimeCallBack(this.showTimer);
    TimerManager.removeTimeCallBack(this.closeTimer);
    this.hideCountDown();
  }
}

registerComponent('Loading', Loading);
