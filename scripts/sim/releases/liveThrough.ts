import { fileURLToPath } from 'node:url';
import type { Played } from '../Run';
import { chance } from '../walk/chance';
import type { Walk } from '../walk/Walk';
import { Machine } from './Machine';
import { type Page, Release } from './Release';

const STEPS = 8;
/** Seconds until a page that is opened anew shows the lobby. */
const OPENING = 10;
/** Seconds between two looks whether the last match has ended. */
const LOOK = 5;

/** He has left it with his last page, and knows what it was. */
const LEFT = /^(room|team|search), shown nothing|in a match that he never saw/;

const { BEFORE } = process.env;
if (!BEFORE)
  throw new Error('BEFORE must name a folder with the sources of a former release, and its packages');

const former = new Release('former', BEFORE);
const today = new Release('today', fileURLToPath(new URL('../../..', import.meta.url)));
const programs = { former: await former.loadServers(), today: await today.loadServers() };

/** What happens when a release comes: pages stay open, are opened anew, and may come out of a cache once more. */
const courses = [
  ['servers', 'page'],
  ['page', 'servers'],
  ['servers'],
  ['servers', 'page', 'old page', 'page'],
] as const;

/** A player whose game, and its servers, are replaced by a newer release while he plays; the same number is the same life. */
export async function liveThrough(number: number, isToldAtOnce = false): Promise<Played> {
  const start = process.cpuUsage();
  const phone = `life ${number}`;
  const trail: string[] = [];
  const faults: string[] = [];
  const machine = new Machine(programs.former);
  const first = await openPage(machine, former);
  let page = first;
  await page.on(() => page.harness.startGame());
  page.chance.chance.begin(number + 1);
  const kind = await page.on(() => page.arrive.arrive(phone));
  let walk = begin(page, phone, trail, isToldAtOnce);
  let release = former;

  const wander = async () => {
    const { own, others, misfortunes, later } = page;
    const deeds = {
      ...own.ownDeeds,
      ...others.othersDeeds,
      ...misfortunes.misfortunes,
      ...later.laterDeeds,
    };
    await page.on(() => page.wander.wander(walk, deeds, STEPS));
  };
  const renewServers = async () => {
    const isKilled = chance.is(0.5);
    walk.say(`new servers; the former ones are ${isKilled ? 'killed' : 'ended'}`);
    if (!isKilled) await endMatches(machine, page, walk);
    faults.push(...machine.renew(programs.today, number));
    walk.others.length = 0;
    release = today;
  };
  const renewPage = async (to: Release) => {
    walk.say(`opens the game of ${to.name}`);
    for (const other of walk.others) other.disconnect();
    const next = await openPage(machine, to);
    await moveTo(next, page, phone);
    page = next;
    page.chance.chance.begin(number + trail.length);
    walk = begin(page, phone, trail, isToldAtOnce);
    walk.isHeld = true; // perhaps, by what he has left
    await page.on(() => walk.pass(OPENING));
  };
  const noteFaults = () => {
    const found = walk.faults.splice(0).filter((fault) => !(page !== first && LEFT.test(fault)));
    faults.push(
      ...found.map((fault) => `page of ${page.release.name}, servers of ${release.name}: ${fault}`),
    );
  };

  chance.begin(number + 1);
  await page.on(() => walk.pass(3));
  await wander();
  for (const change of chance.pick(courses)) {
    noteFaults();
    if (faults.length > 0) break;
    if (change === 'servers') await renewServers();
    else await renewPage(change === 'page' ? today : former);
    await wander();
  }
  noteFaults();
  if (faults.length === 0) await page.on(() => page.home.comeHome(walk));
  noteFaults();
  machine.end();
  page.device.device.rest();
  faults.push(...machine.errors.filter((line) => !line.includes('37601')));
  const { user, system } = process.cpuUsage(start);
  return { game: number, kind, milliseconds: (user + system) / 1000, faults, trail };
}

async function openPage(machine: Machine, release: Release): Promise<Page> {
  const page = await release.openPage();
  machine.connect(page);
  return page;
}

function begin(page: Page, phone: string, trail: string[], isToldAtOnce: boolean): Walk {
  page.mirvo.MirvoFacade.getLogger().setLocalLogSwitch(false);
  return new page.walk.Walk(phone, isToldAtOnce, trail);
}

/** No match begins any more, and the servers end with the last one. */
async function endMatches({ servers }: Machine, page: Page, walk: Walk): Promise<void> {
  let hasEnded = false;
  void servers.game.endMatches().then(() => {
    hasEnded = true;
  });
  while (!hasEnded) await page.on(() => walk.rest(LOOK));
}

/** The player closes a page and opens another on the same phone, which finds what is stored there. */
async function moveTo(page: Page, former: Page, phone: string): Promise<void> {
  for (const socket of former.hosts.servers.sockets) socket.lose();
  former.device.device.rest();
  const worldOf = ({ device }: Page) => Reflect.get(device.host, 'world') as { store: unknown };
  const { storage } = former.storage;
  const texts = storage.keys().map((key) => [key, storage.getItem(key) ?? ''] as [string, string]);
  await page.on(async () => {
    page.hosts.takeNewDevice(phone);
    worldOf(page).store = worldOf(former).store;
    page.storage.setStorage(page.storage.memoryStore(texts));
    await page.harness.startGame();
    await page.harness.openScene('LoginApp').catch(() => {}); // who is known is in the lobby at once
  });
}
