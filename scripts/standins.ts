import { readFileSync } from 'node:fs';
import path from 'node:path';
import { fileURLToPath } from 'node:url';
import { type BuildOptions, build, type Rollup } from 'vite';

/** Bundles a script that starts the game in a host, apart from the game: what both use would be cut out of that. */
export async function buildStarter(script: string, target?: BuildOptions['target']): Promise<string> {
  const root = fileURLToPath(new URL('..', import.meta.url));
  const result = (await build({
    root,
    configFile: false,
    logLevel: 'warn',
    publicDir: false,
    resolve: { alias: { '@': `${root}src` } },
    build: {
      target,
      write: false,
      modulePreload: false,
      rollupOptions: { input: `${root}${script}` },
    },
  })) as Rollup.RollupOutput;
  return result.output[0].code;
}

/** The game's page with a host around it: the host's script starts the game when it is ready. */
export function withHost(html: string, address = './standin.js'): string {
  return html.replace(
    /<script type="module"/,
    `<script type="module" src="${address}"></script>\n    <script type="game"`,
  );
}

/** What a server sends in place of the files of a built game, so that a host is around it. */
export async function standInTexts(folder: string): Promise<Record<string, string>> {
  return {
    '/index.html': withHost(readFileSync(path.join(folder, 'index.html'), 'utf8')),
    // What stands for both hosts, for the pages of the local server.
    '/standin.js': await buildStarter('src/hosts/standin/page.ts'),
  };
}
