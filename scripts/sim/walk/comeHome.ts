import { world } from '@/engine';
import { servers } from '../../../tests/login/hosts';
import { game } from '../../../tests/match/play';
import { files } from './files';
import { isPlaying } from './match';
import { ownDeeds } from './ownDeeds';
import { textsOf } from './screen';
import { leftOver } from './truth';
import type { Walk } from './Walk';
import { goHome } from './wayHome';

/** Coins for any of the lower stakes. */
const ENOUGH = 20_000;

/** The line is good again, everybody leaves, and he goes home: nothing may be left of where he has been. */
export async function comeHome(walk: Walk): Promise<void> {
  walk.say('the line is good again');
  await files.bring();
  Object.assign(servers, { isOnline: true, lineDelay: 10 });
  await walk.pass(8);
  await goHome(walk);
  for (const other of walk.others.splice(0)) await walk.attempt('farewell', () => other.standUp());
  await walk.pass(70);
  // Who plays without an account owns nothing, and meets no strangers.
  if (walk.faults.length > 0 || walk.uin === 0) return;
  for (const fault of leftOver(walk)) walk.blame(fault);
  await playAgain(walk);
}

/** He has so many coins now; with those that he is given when nothing else is said he can pay whatever he is offered. */
export function own({ uin }: Walk, coins = ENOUGH): void {
  if (servers.servers.accounts.get(uin)?.held !== 0) return;
  servers.servers.accounts.change([uin], (account) => {
    account.coins = coins;
  });
  servers.servers.hall.tellCoins(uin);
}

/** The next match begins as any other; who is still held by his last one is led back to that. */
async function playAgain(walk: Walk): Promise<void> {
  walk.say('plays again');
  own(walk);
  await goHome(walk); // what welcomes him may have come meanwhile
  await ownDeeds['goes into a match']?.does(walk);
  const hasBegun = () => isPlaying() && game.CurSeat >= 0 && game.gameCtrl;
  for (let gone = 0; gone < 40 && !hasBegun(); gone++) {
    if (walk.isHeld) await walk.touch('Alert/_ConfirmBtn');
    await walk.pass(1);
  }
  if (!hasBegun()) walk.blame(`no further match begins: ${textsOf(world.root).slice(0, 300)}`);
  await goHome(walk);
}
