import type { Clock } from '@/base/clock';
import type { QvStruct } from '@/records';
import { notice, type Outgoing, Written } from '../gateway/messages';

/** So many players are told before others are served again. */
const PORTION = 50;

/** Tells many players the same. It is written once, and nobody who asks for something waits for the last to hear it. */
export class Crier {
  private readonly waiting: { message: Outgoing; uins: readonly number[] }[] = [];

  constructor(
    private readonly clock: Clock,
    private readonly send: (uin: number, message: Outgoing) => void,
  ) {}

  tell(uins: readonly number[], id: number, record: QvStruct): void {
    this.waiting.push({ message: notice(id, new Written(record)), uins });
    if (this.waiting.length === 1) this.tellSome();
  }

  private tellSome(): void {
    const [first] = this.waiting;
    if (!first) return;
    for (const uin of first.uins.slice(0, PORTION)) this.send(uin, first.message);
    first.uins = first.uins.slice(PORTION);
    if (first.uins.length === 0) this.waiting.shift();
    if (this.waiting.length > 0) this.clock.setTimeout(() => this.tellSome(), 0);
  }
}
