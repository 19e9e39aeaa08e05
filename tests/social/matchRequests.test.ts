import { expect, test } from 'vitest';
import { windowID } from '@/core/const/windowID';
import { DataModelManager } from '@/core/model/DataModelManager';
import { UIManager } from '@/core/ui/UIManager';
import { Label } from '@/engine';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { CReqOpFriendMsgPara, OP_TYPE } from '@/protocol/lobby/friends';
import { find, touch, until, wait } from '../harness';
import { answer } from '../lobby/visit';
import { game } from '../match/play';
import { sitDown, startOnline } from '../online/play';
import { TestPlayer } from '../server/TestPlayer';

const SCENE = 4452;
const windows = UIManager.getInstance();
const request = () => windows.GetWindow(windowID.WindowID_AddFriendTip);
const name = () => find('AddFriendTip/_Lab_nickName').getComponent(Label)?.text;

test('players at the table ask one after the other to be friends; a request goes by, or is accepted', async () => {
  const net = await startOnline();
  MirvoFacade.getHallManager().addFriendEventListener();
  const players = await sitDown(net, SCENE, 3);
  const ask = (openId: string) => {
    const player = new TestPlayer(net.servers, openId).connect('/hall');
    net.servers.accounts.change([player.uin], (account) => {
      account.name = openId;
    });
    const wish = new CReqOpFriendMsgPara().fill({
      DstUin: Number(game.userUin),
      OpType: OP_TYPE.OP_TYPE_ADD,
    });
    player.ask(CReqOpFriendMsgPara.MsgID, wish, CReqOpFriendMsgPara.answer);
    return player.uin;
  };
  ask('somebody else');
  await wait(0.5);
  expect(request()).toBeNull();
  const [first, second] = ['stranger 1', 'stranger 2'].map(ask);
  expect(players.map(({ uin }) => uin)).toEqual(expect.arrayContaining([first, second]));
  await until(request);
  expect(name()).toBe('stranger 1');
  await wait(8.5);
  expect(name()).toBe('stranger 2');
  expect(await answer('AddFriendTip/_AcceptBtn')).toBe('stranger 2 has become your friends.');
  expect(net.servers.accounts.get(Number(game.userUin))?.friends).toEqual([second]);
  await wait(1);
  expect(request()).toBeNull();
  expect(DataModelManager.getModel('FriendsInfoModel').applyFriendsList.length).toBeGreaterThan(0);
  // Who was ignored asks at once again, and is found in the list.
  ask('stranger 3');
  await until(request);
  await touch('AddFriendTip/_IgnoreBtn');
  await wait(0.5);
  ask('stranger 3');
  await wait(0.5);
  expect(request()).toBeNull();
});
