// As `npm start`, from the sources: the page comes anew when one of them changes.
import { createServer } from 'vite';
import { openLocalGame } from './localGame';
import { withHost } from './standins';

const serve = openLocalGame();
const { middlewares } = await createServer({
  server: { middlewareMode: true },
  plugins: [
    {
      name: 'stand-in',
      transformIndexHtml: {
        order: 'pre',
        handler: (html) => withHost(html, '/src/hosts/standin/page.ts'),
      },
    },
  ],
});
await serve({
  files: {
    answer: async (request, response) =>
      middlewares(request, response, () => response.writeHead(404).end('There is no such page.')),
  },
});
