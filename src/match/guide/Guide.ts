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

/** A hand that shows a beginner what to touch next. */
export class Guide extends BoundComponent {
  _HintNode!: GameNode;
  _Text!: GameNode;

  updateStep(step: GuideStep): void {
    const target = targets[step];
    const button = world.canvas?.find(target.window)?.findDeep(target.button);
    if (!button) return;
    // The welcome belongs to the very first step, and is said once.
    if (step !== OnlineStepState.Step1) this._Text.active = false;
    const place = button.toWorld(0, 0);
    const { x, y } = this.node.toLocal(place.x, place.y);
    this._HintNode.position = { x: x + target.x, y: y + target.y };
    this._HintNode.active = true;
  }

  close(): void {
    this._HintNode.active = false;
    this._Text.active = false;
    this.node.active = false;
  }
}
registerComponent('Guide', Guide);
