import { type Browser, chromium, type Page, type Request } from 'playwright-core';
import { findChromium } from '../../scripts/chromium';
import type {} from '../../src/engine/web/testHandle';

export interface Size {
  width: number;
  height: number;
}

/** Ms after which something has gone wrong; a busy machine takes its time. */
const PATIENCE = 120_000;

/** The game in a browser of its own, played by touch. */
export class GamePage {
  /** Error lines of the console, uncaught errors and failed requests. */
  readonly errors: string[] = [];
  /** Every request that was answered. */
  readonly requests: Request[] = [];

  private constructor(
    private readonly browser: Browser,
    readonly page: Page,
  ) {
    page.setDefaultTimeout(PATIENCE);
    page.on('console', (line) => line.type() === 'error' && this.errors.push(line.text()));
    page.on('pageerror', (error) => this.errors.push(String(error)));
    page.on('requestfinished', (request) => this.requests.push(request));
    page.on('requestfailed', (request) =>
      this.errors.push(`${request.url()}: ${request.failure()?.errorText}`),
    );
  }

  /** Opens an address of the game in a window of this size, and waits until it is quiet. `prepare` puts a host around it. */
  static async open(
    url: string,
    size: Size,
    userAgent?: string,
    locale?: string,
    prepare?: (page: Page) => Promise<unknown>,
  ): Promise<GamePage> {
    const browser = await chromium.launch({ executablePath: findChromium() });
    const game = new GamePage(
      browser,
      await browser.newPage({ viewport: size, hasTouch: true, userAgent, locale }),
    );
    const address = new URL(url);
    address.searchParams.set('test', '1');
    // Software WebGL draws 10 frames a second.
    if (!address.searchParams.has('renderer')) address.searchParams.set('renderer', 'canvas');
    try {
      await prepare?.(game.page);
      await game.page.goto(address.href);
      await game.untilQuiet();
    } catch (error) {
      await browser.close();
      throw error;
    }
    return game;
  }

  /** Waits until nothing loads, moves or waits any more. */
  async untilQuiet(): Promise<void> {
    const isQuiet = () => window.tarvo?.quiet();
    await this.page.waitForFunction(isQuiet, null, { polling: 30 }).catch((error) => {
      throw new Error(['The page does not get quiet', ...this.errors].join('\n'), { cause: error });
    });
  }

  /** Touches the middle of a node, and waits for what comes of it. */
  async touch(path: string): Promise<void> {
    const find = () => this.page.evaluate((path) => window.tarvo?.find(path), path);
    let place = await find();
    // What has opened by itself is seen before it is touched.
    for (; place?.isDeaf; place = await find()) await this.page.waitForTimeout(50);
    if (!place) throw new Error(`There is no node "${path}" to touch among\n${await this.tree()}`);
    await this.page.touchscreen.tap(place.x, place.y);
    await this.untilQuiet();
  }

  /** The visible nodes, a line each. */
  async tree(): Promise<string> {
    return (await this.page.evaluate(() => window.tarvo?.tree())) ?? '';
  }

  async close(): Promise<void> {
    // What is still asked for may fail from now on.
    await this.page.unrouteAll({ behavior: 'ignoreErrors' });
    await this.browser.close();
  }
}
