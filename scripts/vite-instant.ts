import type { BuildOptions, Plugin } from 'vite';
import { buildStarter, withHost } from './standins.ts';

/** The kit of the Instant Games host: the only script from elsewhere that the game's page there lets in. */
export const KIT = process.env.INSTANT_KIT ?? 'https://connect.facebook.net/en_US/fbinstant.7.1.js';

/** Makes "instant.html" of the built page: the same game, which the Instant Games host starts. */
export function instantPage(): Plugin {
  let target: BuildOptions['target'];
  return {
    name: 'instant-page',
    apply: 'build',
    enforce: 'post',
    configResolved({ build }) {
      target = build.target;
    },
    async generateBundle(_options, bundle) {
      const page = bundle['index.html'];
      if (page?.type !== 'asset') return;
      const code = await buildStarter('src/hosts/instant/page.ts', target);
      const starter = this.getFileName(this.emitFile({ type: 'asset', name: 'instant.js', source: code }));
      const source = withHost(String(page.source), `./${starter}`)
        .replace("script-src 'self'", `script-src 'self' ${KIT}`)
        .replace('<title>', `<script async src="${KIT}"></script>\n    <title>`);
      this.emitFile({ type: 'asset', fileName: 'instant.html', source });
    },
  };
}
