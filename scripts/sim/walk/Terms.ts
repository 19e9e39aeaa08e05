import { world } from '@/engine';
import { currentTable } from '@/text';
import type { Account } from '../../../server/accounts/Account';
import { servers } from '../../../tests/login/hosts';
import { read, textsOf } from './screen';

/** Looks, in which nobody asks him anything else, after which he must have been told what he has got or paid. */
const PATIENCE = 45;

/** A change of coins, as the servers' books have it; what a player does is named at its end. */
const CHANGE =
  /player (\d+) had (\d+) coins(?: and (\d+) at stake)?, and has (\d+) coins(?: and (\d+) at stake)?(: .*)?$/;

const factors = { K: 1000, M: 1_000_000 };

/** All amounts in a text; what "+" adds to them may be part of one payment. */
function amountsIn(text: string): number[] {
  const found = [...text.matchAll(/(\+?)(\d[\d,]*(?:\.\d+)?)([KM]?)/g)].map(
    ([, plus, digits = '', unit]) => ({
      isExtra: plus === '+',
      amount: Math.round(Number(digits.replaceAll(',', '')) * (factors[unit as keyof typeof factors] ?? 1)),
    }),
  );
  const extras = found.flatMap(({ isExtra, amount }) => (isExtra ? amount : []));
  return found.flatMap(({ amount }) => [amount, ...extras.map((extra) => amount + extra)]);
}

/** Something that was paid, and of which he has not read yet. */
interface Payment {
  amount: number;
  what: string;
  looks: number;
}

/** What is read is paid: each change was on the screen before the touch that caused it, or he is told of it soon. */
export class Terms {
  private line = servers.lines.length;
  private goods: { uin: number; counts: Map<number, number> } | undefined;
  private untold: Payment[] = [];

  constructor() {
    Object.assign(read, { terms: [], price: '' });
  }

  /** Tells what has come or gone without a word; `isFree` when nothing keeps him from being told. */
  look({ uin, items }: Readonly<Account>, isFree: boolean): string | undefined {
    const wrong = this.readBooks(uin);
    const counts = new Map(items.filter(({ end }) => end === 0).map(({ id, count }) => [id, count]));
    const former = this.goods?.uin === uin ? this.goods.counts : counts;
    for (const id of new Set([...former.keys(), ...counts.keys()]))
      this.note((counts.get(id) ?? 0) - (former.get(id) ?? 0), `of item ${id}`);
    this.goods = { uin, counts };
    if (wrong || this.untold.length === 0) return wrong;
    const told = amountsIn(textsOf(world.root));
    this.untold = this.untold.filter(({ amount }) => !told.includes(amount));
    for (const payment of this.untold) if (isFree) payment.looks++;
    const missed = this.untold.find(({ looks }) => looks > PATIENCE);
    this.untold = this.untold.filter((payment) => payment !== missed);
    return missed && `${missed.amount} ${missed.what}: he has read of it nowhere`;
  }

  private note(change: number, what: string): void {
    const amount = Math.abs(change);
    if (amount > 0 && !amountsIn(read.terms.join(' | ')).includes(amount))
      this.untold.push({ amount, what, looks: 0 });
  }

  /** Tells of a match that costs more than he has read. Less is taken from who was poor, or has a poor friend. */
  private readBooks(uin: number): string | undefined {
    let wrong: string | undefined;
    for (; this.line < servers.lines.length; this.line++) {
      const [, who, ...parts] = CHANGE.exec(servers.lines[this.line] ?? '') ?? [];
      if (Number(who) !== uin) continue;
      const [had = 0, held = 0, has = 0, holds = 0] = parts.map((part) => Number(part ?? 0));
      const task = parts[4];
      if (task) this.note(has - had, `coins${task}`);
      // Other languages say it in words that nobody here reads, and with new coins he may be led into any match.
      const isKnown = read.price !== '' && currentTable() === 'English';
      if (held === 0 && isKnown && holds > Math.max(...amountsIn(read.price)))
        wrong = `he has read "${read.price}", and ${holds} coins are staked`;
    }
    return wrong;
  }
}
