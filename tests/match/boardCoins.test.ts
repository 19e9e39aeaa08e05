import { beforeAll, expect, test } from 'vitest';
import { PlayerStates } from '@/core/const/PublicEnum';
import { Label, world } from '@/engine';
import { member } from '@/match/board/records';
import { EventKickBean } from '@/match/events/EventKickBean';
import { find, startGame, touch, until, wait } from '../harness';
import { board, openMatch, roster } from './play';

beforeAll(startGame, 60_000);

const outOfCoins = (victim: number) => ({
  Num: member(1),
  KickBean: member([
    { KickPlayer: member(0), KickedPlayer: member(victim), CostResult: member(1), AfterBean: member(0) },
  ]),
});

test('a player without coins may stay and watch, or leave; the others are told who is out', async () => {
  await openMatch({ playerNum: 4, names: ['Priya', 'Lucas', '$& {name}', 'Chen'] });
  EventKickBean.DisposeEvent(board(), 0, outOfCoins(2));
  await wait(0.5);
  expect(find('TipsManage/ShowBgText').getComponent(Label)?.text).toContain('$& {name}');
  EventKickBean.DisposeEvent(board(), 0, outOfCoins(0));
  await until(() => find('TopUI').findDeep('_ConfirmBtn')?.activeInTree);
  await touch('TopUI/_ConfirmBtn');
  expect(roster.getPlayerState(0)).toBe(PlayerStates.PS_Watching_Lose);
  EventKickBean.DisposeEvent(board(), 0, outOfCoins(0));
  await wait(1);
  await touch('TopUI/_CancelBtn');
  await until(() => world.sceneName !== 'MainGamePlay');
});
