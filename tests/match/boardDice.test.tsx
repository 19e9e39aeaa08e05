import { beforeEach, expect, test, vi } from 'vitest';
import { UISoundManager } from '@/core/audio/UISoundManager';
import { GameTypes, PlayerStates } from '@/core/const/PublicEnum';
import { MessageCenter } from '@/core/event/MessageCenter';
import { DataModelManager } from '@/core/model/DataModelManager';
import { LocalManager } from '@/core/storage/LocalManager';
import { TimerManager } from '@/core/util/TimerManager';
import {
  Animation,
  Component,
  instantiate,
  Label,
  link,
  type Prefab,
  resources,
  Sprite,
  world,
} from '@/engine';
import type { MatchRules } from '@/match/board/partners';
import { faceOf } from '@/match/dice/faces';
import { ShowDice } from '@/match/dice/ShowDice';
import type { UndoDice } from '@/match/dice/UndoDice';
import { noteRoll } from '@/match/state/turn';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import '@/match/online/services';
import { selectTable } from '@/text';
import { find, touch, wait } from '../harness';
import { loadPictures, openTable } from './table';

const gameModel = DataModelManager.getModel('GameInfoModel');
const playerModel = DataModelManager.getModel('PlayerInfoModel');

await loadPictures();
selectTable('English');
await resources.settled();

/** Lets the timers run, as the game's first scene does. */
class Ticker extends Component {
  override update(): void {
    TimerManager.update();
  }
}

function open() {
  const table = openTable(GameTypes.GT_Local, 4);
  table.board.node.addComponent(Ticker);
  Object.assign(gameModel, { CurSeat: 0, LastPrposDiceCount: 0 });
  return table;
}

beforeEach(() => MessageCenter.setGlobalCacheMessage(false));

const face = (path: string) => find(path).getComponent(Sprite)?.frame;

test('the face shows 0.3 s after the throw, and the rules go on 0.6 s later', async () => {
  const { dice, rules } = open();
  const clicks: unknown[] = [];
  MessageCenter.addListen(clicks, () => clicks.push(0), 'DiceClicked');
  await touch('ThrowDice');
  MessageCenter.delListen(clicks);
  expect([clicks.length, dice.throwBtn.interactable]).toEqual([1, false]);
  noteRoll(gameModel, 0, 4);
  dice.throwDice();
  expect(playerModel.getPlayerState(0)).toBe(PlayerStates.PS_DiceCourse);
  await wait(0.25);
  expect(dice.showPoint.activeInTree).toBe(false);
  await wait(0.1);
  expect([dice.showPoint.activeInTree, face('Dice/ShowPoints')]).toEqual([
    true,
    'img_default_dice_4_playing',
  ]);
  await wait(0.5);
  expect(rules.heard).toEqual([]);
  await wait(0.1);
  expect(rules.heard).toEqual(['rolled']);
});

test('a late answer of the server corrects the face', async () => {
  const { board, dice, rules } = open();
  noteRoll(gameModel, 0, 2);
  dice.OnOnlineDiceClick();
  await wait(1);
  noteRoll(gameModel, 0, 5);
  board.OnCastResultMove(0, 1, 1);
  expect([face('Dice/ShowPoints'), rules.heard]).toEqual(['img_default_dice_5_playing', ['turn 0 to 1']]);
});

test('a doubled roll shows its half twice, and a lucky number tumbles in gold once', async () => {
  const { dice } = open();
  const animation = dice.getComponent(Animation);
  noteRoll(gameModel, 0, 10);
  playerModel.ShowGoldPointAni = true;
  dice.throwDice();
  expect(animation?.current).toBe('Dice_gold');
  await wait(1);
  dice.throwDice();
  expect(animation?.current).toBe('Dice_default');
  await wait(1);
  expect([face('Dice/ShowPoints'), face('DoubleDice/ShowPoints')]).toEqual([
    'img_default_dice_5_playing',
    'img_default_dice_5_playing',
  ]);
});

/** The part of a seat's view that shows rolls and time. */
function seatDice(seat: number, rules: MatchRules): ShowDice {
  const prefab = (
    <node name="SeatDice">
      <ShowDice showTime={link('Time', Label)} showSprite={link('Ring', Sprite)} />
      <node name="Time">
        <Label />
      </node>
      <node name="Ring">
        <Sprite fill="ring" />
      </node>
      <node name="ShowDicePoint">
        {[0, 1, 2, 3, 4].map((i) => (
          <node name={`Dice${i}`}>
            <Sprite />
          </node>
        ))}
      </node>
    </node>
  );
  const node = instantiate(prefab);
  const view = node.getComponent(ShowDice) as ShowDice;
  view.Init(seat, rules);
  world.root.addChild(node);
  return view;
}

test.each([
  { seat: 0, chosen: false, heard: 5 },
  { seat: 0, chosen: true, heard: 0 },
  { seat: 1, chosen: false, heard: 0 },
])(
  'the last five seconds are seen, and heard by who is awaited: $seat $chosen',
  async ({ seat, chosen, heard }) => {
    const { rules } = open();
    rules.isSelChess = chosen;
    const view = seatDice(seat, rules);
    const played = vi.spyOn(UISoundManager.getInstance(), 'playEffect').mockReset();
    gameModel.CastSecond = 10;
    view.ResetFillRange('cast');
    await wait(4.9);
    expect(view.showTime.node.active).toBe(false);
    const seconds: string[] = [];
    for (let i = 0; i < 5; i++) {
      await wait(0.6);
      seconds.push(view.showTime.text);
      await wait(0.4);
    }
    await wait(0.3);
    expect(seconds).toEqual(['5', '4', '3', '2', '1']);
    expect([view.showTime.node.active, played.mock.calls.length]).toEqual([false, heard]);
    played.mockRestore();
  },
);

