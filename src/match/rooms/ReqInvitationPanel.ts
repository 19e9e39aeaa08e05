import { clack } from '@/core/audio/clack';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { LocalManager } from '@/core/storage/LocalManager';
import { setChecked } from '@/core/ui/setChecked';
import { setText } from '@/core/ui/setText';
import { UIBaseWindow } from '@/core/ui/UIBaseWindow';
import { UIManager } from '@/core/ui/UIManager';
import { host } from '@/core/util/host';
import { UITool } from '@/core/util/UITool';
import { type GameNode, registerComponent } from '@/engine';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { FRIEND_TYPE, PLAYER_STATUS } from '@/protocol/lobby/friends';
import { onChatSwitch } from '@/social/chat/onChatSwitch';
import { silence } from '@/social/chat/silence';
import { type FriendObj, FriendsInfoModel, hasPlatformFriends } from '@/social/FriendsInfoModel';
import { PeopleList } from '@/social/friends/PeopleList';
import { ShareKind } from '@/social/invite/ShareInviteManager';
import { textOf } from '@/text';
import { InvitationItem } from './InvitationItem';
import { RoomInvitations } from './RoomInvitations';
import { recruit, roomContent } from './roomContent';
import { shareRoom } from './shareRoom';

/** A window in which players wait for others. */
export type WaitingRoom =
  typeof windowID.WindowID_FriendInvitePanel | typeof windowID.WindowID_InviteTeamUpPanel;

declare module '@/core/const/windowID' {
  interface WindowArgs {
    /** The friends of the platform and of the game, and the window that it stands in for. */
    WindowID_ReqInvitationPanel: [platform: FriendObj[], game: FriendObj[], room: WaitingRoom];
  }
}
declare module '@/core/event/MessageIDS' {
  interface EventPayloads {
    /** The same friends, as they are now. */
    UpdateFriendsInviteList: [platform: FriendObj[], game: FriendObj[]];
  }
}

/** Seconds between two looks at who is there. */
const LOOK = 10;

const { FRIEND_TYPE_PLAT, FRIEND_TYPE_GAME } = FRIEND_TYPE;
const { APK_SYSTEM, APK_WHATSAPP, APK_MESSENGER, MINI_FACEBOOK, MINI_MESSENGER } = ShareKind;

const emptyTexts: { readonly [type: number]: string } = {
  [FRIEND_TYPE_PLAT]: 'FriendSystem.Friend_list_nofbfirends',
  [FRIEND_TYPE_GAME]: 'FriendSystem.Friend_list_nogamefirends',
};

const game = () => DataModelManager.getModel('GameInfoModel');
const players = () => DataModelManager.getModel('PlayerInfoModel');
const isThere = ({ playState }: FriendObj) => playState === PLAYER_STATUS.PLAYER_STATUS_ONLINE;

/** Friends whom the player can invite into the room in which he waits, and other ways to find somebody. */
export class ReqInvitationPanel extends UIBaseWindow {
  _ApkNode!: GameNode;
  _MiniNode!: GameNode;
  _ToggleGroup!: GameNode;
  _FBFriendsTab!: GameNode;
  _GameTab!: GameNode;
  _GameFriendsTab!: GameNode;
  _FBFriendList!: GameNode;
  _GameFriendList!: GameNode;
  _ShowNone!: GameNode;
  _NoneTip!: GameNode;
  _BtnNoticeInvite!: GameNode;
  _NoticeBubble!: GameNode;

  /** The lists of this window alone: further pages are added to them. */
  private readonly friendsInfoModel = new FriendsInfoModel();
  private lists!: ReadonlyMap<number, PeopleList>;
  private invitations = new RoomInvitations();
  private preWindowId: WaitingRoom = windowID.WindowID_FriendInvitePanel;
  /** Players who were ready when the window was shown. */
  private friendsNum = 0;
  /** The list on display, a value of `FRIEND_TYPE`; 0 for none yet. */
  private shown = 0;
  /** The way out to people who don't play yet opens by itself, once in a room. */
  private autoShareOnlyOne = true;

