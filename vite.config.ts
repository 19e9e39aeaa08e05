import { fileURLToPath } from 'node:url';
import { defineConfig } from 'vitest/config';
import { firstFiles, gameAssets } from './scripts/vite-assets.ts';
import { laterCode } from './scripts/vite-code.ts';
import { keepFormer } from './scripts/vite-former.ts';
import { instantPage } from './scripts/vite-instant.ts';
import { opening } from './scripts/vite-opening.ts';
import { onlyUsedPixi } from './scripts/vite-pixi.ts';
import { GAME_NAME } from './src/gameName.ts';

// What this file imports carries its extension, as Node.js itself wants it.
export default defineConfig({
  appType: 'mpa', // an address without a file is an error, not the start page
  base: './',
  build: {
    assetsDir: 'code',
    chunkSizeWarningLimit: 1400,
    target: ['chrome98', 'firefox104', 'safari15.4'], // index.html tells those who have an older one
    // Safari 15 needs the fields of classes rewritten: as assignments, which cost nothing.
    rolldownOptions: { transform: { assumptions: { setPublicClassFields: true } } },
    license: { fileName: 'licences.md' }, // of the libraries in the code; CREDITS.md tells of pictures and sounds
  },
  define: { 'import.meta.env.GAME_NAME': JSON.stringify(GAME_NAME) },
  oxc: { jsx: { runtime: 'automatic', development: false, importSource: '@/engine' } },
  plugins: [gameAssets(), firstFiles(), opening(), laterCode(), keepFormer(), onlyUsedPixi(), instantPage()],
  resolve: { alias: { '@': fileURLToPath(new URL('./src', import.meta.url)) } },
  test: {
    // These end what hangs: a busy machine takes its time.
    testTimeout: 300_000,
    hookTimeout: 300_000,
    expect: { poll: { timeout: 120_000 } },
    projects: [
      {
        extends: true,
        test: {
          name: 'headless',
          include: ['tests/**/*.test.{ts,tsx}'],
          exclude: ['tests/browser/**'],
          setupFiles: './tests/setUp.ts',
          pool: 'threads', // a process for each file takes half as long again
        },
      },
      {
        extends: true,
        test: {
          name: 'browser',
          include: ['tests/browser/**/*.test.ts'],
          globalSetup: './tests/browser/serve.ts',
        },
      },
    ],
  },
});
