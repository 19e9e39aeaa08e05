import { LuckSeventState } from '@/core/const/PublicEnum';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { OnOnlyRefreshCoins } from '@/core/session/refreshCoins';
import { LocalManager } from '@/core/storage/LocalManager';
import { UIManager } from '@/core/ui/UIManager';
import { granted } from '@/hall/readReply';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { ownCoins } from '@/player/ownCoins';
import { textOf } from '@/text';

// What the service answers: each value stands for its kind.

/** Sums of the two dice to bet on. */
const range = {
  laid_id: 0,
  laid_start_number: 0,
  laid_end_number: 0,
  /** How many times the stake a hit pays. */
  price_rate: 0,
};
export type LuckSevenLaidRange = typeof range;

/** A stake. */
const pool = {
  laid_pool_id: 0,
  laid_pool_money: 0,
  /** After so many rolls it can be chosen. */
  laid_pool_count: 0,
  is_unlock: false,
};
type LuckSevenLaidPool = typeof pool;

const info = {
  free_laid_info: [{ free_laid_pool_id: 0, free_count: 0 }],
  laid_info: [range],
  /** From the lowest stake up, as they are unlocked. */
  pool_info: [pool],
  /** All rolls of the player. */
  total_laid_count: 0,
  /** 0 as long as the player has not been shown how to play. */
  guide_id: 0,
};
type LuckSevenInfo = typeof info;

const roll = {
  point_number_one: 0,
  point_number_two: 0,
  is_succ_roll: false,
  is_trigger_unlock: false,
  unlock_laid_pool_info: [{ unlock_laid_pool_id: 0 }],
  is_trigger_free_award: false,
  free_award_pool_id: 0,
  free_award_count: 0,
  total_laid_count: 0,
};
export type LuckSevenRollResult = typeof roll;

/** A sum that was rolled. */
interface LuckSevenSumRecord {
  sum: string;
  isWin: boolean;
}

declare module '@/core/event/MessageIDS' {
  interface EventPayloads {
    /** A stake has been unlocked. */
    updateLaidPool: LuckSeventState;
  }
}

const POOL_KEY = 'luckSevenDiceNum';

const { Simple, GrayDown, GrayUp, GoldNotEnough } = LuckSeventState;
const hall = () => MirvoFacade.getHallManager();
/** Products of decimals, without their noise. */
const rounded = (amount: number) => Math.round(amount * 100) / 100;

/** Bets on the sum of two dice, which the server rolls. */
class LuckSeven {
  private date?: LuckSevenInfo;
  /** The stakes that can be chosen. */
  private pools: LuckSevenLaidPool[] = [];
  /** Rolls that cost nothing, by the id of the stake. */
  private free = new Map<number, number>();
  private rolls = 0;
  private selectIndex = 1;
  private poolIndex = 0;
  private winCoins = 0;
  private sums: LuckSevenSumRecord[] = [];
  /** The player still sees how the last roll ends. */
  private isSToCBack = false;
  private isGuided = false;

  private get pool(): LuckSevenLaidPool | undefined {
    return this.pools[this.poolIndex];
  }

  getDate = (): LuckSevenInfo | undefined => this.date;
  getCurGoldNum = (): number => this.pool?.laid_pool_money ?? 0;
  /** What each range would pay. */
  getStartGoldNum = (): number[] =>
    this.date?.laid_info.map(({ price_rate }) => rounded(this.getCurGoldNum() * price_rate)) ?? [];
  /** What the last roll pays when it has won. */
  getWinCoins = (): number => this.winCoins;
  getSumShow = (): readonly LuckSevenSumRecord[] => this.sums;
  getCurFreeCount = (): number => this.free.get(this.pool?.laid_pool_id ?? 0) ?? 0;
  getSelectIndex = (): number => this.selectIndex;
  setSelectIndex(index: number): void {
    this.selectIndex = index;
  }
  getIsSToCBack = (): boolean => this.isSToCBack;
  setIsSToCBack(isBusy: boolean): void {
    this.isSToCBack = isBusy;
  }
  /** Whether the server is being told that the player knows how to play. */
  getYindao = (): boolean => this.isGuided;

  get isLowest(): boolean {
    return this.poolIndex === 0;
  }
  get isHighest(): boolean {
    return this.poolIndex >= this.pools.length - 1;
  }

  /** Asks how the game stands. Gives what is known, also when there was no new answer. */
  getDateFromS(done?: (date?: LuckSevenInfo) => void): void {
    hall().reqLuckSevenActivityDate((result, reply) => {
      const date = granted(result, reply, info);
      if (date) this.take(date);
      done?.(this.date);
    });
  }

  private take(date: LuckSevenInfo): void {
    this.date = date;
    this.rolls = date.total_laid_count;
    this.pools = date.pool_info.filter(({ is_unlock }) => is_unlock);
    this.free = new Map(date.free_laid_info.map((free) => [free.free_laid_pool_id, free.free_count]));
    const stored = Number(LocalManager.getString(POOL_KEY));
    this.poolIndex = this.pools[stored] ? stored : 0;
    OnOnlyRefreshCoins();
  }

