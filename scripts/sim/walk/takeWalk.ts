import { world } from '@/engine';
import { seed } from '../../../tests/harness';
import { servers } from '../../../tests/login/hosts';
import { game } from '../../../tests/match/play';
import { arrive } from './arrive';
import { chance } from './chance';
import { isPlaying } from './match';
import { misfortunes } from './misfortunes';
import { othersDeeds } from './othersDeeds';
import { ownDeeds } from './ownDeeds';
import { textsOf } from './screen';
import { difference, doing, leftOver } from './truth';
import { Walk } from './Walk';
import { goHome } from './wayHome';

const STEPS = 16;
/** Seconds after which game and servers must agree, on a good line. */
const PATIENCE = 9;

/** Coins for any of the lower stakes. */
const ENOUGH = 20_000;

const deeds = Object.entries({ ...ownDeeds, ...othersDeeds, ...misfortunes }).map(([name, deed]) => ({
  name,
  ...deed,
}));

export interface Walked {
  game: number;
  kind: string;
  milliseconds: number;
  faults: string[];
  trail: string[];
}

/** A player wanders through the game, and comes home; the same number is the same walk. */
export async function takeWalk(number: number, isToldAtOnce = false): Promise<Walked> {
  const start = process.cpuUsage();
  chance.begin(number + 1);
  const kind = await arrive(`walk ${number}`);
  seed(number + 1);
  const walk = new Walk(number, isToldAtOnce);
  await walk.pass(3);
  for (let step = 0; step < STEPS; step++) {
    const { name, does } = chance.weighed(deeds.filter(({ isPossible }) => isPossible?.(walk) ?? true));
    walk.say(`[${doing(walk.uin)}] ${name}`);
    await walk.attempt(name, () => does(walk));
    await walk.pass(chance.is(0.4) ? 0.2 : chance.upTo(6));
    if (walk.faults.length === 0) await compare(walk);
  }
  await comeHome(walk);
  walk.faults.push(...servers.errors.splice(0).filter((line) => !line.includes('37601')));
  const { user, system } = process.cpuUsage(start);
  return { game: number, kind, milliseconds: (user + system) / 1000, faults: walk.faults, trail: walk.trail };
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

/** The line is good again, everybody leaves, and he goes home: nothing may be left of where he has been. */
async function comeHome(walk: Walk): Promise<void> {
  walk.say('the line is good again');
  Object.assign(servers, { isOnline: true, lineDelay: 10 });
  await walk.pass(8);
  await goHome(walk);
  for (const other of walk.others.splice(0)) await walk.attempt('farewell', () => other.standUp());
  await walk.pass(70);
  // Who plays without an account owns nothing, and meets no strangers.
  if (walk.faults.length > 0 || walk.uin === 0) return;
  for (const fault of leftOver(walk)) walk.blame(fault);
  await playAgain(walk);
}

/** The next match begins as any other; who is still held by his last one is led back to that. */
async function playAgain(walk: Walk): Promise<void> {
  walk.say('plays again');
  servers.servers.accounts.change([walk.uin], (account) => {
    account.coins = Math.max(account.coins, ENOUGH);
  });
  servers.servers.hall.tellCoins(walk.uin);
  await goHome(walk); // what welcomes him may have come meanwhile
  await ownDeeds['goes into a match']?.does(walk);
  const hasBegun = () => isPlaying() && game.CurSeat >= 0 && game.gameCtrl;
  for (let gone = 0; gone < 40 && !hasBegun(); gone++) {
    if (walk.isHeld) await walk.touch('Alert/_ConfirmBtn');
    await walk.pass(1);
  }
  if (!hasBegun()) walk.blame(`no further match begins: ${textsOf(world.root).slice(0, 300)}`);
  await goHome(walk);
}
