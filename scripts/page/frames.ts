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
  /** Microseconds: when it began, how long it took, and the thread's own work in it. */
  ts: number;
  dur?: number;
  tdur?: number;
}

/** The page waits for the graphics card, which software stands for here: a real one draws meanwhile. */
const isWait = ({ name }: TraceEvent) =>
  name.startsWith('CommandBufferProxyImpl::WaitFor') || name === 'GLES2::ReadPixels';

/** The longest that the page was held up at a stretch meanwhile: ms of its own work. */
export async function longestHold(game: GamePage, act: () => Promise<void>): Promise<number> {
  const browser = game.page.context().browser();
  await browser?.startTracing(game.page, { categories: ['toplevel', 'gpu'] });
  await act();
  const trace = JSON.parse(String(await browser?.stopTracing()));
  const events = trace.traceEvents as TraceEvent[];
  const pages = events
    .filter(({ name, args }) => name === 'thread_name' && args.name === 'CrRendererMain')
    .map(({ pid, tid }) => `${pid}:${tid}`);
  const own = events
    .filter(({ pid, tid }) => pages.includes(`${pid}:${tid}`))
    .sort((one, other) => one.ts - other.ts);
  let end = 0;
  const waits = own.filter(isWait).filter(({ ts, dur = 0 }) => {
    const isInside = ts < end; // of another one
    end = Math.max(end, ts + dur);
    return !isInside;
  });
  const work = ({ ts, dur = 0, tdur = 0 }: TraceEvent) =>
    waits
      .filter((wait) => wait.ts >= ts && wait.ts < ts + dur)
      .reduce((left, wait) => left - (wait.tdur ?? 0), tdur);
  return Math.max(...own.map(work)) / 1000;
}
