import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { CVarnokHello } from '@/protocol/platform/appStatus';
import { defaultSettings } from '../../../server/settings';
import { servers } from '../../../tests/login/hosts';
import { TestPlayer } from '../../../tests/server/TestPlayer';
import { chance } from './chance';
import type { Deeds } from './Deed';
import { device, host } from './device';
import { othersDeeds } from './othersDeeds';
import type { Walk } from './Walk';

export const MINUTE = 60;
export const HOUR = 60 * MINUTE;
/** Seconds after which servers give up a device that answers no more. */
const LINK_LASTS = (2 * defaultSettings.links.pingEvery) / 1000;
export const DAY = 24 * HOUR;

/** What happens to the player's line, to his device and to the servers. */
export const misfortunes: Deeds = {
  'his line is cut': { weight: 5, does: ({ uin }) => servers.servers.game.drop(uin) },
  'the network goes': { weight: 3, does: () => servers.disconnect() },
  'the network comes': {
    weight: 20,
    isPossible: () => !servers.isOnline,
    does: () => Object.assign(servers, { isOnline: true }),
  },
  'the network is slow': {
    weight: 2,
    does: () => Object.assign(servers, { lineDelay: chance.pick([200, 1000, 5000]) }),
  },
  'the network is fast': {
    weight: 12,
    isPossible: () => servers.lineDelay > 10,
    does: () => Object.assign(servers, { lineDelay: 10 }),
  },
  'looks at something else': { weight: 4, does: (walk) => hide(walk, chance.pick([1, 10, 40, 90])) },
  'his device sleeps': { weight: 5, does: sleep },
  'logs in on another device': { weight: 1, does: logInElsewhere },
  'the servers start anew': { weight: 1, does: restart },
  'the match is nearly over': {
    weight: 5,
    isPossible: ({ uin }) => matchOf(uin) !== undefined,
    does: nearTheEnd,
  },
};

/** The game lies in the background: no picture is drawn, and timers go on. */
async function hide(walk: Walk, seconds: number): Promise<void> {
  host.pause();
  await walk.rest(seconds);
  host.resume();
}

/** Seconds for which a device sleeps while others play on. */
const naps = [1, 10, 40, 70];

/** Nothing goes on at his device, and its links don't last. The others don't wait. */
async function sleep(walk: Walk): Promise<void> {
  await fallAsleep(walk);
  const deeds = walk.isInCompany ? {} : othersDeeds;
  const possible = Object.entries(deeds).filter(([, deed]) => deed.isPossible?.(walk) ?? true);
  for (let count = possible.length > 0 ? chance.pick([0, 1, 2]) : 0; count > 0; count--) {
    const [name, { does }] = chance.pick(possible);
    walk.say(`  meanwhile ${name}`);
    await walk.attempt(name, () => does(walk));
    await walk.rest(chance.upTo(3));
  }
  const seconds = chance.pick(walk.isInCompany ? naps : [...naps, 11 * MINUTE, DAY]);
  walk.say(`  for ${seconds} s`);
  await sleepOn(walk, seconds);
}

/** Nothing goes on at his device for so long, whatever happens elsewhere. */
export async function layAside(walk: Walk, seconds: number): Promise<void> {
  await fallAsleep(walk);
  await sleepOn(walk, seconds);
}

async function fallAsleep(walk: Walk): Promise<void> {
  host.pause();
  await walk.rest(0.2);
  device.rest();
}

async function sleepOn(walk: Walk, seconds: number): Promise<void> {
  await walk.rest(Math.min(seconds, LINK_LASTS));
  if (seconds > LINK_LASTS) {
    for (const socket of servers.sockets) socket.forsake();
    await walk.rest(seconds - LINK_LASTS);
  }
  device.goOn();
  host.resume();
}

/** Everybody loses his link, and the others don't come back. The next rooms have other numbers than the last ones. */
function restart({ others }: Walk): void {
  others.length = 0;
  servers.restart(undefined, chance.upTo(1_000_000));
}

async function logInElsewhere(walk: Walk): Promise<void> {
  const { openid } = MirvoFacade.getCore().playerInfo;
  const other = new TestPlayer(servers.servers, openid).connect('/hall');
  other.send(CVarnokHello.MsgID, new CVarnokHello());
  await walk.pass(1);
  other.disconnect();
}

/** His match, as soon as everybody is heard there: who is not has nothing to lose yet, and no match ends so early. */
function matchOf(uin: number) {
  const table = servers.servers.game.tableOf(uin);
  const live = table?.live;
  const isHeard = table?.people.every(({ seat }) => live?.hands[seat]?.isHeard);
  return live?.hasStarted && isHeard ? live : undefined;
}

/** Matches last long; this takes one close to its end. */
async function nearTheEnd({ uin, others }: Walk): Promise<void> {
  const { game } = servers.servers;
  const live = matchOf(uin);
  for (const [seat, hand] of live?.match.seats.entries() ?? [])
    if (hand.state === 'plays' && !live?.match.winners.includes(seat)) hand.tokens = [56, 56, 56, 50];
  for (const { profile } of game.tableOf(uin)?.people ?? []) game.drop(profile.uin);
  for (const other of others) if (game.tableOf(other.uin)?.live === live) other.restore();
}
