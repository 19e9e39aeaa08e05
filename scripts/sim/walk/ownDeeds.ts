import { application } from '@/engine';
import { board, canRoll, choices, dice, game, rules } from '../../../tests/match/play';
import { chance } from './chance';
import type { Deeds } from './Deed';
import { host } from './host';
import { tap } from './screen';
import type { Walk } from './Walk';
import { goHome } from './wayHome';

/** One touch after the other, as far as they go; some come before a window stands. A list names a choice. */
const touches =
  (...names: (string | readonly string[])[]) =>
  async (walk: Walk) => {
    for (const name of names) {
      const isThere = await walk.touch(typeof name === 'string' ? name : chance.pick(name));
      if (!isThere) return;
      await walk.pass(chance.pick([0.2, 0.6, 1.5]));
    }
  };

const modes = ['InentClasslc/_BtnBg', 'InentPower/_BtnBg'];

/** What the player does himself: all of it are touches on what he sees. */
export const ownDeeds: Deeds = {
  'goes into a match': {
    weight: 5,
    where: 'home',
    does: touches(modes, ['_Btn2Players', '_Btn4Players'], '_BtnStart'),
  },
  'goes to the small map': { weight: 1, where: 'home', does: touches('InentMiniMap/_BtnBg', '_BtnStart') },
  'opens a team': { weight: 6, where: 'home', does: touches(modes, '_Btn2v2', '_BtnStart') },
  "opens a friends' room": {
    weight: 6,
    where: 'home',
    does: touches(
      'InentFriends/_BtnBg',
      ['_BtnClassic', '_BtnPower'],
      ['_BtnMultiPlayers', '_Btn2v2'],
      '_BtnStart',
    ),
  },
  'touches anything': { weight: 10, does: (walk) => walk.touchAnything() },
  'touches the arrow': { weight: 4, where: 'away', does: touches('_Top/Left/_BtnClose') },
  'touches the back key': { weight: 2, does: () => application.emit('keydown', 'GoBack') },
  starts: { weight: 8, where: 'away', does: touches(['InviteTeamUpPanel/_BtnStart', '_FbStartBtn']) },
  'closes the list of friends': { weight: 6, where: 'away', does: touches('ReqInvitationPanel/_BtnClose') },
  'says yes': { weight: 4, does: touches(['Alert/_ConfirmBtn', 'Alert/_SingleBtn']) },
  'says no': { weight: 3, does: touches(['Alert/_CancelBtn', 'Alert/_SingleBtn']) },
  'wants another match': { weight: 5, where: 'away', does: touches('_deplayBtn') },
  'leaves the result': { weight: 2, where: 'away', does: touches('_quitBtn') },
  'goes home': { weight: 1, where: 'away', does: goHome },
  plays: { weight: 5, where: 'away', does: play },
  'shares his room': { weight: 7, where: 'away', does: share },
};

/** Some turns of a match, where one runs. */
async function play(walk: Walk): Promise<void> {
  for (let turn = 0; turn < 40 && game.gameStartTime > 0 && !game.isFinishGame; turn++) {
    if (game.gameCtrl && board() && game.CurSeat === 0) {
      const seat = rules().getCurSeatId();
      const [token = -1] = choices(seat);
      const node = canRoll() === 0 ? dice().throwBtn.node : board().getChess(seat, token)?.node;
      if (node) tap(node);
    }
    await walk.pass(0.4);
  }
}

/** Invites somebody by a link, who comes after a while. */
async function share(walk: Walk): Promise<void> {
  await walk.touch('InviteTeamUpPanel/Partner/_BtnInvite');
  await walk.pass(0.6);
  const isShared = (await walk.touch('_BtnSystemInvite')) || (await walk.touch('_BtnFbInvite'));
  const shared = host.calls.findLast(({ method }) => method === 'ShareFriend');
  if (!isShared || !shared) return;
  await walk.pass(chance.pick([0.2, 3]));
  const link = String(shared.args.findLast((text) => String(text).includes('?')) ?? '');
  walk.attempt('somebody follows his link', () => walk.meet().follow(link));
}
