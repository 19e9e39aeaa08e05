import { UISoundManager } from '@/core/audio/UISoundManager';
import { CommonCfgModel } from '@/core/config/CommonCfgModel';
import { EntryCfgModel } from '@/core/config/EntryCfgModel';
import { AudioEffectName } from '@/core/const/AudioEffectName';
import { type GameTypes, LoginType, PrePanelName } from '@/core/const/PublicEnum';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { SceneManager } from '@/core/scene/SceneManager';
import { UIBaseWindow } from '@/core/ui/UIBaseWindow';
import { UIManager } from '@/core/ui/UIManager';
import { host } from '@/core/util/host';
import { getNumUint } from '@/core/util/textOf';
import { application, type GameNode, Label, registerComponent } from '@/engine';
import { NetworkManager } from '@/hall/NetworkManager';
import { FBEVENTReport } from '@/login/reports/FBEVENTReport';
import { reportEvent } from '@/login/reports/reportEvent';
import { EnterTypeByPlayerExit } from '@/login/reports/SnsType';
import { OnlineStepState } from '@/match/guide/GuidanceModel';
import { GameResultReport } from '@/match/reports/GameResultReport';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { RedEnvelopeModel } from '@/rewards/RedEnvelopeModel';
import { textOf } from '@/text';
import { placeChatLine, showChatLine } from '../chat/placeChatLine';
import { NoticeManager } from '../notice/NoticeManager';
import { queryProfile } from '../scene/afterLogin';
import { ActivityBar } from './ActivityBar';
import { BubbleCfgModel } from './BubbleCfgModel';
import { initEntryUI } from './entries';
import { GemOffer } from './GemOffer';
import { Hints } from './Hints';
import { type Mode, modes, reportMode } from './modes';
import { offers } from './offers';
import { placeBars } from './placeBars';
import { placeTiles } from './placeTiles';

declare module '@/core/const/windowID' {
  interface WindowArgs {
    /** Given by a set-up window that the player leaves for this one. */
    WindowID_MainSelectPanel: [from: PrePanelName] | undefined;
  }
}

declare module '@/core/event/MessageIDS' {
  interface EventPayloads {
    /** All that belongs to a login is to be asked for; 'again' after a lost connection, and on a new day. */
    FlushPersonalInfo: 'again' | 'new day' | undefined;
    InitBubble: undefined;
    UpdateGameModel: undefined;
  }
}

/** Seconds between two looks at what is offered for a time. */
const LOOK = 60;
/** In front of the scene's own picture, and behind every other window. */
const SIBLING_INDEX = 1;
/** Seconds after which the bars have come in. */
const BARS_STAND = 0.4;

const session = () => DataModelManager.getModel('SessionModel');
const game = () => DataModelManager.getModel('GameInfoModel');
const windows = () => UIManager.getInstance();

/** The lobby between two games: who plays, what he owns, and every way to play. */
export class MainSelectPanel1 extends UIBaseWindow {
  _Notes!: GameNode;
  _OfflineMark!: GameNode;
  _MailDot!: GameNode;
  _TaskRedDot!: GameNode;
  _BtnFriends!: GameNode;
  _FriendRedDot!: GameNode;
  _ApplyTip!: GameNode;
  _BtnFreeCoin!: GameNode;
  _EuropeanBG!: GameNode;
  _TipsHasMail!: GameNode;
  _Offline!: GameNode;
  _Online!: GameNode;
  _Inent1!: GameNode;
  _Inent2!: GameNode;
  _Inent2Content!: GameNode;
  BtnFacebook!: GameNode;

  private hints!: Hints;
  private activities!: ActivityBar;
  /** The ways to play that stand there, as their table has them. */
  private entries = '';

  /** The window that the player has asked for, until it opens: it may need a login first. */
  private cacheCurrentWindowID: Mode['window'] = windowID.WindowID_Invaild;

  override get isPlace(): boolean {
    return true;
  }

  override InitWindowOnLoad(): void {
    super.InitWindowOnLoad();
    this.hints = this.node.part(Hints);
    this.activities = this.node.child('_Column').part(ActivityBar);
    this.initUI();
    this.updateEuropeanBG();
    this.onRefreshBottomBtn();
    this.listen();
    this.schedule(this.updateOffers, LOOK);
  }

