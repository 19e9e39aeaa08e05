import type { House } from './House';
import * as notices from './notices';
import type { Happening } from './play';
import type { Table } from './Table';

/** Emoji that every client has. */
const EMOJI = 8;
/** What a captor may get thrown at him. */
const TOMATO = 452010005;

/** What the computer players of a table show: little. */
export class Chatter {
  private quietUntil = 0;

  constructor(
    private readonly table: Table,
    private readonly house: House,
  ) {}

  /** One who has captured a token, or lost it, may have something to say. */
  hear({ seat, captured, steps }: Extract<Happening, { type: 'moved' }>): void {
    const { clock, settings, draw } = this.house;
    const { guests, live } = this.table;
    const now = clock.elapsed();
    const speaker = [seat, ...captured.map((hit) => hit.seat)].find((each) => guests[each]?.isComputer);
    if (captured.length === 0 || speaker === undefined || now < this.quietUntil || draw(0, 1)) return;
    this.quietUntil = now + settings.talkPause;
    const word =
      speaker !== seat && draw(0, 2) === 0
        ? notices.toss(speaker, seat, TOMATO)
        : notices.emoji(speaker, draw(0, EMOJI - 1));
    const say = () => {
      if (this.table.live === live) this.table.tellAll(word);
    };
    clock.setTimeout(say, settings.show.step * steps + settings.thinking);
  }
}
