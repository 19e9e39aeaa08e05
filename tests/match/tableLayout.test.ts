/*
 * Checks that the seats find room around the board in windows of several shapes. tableLayout takes
 * no arguments: it goes by the window in environment and the game type in the model, so both are
 * set before each call.
 */
import '../harness';
import { afterEach, expect, test } from 'vitest';
import { GameTypes } from '@/core/const/PublicEnum';
import { DataModelManager } from '@/core/model/DataModelManager';
import { environment, screen } from '@/engine';
import { tableLayout } from '@/match/state/tableLayout';
import '@/models';

const PORTRAIT = 64;

// The window is shared state, so the usual portrait size is put back after each case.
afterEach(() => Object.assign(environment, { windowWidth: 720, windowHeight: 1280 }));

test.each([
  ['a phone', 390, 844, false],
  ['a tablet', 768, 1024, false],
  ['a square window', 900, 900, false],
  ['a phone held sideways', 844, 390, true],
  ['a screen of 4 to 3', 1024, 768, true],
  ['a laptop', 1280, 800, true],
])('on %s every seat stands beside the board and inside the window', (_, width, height, isWide) => {
  Object.assign(environment, { windowWidth: width, windowHeight: height });
  for (const gameType of [GameTypes.GT_Local, GameTypes.GT_FiveLocal, GameTypes.GT_SixLocal]) {
    DataModelManager.getModel('GameInfoModel').gameType = gameType;
    const { board, seat, places } = tableLayout();
    expect(board > 1).toBe(isWide);
    // The square board reaches to its corners, the others are round.
    const isSquare = places.length === 4;
    for (const { x, y } of places) {
      // A seat at (400, 100) is 400 away from a square board's centre, but about 412 from a round
      // one's.
      const out = isSquare ? Math.max(Math.abs(x), Math.abs(y)) : Math.hypot(x, y);
      expect(out).toBeGreaterThan((isSquare ? 350 : 330) * board + PORTRAIT * seat);
      // Places are measured from the middle of the screen, hence the half.
      expect(Math.abs(x) + PORTRAIT * seat).toBeLessThan(screen.width / 2);
      expect(Math.abs(y) + PORTRAIT * seat).toBeLessThan(screen.height / 2);
    }
  }
});
