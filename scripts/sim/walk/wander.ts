import { chance } from './chance';
import type { Deed, Deeds } from './Deed';
import { difference, doing } from './truth';
import type { Walk } from './Walk';

/** Seconds after which game and servers must agree, on a good line. */
const PATIENCE = 9;

/** Does so many things, one after the other; game and servers must agree all the time. */
export async function wander(walk: Walk, deeds: Deeds, steps: number): Promise<void> {
  const named = Object.entries(deeds).map(([name, deed]) => ({ name, ...deed }));
  const isPossible = ({ isPossible }: Deed) => isPossible?.(walk) ?? true;
  for (let step = 0; step < steps; step++) {
    const { name, does } = chance.weighed(named.filter(isPossible));
    walk.say(`[${doing(walk.uin)}] ${name}`);
    await walk.attempt(name, () => does(walk));
    await walk.pass(chance.is(0.4) ? 0.2 : chance.upTo(6));
    if (walk.faults.length === 0) await compare(walk);
  }
}

/** While the line is good, the game must soon show what the servers know. */
async function compare(walk: Walk): Promise<void> {
  if (!walk.isLineGood) return;
  const found = difference(walk);
  for (const seconds of found ? [PATIENCE / 2, PATIENCE / 2] : []) {
    await walk.pass(seconds);
    if (!walk.isLineGood || difference(walk) !== found) return;
  }
  if (found) walk.blame(found);
}
