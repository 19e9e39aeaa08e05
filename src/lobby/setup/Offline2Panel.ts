/*
 * Gathers the choices for a game on one shared device in a single `LocalSeats` value and turns it
 * into a match. Handlers replace that value with a changed copy, leaving the rules to the
 * functions of `localSeats` and the drawing to `SeatsView`. `ShowWindow` has to run before the
 * handlers, since it fills the value that they and the getters read. An ordinary start stores the
 * seats, writes the shared `gameInfo`, sets up the players and enters the match; the tutorial for
 * teams takes a shorter way with its own set-up.
 */
import { clack } from '@/core/audio/clack';
import { ConstDefine } from '@/core/const/ConstDefine';
import { GAME_STATE_TYPE } from '@/core/const/GameStateType';
import { AdModeKey, SaveAdCount } from '@/core/const/PublicEnum';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { LocalManager } from '@/core/storage/LocalManager';
import { setChecked } from '@/core/ui/setChecked';
import { toast } from '@/core/ui/toast';
import { UIManager } from '@/core/ui/UIManager';
import { type GameNode, registerComponent } from '@/engine';
import { reportEvent } from '@/login/reports/reportEvent';
import { ClickSubTypes } from '@/login/reports/SnsType';
import { FirstTeamUp } from '@/match/guide/FirstTeamUp';
import { OnlineStepState } from '@/match/guide/GuidanceModel';
import { savedGames } from '@/match/save/savedGames';
import { AdManager } from '@/rewards/AdManager';
import { textOf } from '@/text';
import { type ReportedGame, reportClick } from '../reports';
import { enterMatch, rememberGame } from './enterMatch';
import {
  choosePlayers,
  chosenMode,
  type LocalSeats,
  restoreSeats,
  type StoredSeats,
  setupOf,
  switchComputer,
  turnColors,
  tutorialSetup,
} from './localSeats';
import { closeModeBubble } from './modeBubbles';
import type { SeatsView } from './SeatsView';
import { SetupWindow } from './SetupWindow';
import { seatNames } from './seatNames';

/**
 * The first key holds the seats as JSON, the second the chosen mode, teams included.
 */
const { LocalClassicDataOriginal, LocalSelectModelItem } = ConstDefine.LocalSavedData;

/** Events are only told of the first places. */
const REPORTED_PLACES = 4;

/** Names the games in teams where the device notes that their tutorial was offered. */
const TEAMS = 'GT_TeamUp';

/**
 * A number of players without an entry gives `undefined`, and `choosePlayers` then sends no click.
 */
const clicks: { readonly [players: number]: number } = {
  2: ClickSubTypes.CST_Local2P,
  3: ClickSubTypes.CST_Local3P,
  4: ClickSubTypes.CST_Local4P,
  5: ClickSubTypes.CST_Local5P,
  6: ClickSubTypes.CST_Local6P,
};

/** Sets up a game for two to six people who share this device. */
export class Offline2Panel extends SetupWindow {
  protected override readonly hints = 'Offline';
  protected override readonly startStep = OnlineStepState.LocalStartStepA;
  _LoadGameBtn!: GameNode;
  _LoadRedDot!: GameNode;

  /**
   * Unset until `ShowWindow` restores it.
   */
  private seats!: LocalSeats;
  /** The match is on its way: it is started once. */
  private isStarting = false;
  /** A beginner's hand points at the start when games in teams are chosen. */
  private isTeamHintDue = false;

  override InitWindowOnLoad(): void {
    super.InitWindowOnLoad();
    this.setUp(windowID.WindowID_ComputerPanel);
    // The button for loading is brought up to date on this message too, not only when the window
    // is shown.
    MessageCenter.addListen(this, this.IsShowLoadRedDot, MessageIDS.MsgID_InitLoadGamesList);
    // All six boxes are bound at once, so choosing more players later needs no new listeners.
    // `let` gives each listener its own `place`.
    for (let place = 0; place < ConstDefine.PLAYER_SIX; place++) {
      const box = this.view.nameBox(place).node;
      box.on('changed', (name: string) => this.nameSeat(place, name));
      box.on('editing-ended', () => this.editEndCallBack(place));
    }
  }

  override ShowWindow(args?: unknown, callback?: (window: GameNode) => void): void {
    super.ShowWindow(args, callback);
    // The type is partial because a stored record may lack fields; `restoreSeats` gets it as it is
    // and makes complete seats of it.
    const stored = LocalManager.getJson<Partial<StoredSeats>>(LocalClassicDataOriginal);
    const mode = Number(LocalManager.getString(LocalSelectModelItem));
    // The mode is passed separately because the stored record leaves out whether the game is in
    // teams.
    this.seats = restoreSeats(stored, mode);
    this.showSeats();
    this.reportMode();
    this.reportPlayers();
    this.IsShowLoadRedDot();
    this.takeLobbysPlace(GAME_STATE_TYPE.GST_ENTER_LOCAL_PANEL);
    AdManager.getInstance().loadBannerAds50(SaveAdCount.BannerSelectLocal, AdModeKey.Local);
  }