  private initUI(): void {
    const fitScreen = () => placeBars(this.node);
    application.on('resize', fitScreen, this);
    fitScreen();
    this.BtnFacebook = this.node.child('BtnFacebook');
    this.onClick('BtnFacebook', () => windows().ShowWindow(windowID.WindowID_FacebookConnectPanel));
    // Gems are given by the servers.
    const gems = this.node.getComponentInChildren(GemOffer);
    this.onClick('AddDiamondSpr', () => NetworkManager.loginCheck() && gems?.onDiamondBtnTouchEnd());
    this.node.findDeep('AddCoinSpr')?.on('click', () => this.hints.coinCallBack());
    const makeRoom = () => {
      placeTiles(this.node);
      this.updateGuidance();
    };
    this.activities.node.on('size', makeRoom, this);
    FBEVENTReport.FirebaseSetScreen('lobby');
    game().enterType = EnterTypeByPlayerExit.ET_Model;
    DataModelManager.getModel('NewFbAwardModel').SetAwardItem();
    this.markOffline(!session().isOnline);
    this.initBtnBubble();
  }

  private onClick(name: string, clicked: () => void): void {
    this.node.findDeep(name)?.on('click', () => {
      UISoundManager.getInstance().playEffect(AudioEffectName.Effect_comm_click);
      clicked();
    });
  }

  private listen(): void {
    const ids = MessageIDS;
    MessageCenter.addListen(this, this.onLoginEnd, ids.MsgID_LoginEnd);
    MessageCenter.addListen(this, this.onTablesInUse, 'TablesInUse');
    MessageCenter.addListen(this, this.updateGuidance, ids.MsgID_UpdatePersonalData);
    MessageCenter.addListen(this, this.updateGuidance, ids.MsgID_UpdateGameModel);
    MessageCenter.addListen(this, this.initBtnBubble, ids.MsgID_InitBubble);
    MessageCenter.addListen(this, this.updateFriendsInfo, ids.MsgID_UpdateFBFriendsList);
    MessageCenter.addListen(this, this.updateFriendsInfo, ids.MsgID_UpdateGameFriendsList);
    MessageCenter.addListen(this, this.updateFriendsInfo, ids.MsgID_UpdateApplyFriendList);
    MessageCenter.addListen(this, () => this.markOffline(true), ids.MsgID_NetworkDisconnection);
    MessageCenter.addListen(this, () => this.markOffline(false), ids.MsgID_NetworkConnection);
    MessageCenter.addListen(this, this.updateFriendsInfo, ids.MsgID_ChangeLanguage);
    MessageCenter.addListen(this, this.updateDots, ids.MsgID_MailUpdateDot);
    MessageCenter.addListen(this, this.updateDots, ids.MsgID_UpdateTaskRedDot);
    MessageCenter.addListen(this, this.updateEuropeanBG, ids.MsgID_UpdateEuropeanBG);
  }

  override ShowWindow(from?: [PrePanelName], callback?: (window: GameNode) => void): void {
    super.ShowWindow(from, callback);
    this.node.siblingIndex = SIBLING_INDEX;
    this.updateFriendsInfo();
    this.updateOffers();
    // He is back without the room that the chat has sent him for.
    DataModelManager.getModel('MainChatModel').isTeamRecruitment = false;
    this.hints.showInvitHint();
    if (session().isOnline) MessageCenter.sendMessage(MessageIDS.MsgID_UpdateLotteryRedDot);
    offers.preLoadRewardedAds();
    this.offer(from?.[0] === PrePanelName.SelectPanel);
    this.hints.updateShopHint();
  }

  /** Who comes from a set-up window, or from a match that leads to none, has time for an offer. */
  private offer(fromSetup: boolean): void {
    if (!fromSetup && !game().isMiniGame()) return;
    if (fromSetup) {
      offers.showSignPanel();
      this.scheduleOnce(this.tellOfMail, BARS_STAND);
    }
    offers.isAutoShowSpin();
    offers.clearGameLogo();
    if (fromSetup) NoticeManager.checkShow();
    if (session().isOnline && RedEnvelopeModel.isValid()) RedEnvelopeModel.reqQueryRedEvnelopeInfo();
  }

