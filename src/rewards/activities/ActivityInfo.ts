import { DataModelManager } from '@/core/model/DataModelManager';

/** The kinds of fish, as the server numbers them. */
export enum EliminatType {
  Green_Fish = 1,
  Sea_Lion = 2,
  Puffer = 3,
  Octopus = 4,
  Shark = 5,
}

/** What a record of a game tells. */
enum EliminatStatus {
  /** The board as the game begins. */
  E_CREATE_BOARD = 0,
  /** A line that disappears. */
  E_ELIMINAT_GRID = 1,
  /** The fish that come in place of all lines before it. */
  E_REFRESH_BOARD = 2,
}

/** How good the result of a game is. */
export enum RewardLevelStatus {
  E_REWARD_1 = 1,
  E_REWARD_2 = 2,
  E_REWARD_3 = 3,
}

// What the service answers: each value stands for its kind.

/** A stake on one kind of fish, and the player's level from which on it can be chosen. */
const option = { laid_id: 0, laid_money: 0, laid_level: 0 };
export type LaidInfo = typeof option;

/** Coins on a kind of fish. */
export interface LaidGridData {
  grid_id: number;
  laid_id: number;
  laid_money: number;
}

/** A fish on the board; row 0 is the lowest one. */
const cell = { row: 0, col: 0, grid_id: 0 };
export type GridData = typeof cell;

const record = {
  record_id: 0,
  record_type: 0,
  /** Coins that it pays, and what the game has paid until then. */
  award: 0,
  total_award: 0,
  grid: [cell],
};
export type EliminatRecord = typeof record;

/** When bets are taken, and for how much. */
const entry = {
  activity_id: 0,
  /** From the lowest stake up. */
  laid_info_list: [option],
  /** The fish that can be bet on. */
  grid_id: [0],
  board_row_szie: 0,
  board_col_szie: 0,
  /** Seconds since 1970; it ends before `end_time`. */
  start_time: 0,
  end_time: 0,
};
export type ActivityEntry = typeof entry;

/** The activities that there are, and a game. */
export const entriesReply = { activity_list: [entry] };
export const gameReply = { reward_level: 0, record: [record] };

/** Lines that disappear one after the other, and the fish that then come from above. */
export interface Cascade {
  lines: EliminatRecord[];
  refill: GridData[];
}

const POPUPS = 'prefabs/ActivityGmae/EliminatGame/EliminatActivityClearing';

/** Bets on fish: when they are taken and for how much, and the last game, which the server has played to its end. */
export class ActivityInfo {
  private reward_level = 0;
  private create_board: GridData[] = [];
  private cascades: Cascade[] = [];

  constructor(public entry: Readonly<ActivityEntry>) {}

  /** Takes a game in place of the last one. */
  InitEliminatInfo({ reward_level, record }: typeof gameReply): void {
    this.reward_level = reward_level;
    this.create_board = [];
    this.cascades = [];
    let lines: EliminatRecord[] = [];
    for (const step of record) {
      if (step.record_type === EliminatStatus.E_CREATE_BOARD) this.create_board = step.grid;
      if (step.record_type === EliminatStatus.E_ELIMINAT_GRID) lines.push(step);
      if (step.record_type === EliminatStatus.E_REFRESH_BOARD) {
        this.cascades.push({ lines, refill: step.grid });
        lines = [];
      }
    }
  }

  getRewardLevel = (): number => this.reward_level;
  /** The board as the game begins. */
  GetInitEliminat = (): readonly GridData[] => this.create_board;
  GetEliminatRecordList = (): readonly Cascade[] => this.cascades;
  /** Coins that the game has paid. */
  GetAllAward = (): number => this.cascades.at(-1)?.lines.at(-1)?.total_award ?? 0;

  IsTime(): boolean {
    const now = DataModelManager.getModel('SessionModel').ServerTime / 1000;
    return this.entry.start_time <= now && now < this.entry.end_time;
  }

  /** Until the present period ends, or the next one begins, in ms. */
  timeLeft(): number {
    const now = DataModelManager.getModel('SessionModel').ServerTime;
    const { start_time, end_time } = this.entry;
    return (this.IsTime() ? end_time : start_time) * 1000 - now;
  }

  /** The prefab that shows what was won. */
  getClearingName(): string {
    const { E_REWARD_1, E_REWARD_2, E_REWARD_3 } = RewardLevelStatus;
    const level = [E_REWARD_2, E_REWARD_3].find((level) => level === this.reward_level) ?? E_REWARD_1;
    return `${POPUPS}${level}`;
  }
}
