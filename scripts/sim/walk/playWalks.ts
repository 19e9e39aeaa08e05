import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { startGame } from '../../../tests/harness';
import './device';
import { keepLog } from '../log';
import { isToldAtOnce, playShare } from '../playShare';
import type { Played } from '../Run';

/** Starts the game, and has its player take this process's share of the walks. */
export async function playWalks(
  take: (number: number, isToldAtOnce: boolean) => Promise<Played>,
): Promise<never> {
  await startGame();
  MirvoFacade.getLogger().setLocalLogSwitch(false); // what is logged stays at hand
  return playShare(async (number) => {
    const walked = await take(number, isToldAtOnce);
    if (isToldAtOnce) console.log(`The game's own log: ${keepLog(`walk-${number}`)}`);
    return walked;
  });
}
