import { beforeAll, beforeEach, expect, test } from 'vitest';
import { GameTypes, GoodsCfgId } from '@/core/const/PublicEnum';
import { MessageCenter } from '@/core/event/MessageCenter';
import { DataModelManager } from '@/core/model/DataModelManager';
import { memoryStore, setStorage, storage } from '@/engine';
import { SNSReport } from '@/login/reports/SNSReport';
import { RoomCfgModel } from '@/match/online/RoomCfgModel';
import '@/match/online/services';
import { PlayerLevelCfgModel } from '@/player/PlayerLevelCfgModel';
import '@/models';
import { until } from '../harness';

beforeEach(() => setStorage(memoryStore()));

/** The model as the next run of the game finds it. */
function nextRun<Name extends 'PersonalInfoModel' | 'GameLocalRecordModel'>(name: Name) {
  DataModelManager.destroyModel(name);
  return DataModelManager.getModel(name);
}

test('the profile begins as that of a guest, and is kept for the next run', () => {
  const fresh = nextRun('PersonalInfoModel');
  expect(fresh).toMatchObject({ NickName: 'Guest', Bean: 0, Score: 1, AllWin: 0, Profile: '' });

  const told: string[] = [];
  MessageCenter.addListen(told, () => told.push('coins'), 'UpdatePlayerCoin');
  Object.assign(fresh, { NickName: 'Ada', Bean: 12345, Score: 0, AllWin: 3 });
  MessageCenter.delListen(told);
  expect(told).toEqual(['coins']);
  expect(nextRun('PersonalInfoModel')).toMatchObject({ NickName: 'Ada', Bean: 12345, Score: 0, AllWin: 3 });

  storage.setItem('LocalData_Money', 'damaged');
  expect(nextRun('PersonalInfoModel').Bean).toBe(0);
});

test('started games and shown offers are counted over the runs', () => {
  const record = nextRun('GameLocalRecordModel');
  record.addTypeRecords(GameTypes.GT_SixLocal);
  record.setRetainUserTiemsForA();
  nextRun('GameLocalRecordModel').addTypeRecords(GameTypes.GT_SixLocal);

  // As at the end of a login.
  const later = nextRun('GameLocalRecordModel');
  later.clearPlayerInfo();
  later.requestClientBuff();
  expect(later.getTypeRecords(GameTypes.GT_SixLocal)).toBe(2);
  expect(later.getTypeRecords(GameTypes.GT_Local)).toBe(0);
  expect(later.getRetainUserTiemsForA()).toBe(1);
});

test('statistics wait on the device, the newest of them', () => {
  for (let coins = 0; coins < 150; coins++) SNSReport.notifyReport(1000001, 820000, 0, 0, 0, coins);
  const waiting = JSON.parse(storage.getItem('1000001') ?? '');
  expect(waiting).toHaveLength(100);
  expect(waiting.at(-1)).toMatchObject({ type: 820000, coins: 149, abTestType: 1001 });
});

test('a random id has as many digits as asked for', () => {
  expect(SNSReport.uuid(20, 10)).toMatch(/^\d{20}$/);
});

beforeAll(async () => {
  const goods = DataModelManager.getModel('GoodsModel');
  PlayerLevelCfgModel.loadPlayerLevelSetting();
  RoomCfgModel.loadRoomSetting();
  goods.loadGoodsSetting();
  await until(() => goods.getGoodsStyle(GoodsCfgId.Gold));
});

test.each([
  [0, { level: 1, lastExp: 0, upTotalExp: 10, upNeedExp: 10 }],
  [9, { level: 1, lastExp: 9, upTotalExp: 10, upNeedExp: 1 }],
  [10, { level: 2, lastExp: 0, upTotalExp: 21, upNeedExp: 21 }],
  [30, { level: 2, lastExp: 20, upTotalExp: 21, upNeedExp: 1 }],
  [119509, { level: 99, lastExp: 17009, upTotalExp: 17010, upNeedExp: 1 }],
  [119510, { level: 100, lastExp: 142931, upTotalExp: 142931, upNeedExp: '-', isFullLevel: true }],
])('%d points of experience make a level', (score, level) => {
  expect(PlayerLevelCfgModel.getPlayerShowData(score)).toMatchObject(level);
});

test.each([
  [[452041002], 452041002],
  [['452041002'], 452041002],
  [[GoodsCfgId.Skin, 452020200], 452020200],
  // The coins' own ids count only in their group, whose first entry stands in for an unknown one.
  [[4], undefined],
  [[GoodsCfgId.Gold, 4], 4],
  [[GoodsCfgId.Gold, 99], 0],
] as const)('goods %j are found in the catalogue', ([id, style], found) => {
  expect(DataModelManager.getModel('GoodsModel').getGoodsStyle(id, style)?.id).toBe(found);
});

test.each([
  [0, 0],
  [2000, 0],
  [2001, 1],
  [30001, 2],
  [900000, 4],
  [30000000000, 4],
])('a player with %d coins is offered stake %d', (coins, level) => {
  expect(RoomCfgModel.getRoomLevel(GameTypes.GT_Online, 2, coins)).toBe(level);
});
