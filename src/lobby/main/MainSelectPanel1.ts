import { BubbleCfgModel } from '@/core/config/BubbleCfgModel';
import { CommonCfgModel } from '@/core/config/CommonCfgModel';
import { ConstDefine } from '@/core/const/ConstDefine';
import { type GameTypes, LoginType, type PrePanelName } from '@/core/const/PublicEnum';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { SceneManager } from '@/core/scene/SceneManager';
import { LocalManager } from '@/core/storage/LocalManager';
import { setText } from '@/core/ui/setText';
import { UIBaseWindow } from '@/core/ui/UIBaseWindow';
import { UIManager } from '@/core/ui/UIManager';
import { host } from '@/core/util/host';
import { getNumUint } from '@/core/util/PublicFunction';
import { UITool } from '@/core/util/UITool';
import { HeadAtlasModel } from '@/core/widgets/HeadAtlasModel';
import { type GameNode, Label, ProgressBar, registerComponent, Sprite } from '@/engine';
import { NetworkManager } from '@/login/NetworkManager';
import { FBEVENTReport } from '@/login/reports/FBEVENTReport';
import { GameResultReport } from '@/login/reports/GameResultReport';
import { EnterTypeByPlayerExit } from '@/login/reports/SnsType';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { PlayerLevelCfgModel } from '@/player/PlayerLevelCfgModel';
import { textOf } from '@/text';
import { tellComingSoon } from '../comingSoon';
import { queryProfile } from '../scene/afterLogin';
import { type Mode, modes, reportMode } from './modes';
import { placeTiles } from './placeTiles';

declare module '@/core/const/windowID' {
  interface WindowArgs {
    /** Given by a set-up window that the player leaves for this one. */
    WindowID_MainSelectPanel: [from: PrePanelName] | undefined;
  }
}

declare module '@/core/event/MessageIDS' {
  interface EventPayloads {
    /** After a lost connection: the game type that was being set up or played; -1 when an account was connected. */
    FlushPersonalInfo: [gameType: number] | undefined;
    InitBubble: undefined;
    UpdateGameModel: undefined;
  }
}

/** In front of the scene's own picture, and behind every other window. */
const SIBLING_INDEX = 1;

const session = () => DataModelManager.getModel('GameInfoModel');
const profile = () => DataModelManager.getModel('PersonalInfoModel');
const windows = () => UIManager.getInstance();

/** The lobby between two games: who plays, what he owns, and every way to play. */
export class MainSelectPanel1 extends UIBaseWindow {
  _PlayerIcon!: GameNode;
  _NickNameLab!: GameNode;
  _LevelLabel!: GameNode;
  _LevelProgress!: GameNode;
  _Coinlab!: GameNode;
  _Diamondlab!: GameNode;
  _OfflineMark!: GameNode;
  _MailDot!: GameNode;
  _TaskRedDot!: GameNode;
  _BtnFriends!: GameNode;
  _FriendRedDot!: GameNode;
  _ApplyTip!: GameNode;
  _BtnFreeCoin!: GameNode;
  BtnFacebook!: GameNode;

  /** The window that the player asked for last; a login after a lost connection opens it again. */
  private cacheCurrentWindowID: Mode['window'] = windowID.WindowID_Invaild;

  override InitWindowOnLoad(): void {
    super.InitWindowOnLoad();
    this.curWindowId = windowID.WindowID_MainSelectPanel;
    this.BtnFacebook = this.node.findDeep('BtnFacebook') as GameNode;
    this.BtnFacebook.on('click', () => windows().ShowWindow(windowID.WindowID_FacebookConnectPanel));
    // Gems are given by the servers.
    this.node.findDeep('AddDiamondSpr')?.on('click', () => this.isShowPanel());
    FBEVENTReport.FirebaseSetScreen('lobby');
    session().enterType = EnterTypeByPlayerExit.ET_Model;
    const award = CommonCfgModel.getCommonDataByKey<object>('NewLoginFbAward');
    if (award) LocalManager.setString(ConstDefine.LocalSavedData.NewFBLoginAward, JSON.stringify(award));
    this._OfflineMark.active = !NetworkManager.isNetworkValid() || session().loginRes !== 0;
    this.initBtnBubble();
    this.onRefreshBottomBtn();
    this.listen();
  }

