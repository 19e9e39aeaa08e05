/*
 * Shows the two mail boxes as tabs over one scrolling list, with counts of what is new and a
 * button that collects everything. The chosen tab is the state the rest depends on: the row count,
 * the row contents and the buttons are worked out from it. choose switches tabs and starts at the
 * top, while refresh redraws after a fetch and keeps the scroll position. Collecting is left to
 * collect.ts.
 */
import { clack } from '@/core/audio/clack';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { setChecked } from '@/core/ui/setChecked';
import { setText } from '@/core/ui/setText';
import { UIBaseWindow } from '@/core/ui/UIBaseWindow';
import type { LoopScrow } from '@/core/widgets/LoopScrow';
import { type GameNode, registerComponent } from '@/engine';
import { textOf } from '@/text';
import { collectFromFriends, collectPrizes } from './collect';
import { MailItem } from './MailItem';

/** Seconds in which the list goes back to its beginning. */
const SCROLL_SECONDS = 0.1;

/**
 * These numbers also arrive with the update message to say which box was fetched, so they have to
 * match what its sender uses.
 */
const FRIENDS = 0;
const SYSTEM = 1;
type Tab = typeof FRIENDS | typeof SYSTEM;

/**
 * Looked up on each call, so no list is held here that could go stale.
 */
const mails = () => DataModelManager.getModel('MailModel');

/** The player's mails: coins of his friends, and what the game sends him. */
export class MailPanel extends UIBaseWindow {
  _Friends!: GameNode;
  _System!: GameNode;
  _FriendsDot!: GameNode;
  _FriendsCount!: GameNode;
  _SystemDot!: GameNode;
  _SystemCount!: GameNode;
  _NoMail!: GameNode;
  _BtnAll!: GameNode;
  _Note!: GameNode;

  list!: LoopScrow;

  private tab: Tab = FRIENDS;

  override InitWindowOnLoad(): void {
    super.InitWindowOnLoad();
    MessageCenter.addListen(this, this.refresh, MessageIDS.MsgID_MailUpdateUI);
    MessageCenter.addListen(this, this.showNews, MessageIDS.MsgID_MailUpdateDot);
  }

  override ShowWindow(args?: unknown, callback?: (window: GameNode) => void): void {
    super.ShowWindow(args, callback);
    const { friendMails, systemMails } = mails();
    // The friends' box is the default, even when both are empty. The other opens first only if it
    // alone has mails.
    this.choose(friendMails.length === 0 && systemMails.length > 0 ? SYSTEM : FRIENDS);
  }

  /** A box was fetched anew. */
  private refresh(tab: Tab): void {
    // A hidden window skips the work, because ShowWindow fills everything again.
    if (!this.node.active) return;
    this.showNews();
    // News of the other box changes only the counts; its rows are built when its tab is chosen.
    if (tab !== this.tab) return;
    // Read before the rows are rebuilt, so that the player can be put back where he was.
    const { offset } = this.list;
    this.showRows();
    this.list.scrollTo(offset);
    this.showButtons();
  }

  private get count(): number {
    return this.tab === FRIENDS ? mails().friendMails.length : mails().systemMails.length;
  }

  private choose(tab: Tab): void {
    // Comes first, because the button and row methods below read the tab from this field.
    this.tab = tab;
    setChecked(tab === FRIENDS ? this._Friends : this._System);
    this.showNews();
    this.showButtons();
    const kept = tab === FRIENDS ? 'Mail_Firend_Preservation_tips' : 'Mail_System_Preservation_tips';
    setText(this._Note, textOf(`MailPanel.${kept}`));
    this.showRows();
    this.list.scrollTo(0, SCROLL_SECONDS);
  }

  /** How many mails are new. */
  private showNews(): void {
    // The two counts differ in kind: unread mails for the game's box, but all mails for the
    // friends' box.
    const unread = mails().GetUnreadSystemMailNum();
    const presents = mails().friendMails.length;
    this._SystemDot.active = unread > 0;
    this._FriendsDot.active = presents > 0;
    setText(this._SystemCount, String(unread));
    setText(this._FriendsCount, String(presents));
  }

  private showButtons(): void {
    this._NoMail.active = this.count === 0;
    // For the game's box the model decides, since having mails does not mean that there is
    // something to collect.
    this._BtnAll.active = this.tab === FRIENDS ? this.count > 0 : mails().isShowSystemAlBtn();
  }

  private showRows(): void {
    this.list.initData(this.count, (_slot, index, cell) => this.showRow(index, cell));
  }

  /** The newest mail stands first. */
  private showRow(index: number, cell: GameNode): void {
    const item = cell.getComponent(MailItem);
    const { friendMails, systemMails } = mails();
    // Counts from the end of the array: of five mails, row 0 takes the last and row 4 the first. A
    // row beyond the array finds nothing and leaves its cell as it was.
    const friend = this.tab === FRIENDS && friendMails.at(-1 - index);
    const system = this.tab === SYSTEM && systemMails.at(-1 - index);
    if (friend) item?.showFriend(friend);
    if (system) item?.showSystem(system);
  }

  _onFriendsTouchEnd(): boolean {
    this.choose(FRIENDS);
    return clack();
  }

  _onSystemTouchEnd(): boolean {
    this.choose(SYSTEM);
    return clack();
  }

  _onBtnAllTouchEnd(): void {
    const { friendMails, systemMails } = mails();
    // The whole box is passed in its stored order; collectFromFriends cuts it down to what may
    // still be taken.
    if (this.tab === FRIENDS) collectFromFriends(friendMails);
    else collectPrizes(systemMails.filter((mail) => mails().isAwardMail(mail)));
  }
}
registerComponent('MailPanel', MailPanel);
