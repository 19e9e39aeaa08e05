import { expect, test } from 'vitest';
import { GameTypes, LoginType } from '@/core/const/PublicEnum';
import { windowID } from '@/core/const/windowID';
import { DataModelManager } from '@/core/model/DataModelManager';
import { SceneManager } from '@/core/scene/SceneManager';
import { UIManager } from '@/core/ui/UIManager';
import { application, world } from '@/engine';
import { ReconnectManager } from '@/login/ReconnectManager';
import { RoomManager } from '@/match/online/RoomManager';
import { TLV_TYPE } from '@/protocol/gamesvr';
import { CReqGenerateDate, CRspGenerateDate } from '@/protocol/platform/dateSvr';
import { startGame, touch, until, wait } from '../harness';
import { asGuest, enterApp, good, servers, takeNewDevice, tryLogin } from '../login/hosts';
import { game } from '../match/play';
import { isInLobby } from '../online/play';
import { TablePlayer } from '../server/TablePlayer';
import { TestPlayer } from '../server/TestPlayer';

const FRIENDS_SCENE = 22452;
const STAKE = 500;

const host = enterApp();
await startGame();

/** Touches a link in another application. */
async function follow(link: object): Promise<void> {
  host.openLink(`https://pages.example/share.html?${new URLSearchParams(link as never)}`);
  host.pause();
  await wait(1);
  host.resume();
}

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

test('back from there he finds the sign-in of the day', async () => {
  SceneManager.returnSelectScene();
  await until(() => UIManager.getInstance().GetWindow(windowID.WindowID_SignInPanel));
});

test('who waits in a team of his own comes to the friend whose link he follows', async () => {
  SceneManager.returnSelectScene();
  await until(isInLobby);
  RoomManager.onEnterOnlineGame(GameTypes.GT_TeamUpOnline, 4);
  const parties = DataModelManager.getModel('PartyModel');
  await until(() => parties.party.phase === 'gathers');
  const friend = new TablePlayer(servers.servers, 'cleo').enter(26452, [
    TLV_TYPE.EM_UP_TLV_TEAMUP_CREATE_REQ,
    { Jeton: STAKE },
  ]);
  const { Owner, RoomID, ServerID, Token } = { Owner: friend.uin, ...friend.team };
  const team = { source: 3, gameType: GameTypes.GT_TeamUpOnline, Owner, RoomID, ServerID, Token, subtype: 4 };
  const followLink = () => follow(team);
  await followLink();
  await until(() => UIManager.getInstance().GetWindow(windowID.WindowID_Alert));
  await touch('Alert/_ConfirmBtn');
  await until(() => parties.party.members[1]?.uin === friend.uin);
  expect(parties.party.key).toBe(Token);
  // The same link brings him back from the application in which he has found it.
  await followLink();
  await wait(5);
  expect([SceneManager.isInMatch(), parties.party]).toMatchObject([true, { phase: 'gathers', key: Token }]);
}, 60_000);

test.each([0.5, 2])(
  'so does who has looked for strangers for %s s',
  async (seconds) => {
    SceneManager.returnSelectScene();
    await until(isInLobby);
    await wait(1);
    const friend = new TestPlayer(servers.servers, 'eve');
    const options = Uint8Array.of(1, 0, 0, 0, 0, 0);
    const room = servers.servers.game.openFriendsRoom(friend.uin, 'Eve', FRIENDS_SCENE, options);
    RoomManager.onEnterOnlineGame(GameTypes.GT_Online, 2, 1452);
    await wait(seconds);
    await follow({ source: 1, shareRoomid: 1, shareSvrId: 1, shareRoomNum: room?.number, subtype: 4 });
    await until(() => servers.servers.game.tableOf(Number(game.userUin)) === room);
  },
  60_000,
);

test('who was brought as a guest brings the sharer his coins when he connects his account', async () => {
  const sharer = new TestPlayer(servers.servers, 'dora');
  const news = () => servers.servers.mails.of(sharer.uin).length;
  takeNewDevice('a new phone');
  game.clearUserInfo();
  host.openLink(`https://pages.example/share.html?type=2&shareUin=${sharer.uin}&subtype=1`);
  application.emit('show');
  await tryLogin('LoginApp', good, asGuest);
  await wait(2);
  expect(news()).toBe(0);
  // He takes his time.
  servers.servers.accounts.change([Number(game.userUin)], (account) => {
    account.created -= 3 * 86_400;
  });
  ReconnectManager.getInstance().bindFBAccount();
  await until(() => news() > 0);
  expect(game.userLoginType).toBe(LoginType.FBLogin);
}, 60_000);