  private listen(): void {
    const ids = MessageIDS;
    MessageCenter.addListen(this, this.onLoginEnd, ids.MsgID_LoginEnd);
    MessageCenter.addListen(this, () => this.flushCoin(), ids.MsgID_UpdatePlayerCoin);
    MessageCenter.addListen(this, this.addCoin, ids.MsgID_AddCoin);
    MessageCenter.addListen(this, this.flushGem, ids.MsgID_UpdateBackpackItemList);
    MessageCenter.addListen(this, this.updateUserLevel, ids.MsgID_initLevel);
    MessageCenter.addListen(this, this.onUpdatePersonalData, ids.MsgID_UpdatePersonalData);
    MessageCenter.addListen(this, this.updateGuidance, ids.MsgID_UpdateGameModel);
    MessageCenter.addListen(this, this.initBtnBubble, ids.MsgID_InitBubble);
    MessageCenter.addListen(this, this.updateFriendsInfo, ids.MsgID_UpdateFBFriendsList);
    MessageCenter.addListen(this, this.updateFriendsInfo, ids.MsgID_UpdateGameFriendsList);
    MessageCenter.addListen(this, this.updateFriendsInfo, ids.MsgID_UpdateApplyFriendList);
    MessageCenter.addListen(this, () => this.markOffline(true), ids.MsgID_NetworkDisconnection);
    MessageCenter.addListen(this, () => this.markOffline(false), ids.MsgID_NetworkConnection);
    MessageCenter.addListen(this, this.onChangeLanguage, ids.MsgID_ChangeLanguage);
    MessageCenter.addListen(this, this.updateDots, ids.MsgID_MailUpdateDot);
    MessageCenter.addListen(this, this.updateDots, ids.MsgID_UpdateTaskRedDot);
  }

  override onDestroy(): void {
    MessageCenter.delListen(this);
  }

  override ShowWindow(from?: [PrePanelName], callback?: (window: GameNode) => void): void {
    super.ShowWindow(from, callback);
    this.node.siblingIndex = SIBLING_INDEX;
    this.InitPlayerDetail();
    this.updateUserLevel();
    this.updateFriendsInfo();
    if (NetworkManager.isNetworkValid() && session().loginRes === 0) {
      MessageCenter.sendMessage(MessageIDS.MsgID_UpdateLotteryRedDot);
    }
  }

  // Who plays, and what he owns

  private InitPlayerDetail(): void {
    const { NickName, Profile } = profile();
    setText(this._NickNameLab, UITool.getSliptText(NickName));
    HeadAtlasModel.setPlayerHead(this._PlayerIcon.getComponent(Sprite) as Sprite, Profile);
    this.flushCoin();
    this.flushGem();
  }

  flushCoin(coins = profile().Bean): void {
    setText(this._Coinlab, UITool.FormatCoins2(coins));
  }

  /** Shows more coins than there are, while a reward flies in. */
  addCoin(coins: number): void {
    this.flushCoin(profile().Bean + coins);
  }

  flushGem(): void {
    setText(this._Diamondlab, UITool.FormatCoins2(profile().Gem));
  }

  private updateUserLevel(): void {
    const shown = PlayerLevelCfgModel.getPlayerShowData(profile().Score);
    if (!shown) return;
    setText(this._LevelLabel, `${textOf('label_text.PersonalInfo_Level')}${shown.level || '--'}`);
    const bar = this._LevelProgress.getComponent(ProgressBar);
    if (bar) bar.progress = shown.lastExp / shown.upTotalExp;
  }

  private onUpdatePersonalData(): void {
    this.InitPlayerDetail();
    this.updateUserLevel();
    this.updateGuidance();
  }

  private onChangeLanguage(): void {
    this.updateFriendsInfo();
    this.updateUserLevel();
  }

  /** Points a beginner at his first game. */
  private updateGuidance(): void {
    if (!this.node.active) return;
    const isLost = DataModelManager.getModel('GuidanceModel').isFirstOnline() && session().BirthTime !== 0;
    if (isLost) windows().showGuide(0, 1);
    else windows().closeGuide();
  }

