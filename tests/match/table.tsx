/*
 * Sets up a match table for tests, without the game panel around it. openTable fills the shared
 * models, builds board, view and dice from one prefab, and joins them through a small panel
 * object. The board then reports to Rules and the rolls go to Views, which both only take notes,
 * so a test decides every move itself and reads afterwards what happened. put brings a token to
 * where a test needs it.
 */
import { modeOf } from '@/core/const/gameModes';
import type { GameTypes } from '@/core/const/PublicEnum';
import { DataModelManager } from '@/core/model/DataModelManager';
import { Component, instantiate, registerComponent, resources, world } from '@/engine';
import { BoardPanel } from '@/match/board/BoardPanel';
import { Checkerboard } from '@/match/board/Checkerboard';
import type { MatchPanel, MatchRules, MoveChoice, StateView } from '@/match/board/partners';
import { Dice } from '@/match/dice/Dice';
import { Die } from '@/match/dice/Die';
import type { Chess } from '@/match/token/Chess';
import '@/models';

/** Loads what the match scene has loaded when a match begins. */
export function loadPictures(): Promise<unknown> {
  const frames = ['match/hand', 'dice/dice_small_1', 'common/glow', 'emoji/ye'];
  // All frames load side by side, and one that fails rejects the whole.
  return Promise.all(frames.map((frame) => resources.preloadFrame(frame)));
}

/** Rules that decide nothing and note what the board asks them. */
export class Rules implements MatchRules {
  ContinuousRecord = false;
  isSelDice = false;
  isSelChess = false;
  /**
   * The latest choice the board offered, undefined until the first; the next one overwrites it.
   */
  choice?: MoveChoice;
  /**
   * Notes in the order of the calls, so a test can check the sequence too.
   */
  readonly heard: string[] = [];

  /**
   * Colours count from 1 and their indexes from 0: colour 2 gives 1. The model is read on each
   * call, so a later match is seen as well.
   */
  getColorIndex = () => DataModelManager.getModel('GameInfoModel').playerColor - 1;
  getCurSeatId = () => DataModelManager.getModel('GameInfoModel').CurSeat;
  onCanAutoMove(choice: MoveChoice): void {
    this.choice = choice;
  }
  onPlayDice({ localSeatId, preSeatId }: { localSeatId: number; preSeatId: number }): void {
    this.heard.push(`turn ${preSeatId} to ${localSeatId}`);
  }
  onPlayDiceEnd(): void {
    this.heard.push('rolled');
  }
  onAllChessArrived({ playerIndex }: { playerIndex: number; chess: Chess }): void {
    this.heard.push(`home ${playerIndex}`);
  }
  onPlayerFinishedGame(seat: number): void {
    this.heard.push(`finished ${seat}`);
  }
}

/** Notes what it is told to show. */
class Views extends Component implements StateView {
  isTrust = false;
  readonly rolls: [seat: number, point: number][] = [];
  changePlayerState(): void {}
  ShowDiceSprite(seat: number, point: number): void {
    this.rolls.push([seat, point]);
  }
}
// Whoever asks the registry for LocalPlayerView gets this class, though it has another name.
registerComponent('LocalPlayerView', Views);

export interface Table {
  board: Checkerboard;
  dice: Dice;
  rules: Rules;
  views: Views;
}

/** A match in the running scene, as the game panel sets it up, with all tokens in their bases. */
export function openTable(gameType: GameTypes, playerNum: number, color = 2): Table {
  const gameModel = DataModelManager.getModel('GameInfoModel');
  const playerModel = DataModelManager.getModel('PlayerInfoModel');
  // The table before goes first, as its components share the models that are refilled next.
  world.root.destroyAllChildren();
  playerModel.playerInfoItemList = [];
  playerModel.InitModel();
  // The seating in the next line reads this, so the order matters.
  gameModel.gameInfo = { gameType, playerNum, color, names: [] };
  playerModel.InitOfflinePlayerInfo();
  const prefab = (
    <node name="Table">
      <node name="Panel">
        <Checkerboard />
        <Views />
        <BoardPanel board={modeOf(gameType).board} />
      </node>
      {Die()}
    </node>
  );
  const node = instantiate(prefab);
  const board = node.getComponentInChildren(Checkerboard) as Checkerboard;
  const dice = node.getComponentInChildren(Dice) as Dice;
  const views = node.getComponentInChildren(Views) as Views;
  const rules = new Rules();
  // Only the dice button really works here; the calls that show or hide something do nothing.
  const panel: MatchPanel = {
    node: board.node,
    gameCtrl: rules,
    diceCom: dice,
    showDice: () => {},
    hideDice: () => {},
    enableDic: (enabled) => dice.EnableDiceBtn(enabled),
    hideHintNode: () => {},
    resetDiceAnim: () => {},
  };
  world.root.addChild(node);
  // Board and dice must know the panel before tokens and squares are made.
  board.init(panel);
  dice.Init(views, panel);
  board.initPlayerChess();
  board.initMapGrid();
  // Comes last, when both the tokens and the squares exist.
  board.showChess();
  return { board, dice, rules, views };
}

/** Puts a token on its path. */
export function put(board: Checkerboard, seat: number, index: number, pathIndex: number): Chess {
  // The cast hides a missing token, so seat and index must belong to the match.
  const chess = board.getChess(seat, index) as Chess;
  board.updateChessStatus(seat, chess, 1, pathIndex);
  return chess;
}
