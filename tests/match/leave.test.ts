import { beforeAll, expect, test, vi } from 'vitest';
import { GameTypes, PlayerStates } from '@/core/const/PublicEnum';
import { windowID } from '@/core/const/windowID';
import { GameManager } from '@/core/scene/GameManager';
import { UIManager } from '@/core/ui/UIManager';
import { EditBox, world } from '@/engine';
import { savedGames } from '@/match/save/savedGames';
import { endMatch } from '@/match/state/turn';
import { AdManager } from '@/rewards/AdManager';
import { find, startGame, touch, until, wait } from '../harness';
import { isShown } from '../windows';
import { game, openMatch, roster } from './play';

beforeAll(startGame, 60_000);

const inSetUp = () => UIManager.getInstance().getCurWindow(windowID.WindowID_OfflineSelectPanel);

async function askToLeave(): Promise<void> {
  await openMatch({ playerNum: 3 });
  await touch('_BtnClose');
  await until(() => isShown(windowID.WindowID_AlertLeaveLocalGamePanel));
  await wait(0.4);
}

/** Writes a name for the save, as the player does. */
function name(text: string): string {
  const box = find('_SavedNameEdit').getComponent(EditBox)!;
  box.edit();
  box.write(text);
  box.endEditing(true);
  return box.text;
}

test('a game is left as the dialog says: kept under a name, or not at all', async () => {
  const names = () => savedGames.list().map(({ game }) => game.savedName);
  await askToLeave();
  await touch('_BtnNo');
  expect(isShown(windowID.WindowID_AlertLeaveLocalGamePanel)).toBe(false);
  await touch('_BtnClose');
  expect(name('')).toBe(game.gameSavedName);
  name('Sunday with Amira');
  await touch('_BtnYes');
  await until(inSetUp);
  expect(names()).toEqual(['Sunday with Amira']);

  await askToLeave();
  expect([find('_Kept').active, find('_Lost').active]).toEqual([true, false]);
  await touch('_CheckBtn');
  expect([find('_Kept').active, find('_Lost').active]).toEqual([false, true]);
  await touch('_BtnYes');
  await until(inSetUp);
  expect(names()).toEqual(['Sunday with Amira']);
});

/** Opens the list; gives the players who can be removed. */
async function removable(): Promise<number[]> {
  await touch('_removeBtn');
  await until(() => isShown(windowID.WindowID_LeavePanel));
  await wait(0.4);
  return [0, 1, 2, 3].filter((index) => find(`LeavePanel/_item${index}/SelectIcon`).activeInTree);
}

test.each(['_BtnNo', 'GoBack'])('the banner under the question goes with it: %s', async (way) => {
  const banner = vi.spyOn(AdManager.getInstance(), 'closeBannerAds');
  await askToLeave();
  banner.mockClear();
  if (way === 'GoBack') world.root.getComponentInChildren(GameManager)?.onKeyDown(way);
  else await touch(way);
  expect([isShown(windowID.WindowID_AlertLeaveLocalGamePanel), banner.mock.calls.length]).toEqual([false, 1]);
});

test('what was asked about a match goes with it', async () => {
  const banner = vi.spyOn(AdManager.getInstance(), 'closeBannerAds');
  await openMatch({ gameType: GameTypes.GT_Computer, playerNum: 2, playerTypes: [1, 2] });
  await touch('_BtnClose');
  await until(() => isShown(windowID.WindowID_Alert));
  banner.mockClear();
  endMatch(game);
  expect([isShown(windowID.WindowID_Alert), banner.mock.calls.length]).toEqual([false, 1]);

  await openMatch({ playerNum: 3 });
  await removable();
  endMatch(game);
  expect(isShown(windowID.WindowID_LeavePanel)).toBe(false);
});

test('people are removed as long as two remain', async () => {
  await openMatch({ playerNum: 4 });
  expect(await removable()).toEqual([0, 1, 2, 3]);
  await touch('LeavePanel/_item1/SelectIcon');
  await wait(0.4);
  await touch('Alert/_CancelBtn');
  expect(roster.getPlayerState(1)).not.toBe(PlayerStates.PS_Leave);
  for (const seat of [1, 0]) {
    await removable();
    await touch(`LeavePanel/_item${seat}/SelectIcon`);
    await wait(0.4);
    await touch('Alert/_ConfirmBtn');
    expect([roster.getPlayerState(seat), isShown(windowID.WindowID_LeavePanel)]).toEqual([
      PlayerStates.PS_Leave,
      false,
    ]);
  }
  expect(find('_removeBtn').active).toBe(false);
});

test('of two people and two computer players only the latter can be removed', async () => {
  await openMatch({ playerNum: 4, playerTypes: [1, 2, 1, 2] });
  expect(await removable()).toEqual([1, 3]);
});
