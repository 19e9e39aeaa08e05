import { createHash } from 'node:crypto';
import type { BuildOptions, Plugin } from 'vite';
import { buildStarter } from './standins.ts';
import { firstFiles } from './vite-assets.ts';

const SCRIPTS = /<script type="game"[\s\S]*<\/script>/;
const PLACE = '<!-- scripts -->';

/**
 * Puts `src/opening.ts` into the built page itself: whoever has the page has the script that fetches all others, as
 * often as it takes. The game's own script is an entry of its own, which the page only names.
 */
export function opening(): Plugin {
  let target: BuildOptions['target'];
  return {
    name: 'opening',
    apply: 'build',
    enforce: 'post', // when the page is there
    configResolved({ build }) {
      target = build.target;
    },
    buildStart() {
      this.emitFile({ type: 'chunk', id: 'src/main.ts', name: 'main', preserveSignature: 'allow-extension' });
    },
    transformIndexHtml: {
      order: 'pre',
      handler: (html) => html.replace(SCRIPTS, PLACE),
    },
    async generateBundle(_options, bundle) {
      const page = bundle['index.html'];
      if (!page) return; // a benchmark builds one of its own
      const game = Object.values(bundle).find(
        (chunk) => chunk.type === 'chunk' && chunk.facadeModuleId?.endsWith('/src/main.ts'),
      );
      if (page?.type !== 'asset' || !game) throw new Error('The page has no game');
      const code = (await buildStarter('src/opening.ts', target, [firstFiles()])).trim();
      const hash = createHash('sha256').update(code).digest('base64');
      page.source = String(page.source)
        .replace("script-src 'self'", `script-src 'self' 'sha256-${hash}'`)
        .replace(
          PLACE,
          () =>
            `<script type="game" src="./${game.fileName}"></script>\n    <script type="module">${code}</script>`,
        );
    },
  };
}
