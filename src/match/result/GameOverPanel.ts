import { assign } from '@/base/assign';
import { UISoundManager } from '@/core/audio/UISoundManager';
import { AudioEffectName } from '@/core/const/AudioEffectName';
import { ConstDefine } from '@/core/const/ConstDefine';
import { PopGiftBagSceneType } from '@/core/const/PublicEnum';
import { type WindowId, windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { SceneManager } from '@/core/scene/SceneManager';
import { moderator } from '@/core/ui/moderator';
import { UIBaseWindow } from '@/core/ui/UIBaseWindow';
import { UIManager } from '@/core/ui/UIManager';
import { type Animation, clock, type GameNode, input, registerComponent, type Touch } from '@/engine';
import { NetworkManager } from '@/hall/NetworkManager';
import { reportEvent } from '@/login/reports/reportEvent';
import { SNSReport } from '@/login/reports/SNSReport';
import { ReportType, ShareSubTypes } from '@/login/reports/SnsType';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { offerGiftPacks } from '@/shop/offerGiftPacks';
import { sharePicture } from '@/social/invite/sharePicture';
import { textOf } from '@/text';
import type { AddFriend } from './AddFriend';
import type { Champions } from './Champions';
import { earnExperience } from './experience';
import {
  countStreak,
  guideToRestart,
  offerSharing,
  offerShortcut,
  RestartStep,
  refreshStatistics,
} from './followUps';
import { type LevelProgressPanel, RESULT_SECONDS } from './LevelProgressPanel';
import {
  computerLines,
  computerOutcome,
  type Outcome,
  onlineLines,
  onlineOutcome,
  type ResultLine,
} from './lines';
import { payOut } from './payOut';
import { type ResultRow, showLines } from './ResultRow';
import { reportRestart } from './restartReport';
import type { ShareCard } from './ShareCard';
import type { VideoOffer } from './VideoOffer';

declare module '@/core/const/windowID' {
  interface WindowArgs {
    WindowID_GameOver: unknown;
  }
}

declare module '@/core/event/MessageIDS' {
  interface EventPayloads {
    /** The result was closed: a button beside the board leads to another match. */
    InitRestartBtn: undefined;
    /** A window that may follow on a match; false while it is still to be closed. */
    AutoShowSettleAdConfirm: [window: WindowId, isSettled: boolean];
  }
}

/** Places of the buttons, with the one for sharing and without. */
const buttons = {
  sharing: { quitX: -170, replayX: 66, width: 224 },
  plain: { quitX: -142, replayX: 142, width: 264 },
};

/** In seconds: sharing is the first that follows on a result. */
const SHARING_AFTER = RESULT_SECONDS - 0.1;

/** In ms. */
const DOUBLE_TAP = 500;

/** The result of an online match, or of a game against the computer. */
export class GameOverPanel extends UIBaseWindow {
  // The parts of the prefab
  rows!: ResultRow[];
  friends!: AddFriend[];
  champions!: Champions;
  /** Confetti over everything. */
  party!: Animation;
  /** The titles, each with what is said below it. */
  UIGameWin!: GameNode;
  UIGameLose!: GameNode;
  UIGameOpen!: GameNode;
  deplayBtn!: GameNode;
  quitBtn!: GameNode;
  shareBtn!: GameNode;
  level!: LevelProgressPanel;
  ShareUI!: ShareCard;
  video!: VideoOffer;

  private readonly game = DataModelManager.getModel('GameInfoModel');
  private outcome: Outcome = 'open';
  private lines: readonly ResultLine[] = [];
  /** The occasion for gift packs that the result on screen still is. */
  private packs?: PopGiftBagSceneType;
  private isRead = false;
  /** When he has last touched anything but the cover, in ms of the running clock. */
  private lastMeant = Number.NEGATIVE_INFINITY;

  /** He is alone with his result first. */
  override get isPlace(): boolean {
    return this.isRead;
  }

  override InitWindowOnLoad(): void {
    super.InitWindowOnLoad();
    this.btn_Close?.on('click', this.afterClose, this);
    this.node.find('ShowAnimation/Cover')?.on('touchend', this.onCoverTouched, this);
    this.video.shareImage = this.ShareUI.node;
    MessageCenter.addListen(this, this.offerPacks, MessageIDS.MsgID_AutoShowSettleAdConfirm);
    MessageCenter.addListen(this, this.showOthers, MessageIDS.MsgID_Settle);
  }

  override ShowWindow(): void {
    super.ShowWindow();
    if (!SceneManager.isInMatch()) {
      MirvoFacade.getLogger().info('GameOverPanel outside of a match');
      this.close();
      return;
    }
    const { game, video } = this;
    game.ShowGameOver = true;
    video.begin();
    const isOnline = game.isOnlineGame();
    const outcome = isOnline ? onlineOutcome() : computerOutcome();
    const lines = isOnline ? onlineLines() : computerLines();
    this.lines = [];
    this.showPlayers(lines);
    for (const row of this.rows) row.hasButton = isOnline;
    for (const [index, { player, verdict }] of lines.entries()) {
      const row = this.rows[index];
      if (!row) continue;
      const isSelf = player?.seatId === ConstDefine.MyLocalSeatID;
      const prize = isSelf && typeof verdict === 'number' ? verdict : undefined;
      row.isOwnPrize = prize !== undefined;
      if (prize !== undefined) payOut(prize, this.champions.node, row.coin, row.money);
    }
    this.showOutcome(outcome);
    MessageCenter.sendMessage('RefreshTimeout');
    refreshStatistics((score) => this.correctExperience(score));
    this.ShareUI.fill();
    countStreak(outcome);
    this.showExperience();
    guideToRestart(RestartStep.online);
    const { GameWin, GameLose } = PopGiftBagSceneType;
    this.packs = outcome === 'won' ? GameWin : GameLose;
    this.outcome = outcome;
    this.isRead = false;
    this.scheduleOnce(this.offerSharing, SHARING_AFTER);
    this.scheduleOnce(this.letOthersSpeak, RESULT_SECONDS + 0.1);
    if (!isOnline || outcome === 'open') return;
    const own = lines.findIndex(({ player }) => player?.seatId === ConstDefine.MyLocalSeatID);
    video.initAdNode(outcome === 'won', this.rows[own]);
  }

  private showPlayers(lines: readonly ResultLine[]): void {
    const former = this.lines;
    this.lines = lines;
    showLines(this.rows, lines);
    for (const [index, { player }] of lines.entries()) {
      // Whom he has asked to be a friend stays asked.
      if (former[index] && former[index].player === player) continue;
      const isOther = player?.seatId !== ConstDefine.MyLocalSeatID;
      this.friends[index]?.offer(this.game.isOnlineGame() && isOther ? player : undefined);
    }
  }

  /** Those who played on when he had finished have ended, too. */
  private showOthers(): void {
    if (this.node.active && this.game.isOnlineGame()) this.showPlayers(onlineLines());
  }

  private readonly offerSharing = (): void => {
    const isSharing = offerSharing(this.outcome);
    if (!this.game.isOnlineGame() || this.outcome === 'open') return;
    this.video.onAutoAdConfirm([windowID.WindowID_ShareGamePanel, !isSharing]);
  };

  private readonly letOthersSpeak = (): void => {
    this.isRead = true;
  };

  override HideWindow(callback?: () => void): void {
    super.HideWindow(callback);
    this.unschedule(this.offerSharing);
    this.unschedule(this.letOthersSpeak);
    this.packs = undefined;
    this.video.reSetAdNode();
    UIManager.getInstance().closeGuide();
  }

  /** Gift packs come when the player has seen his result, and what else it brings: the rating is the last of that. */
  private offerPacks([window]: readonly [window: WindowId, isSettled: boolean]): void {
    if (window !== windowID.WindowID_AssessPanel) return;
    moderator.ask(
      'sequel',
      () => {
        if (this.packs !== undefined) offerGiftPacks(this.packs, this.game.roomData?.id);
        this.packs = undefined;
      },
      this.node,
    );
  }

  /** Only a player who is logged in has a level. */
  private showExperience(): void {
    const { game } = this;
    const self = DataModelManager.getModel('PlayerInfoModel').GetSelfInfo();
    this.level.node.active = Boolean(game.userUin) && self !== undefined;
    if (!self || !game.userUin) return;
    earnExperience(self);
    if (game.isOnlineGame()) {
      const { addScore = 0, upGradeLevel = 0 } = game.settleResult;
      this.level.initPanel(self.allExp, addScore);
      const isSettled = upGradeLevel === 0;
      MessageCenter.sendMessage(MessageIDS.MsgID_AutoShowSettleAdConfirm, [
        windowID.WindowID_LevelUpPanel,
        isSettled,
      ]);
      return;
    }
    const { Score } = DataModelManager.getModel('PersonalInfoModel');
    if (this.level.initPanel(Score, self.AddExp)) game.settleResult.upGradeLevel = 1;
  }

  /** Only so many games against the computer a day bring experience. The servers tell before it is counted up. */
  private correctExperience(score: number): void {
    const { game } = this;
    const profile = DataModelManager.getModel('PersonalInfoModel');
    const self = DataModelManager.getModel('PlayerInfoModel').GetSelfInfo();
    if (game.isOnlineGame() || score >= profile.Score) return;
    profile.Score = score;
    if (!self || !this.node.activeInTree) return;
    assign(self, { KickExp: 0, ArrivedExp: 0, WinGetExp: 0, AddExp: 0 });
    game.settleResult.upGradeLevel = 0;
    this.level.initPanel(score, 0);
  }

  private showOutcome(outcome: Outcome): void {
    this.SetNodeState(
      [this.UIGameWin, this.UIGameLose, this.UIGameOpen],
      [outcome === 'won', outcome === 'lost', outcome === 'open'],
    );
    const words = (outcome === 'won' ? this.UIGameWin : this.UIGameLose).getChildByName('Words');
    for (const friend of this.friends) friend.words = words ?? undefined;
    this.champions.show(this.ownSeats(), outcome);
    if (outcome === 'won') this.party.play();
    const { Effect_game_win, Effect_game_lose } = AudioEffectName;
    if (outcome !== 'open')
      UISoundManager.getInstance().playEffect(outcome === 'won' ? Effect_game_win : Effect_game_lose);
    if (outcome === 'won') offerShortcut();
    // A picture to be proud of, if it can be sent to anybody.
    this.shareBtn.active = outcome === 'won' && NetworkManager.isNetworkValid();
    const { quitX, replayX, width } = this.shareBtn.active ? buttons.sharing : buttons.plain;
    this.quitBtn.x = quitX;
    this.deplayBtn.x = replayX;
    this.quitBtn.width = this.deplayBtn.width = width;
  }

  /** This player's, and his partner's where he has one. */
  private ownSeats(): number[] {
    const own = ConstDefine.MyLocalSeatID;
    const partner = this.game.isTeamUp() && DataModelManager.getModel('PlayerInfoModel').getTeamPlayer(own);
    return partner ? [own, partner.seatId] : [own];
  }

  _onDeplayBtnTouchEnd(): void {
    reportRestart('custom_choose_restart', true);
    this.close();
    MessageCenter.sendMessage(MessageIDS.MsgID_OnReplayGame);
  }

  _onQuitBtnTouchEnd(): void {
    MessageCenter.sendMessage(MessageIDS.MsgID_ExitGame, undefined, false);
  }

  _onShareBtnTouchEnd(): void {
    if (!NetworkManager.otherNetworkCheck()) return;
    reportEvent('custom_share_end_game');
    const { SST_SettleResult } = ShareSubTypes;
    SNSReport.notifyReport(ReportType.ShareSnsType, SST_SettleResult);
    sharePicture(this.ShareUI.node, SST_SettleResult, textOf('ShareText.TitleOver'));
  }

  /** The panel lets touches through, and a window that closes the second half of a double tap: neither is meant. */
  private onCoverTouched({ x, y, target }: Touch): void {
    if (input.endedOn?.deref() !== target) this.lastMeant = input.endedAt;
    const isBeside = !this.node.find('ShowAnimation/Frame/Panel')?.contains(x, y);
    if (isBeside && clock.elapsed() - this.lastMeant > DOUBLE_TAP) this.onBackKey();
  }

  /** The same as the button for it. */
  override onBackKey(): boolean {
    this.close();
    this.afterClose();
    return true;
  }

  /** The finished board can be looked at, not played on. */
  private afterClose(): void {
    MessageCenter.sendMessage('NotClickGamePanel', [true]);
    if (this.game.isOnlineGame()) MessageCenter.sendMessage(MessageIDS.MsgID_InitRestartBtn);
  }
}

registerComponent('GameOverPanel', GameOverPanel);