  override get wantsAnswer(): boolean {
    return true;
  }

  override InitWindowOnLoad(): void {
    super.InitWindowOnLoad();
    this.lists = new Map([
      [FRIEND_TYPE_PLAT, this.listOn(this._FBFriendList, FRIEND_TYPE_PLAT)],
      [FRIEND_TYPE_GAME, this.listOn(this._GameFriendList, FRIEND_TYPE_GAME)],
    ]);
    this._ApkNode.active = UITool.isAndroid();
    this._MiniNode.active = !UITool.isAndroid();
    MessageCenter.addListen(this, this.update, MessageIDS.MsgID_AddPlayerInfo);
    MessageCenter.addListen(this, (lists) => this.take(lists), MessageIDS.MsgID_UpdateFriendsInviteList);
    MessageCenter.addListen(this, this.close, MessageIDS.MsgID_OnlineGameStart);
    this.schedule(this.lookAgain, LOOK);
  }

  override ShowWindow(
    [platform, ofGame, room]: [FriendObj[], FriendObj[], WaitingRoom],
    callback?: (window: GameNode) => void,
  ): void {
    super.ShowWindow(undefined, callback);
    this.preWindowId = room;
    this.friendsNum = players().getReadyCount();
    this.shown = 0;
    for (const list of this.lists.values()) list.reset();
    this.take([platform, ofGame]);
    this.offerRecruitment();
  }

  /** Somebody has come: the player sees him in the room. */
  override update(): void {
    if (!this.node.active) return;
    if (players().getReadyCount() !== this.friendsNum) this.goBack();
  }

  _onBtnCloseTouchEnd(): void {
    this.goBack();
  }

  private goBack(): void {
    this.close();
    UIManager.getInstance().ShowWindow(this.preWindowId, undefined, null, undefined, false);
  }

  // Friends

  private listOn(node: GameNode, type: number): PeopleList {
    const list = node.addComponent(PeopleList);
    list.draw = (row, index, withPortrait) => {
      const item = row.getComponent(InvitationItem);
      if (!item) return;
      item.invitations = this.invitations;
      item.InitItem(this.friendsOf(type)[index], index, withPortrait);
    };
    list.fetch = (start) =>
      this.friendsInfoModel.getFriendsData(type, start, undefined, () => {
        if (this.isValid && type === this.shown) list.show(this.friendsOf(type).length);
      });
    return list;
  }

  private friendsOf(type: number): FriendObj[] {
    const { fbFriendsList, gameFriendsList } = this.friendsInfoModel;
    return type === FRIEND_TYPE_PLAT ? fbFriendsList : gameFriendsList;
  }

  /** Takes lists of friends; everybody can be invited anew. */
  private take([platform, ofGame]: readonly [FriendObj[], FriendObj[]]): void {
    if (!this.node.active) return;
    this.friendsInfoModel.fbFriendsList = platform;
    this.friendsInfoModel.gameFriendsList = ofGame;
    this.invitations = new RoomInvitations(roomContent());
    this._ToggleGroup.active = hasPlatformFriends();
    this._GameFriendsTab.active = !hasPlatformFriends();
    const isNew = this.shown === 0;
    this.show(isNew ? this.bestList() : this.shown);
    if (isNew) this.shareByItself();
  }

  /** Friends come into the game, and begin to play, while the player looks at them. */
  private readonly lookAgain = (): void => {
    // Without a line he is not told of a question that he has not asked.
    if (!this.node.active || !MirvoFacade.getCore().isHallFerrinOpened()) return;
    const { shown } = this;
    const wasEmpty = this.friendsOf(shown).length === 0;
    this.friendsInfoModel.getFriendsData(shown, 0, undefined, () => {
      if (!this.isValid || !this.node.active || shown !== this.shown) return;
      const { length } = this.friendsOf(shown);
      if (wasEmpty || length === 0) this.show(shown);
      else this.lists.get(shown)?.renew(length);
    });
  };

