import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { moderator } from '@/core/ui/moderator';
import { UIManager } from '@/core/ui/UIManager';
import {
  Component,
  call,
  delay,
  easeOut,
  type Label,
  over,
  type ProgressBar,
  registerComponent,
  sequence,
} from '@/engine';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { PlayerLevelCfgModel } from '@/player/PlayerLevelCfgModel';
import { textOf } from '@/text';
import { askAfterLevelUp, askAfterMatch } from './ratingAfterMatch';

declare module '@/core/event/MessageIDS' {
  interface EventPayloads {
    /** The level-up window was closed. */
    UpdateLevelProgress: undefined;
    /** The player has got experience for sharing. */
    UpdateAddExp: [gain: number];
  }
}

const PAUSE_SECONDS = 1;
const COUNT_SECONDS = 1.2;
/** So long a match leaves the player alone with his result, also when it has brought him no experience. */
export const RESULT_SECONDS = PAUSE_SECONDS + COUNT_SECONDS;

/** The player went on before his new level was celebrated: that follows on his next match. */
let isLevelOwed = false;
const forget = () => {
  isLevelOwed = false;
};
MessageCenter.addListen(forget, forget, 'LoggedOut');

const game = () => DataModelManager.getModel('GameInfoModel');
const profile = () => DataModelManager.getModel('PersonalInfoModel');

/** Shows the player's level, and counts up what a match has added to his experience. */
export class LevelProgressPanel extends Component {
  // The parts of the prefab
  bar!: ProgressBar;
  levelLabel!: Label;
  scoreLabel!: Label;

  private isCounting = false;

  override onLoad(): void {
    MessageCenter.addListen(this, this.UpdateAddExp, MessageIDS.MsgID_UpdateAddExp);
    MessageCenter.addListen(this, askAfterLevelUp, MessageIDS.MsgID_UpdateLevelProgress);
  }

  override onDisable(): void {
    if (this.isCounting && game().settleResult.upGradeLevel) isLevelOwed = true;
    this.isCounting = false;
  }

  /** Begins at a score; the profile keeps the sum. Tells whether it reaches another level. */
  initPanel(score: number, gain: number): boolean {
    const { node } = this;
    this.isCounting = true;
    const hasNewLevel = levelOf(score + gain) > levelOf(score);
    profile().Score = score + gain;
    initLevelShare(hasNewLevel);
    this.show(score, gain);
    node.stopAllActions();
    const count = over(
      COUNT_SECONDS,
      () => (part) => this.show(score + Math.round(gain * part), gain),
      easeOut,
    );
    const finish = call(() => this.finish());
    node.runAction(sequence(delay(PAUSE_SECONDS), gain > 0 ? count : delay(COUNT_SECONDS), finish));
    return hasNewLevel;
  }

  private show(score: number, gain: number): void {
    const view = PlayerLevelCfgModel.getPlayerShowData(score);
    if (!view) return;
    const { level, lastExp, upTotalExp, isFullLevel } = view;
    this.scoreLabel.node.active = !isFullLevel;
    this.levelLabel.text = `${textOf('label_text.PersonalInfo_Level')}${level}`;
    this.scoreLabel.text = textOf('label_text.LevelProgressPanelExp', {
      0: gain,
      1: lastExp,
      2: upTotalExp,
    });
    this.bar.progress = lastExp / upTotalExp;
  }

  /** All is counted: a new level is celebrated, and brings new missions. */
  private finish(): void {
    const { settleResult } = game();
    const hasNewLevel = Boolean(settleResult.upGradeLevel) || isLevelOwed;
    const isSettled = askAfterMatch(hasNewLevel);
    this.isCounting = false;
    if (hasNewLevel) {
      settleResult.upGradeLevel = 0;
      isLevelOwed = false;
      moderator.ask('sequel', () => this.celebrate());
      MirvoFacade.getHallManager().reqFetchMissionMsgPara(true, true);
    }
    MessageCenter.sendMessage(MessageIDS.MsgID_AutoShowSettleAdConfirm, [
      windowID.WindowID_AssessPanel,
      isSettled,
    ]);
  }

  private celebrate(): void {
    if (this.node.activeInTree)
      UIManager.getInstance().ShowWindow(windowID.WindowID_LevelUpPanel, [profile().Score]);
    else isLevelOwed = true;
  }

  private UpdateAddExp([gain]: readonly [gain: number]): void {
    if (game().isShowShareGame() && this.initPanel(profile().Score, gain))
      game().settleResult.upGradeLevel = 1;
  }
}

/** 0 until the levels are known. */
const levelOf = (score: number) => PlayerLevelCfgModel.getPlayerShowData(score)?.level ?? 0;

/** Beginners are not asked to share anything, nor to rate the game. */
function initLevelShare(hasNewLevel: boolean): void {
  const share = DataModelManager.getModel('ShareGameModel');
  const { Score, ClassicTotal, PowerTotal, TeamTotal } = profile();
  const level = levelOf(Score);
  if (level > 2) share.upGradeLevelShare = true;
  else if (ClassicTotal + PowerTotal + TeamTotal < 1 || (hasNewLevel && level === 2))
    share.upGradeLevelShare = false;
}

registerComponent('LevelProgressPanel', LevelProgressPanel);
