import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { PLAYER_TYPE } from '@/core/const/ConstDefine';
import { GameTypes } from '@/core/const/PublicEnum';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { GameManager } from '@/core/scene/GameManager';
import { moderator } from '@/core/ui/moderator';
import { UIManager } from '@/core/ui/UIManager';
import { application, input, Label, world } from '@/engine';
import type { PropsOfflineCtrl } from '@/match/power/rules/PropsOfflineCtrl';
import { find, seed, startGame, touch, until, wait } from '../harness';
import {
  board,
  canRoll,
  choices,
  choose,
  dice,
  game,
  openMatch,
  place,
  places,
  roll,
  roster,
  rules,
} from './play';

const [LUCKY, DOUBLE, CONTROL, SHIELD] = [1, 2, 3, 4] as const;
const { PT_NORMAL, PT_ROBOT } = PLAYER_TYPE;

beforeAll(startGame);
beforeEach(() => seed(7));

const items = () => roster.specialPropsPoint;
const view = () => (rules() as unknown as PropsOfflineCtrl).propsCom!;

/** Opens a match whose items lie on the board. */
async function openPower(gameType: GameTypes, playerNum: number, more = {}): Promise<void> {
  await openMatch({ gameType, playerNum, ...more });
  await until(() => items().size > 0);
}

/** Puts one item on a square, and none elsewhere. */
function onlyItem(kind: number, square: number): void {
  roster.specialPoint = [square];
  game.ItemPosInfo = [{ ItemPos: square, ItemID: kind, ItemType: kind }];
  view().hideItems();
  view().initPropsItem();
}

/** Gives a seat items, and lets its bar know. */
function give(seat: number, kind: number, count: number): void {
  roster.getPlayer(seat)!.setItemIdPropsCount(kind, count);
  view()
    .propsItemInfoList[seat]?.getComponent<import('@/match/power/view/PropsItemInfo').PropsItemInfo>(
      'PropsItemInfo',
    )
    ?.initPropsNum(kind, count, seat);
}

const stock = (seat: number) => {
  const { DoubleCast, ControlCast, AvoidKick } = roster.getPlayer(seat)!;
  return [DoubleCast, ControlCast, AvoidKick];
};

test.each([
  { gameType: GameTypes.GT_PropsLocal, players: 4, items: 10, lucky: 4, starts: [0, 13, 26, 39], last: 49 },
  {
    gameType: GameTypes.GT_FivePropsLocal,
    players: 5,
    items: 12,
    lucky: 5,
    starts: [0, 13, 26, 39, 52],
    last: 62,
  },
  {
    gameType: GameTypes.GT_SixPropsLocal,
    players: 6,
    items: 14,
    lucky: 6,
    starts: [0, 13, 26, 39, 52, 65],
    last: 75,
  },
])('a game of $players begins with $items items and empty hands', async (table) => {
  await openPower(table.gameType, table.players);
  const squares = items().keys();
  expect(squares).toHaveLength(table.items);
  expect(squares).toEqual(expect.arrayContaining([8, 21, 34, 47]));
  expect(squares.filter((square) => table.starts.includes(square) || square > table.last)).toEqual([]);
  expect(
    items()
      .values()
      .filter((kind) => kind === LUCKY),
  ).toHaveLength(table.lucky);
  expect(
    roster
      .players()
      .flatMap(({ seatId }) => stock(seatId))
      .every((count) => count === 0),
  ).toBe(true);
  expect(view().propsItemInfoList.map((bar) => bar.active)).toEqual(
    roster.players().map((_, seat) => seat === 0),
  );
});

test('an item is picked up where a move ends, and another of its kind appears', async () => {
  await openPower(GameTypes.GT_PropsLocal, 2);
  onlyItem(CONTROL, 5);
  place(0, 2, 20);
  await roll(0, 4);
  await choose(0, 0);
  await until(() => canRoll() === 2);
  expect(items().keys()).toEqual([5]); // passed over
  await roll(2, 1);
  place(0, 2, 20);
  await roll(0, 3);
  await choose(0, 0);
  await until(() => canRoll() === 2);
  expect(stock(0)).toEqual([0, 1, 0]);
  expect(items().values()).toEqual([CONTROL]);
  expect(items().keys()).not.toEqual([5]);
});

