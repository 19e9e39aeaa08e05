/*
 * Keeps the choices for a match against computers as fields: mode, number of players, colour and
 * level. They are filled from local storage when the window is shown and changed one at a time by
 * the touch handlers. The start button either begins a new match from these fields or first asks
 * whether to go on with a saved one. A new match stores the choices and puts them into the shared
 * `gameInfo` before the players are set up and the match is entered. A resumed match takes its
 * settings from the saved record instead.
 */
import { clack } from '@/core/audio/clack';
import { ConstDefine, PLAYER_TYPE } from '@/core/const/ConstDefine';
import { GAME_STATE_TYPE } from '@/core/const/GameStateType';
import { AdModeKey, GameTypes, RobotLevel, SaveAdCount } from '@/core/const/PublicEnum';
import { windowID } from '@/core/const/windowID';
import { DataModelManager } from '@/core/model/DataModelManager';
import { LocalManager } from '@/core/storage/LocalManager';
import { setChecked } from '@/core/ui/setChecked';
import { UIManager } from '@/core/ui/UIManager';
import { type GameNode, registerComponent } from '@/engine';
import { reportEvent } from '@/login/reports/reportEvent';
import { SNSReport } from '@/login/reports/SNSReport';
import { ClickSubTypes, ReportType } from '@/login/reports/SnsType';
import { OnlineStepState } from '@/match/guide/GuidanceModel';
import { GameResultReport } from '@/match/reports/GameResultReport';
import { openSavedGame } from '@/match/save/openSavedGame';
import type { SavedGame } from '@/match/save/records';
import { savedComputerGame } from '@/match/save/savedGames';
import { AdManager } from '@/rewards/AdManager';
import { textOf } from '@/text';
import { type ReportedGame, reportClick } from '../reports';
import { enterMatch, rememberGame, waitForMatch } from './enterMatch';
import { closeModeBubble } from './modeBubbles';
import { SetupWindow } from './SetupWindow';

const { ComputerPanelPlayersItem, ComputerPanelColorItem, ComputerPanelLevel } = ConstDefine.LocalSavedData;
const { PLAYER_TWO, PLAYER_FOUR } = ConstDefine;
const { PT_NORMAL, PT_ROBOT } = PLAYER_TYPE;

/** The colours in the window's order: 2 blue, red, green, yellow. */
export const COLORS = [2, 3, 0, 1];

/** Above the set-up and its tabs. */
const QUESTION_Z = 12;

interface Level {
  node: string;
  /** Key of the names of such computer players. */
  names: string;
  /**
   * Reported when a new match starts, not when the level is touched.
   */
  click: number;
}

/**
 * The `Record` type demands an entry for each level of the union, so a level added there does not
 * compile until it is described here.
 */
const levels: Record<RobotLevel.One | RobotLevel.Two | RobotLevel.Three, Level> = {
  [RobotLevel.One]: {
    node: '_Easy',
    names: 'label_text.Game_Computer_PlayerNameEasy',
    click: ClickSubTypes.CST_Computer_Easy,
  },
  [RobotLevel.Two]: {
    node: '_Normal',
    names: 'label_text.Game_Computer_PlayerNamenormal',
    click: ClickSubTypes.CST_Computer_Normal,
  },
  [RobotLevel.Three]: {
    node: '_Hard',
    names: 'label_text.Game_Computer_PlayerNamehard',
    click: ClickSubTypes.CST_Computer_Hard,
  },
};

/**
 * Narrows a number from storage or from a saved game. `NaN` and numbers without an entry of their
 * own are refused, so callers can pick a fallback.
 */
const isLevel = (level: number): level is keyof typeof levels => Object.hasOwn(levels, level);

/** The player, and computers of a level. */
function playersAt(level: keyof typeof levels) {
  // Three computers are named even for a game of two; `playerNum` in `gameInfo` tells how many
  // play.
  const computers = [1, 2, 3].map((num) => textOf(levels[level].names, { num }));
  // The arrays run in parallel: index 0 is the person, 1 to 3 are computers. The level fills index
  // 0 too, and `resume` reads it back from there.
  return {
    names: [textOf('label_text.Game_Computer_Self'), ...computers],
    playerTypes: [PT_NORMAL, PT_ROBOT, PT_ROBOT, PT_ROBOT],
    robotLevel: Array<number>(PLAYER_FOUR).fill(level),
  };
}

