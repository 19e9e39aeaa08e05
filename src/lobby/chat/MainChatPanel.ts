/*
 * Runs the chat window of the lobby, with its tabs for the world, for teams and for friends. Two
 * fields steer it: `curChannel` and `friend` decide which list is read, which view shows it, whose
 * gifts play and who receives what is sent. The messages themselves belong to the chat model;
 * events from `MessageCenter` tell the window when to draw again. Texts, faces, emojis and gifts
 * all leave through `sendChatToSvr` and share one waiting time. Nothing sent is drawn at once: it
 * appears when an update event brings a message that is in the list on display.
 */
import type { MovingSet } from '@/chat/EmojiModel';
import { ChatEmojiPanel, type EmojiHost } from '@/chat/emoji/ChatEmojiPanel';
import { goodsOf } from '@/chat/emojiSets';
import { ChatGiftPanel, type GiftHost } from '@/chat/gifts/ChatGiftPanel';
import { clack } from '@/core/audio/clack';
import { ConstDefine } from '@/core/const/ConstDefine';
import type { WindowArgsOf, windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { ScreenAdapter } from '@/core/scene/ScreenAdapter';
import { LocalManager } from '@/core/storage/LocalManager';
import { setChecked } from '@/core/ui/setChecked';
import { setText } from '@/core/ui/setText';
import { toast } from '@/core/ui/toast';
import { UIBaseWindow } from '@/core/ui/UIBaseWindow';
import { UIToggle } from '@/core/ui/UIToggle';
import { CheckStringSaveLocalData } from '@/core/util/chatCommands';
import { getSliptText } from '@/core/util/names';
import { LoopScrow } from '@/core/widgets/LoopScrow';
import { clock, EdgeAlign, EditBox, type GameNode, registerComponent } from '@/engine';
import { NetworkManager } from '@/hall/NetworkManager';
import { CHATSVR_CHANNEL_TYPE, CHATSVR_MSG_TYPE, ChatMessageLinkSymbol } from '@/protocol/lobby/chat';
import { chatSettings } from '@/social/chat/chatSettings';
import type { FriendMsgInfo } from '@/social/chat/friendsToTalkTo';
import { GiftChatChannel, getFriendKey } from '@/social/chat/GiftQueues';
import { silence } from '@/social/chat/silence';
import type { ChatMsgInfo } from '@/social/MainChatModel';
import { textOf } from '@/text';
import { NoticeGotoController } from '../notice/NoticeGotoController';
import { FriendChatItem } from './FriendChatItem';
import { GiftShow } from './GiftShow';
import { TalkView } from './TalkView';

const {
  E_CHATSVR_CHANNEL_TYPE_WORLD: WORLD,
  E_CHATSVR_CHANNEL_TYPE_TEAM: TEAM,
  E_CHATSVR_CHANNEL_TYPE_P2P: FRIENDS,
} = CHATSVR_CHANNEL_TYPE;
const { E_CHATSVR_MSG_TYPE_TEXT: TEXT, E_CHATSVR_MSG_TYPE_EMOJI: EMOJI } = CHATSVR_MSG_TYPE;

const BUBBLE_SECONDS = 3;
/** The list begins here, from the upper edge of the window; lower where the region can be chosen. */
const LIST_TOP = { withRegion: 284, usual: 200 };
/** Height that the bubble about the region takes from the list. */
const BUBBLE_ROOM = 84;
/** What a phone draws over the game: a very tall one at its top, one of Samsung at its bottom. */
const PHONE = { top: 70, oneUI: 65 };

/**
 * One shared array for a friend without a conversation. `onMessage` compares lists by identity, so
 * this must stay the same object, and nothing may be added to it.
 */
const NOTHING: ChatMsgInfo[] = [];

const chat = () => DataModelManager.getModel('MainChatModel');
const session = () => DataModelManager.getModel('SessionModel');
/**
 * The stored ids are turned into numbers because they are compared with `uin` by strict equality;
 * as strings they would match no friend.
 */
const unread = () => LocalManager.getUnreadMsgList().map(Number);

/** The chat of the lobby: with the world, in search of partners, and among friends. */
export class MainChatPanel extends UIBaseWindow implements EmojiHost, GiftHost {
  _WorldToggle!: GameNode;
  _TeamToggle!: GameNode;
  _FriendToggle!: GameNode;
  _RedDot!: GameNode;
  _CheckBtn!: GameNode;
  _LocalBubble!: GameNode;
  _ChatScrollView!: GameNode;
  _NoMessages!: GameNode;
  _NoMessagesText!: GameNode;
  _FriendsTab!: GameNode;
  _FriendScrollView!: GameNode;
  _ChatFriendView!: GameNode;
  _FriendChatTips!: GameNode;
  _FriendTipsLabel!: GameNode;
  _FriendName!: GameNode;
  _NewMsgTips!: GameNode;
  _InputBox!: GameNode;
  _EditBox!: GameNode;
  _TeamBtn!: GameNode;
  _ChatErrorTips!: GameNode;
  _ChatErrorLabel!: GameNode;
  _ChatEmojiPanel!: GameNode;
  _ChatGiftPanel!: GameNode;
  _GiftShow!: GameNode;

  /** The tab on display, a value of `CHATSVR_CHANNEL_TYPE`; 0 for none yet. */
  private curChannel = 0;
  /** Whom the player talks with; 0 for nobody. */
  private friend = 0;
  /** When something was sent last, in s. */
  private last = Number.NEGATIVE_INFINITY;

  override InitWindowOnLoad(): void {
    super.InitWindowOnLoad();
    const edges = this.node.findDeep('ShowAnimation')?.getComponent(EdgeAlign);
    if (edges && ScreenAdapter.isIphoneX()) edges.top = PHONE.top;
    if (edges && ScreenAdapter.isOneUI7()) edges.bottom = PHONE.oneUI;
    for (const view of [this._ChatScrollView, this._ChatFriendView])
      view.on('scrolling', this.onScrolling, this);
    // Leaving the box in another way than by the enter key keeps the text and sends nothing.
    this._EditBox.on('editing-ended', (_text: string, byEnter: boolean) => byEnter && this.send(), this);
    // The tab changes because `clack()` gives back nothing truthy; were it to return something
    // truthy, `||` would skip `showTab`. The same holds for the two toggles below.
    this._WorldToggle.on('toggle', () => clack() || this.showTab(WORLD), this);
    this._TeamToggle.on('toggle', () => clack() || this.showTab(TEAM), this);
    this._FriendToggle.on('toggle', () => clack() || this.showTab(FRIENDS), this);
    MessageCenter.addListen(this, this.onMessage, MessageIDS.MsgID_updateChatMsg);
    MessageCenter.addListen(this, this.onRedDotChange, MessageIDS.MsgID_UpdateChatRedDot);
    MessageCenter.addListen(this, this.onFriendsSorted, MessageIDS.MsgID_initFriendLoopScroll);
    MessageCenter.addListen(
      this,
      ([list]) => chat().sortFriendList(list),
      MessageIDS.MsgID_UpdateFBFriendsList,
    );
    MessageCenter.addListen(
      this,
      ([list]) => chat().sortFriendList(list),
      MessageIDS.MsgID_UpdateGameFriendsList,
    );
    MessageCenter.addListen(this, this.showInput, MessageIDS.MsgID_playerIsMuted);
    MessageCenter.addListen(this, this.showInput, MessageIDS.MsgID_ChangeLanguage);
  }

  override ShowWindow(args?: WindowArgsOf<typeof windowID.WindowID_MainChatPanel>): void {
    super.ShowWindow();
    const [channel, friend, gift] = args ?? [WORLD, 0];
    // Without a friend in the arguments the one chosen earlier stays, so the friends' tab opens on
    // the same conversation again.
    if (friend) this.friend = friend;
    this.showTab(channel);
    // Comes after `showTab`, which closes both pickers and would shut the gifts again.
    if (gift) this.openGifts(gift);
  }

  override HideWindow(callback?: () => void): void {
    this.closePickers();
    super.HideWindow(callback);
  }

  /** The back key closes what is chosen from first. */
  override onBackKey(): boolean {
    // Has to be read before the pickers are closed. The result is true if one of them was open,
    // and false if the key had nothing to close here.
    const isOpen = this._ChatEmojiPanel.active || this._ChatGiftPanel.active;
    this.closePickers();
    return isOpen;
  }

  // Tabs

  private showTab(channel: number): void {
    // Set first, since the list, its view, the gifts and the input below are all chosen by this
    // field.
    this.curChannel = channel;
    // A channel that is neither team nor friends checks the world's toggle.
    setChecked({ [TEAM]: this._TeamToggle, [FRIENDS]: this._FriendToggle }[channel] ?? this._WorldToggle);
    const isWorld = channel === WORLD;
    const isFriends = channel === FRIENDS;
    this._CheckBtn.active = isWorld;
    this._LocalBubble.active = false;
    this._ChatScrollView.active = !isFriends;
    this._FriendsTab.active = isFriends;
    this.placeList();
    this._RedDot.active = unread().length > 0;
    this.closePickers();
    this.chooseGifts();
    this.showInput();
    if (isWorld) this.showRegionSwitch();
    if (isFriends) {
      chat().orderFriends();
      // Follows `orderFriends`, so that the new order does not move the chosen friend down again.
      this.toTop(this.friend);
      this.initFriendTab();
      DataModelManager.getModel('FriendsInfoModel').refreshFriends();
    }
    this.fill();
  }

  /** The messages begin below all that stands over them. */
  private placeList(): void {
    const edges = this._ChatScrollView.getComponent(EdgeAlign);
    // On the world tab the list begins at 284, or at 284 + 84 = 368 while the bubble is up; on the
    // team tab it begins at 200. It has to be called again whenever the bubble comes or goes.
    const top = this.curChannel === WORLD ? LIST_TOP.withRegion : LIST_TOP.usual;
    if (edges) edges.top = top + (this._LocalBubble.active ? BUBBLE_ROOM : 0);
  }

  private showRegionSwitch(): void {
    this._CheckBtn.getComponent(UIToggle)?.InitData(false, chat().isLocalChat, (_touch, isLocal) => {
      chat().isLocalChat = isLocal;
      toast(textOf(isLocal ? 'MainChat.Chat_Local_JoinTips' : 'MainChat.Chat_World_JoinTips'));
      // Runs the whole tab again, because the region decides both the list of messages and the
      // gift channel.
      this.showTab(WORLD);
    });
    // The bubble is noted in local storage as soon as it is shown. Opening the tab again, even
    // within the three seconds, does not bring it back.
    this._LocalBubble.active = !LocalManager.getLocalBubble();
    if (!this._LocalBubble.active) return;
    LocalManager.setLocalBubble();
    this.placeList();
    // The tab may have changed by the time this runs. That does no harm, since `placeList` goes by
    // the tab then on display and `showTab` has hidden the bubble already.
    this.scheduleOnce(() => {
      this._LocalBubble.active = false;
      this.placeList();
    }, BUBBLE_SECONDS);
  }

  /** Has the gifts of this chat played, and no others. */
  private chooseGifts(): void {
    const world = chat().isLocalChat ? GiftChatChannel.LOCAL : GiftChatChannel.WORLD;
    // A table from tab to gift channel; the team tab has no entry and gets its channel from the
    // fallback below. The friend's key depends on `friend`, so this must run again after another
    // friend is chosen.
    const place = { [WORLD]: world, [FRIENDS]: getFriendKey(this.friend) }[this.curChannel];
    chat().setGiftChatChannel(place ?? GiftChatChannel.TEAM);
    this._GiftShow.getComponent(GiftShow)?.stop();
  }

  // Messages

  private get messages(): ChatMsgInfo[] {
    // Gives the model's own array and not a copy, which lets `onMessage` tell by identity whether
    // the view shows this very list.
    if (this.curChannel === FRIENDS) return chat().friendChatMap.get(this.friend) ?? NOTHING;
    if (this.curChannel === TEAM) return chat().teamList;
    return chat().isLocalChat ? chat().localChatList : chat().worldChatList;
  }

  private get talk(): TalkView {
    const view = this.curChannel === FRIENDS ? this._ChatFriendView : this._ChatScrollView;
    return view.part(TalkView);
  }

  /** Shows all messages of the chat, from the latest. */
  private fill(): void {
    this._NewMsgTips.active = false;
    this.showEmpty();
    this.talk.show(this.messages);
  }

  /** What stands in place of messages while there are none. */
  private showEmpty(): void {
    const isEmpty = this.messages.length === 0;
    // The friends' tab has a hint of its own, whose text `initFriendTab` chooses.
    this._NoMessages.active = isEmpty && this.curChannel !== FRIENDS;
    this._FriendChatTips.active = isEmpty;
    const world = chat().isLocalChat ? 'MainChat.Chat_Local_JoinTips' : 'MainChat.Chat_World_JoinTips';
    setText(this._NoMessagesText, textOf(this.curChannel === TEAM ? 'GameGuide.GameGuideText2' : world));
  }

  private onScrolling(): void {
    if (this._NewMsgTips.active && this.talk.isAtEnd) this._NewMsgTips.active = false;
  }

  _onNewMsgTipsTouchEnd(): void {
    this.fill();
  }

  private onMessage([message]: readonly [ChatMsgInfo]): void {
    // The model adds a message to its list first and then tells of it. One that belongs to another
    // tab or another friend is not in the list on display and is passed over here.
    if (!this.node.active || !this.messages.includes(message)) return;
    const isOwn = message.uin === Number(session().userUin);
    // A friend's message that arrives in the open conversation counts as seen, so the dot is
    // brought up to date at once.
    if (this.curChannel === FRIENDS && !isOwn) chat().updateChatDot(this.friend);
    this.showEmpty();
    // The first message begins a conversation.
    if (this.talk.source !== this.messages) this.fill();
    else this._NewMsgTips.active = !this.talk.add(message, isOwn);
  }

  // Friends

  /** The friends are in order again. Nobody talks with who is none any more. */
  private onFriendsSorted(): void {
    // With 0 the lookup in `initFriendTab` finds nobody, and the window asks the player to choose
    // a friend.
    if (!DataModelManager.getModel('FriendsInfoModel').isFriend(this.friend)) this.friend = 0;
    this.toTop(this.friend);
    this.initFriendTab();
  }

  private toTop(friend: number): void {
    const { friendList } = chat();
    const place = friendList.findIndex(({ uin }) => uin === friend);
    // Changes the model's list in place. Of A, B, C with C chosen, place is 2 and the list becomes
    // C, A, B. A place of 0 is at the top already, and -1 means that the friend is not in the
    // list; both leave it alone.
    if (place > 0) friendList.unshift(...friendList.splice(place, 1));
  }

  /** Shows the friends, and the conversation with the chosen one. */
  private initFriendTab(): void {
    // Friends may be sorted while the window is hidden or another tab is up; `showTab` calls this
    // again when the friends' tab opens.
    if (!this.node.active || this.curChannel !== FRIENDS) return;
    const { friendList } = chat();
    const friend = friendList.find(({ uin }) => uin === this.friend);
    this.drawFriends();
    // Without friends there is no list beside it.
    const talk = this._FriendChatTips.parent;
    // Moving the hint back by the x of its parent sets it where the parent would be at 0. A parent
    // at 120 gives -120.
    this._FriendChatTips.x = friendList.length === 0 && talk ? -talk.x : 0;
    const noTalk = friend ? 'Chat_World_DefaltTips' : 'Chat_Friends_ClickTips';
    const hint = friendList.length === 0 ? 'Chat_Friends_NoFriendsTips' : noTalk;
    const { areFriendsKnown } = DataModelManager.getModel('FriendsInfoModel');
    // An empty list means "no friends" just when the friends are known; until then the hint stays
    // blank.
    const isAwaited = friendList.length === 0 && !areFriendsKnown;
    // Who must be silent reads why where he would write.
    setText(this._FriendTipsLabel, isAwaited || (friend && silence()) ? '' : textOf(`MainChat.${hint}`));
    setText(this._FriendName, friend ? getSliptText(friend.nickName) : '');
    if (friend) {
      chat().updateChatDot(friend.uin);
      // Comes before `fill`, so that messages drawn now carry the present names and portraits.
      this.refreshNames(friend);
    }
    // Filling starts from the latest message again, so it is left out when the view has all of
    // them.
    if (!this.talk.hasAll(this.messages)) this.fill();
  }

  private drawFriends(): void {
    const { friendList } = chat();
    const waiting = unread();
    const list = this._FriendScrollView.getComponent(LoopScrow);
    list?.initData(friendList.length, (_slot, index, cell) => {
      const friend = friendList[index];
      if (!friend) return;
      const isChosen = friend.uin === this.friend;
      cell
        .getComponent(FriendChatItem)
        ?.initData(friend, isChosen, !isChosen && waiting.includes(friend.uin));
      // The list hands the same cells out for other friends. Without taking the old listener off,
      // one tap would also choose whoever the cell showed before.
      cell.off('chosen');
      cell.on('chosen', () => this.choose(friend.uin));
    });
  }

  private choose(friend: number): void {
    this.friend = friend;
    this.chooseGifts();
    const list = this._FriendScrollView.getComponent(LoopScrow);
    // Read before the list is built anew and given back afterwards, so that the friends stay where
    // the player had scrolled to.
    const place = list?.offset ?? 0;
    this.initFriendTab();
    list?.scrollTo(place);
  }

  /** Messages carry the name that their sender had. */
  private refreshNames(friend: FriendMsgInfo): void {
    const { NickName, Profile } = DataModelManager.getModel('PersonalInfoModel');
    for (const message of this.messages) {
      // Works because a conversation has two sides: whatever is not from the friend is taken for
      // the player's own. It would give wrong names to messages of a chat with more people.
      const isTheirs = message.uin === friend.uin;
      message.nickName = isTheirs ? friend.nickName : NickName;
      message.headUrl = isTheirs ? friend.headUrl : Profile;
    }
  }

  private onRedDotChange(hasNews: boolean): void {
    const waiting = unread();
    // News from the chosen friend alone does not light the dot.
    this._RedDot.active = hasNews && !(waiting.length === 1 && waiting[0] === this.friend);
    if (!hasNews || !this.node.active) return;
    const latest = waiting.at(-1) ?? this.friend;
    // On another tab the last one waiting becomes the chosen friend, so the friends' tab will open
    // with him. On the friends' tab itself the conversation stays, and he just moves to the top of
    // the list.
    if (this.curChannel !== FRIENDS) this.friend = latest;
    else if (latest !== this.friend) {
      this.toTop(latest);
      this.drawFriends();
    }
  }

  // Sending

  /** Shows what can be sent here, or why the player must be silent. */
  private showInput(): void {
    // An empty reason means that the player may talk. Of the input box, the team button and the
    // reason, exactly one is visible.
    const reason = silence();
    const isTeam = this.curChannel === TEAM;
    this._InputBox.active = !reason && !isTeam;
    this._TeamBtn.active = !reason && isTeam;
    this._ChatErrorTips.active = reason !== '';
    setText(this._ChatErrorLabel, reason);
    this.input.placeholder = textOf('MainChat.Chat_World_DefaltTips');
  }

  private get input(): EditBox {
    return this._EditBox.part(EditBox);
  }

  _onSendBtnTouchEnd(): void {
    this.send();
  }

  private send(): void {
    const { text } = this.input;
    if (text.trim() === '') {
      toast(textOf('MainChat.Chat_World_EmptyTips'));
      return;
    }
    const command = CheckStringSaveLocalData(text);
    if (command) toast(command.tipStr);
    // A command is carried out here and not sent. The box is emptied after a command or a message
    // that went out; a refused message stays for another try.
    if (command || this.sendChatToSvr(TEXT, text)) this.input.text = '';
  }

  /** Sends something to the chat on display; true when it went out. */
  private sendChatToSvr(type: number, content: string): boolean {
    const now = clock.now() / 1000;
    // `last` begins at minus infinity, so the first message passes whatever the clock says.
    // Refused attempts return before `last` is set and do not lengthen the wait.
    if (now - this.last < ConstDefine.MainChatSendInterval) {
      toast(textOf('MainChat.Chat_SendTooFast'));
      return false;
    }
    if (this.curChannel === FRIENDS && !this.friend) {
      toast(textOf('MainChat.Chat_Friends_ClickTips'));
      return false;
    }
    this.last = now;
    // Outside the friends' tab there is no single receiver, which 0 stands for.
    const to = this.curChannel === FRIENDS ? this.friend : 0;
    chat().reqSendWorldChat(this.curChannel, { TalkType: type, content }, to);
    return true;
  }

  sendFace(index: number): boolean {
    return this.sendChatToSvr(EMOJI, String(index));
  }

  sendEmoji(set: MovingSet, index: number): boolean {
    const isPack = set.EmoType === ConstDefine.EmojiType.Dynamic;
    // A pack sends its id and the place in it, any other set the id of one article. `MainChatItem`
    // tells them apart by whether a second number follows.
    const content = isPack ? [set.EmoId, index] : [goodsOf(set, index).id];
    const type = CHATSVR_MSG_TYPE.E_CHATSVR_MSG_TYPE_DYNAMICS_EMOJI;
    return this.sendChatToSvr(type, content.join(ChatMessageLinkSymbol));
  }

  sendGift(message: string): boolean {
    return this.sendChatToSvr(CHATSVR_MSG_TYPE.E_CHATSVR_MSG_TYPE_GIFT, message);
  }

  _onEmojiBtnTouchEnd(): void {
    // Read before `closePickers`, which hides this panel too; read later it would be false each
    // time, and a second tap could not close the panel.
    const isOpen = this._ChatEmojiPanel.active;
    this.closePickers();
    if (!isOpen) this._ChatEmojiPanel.getComponent(ChatEmojiPanel)?.ShowPanel(true, this);
  }

  _onGiftBtnTouchEnd(): void {
    const isOpen = this._ChatGiftPanel.active;
    this.closePickers();
    if (!isOpen) this.openGifts();
  }

  private openGifts(held?: { itemID: number; seq: number }): void {
    this._ChatGiftPanel.getComponent(ChatGiftPanel)?.ShowPanel(true, this, held);
  }

  private closePickers(): void {
    this._ChatEmojiPanel.active = false;
    this._ChatGiftPanel.active = false;
  }

  /** Starts a game for two against two; its room is told to all. */
  _onTeamBtnTouchEnd(): void {
    if (!NetworkManager.otherNetworkCheck()) return;
    // Set before the jump, so that the mark is in place when the link is followed.
    chat().isTeamRecruitment = true;
    NoticeGotoController.goto(chatSettings().gotoLink);
    this.close();
  }
}

registerComponent('MainChatPanel', MainChatPanel);
