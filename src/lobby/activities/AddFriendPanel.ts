/*
 * Shows two tabs of people to befriend, each with a list that loads more as it is scrolled. The
 * people live in the model; the lists get their length and read each person when a row is drawn.
 * Opening clears the model and asks for both kinds at once, and an answer redraws the window only
 * if its tab is the one in view. Other players are first those met recently, and recommended ones
 * when there are none or when the player refreshes.
 */
import { clack } from '@/core/audio/clack';
import { windowID } from '@/core/const/windowID';
import { DataModelManager } from '@/core/model/DataModelManager';
import { setChecked } from '@/core/ui/setChecked';
import { setText } from '@/core/ui/setText';
import { UIBaseWindow } from '@/core/ui/UIBaseWindow';
import { UIManager } from '@/core/ui/UIManager';
import { type GameNode, registerComponent } from '@/engine';
import { type Candidate, Other_Type } from '@/rewards/activities/AddFriendMissionModel';
import { PeopleList } from '@/social/friends/PeopleList';
import { textOf } from '@/text';
import { AddFriendItem } from './AddFriendItem';

/**
 * The numbers serve as keys of `lists`, so every tab needs an entry there.
 */
const Friend_TAB = { fbFriendsData: 0, otherFriendsData: 1 } as const;
type Tab = (typeof Friend_TAB)[keyof typeof Friend_TAB];
const { fbFriendsData, otherFriendsData } = Friend_TAB;

const model = () => DataModelManager.getModel('AddFriendMissionModel');

/** Who could be a friend: friends of the platform, and other players. */
export class AddFriendPanel extends UIBaseWindow {
  _FbFriends!: GameNode;
  _Others!: GameNode;
  _OthersHead!: GameNode;
  _OthersName!: GameNode;
  _FBScrollView!: GameNode;
  _OtherScrollView!: GameNode;
  _EmptyNode!: GameNode;
  _EmptyTip!: GameNode;
  _InviteBtn!: GameNode;

  private tab: Tab = fbFriendsData;
  private lists!: Readonly<Record<Tab, PeopleList>>;

  override InitWindowOnLoad(): void {
    super.InitWindowOnLoad();
    // Passed as a function, since the model may put another array in place of the old one between
    // two drawings.
    const friends = this.listOn(this._FBScrollView, () => model().fbFriend);
    friends.mayGoOn = () => model().hasMoreFriends;
    friends.fetch = () => this.GetFBFriend();
    const others = this.listOn(this._OtherScrollView, () => model().othersFriend);
    others.mayGoOn = () => model().hasMoreOthers;
    // Other players are asked for from a given position on, while the request for friends of the
    // platform takes none.
    others.fetch = (start) => this.GetOtherFriend(start);
    this.lists = { [fbFriendsData]: friends, [otherFriendsData]: others };
  }

  override ShowWindow(_args?: undefined, callback?: (window: GameNode) => void): void {
    super.ShowWindow(undefined, callback);
    // The old candidates go before the lists are reset and the requests are sent, so nothing from
    // the last visit is mixed with the new answers.
    model().clearCandidates();
    model().curOtherType = Other_Type.recent;
    for (const list of Object.values(this.lists)) list.reset();
    // Hides both lists as well; the first answer for this tab brings its list back through
    // `refresh`.
    this.select(fbFriendsData);
    this._EmptyNode.active = false; // until it is known
    this.GetFBFriend();
    this.GetOtherFriend(0);
  }

  _onFbFriendsTouchEnd(): false {
    this.ShowFriendList(fbFriendsData);
    return clack();
  }

  _onOthersTouchEnd(): false {
    this.ShowFriendList(otherFriendsData);
    return clack();
  }

  _onRefreshBtnTouchEnd(): void {
    this.recommend();
  }

  _onInviteBtnTouchEnd(): void {
    UIManager.getInstance().ShowWindow(windowID.WindowID_InvitePresent);
  }

  private listOn(node: GameNode, people: () => Candidate[]): PeopleList {
    const list = node.addComponent(PeopleList);
    // `people()` is called for each row at the time of drawing, so the index refers to the current
    // array.
    list.draw = (row, index, withPortrait) =>
      row.getComponent(AddFriendItem)?.InitItem(people()[index], index, withPortrait);
    return list;
  }

  private GetFBFriend(): void {
    model().getFriendsData(() => this.refresh(fbFriendsData));
  }

  /** Who has met nobody is told who is online. */
  private GetOtherFriend(start: number): void {
    model().getSuggestFriendsData(start, () => {
      // The answer may come after the window was destroyed or hidden. Going on then could send a
      // request for recommendations that nobody sees.
      if (!this.isValid || !this.node.active) return;
      if (model().othersFriend.length === 0) this.recommend();
      else this.refresh(otherFriendsData);
    });
  }

  private recommend(): void {
    // The list starts again from the top, because the people it showed are about to be replaced by
    // others.
    this.lists[otherFriendsData].reset();
    model().reqAddFriendsActivityRefresh(() => this.refresh(otherFriendsData));
  }

  private refresh(tab: Tab): void {
    // An answer for the other tab is not lost: it stays in the model and is drawn when the player
    // changes tabs.
    if (this.isValid && tab === this.tab) this.ShowFriendList(tab);
  }

  /**
   * Both lists are hidden here, and `ShowFriendList` brings back the chosen one only if it has
   * people. Calling this alone thus leaves the window without a list.
   */
  private select(tab: Tab): void {
    this.tab = tab;
    setChecked(tab === fbFriendsData ? this._FbFriends : this._Others);
    this._OthersHead.active = tab === otherFriendsData;
    for (const list of Object.values(this.lists)) list.node.active = false;
  }

  private ShowFriendList(tab: Tab): void {
    this.select(tab);
    const isRecent = model().curOtherType === Other_Type.recent;
    setText(
      this._OthersName,
      textOf(isRecent ? 'FriendSystem.Friend_Main_Add_Recent' : 'AddGameFriends.recommend'),
    );
    // Taken from the model at each call, so an answer that arrived while the other tab was open
    // counts here.
    const { length } = tab === fbFriendsData ? model().fbFriend : model().othersFriend;
    this._EmptyNode.active = length === 0;
    if (length > 0) {
      this.lists[tab].node.active = true;
      this.lists[tab].show(length);
      return;
    }
    // Three texts for an empty list: one for the platform's friends, and for other players one
    // each for recent and recommended. Inviting is offered for the platform's friends alone.
    const nobody = isRecent ? 'FriendSystem.Friend_Add_NoRecent' : 'AddGameFriends.noRecommend';
    setText(this._EmptyTip, textOf(tab === fbFriendsData ? 'FriendSystem.Friend_list_nofbfirends' : nobody));
    this._InviteBtn.active = tab === fbFriendsData;
  }
}
registerComponent('AddFriendPanel', AddFriendPanel);
