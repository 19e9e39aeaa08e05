import { moderator } from '@/core/ui/moderator';
import { BoundComponent, type GameNode, registerComponent, world } from '@/engine';
import { type GuideStep, OnlineStepState } from './GuidanceModel';

interface Target {
  /** The window's name, and that of the button in it. */
  window: string;
  button: string;
  /** Where the hand stands beside the button. */
  x: number;
  y: number;
}

const mode = { x: 55, y: -33 };
const start = { x: 60, y: -40 };
const restart = { x: 60, y: -35 };

const targets: Record<GuideStep, Target> = {
  [OnlineStepState.Step1]: { window: 'MainSelectPanel1', button: '_BtnBg', x: 80, y: 30 },
  [OnlineStepState.Step2]: { window: 'Online2Panel', button: '_BtnStart', ...start },
  [OnlineStepState.Step3]: { window: 'Online2Panel', button: '_BtnPower', ...mode },
  [OnlineStepState.Online2v2]: { window: 'Online2Panel', button: '_Btn2v2', ...start },
  [OnlineStepState.ComputerStartStepA]: { window: 'ComputerPanel', button: '_EnterGame', ...mode },
  [OnlineStepState.ComputePower]: { window: 'ComputerPanel', button: '_BtnPower', ...mode },
  [OnlineStepState.LocalStartStepA]: { window: 'Offline2Panel', button: '_EnterGame', ...mode },
  [OnlineStepState.LocalPower]: { window: 'Offline2Panel', button: '_BtnPower', ...mode },
  [OnlineStepState.Local2v2]: { window: 'Offline2Panel', button: '_2v2', ...start },
  [OnlineStepState.FriendStartStepA]: { window: 'FriendPanel', button: '_BtnStart', ...mode },
  [OnlineStepState.FriendsPower]: { window: 'FriendPanel', button: '_BtnPower', ...mode },
  [OnlineStepState.StepRestart]: { window: 'GameOver', button: '_deplayBtn', ...restart },
  [OnlineStepState.LocalRestart]: { window: 'LocalGameOver', button: '_ReplayBtn', ...restart },
};

const WELCOME_SECONDS = 6;

/** A hand that shows a beginner what to touch next. */
export class Guide extends BoundComponent {
  _HintNode!: GameNode;
  _Text!: GameNode;

  /** What is pointed at, and the hand's place beside it. */
  private button?: GameNode;
  private beside = { x: 0, y: 0 };
  /** Where the welcome is said, and for how many seconds it has been seen. */
  private line?: GameNode;
  private welcomed = 0;

  updateStep(step: GuideStep): void {
    const { window, button, x, y } = targets[step];
    this.button = world.canvas?.find(window)?.findDeep(button) ?? undefined;
    if (!this.button) return;
    this.beside = { x, y };
    // The welcome belongs to the very first step, and is said once, in the lobby's line above its buttons.
    if (step === OnlineStepState.Step1) this.line = world.canvas?.find(window)?.child('Notes');
    else this._Text.active = false;
    this._HintNode.active = true;
    this.update();
  }

  /** The hand goes with its button, which may still be on its way, and gives way to whatever else speaks. */
  override update(dt = 0): void {
    if (!this.button?.isValid) return;
    this.node.opacity = moderator.isQuiet(this.button) ? 255 : 0;
    const place = this.button.toWorld(0, 0);
    const { x, y } = this.node.toLocal(place.x, place.y);
    this._HintNode.position = { x: x + this.beside.x, y: y + this.beside.y };
    if (!this._Text.active || !this.line?.isValid) return;
    this._Text.position = this.node.toLocal(this.line.middle.x, this.line.middle.y);
    if (this.node.opacity > 0) this.welcomed += dt;
    if (this.welcomed > WELCOME_SECONDS) this._Text.active = false;
  }

  close(): void {
    this.button = undefined;
    this._HintNode.active = false;
    this._Text.active = false;
    this.node.active = false;
  }
}
registerComponent('Guide', Guide);
