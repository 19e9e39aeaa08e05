import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { createInterface } from 'node:readline';
import { WebSocket } from 'ws';
import { temporaryFolder } from '../../scripts/serve';
import type { Size } from './harness';
import { type OtherBrowser, touchAt } from './OtherBrowser';

export const FIREFOX = '/usr/bin/firefox-esr';

interface Answer {
  id: number;
  result?: unknown;
  error?: string;
  message?: string;
}

/** Opens Firefox and speaks to it over its own link (WebDriver BiDi), which needs no driver beside it. */
export async function openFirefox({ width, height }: Size): Promise<OtherBrowser> {
  const options = ['--headless', '--no-remote', '--remote-debugging-port=0', '--profile', temporaryFolder()];
  const browser = spawn(FIREFOX, options, { stdio: ['ignore', 'ignore', 'pipe'] });
  let address: string | undefined;
  for await (const line of createInterface(browser.stderr)) {
    address = /ws:\S+/.exec(line)?.[0];
    if (address) break;
  }
  const link = new WebSocket(`${address}/session`);
  await once(link, 'open');

  const waiting: ((answer: Answer) => void)[] = [];
  link.on('message', (text) => {
    const answer: Answer = JSON.parse(String(text));
    waiting[answer.id]?.(answer);
  });
  const ask = async <T>(method: string, params: object): Promise<T> => {
    const { result, error, message } = await new Promise<Answer>((resolve) => {
      const id = waiting.push(resolve) - 1;
      link.send(JSON.stringify({ id, method, params }));
    });
    if (error) throw new Error(`${method}: ${message}`);
    return result as T;
  };

  await ask('session.new', { capabilities: {} });
  const { contexts } = await ask<{ contexts: { context: string }[] }>('browsingContext.getTree', {});
  const context = contexts[0]?.context;
  await ask('browsingContext.setViewport', { context, viewport: { width, height } });
  return {
    goTo: (url) => ask('browsingContext.navigate', { context, url, wait: 'complete' }),
    async evaluate(expression) {
      const asked = {
        expression: `JSON.stringify(${expression} ?? null)`,
        awaitPromise: false,
        target: { context },
      };
      const { result } = await ask<{ result?: { value: string } }>('script.evaluate', asked);
      if (!result) throw new Error(`The page cannot tell ${expression}`);
      return JSON.parse(result.value);
    },
    tap: (x, y) => ask('input.performActions', { context, actions: touchAt(x, y) }),
    async screenshot() {
      const { data } = await ask<{ data: string }>('browsingContext.captureScreenshot', { context });
      return Buffer.from(data, 'base64');
    },
    async close() {
      browser.kill();
      await once(browser, 'exit');
    },
  };
}