  protected override get chosenType(): number {
    return chosenMode(this.seats);
  }

  private get view(): SeatsView {
    return this.node.child('Seats').part<SeatsView>('SeatsView');
  }

  /**
   * Teams outrank the rules: a game in teams is reported without `game`, even when it is played
   * with power.
   */
  private get reported(): ReportedGame {
    const { team, power, playerNum } = this.seats;
    return { mode: 'local', game: team ? undefined : power ? 'power' : 'classic', players: playerNum };
  }

  /** Loading is only offered when there is something to load. */
  private IsShowLoadRedDot(): void {
    const hasGames = savedGames.list().length > 0;
    this._LoadGameBtn.active = hasGames;
    this._LoadRedDot.active = hasGames;
  }

  private showSeats(): void {
    const { team, power, playerNum } = this.seats;
    setChecked(this.node.findDeep(power ? '_BtnPower' : '_BtnClassic'));
    // Two against two also has four players, so `team` decides between `_2v2` and `_P4`.
    setChecked(this.node.findDeep(team ? '_2v2' : `_P${playerNum}`));
    this.view.show(this.seats);
  }

  // Mode and players

  _onBtnClassicTouchEnd = () => this.chooseMode(false);
  _onBtnPowerTouchEnd = () => this.chooseMode(true);

  private chooseMode(power: boolean): boolean {
    // Only the rules change; teams, number of players, names and colours stay as chosen.
    this.seats = { ...this.seats, power };
    this.reportMode();
    reportClick(power ? ClickSubTypes.CST_LocalPowerup : ClickSubTypes.CST_LocalClassic, this.reported);
    if (power) this.powerChosen();
    return clack();
  }

  private reportMode(): void {
    reportEvent(`custom_choose_local_${this.seats.power ? 'power' : 'classic'}`, this.reported);
  }

  _onP2TouchEnd = () => this.choosePlayers(ConstDefine.PLAYER_TWO);
  _onP3TouchEnd = () => this.choosePlayers(ConstDefine.PLAYER_THREE);
  _onP4TouchEnd = () => this.choosePlayers(ConstDefine.PLAYER_FOUR);
  _onP5TouchEnd = () => this.choosePlayers(ConstDefine.PLAYER_FIVE);
  _onP6TouchEnd = () => this.choosePlayers(ConstDefine.PLAYER_SIX);

  /**
   * The seats are switched before the hand appears. The flag is cleared afterwards, so the hint is
   * given at most once each time it falls due.
   */
  _on2v2TouchEnd(): boolean {
    const handled = this.choosePlayers(ConstDefine.PLAYER_FOUR, true);
    if (this.isTeamHintDue) this.pointAtStart();
    this.isTeamHintDue = false;
    return handled;
  }

  protected override showGuide(): void {
    super.showGuide();
    this.isTeamHintDue = DataModelManager.getModel('GuidanceModel').isShowLocal2v2();
  }

  /**
   * The bare `choosePlayers` below is the imported function that works out the new seats, not a
   * call of this method.
   */
  private choosePlayers(playerNum: number, team = false): boolean {
    this.seats = choosePlayers(this.seats, playerNum, team);
    this.showSeats();
    // Teams have a click of their own, as the number 4 alone would count them as an ordinary game
    // of four.
    const click = team ? ClickSubTypes.CST_Local2v2 : clicks[playerNum];
    if (click) reportClick(click, this.reported);
    this.reportPlayers();
    return clack();
  }

  private reportPlayers(): void {
    const { playerNum } = this.seats;
    // Five and six players send no event here, though their click is still reported. Two against
    // two goes out as `4P`.
    if (playerNum <= ConstDefine.PLAYER_FOUR) {
      reportEvent(`custom_choose_local_${playerNum}P`, this.reported);
    }
  }

  // Seats

  /** At every letter: another touch may come before the writing has ended. */
  private nameSeat(place: number, name: string): void {
    // `map` replaces an entry but adds none, so `names` needs one for each place. The box already
    // shows the text, so nothing is redrawn.
    const names = this.seats.names.map((known, other) => (other === place ? name : known));
    this.seats = { ...this.seats, names };
  }

