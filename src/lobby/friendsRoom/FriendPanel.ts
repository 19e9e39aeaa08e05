import { assign } from '@/base/assign';
import { clack } from '@/core/audio/clack';
import { LogicUnitManager } from '@/core/behavior/LogicUnitManager';
import { ConstDefine } from '@/core/const/ConstDefine';
import { GAME_STATE_TYPE } from '@/core/const/GameStateType';
import { AdModeKey, FriendRoom, GameTypes, HelpSelType, SaveAdCount } from '@/core/const/PublicEnum';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS, type PayloadOf } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { SceneManager } from '@/core/scene/SceneManager';
import { LocalManager } from '@/core/storage/LocalManager';
import { setChecked } from '@/core/ui/setChecked';
import { setText } from '@/core/ui/setText';
import { setUsable } from '@/core/ui/setUsable';
import { toast } from '@/core/ui/toast';
import { UIBaseWindow } from '@/core/ui/UIBaseWindow';
import { UIManager } from '@/core/ui/UIManager';
import { FormatCoins2 } from '@/core/util/amounts';
import { type GameNode, Label, registerComponent } from '@/engine';
import { NetworkManager } from '@/hall/NetworkManager';
import { reportStage } from '@/hall/reportStage';
import { reportEvent } from '@/login/reports/reportEvent';
import { SNSReport } from '@/login/reports/SNSReport';
import { ClickModel, ClickPlayingType, ClickSubTypes, ReportType } from '@/login/reports/SnsType';
import { OnlineStepState } from '@/match/guide/GuidanceModel';
import { QueryFrom } from '@/match/online/EnterRoomBehavior';
import { PendingEntry, RoomNumMaxCount } from '@/match/online/PrivateRoomModel';
import { RoomCfgModel } from '@/match/online/RoomCfgModel';
import { noParty } from '@/match/state/PartyModel';
import { ownCoins } from '@/player/ownCoins';
import { AdManager } from '@/rewards/AdManager';
import { textOf } from '@/text';
import { rememberGame, waitForMatch } from '../setup/enterMatch';
import { closeModeBubble, showModeBubbles } from '../setup/modeBubbles';
import { showLobby } from '../setup/SetupWindow';

/** In front of the set-up windows. */
const HAND_LEVEL = 2;
/** Stands for every room when only its number is known. */
const ANY_ROOM = 1;

/** Keys of the keypad that are no digits. */
const Key = { CLEAR: 10, ZERO: 11, DELETE: 12 } as const;
const HINT = { color: 0x6a548e, size: 30 };
const NUMBER = { color: 0x38206e, size: 54 };

/** The owner has no choice of colours. */
const OWN_COLOUR = 0;
const OPTIONS_LENGTH = 20;

const windows = () => UIManager.getInstance();
const guidance = () => DataModelManager.getModel('GuidanceModel');

/** Rooms for friends: the player opens one, or joins one by its number. */
export class FriendPanel extends UIBaseWindow {
  _CreateRoom!: GameNode;
  _JoinRoom!: GameNode;
  _RoomCode!: GameNode;
  _BtnStart!: GameNode;
  _BtnJoin!: GameNode;
  _Coinlab!: GameNode;
  _classicBub0!: GameNode;
  _powerBub0!: GameNode;

  private isPower = false;
  private m_IsTeam2v2 = false;
  private isJoining = false;
  private roomNumber = '';
  /** The room that he wants to join, whatever is typed while it is awaited. */
  private wantedRoom = '';
  /** A beginner's hand points at the start once he has chosen power games. */
  private m_IsPowerGuidance = false;

  private readonly game = DataModelManager.getModel('GameInfoModel');

  override InitWindowOnLoad(): void {
    super.InitWindowOnLoad();
    this.mutualList = [
      windowID.WindowID_Online2Panel,
      windowID.WindowID_OnlineSelectPanel,
      windowID.WindowID_OfflinePanel,
      windowID.WindowID_ComputerPanel,
    ];
    for (let key = 1; key <= Key.DELETE; key++) {
      this.node.findDeep(`key${key}`)?.on('click', () => this.press(key));
    }
    MessageCenter.addListen(this, this.onReturnLockState, 'ReturnLockState');
    MessageCenter.addListen(this, this.showCoins, MessageIDS.MsgID_UpdatePlayerCoin);
    MessageCenter.addListen(this, this.showGuide, MessageIDS.MsgID_UpdatePersonalData);
    showModeBubbles(this, 'Friend');
  }