/** Sets up a game of the player against one or three computers. */
export class ComputerPanel extends SetupWindow {
  protected override readonly hints = 'Computer';
  protected override readonly startStep = OnlineStepState.ComputerStartStepA;
  /** Whether it is played with items. */
  private isPower = false;
  private playerNum: number = PLAYER_TWO;
  /** Index into `COLORS`. */
  private color = 0;
  private level: keyof typeof levels = RobotLevel.One;
  /** The match is on its way: it is started once. */
  private isStarting = false;

  override InitWindowOnLoad(): void {
    super.InitWindowOnLoad();
    this.setUp(windowID.WindowID_OfflinePanel);
    // The keys are positions 0 to 3, not colours: `Color0` stands for colour 2, and `this.color`
    // keeps the position.
    for (const index of COLORS.keys()) {
      this.node.findDeep(`Color${index}`)?.on('toggle', () => {
        this.color = index;
        clack();
      });
    }
  }

  override ShowWindow(args?: unknown, callback?: (window: GameNode) => void): void {
    super.ShowWindow(args, callback);
    // Unreadable text becomes `NaN`, and empty text 0; the lines below turn whatever does not fit
    // into a default.
    const stored = (key: string) => Number(LocalManager.getString(key));
    // What is stored is a flag, not the number of players: 1 gives four, while 0 and `NaN` give
    // two.
    this.playerNum = stored(ComputerPanelPlayersItem) ? PLAYER_FOUR : PLAYER_TWO;
    // Looking the position up in `COLORS` checks its range: a stored 3 finds colour 1 and is kept,
    // a stored 7 finds nothing and becomes 0.
    this.color = COLORS[stored(ComputerPanelColorItem)] === undefined ? 0 : stored(ComputerPanelColorItem);
    const level = stored(ComputerPanelLevel);
    this.level = isLevel(level) ? level : RobotLevel.One;
    const type = LocalManager.getComputerType();
    // With no type stored the mode is classic; a stored type other than `GT_Computer` counts as
    // power.
    this.isPower = type !== null && type !== GameTypes.GT_Computer;
    const mode = this.isPower ? '_BtnPower' : '_BtnClassic';
    for (const name of [mode, `_P${this.playerNum}`, `Color${this.color}`, levels[this.level].node]) {
      setChecked(this.node.findDeep(name));
    }
    // Reports come after all fields are restored, because `reported` reads them.
    this.reportMode();
    reportEvent(`custom_choose_computer_${this.playerNum}P`, this.reported);
    this.takeLobbysPlace(GAME_STATE_TYPE.GST_ENTER_COMPUTER_PANEL);
    AdManager.getInstance().loadBannerAds50(SaveAdCount.BannerSelectComputer, AdModeKey.Computer);
  }

  protected override get chosenType(): GameTypes {
    return this.isPower ? GameTypes.GT_PropsComputer : GameTypes.GT_Computer;
  }

  /**
   * Worked out at each use, so a handler has to change its field before it reports.
   */
  private get reported(): ReportedGame {
    return { mode: 'computer', game: this.isPower ? 'power' : 'classic', players: this.playerNum };
  }

  _onBtnClassicTouchEnd = () => this.chooseMode(false);
  _onBtnPowerTouchEnd = () => this.chooseMode(true);

  /**
   * The mode is set first, since both reports below read it through `reported`.
   */
  private chooseMode(isPower: boolean): boolean {
    this.isPower = isPower;
    this.reportMode();
    reportClick(
      isPower ? ClickSubTypes.CST_ComputerPowerup : ClickSubTypes.CST_ComputerClassic,
      this.reported,
    );
    if (isPower) this.powerChosen();
    const ads = AdManager.getInstance();
    ads.loadAds(isPower ? ads.getIdComputer() : ads.getIdLucky());
    return clack();
  }

  private reportMode(): void {
    reportEvent(`custom_choose_computer_${this.isPower ? 'power' : 'classic'}`, this.reported);
  }

  _onP2TouchEnd = () => this.choosePlayers(PLAYER_TWO, ClickSubTypes.CST_Computer2p);
  _onP4TouchEnd = () => this.choosePlayers(PLAYER_FOUR, ClickSubTypes.CST_Computer4p);

  private choosePlayers(playerNum: number, click: number): boolean {
    this.playerNum = playerNum;
    reportEvent(`custom_choose_computer_${playerNum}P`, this.reported);
    reportClick(click, this.reported);
    return clack();
  }

