import { LiveMatch } from '../../server/game/LiveMatch';
import type { Match } from '../../server/game/match';
import { Pot } from '../../server/game/Pot';
import type { Action } from '../../server/game/play';
import type { Table } from '../../server/game/Table';
import { TableBook } from './TableBook';
import { TableReferee } from './TableReferee';

/** What only this needs to reach of a match, and of its coins. */
interface Play {
  match: Match;
  pot: Pot;
  act(action: Action): unknown;
  leave(seat: number): void;
}
interface Coins extends Pick<Table, 'house' | 'room'> {
  held: (number | undefined)[];
}
const coinsOf = (pot: Pot) => pot as Pot & object as unknown as Coins;

const referees = new WeakMap<Pot, TableReferee>();

function refereeOf(pot: Pot, match: Match): TableReferee {
  const known = referees.get(pot);
  if (known) return known;
  const { house, room } = coinsOf(pot);
  const blame = (fault: string) =>
    house.log('error', `referee, room ${room.scene} for ${room.stake}: ${fault}`);
  const referee = new TableReferee(match, new TableBook(pot, room), blame);
  referees.set(pot, referee);
  return referee;
}

/** From now on a referee watches each match at the servers' tables: what he finds wrong they log as an error. */
export function watchTables(): void {
  const live = LiveMatch.prototype as object as Play;
  const { act, leave } = live;
  live.act = function (action) {
    const { match, pot } = this;
    const referee = refereeOf(pot, match);
    const refusal = act.call(this, action);
    // Leaving is more than this.
    if (refusal === undefined && action.type !== 'leave') referee.judge(match, action, this.match);
    return refusal;
  };
  live.leave = function (seat) {
    const { match, pot } = this;
    leave.call(this, seat);
    if (match.phase !== 'over') refereeOf(pot, match).judge(match, { type: 'leave', seat }, this.match);
  };
  const { pay, payBounties } = Pot.prototype;
  Pot.prototype.payBounties = function (match, event) {
    const work = () => payBounties.call(this, match, event);
    return event.captured.length > 0 ? refereeOf(this, match).book.note(work) : work();
  };
  Pot.prototype.pay = function (match, places, hasStayed) {
    const referee = refereeOf(this, match);
    const results = referee.book.note(() => pay.call(this, match, places, hasStayed));
    const players = coinsOf(this).held.filter((stake) => stake !== undefined).length;
    if (match.phase === 'over') referee.judgeEnd(results, players);
    return results;
  };
}
