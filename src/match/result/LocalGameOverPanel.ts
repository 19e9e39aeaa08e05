import { UISoundManager } from '@/core/audio/UISoundManager';
import { AudioEffectName } from '@/core/const/AudioEffectName';
import { GameTypes } from '@/core/const/PublicEnum';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { UIBaseWindow } from '@/core/ui/UIBaseWindow';
import { UIManager } from '@/core/ui/UIManager';
import { getSliptText } from '@/core/util/names';
import { type Animation, type GameNode, type Label, registerComponent } from '@/engine';
import { textOf } from '@/text';
import { endMatch } from '../state/turn';
import type { Champions } from './Champions';
import { guideToRestart, offerShortcut, RestartStep } from './followUps';
import { localLines, localTeamLines, winningTeam } from './lines';
import { type ResultRow, showLines } from './ResultRow';
import { reportRestart } from './restartReport';

declare module '@/core/const/windowID' {
  interface WindowArgs {
    WindowID_LocalGameOver: undefined;
  }
}

/** The result of a game of several players at one device. */
export class LocalGameOverPanel extends UIBaseWindow {
  // The parts of the prefab
  rows!: ResultRow[];
  champions!: Champions;
  /** Confetti over everything. */
  party!: Animation;
  /** Who has won. */
  nickName!: Label;
  ReplayBtn!: GameNode;

  private readonly game = DataModelManager.getModel('GameInfoModel');
  private readonly roster = DataModelManager.getModel('PlayerInfoModel');

  override get isPlace(): boolean {
    return true;
  }

  override ShowWindow(): void {
    super.ShowWindow();
    endMatch(this.game);
    if (this.game.isTeamUp()) this.TeamUpLocal();
    else this.InitLocal();
    UISoundManager.getInstance().playEffect(AudioEffectName.Effect_game_win);
    this.party.play();
    guideToRestart(RestartStep.local);
  }

  override HideWindow(callback?: () => void): void {
    super.HideWindow(callback);
    UIManager.getInstance().closeGuide();
  }

  /** Everybody for himself. */
  private InitLocal(): void {
    offerShortcut();
    const winner = this.roster.getPlayer(this.roster.winID[0] ?? 0);
    this.nickName.text = getSliptText(winner?.nickName ?? '');
    this.champions.show(winner ? [winner.seatId] : [], 'won');
    showLines(this.rows, localLines());
  }

  /** Two against two. */
  private TeamUpLocal(): void {
    const team = winningTeam();
    const winners = this.roster.players().filter(({ TeamCode }) => TeamCode === team);
    this.nickName.text = `${textOf('label_text.Common_Team')} ${team === 1 ? 'A' : 'B'}`;
    this.champions.show(
      winners.map(({ seatId }) => seatId),
      'won',
    );
    showLines(this.rows, localTeamLines());
  }

  _onReplayBtnTouchEnd(): void {
    reportRestart('custom_choose_restart');
    this.close();
    MessageCenter.sendMessage(MessageIDS.MsgID_OnReplayGame);
  }

  _onQuitBtnTouchEnd(): void {
    this.roster.ExitGame(() =>
      UIManager.getInstance().ShowWindow(windowID.WindowID_OfflineSelectPanel, GameTypes.GT_Local),
    );
  }
}

registerComponent('LocalGameOverPanel', LocalGameOverPanel);