test('the dice of an item in use stand in the way of nothing', async () => {
  await openPower(GameTypes.GT_PropsLocal, 2);
  onlyItem(LUCKY, 40);
  give(0, DOUBLE, 1);
  place(0, 3, 20);
  place(2, 50); // four steps in front of the second token
  game.GMDiceCount = 2;
  await touch('PropsItemInfo/_Item0');
  game.GMDiceCount = 0;
  const windows = UIManager.getInstance();
  await until(() => choices(0).length > 0);
  expect(windows.GetWindow(windowID.WindowID_PropsAniInfoPanel)).not.toBeNull();
  const remark = vi.fn();
  moderator.ask('remark', remark);
  expect(remark).toHaveBeenCalled();
  expect(find('Remark').getComponentInChildren(Label)?.text).toBe('Kick this token!');
  world.root.getComponentInChildren(GameManager)?.onKeyDown('GoBack');
  expect(windows.getCurWindow(windowID.WindowID_AlertLeaveLocalGamePanel)).toBe(true);
});

test('a doubled roll goes twice as far, takes no token out, and earns another roll with a six', async () => {
  await openPower(GameTypes.GT_PropsLocal, 2);
  onlyItem(LUCKY, 40);
  give(0, DOUBLE, 2);
  place(0, 1);
  game.GMDiceCount = 6;
  await touch('PropsItemInfo/_Item0');
  game.GMDiceCount = 0;
  await until(() => canRoll() === 0);
  expect(places(0)).toEqual([13, -1, -1, -1]);
  expect(stock(0)[0]).toBe(1);
  // Nothing has room for twice a five: the turn passes, and the next token carries no sign of it.
  place(0, 50);
  await wait(1);
  game.GMDiceCount = 5;
  await touch('PropsItemInfo/_Item0');
  game.GMDiceCount = 0;
  await until(() => canRoll() === 2);
  expect(roster.UsedPropsItemID).toBe(-1);
});

test('the player chooses his roll, or lets it be', async () => {
  await openPower(GameTypes.GT_PropsLocal, 2);
  give(0, CONTROL, 1);
  await touch('PropsItemInfo/_Item1');
  const isOpen = () => UIManager.getInstance().GetWindow(windowID.WindowID_SelectDicePanel) !== null;
  await until(isOpen);
  await touch('SelectDicePanel/mask');
  await until(() => !isOpen());
  expect(stock(0)[1]).toBe(1);
  await wait(1);
  await touch('PropsItemInfo/_Item1');
  await until(isOpen);
  await touch('SelectDicePanel/Dice5');
  await wait(1);
  expect(game.DiceCount[0]).toBe(6);
  expect(stock(0)[1]).toBe(0);
  expect(find('ShowBgText').getComponent(Label)?.text).toBe('Controlled Dice! You rolled a 6');
  await choose(0, 0);
  await until(() => canRoll() === 0);
  expect(places(0)[0]).toBe(0);

  // A third six would end his turn.
  rules().ContinuousTime = 2;
  give(0, CONTROL, 1);
  await touch('PropsItemInfo/_Item1');
  await until(isOpen);
  expect(find('SelectDicePanel/Dice5').opacity).toBeLessThan(255);
  await touch('SelectDicePanel/Dice5');
  expect([isOpen(), stock(0)[1]]).toEqual([true, 1]);
  await touch('SelectDicePanel/Dice4');
  await wait(1);
  expect(game.DiceCount[0]).toBe(5);
});

