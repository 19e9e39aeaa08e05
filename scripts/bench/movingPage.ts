import { chromium } from 'playwright-core';
import { build } from 'vite';
import { findChromium } from '../chromium';
import { type Figure, medianOf } from '../figures';
import { MOVING_NODES } from '../moving/nodes';
import { serveFolder, temporaryFolder } from '../serve';

/** What a frame needs in the page, with everything drawn. */
export default async function measureMovingPage(): Promise<Figure[]> {
  const folder = temporaryFolder();
  const rolldownOptions = { input: 'scripts/moving/index.html' };
  await build({ logLevel: 'warn', build: { outDir: folder, emptyOutDir: false, rolldownOptions } });
  const served = await serveFolder(folder);
  const browser = await chromium.launch({ executablePath: findChromium() });
  const page = await browser.newPage({ viewport: { width: 390, height: 844 } });
  await page.goto(`${served.url}scripts/moving/`);
  await page.waitForFunction(() => window.timeFrames);
  const value = await medianOf(9, () => page.evaluate(() => window.timeFrames?.() ?? Number.NaN));
  await browser.close();
  await served.close();
  return [{ name: `ms of a frame with ${MOVING_NODES} moving nodes, drawn in the page`, value }];
}
