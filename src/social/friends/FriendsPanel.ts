import { clack } from '@/core/audio/clack';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { LocalManager } from '@/core/storage/LocalManager';
import { setChecked } from '@/core/ui/setChecked';
import { setText } from '@/core/ui/setText';
import { UIBaseWindow } from '@/core/ui/UIBaseWindow';
import { UIManager } from '@/core/ui/UIManager';
import { UIToggle } from '@/core/ui/UIToggle';
import { type GameNode, registerComponent } from '@/engine';
import { NetworkManager } from '@/hall/NetworkManager';
import { FriendsListTypes } from '@/login/reports/SnsType';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { FRIEND_MASK_FLAG } from '@/protocol/lobby/friends';
import { textOf } from '@/text';
import { FRIENDS_DATE_TYPE, type FriendObj, hasPlatformFriends } from '../FriendsInfoModel';
import { shareGame } from '../invite/shareGame';
import { PeopleList } from './PeopleList';
import { PersonItem } from './PersonItem';
import { receivers, sendCoinsToAll } from './presents';
import { report } from './profile';

const { fbFriendsData, gameFriendsData, recentAddFriendData, applyFriendData } = FRIENDS_DATE_TYPE;

/** What stands in place of an empty list. */
const emptyTexts: { readonly [list: number]: string } = {
  [fbFriendsData]: 'FriendSystem.Friend_list_nofbfirends',
  [gameFriendsData]: 'FriendSystem.Friend_list_nogamefirends',
  [recentAddFriendData]: 'FriendSystem.Friend_Add_NoRecent',
  [applyFriendData]: 'FriendSystem.Friend_Request_NoRequest',
};

const social = () => DataModelManager.getModel('FriendsInfoModel');

/** The player's friends, whom he has met, and who wants to be his friend. */
export class FriendsPanel extends UIBaseWindow {
  _FriendsTab!: GameNode;
  _AddFriendsTab!: GameNode;
  _RequestTab!: GameNode;
  _Window_List!: GameNode;
  _Window_Add!: GameNode;
  _Window_Request!: GameNode;
  _OneFriendType!: GameNode;
  _TowFriendType!: GameNode;
  _FBFriendsTab!: GameNode;
  _GameFriendsTab!: GameNode;
  _FriendsBottom!: GameNode;
  _BtnCollectAndSend!: GameNode;
  _SendAllFreeCoin!: GameNode;
  _Lab_RequestTip!: GameNode;
  _ToggleAccept!: GameNode;
  _ApplyFriendNum!: GameNode;
  _ApplyFriendNumLab!: GameNode;
  _NoListData!: GameNode;
  _Lab_NoFriend!: GameNode;
  _BtnInvite!: GameNode;
  _BtnGoAdd!: GameNode;
  _GameFriendList!: GameNode;
  _FBFriendList!: GameNode;
  _RecentPlayerList!: GameNode;
  _RequestFriendList!: GameNode;

  /** The list on display, a value of `FRIENDS_DATE_TYPE`, and that of the tab for friends. */
  private currentDataType: number = gameFriendsData;
  private currentFriends: number = gameFriendsData;
  private lists!: ReadonlyMap<number, PeopleList>;

  override InitWindowOnLoad(): void {
    super.InitWindowOnLoad();
    this.lists = new Map([
      [fbFriendsData, this.listOn(this._FBFriendList, fbFriendsData)],
      [gameFriendsData, this.listOn(this._GameFriendList, gameFriendsData)],
      [recentAddFriendData, this.listOn(this._RecentPlayerList, recentAddFriendData)],
      [applyFriendData, this.listOn(this._RequestFriendList, applyFriendData)],
    ]);
    const { MsgID_UpdateFBFriendsList, MsgID_UpdateGameFriendsList } = MessageIDS;
    MessageCenter.addListen(this, this.onUpdate, MsgID_UpdateFBFriendsList);
    MessageCenter.addListen(this, this.onUpdate, MsgID_UpdateGameFriendsList);
    MessageCenter.addListen(this, this.onUpdate, MessageIDS.MsgID_UpdateRecentAddFriendList);
    MessageCenter.addListen(this, this.onUpdate, MessageIDS.MsgID_UpdateApplyFriendList);
  }

  /** Who waits for an answer comes first, then friends who can still be sent coins. */
  override ShowWindow(): void {
    super.ShowWindow();
    UIManager.getInstance().closePromt();
    for (const list of this.lists.values()) list.reset();
    const { isHaveFriendsApply } = social();
    this.currentFriends = startsWithGame() ? gameFriendsData : fbFriendsData;
    this.choose(isHaveFriendsApply ? applyFriendData : this.currentFriends);
    social().refreshFriends();
    social().fetchList(recentAddFriendData);
    social().fetchList(applyFriendData);
    report(FriendsListTypes.FLT_FriendsList);
  }

  _onFriendsTabTouchEnd(): false {
    this.choose(this.currentFriends);
    report(FriendsListTypes.FLT_FriendsListTab);
    return clack();
  }

  _onAddFriendsTabTouchEnd(): false {
    this.choose(recentAddFriendData);
    report(FriendsListTypes.FLT_RecentTab);
    report(FriendsListTypes.FLT_AddTab);
    return clack();
  }

