import { beforeAll, expect, test, vi } from 'vitest';
import { GameTypes } from '@/core/const/PublicEnum';
import { windowID } from '@/core/const/windowID';
import { UIManager } from '@/core/ui/UIManager';
import { Label } from '@/engine';
import { AdManager } from '@/rewards/AdManager';
import { find, startGame, time, touch, until, wait } from '../harness';
import { answer, tap } from '../lobby/visit';
import { canRoll, game, openMatch, roll, roster } from './play';

const ads = AdManager.getInstance();
const label = () => find('_WatchCDTime').getComponent(Label)?.text;
const isAsked = () => UIManager.getInstance().GetWindow(windowID.WindowID_AdConfirmAlert) !== null;
const items = () => {
  const self = roster.GetSelfInfo()!;
  return [self.ControlCast, self.DoubleCast, self.AvoidKick];
};

beforeAll(async () => {
  vi.spyOn(ads, 'isSupport').mockReturnValue(true);
  vi.spyOn(ads, 'isFilterAds').mockReturnValue(true);
  vi.spyOn(ads, 'showAds').mockImplementation((_place, rewarded) => rewarded());
  await startGame();
}, 60_000);

const open = () =>
  openMatch({ playerNum: 2, gameType: GameTypes.GT_PropsComputer, playerTypes: [1, 2], robotLevel: [1, 1] });

test('a video brings one of each item, five times a day and with longer and longer pauses', async () => {
  await open();
  const had = items();
  for (const [watched, pause] of [1, 2, 3, 5].entries()) {
    expect(label()).toBe('Items+1');
    await tap('_BtnWatchedAd');
    await tap('AdConfirmAlert/_ConfirmBtn');
    expect(items()).toEqual(had.map((count) => count + watched + 1));
    expect(await answer('_BtnWatchedAd')).toBe('Please try again later.');
    await wait(1);
    expect(label()).toMatch(`0${pause - 1}:5`);
    time.advance(pause * 60_000);
    await wait(1);
  }
  await tap('_BtnWatchedAd');
  await tap('AdConfirmAlert/_ConfirmBtn');
  time.advance(60_000);
  await wait(1);
  expect(await answer('_BtnWatchedAd')).toBe('Come back for more rewards tomorrow.');
});

test('it is offered by itself once a day, while the computer plays', async () => {
  time.advance(86_400_000);
  await open();
  // Not over what he looks at, such as the explanation of an item.
  await until(() => canRoll() === 0);
  game.GMDiceCount = 1;
  await touch('ThrowDice');
  await tap('_Item0');
  await until(() => game.CurSeat !== 0);
  await wait(0.5);
  expect(isAsked()).toBe(false);
  UIManager.getInstance().HideWindow(windowID.WindowID_PropsUsedExplainPanel);
  await until(isAsked);
  await tap('AdConfirmAlert/btn_Close');
  await open();
  await roll(0, 1);
  await wait(5);
  expect(isAsked()).toBe(false);
});
