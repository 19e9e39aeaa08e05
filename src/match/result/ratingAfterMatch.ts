import { windowID } from '@/core/const/windowID';
import { DataModelManager } from '@/core/model/DataModelManager';
import { moderator } from '@/core/ui/moderator';
import { GoogleEvaluationTypes } from '@/login/reports/SnsType';
import { isShowRateUs } from '@/player/askForRating';
import { result } from './followUps';

const { GET_GameThreewinRateus, GET_GameLevelupRateus } = GoogleEvaluationTypes;
/** Wins in a row that are a reason to ask, and each multiple of them. */
const STREAK = 3;

const assess = () => DataModelManager.getModel('ShowAssessModel');
const mayAsk = () => DataModelManager.getModel('ShareGameModel').upGradeLevelShare && isShowRateUs();

/**
 * Asks a player who has done well whether he rates the game. Who has reached a level is congratulated first.
 * Tells whether nothing is asked.
 */
export function askAfterMatch(hasNewLevel: boolean): boolean {
  const wins = DataModelManager.getModel('GameInfoModel').playerStreakTimes;
  const isOnStreak = wins > 0 && wins % STREAK === 0 && assess().streakSwitch;
  if (hasNewLevel) {
    if (isOnStreak || assess().isCanShowGoolePlayByLevel()) assess().showAssessSwitch = true;
    return true;
  }
  if (!isOnStreak || !assess().isCanShowGooglePlay() || !mayAsk()) return true;
  assess().showAssessSwitch = false;
  ask(GET_GameThreewinRateus);
  return false;
}

/** Asks the question that has waited for the end of the level-up window. */
export function askAfterLevelUp(): void {
  if (!assess().showAssessSwitch || !assess().initAssessSwitchByPlatform() || !mayAsk()) return;
  assess().showAssessSwitch = false;
  ask(GET_GameLevelupRateus);
}

const ask = (occasion: number) =>
  moderator.open('sequel', { id: windowID.WindowID_AssessPanel, args: occasion }, result());
