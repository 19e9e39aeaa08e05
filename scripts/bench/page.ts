import type { Request } from 'playwright-core';
import { GamePage } from '../../tests/browser/harness';
import { type Figure, medianOf } from '../figures';
import { serveGame } from '../serve';

const FRAMES = 120;

/** What the page costs a player: on the wire, and while nothing moves. */
export default async function measurePage(): Promise<Figure[]> {
  const served = await serveGame();
  const game = await GamePage.open(served.url, { width: 390, height: 844 });
  const shown = await game.page.evaluate(() => {
    const [mark] = performance.getEntriesByName('loading-screen');
    return performance.timeOrigin + (mark?.startTime ?? Number.NaN);
  });
  const bytesOf = async (requests: Request[]) => {
    const sizes = await Promise.all(requests.map((request) => request.sizes()));
    return sizes.reduce((sum, size) => sum + size.responseHeadersSize + size.responseBodySize, 0);
  };
  const first = await bytesOf(game.requests.filter((request) => request.timing().startTime < shown));
  const lobby = await bytesOf(game.requests);

  const session = await game.page.context().newCDPSession(game.page);
  await session.send('Performance.enable');
  const scriptMs = async () => {
    const { metrics } = await session.send('Performance.getMetrics');
    return 1000 * (metrics.find(({ name }) => name === 'ScriptDuration')?.value ?? Number.NaN);
  };
  const idle = await medianOf(5, async () => {
    const before = await scriptMs();
    await game.page.evaluate(async (frames) => {
      for (let frame = 0; frame < frames; frame++) await new Promise(requestAnimationFrame);
    }, FRAMES);
    return ((await scriptMs()) - before) / FRAMES;
  });

  await game.close();
  await served.close();
  return [
    { name: 'bytes of the first screen, with its loading bar at work', value: first },
    { name: 'bytes until the lobby stands', value: lobby },
    { name: 'ms of script in a frame of the idle page', value: idle },
  ];
}