test('a lucky number gives one more roll, with a golden die that shows it', async () => {
  await openPower(GameTypes.GT_PropsLocal, 2);
  onlyItem(LUCKY, 10);
  give(0, DOUBLE, 1);
  place(0, 2);
  game.GMDiceCount = 4;
  await touch('PropsItemInfo/_Item0');
  game.GMDiceCount = 0;
  await until(() => canRoll() === 0);
  expect(places(0)[0]).toBe(10);
  expect(roster.ShowGoldPointAni).toBe(true);
  expect(game.PropsLuckyPoint).toBe(-1); // told, and settled with the new roll
  await roll(0, 1);
  await until(() => canRoll() === 2);
});

test('a shield saves a token until the next turn of its player', async () => {
  await openPower(GameTypes.GT_PropsLocal, 2);
  onlyItem(LUCKY, 45);
  give(0, SHIELD, 2);
  place(0, 30);
  place(2, 2);
  await touch('PropsItemInfo/_Item2');
  await until(() => board().getChess(0, 0)!.protectiveCover!.active);
  expect(stock(0)[2]).toBe(1);
  await wait(1);
  await touch('PropsItemInfo/_Item2'); // once is enough
  expect(stock(0)[2]).toBe(1);
  await wait(0.5);
  // A touch on another item explains that one; one beside them closes the window.
  const title = () => find('PropsUsedExplainPanel/title').getComponent(Label)?.text;
  const first = title();
  const { x, y } = find('PropsItemInfo/_Item0').middle;
  for (const [place, isOpen] of [
    [{ x, y }, true],
    [{ x, y: y + 700 }, false],
  ] as const) {
    input.down(1, place.x, place.y);
    input.up(1, place.x, place.y);
    await wait(0.5);
    expect(UIManager.getInstance().GetWindow(windowID.WindowID_PropsUsedExplainPanel) !== null).toBe(isOpen);
    expect(title()).not.toBe(first);
  }
  await roll(0, 1);
  await roll(2, 3); // onto the shielded token
  await until(() => canRoll() === 0);
  expect(places(0)[0]).toBe(31);
  expect(roster.getPlayer(0)!.AvoidKickSwitch).toBe(false);
  expect(board().getChess(0, 0)!.ProtectiveCoverSwitch).toBe(0);
});

test('a shield outlasts the further rolls of its turn', async () => {
  await openPower(GameTypes.GT_PropsLocal, 2);
  onlyItem(LUCKY, 45);
  give(0, SHIELD, 1);
  place(0, 30);
  place(2, 2);
  const isShielded = () => board().getChess(0, 0)!.ProtectiveCoverSwitch === 1;
  await touch('PropsItemInfo/_Item2');
  await until(isShielded);
  await wait(1);
  await roll(0, 6);
  await choose(0, 0);
  await until(() => canRoll() === 0);
  await wait(1);
  expect(isShielded()).toBe(true);
});

test('a beginner has some items against the computer, and his finds fly into his bar', async () => {
  await openPower(GameTypes.GT_PropsComputer, 2, {
    playerTypes: [PT_NORMAL, PT_ROBOT],
    robotLevel: [1, 1, 1, 1],
  });
  expect(stock(0)).toEqual([1, 1, 1]);
  expect(view().propsItemInfoList).toHaveLength(1);
  expect(find('PropsItemInfo').activeInTree).toBe(true);
});

test('a roll that a computer player has chosen for a move keeps nobody else in his base', async () => {
  await openPower(GameTypes.GT_PropsLocal, 3, { playerTypes: [PT_NORMAL, PT_ROBOT, PT_ROBOT] });
  onlyItem(LUCKY, 45);
  place(0, 22, 40);
  place(1, 6);
  roster.getPlayer(1)!.ControlCast = 1;
  await roll(0, 1);
  await choose(0, 1);
  game.GMDiceCount = 1;
  await until(() => game.CurSeat === 2);
  expect(places(0)[0]).toBe(-1); // captured with the chosen three
  game.GMDiceCount = 6;
  await until(() => places(2)[0] === 0);
  game.GMDiceCount = 0;
});