  _onEasyTouchEnd = () => this.selectLevel(RobotLevel.One);
  _onNormalTouchEnd = () => this.selectLevel(RobotLevel.Two);
  _onHardTouchEnd = () => this.selectLevel(RobotLevel.Three);

  /**
   * Sends no report of its own; `StartGame` reports the level that was chosen last.
   */
  private selectLevel(level: keyof typeof levels): boolean {
    this.level = level;
    return clack();
  }

  // Into a match

  _onEnterGameTouchEnd(): void {
    // The flag is set in `resume` and `StartGame`, not here, so the button still works after a
    // question that led to no match.
    if (this.isStarting) return;
    reportEvent('custom_choose_computer_start', this.reported);
    reportEvent('custom_login_choose_mode_start', this.reported);
    DataModelManager.getModel('GuidanceModel').closeGuide();
    closeModeBubble(this, this.hints, this.isPower);
    const saved = savedComputerGame.read();
    if (!saved) {
      this.StartGame();
      return;
    }
    // `saved` stays as the fallback in case the second read finds nothing.
    UIManager.getInstance().ask({
      mainText: textOf('AlertText.Common_Game_Computer_EnterBySaveGame'),
      confirmText: textOf('AlertText.Button_Common_Yes'),
      cancelText: textOf('AlertText.Button_Common_No'),
      zIndex: QUESTION_Z,
      // Another tab may have gone on with it, and saved it again, while the question was open.
      confirmCallback: () => this.resume(savedComputerGame.read() ?? saved),
      // The loss is recorded before `StartGame` removes the saved game and replaces `gameInfo`.
      cancelCallback: () => {
        giveUp(saved);
        this.StartGame();
      },
    });
  }

  /**
   * The choices in the window are neither used nor stored here.
   */
  private resume(game: SavedGame): void {
    this.isStarting = true;
    waitForMatch();
    // A record without levels gives 0. If the number is not a known level, the names and computers
    // are those of level three, whereas `ShowWindow` falls back to level one.
    const level = game.gameInfo.robotLevel?.[0] ?? 0;
    // The language may have changed since.
    const players = playersAt(isLevel(level) ? level : RobotLevel.Three);
    // `players` is spread last so that its fresh names replace the saved ones. `remove` is passed
    // on uncalled, leaving it to `openSavedGame` when to use it.
    openSavedGame({ ...game, gameInfo: { ...game.gameInfo, ...players } }, savedComputerGame.remove);
    rememberGame();
  }

  private StartGame(): void {
    this.isStarting = true;
    AdManager.getInstance().isSaveGame = false;
    // What cannot be read is not asked for again.
    savedComputerGame.remove();
    this.storeChoices();
    reportClick(ClickSubTypes.CST_ComputerStart, this.reported);
    SNSReport.notifyReport(ReportType.ClickSnsType, levels[this.level].click);
    // The position becomes a colour here: position 1 gives colour 3. This has to precede
    // `InitOfflinePlayerInfo`, which is handed no settings of its own.
    DataModelManager.getModel('GameInfoModel').gameInfo = {
      gameType: this.chosenType,
      playerNum: this.playerNum,
      color: COLORS[this.color] ?? 0,
      ...playersAt(this.level),
    };
    DataModelManager.getModel('PlayerInfoModel').InitOfflinePlayerInfo();
    rememberGame();
    enterMatch();
  }

  /**
   * Must stay the reverse of the reading in `ShowWindow`: a flag for the number of players, the
   * position rather than the colour, and the type from which the mode is derived.
   */
  private storeChoices(): void {
    LocalManager.setString(ComputerPanelPlayersItem, this.playerNum === PLAYER_FOUR ? 1 : 0);
    LocalManager.setString(ComputerPanelColorItem, this.color);
    LocalManager.setString(ComputerPanelLevel, this.level);
    LocalManager.setComputerType(this.chosenType);
  }
}

/** A game that is not taken up again counts as lost. */
function giveUp(game: SavedGame): void {
  // The type comes from the abandoned game, which may differ from the mode now chosen in the
  // window.
  DataModelManager.getModel('ClassicGuideModel').saveWinData(game.gameInfo.gameType);
  GameResultReport.reportResult(false);
}

registerComponent('ComputerPanel', ComputerPanel);
