/*
 * Puts an icon in the lobby that leads to the friend missions, and keeps its red dot and countdown
 * current. The base class asks `isShow` in every frame and calls `onBegin` once, when the activity
 * is first found running; that starts the clock and requests the missions, whose answer may open
 * the window. Later, messages about friends refresh the missions or the dot. The mission model
 * holds the shared state: it decides the number on the dot, whether the window has content, and
 * whether the icon still shows.
 */
import { LoginType } from '@/core/const/PublicEnum';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS, type PayloadOf } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { LocalManager } from '@/core/storage/LocalManager';
import { PopupsController } from '@/core/ui/PopupsController';
import { setText } from '@/core/ui/setText';
import { toast } from '@/core/ui/toast';
import { UIManager } from '@/core/ui/UIManager';
import { host } from '@/core/util/host';
import { TimerManager } from '@/core/util/TimerManager';
import { type GameNode, registerComponent } from '@/engine';
import { OP_TYPE } from '@/protocol/lobby/friends';
import { textOf } from '@/text';
import '../activities/AddFriendMissionModel';
import { ActivityInletBase } from './ActivityInletBase';
import type { InletRow } from './ActivityInletModel';

const { WindowID_AddFriendMissionPanel } = windowID;
const missions = () => DataModelManager.getModel('AddFriendMissionModel');

/** In ms. A clock that shows years hurries nobody. */
const YEAR = 365 * 86_400_000;

/** Leads to the missions for making friends. Once a day they open by themselves. */
export class AddFriendsInlet extends ActivityInletBase {
  _RedPoint!: GameNode;
  _AwardTime!: GameNode;
  _ActivityTime!: GameNode;
  _timeLabel!: GameNode;

  private timer = -1;

  override init(row: InletRow): void {
    super.init(row);
    this.updateRedPoint();
    // Needs `super.init` to have run, since the time left is worked out from the end date stored
    // there.
    this._ActivityTime.active = this.isEnding();
    MessageCenter.addListen(this, this.updateRedPoint, MessageIDS.MsgID_UpdateAddFriendsRedDot);
    MessageCenter.addListen(this, this.onFriend, MessageIDS.MsgID_AcceptFriendSucc);
    MessageCenter.addListen(this, this.onFriendChange, 'FriendChange');
    this.atEnd(() => TimerManager.removeTimeCallBack(this.timer));
  }

  protected override onBegin(): void {
    if (!this.isShow()) return;
    if (this.isEnding()) this.countDown();
    missions().reqAddFriendsActivityData(() => this.popUp());
  }

  override isShow(): boolean {
    const isOfFacebook = DataModelManager.getModel('SessionModel').userLoginType === LoginType.FBLogin;
    return host.isInstantGame() && isOfFacebook && super.isShow() && !missions().finishAllMission();
  }

  /**
   * With 30 days left, 2,592,000,000 ms is below the 31,536,000,000 of `YEAR`, so the clock shows.
   * A missing end date gives NaN, which compares as false.
   */
  private isEnding(): boolean {
    return this.getLeftTime()[1] < YEAR;
  }

  private get hasMissions(): boolean {
    return missions().missionList.length > 0;
  }

  /**
   * Runs when the answer arrives, by which time the icon may be gone. The day is marked only after
   * the window is queued, so an empty list does not use up the day's popup.
   */
  private popUp(): void {
    if (!this.isValid || !this.hasMissions || missions().finishAllMission()) return;
    if (LocalManager.getAddFriendEveryDayPop()) return;
    PopupsController.getInstance().addShowPopup({ windowId: WindowID_AddFriendMissionPanel });
    LocalManager.setAddFriendEveryDayPop();
  }

  private updateRedPoint(): void {
    const count = missions().getAward();
    this._RedPoint.active = count > 0;
    setText(this._AwardTime, String(count));
  }

  private onFriendChange({ operation }: PayloadOf<'FriendChange'>): void {
    if (operation === OP_TYPE.OP_TYPE_ACCEPT) this.onFriend();
  }

  /** A new friend may have completed a mission. */
  private onFriend(): void {
    if (this.isShow()) missions().refresh();
  }

  /** Tells the time left, here and in the window, until none is left. */
  private countDown(): void {
    // With 400 ms left the clock goes on; at -600 it stops. The message goes out before that test,
    // so listeners also receive one negative value.
    const tick = () => {
      const [text, left] = this.getLeftTime();
      setText(this._timeLabel, text);
      MessageCenter.sendMessage(MessageIDS.MsgID_UpdateAddFriendsTime, [text, left]);
      if (left >= 0) return;
      TimerManager.removeTimeCallBack(this.timer);
      toast(textOf('EliminatGame.Activity_Ended'));
    };
    this.timer = TimerManager.addAlwayTimeCallBack(1, tick);
    // Fills the label at once, without relying on when the first tick comes.
    setText(this._timeLabel, this.getLeftTime()[0]);
  }

  protected override onClick(): void {
    missions().reqAddFriendsActivityData(() => {
      // The icon may have been hidden while the request was under way; then nothing opens.
      if (!this.node.activeInTree) return;
      if (this.hasMissions) UIManager.getInstance().ShowWindow(WindowID_AddFriendMissionPanel);
      else toast(textOf('AlertText.Common_Netword_Fail'));
    });
  }
}
registerComponent('AddFriendsInlet', AddFriendsInlet);
