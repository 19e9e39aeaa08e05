import { beforeAll, expect, test } from 'vitest';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { UIManager } from '@/core/ui/UIManager';
import { Label, world } from '@/engine';
import { member } from '@/match/board/records';
import { EventKickBean } from '@/match/events/EventKickBean';
import { endMatch } from '@/match/state/turn';
import { textAt, wait } from '../harness';
import { board, game } from '../match/play';
import { sitDown, startOnline } from './play';

const windows = UIManager.getInstance();

beforeAll(async () => {
  await sitDown(await startOnline(), 1452, 1);
  // The prizes have opened with the match.
  await wait(4);
}, 60_000);

/** The texts of all labels of a name that are to be seen. */
function texts(name: string): string[] {
  const found: string[] = [];
  world.root.walk((node) => {
    if (node.name === name && node.activeInTree) found.push(node.getComponent(Label)?.text ?? '');
  });
  return found.sort();
}

test.each([
  ['who can pay for the next one', 100, false],
  ['who cannot, and is offered coins', 99, true],
])('a capture shows its coins to a player %s', async (_who, left, isOffered) => {
  Object.assign(game, { kickCostBean: 100, kickRewardBean: 80, firstPoolBean: 20, firstPoolAllBean: 20 });
  expect(windows.GetWindow(windowID.WindowID_PrizePanel)).toBeFalsy();
  MessageCenter.sendMessage(MessageIDS.MsgID_EventKickBean, [1 - game.mySeatId, game.mySeatId, left], false);
  await wait(0.5);
  expect(texts('gold')).toEqual(['+20', '+80', '-100']);
  expect(texts('Amount')).toEqual(['970']);
  await wait(3);
  expect([...texts('gold'), ...texts('Amount')]).toEqual([]);
  expect(Boolean(windows.GetWindow(windowID.WindowID_Alert))).toBe(isOffered);
});

test('who has captured reads his coins first, and then his experience', async () => {
  Object.assign(game, { kickCostBean: 1000, kickRewardBean: 800, firstPoolBean: 0 });
  const exp = () => texts('FX_EXP').filter(Boolean);
  MessageCenter.sendMessage(MessageIDS.MsgID_ShowGetExpAni, [0, { x: 0, y: 0 }, 2], false);
  MessageCenter.sendMessage(MessageIDS.MsgID_EventKickBean, [game.mySeatId, 1 - game.mySeatId, 5000], false);
  await wait(1.8);
  expect([texts('gold'), exp()]).toEqual([['+800', '-1,000'], []]);
  await wait(1.3);
  expect([texts('gold'), exp()]).toEqual([[], ['EXP+2']]);
});

test('who cannot pay for the next one is offered no coins once the match is over', async () => {
  windows.HideWindow(windowID.WindowID_Alert);
  MessageCenter.sendMessage(MessageIDS.MsgID_EventKickBean, [1 - game.mySeatId, game.mySeatId, 99], false);
  endMatch(game);
  await wait(6);
  expect(windows.getCurWindow(windowID.WindowID_Alert)).toBe(false);
});

test('who is out of coins can read why he has lost, though the match is over with it', async () => {
  const capture = { KickPlayer: member(1 - game.mySeatId), KickedPlayer: member(game.mySeatId) };
  const lost = { ...capture, CostResult: member(1), AfterBean: member(0) };
  EventKickBean.DisposeEvent(board(), 0, { Num: member(1), KickBean: member([lost]) });
  endMatch(game);
  await wait(5);
  expect(windows.getCurWindow(windowID.WindowID_Alert)).toBe(true);
  expect(textAt('Alert/_MessageLab')).toContain("don't have enough coins to continue");
});
