// Takes a screenshot of the game as it stands:
//   npm run shot -- --size 390x844 --path "?renderer=webgl" --touch Canvas/_startBtn,Canvas/_closeBtn --out /tmp/shot.png
// --size   the window (390x844)
// --path   what follows the page's address
// --touch  nodes to touch first, one after the other; their paths are printed with --tree
// --url    a running server, such as that of `npm run dev`; without it the game is built and served for this picture
// --out    the PNG file (/tmp/shot.png)
import { parseArgs } from 'node:util';
import { GamePage } from '../tests/browser/harness';
import { serveGame } from './serve';

const { values } = parseArgs({
  options: {
    size: { type: 'string', default: '390x844' },
    path: { type: 'string', default: '' },
    touch: { type: 'string', default: '' },
    tree: { type: 'boolean', default: false },
    url: { type: 'string' },
    out: { type: 'string', default: '/tmp/shot.png' },
  },
});

const [width = 390, height = 844] = values.size.split('x').map(Number);
const served = values.url ? undefined : await serveGame();
const game = await GamePage.open(`${values.url ?? served?.url}${values.path}`, { width, height });
try {
  for (const path of values.touch.split(',').filter(Boolean)) await game.touch(path);
} catch (error) {
  console.error(error); // the picture helps to see why
  process.exitCode = 1;
}
await game.page.screenshot({ path: values.out });
for (const error of game.errors) console.error(error);
if (values.tree) console.log(await game.tree());
console.log(values.out);
await game.close();
await served?.close();
