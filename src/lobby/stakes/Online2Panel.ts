/*
 * Lets a player switch between classic and item games and between two, four and two against two,
 * keeping the choice in the game model rather than in the window. Opening restores the stored
 * pattern, shows mode and players from the model, then looks up which hints are due. A touch goes
 * through choose first and redraws afterwards, while two flags carry a due hint from showGuide to
 * the touch that uses it up.
 */
import { modeOf } from '@/core/const/gameModes';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { setChecked } from '@/core/ui/setChecked';
import { UIManager } from '@/core/ui/UIManager';
import { type GameNode, registerComponent } from '@/engine';
import { reportEvent } from '@/login/reports/reportEvent';
import { ClickSubTypes } from '@/login/reports/SnsType';
import { OnlineStepState } from '@/match/guide/GuidanceModel';
import { closeModeBubble, showModeBubbles } from '../setup/modeBubbles';
import { OnlineSetup } from './OnlineSetup';
import { storedPattern, storePattern } from './StakeWindow';

/** In front of the set-up windows. */
const HAND_LEVEL = 2;

const guidance = () => DataModelManager.getModel('GuidanceModel');

/** Sets up an online match: its mode, its players and its stake. */
export class Online2Panel extends OnlineSetup {
  _classicBub0!: GameNode;
  _powerBub0!: GameNode;

  /** A beginner's hand points at the start once he has chosen this. */
  private m_IsPowerGuidance = false;
  private m_isShowOnline2v2 = false;

  override InitWindowOnLoad(): void {
    super.InitWindowOnLoad();
    this.mutualList = [
      windowID.WindowID_OfflinePanel,
      windowID.WindowID_ComputerPanel,
      windowID.WindowID_FriendPanel,
    ];
    MessageCenter.addListen(this, this.showGuide, MessageIDS.MsgID_UpdatePersonalData);
    showModeBubbles(this, 'Online');
  }

  override ShowWindow(args?: unknown, callback?: (window: GameNode) => void): void {
    super.ShowWindow(args, callback);
    const stored = storedPattern();
    // With nothing stored, game type 0 for two players is the start. Only items and team are taken
    // from the type, and choose builds an online type from them, which is why the model's gameType
    // is stored below and not the 0.
    const { gameType = 0, playerNum = 2 } = stored ?? {};
    const { items, team } = modeOf(gameType);
    this.choose({ power: items, team, players: playerNum });
    if (!stored) storePattern(this.gameModel.gameType, playerNum);
    this.showMode();
    this.showPlayers();
    this.updateBeanInfo(true);
    this.showGuide();
    this.takeLobbysPlace();
  }

  private showGuide(): void {
    // Also runs as the listener for MsgID_UpdatePersonalData, which may come while the window is
    // hidden; without this check a guide could appear for a window nobody sees.
    if (!this.node.active) return;
    this.m_IsPowerGuidance = guidance().isPowerGuidance();
    this.m_isShowOnline2v2 = guidance().isShowOnline2v2();
    guidance().showGuideA(this.gameModel.gameType);
  }

  private showMode(): void {
    const { isPower } = this;
    setChecked(this.node.findDeep(isPower ? '_BtnPower' : '_BtnClassic'));
    this.showGift();
    reportEvent(isPower ? 'custom_choose_online_power' : 'custom_choose_online_classic', this.reported);
  }

  _onBtnClassicTouchEnd(): void {
    this.chooseMode(false);
  }

  _onBtnPowerTouchEnd(): void {
    this.chooseMode(true);
    this.m_IsPowerGuidance = this.pointAtStart(this.m_IsPowerGuidance);
  }

  override _onBtn2v2TouchEnd(): void {
    super._onBtn2v2TouchEnd();
    this.m_isShowOnline2v2 = this.pointAtStart(this.m_isShowOnline2v2);
  }

  /** The stake stays where it is in its list. */
  private chooseMode(power: boolean): void {
    // Team and player count are left out and so stay as the model has them: a classic game for
    // four becomes a power game for four.
    this.choose({ power });
    this.showMode();
    this.updateBeanInfo();
    this.notifyReport(power ? ClickSubTypes.CST_Powerup : ClickSubTypes.CST_Classic);
  }

  /**
   * The result is false whether or not the hand was shown, so a caller that assigns it back clears
   * its flag, and a second touch shows nothing until showGuide sets the flag again.
   */
  private pointAtStart(isDue: boolean): false {
    if (isDue) UIManager.getInstance().showGuide(HAND_LEVEL, OnlineStepState.Step2);
    return false;
  }

  /** Whether the player can pay is found out on the way into the room. */
  override _onBtnStartTouchEnd(): void {
    // Read before the start, since isPower looks into the model each time and the bubble to close
    // belongs to the mode chosen here.
    const { isPower } = this;
    this.startIfAllowed();
    closeModeBubble(this, 'Online', isPower);
  }
}
registerComponent('Online2Panel', Online2Panel);
