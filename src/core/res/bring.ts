import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { after } from '../util/after';

/** Seconds until code is asked for again that could not be loaded; each time twice as many, up to the most. */
const PAUSE = 2;
const LONGEST_PAUSE = 10;

/** Does something with code that comes later, as soon as it is there, however bad the line is meanwhile. */
export function bring<Code>(load: () => Promise<Code>, work: (code: Code) => void, pause = PAUSE): void {
  load().then(work, (error) => {
    MirvoFacade.getLogger().error(`code cannot be loaded: ${error}`);
    after(pause, () => bring(load, work, Math.min(2 * pause, LONGEST_PAUSE)));
  });
}
