import { createRequire } from 'node:module';
import type { Plugin } from 'vite';

/**
 * Whoever loads PixiJS whole registers all of its parts. The game registers those that it draws with
 * (`src/engine/pixi/`), so that the others stay out of its scripts.
 */
export function onlyUsedPixi(): Plugin {
  const whole = createRequire(import.meta.url)
    .resolve('pixi.js')
    .replace(/\.js$/, '.mjs');
  return {
    name: 'only-used-pixi',
    apply: 'build',
    enforce: 'pre',
    resolveId: (id) => (id === 'pixi.js' ? { id: whole, moduleSideEffects: false } : undefined),
  };
}
