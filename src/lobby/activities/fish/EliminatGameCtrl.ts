import { UISoundManager } from '@/core/audio/UISoundManager';
import { AudioEffectName } from '@/core/const/AudioEffectName';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { setFrame } from '@/core/ui/setFrame';
import { setText } from '@/core/ui/setText';
import { FormatNum } from '@/core/util/amounts';
import {
  BoundComponent,
  call,
  delay,
  easeOut,
  fadeTo,
  type GameNode,
  instantiate,
  moveBy,
  moveTo,
  type Point,
  type Prefab,
  registerComponent,
  sequence,
  together,
} from '@/engine';
import type { ActivityInfo, Cascade, EliminatRecord, GridData } from '@/rewards/activities/ActivityInfo';
import { ElementItem, fallTime, showTime } from './ElementItem';
import { fishPicture } from './fishPicture';

declare module '@/core/event/MessageIDS' {
  interface EventPayloads {
    /** A line has disappeared. */
    EliminatAddGold: EliminatRecord;
  }
}

/** From one cell of the board to the next. */
export const PITCH = 73;

/** Seconds: fish of a line light up, burst, and are gone; the next line begins a second after the one before. */
const SELECT = 0.5;
export const BURST = 0.4;
const LINE_STEP = 1;

const COINS = { seconds: 1.5, rise: 100 };
/** Lines that have disappeared, the latest at the left. */
const CHIPS = { x: -218, above: 94, step: 106, seconds: 0.5 };
const VANISH = { wait: 1, fade: 1 };

const play = (effect: 'begin' | 'supplement' | 'xiaochu1' | 'xiaochu2') =>
  UISoundManager.getInstance().playEffect(AudioEffectName[`Effect_xxl_${effect}`]);

/** Shows a game that the server has played: lines of fish burst, those above fall, new ones come. */
export class EliminatGameCtrl extends BoundComponent {
  _GridBg!: GameNode;
  _Cells!: GameNode;
  _Swimmers!: GameNode;
  _Bursts!: GameNode;
  _EliminatFish!: GameNode;

  cell!: Prefab;
  fish!: Prefab;
  burst!: Prefab;
  /** What a line has paid. */
  coins!: Prefab;
  /** A line that has disappeared. */
  chip!: Prefab;

  private rows = 0;
  private cols = 0;
  /** By column, from the bottom; those that burst leave a gap. */
  private gridMap: (ElementItem | undefined)[][] = [];

  /** Lays out an empty board. */
  InitMap({ entry }: ActivityInfo): void {
    this.rows = entry.board_row_szie;
    this.cols = entry.board_col_szie;
    for (let row = 0; row < this.rows; row++) {
      for (let col = 0; col < this.cols; col++) this.add(this.cell, this._Cells, this.place(row, col));
    }
  }

  /** Plays the activity's last game on a board that is empty. */
  InitElement(game: ActivityInfo): void {
    play('begin');
    this._Swimmers.opacity = 255;
    this.gridMap = Array.from({ length: this.cols }, () => []);
    let last = 0;
    for (const cell of game.GetInitEliminat()) {
      const fish = this.addFish(cell, this.place(cell.row, cell.col));
      const wave = fromMiddle(cell.row, this.rows) + fromMiddle(cell.col, this.cols);
      fish.ShowStaticEffect(wave);
      this.column(cell.col)[cell.row] = fish;
      last = Math.max(last, wave);
    }
    this.later(showTime(last), () => this.playCascades(game.GetEliminatRecordList(), 0));
  }

  /** Takes fish and chips away, and whatever was still to come. */
  ClearElement(): void {
    this.node.stopAllActions();
    this._Swimmers.stopAllActions();
    for (const layer of [this._Swimmers, this._Bursts, this._EliminatFish]) layer.destroyAllChildren();
  }

  /** Nothing was won: the fish fade away. */
  BoardVanishEffect(done: () => void): void {
    this._Swimmers.runAction(sequence(delay(VANISH.wait), fadeTo(VANISH.fade, 0), call(done)));
  }

  private playCascades(cascades: readonly Cascade[], index: number): void {
    const cascade = cascades[index];
    if (!cascade) {
      MessageCenter.sendMessage(MessageIDS.MsgID_EliminatGameEnd);
      return;
    }
    const { lines, refill } = cascade;
    for (const [order, line] of lines.entries()) this.removeLine(line, order * LINE_STEP);
    const goOn = () => this.fillUp(refill, () => this.playCascades(cascades, index + 1));
    this.later(Math.max(0, lines.length - 1) * LINE_STEP + SELECT + BURST, goOn);
  }

  // A line

