import type { TestProject } from 'vitest/node';
import { findChromium } from '../../scripts/chromium';
import { serveGame } from '../../scripts/serve';

declare module 'vitest' {
  interface ProvidedContext {
    /** Where the built game is served. */
    gameUrl: string;
    gameFolder: string;
  }
}

/** Serves one build to all browser tests. */
export default async function serve(project: TestProject): Promise<() => Promise<void>> {
  findChromium();
  const game = await serveGame();
  project.provide('gameUrl', game.url);
  project.provide('gameFolder', game.folder);
  return game.close;
}