  private readonly tellOfMail = () => offers.tipsHereCollectMail(this._TipsHasMail, this._Notes);

  // What is new

  /** Points a beginner at his first game. */
  private updateGuidance(): void {
    if (!this.node.active) return;
    const isLost = DataModelManager.getModel('GuidanceModel').isFirstOnline() && session().BirthTime !== 0;
    if (isLost) windows().showGuide(0, OnlineStepState.Step1);
    else windows().closeGuide();
  }

  private initBtnBubble(): void {
    for (const { bubble } of Object.values<Mode>(modes)) {
      const node = this.bubbleNode(bubble);
      if (node && bubble) BubbleCfgModel.initBubble([node, node.getComponentInChildren(Label), bubble]);
    }
  }

  private bubbleNode(bubble?: string): GameNode | null {
    return this.node.findDeep(`_${bubble}BubbleLab0`);
  }

  private markOffline(offline: boolean): void {
    this._OfflineMark.active = offline;
    showChatLine(this._Notes, !offline);
  }

  private onRefreshBottomBtn(): void {
    const invitations = DataModelManager.getModel('InviteGiftModel');
    this._BtnFreeCoin.active = invitations.isShow;
    this.hints.showInvitHint();
    if (NetworkManager.isNetworkValid() && !session().isOffline) {
      invitations.reqInviteData();
    }
    this.BtnFacebook.active =
      isShowEntryByKey('isShowFbLogin') && session().userLoginType === LoginType.GuestLogin;
    const { isOffline } = session();
    for (const node of [this._Offline, this._Online]) node.active = isOffline;
    for (const node of [this._Inent1, this._Inent2]) node.active = !isOffline;
    this.updateOffers();
    placeTiles(this.node);
    this.updateDots();
    const { isEuropeanPlayer, isNewUser, hasChosenChat } = session();
    if (isEuropeanPlayer && isNewUser && !hasChosenChat) session().isOpenChat = false;
    placeChatLine(this._Notes);
  }

  /** Tiles and icons, most of them for players with the servers only. Some are there for a time. */
  private readonly updateOffers = (): void => {
    this.activities.initActivityEntry();
    if (session().isOffline) return;
    this.activities.initActivityEntryAll();
    const rows = EntryCfgModel.getEntryCfgData();
    const entries = JSON.stringify(rows);
    if (entries === this.entries) return;
    this.entries = entries;
    initEntryUI(rows, this._Inent1, this._Inent2Content, () => placeTiles(this.node));
  };

  private onTablesInUse(): void {
    this.initBtnBubble();
    this.hints.updateShopHint();
    this.onRefreshBottomBtn();
  }

  /** Covers the lobby as long as the player has not consented to it, and asks him. */
  private updateEuropeanBG(): void {
    this._EuropeanBG.active = session().BirthTime === 0;
    if (!this._EuropeanBG.active) return;
    windows().ShowWindow(windowID.WindowID_AgreementAndDataPanel, undefined, null, undefined, false);
  }

  private updateDots(): void {
    this._MailDot.active = DataModelManager.getModel('MailModel').isShowMailDot;
    this._TaskRedDot.active = DataModelManager.getModel('TaskModel').isShowTaskDot;
  }

  private updateFriendsInfo(): void {
    this._BtnFriends.active = !session().isOffline;
    const { isHaveFriendsApply, applyFriendsList } = DataModelManager.getModel('FriendsInfoModel');
    this._FriendRedDot.active = isHaveFriendsApply;
    this._ApplyTip.active = isHaveFriendsApply;
    const count = applyFriendsList.length;
    const text = getNumUint(count, textOf('FriendSystem.Friend_Select_Tip_NewRequest', { num: count }));
    const label = this._ApplyTip.getComponentInChildren(Label);
    if (label) label.text = text;
  }