  _onRequestTabTouchEnd(): false {
    this.choose(applyFriendData);
    report(FriendsListTypes.FLT_RequestTab);
    return clack();
  }

  _onFBFriendsTabTouchEnd(): false {
    this.choose(fbFriendsData);
    report(FriendsListTypes.FLT_FacebookFriendsTab);
    return clack();
  }

  _onGameFriendsTabTouchEnd(): false {
    this.choose(gameFriendsData);
    report(FriendsListTypes.FLT_GameFriendsTab);
    return clack();
  }

  _onBtnCollectAndSendTouchEnd(): void {
    report(FriendsListTypes.FLT_SendAll);
    sendCoinsToAll(this.friends);
  }

  _onBtnGoAddTouchEnd(): void {
    this.choose(recentAddFriendData);
  }

  _onBtnInviteTouchEnd(): void {
    if (NetworkManager.otherNetworkCheck()) shareGame(this.node);
  }

  private get showsFriends(): boolean {
    return this.currentDataType === fbFriendsData || this.currentDataType === gameFriendsData;
  }

  private get friends(): FriendObj[] {
    return this.currentFriends === fbFriendsData ? social().fbFriendsList : social().gameFriendsList;
  }

  private listOn(node: GameNode, kind: number): PeopleList {
    const list = node.addComponent(PeopleList);
    list.draw = (row, index, withPortrait) =>
      row.getComponent(PersonItem)?.InitItem(social().getAssignList(kind)?.[index], index, withPortrait);
    list.fetch = (start) => social().fetchList(kind, start);
    return list;
  }

  private onUpdate([list]: [list: number]): void {
    if (list === this.currentDataType) this.draw();
    if (list === applyFriendData) this.showRequests();
  }

  /** Goes over to a list. */
  private choose(list: number): void {
    this.currentDataType = list;
    if (this.showsFriends) this.currentFriends = list;
    this._Window_List.active = this.showsFriends;
    this._Window_Add.active = list === recentAddFriendData;
    this._Window_Request.active = list === applyFriendData;
    setChecked(this._FriendsTab, this.showsFriends);
    setChecked(this._AddFriendsTab, list === recentAddFriendData);
    setChecked(this._RequestTab, list === applyFriendData);
    this.draw();
    this.showRequests();
    if (this.showsFriends) this.showHint();
  }

  /** Draws the list on display, or what stands in its place. */
  private draw(): void {
    const { length } = social().getAssignList(this.currentDataType) ?? [];
    for (const [kind, list] of this.lists) list.node.active = kind === this.currentDataType && length > 0;
    if (length > 0) this.lists.get(this.currentDataType)?.show(length);
    this._NoListData.active = length === 0;
    this._BtnInvite.active = this.currentDataType === fbFriendsData;
    this._BtnGoAdd.active = this.currentDataType === gameFriendsData;
    setText(this._Lab_NoFriend, textOf(emptyTexts[this.currentDataType] ?? ''));
    if (!this.showsFriends) return;
    this._OneFriendType.active = !hasPlatformFriends();
    this._TowFriendType.active = hasPlatformFriends();
    setChecked(this.currentFriends === fbFriendsData ? this._FBFriendsTab : this._GameFriendsTab);
    this._FriendsBottom.active = length > 0 && social().isShowSendBean;
  }

  private showRequests(): void {
    const { length } = social().applyFriendsList;
    this._ApplyFriendNum.active = length > 0;
    setText(this._ApplyFriendNumLab, String(length));
    this._Lab_RequestTip.active = length > 0;
    const refuses = DataModelManager.getModel('PersonalInfoModel').IsAcceptFriend === 1;
    this._ToggleAccept.getComponent(UIToggle)?.InitData(false, refuses, (_touch, on) => refuseRequests(on));
  }

  /** Tells once in a player's life that friends can be sent coins. */
  private showHint(): void {
    const canSend = social().isShowSendBean && receivers(this.friends).length > 0;
    if (!canSend || LocalManager.getTipsHereSendCoin()) return;
    const text = textOf('Tips.Tips_Send_Coin_friends');
    UIManager.getInstance().tipsPromt({ parentNode: this._SendAllFreeCoin, text, contentWidth: 340 }, () =>
      LocalManager.setTipsHereSendCoin(),
    );
  }
}

/** Whether the friends of the game come first: those of the platform have all been sent coins, or there are none. */
function startsWithGame(): boolean {
  const { isFBCoinUnsend, isGameCoinUnsend, fbFriendsList, gameFriendsList } = social();
  const hasOnlyGame = fbFriendsList.length === 0 && gameFriendsList.length > 0;
  return !hasPlatformFriends() || hasOnlyGame || (isGameCoinUnsend && !isFBCoinUnsend);
}

/** Has the service take no friend requests any more, or take them again. */
function refuseRequests(refuses: boolean): void {
  report(FriendsListTypes.FLT_RequestTabNoLongerAccept);
  const flag = refuses ? FRIEND_MASK_FLAG.FRIEND_MASK_REJECT_FRIEND : 0;
  MirvoFacade.getHallManager().setRejectFriendFlag(flag, (_result, answer) => {
    if (answer?.Result.tvalue === 0) DataModelManager.getModel('PersonalInfoModel').IsAcceptFriend = flag;
  });
}

registerComponent('FriendsPanel', FriendsPanel);
