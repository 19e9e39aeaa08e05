import { GameTypes } from '@/core/const/PublicEnum';
import { FriendsPlay } from '../../../server/game/rooms';
import { game } from '../../../tests/match/play';
import type { Companion } from './Companion';
import { chance } from './chance';
import type { Deeds } from './Deed';
import { host } from './host';
import type { Walk } from './Walk';

/** Somebody opens a room or a team, and asks the player to come: by a link, or in the game. */
const invites = (open: (owner: Companion) => string) => async (walk: Walk) => {
  const owner = walk.meet();
  const text = open(owner);
  if (chance.is(0.5)) {
    host.pause();
    await walk.rest(1);
    host.openLink(`https://pages.example/share.html?${text}`);
    host.resume();
  } else {
    const friend = walk.meet().connect('/hall');
    walk.befriend(friend);
    friend.invite(walk.uin, text);
    await walk.pass(1);
    await walk.touch('ResInvitationPanel/_BtnAccept');
  }
};

const some = (work: (other: Companion) => void) => (walk: Walk) => {
  if (walk.others.length > 0) work(chance.pick(walk.others));
};

/** What friends and strangers do. */
export const othersDeeds: Deeds = {
  'a friend opens a room': {
    weight: 6,
    where: 'home',
    does: invites((owner) => owner.openRoom(chance.pick(Object.values(FriendsPlay)))),
  },
  'a friend opens a team': {
    weight: 6,
    where: 'home',
    does: invites((owner) =>
      owner.openTeam(chance.pick([GameTypes.GT_TeamUpOnline, GameTypes.GT_TeamPropsOnline])),
    ),
  },
  'the owner starts': { weight: 6, does: ({ others }) => others.findLast(({ isOwner }) => isOwner)?.goOn() },
  'somebody is ready': { weight: 3, does: some((other) => other.beReady()) },
  'somebody leaves': { weight: 4, does: some((other) => other.standUp()) },
  'somebody loses his line': { weight: 3, does: some((other) => other.disconnect()) },
  'strangers search, too': {
    weight: 5,
    where: 'away',
    does: (walk) => {
      const isSearched = game.isOnlineGame() && !game.isPrivateRoom();
      for (const _ of isSearched ? [1, 2] : []) walk.meet().search(game.sceneId);
    },
  },
};