  private editEndCallBack(place: number): void {
    // Places count from 0 and the events from 1: place 3 reports `Player4`, while places 4 and 5
    // report nothing.
    if (place < REPORTED_PLACES) reportEvent(`custom_choose_local_Player${place + 1}`, this.reported);
  }

  _onRobotBtn1TouchEnd = () => this.updateRobotUI(0);
  _onRobotBtn2TouchEnd = () => this.updateRobotUI(1);
  _onRobotBtn3TouchEnd = () => this.updateRobotUI(2);
  _onRobotBtn4TouchEnd = () => this.updateRobotUI(3);

  private updateRobotUI(place: number): boolean {
    const seats = switchComputer(this.seats, place);
    // Getting the very same object back means that the switch was refused. `switchComputer`
    // therefore has to return its argument, not an equal copy, when nothing changes.
    if (seats === this.seats) {
      toast(textOf('label_text.Select_Robot'));
    } else {
      this.seats = seats;
      this.view.show(seats);
    }
    return clack();
  }

  _onBtnSelColorTouchEnd(): void {
    // The view turns the board relative to where it is, so a second turn during the first would
    // add to a movement still under way.
    if (this.view.isTurning) return;
    // The new colours count at once; a match started during the animation already uses them.
    this.seats = turnColors(this.seats);
    // `turn` expects seats that have already gone on by one place, and works out from them where
    // each colour came from.
    this.view.turn(this.seats);
    reportEvent('custom_choose_local_color', this.reported);
  }

  // Into a match

  _onLoadGameBtnTouchEnd(): void {
    UIManager.getInstance().ShowWindow(windowID.WindowID_LoadGamesList);
    reportEvent('custom_local_load_click', this.reported);
  }

  _onEnterGameTouchEnd(): void {
    if (this.isStarting) return;
    AdManager.getInstance().isSaveGame = false;
    // Returns before `isStarting` is set, so the start button can be used again once the question
    // is answered.
    if (this.seats.team && this.isFirstPlayTeamUpOffline()) return;
    this.isStarting = true;
    this.storeSeats();
    // A game in teams skips this click, but the start events further down are sent for it as well.
    if (!this.seats.team) reportClick(ClickSubTypes.CST_LocalStart, this.reported);
    DataModelManager.getModel('GuidanceModel').closeGuide();
    // Set before `InitOfflinePlayerInfo`, which is called without arguments.
    DataModelManager.getModel('GameInfoModel').gameInfo = setupOf(this.seats, seatNames);
    DataModelManager.getModel('PlayerInfoModel').InitOfflinePlayerInfo();
    rememberGame();
    enterMatch();
    reportEvent('custom_login_choose_mode_start', this.reported);
    reportEvent('custom_choose_local_start', this.reported);
    closeModeBubble(this, this.hints, this.seats.power);
  }

  /** The first start of a game in teams asks whether to learn them. */
  private isFirstPlayTeamUpOffline(): boolean {
    if (FirstTeamUp.getFirstPlayTeamUp(TEAMS)) return false;
    // Noted before the answer is known: after a refusal the next touch on start goes straight into
    // the match. Returning true tells the caller to hold back this start.
    FirstTeamUp.setFirstPlayTeamUp(TEAMS);
    UIManager.getInstance().alertTips({
      text: textOf('AlertText.Common_Game_TeamUp_GetUserGuide'),
      is_double: true,
      confirom_cb: () => this.showTeamUpGuide(),
    });
    return true;
  }

  /**
   * Neither stores the seats nor calls `rememberGame`, so the choices kept on the device are not
   * replaced by those of the tutorial.
   */
  private showTeamUpGuide(): void {
    this.isStarting = true;
    DataModelManager.getModel('GameInfoModel').gameInfo = tutorialSetup(seatNames);
    const players = DataModelManager.getModel('PlayerInfoModel');
    players.InitOfflinePlayerInfo();
    // Both marks are set after the players are initialised, so that call cannot undo them, and
    // before the match is entered.
    players.LocalTeamUpGd = true;
    players.isTeamUpGd = true;
    enterMatch();
  }

  private storeSeats(): void {
    const { playerNum, color, names } = this.seats;
    // `gameType` is worked out as if there were no teams, so it keeps the rules alone: with power
    // and teams chosen, it holds the mode for power. The second key below holds the full mode. The
    // computers' places are not stored.
    const stored: StoredSeats & { gameType: number } = {
      gameType: chosenMode({ ...this.seats, team: false }),
      playerNum,
      color,
      names,
    };
    LocalManager.setString(LocalClassicDataOriginal, JSON.stringify(stored));
    LocalManager.setString(LocalSelectModelItem, chosenMode(this.seats));
  }
}

registerComponent('Offline2Panel', Offline2Panel);
