import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { GameTypes } from '@/core/const/PublicEnum';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { SceneManager } from '@/core/scene/SceneManager';
import { LocalManager } from '@/core/storage/LocalManager';
import { UIManager } from '@/core/ui/UIManager';
import { Label, world } from '@/engine';
import { PlayerInfoItem } from '@/match/state/PlayerInfoItem';
import { giveTurn } from '@/match/state/turn';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { find, startGame, touch, until, visible, wait } from '../harness';
import { game, roster } from './play';

const isShown = (name: string) => visible().some((path) => path.includes(name));
const send = MessageCenter.sendMessage.bind(MessageCenter);

/** What the hall says of a player, by his user id. */
const profiles: Record<number, object> = {
  101: { Result: 0, FriendType: 0, isAcceptFriend: 1 },
  102: { Result: 0, FriendType: 0, isAcceptFriend: 0 },
};

beforeAll(startGame, 60_000);
beforeEach(async () => {
  vi.spyOn(MirvoFacade.getHallManager(), 'queryTarvoPersonalInfo').mockImplementation(
    (_parts, player, done) => {
      const info = profiles[player?.playerUin ?? 0];
      done(info ? 0 : 1, (info ?? {}) as never);
    },
  );
  roster.InitModel();
  roster.playerInfoItemList = [];
  game.gameInfo = { gameType: GameTypes.GT_Online, playerNum: 4, color: 2, names: [] };
  UIManager.getInstance().hideLoading(true); // of the match before
  SceneManager.loadSceneResource(SceneManager.Game_Scene_Name);
  await until(() => isShown('Loading/LoadAnimation'));
});
afterEach(() => vi.restoreAllMocks());

function seat(place: number): void {
  const player = new PlayerInfoItem(place, place);
  player.playerUin = 100 + place;
  roster.playerInfoItemList[place] = player;
  send(MessageIDS.MsgID_AddPlayerInfo, [place], false);
}

/** Comes to the table with two others. */
async function sitDown(): Promise<void> {
  for (const place of [0, 1, 2]) seat(place);
  send(MessageIDS.MsgID_EnterRoomSucceed, 0, false);
  await wait(0.3);
}

test.each([
  ['everybody has come', () => seat(3), true],
  ['one is missing', () => {}, false],
  ['it was running with all', () => send(MessageIDS.MsgID_NotifyGameReplayPlayerNum, { playerNum: 4 }), true],
  [
    'it was running without one',
    () => send(MessageIDS.MsgID_NotifyGameReplayPlayerNum, { playerNum: 3 }),
    false,
  ],
])('when %s, the match starts: %#', async (_what, happen, starts) => {
  await sitDown();
  expect(isShown('Loading/')).toBe(true);
  MessageCenter.setGlobalCacheMessage(false);
  happen();
  await wait(0.3);
  expect([isShown('Loading/'), isShown('GameStart')]).toEqual([!starts, starts]);
});

test('whoever takes friend requests is pointed at once in his life', async () => {
  await sitDown();
  MessageCenter.setGlobalCacheMessage(false);
  UIManager.getInstance().hideLoading(true);
  // The prizes are told first, and lie over the seats.
  await until(() => !isShown('PrizePanel'));
  expect([0, 1].map((seat) => find('PlayerManager').children[seat]?.findDeep('_giftBtn')?.active)).toEqual([
    false,
    true,
  ]);
  for (const seat of [1, 2]) {
    giveTurn(game, seat);
    send(MessageIDS.MsgID_TipsProfileAddFriens, seat, false);
    await wait(0.3);
    expect(isShown('TipsPromt')).toBe(seat === 2);
  }
  await until(() => !isShown('TipsPromt'), 6);
  expect(LocalManager.getTipsProfileAddFriens()).toBeTruthy();
  send(MessageIDS.MsgID_TipsProfileAddFriens, 2, false);
  await wait(0.3);
  expect(isShown('TipsPromt')).toBe(false);
});

test('a fulfilled mission is told for a moment', async () => {
  UIManager.getInstance().hideLoading(true);
  vi.spyOn(DataModelManager.getModel('TaskModel'), 'isShowTaskDot', 'get').mockReturnValue(true);
  send(MessageIDS.MsgID_UpdateTaskRedDot, [1500], false);
  expect([find('_taskTips').getComponent(Label)?.text, isShown('_TaskRedDot')]).toEqual([
    'Collect 1,500 coins',
    true,
  ]);
  await wait(3.1);
  expect(isShown('_taskTips')).toBe(false);
});

test('a room of friends that cannot be made leads back to the lobby', async () => {
  send(MessageIDS.MsgID_CreatePrivateRoom, [{ sceneID: 1, _reserve: new Uint8Array() }, 'Create'], false);
  await until(() => UIManager.getInstance().GetWindow(windowID.WindowID_Alert));
  UIManager.getInstance().hideLoading(true);
  await touch('Alert/_SingleBtn');
  await until(() => SceneManager.getcurSceneName() === SceneManager.Select_Scene_Name && !world.changing);
});
