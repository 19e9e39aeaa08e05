import { appendFileSync, existsSync, readFileSync, renameSync, writeFileSync } from 'node:fs';
import type { PaidOrder } from './hosts/Host';
import type { Log } from './log';

/** An order that was delivered, and to whom. */
export interface Delivery extends PaidOrder {
  time: string;
  uin: number;
  accountType: number;
  openId: string;
}

/** Knows all deliveries apart from the store: that may go back to a backup, and no host names an order again. */
export interface Orders {
  all(): Delivery[];
  note(delivery: Delivery): void;
  /** Deletes what there is of a player. His number may have been another's before the store went back. */
  forget(player: Pick<Delivery, 'accountType' | 'openId'>): void;
}

/** Keeps each delivery as a line of a file. */
export function ordersIn(file: string, log: Log): Orders {
  const lines = () => (existsSync(file) ? readFileSync(file, 'utf8').split('\n') : []);
  const all = () => {
    const kept = lines().filter(Boolean);
    return kept.flatMap((line): Delivery[] => {
      try {
        const delivery: Delivery = JSON.parse(line);
        if (delivery.openId && delivery.id) return [delivery];
      } catch {
        // It is told below.
      }
      log('error', `${file} has a damaged line: ${JSON.stringify(line)}`);
      return [];
    });
  };
  // The break comes first: a line that was cut off spoils no other.
  const lineOf = (delivery: Delivery) => `\n${JSON.stringify(delivery)}`;
  /** Who has paid gets it, and who leaves is forgotten, also when this file cannot be written. */
  const write = (work: () => void) => {
    try {
      work();
    } catch (error) {
      log('error', `${file} is not up to date: ${error}`);
    }
  };
  const options = { mode: 0o600, flush: true };
  return {
    all,
    note: (delivery) => write(() => appendFileSync(file, lineOf(delivery), options)),
    // His lines are known by these two members, side by side: to parse those of all others would hold everybody up.
    forget: ({ accountType, openId }) =>
      write(() => {
        const his = JSON.stringify({ accountType, openId }).slice(1, -1);
        const others = lines().filter((line) => !line.includes(his));
        writeFileSync(`${file}.new`, others.join('\n'), options);
        renameSync(`${file}.new`, file);
      }),
  };
}
