import { assign } from '@/base/assign';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { DataModelManager } from '@/core/model/DataModelManager';
import { LocalManager } from '@/core/storage/LocalManager';
import { moderator } from '@/core/ui/moderator';
import { UIManager } from '@/core/ui/UIManager';
import { host } from '@/core/util/host';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { WHOLE_PROFILE } from '@/protocol/lobby/personalInfo';
import { localShowSharePanelSwitch, recordLocalDays, setShowSharePanelType } from '../share/achievements';
import type { Outcome } from './lines';

// What follows on a match besides its result.

/** Steps of the guide that point at the button for another game. */
export const RestartStep = { online: 14, local: 15 };

/** In front of the result, behind alerts. */
const GUIDE_LEVEL = 2;

const game = () => DataModelManager.getModel('GameInfoModel');
const roster = () => DataModelManager.getModel('PlayerInfoModel');

/** What all this follows on, until the player goes on himself. */
export const result = () => UIManager.getInstance().GetWindow(windowID.WindowID_GameOver)?.node;

/** Shows a beginner how to play again. */
export function guideToRestart(step: number): void {
  if (DataModelManager.getModel('GuidanceModel').isShowRestart()) {
    UIManager.getInstance().showGuide(GUIDE_LEVEL, step);
  }
}

/** After a good game the Instant Games host may put it on the home screen, once. */
export function offerShortcut(): void {
  if (host.isInstantGame() && !LocalManager.getShortcut()) MessageCenter.sendMessage('CreateShortcut');
}

/** Counts the wins in a row. A match that still runs changes nothing. */
export function countStreak(outcome: Outcome): void {
  if (!game().isShowShareGame()) return;
  const uin = game().userUin ?? 0;
  if (outcome === 'won') LocalManager.setPlayerStreak(uin);
  if (outcome === 'lost') LocalManager.clearPlayerStreak(uin);
  game().playerStreakTimes = LocalManager.getPlayerStreak(uin);
}

/** Has the player share what he has achieved; true when he is asked to. */
export function offerSharing(outcome: Outcome): boolean {
  if (!game().isShowShareGame()) return false;
  const model = DataModelManager.getModel('ShareGameModel');
  recordLocalDays();
  localShowSharePanelSwitch();
  if (!model.isShowPanel || game().settleResult.upGradeLevel) {
    model.isShowSharePanelType = 0;
    return false;
  }
  if (outcome !== 'won') return false;
  setShowSharePanelType();
  const isDue = Boolean(model.isShowSharePanelType && model.upGradeLevelShare);
  if (isDue) moderator.open('sequel', { id: windowID.WindowID_ShareGamePanel }, result());
  return isDue;
}

/** Takes the player's numbers of games from the hall, on which the offer to stay depends, and his experience. */
export function refreshStatistics(takeExperience: (score: number) => void): void {
  const about = result();
  MirvoFacade.getHallManager().queryTarvoPersonalInfo(WHOLE_PROFILE, null, (_result, info) => {
    if (info?.Result !== 0) return;
    const { ClassicTotal, TeamTotal, PowerTotal, PowerMiniMapTotal } = info;
    const profile = DataModelManager.getModel('PersonalInfoModel');
    assign(profile, { ClassicTotal, TeamTotal, PowerTotal, PowerMiniMapTotal });
    takeExperience(info.Score);
    moderator.ask(
      'sequel',
      () => {
        if (roster().isCanShowABtestPanel()) roster().showABtestPanel();
      },
      about,
    );
  });
}
