import { isDeepStrictEqual } from 'node:util';
import { LoginType } from '@/core/const/PublicEnum';
import { DataModelManager } from '@/core/model/DataModelManager';
import { LocalManager } from '@/core/storage/LocalManager';
import { currentTable, textOf } from '@/text';
import { asGuest, good, tryLogin } from '../../../tests/login/hosts';
import { look } from '../../../tests/weeks/look';
import type { Walk } from './Walk';
import { goHome } from './wayHome';

/** Seconds in which a game that has just opened is told all. */
const OPENING = 5;
/** More than it opens by itself in a day. */
const SPINS = 99;

/** Who has come home opens the game anew with the same account: it must show what the open one shows. */
export async function openAnew(walk: Walk): Promise<void> {
  const session = DataModelManager.getModel('SessionModel');
  // How long something lasts is told in the words of each language, and a friend's login is not tried here.
  if (currentTable() !== 'English' || session.userLoginType !== LoginType.GuestLogin) return;
  await goHome(walk);
  LocalManager.setAutoShowSpinOnlyOne(SPINS);
  const open = await look();
  walk.say('opens the game anew');
  session.clearUserInfo();
  await tryLogin('LoginApp', good, asGuest);
  await walk.pass(OPENING);
  // What others have reached since the login is not told to an open game.
  const { popups, _BtnFriends, _BtnRankList, ...fresh } = await look();
  // Each login has news and gifts of its own; the calendar comes once a day, and then nobody forgets it.
  const calendar = textOf('DailyBonus.Lobby_Bonus_title');
  if (popups.some((text) => text.startsWith(calendar))) walk.blame(`only a new game opens "${calendar}"`);
  for (const [place, texts] of Object.entries(fresh)) {
    if (isDeepStrictEqual(texts, open[place])) continue;
    const [here, there] = [open[place], texts].map((told) => told?.join(' | '));
    walk.blame(`${place}: an open game shows\n    ${here}\n  and a new one\n    ${there}`);
  }
}
