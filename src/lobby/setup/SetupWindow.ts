import { LogicUnitManager } from '@/core/behavior/LogicUnitManager';
import { modeOf } from '@/core/const/gameModes';
import { HelpSelType, PrePanelName } from '@/core/const/PublicEnum';
import { type WindowId, windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { UIBaseWindow } from '@/core/ui/UIBaseWindow';
import { UIManager } from '@/core/ui/UIManager';
import type { GameNode } from '@/engine';
import { reportStage } from '@/hall/reportStage';
import type { GuideStep } from '@/match/guide/GuidanceModel';
import { QueryFrom } from '@/match/online/EnterRoomBehavior';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { AdManager } from '@/rewards/AdManager';
import { showModeBubbles } from './modeBubbles';
import { SpreadInTall } from './SpreadInTall';

/** In front of the set-up windows. */
const HAND_LEVEL = 2;

/** Height that the tabs of the games on this device take from the choices below them. */
const TABS_ROOM = 100;

const windows = () => UIManager.getInstance();

/** Goes from the set-up of a game back to the lobby. */
export function returnToLobby(): void {
  for (const id of [
    windowID.WindowID_OfflinePanel,
    windowID.WindowID_ComputerPanel,
    windowID.WindowID_OfflineSelectPanel,
  ]) {
    if (windows().getCurWindow(id)) windows().HideWindow(id);
  }
  showLobby();
}

/** Shows the lobby's main window, which makes way for the set-up of a game. */
export function showLobby(): void {
  giveUpEntry();
  windows().ShowWindow(
    windowID.WindowID_MainSelectPanel,
    [PrePanelName.SelectPanel],
    null,
    () => MessageCenter.sendMessage(MessageIDS.MsgID_UpdateGameModel),
    false,
  );
}

/** Who goes back before the servers have let him into a match does not play it, nor pay for it. */
function giveUpEntry(): void {
  const { qryFrm } = LogicUnitManager.getBehavior('EnterRoomBehavior');
  // Whether an earlier match still holds him is to be known all the same.
  if (qryFrm === QueryFrom.QueryLock_LoginEnd) return;
  MirvoFacade.getCore().playerInfo.room.giveUp();
  windows().hideLoading();
}

/** A window in which a game on this device is set up. It takes the lobby's place until the player goes back. */
export abstract class SetupWindow extends UIBaseWindow {
  _Choices!: GameNode;
  _classicBub0!: GameNode;
  _powerBub0!: GameNode;

  /** The names of the hints on its modes begin with this. */
  protected abstract readonly hints: 'Offline' | 'Computer';
  /** Step of the beginner's guide that points at the start. */
  protected abstract readonly startStep: GuideStep;

  /** A beginner has not played with items yet: the hand points at the start once he chooses that. */
  private isPowerHintDue = false;

  /** Windows of which one at most is open. */
  protected setUp(...others: WindowId[]): void {
    this.mutualList = [windowID.WindowID_Online2Panel, windowID.WindowID_FriendPanel, ...others];
    MessageCenter.addListen(this, this.showGuide, MessageIDS.MsgID_UpdatePersonalData);
    showModeBubbles(this, this.hints);
  }

  override onDestroy(): void {
    AdManager.getInstance().closeBannerAds();
  }

  override ShowWindow(_args?: unknown, callback?: (window: GameNode) => void): void {
    windows().HideWindow(windowID.WindowID_MainChatPanel);
    super.ShowWindow(undefined, callback);
    const hasTabs = windows().getCurWindow(windowID.WindowID_OfflineSelectPanel);
    this._Choices.part(SpreadInTall).leaveRoom(hasTabs ? TABS_ROOM : 0);
    // What the tabs switch between stands still.
    if (hasTabs && this.teScale) this.teScale.time = this.teScale.duration();
  }

  /** The last step of showing the window. */
  protected takeLobbysPlace(stage: number): void {
    this.showGuide();
    reportStage(stage);
    windows().HideWindow(windowID.WindowID_MainSelectPanel);
  }

  override HideWindow(callback?: () => void): void {
    super.HideWindow(callback);
    AdManager.getInstance().closeBannerAds();
    DataModelManager.getModel('GuidanceModel').closeGuide();
  }

  override onBackKey(): boolean {
    returnToLobby();
    return true;
  }

  /** The kind of game that is being set up. */
  protected abstract get chosenType(): number;

  protected showGuide(): void {
    if (!this.node.active) return;
    const guidance = DataModelManager.getModel('GuidanceModel');
    this.isPowerHintDue =
      this.hints === 'Offline' ? guidance.isShowLocalPower() : guidance.isShowComputePower();
    guidance.showGuideA(this.chosenType);
  }

  protected pointAtStart(): void {
    windows().showGuide(HAND_LEVEL, this.startStep);
  }

  /** Games with items were chosen. */
  protected powerChosen(): void {
    if (this.isPowerHintDue) this.pointAtStart();
    this.isPowerHintDue = false;
  }

  _onBtnReturnTouchEnd(): void {
    returnToLobby();
  }

  _onBtnHelpTouchEnd(): void {
    const { items, team } = modeOf(this.chosenType);
    const tab = items || team ? HelpSelType.Power : HelpSelType.Classic;
    windows().ShowWindow(windowID.WindowID_HelpPanel, tab);
  }
}
