import type { GamePage } from '../../tests/browser/harness';
import { medianOf } from '../figures';

const FRAMES = 120;

/** Ms of script in a frame, whatever else the machine does. */
export async function scriptInFrame(game: GamePage): Promise<number> {
  const session = await game.page.context().newCDPSession(game.page);
  await session.send('Performance.enable', { timeDomain: 'threadTicks' });
  const scriptMs = async () => {
    const { metrics } = await session.send('Performance.getMetrics');
    return 1000 * (metrics.find(({ name }) => name === 'ScriptDuration')?.value ?? Number.NaN);
  };
  return medianOf(5, async () => {
    const before = await scriptMs();
    await game.page.evaluate(async (frames) => {
      for (let frame = 0; frame < frames; frame++) await new Promise(requestAnimationFrame);
    }, FRAMES);
    return ((await scriptMs()) - before) / FRAMES;
  });
}

interface TraceEvent {
  name: string;
  pid: number;
  tid: number;
  args: { name?: string };
  /** Microseconds of the thread's own work. */
  tdur?: number;
}

/** The longest that the page was held up at a stretch meanwhile: ms of its own work. */
export async function longestHold(game: GamePage, act: () => Promise<void>): Promise<number> {
  const browser = game.page.context().browser();
  await browser?.startTracing(game.page, { categories: ['toplevel'] });
  await act();
  const trace = JSON.parse(String(await browser?.stopTracing()));
  const events = trace.traceEvents as TraceEvent[];
  const pages = events
    .filter(({ name, args }) => name === 'thread_name' && args.name === 'CrRendererMain')
    .map(({ pid, tid }) => `${pid}:${tid}`);
  const own = events.filter(({ pid, tid }) => pages.includes(`${pid}:${tid}`));
  return Math.max(...own.map(({ tdur = 0 }) => tdur)) / 1000;
}