  /** Where somebody is most likely to be found. */
  private bestList(): number {
    const { fbFriendsList, gameFriendsList } = this.friendsInfoModel;
    if (!hasPlatformFriends() || fbFriendsList.length === 0) {
      return hasPlatformFriends() && gameFriendsList.length === 0 ? FRIEND_TYPE_PLAT : FRIEND_TYPE_GAME;
    }
    return gameFriendsList.some(isThere) && !fbFriendsList.some(isThere)
      ? FRIEND_TYPE_GAME
      : FRIEND_TYPE_PLAT;
  }

  private show(type: number): void {
    this.shown = type;
    setChecked(type === FRIEND_TYPE_PLAT ? this._FBFriendsTab : this._GameTab);
    const { length } = this.friendsOf(type);
    for (const [kind, list] of this.lists) list.node.active = kind === type && length > 0;
    if (length > 0) this.lists.get(type)?.show(length);
    this._ShowNone.active = length === 0;
    setText(this._NoneTip, textOf(emptyTexts[type] ?? ''));
  }

  _onFBFriendsTabTouchEnd(): false {
    this.choose(FRIEND_TYPE_PLAT);
    return clack();
  }

  _onGameTabTouchEnd(): false {
    this.choose(FRIEND_TYPE_GAME);
    return clack();
  }

  private choose(type: number): void {
    if (type === this.shown) return;
    this.show(type);
    if (this.friendsOf(type).length === 0) this.shareByItself();
  }

  // Others

  /** The first time, and later where nobody is to be seen, the player is shown the way to others at once. */
  private shareByItself(): void {
    const isFirst = this.autoShareOnlyOne;
    this.autoShareOnlyOne = false;
    if (!isFirst && this.friendsOf(this.shown).length > 0) return;
    const { fbFriendsList, gameFriendsList } = this.friendsInfoModel;
    const hasFriends = hasPlatformFriends() && fbFriendsList.length + gameFriendsList.length > 0;
    const isForAll = isFirst && (host.isInstantGame() || !game().isOnlineTeamUp());
    if (hasFriends && !isForAll) return;
    if (host.isInstantGame()) this.share(game().miniEntryType === 'THREAD' ? MINI_FACEBOOK : MINI_MESSENGER);
    else this.share(hasPlatformFriends() ? APK_MESSENGER : APK_SYSTEM);
  }

  private share(kind: number): void {
    shareRoom(kind, this.node);
  }

  _onBtnFbInviteTouchEnd(): void {
    this.share(APK_MESSENGER);
  }
  _onBtnWhatsAppInviteTouchEnd(): void {
    this.share(APK_WHATSAPP);
  }
  _onBtnSystemInviteTouchEnd(): void {
    this.share(APK_SYSTEM);
  }
  _onBtnMiniInviteFBTouchEnd(): void {
    this.share(MINI_FACEBOOK);
  }
  _onBtnMiniInviteTouchEnd(): void {
    this.share(MINI_MESSENGER);
  }

  /** Who may write there can ask the lobby's chat, too; a bubble points at that once in a player's life. */
  private offerRecruitment(): void {
    const feature = game().isPrivateRoom() ? 'friendSend' : '2V2Send';
    const isOffered = DataModelManager.getModel('MainChatModel').isShowMainChat(feature) && !silence();
    this._BtnNoticeInvite.active = isOffered;
    this._NoticeBubble.active = isOffered && !LocalManager.getChatInviteBubble();
    if (isOffered) LocalManager.setChatInviteBubble();
  }

  _onBtnNoticeInviteTouchEnd(): void {
    this._NoticeBubble.active = false;
    onChatSwitch(recruit, recruit);
  }

  _onNoticeBubbleTouchEnd(): void {
    this._NoticeBubble.active = false;
  }
}

registerComponent('ReqInvitationPanel', ReqInvitationPanel);
