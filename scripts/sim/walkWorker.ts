// Takes its share of the walks, and tells of each.
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { startGame } from '../../tests/harness';
import './walk/device';
import { keepLog } from './log';
import { takeWalk } from './walk/takeWalk';

const [first = 0, step = 1, end = 1] = process.argv.slice(2).map(Number);
const isToldAtOnce = process.argv.includes('steps');
await startGame();
MirvoFacade.getLogger().setLocalLogSwitch(false); // what is logged stays at hand
for (let number = first; number < end; number += step) {
  const walked = await takeWalk(number, isToldAtOnce);
  if (isToldAtOnce) console.log(`The game's own log: ${keepLog(`walk-${number}`)}`);
  if (process.send) process.send(walked);
  else console.log(JSON.stringify({ ...walked, trail: undefined }));
}
process.disconnect?.();
process.exit(0);