  /** Chooses the next stake up or down, or only tells how the present one stands. */
  getClickPoolState(direction?: 'up' | 'down'): LuckSeventState {
    if (!direction) return this.isLowest ? GrayDown : this.isHighest ? GrayUp : Simple;
    if (direction === 'up' && !this.isHighest) this.poolIndex++;
    if (direction === 'down' && !this.isLowest) this.poolIndex--;
    this.setPlayerGoldNum();
    if (direction === 'down' && this.isLowest) return GrayDown;
    if (direction === 'up' && this.isHighest) return GrayUp;
    return this.getPlayerGoldEnough() || this.pools.length === 1 ? Simple : GoldNotEnough;
  }

  /** Keeps the stake for the next time. */
  setPlayerGoldNum(): void {
    LocalManager.setString(POOL_KEY, this.poolIndex);
  }

  getPlayerGoldNum = (): number => ownCoins();
  getPlayerGoldEnough = (): boolean =>
    this.getPlayerGoldNum() >= this.getCurGoldNum() || this.getIsFreePoolValue();
  getIsFreePoolValue = (): boolean => this.getCurFreeCount() > 0;

  /** Rolls until the next stake can be chosen. */
  getResidueNum(): number {
    const pools = this.date?.pool_info ?? [];
    const next = pools[Math.min(this.poolIndex + 1, pools.length - 1)];
    return next ? next.laid_pool_count - this.rolls : 0;
  }

  /** Rolls the dice. `done` hears of success; the player is told of a failure. */
  getLuckSevenActiviy(done: (roll: LuckSevenRollResult) => void): void {
    const { pool } = this;
    const laid_info = this.date?.laid_info[this.selectIndex];
    if (!pool || !laid_info) return;
    this.winCoins = rounded(pool.laid_pool_money * laid_info.price_rate);
    const { laid_pool_id, laid_pool_money: laid_money } = pool;
    const is_free_laid = this.getIsFreePoolValue();
    if (is_free_laid) this.addFree(laid_pool_id, -1);
    hall().reqLuckSevenActivity({ laid_info, laid_pool_id, is_free_laid, laid_money }, (result, reply) => {
      this.isSToCBack = true;
      const rolled = granted(result, reply, roll);
      if (rolled) {
        this.takeRoll(rolled);
        done(rolled);
      } else this.ErrorCodeHint();
    });
  }

  private takeRoll(roll: LuckSevenRollResult): void {
    this.rolls = roll.total_laid_count;
    const sum = roll.point_number_one + roll.point_number_two;
    this.sums.push({ sum: String(sum), isWin: roll.is_succ_roll });
    const [unlocked] = roll.unlock_laid_pool_info;
    const pool = this.date?.pool_info.find((one) => one.laid_pool_id === unlocked?.unlock_laid_pool_id);
    if (roll.is_trigger_unlock && pool && !this.pools.includes(pool)) {
      this.pools.push(pool);
      MessageCenter.sendMessage(MessageIDS.MsgID_updateLaidPool, Simple);
    }
    if (roll.is_trigger_free_award) this.addFree(roll.free_award_pool_id, roll.free_award_count);
    this.getDateFromS();
  }

  private addFree(pool: number, count: number): void {
    this.free.set(pool, (this.free.get(pool) ?? 0) + count);
  }

  /** Tells the server that the player knows how to play. */
  getLuckSevenActiviyGuide(guide: number): void {
    this.isGuided = true;
    hall().reqLuckSevenGuide({ guide_id: guide + 1 }, (_result, reply) => {
      this.isGuided = false;
      if (this.date && typeof reply?.guide_id === 'number') this.date.guide_id = reply.guide_id;
    });
  }

  /** For testers: chooses the dice of the next roll. */
  getLuckSevenActiviyClick(point_number_one: number, point_number_two: number): void {
    hall().reqLuckSevenShuzi({ point_number_one, point_number_two }, () => {});
  }

  /** For testers: forgets everything that was rolled, and closes the window. */
  getLuckSevenActiviyClearDate(): void {
    hall().reqLuckSevenClear({ code: 0, msg: 0 }, () => {
      this.sums = [];
      this.selectIndex = 1;
      this.poolIndex = 0;
      this.setPlayerGoldNum();
      UIManager.getInstance().HideWindow(windowID.WindowID_LuckSevenPanel);
    });
  }

  /** The dice may have been rolled and paid unheard: who is still at the table sees how the game stands. */
  private ErrorCodeHint(): void {
    this.getDateFromS();
    const windows = UIManager.getInstance();
    if (!windows.GetWindow(windowID.WindowID_LuckSevenPanel)) return;
    windows.alertTips({
      text: textOf('LuckSeven.Error'),
      confirom_cb: () => windows.HideWindow(windowID.WindowID_LuckSevenPanel),
    });
  }
}

export const LuckSevenModel = new LuckSeven();
