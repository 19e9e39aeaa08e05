import path from 'node:path';
import { pathToFileURL } from 'node:url';
import { register } from 'tsx/esm/api';
import { time } from '../../../tests/time';
import { onPage } from '../together/ownGlobals';

/** What is used of a release; the types are those of today's. */
interface PageModules {
  time: typeof import('../../../tests/time');
  harness: typeof import('../../../tests/harness');
  hosts: typeof import('../../../tests/login/hosts');
  storage: typeof import('@/base/storage');
  settings: typeof import('@/mirvo/settings');
  mirvo: typeof import('@/mirvo/MirvoFacade');
  device: typeof import('../walk/device');
  chance: typeof import('../walk/chance');
  arrive: typeof import('../walk/arrive');
  walk: typeof import('../walk/Walk');
  wander: typeof import('../walk/wander');
  home: typeof import('../walk/comeHome');
  own: typeof import('../walk/ownDeeds');
  others: typeof import('../walk/othersDeeds');
  misfortunes: typeof import('../walk/misfortunes');
  later: typeof import('../walk/laterDeeds');
}

/** The first one before all others: these take the time from it. */
const pageFiles: { readonly [Name in keyof PageModules]: string } = {
  time: 'tests/time.ts',
  harness: 'tests/harness.ts',
  hosts: 'tests/login/hosts.ts',
  storage: 'src/base/storage.ts',
  settings: 'src/mirvo/settings.ts',
  mirvo: 'src/mirvo/MirvoFacade.ts',
  device: 'scripts/sim/walk/device.ts',
  chance: 'scripts/sim/walk/chance.ts',
  arrive: 'scripts/sim/walk/arrive.ts',
  walk: 'scripts/sim/walk/Walk.ts',
  wander: 'scripts/sim/walk/wander.ts',
  home: 'scripts/sim/walk/comeHome.ts',
  own: 'scripts/sim/walk/ownDeeds.ts',
  others: 'scripts/sim/walk/othersDeeds.ts',
  misfortunes: 'scripts/sim/walk/misfortunes.ts',
  later: 'scripts/sim/walk/laterDeeds.ts',
};

/** A page with the game of a release. `on` does something there. */
export type Page = PageModules & { release: Release; on<Result>(work: () => Result): Result };

let loaded = 0;

/** The sources of a release, in a folder of their own. */
export class Release {
  constructor(
    readonly name: string,
    private readonly folder: string,
  ) {}

  /** Loads modules anew, as a page or a program does that has just been opened. */
  private loader(): <Module>(file: string) => Promise<Module> {
    const namespace = `${this.name}-${++loaded}`;
    const loader = register({ namespace, tsconfig: path.join(this.folder, 'tsconfig.json') });
    return (file) => loader.import(pathToFileURL(path.join(this.folder, file)).href, import.meta.url);
  }

  async loadServers() {
    const load = this.loader();
    const { Servers } = await load<typeof import('../../../server/Servers')>('server/Servers.ts');
    const { defaultSettings } = await load<typeof import('../../../server/settings')>('server/settings.ts');
    return { Servers, defaultSettings };
  }

  async openPage(): Promise<Page> {
    const load = this.loader();
    const globals = {};
    const on = <Result>(work: () => Result) => onPage(globals, work);
    const modules: Record<string, unknown> = {};
    for (const [name, file] of Object.entries(pageFiles)) {
      modules[name] = await on(() => load(file));
      if (name === 'time') followTime((modules as unknown as PageModules).time.time);
    }
    return { ...(modules as unknown as PageModules), release: this, on };
  }
}

/** Pages and servers of all releases live at the same time. */
function followTime(own: typeof time): void {
  const { advance, now, elapsed, setTimeout, setInterval, clearTimeout, clearInterval } = time;
  const operations = { advance, now, elapsed, setTimeout, setInterval, clearTimeout, clearInterval };
  for (const [name, operation] of Object.entries(operations)) {
    Reflect.set(own, name, (operation as (...args: never[]) => unknown).bind(time));
  }
}
