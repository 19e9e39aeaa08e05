/*
 * Plays the team lesson from its first hint to the real game that follows, by touches alone. Hints
 * and rolls alternate in a fixed order, and every step waits until the game is ready for it.
 */
import { beforeAll, expect, test } from 'vitest';
import { GameTypes } from '@/core/const/PublicEnum';
import { windowID } from '@/core/const/windowID';
import { UIManager } from '@/core/ui/UIManager';
import { Label } from '@/engine';
import { find, startGame, touch, until } from '../harness';
import { canRoll, dice, game, openMatch, places } from './play';

beforeAll(startGame);

test('the lesson in teams is played to its end, and leads into a real game', async () => {
  await openMatch({ gameType: GameTypes.GT_TeamGide, playerNum: 4, teamCodes: [1, 2, 1, 2] });
  const hint = async (text: string) => {
    // The text is read only once the button is there, when the hint is up.
    await until(() => find('_NextBtn').activeInTree);
    expect(find('_ShowDetail').getComponent(Label)?.text).toContain(text);
    await touch('_NextBtn');
  };
  const roll = async () => {
    // Seat 0 is the player, so a 0 means that it is his turn.
    await until(() => canRoll() === 0);
    await touch(dice().throwBtn.node);
  };
  await hint('your teammate');
  await hint('your opponent');
  await roll();
  await hint('can sit together');
  expect(places(0)[3]).toBe(50);
  await roll();
  await hint('Help your teammate');
  await roll(); // the partner's token, then everybody else by himself
  await roll();
  await roll();
  await until(() => UIManager.getInstance().GetWindow(windowID.WindowID_Direction));
  // 56 is the end of the path: the partner has all tokens home.
  expect(places(2)).toEqual([56, 56, 56, 56]);
  await touch('DirectionPanel/_YesBtn');
  await until(
    () => game.gameType === GameTypes.GT_TeamUpLocal && game.gameCtrl?.gamePanel && canRoll() === 0,
  );
});
