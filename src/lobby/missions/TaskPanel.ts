import { clack } from '@/core/audio/clack';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { setChecked } from '@/core/ui/setChecked';
import { showEach } from '@/core/ui/showEach';
import { UIBaseWindow } from '@/core/ui/UIBaseWindow';
import { type GameNode, type Prefab, registerComponent, ScrollView } from '@/engine';
import { MISSION_STATUS } from '@/protocol/lobby/missions';
import { AdManager } from '@/rewards/AdManager';
import type { Mission } from '@/rewards/TaskModel';
import { TaskItem } from './TaskItem';

type Told = readonly [result: number, ResultID: number, onlyRefresh?: boolean];

/** Of the window, which is as high as its list, and of what stands above and below that. */
export const HEIGHT = { least: 500, most: 900, around: 320 };
/** From the window's lower edge to the note. */
const NOTE = 82;

const missions = () => DataModelManager.getModel('TaskModel');
/** What can be collected stands first. */
const hasNews = ([first]: Mission[]) => first?.Status === MISSION_STATUS.DONE;

/** The missions of the day, and those that come once. */
export class TaskPanel extends UIBaseWindow {
  _Daily!: GameNode;
  _Growth!: GameNode;
  _DailyDot!: GameNode;
  _GrowthDot!: GameNode;
  _Note!: GameNode;
  _Failed!: GameNode;
  _Content!: GameNode;

  /** A row of the list. */
  row!: Prefab;

  private isGrowthShown = false;

  override InitWindowOnLoad(): void {
    super.InitWindowOnLoad();
    MessageCenter.addListen(this, this.draw, MessageIDS.MsgID_UpdateTaskPanel);
    this._Content.on('size', this.fit, this);
    this.fit();
  }

  override ShowWindow(told: Told, callback?: (window: GameNode) => void): void {
    super.ShowWindow(told, callback);
    this.draw(told);
  }

  /** The upper edge stays where it is. */
  private fit(): void {
    const { least, most, around } = HEIGHT;
    const height = Math.min(most, Math.max(least, this._Content.height + around));
    const panel = this.node.child('Panel');
    panel.height = height;
    panel.y = (most - height) / 2;
    this._Note.y = most / 2 - height + NOTE;
  }

  private draw([result, ResultID, onlyRefresh = false]: Told): void {
    const hasFailed = result !== 0 || ResultID !== 0;
    const { dailyTask, oneTimeTask } = missions();
    this._Failed.active = hasFailed;
    this._DailyDot.active = !hasFailed && hasNews(dailyTask);
    this._GrowthDot.active = !hasFailed && hasNews(oneTimeTask);
    if (!onlyRefresh) this.isGrowthShown = hasNews(oneTimeTask) && !hasNews(dailyTask);
    this.showTab(hasFailed ? [] : undefined);
    if (this.node.active) AdManager.getInstance().loadAds(AdManager.getInstance().getIdMission());
  }

  private showTab(list = this.isGrowthShown ? missions().oneTimeTask : missions().dailyTask): void {
    setChecked(this.isGrowthShown ? this._Growth : this._Daily);
    this._Note.active = !this.isGrowthShown;
    const { _Content: rows } = this;
    showEach(rows, this.row, list, (row, mission) => row.getComponent(TaskItem)?.initData(mission));
    rows.parent?.getComponent(ScrollView)?.scrollToTop();
  }

  _onDailyTouchEnd(): boolean {
    return this.choose(false);
  }

  _onGrowthTouchEnd(): boolean {
    return this.choose(true);
  }

  private choose(isGrowth: boolean): boolean {
    this.isGrowthShown = isGrowth;
    this.showTab();
    return clack();
  }
}
registerComponent('TaskPanel', TaskPanel);