  /** The player is logged in, maybe again: what he was about to play is opened once more. */
  private onLoginEnd(login?: 'again' | 'new day'): void {
    if (SceneManager.getcurSceneName() !== SceneManager.getSelectScene()) return;
    queryProfile();
    const { gameType } = game();
    if (login === 'again' && gameType > 0) this.dealGameInfo(gameType);
    this.markOffline(false);
    this.onRefreshBottomBtn();
  }

  // Ways to play

  _onBtnOnlineTouchEnd(): void {
    this.choose(modes.online);
  }
  _onBtnOnlineFriendsTouchEnd(): void {
    this.choose(modes.friends);
  }
  _onBtnComputerTouchEnd(): void {
    this.choose(modes.computer);
  }
  _onBtnLocalTouchEnd(): void {
    this.choose(modes.local);
  }
  _onBtnMiniMapTouchEnd(): void {
    this.choose(modes.small);
  }

  private choose({ window, gameType, online = false, bubble }: Mode): void {
    const node = this.bubbleNode(bubble);
    if (node && bubble) BubbleCfgModel.onStartBtnClick(bubble, node);
    if (!windows().isShowLoaing()) this.EnterGamePlay(window, gameType, online);
  }

  private EnterGamePlay(window: Mode['window'], gameType: GameTypes, online: boolean): void {
    DataModelManager.getModel('GuidanceModel').closeGuide();
    game().chooseMode(gameType);
    this.cacheCurrentWindowID = window;
    if (!online || NetworkManager.loginCheck()) this.dealGameInfo(gameType);
  }

  /** Once: nobody is led back to what he has left. */
  private dealGameInfo(gameType: number): void {
    const window = this.cacheCurrentWindowID;
    this.cacheCurrentWindowID = windowID.WindowID_Invaild;
    if (!window) return;
    reportMode(gameType);
    windows().ShowWindow(window);
  }

  // Services

  _onBtnPlayerTouchEnd(): void {
    if (!NetworkManager.loginCheck()) return;
    GameResultReport.reportByOfflineToOnline(queryProfile);
    windows().ShowWindow(windowID.WindowID_PlayerInfoPanel, [false, null]);
  }

  _onBtnShopTouchEnd(): void {
    windows().ShowWindow(windowID.WindowID_ShopPanel);
  }

  _onBtnBackpackTouchEnd(): void {
    windows().ShowWindow(windowID.WindowID_BackpackPanel);
  }

  _onBtnMailTouchEnd(): void {
    if (!NetworkManager.loginCheck()) return;
    windows().closePromt();
    windows().ShowWindow(windowID.WindowID_MailPanel);
  }

  _onBtnRankListTouchEnd(): void {
    if (!NetworkManager.loginCheck()) return;
    const ranking = DataModelManager.getModel('RankingModel');
    const isStillHere = SceneManager.noteScene();
    ranking.getRankListMess(false, () => {
      if (!isStillHere()) return;
      reportEvent('custom_leaderboard_click');
      windows().ShowWindow(windowID.WindowID_RankPanel);
    });
    ranking.getGlobalRankData(false);
  }

  _onBtnTaskTouchEnd(): void {
    if (!NetworkManager.loginCheck()) return;
    MirvoFacade.getHallManager().reqFetchMissionMsgPara(false, false);
  }

  _onBtnFriendsTouchEnd(): void {
    windows().ShowWindow(windowID.WindowID_FriendsPanel);
  }

  _onBtnSetTouchEnd(): void {
    windows().ShowWindow(windowID.WindowID_Setting);
  }

  _onBtnFreeCoinTouchEnd(): void {
    this.hints.hideInviteHint();
    reportEvent('custom_invite_click');
    windows().ShowWindow(windowID.WindowID_InvitePresent);
  }
}

/** Whether this build has one of the icons that can be switched off. */
function isShowEntryByKey(key: string): boolean {
  const icons = host.isInstantGame() ? 'ShowFBIconType' : 'ShowIconType';
  return CommonCfgModel.getCommonDataByKey<Record<string, unknown>>(icons)?.[key] === true;
}

registerComponent('MainSelectPanel1', MainSelectPanel1);
