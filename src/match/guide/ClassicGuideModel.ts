import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelBase } from '@/core/model/DataModelBase';
import { DataModelManager } from '@/core/model/DataModelManager';
import { safeLoadResWithType } from '@/core/res/SafeLoader';
import { LocalManager } from '@/core/storage/LocalManager';
import { moderator } from '@/core/ui/moderator';
import { UIManager } from '@/core/ui/UIManager';
import { TimerManager } from '@/core/util/TimerManager';
import { type GameNode, instantiate, type Point } from '@/engine';
import { textOf } from '@/text';
import type { Checkerboard } from '../board/Checkerboard';
import type { MapGrid } from '../board/MapGrid';
import type { Chess } from '../token/Chess';
import { findCapture, isThreatened, isWithoutChoice, ringIndexOf } from './boardQuestions';
import { noteGame } from './computerRecord';
import type { GuideTips } from './GuideTips';
import { captureBubble, safeBubble, safeMarkSize, textRotation } from './tipPlaces';

/** Marks of the tips that are shown once in a game. */
const Once = { RollSix: 1, SafeSquare: 2 } as const;
const SAVETIPKEY = 'ClassicGuideKey';

const TIP_SECONDS = 6;

/**
 * The tips of a beginner's match: roll a six, stars are safe, capture this token. It also knows the board questions
 * behind them, and whether the player is still a beginner against the computer.
 */
export class ClassicGuideModel extends DataModelBase {
  /** The tips of this game are ready. The server's play for the player lets them rest. */
  _isLoaded = false;
  /** The player wants tips in local games. */
  localTipsStatus = true;
  /** The player is a beginner against the computer, with items and without. */
  isRobotProps = false;
  isRobotClassic = false;

  private tips: GuideTips | null = null;
  /** The timer by which the last tip goes. */
  private hiding = -1;
  private readonly game = DataModelManager.getModel('GameInfoModel');
  private readonly roster = DataModelManager.getModel('PlayerInfoModel');

  constructor() {
    super();
    this.localSaveStep = 0;
  }

  /** The tips of `Once` that this game has shown. */
  get localSaveStep(): number {
    return Number(LocalManager.getString(SAVETIPKEY)) || 0;
  }
  set localSaveStep(shown: number) {
    LocalManager.setString(SAVETIPKEY, shown);
  }

  /** The server calls the player of an online match a beginner. The small board has no tips. */
  get isNeedPrompt(): boolean {
    return UIManager.getInstance().isGuiding;
  }
  set isNeedPrompt(needed: boolean | number) {
    UIManager.getInstance().isGuiding = Boolean(needed) && !this.game.isMiniGame();
  }

  // A new game

  /** Forgets the tips of the last game. */
  init(): void {
    if (!this.isContinue()) return;
    this.localSaveStep = 0;
    this.resetSwitches();
    this.hideTips(0);
  }

  /** Makes the tips of a game. */
  instanceTip(): void {
    this.resetSwitches();
    safeLoadResWithType('prefabs/ClassicGuide', 'prefab', (_error, prefab) => {
      if (!prefab) return;
      this.tips?.end();
      this.tips = instantiate(prefab).getComponent<GuideTips>('GuideTips');
      this._isLoaded = true;
    });
  }

  private resetSwitches(): void {
    this._isLoaded = false;
    this.localTipsStatus = true;
    this.isRobotProps = false;
    this.isRobotClassic = false;
  }

  /** Has the switch beside the board set the tips of a local game. */
  initLocalModeSwitch(): void {
    MessageCenter.sendMessage(MessageIDS.MsgID_InitTipsSwitch);
  }
  openLocalModeTips(): void {
    this.localTipsStatus = true;
  }
  closeLocalModeTips(): void {
    this.localTipsStatus = false;
  }
  isLocalModeTips(): boolean {
    return this.localTipsStatus;
  }

  setRobotPropsStatus(on: boolean): void {
    this.isRobotProps = on;
  }
  setRobotClassicStatus(on: boolean): void {
    this.isRobotClassic = on;
  }
  isRobotTips(): boolean {
    return this.isRobotProps && this.isRobotClassic;
  }

