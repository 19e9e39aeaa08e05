import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { LoginType, TriggerSceneType } from '@/core/const/PublicEnum';
import { windowID } from '@/core/const/windowID';
import { DataModelManager } from '@/core/model/DataModelManager';
import { LocalManager } from '@/core/storage/LocalManager';
import { environment, input } from '@/engine';
import { NewDiBaoModel } from '@/lobby/coins/NewDiBaoModel';
import { AdManager } from '@/rewards/AdManager';
import type { GameServers } from '../gameServers';
import { find, textAt, until, wait } from '../harness';
import { tap } from '../lobby/visit';
import { game } from '../match/play';
import { isShown } from '../windows';
import {
  coinsOf,
  leave,
  leaveEarly,
  nearTheEnd,
  playOn,
  result,
  sitDown,
  startOnline,
  touchResult,
} from './play';

const ads = AdManager.getInstance();
let net: GameServers;

beforeAll(async () => {
  environment.system = 'android';
  net = await startOnline();
  // No match brings him to another level, which would come first.
  own({ experience: 5000 });
}, 60_000);
beforeEach(() => {
  vi.spyOn(ads, 'isSupport').mockReturnValue(true);
  vi.spyOn(ads, 'isFilterAds').mockReturnValue(true);
  vi.spyOn(ads, 'showAds').mockImplementation((_place, rewarded) => rewarded());
});
afterEach(() => vi.restoreAllMocks());

function own(things: { experience?: number; coins?: number }): void {
  net.servers.accounts.change([Number(game.userUin)], (account) => void Object.assign(account, things));
}

/**
 * Plays a match of two that this player wins or loses, and looks at his result for some seconds. The hall's answers
 * take `delay` ms from the last moves on.
 */
async function play(wins: boolean, looksOn = 3, delay = 0): Promise<void> {
  const players = await sitDown(net, 1452, 1);
  const [near, far] = [
    [56, 56, 56, 50],
    [-1, -1, -1, 0],
  ];
  await nearTheEnd(net, players, (seat) => ((seat === game.mySeatId) === wins ? near : far) as number[]);
  net.servers.hall.switches.delay = delay;
  while (!game.isFinishGame) await playOn(players);
  await until(result);
  await wait(looksOn);
}

async function tapTwice(path: string): Promise<void> {
  const { x, y } = find(path).middle;
  for (let i = 0; i < 2; i++) {
    await wait(0.1);
    input.down(1, x, y);
    input.up(1, x, y);
  }
  await wait(1);
}

test('after a match the player is asked once a day whether he wants coins for a video', async () => {
  await play(true);
  expect([isShown(windowID.WindowID_AdConfirmAlert), textAt('AdConfirmAlert/_Text')]).toEqual([
    true,
    'Watch ads to get 1000 coins.',
  ]);
  // A double tap, here and on the button beside his opponent, closes nothing else.
  await tapTwice('AdConfirmAlert/btn_Close');
  await tapTwice('GameOver/Player1/showPlayerInfo');
  expect(textAt('GameOver/_AdRewaredText')).toBe('+1,000');
  const had = coinsOf(net);
  await tap('GameOver/_BtnOverWatchedAd');
  await tap('AdConfirmAlert/_ConfirmBtn');
  await until(() => isShown(windowID.WindowID_ReceiveAward));
  await tap('ReceiveAwardPanel/_BtnGreat');
  await wait(1);
  expect([coinsOf(net) - had, textAt('GameOver/_AdGetRewardText')]).toEqual([1000, '+1,000']);
  expect(DataModelManager.getModel('PersonalInfoModel').Bean).toBe(had + 1000);
  await leave();

  await play(false);
  expect([isShown(windowID.WindowID_AdConfirmAlert), textAt('GameOver/_AdRewaredText')]).toEqual([
    false,
    '+500',
  ]);
  // The servers are back only when he has left the match.
  let reward = () => {};
  vi.mocked(ads.showAds).mockImplementation((_place, rewarded) => {
    reward = rewarded;
  });
  const before = coinsOf(net);
  await tap('GameOver/_BtnOverWatchedAd');
  await tap('AdConfirmAlert/_ConfirmBtn');
  await leave();
  reward();
  await wait(1);
  expect([coinsOf(net), DataModelManager.getModel('PersonalInfoModel').Bean]).toEqual([
    before + 500,
    before + 500,
  ]);
}, 120_000);

