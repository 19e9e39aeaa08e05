import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { ConstDefine } from '@/core/const/ConstDefine';
import { GameTypes } from '@/core/const/PublicEnum';
import { DataModelManager } from '@/core/model/DataModelManager';
import { UIManager } from '@/core/ui/UIManager';
import type { FriendsRoomRecord } from '@/hall/platform';
import { joinRoom } from '@/match/online/joinRoom';
import { MIRVORoomService } from '@/match/online/MIRVORoomService';
import { RoomCfgModel } from '@/match/online/RoomCfgModel';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { CReqGenerateDate, CRspGenerateDate } from '@/protocol/platform/dateSvr';
import { selectTable, tableOfLanguage } from '@/text';
import '@/models';
import { logIn, net } from '../hall/loggedIn';
import { until, wait } from '../harness';
import { TestPlayer } from '../server/TestPlayer';

const game = DataModelManager.getModel('GameInfoModel');
const room = DataModelManager.getModel('PrivateRoomModel');
const SCENE = 22452;
const STAKE = 500;
/** Power rules, the owner has the second colour. */
const Reserve = [2, 1, STAKE & 0xff, STAKE >> 8, 0, 0];

const enter = vi.spyOn(MIRVORoomService, 'PrivateRoomSendEnterRoom').mockReturnValue();
const told = vi.spyOn(UIManager.getInstance(), 'ask').mockReturnValue();
const question = () => told.mock.calls.at(-1)?.[0].mainText;
let found: FriendsRoomRecord | undefined;

beforeAll(async () => {
  selectTable(tableOfLanguage(ConstDefine.LanguageType.English));
  RoomCfgModel.loadRoomSetting();
  await until(() => RoomCfgModel.getRoomDatas(GameTypes.GT_FriendToPlay));
  await logIn('ann');
  DataModelManager.getModel('PersonalInfoModel').Bean = STAKE;
});

beforeEach(() => {
  vi.clearAllMocks();
  Object.assign(game, { gameType: GameTypes.GT_FriendToPlay, playerNum: 4 });
});

test('a room that a friend has made is found by its number and entered', async () => {
  const bea = new TestPlayer(net.servers, 'bea').connect('/hall');
  const request = new CReqGenerateDate().fill({ SceneID: SCENE, DateMode: 3, Reserve });
  const { DateInfo, DateSvrInfo } = bea.ask(16101, request, CRspGenerateDate);
  MirvoFacade.getHallManager().reqQueryDateByDateStr(DateInfo.DateStr.tvalue, (_result, answer) => {
    found = answer;
    if (answer) joinRoom(answer, 'Invite');
  });
  await wait(0.1);
  expect([question(), enter.mock.calls]).toEqual([
    expect.stringMatching(/Friend-Power: the entry is 500/),
    [],
  ]);
  told.mock.calls.at(-1)?.[0].confirmCallback?.();
  expect(enter.mock.calls).toEqual([[DateSvrInfo.SvrID.tvalue, DateSvrInfo.RoomID.tvalue, 'Invite']]);
  expect(room).toMatchObject({ playType: 2, colorIndex: 1, minBean: STAKE, roomOwnerUin: bea.uin });
});

test.each([
  ['is full', { PlayerNum: 4 }, /fully occupied/],
  ['does not exist', { CreateUin: 0 }, /dismissed/],
  ['is one of many wrong numbers', { CreateUin: 0, isTooOften: true }, /try it again later/],
  ['has a stake that there is not', { Reserve: Uint8Array.of(2, 1, 7, 0, 0, 0) }, /dismissed/],
])('a room that %s is not entered, and the player hears why', (_what, changes, text) => {
  joinRoom({ ...(found as FriendsRoomRecord), ...changes }, 'Invite');
  expect(enter).not.toHaveBeenCalled();
  expect(question()).toMatch(text);
});