  override ShowWindow(_args?: unknown, callback?: (window: GameNode) => void): void {
    windows().HideWindow(windowID.WindowID_MainChatPanel);
    super.ShowWindow(undefined, callback);
    this.game.chooseMode(GameTypes.GT_FriendToPlay, ConstDefine.PLAYER_FOUR);
    this.roomNumber = '';
    this.isPower = false;
    this.waitForAnswer(false);
    this.showTab();
    this.showCoins();
    this.showGuide();
    reportStage(GAME_STATE_TYPE.GST_ENTER_FRIEND_PANEL);
    this.showChoice();
    this.reportMode();
    this.chooseLast();
    windows().HideWindow(windowID.WindowID_MainSelectPanel);
    AdManager.getInstance().loadBannerAds50(SaveAdCount.BannerSelectFriend, AdModeKey.Friend);
  }

  /** Every way out leads to the lobby. */
  override HideWindow(callback?: () => void): void {
    super.HideWindow(callback);
    guidance().closeGuide();
    showLobby();
    AdManager.getInstance().closeBannerAds();
  }

  override onDestroy(): void {
    AdManager.getInstance().closeBannerAds();
  }

  // What is played

  /** The kind of room that would be opened now. */
  get model(): FriendRoom {
    if (this.m_IsTeam2v2) return this.isPower ? FriendRoom.Power2V2 : FriendRoom.Classic2V2;
    return this.isPower ? FriendRoom.Power : FriendRoom.Classic;
  }

  /** Chooses what the player has played with friends last. */
  private chooseLast(): void {
    const last = LocalManager.getFriendRoomType();
    if (last === null || !(last in FriendRoom)) return;
    this.chooseMode(last === FriendRoom.Power || last === FriendRoom.Power2V2);
    this.choosePlayers(last === FriendRoom.Classic2V2 || last === FriendRoom.Power2V2);
  }

  private chooseMode(isPower: boolean): void {
    this.isPower = isPower;
    this.showChoice();
    const { CST_FriendsClassic, CST_FriendsPowerup } = ClickSubTypes;
    this.reportClick(isPower ? CST_FriendsPowerup : CST_FriendsClassic);
    this.reportMode();
    if (!isPower || !this.m_IsPowerGuidance) return;
    this.m_IsPowerGuidance = false;
    windows().showGuide(HAND_LEVEL, OnlineStepState.FriendStartStepA);
  }

  private choosePlayers(isTeam: boolean): void {
    this.m_IsTeam2v2 = isTeam;
    this.showChoice();
  }

  private showChoice(): void {
    setChecked(this.node.findDeep(this.isPower ? '_BtnPower' : '_BtnClassic'));
    setChecked(this.node.findDeep(this.m_IsTeam2v2 ? '_Btn2v2' : '_BtnMultiPlayers'));
  }

  _onBtnClassicTouchEnd(): boolean {
    this.chooseMode(false);
    return clack();
  }
  _onBtnPowerTouchEnd(): boolean {
    this.chooseMode(true);
    return clack();
  }
  _onBtnMultiPlayersTouchEnd(): boolean {
    this.choosePlayers(false);
    return clack();
  }
  _onBtn2v2TouchEnd(): boolean {
    this.choosePlayers(true);
    return clack();
  }

  // Opening or joining

  _onCreatTouchEnd(): boolean {
    this.roomNumber = '';
    this.isJoining = false;
    this.showTab();
    this.showGuide();
    return clack();
  }

  _onJoinTouchEnd(): boolean {
    this.isJoining = true;
    this.showTab();
    guidance().closeGuide();
    return clack();
  }

  private showTab(): void {
    setChecked(this.node.findDeep(this.isJoining ? '_Join' : '_Creat'));
    this._CreateRoom.active = !this.isJoining;
    this._JoinRoom.active = this.isJoining;
    this.showNumber();
  }

  private showGuide(): void {
    if (!this.node.active) return;
    this.m_IsPowerGuidance = guidance().isShowFriendsPower();
    if (!this.isJoining) guidance().showGuideA(GameTypes.GT_FriendToPlay);
  }

  private showCoins(): void {
    setText(this._Coinlab, FormatCoins2(ownCoins()));
  }

  private press(key: number): void {
    const { roomNumber } = this;
    if (key === Key.CLEAR) this.roomNumber = '';
    else if (key === Key.DELETE) this.roomNumber = roomNumber.slice(0, -1);
    else if (roomNumber.length < RoomNumMaxCount) this.roomNumber += key === Key.ZERO ? 0 : key;
    this.showNumber();
    clack();
  }

  private showNumber(): void {
    const label = this._RoomCode.getComponent(Label);
    if (!label) return;
    const { roomNumber } = this;
    assign(label, roomNumber ? NUMBER : HINT);
    label.text = roomNumber ? [...roomNumber].join(' ') : textOf('label_text.Game_Friend_Enter_RoomCode');
  }

