import { seed } from '../../../tests/harness';
import { servers } from '../../../tests/login/hosts';
import type { Played } from '../Run';
import { arrive } from './arrive';
import { chance } from './chance';
import { comeHome } from './comeHome';
import { misfortunes } from './misfortunes';
import { openAnew } from './openAnew';
import { othersDeeds } from './othersDeeds';
import { ownDeeds } from './ownDeeds';
import { Walk } from './Walk';
import { wander } from './wander';

const STEPS = 16;

const deeds = { ...ownDeeds, ...othersDeeds, ...misfortunes };

/** Somebody comes with an account and servers of his own, and does what `live` says; the same number is the same walk. */
export async function follow(
  name: string,
  number: number,
  isToldAtOnce: boolean,
  live: (walk: Walk) => Promise<void>,
): Promise<Played> {
  const start = process.cpuUsage();
  chance.begin(number + 1);
  const kind = await arrive(`${name} ${number}`);
  seed(number + 1);
  const walk = new Walk(`${name} ${number}`, isToldAtOnce);
  await walk.pass(3);
  await live(walk);
  if (walk.faults.length === 0 && walk.uin !== 0) await openAnew(walk);
  walk.faults.push(...servers.errors.splice(0).filter((line) => !line.includes('37601')));
  const { user, system } = process.cpuUsage(start);
  return { game: number, kind, milliseconds: (user + system) / 1000, faults: walk.faults, trail: walk.trail };
}

/** A player wanders through the game, and comes home. */
export const takeWalk = (number: number, isToldAtOnce = false): Promise<Played> =>
  follow('walk', number, isToldAtOnce, async (walk) => {
    await wander(walk, deeds, STEPS);
    await comeHome(walk);
  });