test('a saved power game goes on with its items, its shields and what everybody holds', async () => {
  await openPower(GameTypes.GT_PropsLocal, 2);
  onlyItem(SHIELD, 33);
  give(2, DOUBLE, 3);
  place(0, 4);
  await roll(0, 1);
  await until(() => canRoll() === 2);
  const saved = JSON.parse(JSON.stringify(rules().getSaveData()));
  const { openSavedGame } = await import('@/match/save/openSavedGame');
  let isBack = false;
  openSavedGame(saved, () => {
    isBack = true;
  });
  await until(() => isBack && canRoll() === 2);
  expect(items().elements).toEqual([{ key: 33, value: SHIELD }]);
  expect(stock(2)).toEqual([3, 0, 0]);
  expect(places(0)[0]).toBe(5);
  expect(dice().node.activeInTree).toBe(true);
});

test('a player who looks away while the tokens appear finds all items when he is back', async () => {
  await openMatch({ gameType: GameTypes.GT_PropsLocal, playerNum: 2 });
  expect(items().size).toBe(0);
  application.emit('hide');
  application.emit('show');
  await until(() => items().size > 0);
  expect(items().size).toBe(10);
});

test('the tutorial leads from the first six to the token that its shield has saved', async () => {
  await openMatch({ gameType: GameTypes.GT_HandGuide, playerNum: 4, color: 4 });
  const scene = (number: number) => until(() => find(`NewHandGuide/Scene${number}`).activeInTree);
  await until(() => UIManager.getInstance().GetWindow(windowID.WindowID_NewHandGuide));
  await touch('Scene2/NextBtn');
  await touch('Scene3/NextBtn');
  await touch('PropsItemNode/Item1');
  await touch('Scene6/Dice5');
  await wait(1);
  await choose(0, 0);
  await scene(7);
  await touch('PropsItemNode/Item0');
  await scene(9);
  await choose(0, 0);
  await until(() => {
    // Only the script lets him roll.
    expect(canRoll()).toBeUndefined();
    return find('NewHandGuide/Scene10').activeInTree;
  });
  expect(places(0)[0]).toBe(10);
  await touch('Scene10/NextBtn');
  await touch(dice().throwBtn.node);
  await scene(11);
  expect(places(0)[0]).toBe(12);
  await touch('PropsItemNode/Item2');
  await wait(1);
  await touch(dice().throwBtn.node);
  await until(() => {
    expect(choices(1)).toEqual([]);
    return find('NewHandGuide/Scene12').activeInTree;
  });
  expect([places(0)[0], places(1)[0]]).toEqual([14, 1]);
  await touch('Scene12/NextBtn');
  await scene(13);
});

test('another game against the computer begins with items on the board', async () => {
  await openPower(GameTypes.GT_PropsComputer, 2, { playerTypes: [PT_NORMAL, PT_ROBOT] });
  place(0, 55, 56, 56, 56);
  await roll(0, 1);
  await until(() => game.isFinishGame);
  await until(() => UIManager.getInstance().GetWindow(windowID.WindowID_GameOver) !== null);
  await touch('GameOver/_deplayBtn');
  await until(() => !game.isFinishGame && items().size > 0);
  expect(view().PropsItem.filter((node) => node.active)).toHaveLength(10);
  expect(canRoll()).toBe(0);
});

test('a shield that ends on its way to the tokens is not raised any more', async () => {
  await openPower(GameTypes.GT_PropsLocal, 2);
  place(0, 3, 20);
  const shield = (on: number) =>
    MessageCenter.sendMessage(MessageIDS.MsgID_ShowAvoidKickProps, [0, on], false);
  const isUp = () => board().getChess(0, 0)!.protectiveCover!.active;
  shield(1);
  await wait(1);
  expect(isUp()).toBe(true);
  shield(0);
  await until(() => !isUp());
  shield(1);
  shield(0);
  await wait(1);
  expect(isUp()).toBe(false);
});