test('the strip keeps the last five rolls; the roll after an undone one takes its place', () => {
  const { rules } = open();
  const view = seatDice(0, rules);
  for (const roll of [1, 2, 3, 4, 5, 6]) view.SetShowSprite(roll, faceOf(roll));
  expect(view.recordDicecounts).toEqual([2, 3, 4, 5, 6]);
  gameModel.UndoDiceNum = 6;
  view.SetShowSprite(1, faceOf(1));
  expect([view.recordDicecounts, gameModel.UndoDiceNum]).toEqual([[2, 3, 4, 5, 1], 0]);
  const shown = view.showDices.map((place) => place.getComponent(Sprite)?.frame);
  expect(shown).toEqual([2, 3, 4, 5, 1].map((roll) => `img_default_dice_${roll}_playing`));
  view.ResetData();
  view.SetShowSprite(3, faceOf(3));
  expect(view.showDices.map((place) => place.active)).toEqual([true, false, false, false, false]);
});

async function openUndo(on = true): Promise<UndoDice> {
  open();
  Object.assign(gameModel, {
    remainRecallNum: 2,
    nextRecallPrice: 5,
    waitRecallCD: 2,
    CastSecond: 10,
    LeftRecallSecond: 0,
  });
  DataModelManager.getModel('BackpackDataModel').gemObj.num = 85;
  LocalManager.setUndoSwitch(on);
  resources.load('prefabs/UndoNode', 'prefab', (_error, prefab) => {
    const node = instantiate(prefab as Prefab);
    node.setPosition(360, 640);
    world.root.addChild(node);
  });
  await resources.settled();
  return find('UndoNode').getComponent<UndoDice>('UndoDice') as UndoDice;
}

test('a roll is undone once, while the ring runs', async () => {
  const undo = await openUndo();
  const requests = vi.spyOn(MirvoFacade.getGameSoManager(), 'requestCast').mockReset();
  MessageCenter.sendMessage('OnUndoRoundStart', { seatId: 0, canMove: 0, nextplayer: 0, diceCount: 5 });
  await touch('_UndoBtn');
  await touch('_UndoBtn');
  expect(requests.mock.calls).toEqual([[0, 1, 1]]);
  const rolledAgain: number[] = [];
  MessageCenter.addListen(rolledAgain, (point) => rolledAgain.push(point), 'UndoDiceClicked');
  MessageCenter.sendMessage('OnUndoSucc', 3);
  MessageCenter.delListen(rolledAgain);
  expect([rolledAgain, gameModel.isRequestingUndo]).toEqual([[3], false]);
  await wait(2.1);
  await touch('_UndoBtn');
  expect([requests.mock.calls.length, undo._UndoSetPrompt.active]).toEqual([1, true]);
  requests.mockRestore();
});

test.each([
  { left: 2, gems: 85, on: true, says: 'Tap this within 2 secs after rolling dice to undo dice result' },
  { left: 2, gems: 85, on: false, says: 'You have disabled the undo option. Tap the box to enable it again' },
  { left: 2, gems: 0, on: true, says: 'Not enough gems to undo' },
  { left: 0, gems: 85, on: false, says: 'No times to undo' },
])('the prompt says why: $says', async ({ left, gems, on, says }) => {
  const undo = await openUndo(on);
  gameModel.remainRecallNum = left;
  DataModelManager.getModel('BackpackDataModel').gemObj.num = gems;
  await touch('_UndoBtn');
  expect(undo._Description.getComponent(Label)?.text).toBe(says);
  expect(undo._SwitchBtn.active).toBe(left > 0 && gems >= 5);
  await touch('_CloseBtn');
  expect(undo._UndoSetPrompt.active).toBe(false);
  expect(LocalManager.getUndoSwitch()).toBe(on);
});

test('a restored match goes on with the seconds that are left', async () => {
  const undo = await openUndo();
  Object.assign(gameModel, { DiceCount: [5], LeftRecallSecond: 1 });
  MessageCenter.sendMessage('RefreshUndoTime', '');
  expect(undo._CountDownSpr.getComponent(Sprite)?.fillRange).toBe(0.5);
  expect([gameModel.LeftRecallSecond, gameModel.UndoDiceNum]).toEqual([0, 5]);
});

test('an undo whose request was lost with the line can be asked for again', async () => {
  await openUndo();
  const requests = vi.spyOn(MirvoFacade.getGameSoManager(), 'requestCast').mockReset();
  MessageCenter.sendMessage('OnUndoRoundStart', { seatId: 0, canMove: 0, nextplayer: 0, diceCount: 5 });
  await touch('_UndoBtn');
  MessageCenter.sendMessage('RconnectInfo', { playerInfo: [], turn: 0 });
  gameModel.LeftRecallSecond = 1;
  MessageCenter.sendMessage('RefreshUndoTime', '');
  await touch('_UndoBtn');
  expect(requests).toHaveBeenCalledTimes(2);
  requests.mockRestore();
});
