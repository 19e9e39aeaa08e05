import { beforeAll, expect, test } from 'vitest';
import { type WindowId, windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { PopupsController } from '@/core/ui/PopupsController';
import { UIManager } from '@/core/ui/UIManager';
import { type GameNode, Label } from '@/engine';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { isShown } from '../windows';
import '@/models';
import { CReqOpFriendMsgPara, OP_TYPE } from '@/protocol/lobby/friends';
import { find, startGame, until, wait } from '../harness';
import { enterInstantGames, good, servers, tryLogin } from '../login/hosts';
import { TestPlayer } from '../server/TestPlayer';
import { answer, tap } from './visit';

await enterInstantGames();

const windows = UIManager.getInstance();
const { accounts } = servers.servers;
const self = () => MirvoFacade.getCore().playerInfo.uin;
const texts = (node: GameNode) =>
  node
    .getComponentsInChildren(Label)
    .flatMap(({ node: { activeInTree }, text }) => (activeInTree && text ? [text] : []));
const missions = () => find('_MissionContent').children.map(texts);

const players = Array.from({ length: 35 }, (_, i) => accounts.create(8, `player ${i}`).uin);

beforeAll(async () => {
  await startGame();
  const session = DataModelManager.getModel('GameInfoModel');
  session.isLocalFinishAge = true;
  await tryLogin('FbLaunch', good, async () => {});
  await until(() => isShown(windowID.WindowID_AgreementAndDataPanel));
  windows.HideWindow(windowID.WindowID_AgreementAndDataPanel);
  session.BirthTime = 1;
  MessageCenter.sendMessage(MessageIDS.MsgID_UpdateEuropeanBG);
}, 60_000);

test('the missions open by themselves, one after the other window that welcomes the player', async () => {
  const { WindowID_AddFriendMissionPanel } = windowID;
  await until(() => PopupsController.getInstance().isExistWindow(WindowID_AddFriendMissionPanel));
  for (let times = 0; times < 8 && !isShown(WindowID_AddFriendMissionPanel); times++) {
    await wait(1.5);
    const [shown] = windows.showWindowsIds as WindowId[];
    if (shown && !isShown(WindowID_AddFriendMissionPanel)) windows.HideWindow(shown);
  }
  expect(missions()).toEqual([
    ['1 Friend', 'x500', 'Add'],
    ['4 Friends', 'x1.5K', 'Add'],
    ['9 Friends', 'x3K', 'Add'],
  ]);
  await tap('AddFriendMissionPanel/btn_Close');
  for (let times = 0; times < 4; times++) {
    for (const id of [...windows.showWindowsIds] as WindowId[]) windows.HideWindow(id);
    await wait(1.5);
  }
});

test('a friend completes the first mission, which pays once, and more for one of the platform', async () => {
  accounts.change([self()], (account) => {
    account.friends = players.slice(0, 2);
    account.platformFriends = players.slice(0, 1);
  });
  // It may lie below the edge of the column.
  find('AddFriendsInlet').emit('click');
  await wait(0.6);
  const heads = () =>
    find('_MissionContent').children.map((row) =>
      (row.findDeep('_HeadNode')?.children ?? []).map((place) => place.find('Portrait')?.active),
    );
  expect(heads().slice(0, 2)).toEqual([[true], [true, false, false]]);
  const coins = accounts.get(self())?.coins ?? 0;
  await tap('_MissionContent/_CollectBtn');
  await until(() => isShown(windowID.WindowID_ReceiveAward));
  expect(texts(find('ReceiveAwardPanel')).join()).toContain('525');
  await tap('ReceiveAwardPanel/_BtnGreat');
  expect(accounts.get(self())?.coins).toBe(coins + 525);
  expect([missions()[0], find('_MissionContent/_Finish').active]).toEqual([['1 Friend', 'x500'], true]);

  // Somebody whom he has asked says yes while he looks at them.
  const ada = new TestPlayer(servers.servers, 'ada').connect('/hall');
  accounts.change([ada.uin], (account) => {
    account.requests = [{ uin: self(), time: 1, source: 1 }];
  });
  const yes = new CReqOpFriendMsgPara().fill({ DstUin: self(), OpType: OP_TYPE.OP_TYPE_ACCEPT });
  ada.send(CReqOpFriendMsgPara.MsgID, yes);
  await wait(1);
  expect(heads()[1]).toEqual([true, true, false]);
  ada.disconnect();
});

test('friends of the platform are found behind those who are friends already, and can be asked once', async () => {
  accounts.change([self()], (account) => {
    account.platformFriends = players;
    account.friends = players.slice(0, 32);
  });
  const [, unfinished] = find('_MissionContent').children;
  await tap(unfinished?.findDeep('_AddBtn') as GameNode);
  await until(() => isShown(windowID.WindowID_AddFriendPanel));
  await wait(0.6);
  const { fbFriend } = DataModelManager.getModel('AddFriendMissionModel');
  expect(fbFriend.map(({ uin }) => uin)).toEqual(players.slice(32));
  expect(await answer('_FBScrollView/_AddBtn')).toBe('Friend request has been sent');
  expect(accounts.get(players[32] as number)?.requests).toMatchObject([{ uin: self() }]);
  expect(await answer('_FBScrollView/_UnAddBtn')).toContain('waiting for friend to accept');
});

test('who has met nobody is shown who is online', async () => {
  const bea = new TestPlayer(servers.servers, 'bea').connect('/hall');
  accounts.change([bea.uin], (account) => {
    account.name = 'Bea';
  });
  bea.send(CReqOpFriendMsgPara.MsgID, new CReqOpFriendMsgPara()); // her first message tells the servers who she is
  await tap('AddFriendPanel/_Others');
  expect(await answer('AddFriendPanel/_RefreshBtn')).toBe('Refresh successful!');
  expect([texts(find('_OthersHead'))[0], texts(find('_OtherScrollView'))]).toEqual([
    'Friend Recommendation',
    ['Bea', 'Lv.1', 'Online'],
  ]);
});

test('both windows close when the time is over', async () => {
  MessageCenter.sendMessage(MessageIDS.MsgID_UpdateAddFriendsTime, ['0 s', -1]);
  await wait(0.3);
  expect(windows.showWindowsIds).toEqual([]);
  expect(servers.errors).toEqual([]);
});
