import { afterEach, beforeAll, expect, test } from 'vitest';
import { type WindowId, WindowUrl, windowID } from '@/core/const/windowID';
import { DataModelManager } from '@/core/model/DataModelManager';
import { UIManager } from '@/core/ui/UIManager';
import { input, resources, world } from '@/engine';
import { nodeAssets } from '@/engine/node/assets';
import { CRequestReadyBZQPara, TLV_TYPE } from '@/protocol/gamesvr';
import { TARVO_MSG_REQUEST_TYPE } from '@/protocol/logic';
import type { GameServers } from '../gameServers';
import { find, time, until, wait } from '../harness';
import { canRoll, game, roster } from '../match/play';
import { TablePlayer } from '../server/TablePlayer';
import { isShown } from '../windows';
import { leaveEarly, playOn, sitDown, startOnline } from './play';

// On a slow line the files of a window may come only when the player does something else.

const FRIENDS = 22452;

const windows = UIManager.getInstance();

let servers: GameServers;
beforeAll(async () => {
  servers = await startOnline();
}, 60_000);
afterEach(leaveEarly);

/** Opens a window whose files come only when something else has happened. */
async function openLate(id: WindowId, open: () => void, hasHappened: () => boolean): Promise<void> {
  const shipped = nodeAssets();
  let come = () => {};
  const line = new Promise<void>((resolve) => {
    come = resolve;
  });
  resources.open({
    ...shipped,
    loadModule: async (path) => {
      if (path === WindowUrl[id]) await line;
      return shipped.loadModule(path);
    },
  });
  open();
  while (!hasHappened()) {
    time.advance(20);
    world.frame(0.02);
    await new Promise((resolve) => setImmediate(resolve));
  }
  come();
  const url = WindowUrl[id] ?? '';
  await shipped.loadModule(url); // on a busy machine that takes longer than the game waits
  await until(() => resources.get(url, 'prefab'));
  await wait(0.1);
}

/** Comes into the room of a friend, who can start their match. */
async function visitFriend(name: string): Promise<TablePlayer> {
  const friend = new TablePlayer(servers.servers, name);
  const options = Uint8Array.of(1, 0, 0, 0, 0, 0);
  const number = String(servers.servers.game.openFriendsRoom(friend.uin, name, FRIENDS, options)?.number);
  const DateInfo = { DateID: [], DateStr: number };
  DataModelManager.getModel('InviteLinkModel').follow(new Map([['shareRoomNum', number]]));
  friend.enter(FRIENDS).sitDown([TLV_TYPE.EM_UP_TLV_APPOINTMENT_KEY, { DateInfo }]);
  friend.send(15810, new CRequestReadyBZQPara());
  await until(() => roster.getReadyCount() === 2 && isShown(windowID.WindowID_FriendInvitePanel));
  await wait(1);
  return friend;
}

test.each([
  [
    'list of friends',
    windowID.WindowID_ReqInvitationPanel,
    () => {
      const { x, y } = find('FriendInvitePanel/_BtnInvite').middle;
      input.down(1, x, y);
      input.up(1, x, y);
    },
  ],
  ['shop', windowID.WindowID_ShopPanel, () => windows.openShop()],
] as const)(
  'the %s that a player has opened does not come over the match that has begun',
  async (name, id, open) => {
    const friend = await visitFriend(name);
    game.gameStartTime = 0;
    const openAndStart = () => {
      open();
      friend.play(TARVO_MSG_REQUEST_TYPE.CMD_REQUEST_START_GAME);
    };
    await openLate(id, openAndStart, () => game.gameStartTime > 0);
    expect(isShown(id)).toBe(false);
  },
  60_000,
);

test('the choice of a roll does not come when the turn has gone on', async () => {
  const { WindowID_SelectDicePanel } = windowID;
  const players = await sitDown(servers, 28452, 1);
  while (canRoll() !== 0) await playOn(players);
  await openLate(
    WindowID_SelectDicePanel,
    () => windows.ShowWindow(WindowID_SelectDicePanel),
    () => game.CurSeat !== 0,
  );
  expect(isShown(WindowID_SelectDicePanel)).toBe(false);
}, 60_000);
