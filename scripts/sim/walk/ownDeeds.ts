import type { GameNode } from '@/engine';
import { board, canRoll, choices, dice, game, rules } from '../../../tests/match/play';
import { chance } from './chance';
import type { Deed, Deeds } from './Deed';
import { host } from './device';
import { files } from './files';
import { isPlaying } from './match';
import { offer, tap, touchBackKey } from './screen';
import type { Walk } from './Walk';
import { goHome, isHome } from './wayHome';

/** What is touched: a name, or one of several. */
type Target = string | readonly string[];

/** One touch after the other, as far as they go; some come before the next window stands. */
export function touches(weight: number, ...targets: [Target, ...Target[]]): Deed {
  const [first] = targets;
  return {
    weight,
    isPossible: () => [first].flat().some((name) => offer(name)),
    async does(walk) {
      for (const target of targets) {
        const names = [target].flat().filter((name) => offer(name));
        if (names.length === 0) return;
        await walk.touch(chance.pick(names));
        await walk.pass(chance.pick([0.2, 0.6, 1.5]));
      }
    },
  };
}

const modes = ['InentClasslc/_BtnBg', 'InentPower/_BtnBg'];
const friendsModes = ['FriendPanel/_BtnClassic', 'FriendPanel/_BtnPower'];
const friendsPlayers = ['FriendPanel/_BtnMultiPlayers', 'FriendPanel/_Btn2v2'];

/** What the player does himself: all of it are touches on what he sees. */
export const ownDeeds: Deeds = {
  'goes into a match': touches(5, modes, ['_Btn2Players', '_Btn4Players'], '_BtnStart'),
  'goes to the small map': touches(1, 'InentMiniMap/_BtnBg', '_BtnStart'),
  'opens a team': touches(7, modes, '_Btn2v2', '_BtnStart'),
  "opens a friends' room": touches(7, 'InentFriends/_BtnBg', friendsModes, friendsPlayers, '_BtnStart'),
  'touches anything': { weight: 8, does: (walk) => walk.touchAnything() },
  'touches the arrow': touches(3, '_Top/Left/_BtnClose'),
  'touches the back key': { weight: 1, does: touchBackKey },
  starts: touches(8, ['InviteTeamUpPanel/_BtnStart', '_FbStartBtn']),
  'closes the list of friends': touches(8, 'ReqInvitationPanel/_BtnClose'),
  answers: touches(8, ['Alert/_ConfirmBtn', 'Alert/_SingleBtn', 'Alert/_CancelBtn']),
  'wants another match': touches(10, '_deplayBtn'),
  'leaves the result': touches(2, '_quitBtn'),
  'goes home': { weight: 1, isPossible: () => !isHome(), does: goHome },
  plays: { weight: 5, isPossible: isPlaying, does: play },
  'shares his room': {
    weight: 10,
    isPossible: () => ['_BtnInvite', '_BtnSystemInvite'].some((name) => offer(name)),
    does: share,
  },
};

/** Touches in which somebody at the table must be able to go on. */
const PATIENCE = 35;

/** Some turns of a match. On a device of their own all players are he. */
async function play(walk: Walk): Promise<void> {
  let last = '';
  let idle = 0;
  for (let turn = 0; turn < 40 && isPlaying(); turn++) {
    const isOwn = !game.isOnlineGame() || game.CurSeat === 0;
    const node = game.gameCtrl && board() && isOwn ? nextTouch() : undefined;
    if (node) tap(node);
    const now = `${game.CurSeat} ${game.DiceCount}`;
    idle = node || now !== last ? 0 : idle + 1;
    last = now;
    await walk.pass(0.4);
  }
  // Who waits for a file of his match waits for himself, and a tutorial wants touches of its own.
  const isFree = !game.isOnlineGame() && !game.isGuideGame();
  if (idle > PATIENCE && files.areThere && isFree && isPlaying()) walk.blame('nobody at the table can go on');
}

/** The die, or a token that can be moved. */
function nextTouch(): GameNode | undefined {
  if (canRoll() !== undefined) return dice().throwBtn.node;
  const seat = rules().getCurSeatId();
  const [token = -1] = choices(seat);
  return board().getChess(seat, token)?.node;
}

/** Invites somebody by a link, who comes after a while. */
async function share(walk: Walk): Promise<void> {
  const link = await shareLink(walk);
  if (!link) return;
  await walk.pass(chance.pick([0.2, 3]));
  await walk.attempt('somebody follows his link', () => walk.meet().follow(link));
}

/** Gives the link that leads into his room, where he can share one. */
export async function shareLink(walk: Walk): Promise<string | undefined> {
  if (await walk.touch('_BtnInvite')) await walk.pass(0.8);
  const isShared = (await walk.touch('_BtnSystemInvite')) || (await walk.touch('_BtnFbInvite'));
  const shared = host.calls.findLast(({ method }) => method === 'ShareFriend');
  return isShared ? shared?.args.map(String).findLast((text) => text.includes('?')) : undefined;
}