  // What is new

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
  }

  private onRefreshBottomBtn(): void {
    const invitations = DataModelManager.getModel('InviteGiftModel');
    this._BtnFreeCoin.active = invitations.isShow;
    if (NetworkManager.isNetworkValid() && session().userLoginType !== LoginType.OfflineLogin) {
      invitations.reqInviteData();
    }
    const icons = CommonCfgModel.getCommonDataByKey<{ isShowFbLogin?: boolean }>(
      host.isInstantGame() ? 'ShowFBIconType' : 'ShowIconType',
    );
    this.BtnFacebook.active =
      icons?.isShowFbLogin === true && session().userLoginType === LoginType.GuestLogin;
    placeTiles(this.node);
    this.updateDots();
  }

  private updateDots(): void {
    this._MailDot.active = DataModelManager.getModel('MailModel').isShowMailDot;
    this._TaskRedDot.active = DataModelManager.getModel('TaskModel').isShowTaskDot;
  }

  private updateFriendsInfo(): void {
    this._BtnFriends.active = session().userLoginType !== LoginType.OfflineLogin;
    const { isHaveFriendsApply, applyFriendsList } = DataModelManager.getModel('FriendsInfoModel');
    this._FriendRedDot.active = isHaveFriendsApply;
    this._ApplyTip.active = isHaveFriendsApply;
    const count = applyFriendsList.length;
    const text = getNumUint(count, textOf('FriendSystem.Friend_Select_Tip_NewRequest', { num: count }));
    const label = this._ApplyTip.getComponentInChildren(Label);
    if (label) label.text = text;
  }

  /** The player is logged in, maybe again: what he was about to play is opened once more. */
  private onLoginEnd([gameType = 0]: [gameType?: number] = []): void {
    if (SceneManager.getcurSceneName() !== SceneManager.getSelectScene()) return;
    queryProfile();
    if (gameType > 0) this.dealGameInfo(this.cacheCurrentWindowID, gameType);
    this.onRefreshBottomBtn();
    this._OfflineMark.active = session().userLoginType === LoginType.OfflineLogin;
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
    session().gameType = gameType;
    this.cacheCurrentWindowID = window;
    if (!online || this.isShowPanel()) this.dealGameInfo(window, gameType);
  }

  private dealGameInfo(window: Mode['window'], gameType: number): void {
    if (!window) return;
    reportMode(gameType);
    windows().ShowWindow(window);
  }

  /** Whether the player can use what is on the servers; if not, he is told. */
  private isShowPanel(): boolean {
    if (!NetworkManager.onlineNetworkCheck()) return false;
    if (session().loginRes === 0) return true;
    windows().showTips({ hintText: textOf('Tips.Tips_Longin_Fail') });
    return false;
  }

  // Services

  _onBtnPlayerTouchEnd(): void {
    if (!this.isShowPanel()) return;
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
    if (!this.isShowPanel()) return;
    windows().closePromt();
    windows().ShowWindow(windowID.WindowID_MailPanel);
  }

  _onBtnRankListTouchEnd(): void {
    if (!this.isShowPanel()) return;
    const ranking = DataModelManager.getModel('RankingModel');
    ranking.getRankListMess(false, () => {
      FBEVENTReport.EventReport('custom_leaderboard_click');
      windows().ShowWindow(windowID.WindowID_RankPanel);
    });
    ranking.getGlobalRankData(false);
  }

  _onBtnTaskTouchEnd(): void {
    MirvoFacade.getHallManager().reqFetchMissionMsgPara(false, false);
  }

  _onBtnFriendsTouchEnd(): void {
    windows().ShowWindow(windowID.WindowID_FriendsPanel);
  }

  _onBtnSetTouchEnd(): void {
    windows().ShowWindow(windowID.WindowID_Setting, undefined, null, undefined, true, tellComingSoon);
  }

  _onBtnFreeCoinTouchEnd(): void {
    FBEVENTReport.EventReport('custom_invite_click');
    windows().ShowWindow(windowID.WindowID_InvitePresent);
  }
}

registerComponent('MainSelectPanel1', MainSelectPanel1);
