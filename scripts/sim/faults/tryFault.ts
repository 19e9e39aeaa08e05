import { seed } from '../../../tests/harness';
import { servers } from '../../../tests/login/hosts';
import type { Played } from '../Run';
import { arrive } from '../walk/arrive';
import { chance } from '../walk/chance';
import { comeHome } from '../walk/comeHome';
import { files } from '../walk/files';
import { Walk } from '../walk/Walk';
import { goHome } from '../walk/wayHome';
import { standBetween } from './between';
import { type Call, calls, type Failure, failures } from './calls';
import { NOT_THERE, type Trip, tripOf } from './trips';

/** Seconds after which everything late has come, and who was silent is not waited for any more. */
const HEALING = 30;
/** A host that has not brought a video is asked again after a minute. */
const HOST_HEALING = 70;

/** Few pictures a second are enough for who looks when all is over. */
const FRAME = 0.2;

/** What the servers say of a disk that takes nothing is what was wanted. */
const isWanted = (line: string) => line.includes('the disk is full') || line.includes('37601');

/** Each visit has a phone of its own: what was connected on the last one stays with that. */
let phones = 0;

/** A player in the lobby whom nothing welcomes. */
async function begin(number: number, isToldAtOnce = false): Promise<Walk> {
  chance.begin(1);
  await arrive(`phone ${++phones}`);
  seed(number + 1);
  const walk = new Walk(`fault ${number}`, isToldAtOnce);
  walk.frame = FRAME;
  await walk.pass(6);
  await goHome(walk);
  standBetween();
  calls.watch();
  chance.begin(number + 1);
  return walk;
}

/** Goes twice without a fault; gives what the game asks of others on the way, and what is seen each time. */
async function explore(walk: Walk, trip: Trip): Promise<{ made: readonly Call[]; seen: readonly string[] }> {
  const first = await trip.go(walk);
  const made = [...calls.seen];
  await goHome(walk);
  const second = await trip.go(walk);
  await goHome(walk);
  if (first.has(NOT_THERE) || second.has(NOT_THERE)) walk.blame(`${NOT_THERE}, and nothing goes wrong`);
  return { made, seen: [...first].filter((one) => second.has(one)) };
}

/** First to whom, then for what: some are called all the time. */
function chooseCall(made: readonly Call[]): Call | undefined {
  const to = chance.pick([...new Set(made.map((call) => call.to))]);
  const calls = made.filter((call) => call.to === to);
  const name = chance.pick([...new Set(calls.map((call) => call.name))]);
  return chance.pick(calls.filter((call) => call.name === name));
}

/** Goes while a call fails; gives whether it was made. */
async function suffer(walk: Walk, trip: Trip, call: Call, failure: Failure): Promise<boolean> {
  calls.watch(call, failure);
  if (call.to === 'files') files.hold(call.name);
  await trip.go(walk);
  const { hasStruck } = calls;
  calls.watch();
  const seconds = call.to === 'host' ? HOST_HEALING : HEALING;
  await walk.pass(seconds / 2);
  await files.bring();
  await walk.pass(seconds / 2);
  await goHome(walk);
  return hasStruck || call.to === 'files';
}

/**
 * One call of the game goes wrong, once. At most the player sees that something is amiss: then the same trip shows what
 * it always does, he owns what he is shown, and the next match begins.
 */
export async function tryFault(number: number, isToldAtOnce = false): Promise<Played> {
  const start = process.cpuUsage();
  chance.begin(number + 1);
  const trip = tripOf(number);
  const outcome = ({ faults, trail }: Walk, kind: string): Played => {
    faults.push(...servers.errors.splice(0).filter((line) => !isWanted(line)));
    const { user, system } = process.cpuUsage(start);
    return { game: number, kind, milliseconds: (user + system) / 1000, faults, trail };
  };

  const calm = await begin(number, isToldAtOnce);
  const { made, seen } = await explore(calm, trip);
  const call = chooseCall(made);
  if (!call || calm.faults.length > 0) return outcome(calm, `${trip.name}; nothing goes wrong`);
  const failure = chance.pick<Failure>(failures[call.to]);

  const walk = await begin(number, isToldAtOnce);
  const kind = `${trip.name}; ${call.to} ${call.name} ${call.time}: ${failure}`;
  walk.say(kind);
  const hasStruck = await suffer(walk, trip, call, failure);
  walk.say('the same again');
  const again = await trip.go(walk);
  const missing = seen.filter((one) => !again.has(one));
  if (missing.length > 0) walk.blame(`he misses ${missing.slice(0, 8).join(', ')}`);
  await comeHome(walk);
  return outcome(walk, hasStruck ? kind : 'not made');
}
