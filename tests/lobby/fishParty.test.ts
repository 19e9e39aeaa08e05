import { beforeAll, expect, test } from 'vitest';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { UIManager } from '@/core/ui/UIManager';
import { FormatNum } from '@/core/util/amounts';
import { Button, type GameNode, Label, Sprite, Toggle } from '@/engine';
import '@/models';
import { PITCH } from '@/lobby/activities/fish/EliminatGameCtrl';
import { fishPicture } from '@/lobby/activities/fish/fishPicture';
import type { GridData } from '@/rewards/activities/ActivityInfo';
import { rates } from '../../server/activities/fishGame';
import type { GameServers } from '../gameServers';
import { find, textAt, until, wait } from '../harness';
import { game } from '../match/play';
import { coinsOf } from '../online/play';
import { openActivity } from './activities';
import { answer, tap } from './visit';

const windows = UIManager.getInstance();
const model = () => DataModelManager.getModel('EliminateActivityModel');
let net: GameServers;

beforeAll(async () => {
  net = await openActivity('EliminatActivity');
}, 60_000);

const bets = () => find('_LaidBg').children.filter(({ name }) => name === 'LaidItem');

/** By column, what a game leaves on the board, as its records tell it. */
function boardAtTheEnd(): string[][] {
  const game = model().GetActivity();
  const columns: (string | undefined)[][] = Array.from({ length: 8 }, () => []);
  const put = ({ row, col, grid_id }: GridData, picture: string | undefined = fishPicture(grid_id)) => {
    (columns[col] as (string | undefined)[])[row] = picture;
  };
  for (const cell of game?.GetInitEliminat() ?? []) put(cell);
  for (const { lines, refill } of game?.GetEliminatRecordList() ?? []) {
    for (const { row, col } of lines.flatMap(({ grid }) => grid)) {
      (columns[col] as (string | undefined)[])[row] = undefined;
    }
    for (const [col, column] of columns.entries()) columns[col] = column.filter(Boolean);
    for (const cell of refill) put(cell);
  }
  return columns as string[][];
}

/** By column, what is seen on the board. */
function shownBoard(): string[][] {
  const columns: string[][] = Array.from({ length: 8 }, () => []);
  for (const fish of find('_Swimmers').children) {
    const [col, row] = [fish.x / PITCH + 3.5, fish.y / PITCH + 3.5];
    (columns[col] as string[])[row] = `fish/${fish.find('_Icon')?.getComponent(Sprite)?.frame}`;
  }
  return columns;
}

/** Waits until the player may bet again. */
const rested = () => until(() => find('_BtnStart').getComponent(Button)?.interactable);

test('games are shown as the server has played them, and cost and pay what it says', async () => {
  await tap('EliminatActivityInlet');
  await until(() => windows.GetWindow(windowID.WindowID_EliminatActivityRulePanel));
  await wait(0.5);
  const told = find('EliminatActivityRulePanel')
    .getComponentsInChildren(Label)
    .map(({ text }) => text);
  expect(told).toEqual(expect.arrayContaining(rates.filter(Boolean).map((rate) => `${rate}X`)));
  await tap('_BtnClose');
  expect(await answer('_BtnStart')).toBe('Please select the coins you put in');
  await tap('_BtnAllAdd');
  expect(await answer(bets()[0]?.find('_BtnAdd') as GameNode)).toBe('Already reached the maximum coins');
  await tap(bets()[0]?.find('_BtnSubtract') as GameNode);
  expect(textAt('_AllMoney')).toBe('400');

  const ends: boolean[] = [];
  let board: string[][] = [];
  const listener = {};
  MessageCenter.addListen(listener, () => (board = shownBoard()), MessageIDS.MsgID_EliminatGameEnd);
  while (new Set(ends).size < 2) {
    const had = coinsOf(net);
    board = [];
    await tap('_BtnStart');
    model().QuestEliminatInfo(); // as when another period begins
    await until(() => board.length > 0);
    const award = model().GetActivity()?.GetAllAward() ?? 0;
    expect(board).toEqual(boardAtTheEnd());
    expect([textAt('_Coinlab'), textAt('_AwardNum')]).toEqual([had - 400, award].map(FormatNum));
    if (award > 0) {
      await wait(1.5);
      expect(textAt('EliminatActivityClearing/_Award')).toBe(FormatNum(award));
    }
    await rested();
    expect(coinsOf(net)).toBe(had - 400 + award);
    expect(textAt('_Coinlab')).toBe(FormatNum(coinsOf(net)));
    ends.push(award > 0);
  }
  MessageCenter.delListen(listener);
  expect(net.errors).toEqual([]);
}, 60_000);

test('a series of games ends when the coins do', async () => {
  const uin = Number(game.userUin);
  const setCoins = (coins: number) => {
    net.servers.accounts.change([uin], (account) => {
      account.coins = coins;
    });
    DataModelManager.getModel('PersonalInfoModel').Bean = coins;
  };
  setCoins(400);
  await tap('_TogAuto');
  await tap('_BtnStart');
  await until(() => windows.GetWindow(windowID.WindowID_Alert), 120);
  expect(textAt('Alert/_MessageLab')).toContain('enough coins');
  await wait(0.6);
  expect(coinsOf(net)).toBeLessThan(400);
  expect(find('_TogAuto').getComponent(Toggle)?.isChecked).toBe(false);
  await tap('Alert/_CancelBtn');
  setCoins(5000);
}, 60_000);

test('the next game of a series waits while the player looks at the shop', async () => {
  const begun = () => net.requests.filter((path) => path === '/tarvo/xxl/StartEliminat').length;
  await tap('_TogAuto');
  await tap('_BtnStart');
  const before = begun();
  await tap('_BtnCoin');
  await until(() => windows.GetWindow(windowID.WindowID_ShopPanel));
  await wait(60);
  expect(begun()).toBe(before);
  windows.HideWindow(windowID.WindowID_ShopPanel);
  await until(() => begun() > before);
  await tap('_TogAuto');
  await rested();
}, 60_000);

test('a game that the server refuses closes the window, and the list is asked for anew', async () => {
  const asked = () => net.requests.filter((path) => path === '/tarvo/xxl/Info').length;
  const before = asked();
  net.intercept = (path) =>
    path === '/tarvo/xxl/StartEliminat'
      ? { status: 200, text: '{"code":15}' }
      : path === '/tarvo/xxl/Info'
        ? 'never'
        : undefined;
  await tap('_BtnStart');
  await until(() => windows.GetWindow(windowID.WindowID_Alert));
  expect(textAt('Alert/_MessageLab')).toBe('The activity has ended.');
  await wait(0.6);
  await tap('Alert/_SingleBtn');
  expect(windows.GetWindow(windowID.WindowID_EliminatGamePanel)).toBeNull();
  // Nobody answers: it is tried three times more, and then no longer.
  await wait(120, 0.1);
  expect(asked()).toBe(before + 4);
}, 60_000);
