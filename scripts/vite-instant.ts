import type { Plugin } from 'vite';
import { withHost } from './standins.ts';

/** The kit of the Instant Games host: the only script from elsewhere that the game's page there lets in. */
export const KIT = process.env.INSTANT_KIT ?? 'https://connect.facebook.net/en_US/fbinstant.7.1.js';

const STARTER = '/src/hosts/instant/page.ts';

/** Makes "instant.html" of the built page: the same game, which the Instant Games host starts. */
export function instantPage(): Plugin {
  return {
    name: 'instant-page',
    apply: 'build',
    enforce: 'post',
    buildStart() {
      this.emitFile({ type: 'chunk', id: STARTER, name: 'instant' });
    },
    generateBundle(_options, bundle) {
      const page = bundle['index.html'];
      const starter = Object.values(bundle).find(
        (chunk) => chunk.type === 'chunk' && chunk.facadeModuleId?.endsWith(STARTER),
      );
      if (page?.type !== 'asset' || !starter) return;
      const source = withHost(String(page.source), `./${starter.fileName}`)
        .replace("script-src 'self'", `script-src 'self' ${KIT}`)
        .replace('<title>', `<script src="${KIT}"></script>\n    <title>`);
      this.emitFile({ type: 'asset', fileName: 'instant.html', source });
    },
  };
}
