import { readFileSync } from 'node:fs';
import path from 'node:path';
import { fileURLToPath } from 'node:url';
import { type BuildOptions, build, type Plugin, type Rollup } from 'vite';

/** Bundles a script that runs before the game, apart from it: what both use would be cut out of the game's own. */
export async function buildStarter(
  script: string,
  target?: BuildOptions['target'],
  plugins: Plugin[] = [],
): Promise<string> {
  const root = fileURLToPath(new URL('..', import.meta.url));
  const result = (await build({
    root,
    configFile: false,
    logLevel: 'warn',
    publicDir: false,
    plugins,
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

/** The game's page with a host around it, whose script is to run before the game. */
export function withHost(html: string, address = './standin.js'): string {
  return html.replace('<script type="game"', `<script type="host" src="${address}"></script>\n    $&`);
}

/** What a server sends in place of the files of a built game, so that a host is around it. */
export async function standInTexts(folder: string): Promise<Record<string, string>> {
  return {
    '/index.html': withHost(readFileSync(path.join(folder, 'index.html'), 'utf8')),
    // What stands for both hosts, for the pages of the local server.
    '/standin.js': await buildStarter('src/hosts/standin/page.ts'),
  };
}
