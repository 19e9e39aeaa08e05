import { GameTypes } from '@/core/const/PublicEnum';
import { FriendsPlay } from '../../../server/game/rooms';
import { game } from '../../../tests/match/play';
import type { Companion } from './Companion';
import { chance } from './chance';
import type { Deed, Deeds } from './Deed';
import { host } from './device';
import { isSearching } from './match';
import type { Walk } from './Walk';

/** Somebody opens a room or a team, and asks the player to come: by a link, or in the game. */
const invites = (open: (owner: Companion) => string) => async (walk: Walk) => {
  const owner = walk.meet();
  const text = open(owner);
  if (chance.is(0.5)) {
    const link = `https://pages.example/share.html?${text}`;
    walk.links.push(link);
    host.pause();
    await walk.rest(1);
    host.openLink(link);
    host.resume();
  } else {
    const friend = walk.meet().connect('/hall');
    walk.befriend(friend);
    friend.invite(walk.uin, text);
    await walk.pass(1);
    await walk.touch('ResInvitationPanel/_BtnAccept');
  }
};

/** One of those who are in a room does something. */
function some(weight: number, work: (other: Companion) => void): Deed {
  const present = ({ others }: Walk) => others.filter(({ isInRoom }) => isInRoom);
  return {
    weight,
    isPossible: (walk) => present(walk).length > 0,
    does: (walk) => work(chance.pick(present(walk))),
  };
}

const ownerAmong = ({ others }: Walk) => others.findLast(({ isOwner, isInRoom }) => isOwner && isInRoom);

/** What friends and strangers do. */
export const othersDeeds: Deeds = {
  'a friend opens a room': {
    weight: 6,
    does: invites((owner) => owner.openRoom(chance.pick(Object.values(FriendsPlay)))),
  },
  'a friend opens a team': {
    weight: 6,
    does: invites((owner) =>
      owner.openTeam(chance.pick([GameTypes.GT_TeamUpOnline, GameTypes.GT_TeamPropsOnline])),
    ),
  },
  'the owner starts': {
    weight: 8,
    isPossible: (walk) => ownerAmong(walk) !== undefined,
    does: (walk) => ownerAmong(walk)?.goOn(),
  },
  'somebody is ready': some(3, (other) => other.beReady()),
  'somebody leaves': some(5, (other) => other.standUp()),
  'somebody loses his line': some(3, (other) => other.disconnect()),
  'strangers search, too': {
    weight: 8,
    isPossible: isSearching,
    does: (walk) => {
      for (const _ of [1, 2]) walk.meet().search(game.sceneId);
    },
  },
};
