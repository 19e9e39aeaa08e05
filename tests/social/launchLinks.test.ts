import { expect, test } from 'vitest';
import { SceneManager } from '@/core/scene/SceneManager';
import { world } from '@/engine';
import { CReqGenerateDate, CRspGenerateDate } from '@/protocol/platform/dateSvr';
import { startGame, until } from '../harness';
import { asGuest, enterApp, good, servers, tryLogin } from '../login/hosts';
import { game } from '../match/play';
import { TestPlayer } from '../server/TestPlayer';

const FRIENDS_SCENE = 22452;
const STAKE = 500;

const host = enterApp();
await startGame();

test('who opens the game by a link to a room is there when he has logged in', async () => {
  const bea = new TestPlayer(servers.servers, 'bea').connect('/hall');
  const Reserve = [1, 0, STAKE & 0xff, STAKE >> 8, 0, 0];
  const request = new CReqGenerateDate().fill({ SceneID: FRIENDS_SCENE, DateMode: 3, Reserve });
  const { DateInfo, DateSvrInfo } = bea.ask(16101, request, CRspGenerateDate);
  const room = `source=1&shareRoomid=1&shareSvrId=1&shareRoomNum=${DateInfo.DateStr.tvalue}&subtype=4`;
  host.openLink(`https://pages.example/share.html?${room}`);
  await tryLogin('LoginApp', good, asGuest);
  await until(() => world.sceneName === SceneManager.Game_Scene_Name && !world.changing);
  await until(() => game.roomId === DateSvrInfo.RoomID.tvalue);
  expect(servers.errors).toEqual([]);
});