test('who goes on tapping beside his result closes it, also right after another touch', async () => {
  await play(false);
  const button = find('GameOver/Player0/showPlayerInfo').middle;
  const beside = { x: button.x, y: button.y + 560 };
  const open: boolean[] = [];
  for (const { x, y } of [button, beside, beside, beside]) {
    await wait(0.2);
    input.down(1, x, y);
    input.up(1, x, y);
    open.push(isShown(windowID.WindowID_GameOver));
  }
  await leaveEarly();
  expect(open).toEqual([true, true, true, false]);
}, 60_000);

test('who has lost nearly all is offered relief instead', async () => {
  own({ coins: 700 });
  DataModelManager.getModel('PersonalInfoModel').Bean = 700;
  // At his login he still had enough.
  NewDiBaoModel.openPanel(TriggerSceneType.TRIGGER_SCENE_LOGIN_TYPE);
  await wait(1);
  await play(false);
  expect(isShown(windowID.WindowID_DiBaoPanel)).toBe(true);
  await tap('DiBaoPanel/btn_Close');
  await wait(2);
  expect(result()).toBeTruthy();
  await leave();
  expect(net.errors).toEqual([]);
}, 120_000);

test('the third win in a row is told to others before the player is asked to rate the game', async () => {
  own({ coins: 5000 });
  DataModelManager.getModel('PersonalInfoModel').Bean = 5000;
  game.userLoginType = LoginType.GuestLogin;
  for (const _win of [1, 2]) LocalManager.setPlayerStreak(game.userUin ?? 0);
  vi.spyOn(DataModelManager.getModel('ShowAssessModel'), 'isCanShowGooglePlay').mockReturnValue(true);
  await play(true, 1.8);
  const { WindowID_ShareGamePanel, WindowID_AssessPanel } = windowID;
  const shown = () => [isShown(WindowID_ShareGamePanel), isShown(WindowID_AssessPanel)];
  expect(shown()).toEqual([false, false]); // the result alone
  await wait(1);
  expect(shown()).toEqual([true, false]);
  await tap('ShareGamePanel/_BackBtn');
  expect(shown()).toEqual([false, true]);
  await tap('AssessPanel/_BtnLater');
  expect(shown()).toEqual([false, false]);
  await leave();
}, 120_000);

test('a new level is celebrated after the next match when the player has not waited for it', async () => {
  own({ coins: 5000, experience: 0 });
  await play(true, 0.5);
  await leave();
  await play(true);
  if (isShown(windowID.WindowID_ShareGamePanel)) await tap('ShareGamePanel/_BackBtn');
  expect(isShown(windowID.WindowID_LevelUpPanel)).toBe(true);
  await tap('LevelUpPanel/btn_Close');
  await leave();
}, 120_000);

test('the video is also offered when the hall tells of it only after the result', async () => {
  const offer = () => find('GameOver/_GameOverAdNode').activeInTree;
  await play(false, 0, 4000);
  expect(offer()).toBe(false);
  net.servers.hall.switches.delay = 0;
  await until(offer);
  await leave();
}, 120_000);

test.each([
  ['an offer to stay', 5000, 0, windowID.WindowID_AlertForABtest],
  ['relief', 1700, 3, windowID.WindowID_DiBaoPanel],
])(
  'who plays again before the hall has answered does not find %s over his next match',
  async (_what, coins, looksOn, id) => {
    own({ coins });
    DataModelManager.getModel('PersonalInfoModel').Bean = coins;
    await play(false, looksOn, 3000);
    await touchResult('deplayBtn');
    await wait(8);
    expect(isShown(id)).toBe(false);
    net.servers.hall.switches.delay = 0;
    await leaveEarly();
  },
  60_000,
);
