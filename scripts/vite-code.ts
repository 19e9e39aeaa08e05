import type { Plugin } from 'vite';

/** The piece of code through which Vite has a built page load all code that comes later. */
const LOADER = '\0vite/preload-helper.js';

/**
 * Has `src/engine/web/code.ts` load all code that comes later. It hears of every file that this needs: of the file
 * itself, too, which Vite would leave out. The game's main script is there already by then.
 */
export function laterCode(): Plugin {
  return {
    name: 'later-code',
    enforce: 'pre',
    apply: 'build',
    config: () => ({
      build: {
        modulePreload: {
          polyfill: false,
          resolveDependencies: (file, needed, { hostType }) => {
            if (hostType === 'html') return needed;
            return [...new Set([file, ...needed])].filter((name) => !/\/main-[\w-]+\.js$/.test(name));
          },
        },
      },
    }),
    load: (id) =>
      id === LOADER ? `export { loadCode as __vitePreload } from '/src/engine/web/code.ts';` : undefined,
  };
}
