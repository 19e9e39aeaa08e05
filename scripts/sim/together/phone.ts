// One of several phones that meet; its modules are loaded once for each.
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { settings } from '@/mirvo/settings';
import type { Servers } from '../../../server/Servers';
import { seed, startGame, time, turns } from '../../../tests/harness';
import { servers } from '../../../tests/login/hosts';
import { keepLog } from '../log';
import { comeIn, nextNoon, waitUntil } from '../walk/arrive';
import { chance } from '../walk/chance';
import { comeHome } from '../walk/comeHome';
import { Walk } from '../walk/Walk';
import { wander } from '../walk/wander';
import { deedsAmong, type Link } from './deeds';
import type { Turns } from './Turns';

const STEPS = 20;

/** What all of them share. */
export interface Company {
  servers: Servers;
  turns: Turns;
  trail: string[];
  /** Where they have invited each other, oldest first. */
  links: Link[];
  isToldAtOnce: boolean;
}

export { nextNoon };

/** Starts the game, with the servers that the others have. */
export async function start(company: Company): Promise<void> {
  Object.defineProperty(servers, 'servers', { get: () => company.servers });
  settings.loginPublicKey = company.servers.loginKey.publicKey;
  await startGame();
  MirvoFacade.getLogger().setLocalLogSwitch(false);
  turns.next = () => company.turns.next(time.now());
}

/** A player comes at this moment, wanders among the others, and goes home; tells what was wrong. */
export async function visit(
  company: Company,
  name: string,
  number: number,
  moment: number,
): Promise<string[]> {
  waitUntil(moment);
  chance.begin(number);
  await comeIn(`${name} ${number}`);
  seed(number);
  const walk = new Walk(name, company.isToldAtOnce, company.trail, true);
  await walk.pass(3);
  await wander(walk, deedsAmong(company.links), STEPS);
  await comeHome(walk);
  if (company.isToldAtOnce) walk.say(`The game's own log: ${keepLog(`meeting-${name}-${number}`)}`);
  return walk.faults.map((fault) => `${name}: ${fault}`);
}
