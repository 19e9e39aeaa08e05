// Takes its share of the walks.
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { startGame } from '../../tests/harness';
import './walk/device';
import { keepLog } from './log';
import { isToldAtOnce, playShare } from './playShare';
import { takeWalk } from './walk/takeWalk';

await startGame();
MirvoFacade.getLogger().setLocalLogSwitch(false); // what is logged stays at hand
await playShare(async (number) => {
  const walked = await takeWalk(number, isToldAtOnce);
  if (isToldAtOnce) console.log(`The game's own log: ${keepLog(`walk-${number}`)}`);
  return walked;
});
