import { SteppedClock } from '@/base/SteppedClock';
import { memoryStore } from '../../../server/store/memoryStore';
import { Desk, serversOf } from '../../../tests/server/TestPlayer';
import type { Played } from '../Run';
import { onPage } from './ownGlobals';
import type { Company } from './phone';
import { Turns } from './Turns';

type Phone = typeof import('./phone');

const NAMES = ['Ann', 'Ben', 'Cleo'];

/** Several phones with the real game, which `load` gives anew each time; each call has their players meet. */
export async function gather(load: (name: string) => Promise<Phone>, isToldAtOnce = false) {
  const desk = new Desk();
  let clock = new SteppedClock(0);
  const store = memoryStore();
  const begin = () => serversOf(desk, {}, store, clock);
  const turns = new Turns((now) => clock.advance(Math.max(0, now - clock.now())));
  const company: Company = { servers: begin(), turns, trail: [], links: [], isToldAtOnce };
  const phones: { name: string; page: Record<string, unknown>; phone: Phone }[] = [];
  for (const name of NAMES) {
    const page = {};
    const phone = await onPage(page, () => load(name));
    await onPage(page, () => phone.start(company));
    phones.push({ name, page, phone });
  }

  /** The same number is the same meeting. */
  return async function meet(number: number): Promise<Played> {
    const cpu = process.cpuUsage();
    const moment = Math.max(...phones.map(({ phone }) => phone.nextNoon()));
    clock = new SteppedClock(moment);
    Object.assign(company, { servers: begin(), trail: [], links: [] });
    desk.errors.length = 0;
    const faults: string[] = [];
    const visits = phones.map(({ name, page, phone }, seat) => async () => {
      const own = number * NAMES.length + seat + 1;
      faults.push(...(await onPage(page, () => phone.visit(company, name, own, moment))));
    });
    await turns.playAll(visits);
    faults.push(...desk.errors.filter((line) => !line.includes('37601')));
    const { user, system } = process.cpuUsage(cpu);
    const milliseconds = (user + system) / 1000;
    return { game: number, kind: `${phones.length} games`, milliseconds, faults, trail: company.trail };
  };
}
