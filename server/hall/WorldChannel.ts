import type { Clock } from '@/base/clock';
import type { QvStruct } from '@/records';
import { notice, type Outgoing, Written } from '../gateway/messages';
import type { Hall } from './Hall';
import { inPortions } from './inPortions';

interface Line {
  from: number;
  message: Outgoing;
}

/** What everybody in the lobby hears. A line is written once; to thousands it goes in rounds, with all that was said since. */
export class WorldChannel {
  private readonly listeners = new Set<number>();
  private fresh: Line[] = [];
  private isTelling = false;

  constructor(
    private readonly hall: Hall,
    private readonly clock: Clock,
  ) {}

  join(uin: number): void {
    this.listeners.add(uin);
  }

  /** All but the speaker hear it. */
  say(from: number, id: number, record: QvStruct): void {
    this.fresh.push({ from, message: notice(id, new Written(record)) });
    if (!this.isTelling) this.beginRound();
  }

  private beginRound(): void {
    const lines = this.fresh;
    this.fresh = [];
    this.isTelling = lines.length > 0;
    if (!this.isTelling) return;
    const tell = (uin: number) => {
      const messages = lines.filter(({ from }) => from !== uin).map(({ message }) => message);
      if (!this.hall.send(uin, ...messages)) this.listeners.delete(uin);
    };
    inPortions(this.clock, [...this.listeners], tell, () => this.beginRound());
  }
}
