/*
 * Lists the missions for making friends and the time they have left. Two messages drive it after
 * loading: one brings the time, the other has the rows drawn again from the model. Showing the
 * window draws them too, so it starts with what the model holds already.
 */
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { setText } from '@/core/ui/setText';
import { showEach } from '@/core/ui/showEach';
import { UIBaseWindow } from '@/core/ui/UIBaseWindow';
import { UIManager } from '@/core/ui/UIManager';
import { type GameNode, type Prefab, registerComponent } from '@/engine';
import { AddFriendMissionItem } from './AddFriendMissionItem';

/**
 * Adds this window to the shared map of arguments by declaration merging; undefined means that it
 * takes none.
 */
declare module '@/core/const/windowID' {
  interface WindowArgs {
    WindowID_AddFriendMissionPanel: undefined;
  }
}

/** The missions for making friends. */
export class AddFriendMissionPanel extends UIBaseWindow {
  addFriendMissionItem!: Prefab;

  /** Seen when it has been told: not all missions end. */
  _TimeLeft!: GameNode;
  _TimeLabel!: GameNode;
  _MissionContent!: GameNode;

  override InitWindowOnLoad(): void {
    super.InitWindowOnLoad();
    this._TimeLeft.active = false;
    MessageCenter.addListen(this, this.UpdateTime, MessageIDS.MsgID_UpdateAddFriendsTime);
    MessageCenter.addListen(this, this.UpdateMissionList, MessageIDS.MsgID_UpdateAddFriendsUI);
  }

  override ShowWindow(_args?: unknown, callback?: (window: GameNode) => void): void {
    super.ShowWindow(undefined, callback);
    this.UpdateMissionList();
  }

  private UpdateTime([text, left]: readonly [text: string, ms: number]): void {
    this._TimeLeft.active = true;
    setText(this._TimeLabel, text);
    // The window closes only below 0, so at exactly 0 it is still open. The message also arrives
    // while the window is hidden; then the label is updated and nothing is closed.
    if (left >= 0 || !this.node.active) return;
    // The window of candidates can be opened from here, so it goes along with this one.
    UIManager.getInstance().HideWindow(windowID.WindowID_AddFriendPanel);
    this.close();
  }

  private UpdateMissionList(): void {
    const { missionList: missions } = DataModelManager.getModel('AddFriendMissionModel');
    // With an empty list the rows stay as they were.
    if (missions.length === 0) return;
    let total = 0;
    showEach(this._MissionContent, this.addFriendMissionItem, missions, (row, mission) => {
      // Added before the row is shown, so that its own friends count. Missions that need 3, 5 and
      // 10 show totals of 3, 8 and 18, which makes the order of the list matter.
      total += mission.needed;
      row.getComponent(AddFriendMissionItem)?.ShowMission(mission, total);
    });
  }
}
registerComponent('AddFriendMissionPanel', AddFriendMissionPanel);
