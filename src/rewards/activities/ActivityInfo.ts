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

/** A stake on one kind of fish, and the player's level from which on it can be chosen. */
export interface LaidInfo {
  laid_id: number;
  laid_money: number;
  laid_level: number;
}

/** Coins on a kind of fish. */
export interface LaidGridData {
  grid_id: number;
  laid_id: number;
  laid_money: number;
}

/** A fish on the board; row 0 is the lowest one. */
export interface GridData {
  row: number;
  col: number;
  grid_id: number;
}

export interface EliminatRecord {
  record_id: number;
  record_type: number;
  /** Coins that it pays, and what the game has paid until then. */
  award: number;
  total_award: number;
  grid: GridData[];
}

/** Lines that disappear one after the other, and the fish that then come from above. */
export interface Cascade {
  lines: EliminatRecord[];
  refill: GridData[];
}

export interface ActivityEntry {
  activity_id: number;
  /** From the lowest stake up. */
  laid_info_list: LaidInfo[];
  /** The fish that can be bet on. */
  grid_id: number[];
  board_row_szie: number;
  board_col_szie: number;
  /** Seconds since 1970; it ends before `end_time`. */
  start_time: number;
  end_time: number;
}

export interface EliminatReply {
  reward_level: number;
  laid_grid: LaidGridData[];
  record: EliminatRecord[];
}

const POPUPS = 'prefabs/ActivityGmae/EliminatGame/EliminatActivityClearing';

/** Bets on fish: when they are taken and for how much, and the last game, which the server has played to its end. */
export class ActivityInfo {
  private reward_level = 0;
  private create_board: GridData[] = [];
  private cascades: Cascade[] = [];

  constructor(readonly entry: Readonly<ActivityEntry>) {}

  /** Takes a game in place of the last one. */
  InitEliminatInfo({ reward_level, record }: EliminatReply): void {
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