  private removeLine(line: EliminatRecord, begin: number): void {
    const { grid, award } = line;
    const caught = grid.flatMap(({ row, col }) => this.column(col)[row] ?? []);
    for (const { row, col } of grid) this.column(col)[row] = undefined;
    this.later(begin, () => {
      play('xiaochu1');
      for (const fish of caught) fish.DeleteStaticEffect();
    });
    this.later(begin + SELECT, () => {
      play('xiaochu2');
      for (const { node } of caught) {
        this.show(this.burst, node.position, BURST);
        node.destroy();
      }
      const middle = grid[Math.ceil((grid.length - 1) / 2)];
      if (award > 0 && middle) this.CreationAddGoldNum(award, this.place(middle.row, middle.col));
    });
    this.later(begin + SELECT + BURST, () => {
      MessageCenter.sendMessage(MessageIDS.MsgID_EliminatAddGold, line);
      this.CreationEliminatFishItem(grid);
    });
  }

  private CreationAddGoldNum(award: number, place: Point): void {
    const { seconds, rise } = COINS;
    const coins = this.show(this.coins, place, seconds);
    setText(coins, `+${FormatNum(award)}`);
    coins.opacity = 0;
    coins.runAction(together(moveBy(seconds, 0, rise, easeOut), fadeTo(seconds / 5, 255)));
  }

  private CreationEliminatFishItem(line: readonly GridData[]): void {
    const { x, above, step, seconds } = CHIPS;
    const chips = this._EliminatFish.children;
    for (const [index, chip] of chips.entries()) {
      chip.stopAllActions();
      chip.runAction(moveTo(seconds, x + (chips.length - index) * step, 0, easeOut));
    }
    const chip = this.add(this.chip, this._EliminatFish, { x, y: above });
    setFrame(chip.find('Icon'), fishPicture(line[0]?.grid_id));
    setText(chip.child('Count'), `X${line.length}`);
    chip.runAction(moveTo(seconds, x, 0, easeOut));
  }

  // What comes in its place

  /** Lets fish fall into the gaps below them, and new ones after them. */
  private fillUp(refill: readonly GridData[], done: () => void): void {
    let fallen = 0;
    let landed = 0;
    for (const [col, column] of this.gridMap.entries()) {
      const filled = column.findIndex((fish) => !fish);
      if (filled < 0) continue;
      const above = column.splice(filled).flatMap((fish) => fish ?? []);
      const top = this.place(this.rows - 1, col);
      const fresh = refill
        .filter((cell) => cell.col === col)
        .sort((one, other) => one.row - other.row)
        .map((cell, index) => this.addFish(cell, { x: top.x, y: top.y + (index + 1) * PITCH }));
      for (const [index, fish] of [...above, ...fresh].entries()) {
        const { x, y } = this.place(column.length, col);
        fish.MoveStaticEffect(x, y, index + 1);
        column.push(fish);
      }
      fallen = Math.max(fallen, above.length);
      landed = Math.max(landed, above.length + fresh.length);
    }
    if (fallen > 0) this.later(fallTime(fallen), () => play('supplement'));
    this.later(fallTime(landed), () => {
      play('supplement');
      done();
    });
  }

  // The board

  private column(col: number): (ElementItem | undefined)[] {
    this.gridMap[col] ??= [];
    return this.gridMap[col];
  }

  private place(row: number, col: number): Point {
    return { x: (col - (this.cols - 1) / 2) * PITCH, y: (row - (this.rows - 1) / 2) * PITCH };
  }

  private addFish({ grid_id }: GridData, place: Point): ElementItem {
    const fish = this.add(this.fish, this._Swimmers, place).part(ElementItem);
    setFrame(fish._Icon, fishPicture(grid_id));
    return fish;
  }

  private add(prefab: Prefab, parent: GameNode, { x, y }: Point): GameNode {
    const node = instantiate(prefab);
    node.setPosition(x, y);
    parent.addChild(node);
    return node;
  }

  /** Shows something on the board for so long. */
  private show(prefab: Prefab, place: Point, seconds: number): GameNode {
    const node = this.add(prefab, this._Bursts, place);
    node.runAction(
      sequence(
        delay(seconds),
        call(() => node.destroy()),
      ),
    );
    return node;
  }

  private later(seconds: number, work: () => void): void {
    this.node.runAction(sequence(delay(seconds), call(work)));
  }
}

/** How far a row or a column lies from the two in the middle. */
function fromMiddle(place: number, count: number): number {
  const middle = Math.floor(count / 2);
  return place >= middle ? place - middle : middle - 1 - place;
}

registerComponent('EliminatGameCtrl', EliminatGameCtrl);
