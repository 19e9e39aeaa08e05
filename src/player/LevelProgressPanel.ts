import { DataModelManager } from '@/core/model/DataModelManager';
import {
  Component,
  delay,
  easeOut,
  type Label,
  over,
  type ProgressBar,
  registerComponent,
  sequence,
} from '@/engine';
import { textOf } from '@/text';
import { PlayerLevelCfgModel } from './PlayerLevelCfgModel';

const PAUSE_SECONDS = 1;
const COUNT_SECONDS = 1.2;

/** Shows the player's level, and counts up what a match has added to his experience. */
export class LevelProgressPanel extends Component {
  // The parts of the prefab
  bar!: ProgressBar;
  levelLabel!: Label;
  scoreLabel!: Label;

  /** Begins at a score; the profile keeps the sum. Tells whether it reaches another level. */
  initPanel(score: number, gain: number): boolean {
    const { node } = this;
    DataModelManager.getModel('PersonalInfoModel').Score = score + gain;
    this.show(score, gain);
    node.stopAllActions();
    const count = over(
      COUNT_SECONDS,
      () => (part) => this.show(score + Math.round(gain * part), gain),
      easeOut,
    );
    if (gain > 0) node.runAction(sequence(delay(PAUSE_SECONDS), count));
    return levelOf(score + gain) > levelOf(score);
  }

  private show(score: number, gain: number): void {
    const view = PlayerLevelCfgModel.getPlayerShowData(score);
    if (!view) return;
    const { level, lastExp, upTotalExp } = view;
    this.levelLabel.text = `${textOf('label_text.PersonalInfo_Level')}${level}`;
    this.scoreLabel.text = textOf('label_text.LevelProgressPanelExp', {
      0: gain,
      1: lastExp,
      2: upTotalExp,
    });
    this.bar.progress = lastExp / upTotalExp;
  }
}

/** 0 until the levels are known. */
const levelOf = (score: number) => PlayerLevelCfgModel.getPlayerShowData(score)?.level ?? 0;

registerComponent('LevelProgressPanel', LevelProgressPanel);