  _onBtnStartTouchEnd(): void {
    if (!NetworkManager.otherNetworkCheck()) return;
    const { game, isPower, model } = this;
    // This window names no stake, so there is none.
    const room = RoomCfgModel.roomOfStake(GameTypes.GT_FriendToPlay, 0);
    if (!room) {
      toast(textOf('AlertText.Common_Netword_Fail'));
      return;
    }
    guidance().closeGuide();
    rememberGame();
    game.choose(room);
    DataModelManager.getModel('PartyModel').replace({ ...noParty, play: model, colour: OWN_COLOUR });
    DataModelManager.getModel('PrivateRoomModel').Reserve = roomOptions(model);
    this.ask(room.id, QueryFrom.QueryLock_FrmCreate);
    this.reportClick(ClickSubTypes.CST_FriendsCreate, 0);
    reportEvent('custom_choose_friends_create', this.reported);
    closeModeBubble(this, 'Friend', isPower);
  }

  _onBtnJoinTouchEnd(): void {
    if (!NetworkManager.otherNetworkCheck()) return;
    rememberGame();
    reportEvent('custom_choose_friends_join', this.reported);
    SNSReport.notifyReport(ReportType.ClickSnsType, ClickSubTypes.CST_FriendsJoin, ClickModel.Click_Friend);
    if (this.roomNumber.length < RoomNumMaxCount) {
      toast(textOf('Tips.Game_Friend_JoinTips_Invalid_RoomCode'));
      return;
    }
    this.wantedRoom = this.roomNumber;
    this.ask(ANY_ROOM, QueryFrom.QueryLock_FrmJoin);
    DataModelManager.getModel('MainChatModel').isTeamRecruitment = false;
  }

  /** Finds out whether the player is free. */
  private ask(
    sceneId: number,
    reason: typeof QueryFrom.QueryLock_FrmCreate | typeof QueryFrom.QueryLock_FrmJoin,
  ): void {
    this.waitForAnswer(true);
    const entry = LogicUnitManager.getBehavior('EnterRoomBehavior');
    const told: typeof entry.RspPlayerLockState = (result, lock) => {
      if (this.isValid) this.waitForAnswer(false);
      entry.RspPlayerLockState(result, lock);
    };
    const friends = reason === QueryFrom.QueryLock_FrmJoin ? this.wantedRoom : undefined;
    entry.ReqPlayerLockState(sceneId, reason, told, { friends });
  }

  private waitForAnswer(isWaiting: boolean): void {
    for (const node of [this._BtnStart, this._BtnJoin]) setUsable(node, !isWaiting);
  }

  /** The player is free, unless he goes back to his old match. */
  private onReturnLockState([, reason]: PayloadOf<'ReturnLockState'>): void {
    if (this.game.IsLocked !== 0) return;
    const room = DataModelManager.getModel('PrivateRoomModel');
    if (reason === QueryFrom.QueryLock_FrmCreate) {
      const request = { sceneID: this.game.sceneId, _reserve: Uint8Array.from(room.Reserve) };
      room.joinOrCreat = PendingEntry.create;
      enterScene(() => MessageCenter.sendMessage(MessageIDS.MsgID_CreatePrivateRoom, [request, reason]));
    } else if (reason === QueryFrom.QueryLock_FrmJoin) {
      const { wantedRoom } = this;
      room.joinOrCreat = PendingEntry.join;
      enterScene(() => MessageCenter.sendMessage(MessageIDS.MsgID_JoinPrivateRoom, [wantedRoom, reason]));
    }
  }

  // The rest

  _onBtnReturnTouchEnd(): void {
    DataModelManager.getModel('MainChatModel').isTeamRecruitment = false;
    this.close();
  }

  _onBtnHelpTouchEnd(): void {
    const page = this.model === FriendRoom.Classic ? HelpSelType.Classic : HelpSelType.Power;
    windows().ShowWindow(windowID.WindowID_HelpPanel, page);
  }

  private get reported() {
    const game = this.m_IsTeam2v2 ? undefined : this.isPower ? ('power' as const) : ('classic' as const);
    return { mode: 'friends' as const, game };
  }

  private reportMode(): void {
    const { game } = this.reported;
    if (game) reportEvent(`custom_choose_friends_${game}`, this.reported);
  }

  private reportClick(click: number, ...stake: number[]): void {
    const { Playing_Classic, Playing_Props } = ClickPlayingType;
    const playing = this.isPower ? Playing_Props : Playing_Classic;
    const { PLAYER_FOUR } = ConstDefine;
    SNSReport.notifyReport(
      ReportType.ClickSnsType,
      click,
      ClickModel.Click_Friend,
      playing,
      PLAYER_FOUR,
      ...stake,
    );
  }
}
registerComponent('FriendPanel', FriendPanel);

function enterScene(then: () => void): void {
  waitForMatch();
  SceneManager.loadSceneResource(SceneManager.Game_Scene_Name, then);
}

/** What a room's owner has chosen, as it goes through the servers to his friends. */
function roomOptions(type: FriendRoom): Uint8Array {
  const options = new Uint8Array(OPTIONS_LENGTH);
  // The four bytes that follow would be the stake.
  options.set([type, OWN_COLOUR]);
  return options;
}
