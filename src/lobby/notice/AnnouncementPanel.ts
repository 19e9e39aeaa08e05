import { GAME_STATE_TYPE } from '@/core/const/GameStateType';
import { type WindowArgs, windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { DataModelManager } from '@/core/model/DataModelManager';
import { setText } from '@/core/ui/setText';
import { showEach } from '@/core/ui/showEach';
import { UIBaseWindow } from '@/core/ui/UIBaseWindow';
import { UIManager } from '@/core/ui/UIManager';
import { OnExitGame } from '@/core/util/host';
import { UITool } from '@/core/util/UITool';
import {
  type GameNode,
  instantiate,
  type Prefab,
  registerComponent,
  ScrollView,
  Sprite,
  Toggle,
} from '@/engine';
import { reportStage } from '@/hall/reportStage';
import { type AnnouncementData, AnnouncementType } from '@/login/announcements/AnnouncementData';
import { countPop } from '@/login/announcements/popCounts';
import { showReward } from '@/shop/showGoods';

const {
  ENUM_ANNOUNCEMENT_TYPE_COMMON,
  ENUM_ANNOUNCEMENT_TYPE_GUIDE_AVATAR,
  ENUM_ANNOUNCEMENT_TYPE_SERVER_LAUNCH,
  ENUM_ANNOUNCEMENT_TYPE_STOP_SERVICE,
} = AnnouncementType;
/** Those whose button says all; alone they need no cross. */
const CLOSED_BY_BUTTON: readonly number[] = [
  ENUM_ANNOUNCEMENT_TYPE_COMMON,
  ENUM_ANNOUNCEMENT_TYPE_SERVER_LAUNCH,
  ENUM_ANNOUNCEMENT_TYPE_STOP_SERVICE,
];

/** Heights of the card with the text, and the room around the text in it. */
const CARD = { least: 130, most: 680, margin: 20 };
const GAP = 14;
/** That the game is closed stands in front of whatever is open. */
const ABOVE_ALL = 20;

const windows = () => UIManager.getInstance();

/** What the operators tell the players: one announcement, or several behind tabs. */
export class AnnouncementPanel extends UIBaseWindow {
  _Title!: GameNode;
  _Tabs!: GameNode;
  _TabRow!: GameNode;
  _Banner!: GameNode;
  _Picture!: GameNode;
  _Card!: GameNode;
  _View!: GameNode;
  _Text!: GameNode;
  _Prizes!: GameNode;
  _PrizeRow!: GameNode;
  _ConfirmText!: GameNode;
  _Close!: GameNode;

  /** An announcement's tab, and one of its rewards. */
  tab!: Prefab;
  cell!: Prefab;

  private announcementList: AnnouncementData[] = [];
  /** How many there were when the window was drawn. */
  private drawn = 0;
  private current?: AnnouncementData;
  /** A reward was asked for, and the player has not seen it yet. */
  private isClaiming = false;
  /** Those that the player has seen since the window opened. */
  private readonly seen = new Set<number>();

  override InitWindowOnLoad(): void {
    super.InitWindowOnLoad();
    MessageCenter.addListen(this, this.renew, 'AnnouncementsLeft');
  }

  override ShowWindow(
    args: WindowArgs['WindowID_AnnouncementPanel'],
    callback?: (window: GameNode) => void,
  ): void {
    super.ShowWindow(args, callback);
    this.isClaiming = false;
    this.announcementList = args.announcementList;
    const isClosed = this.announcementList[0]?.announcement_type === ENUM_ANNOUNCEMENT_TYPE_STOP_SERVICE;
    this.node.zIndex = isClosed ? ABOVE_ALL : 0;
    this.announcementList.sort(
      (one, other) => one.announcement_tab_priority - other.announcement_tab_priority,
    );
    this.initSelectAnnouncement();
  }

  private renew(): void {
    const { current, announcementList: list } = this;
    if (current && (!list.includes(current) || list.length !== this.drawn)) this.initSelectAnnouncement();
  }

  /** Shows the first of those that are left. */
  private initSelectAnnouncement(): void {
    const [first, ...others] = this.announcementList;
    this.drawn = this.announcementList.length;
    if (!first) {
      this.close();
      return;
    }
    const hasTabs = others.length > 0;
    this._Tabs.active = hasTabs;
    this._Close.active = hasTabs || !CLOSED_BY_BUTTON.includes(first.announcement_type);
    if (hasTabs) this.makeTabs();
    this.selectAnnouncement(first);
  }

  private makeTabs(): void {
    const { _TabRow: row, _Tabs: bar } = this;
    for (const old of [...row.children]) old.destroy();
    for (const [index, announcement] of this.announcementList.entries()) {
      const tab = instantiate(this.tab);
      row.addChild(tab);
      setText(tab.child('Label'), announcement.announcement_title);
      const toggle = tab.getComponent(Toggle);
      if (toggle && index === 0) toggle.isChecked = true;
      tab.on('toggle', () => this.selectAnnouncement(announcement));
    }
    center(bar, row);
  }

  private selectAnnouncement(announcement: AnnouncementData): void {
    this.current = announcement;
    const { announcement_id: id, announcement_type: type, isBanner, isReward } = announcement;
    setText(this._Title, announcement.announcement_title);
    setText(this._Text, announcement.announcement_content);
    setText(this._ConfirmText, announcement.buttonText);
    this._Banner.active = isBanner;
    if (isBanner) this.showPicture(announcement.announcement_image_url);
    this._Prizes.active = isReward;
    if (isReward) this.setRewardInfo(announcement);
    this.setScrollView();
    this.seen.add(id);
    if (type !== ENUM_ANNOUNCEMENT_TYPE_GUIDE_AVATAR) return;
    reportStage(GAME_STATE_TYPE.GST_MODIFY_AVATAR_ANNOUNCEMENT);
  }

  /** Until it comes, the banner's own picture is seen. */
  private showPicture(address: string): void {
    const sprite = this._Picture.getComponent(Sprite);
    if (sprite) sprite.spriteFrame = null;
    UITool.loadIcon(address, sprite);
  }

  private setRewardInfo({ announcement_reward_info: rewards }: AnnouncementData): void {
    showEach(this._PrizeRow, this.cell, rewards, (cell, { reward_item_id, reward_item_count }) =>
      showReward(cell, { id: reward_item_id, count: reward_item_count }),
    );
    center(this._Prizes, this._PrizeRow);
  }

  /** The text gets the room that it needs, or else all that the others leave it, and scrolls. */
  private setScrollView(): void {
    const others = [this._Tabs, this._Banner, this._Prizes].filter(({ active }) => active);
    const most = others.reduce((left, { height }) => left - height - GAP, CARD.most);
    const needed = this._Text.height + 2 * CARD.margin;
    this._Card.height = Math.min(most, Math.max(CARD.least, needed));
    const scroll = this._View.getComponent(ScrollView);
    if (scroll) scroll.enabled = needed > most;
    scroll?.scrollToTop();
  }

  // What the player answers

  _onConfirmTouchEnd(): void {
    this.onConfirm();
  }

  private onConfirm(): void {
    if (!this.current || this.isClaiming) return;
    const { announcement_type: type, isReward } = this.current;
    if (type === ENUM_ANNOUNCEMENT_TYPE_STOP_SERVICE) OnExitGame();
    else if (isReward) this.receiveAnnouncementReward((isTaken) => this.closeCurrentAnnouncement(isTaken));
    else {
      if (type === ENUM_ANNOUNCEMENT_TYPE_GUIDE_AVATAR) windows().ShowWindow(windowID.WindowID_HeadSelect);
      this.close();
    }
  }

  _onCloseTouchEnd(): void {
    this.onCloseButton();
  }

  /** Nobody loses a reward by closing the window. */
  private onCloseButton(): void {
    if (this.isClaiming) return;
    if (this.current?.announcement_type === ENUM_ANNOUNCEMENT_TYPE_STOP_SERVICE) {
      OnExitGame();
      return;
    }
    if (this.current?.isReward) this.receiveAnnouncementReward(() => this.close());
    else this.close();
  }

  override onBackKey(): boolean {
    this.onCloseButton();
    return true;
  }

  private receiveAnnouncementReward(done: (isTaken: boolean) => void): void {
    if (!this.current) return;
    this.isClaiming = true;
    const model = DataModelManager.getModel('AnnouncementModel');
    model.reqGetAnnounceReward(this.current.announcement_id, (isTaken) => {
      this.isClaiming = false;
      if (this.isValid) done(isTaken);
    });
  }

  /** An announcement whose reward was taken has left the list. One that cannot be paid now may be left alone. */
  private closeCurrentAnnouncement(isTaken: boolean): void {
    if (isTaken) this.initSelectAnnouncement();
    else this._Close.active = true;
  }

  override HideWindow(callback?: () => void): void {
    super.HideWindow(callback);
    // Shown is what was closed: a match that takes its place brings it again.
    for (const id of this.seen) countPop(id);
    this.seen.clear();
    this.current = undefined;
  }
}

/** What fits into its view stands in the middle; more than that scrolls from the left. */
function center(view: GameNode, row: GameNode): void {
  const isWide = row.width > view.width;
  const scroll = view.getComponentInChildren(ScrollView);
  if (scroll) scroll.enabled = isWide;
  row.x = isWide ? (row.width - view.width) / 2 : 0;
}

registerComponent('AnnouncementPanel', AnnouncementPanel);
