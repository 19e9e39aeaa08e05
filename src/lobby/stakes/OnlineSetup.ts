/*
 * Holds what the online set-up windows share: turning items, team and player count into one game
 * type, then showing and reporting it. The choice lives in the game model; choose writes it and
 * the getters read it back, so there is no copy here to keep in step. A touch on a player button
 * therefore runs choose first, and showPlayers, updateBeanInfo and the click report after it.
 * Subclasses likewise call choose while opening, before showPlayers.
 */
import { ConstDefine } from '@/core/const/ConstDefine';
import { GAME_STATE_TYPE } from '@/core/const/GameStateType';
import { typeOf } from '@/core/const/gameModes';
import { AdModeKey, GameTypes, HelpSelType, SaveAdCount } from '@/core/const/PublicEnum';
import { windowID } from '@/core/const/windowID';
import { DataModelManager } from '@/core/model/DataModelManager';
import { setChecked } from '@/core/ui/setChecked';
import { UIManager } from '@/core/ui/UIManager';
import type { GameNode } from '@/engine';
import { reportStage } from '@/hall/reportStage';
import { reportEvent } from '@/login/reports/reportEvent';
import { SNSReport } from '@/login/reports/SNSReport';
import { ClickModel, ClickPlayingType, ClickSubTypes, ReportType } from '@/login/reports/SnsType';
import { AdManager } from '@/rewards/AdManager';
import { StakeWindow } from './StakeWindow';

const { PLAYER_TWO, PLAYER_FOUR } = ConstDefine;

/** A set-up of an online match in which the player also chooses how many play. */
export abstract class OnlineSetup extends StakeWindow {
  _BtnNewGift!: GameNode;

  protected get isPower(): boolean {
    return this.gameModel.mode.items;
  }

  protected get isTeam(): boolean {
    return this.gameModel.mode.team;
  }

  /**
   * A team game is reported with game undefined, with or without items.
   */
  protected override get reported() {
    const game = this.isPower ? ('power' as const) : ('classic' as const);
    return { ...super.reported, game: this.isTeam ? undefined : game };
  }

  /** Chooses the mode and who plays; two against two are four. */
  protected choose({ power = this.isPower, team = this.isTeam, players = this.gameModel.playerNum }): void {
    // Whatever a caller leaves out comes from the model, so it passes just what changes. A team
    // overrides the count: team true with players 2 still gives four.
    const gameType = typeOf({ way: 'online', items: power, team });
    this.gameModel.chooseMode(gameType, team ? PLAYER_FOUR : players);
  }

  /** Shows who plays. */
  protected showPlayers(): void {
    const isTwo = this.gameModel.playerNum === PLAYER_TWO;
    // Team is tested before the count, because two against two also has four players and would
    // otherwise check the button for four.
    setChecked(this.node.findDeep(this.isTeam ? '_Btn2v2' : isTwo ? '_Btn2Players' : '_Btn4Players'));
    if (!this.isTeam)
      reportEvent(isTwo ? 'custom_choose_online_2P' : 'custom_choose_online_4P', this.reported);
  }

  /** Who sets up a power game can learn it first, as long as that brings him a gift. */
  protected showGift(): void {
    // Depends on the mode, so it has to run again after a switch between classic and power; a new
    // player count does not matter to it.
    const gifts = DataModelManager.getModel('NewPlayerGiftModel');
    const isDue = gifts.isGiftNoGet(gifts.GiftPropsID) || gifts.isGiftNoFinish(gifts.GiftPropsID);
    this._BtnNewGift.active = this.isPower && isDue;
  }

  _onBtnNewGiftTouchEnd(): void {
    UIManager.getInstance().ShowWindow(windowID.WindowID_PropGuidePanel);
    reportEvent('custom_powertutorial_icon_click', this.reported);
  }

  _onBtn2PlayersTouchEnd(): void {
    this.choosePlayers(PLAYER_TWO, ClickSubTypes.CST_Online2p);
  }

  _onBtn4PlayersTouchEnd(): void {
    this.choosePlayers(PLAYER_FOUR, ClickSubTypes.CST_Online4p);
  }

  _onBtn2v2TouchEnd(): void {
    this.choosePlayers(PLAYER_FOUR, ClickSubTypes.CST_Online2v2, true);
  }

  /**
   * The false default matters: if team were left out of the call to choose, the model's value
   * would stay, and touching two players after two against two would keep a team game of four.
   */
  private choosePlayers(players: number, click: number, team = false): void {
    this.choose({ team, players });
    this.showPlayers();
    this.updateBeanInfo(true);
    this.notifyReport(click);
  }

  protected notifyReport(click: number): void {
    // Type and count are read from the model, so a click is reported correctly only after choose
    // has run. Where there is no room data, 0 is sent for minbean.
    const { gameType, playerNum } = this.gameModel;
    const { Playing_Classic, Playing_Props } = ClickPlayingType;
    const playing = gameType === GameTypes.GT_PropsOnline ? Playing_Props : Playing_Classic;
    SNSReport.notifyReport(
      ReportType.ClickSnsType,
      click,
      ClickModel.Click_Online,
      playing,
      playerNum,
      this.roomData?.minbean ?? 0,
    );
  }

  protected override onGameStart(): void {
    // Sent ahead of the base class's start, while the model still holds what was set up here; team
    // games send no start click.
    if (!this.isTeam) this.notifyReport(ClickSubTypes.CST_OnlineStart);
    super.onGameStart();
  }

  /** The last step of showing the window. */
  protected takeLobbysPlace(): void {
    reportStage(GAME_STATE_TYPE.GST_ENTER_ONLINE_PANEL);
    UIManager.getInstance().HideWindow(windowID.WindowID_MainSelectPanel);
    AdManager.getInstance().loadBannerAds50(SaveAdCount.BannerSelectOnline, AdModeKey.Online);
  }

  _onBtnHelpTouchEnd(): void {
    const isClassic = this.gameModel.gameType === GameTypes.GT_Online;
    const tab = isClassic ? HelpSelType.Classic : HelpSelType.Power;
    UIManager.getInstance().ShowWindow(windowID.WindowID_HelpPanel, tab);
  }
}
