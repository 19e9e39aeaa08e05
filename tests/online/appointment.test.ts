import { beforeEach, expect, test, vi } from 'vitest';
import { LogicUnitManager } from '@/core/behavior/LogicUnitManager';
import { DataModelManager } from '@/core/model/DataModelManager';
import '@/match/online/services';
import { decodeFromExternalShareString } from '@/mirvo/hall/dateShare';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import '@/models';
import { TDateInfo } from '@/protocol/platform/dateSvr';

const date = { dateID: [7, 0, 255], dateStr: '123456' };
const place = { svrID: 3001, roomID: 12, sceneID: 5452, expireTime: 0 };
const core = MirvoFacade.getCore();
const behavior = LogicUnitManager.getBehavior('EnterPrivateRoomBehavior');

beforeEach(() => {
  behavior.shareData = '';
});

test('whoever makes an appointment enters its room, and can share where it is', () => {
  const create = vi.spyOn(core, 'reqCreateDate').mockImplementation((...request) => {
    request[4]?.(0, { dateInfo: { ...date, dateID: Uint8Array.from(date.dateID) }, ...place });
    return 0;
  });
  const enter = vi
    .spyOn(core, 'enterGameRoomBySvrInfo')
    .mockImplementation((_server, _room, _units, done) => {
      done?.(0, 'welcome' as never);
      return 0;
    });
  const heard = vi.fn();
  behavior.on('createEnterEnd', (_behavior, values) => heard(...values));
  behavior.createFriendPlayDate(5452, { MaxRoundNum: 3 });
  expect(Array.from(create.mock.calls[0]?.[7] ?? [])).toEqual([0, 3, 0, 0, 0, 32]);
  expect(enter.mock.calls[0]?.slice(0, 2)).toEqual([3001, 12]);
  expect(heard).toHaveBeenCalledExactlyOnceWith({ ret: 0, obj: 'welcome' });
  const read = new TDateInfo();
  decodeFromExternalShareString(read, new URLSearchParams(behavior.shareData).get('DateInfo') ?? '');
  expect([[...read.DateID.tvalue], read.DateStr.tvalue]).toEqual([date.dateID, date.dateStr]);
});

test('an appointment that is over leads nowhere', () => {
  const game = DataModelManager.getModel('GameInfoModel');
  const before = game.roomId;
  vi.spyOn(core, 'reqQueryDate').mockImplementation((_date, done) => {
    done?.(4);
    return 0;
  });
  behavior.enterByDateInfo(date);
  expect([game.roomId, behavior.shareData]).toEqual([before, '']);
});
