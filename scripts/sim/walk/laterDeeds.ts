import { SceneManager } from '@/core/scene/SceneManager';
import { game } from '../../../tests/match/play';
import { chance } from './chance';
import type { Deeds } from './Deed';
import { host } from './device';
import { files } from './files';
import { isSearching } from './match';
import { ownDeeds, touches } from './ownDeeds';
import { offer, touchBackKey } from './screen';
import type { Walk } from './Walk';

/** What leads somewhere, and can be thought better of. */
const ways = [
  'goes into a match',
  'opens a team',
  "opens a friends' room",
  'starts',
  'wants another match',
  'answers',
  'plays on his own',
];

/** What the tutorial has somebody touch. */
const lessons = ['NextBtn', 'Item0', 'Item1', 'Item2', 'Dice5', 'ThrowDice', 'Chess', '_BtnGreat'];

/** What is met by who has played for longer. */
export const laterDeeds: Deeds = {
  'plays on his own': touches(
    4,
    'InentOffline/_BtnBg',
    ['_Local', '_Computer'],
    ['_BtnClassic', '_BtnPower'],
    ['_P2', '_P3', '_P4', '_P5', '_P6'],
    '_EnterGame',
  ),
  'goes on with a saved game': touches(1, 'InentOffline/_BtnBg', '_Local', '_LoadGameBtn', '_LoadBtn'),
  'tries another mode': touches(10, 'AlertForABtest/_TryBtn'),
  'plays with new coins': touches(10, '_BtnStartGame'),
  'learns to use items': {
    weight: 2,
    isPossible: () => offer('InentPower/_BtnBg') !== undefined,
    does: learn,
  },
  'thinks better of it': { weight: 6, does: turnBack },
  'leaves a search with the back key': { weight: 5, isPossible: isSearching, does: leaveByKey },
  'undoes a roll': touches(6, 'UndoNode/_UndoBtn'),
  'follows an old link': {
    weight: 3,
    isPossible: ({ links }) => links.length > 0,
    async does(walk) {
      host.pause();
      await walk.rest(1);
      host.openLink(chance.pick(walk.links));
      host.resume();
    },
  },
  'a file does not come': {
    weight: 3,
    isPossible: () => files.areThere,
    does(walk) {
      const path = chance.pick(files.parts.filter((path) => !isAtHand(path)));
      walk.say(`  ${path}`);
      files.hold(path);
    },
  },
  'the file comes': { weight: 6, isPossible: () => !files.areThere, does: () => files.bring() },
};

/** No match opens without its board and its seats, and what has come once stays until the game ends. */
function isAtHand(path: string): boolean {
  if (SceneManager.getDestination() !== SceneManager.Game_Scene_Name) return false;
  return [game.gamePanelName, game.playerManagerName].some((name) => path === `prefabs/${name}`);
}

/** The tutorial lets him touch only what comes next, and leads into a match. */
async function learn(walk: Walk): Promise<void> {
  for (const name of ['InentPower/_BtnBg', '_BtnNewGift', '_PlayBnt']) {
    await walk.touch(name);
    await walk.pass(1);
  }
  for (let turn = 0; turn < 90 && game.isGuideGame(); turn++) {
    const next = lessons.filter((name) => offer(name));
    if (next.length > 0) await walk.touch(chance.pick(next));
    await walk.pass(0.6);
  }
}

/** What the arrow does, the back key does as well, once nothing lies above the board. */
async function leaveByKey(walk: Walk): Promise<void> {
  // Where something is asked first, the key has done what it can.
  const isWaiting = () => isSearching() && !offer('Alert') && !offer('AutoAlert');
  for (let presses = 0; presses < 3 && isWaiting(); presses++) {
    walk.say('  touches the back key');
    touchBackKey();
    await walk.pass(0.6);
  }
  if (!isWaiting() || !walk.isLineGood) return;
  await walk.touch('_Top/Left/_BtnClose');
  await walk.pass(1);
  if (!isSearching()) walk.blame('the arrow leaves a search, and the back key does not');
}

/** The back key at any moment of the way into something. */
async function turnBack(walk: Walk): Promise<void> {
  const deeds = { ...ownDeeds, ...laterDeeds };
  const open = ways.filter((name) => deeds[name]?.isPossible?.(walk));
  if (open.length > 0) {
    const name = chance.pick(open);
    walk.say(`  ${name}`);
    await deeds[name]?.does(walk);
  }
  for (let presses = chance.pick([1, 1, 2, 3]); presses > 0; presses--) {
    await walk.pass(chance.pick([0.2, 0.4, 1, 2.4]));
    walk.say('  touches the back key');
    touchBackKey();
  }
}
