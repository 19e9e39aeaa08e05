import { DataModelManager } from '@/core/model/DataModelManager';
import { SceneManager } from '@/core/scene/SceneManager';
import { type GameNode, world } from '@/engine';
import { pathOf } from '../../../tests/harness';
import { takeNewDevice } from '../../../tests/login/hosts';
import { board, game, roster } from '../../../tests/match/play';
import { isInLobby } from '../../../tests/online/play';
import { chance } from '../walk/chance';
import { isPlaying } from '../walk/match';
import { ownDeeds } from '../walk/ownDeeds';
import { offer, offers, tap, textsOf } from '../walk/screen';
import type { Walk } from '../walk/Walk';
import { look } from './look';

/** Something that a player does, which begins in the lobby. It gives what he sees at its end. */
export interface Trip {
  name: string;
  go(walk: Walk): Promise<Set<string>>;
}

/** What is seen of a match that does not begin, or a login that does not end. */
export const NOT_THERE = 'he does not get there';

/** Seconds that he gives the game after each touch. */
const GLANCE = 1.6;
/** Seconds after which a match has begun, or a login ended, if it ever does. */
const PATIENCE = 40;

// Matches

/** Each mode, by the touches that lead into it. */
const modes: { readonly [name: string]: readonly string[] } = {
  computers: ['InentOffline/_BtnBg', 'Tabs/_Computer', 'ComputerPanel/_P4', 'ComputerPanel/_EnterGame'],
  'one device': ['InentOffline/_BtnBg', 'Tabs/_Local', 'Offline2Panel/_P3', 'Offline2Panel/_EnterGame'],
  'six places': ['InentOffline/_BtnBg', 'Tabs/_Local', 'Offline2Panel/_P6', 'Offline2Panel/_EnterGame'],
  strangers: ['InentClasslc/_BtnBg', '_Btn2Players', '_BtnStart'],
  items: ['InentPower/_BtnBg', '_Btn4Players', '_BtnStart'],
  'small board': ['InentMiniMap/_BtnBg', 'MiniMapPanel/_BtnStart'],
  partners: ['InentClasslc/_BtnBg', '_Btn2v2', '_BtnStart'],
  friends: ['InentFriends/_BtnBg', 'FriendPanel/_BtnClassic', 'FriendPanel/_BtnMultiPlayers', '_BtnStart'],
};

const hasBegun = () => isPlaying() && game.CurSeat >= 0;
const isGathering = () =>
  ['InviteTeamUpPanel', 'FriendInvitePanel', 'ReqInvitationPanel'].some((window) => offer(window));

/** Goes into a match, or to where friends are awaited, and plays some turns. */
const match = (mode: string): Trip => ({
  name: `a match: ${mode}`,
  async go(walk) {
    for (const name of modes[mode] ?? []) {
      await walk.touch(name);
      await walk.pass(GLANCE / 2);
    }
    for (let gone = 0; gone < PATIENCE && !hasBegun() && !isGathering(); gone++) {
      await walk.touch('Alert/_ConfirmBtn'); // to go on with the last one, for instance
      await walk.pass(1);
    }
    const seen = hasBegun() ? table() : new Set([isGathering() ? 'a room' : NOT_THERE]);
    await ownDeeds.plays?.does(walk);
    return seen;
  },
});

/** What a match is like, whoever plays it. */
function table(): Set<string> {
  const { gameType, playerNum, stake } = game;
  const seats = roster
    .players()
    .map(({ seatId, TeamCode }) => `seat ${seatId} of ${TeamCode}: ${board().getPlayerChess(seatId).length}`);
  return new Set([
    `type ${gameType}`,
    `${playerNum} players`,
    `stake ${game.isOnlineGame() && stake}`,
    ...seats,
  ]);
}

// Windows

/** What a touch is for, whatever is counted there. */
const keyOf = (node: GameNode) => `${pathOf(node)} ${textsOf(node).replace(/\d+/g, '#').slice(0, 24)}`;
/** What leads out of the windows, or can be done only once. */
const AWAY = /close|return|quit|logout|delete|_FbButton|_BtnBg|_BtnStart|_EnterGame/i;

/** Touches what a window of the lobby offers, and then something in it: the same things each time. */
function windows(): Trip {
  const touches: string[] = [];
  return {
    get name() {
      return `windows: ${touches.map((key) => key.split('/').slice(-2).join('/')).join(', ')}`;
    },
    async go(walk) {
      const isFirst = touches.length === 0;
      const steps = isFirst ? chance.pick([1, 2, 2, 3]) : touches.length;
      for (let step = 0; step < steps; step++) {
        const known = offers().filter(({ name }) => !AWAY.test(name));
        if (isFirst) touches.push(keyOf(chance.pick(known)));
        const node = known.findLast((one) => keyOf(one) === touches[step]);
        walk.say(`touches ${touches[step]}${node ? '' : ', which is not there'}`);
        if (node) tap(node);
        await walk.pass(GLANCE);
      }
      return look();
    },
  };
}

// Logins

const asGuest = ['_BtnMore', '_BtnMoreGuestLogin', '_BtnMoreGuest'];

/** Opens the game anew: as who is known here, or as somebody new. */
const login = (isNew: boolean): Trip => ({
  name: isNew ? 'a first login' : 'a login',
  async go(walk) {
    if (isNew) {
      DataModelManager.getModel('SessionModel').clearUserInfo();
      takeNewDevice(`another one, ${chance.upTo(1)}`);
    }
    world.loadScene(SceneManager.LoginApp_Scene_Name, () => {});
    await walk.pass(2 * GLANCE);
    for (const name of isNew ? asGuest : []) {
      await walk.touch(name);
      await walk.pass(GLANCE);
    }
    for (let gone = 0; gone < PATIENCE && !isInLobby(); gone++) await walk.pass(1);
    return new Set([isInLobby() ? `in ${world.sceneName}` : NOT_THERE]);
  },
});

/** A trip for a number. */
export function tripOf(number: number): Trip {
  const kind = number % 10;
  if (kind === 0) return login(false);
  if (kind === 5) return login(true);
  return kind % 3 === 0 ? match(chance.pick(Object.keys(modes))) : windows();
}
