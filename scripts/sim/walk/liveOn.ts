import type { Played } from '../Run';
import { chance } from './chance';
import { comeHome, own } from './comeHome';
import { laterDeeds } from './laterDeeds';
import { DAY, HOUR, layAside, MINUTE, misfortunes } from './misfortunes';
import { othersDeeds } from './othersDeeds';
import { ownDeeds } from './ownDeeds';
import { follow } from './takeWalk';
import { wander } from './wander';
import { isHome } from './wayHome';

/** How often he plays, and how much happens each time. */
const VISITS = 5;
const STEPS = 16;

const deeds = { ...ownDeeds, ...othersDeeds, ...misfortunes, ...laterDeeds };

/** How long he does something else between two visits. */
const pauses = [1, MINUTE, HOUR, DAY];

/** What he may have by then: nearly nothing, enough, and just too little or enough to be offered higher stakes. */
const purses = [300, 20_000, 29_500, 40_000];

/**
 * A player keeps his account and his friends for days: limits of a day, old parties and old questions are met only so.
 * He does not always go home before he lays his phone aside.
 */
export const liveOn = (number: number, isToldAtOnce = false): Promise<Played> =>
  follow('life', number, isToldAtOnce, async (walk) => {
    for (let visit = 1; visit <= VISITS && walk.faults.length === 0; visit++) {
      if (visit > 1) await layAside(walk, chance.pick(pauses));
      walk.say(`visit ${visit}`);
      // Nobody spends or wins elsewhere while he is asked to pay here.
      if (chance.is(0.8) && isHome()) {
        await walk.pass(1);
        own(walk, chance.pick(purses));
        await walk.pass(1);
      }
      await wander(walk, deeds, STEPS);
      if (visit === VISITS || chance.is(0.4)) await comeHome(walk);
    }
  });