  /** Whether this game shows tips. */
  isContinue(): boolean {
    if (!this._isLoaded) return false;
    if (this.game.isOnlineGame()) return this.isNeedPrompt;
    return this.game.isComputerGame() ? this.isRobotTips() : this.localTipsStatus;
  }

  // The tips. What cannot be seen now is told another time.

  /** The player knows what a six is for. */
  isSix(): void {
    this.localSaveStep |= Once.RollSix;
  }

  /** Tells over the die what takes a token out of the base. */
  tipsRollSix(die: GameNode): void {
    if (!this.tips || this.localSaveStep & Once.RollSix || !moderator.isQuiet(die)) return;
    if (!this.tips.showRollSix(die, textOf('Tips.Game_classic_newusertips_moveout1'))) return;
    this.isSix();
    this.hideTips();
  }
  hideRollSix(): void {
    this.tips?.hideRollSix();
  }

  /** Tells beside a seat's token that its square is safe; the index counts from the seat's own start. */
  tipsInSafeGrid(panel: GameNode, seat: number, squareIndex: number, grids: readonly MapGrid[]): void {
    const { game } = this;
    const index = (squareIndex + seat * game.playerSpaceGridCount) % game.gridRoundCount;
    const place = game.safeGridPosArr[game.specialPoints.indexOf(index)];
    const square = grids[index];
    if (!this.tips || !place || !square || this.localSaveStep & Once.SafeSquare) return;
    if (!moderator.isQuiet(panel)) return;
    this.localSaveStep |= Once.SafeSquare;
    const board = game.mode.board;
    this.tips.showSafeSquare(panel, place, safeMarkSize[board]);
    this.tips.showRemark(panel, square.MapPos, {
      ...safeBubble(board, index),
      text: textOf('Tips.Game_classic_newusertips_mesafe'),
      rotation: textRotation(board, seat),
    });
    this.hideTips();
  }

  /** Points at a capture that a roll allows, where the seat has a choice. */
  isCanEatChess(board: Checkerboard, seat: number, roll: number): boolean {
    if (!this.isContinue()) return false;
    if (isWithoutChoice(board.getPlayerChess(seat))) {
      this.hideTips(0);
      return false;
    }
    const capture = findCapture(board, seat, roll);
    if (!capture || !this.tips || !moderator.isQuiet(board.node)) return false;
    const kind = this.game.mode.board;
    const remark = {
      ...captureBubble(kind, ringIndexOf(board, capture.square), roll),
      text: textOf('Tips.Game_classic_newusesrtip_bumptoken'),
      rotation: textRotation(kind, seat),
    };
    const die = board.gamePanel.diceCom.throwBtn.node;
    this.tips.showCapture(board.node, capture.chess, capture.square.MapPos, remark, die);
    this.hideTips();
    return true;
  }

  /** Takes all tips away after some seconds. */
  hideTips(seconds = TIP_SECONDS): void {
    TimerManager.removeTimeCallBack(this.hiding);
    this.hiding = TimerManager.addTimeCallBack(seconds, () => this.tips?.hide());
  }

  /** Points at the square that an item's suggestion is about. */
  frameChess(parent: GameNode, place: Point): void {
    this.tips?.showFrame(parent, place);
  }
  closeFrameChess(): void {
    this.tips?.hideFrame();
  }

  // What others ask

  /** Whether a token of the seat captures with so many steps. */
  isCanEat(board: Checkerboard, seat: number, steps: number): boolean {
    return findCapture(board, seat, steps) !== undefined;
  }

  /** Whether an opponent can capture the token with one roll. */
  hasBeingkicked(board: Checkerboard, seat: number, chess: Chess): boolean {
    return isThreatened(board, seat, chess);
  }

  /** Notes the result of a game against the computer. */
  saveWinData(gameType: number): void {
    noteGame(gameType, this.roster.LocalSaveWinPlayer.includes(0));
  }
}

declare module '@/core/model/DataModelManager' {
  interface DataModels {
    ClassicGuideModel: ClassicGuideModel;
  }
}
DataModelManager.register('ClassicGuideModel', ClassicGuideModel);
