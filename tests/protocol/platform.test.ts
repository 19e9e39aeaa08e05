import { describe, expect, it } from 'vitest';
import * as appStatus from '@/protocol/platform/appStatus';
import * as clientCommand from '@/protocol/platform/clientCommand';
import * as customConfig from '@/protocol/platform/customConfig';
import * as dateSvr from '@/protocol/platform/dateSvr';
import * as dbAssist from '@/protocol/platform/dbAssist';
import * as postSvr from '@/protocol/platform/postSvr';
import * as quick from '@/protocol/platform/quick';
import * as relation from '@/protocol/platform/relation';
import { QvStruct } from '@/records';
import { QvByteArrayToHexStr, QvHexStrToByteArray } from '@/records/codec';

const families = {
  appStatus,
  clientCommand,
  customConfig,
  dateSvr,
  dbAssist,
  postSvr,
  quick,
  relation,
};

const wire = (text: string) => QvHexStrToByteArray(text.replace(/[ |\n]/g, ''));
const hex = (record: QvStruct) => QvByteArrayToHexStr(record.serializeToByteArray());

function lockQuery() {
  const search = new quick.TSearchInfo().fill({ ClientVersion: 1, ClientType: 64, AppID: 452, GameID: 452 });
  const { union } = search.SearchTypeDefinedCondition;
  const condition = union.setSelectedTypeXerl(3) as InstanceType<typeof quick.TSearchCondition>;
  condition.fill({ SceneID: 4294967295, ExpectAppID: 452 });
  return search;
}

const ann = { Uin: 123456, GameID: 452, AccountType: 8, PlatID: 64, OpenID: 'o1' };

/** Records as they go out, and the very bytes: both sides use the same declarations, so only these tell. */
const vectors: [string, () => QvStruct, string][] = [
  [
    'a question for a lock',
    () => {
      const request = new quick.CReqRecommandRoom();
      request.SearchInfo.derializeFromByteArray(lockQuery().serializeToByteArray());
      return request;
    },
    '00 00 00 00 01 00 00 00 40 00 00 01 C4 01 C4 00 64 00 00 00 03 0C FF FF FF FF 00 00 01 C4 00 00 00 00',
  ],
  [
    'its answer in a match',
    () => {
      const reply = new quick.CRspRecommandRoom().fill({
        IsLocked: 1,
        LockType: 100,
        LockSvrID: 3001,
        LockRoomID: 2,
      });
      reply.SearchInfo.derializeFromByteArray(lockQuery().serializeToByteArray());
      reply.SearchResultInfo.fill({ SceneID: 3452, AppID: 452, SvrID: 3001, RoomID: 2, Online: 1 });
      return reply;
    },
    `00 00 00 00 01 00 00 00 40 00 00 01 C4 01 C4 00 64 | 00 00 00 03 0C FF FF FF FF 00 00 01 C4 00 00 00 00
     00 00 00 00 00 00 00 00 0D 7C 00 00 01 C4 0B B9 00 02 00 01 | 00 00 | 01 00 64 0B B9 00 02`,
  ],
  [
    'a look-up by number',
    () => {
      const request = new dateSvr.CReqQueryDateByDateStr().fill({ DateStr: '000123' });
      request.UsrBaseInfo.fill(ann);
      return request;
    },
    '00 01 E2 40 00 00 01 C4 00 00 00 08 00 00 00 40 00 02 6F 31 00 06 30 30 30 31 32 33',
  ],
  [
    'a new room',
    () => {
      const reply = new dateSvr.CRspGenerateDate();
      reply.UsrBaseInfo.fill(ann);
      reply.DateInfo.fill({ DateID: [0xa1, 0xb2, 0xc3, 0xd4], DateStr: '000123' });
      reply.DateSvrInfo.fill({ SvrID: 3001, RoomID: 2, ExpireTime: 1710579903, SceneID: 3452 });
      return reply;
    },
    `00 00 00 01 E2 40 00 00 01 C4 00 00 00 08 00 00 00 40 00 02 6F 31 | 00 04 A1 B2 C3 D4 00 06 30 30 30 31 32 33
     00 00 0B B9 00 00 00 02 65 F5 60 BF 00 00 0D 7C 00 00`,
  ],
  [
    'a question for tables',
    () => {
      const request = new customConfig.CReqGroupCustomizedConfig().fill({ ReqGroupID: 5, Capacity: 1 });
      const { Uin, OpenID, AccountType } = ann;
      const player = { Uin, OpenID, AccountType, ClieneType: 64, GameID: 452, Version: 0x02020800 };
      request.ReqPlayerInfo.fill({ ...player, OpenKey: 'tok' });
      request.ReqGroupConfigInfo.tvalue = [
        new customConfig.TReqConfigInfo().fill({ ID: 1000 }),
        new customConfig.TReqConfigInfo().fill({ ID: 1001, Md5: 'd751713988987e9331980363e24189ce' }),
      ];
      return request;
    },
    `00 00 00 01 E2 40 00 02 6F 31 00 00 00 08 00 00 00 40 00 00 01 C4 02 02 08 00 00 03 74 6F 6B 00 00 00 00 00 00 |
     00 00 00 05 00 02 00 00 03 E8 00 00 00 00 03 E9 00 10 D7 51 71 39 88 98 7E 93 31 98 03 63 E2 41 89 CE
     00 00 00 01 00 00 00 00`,
  ],
  [
    'its answer',
    () => {
      const reply = new customConfig.CRspGroupCustomizedConfig().fill({ Ret: 0, RspGroupID: 5 });
      reply.RspGroupConfigInfo.tvalue = [
        new customConfig.TRspConfigInfoForGroup().fill({
          Ret: 0,
          ID: 1000,
          Md5: wire('EF 48 A6 5D 3C 4C 61 90 1A 56 91 A5 E7 96 4E 60'),
          Cfg: new TextEncoder().encode('[{"a":1}]'),
        }),
        new customConfig.TRspConfigInfoForGroup().fill({ Ret: 100, ID: 1001 }),
      ];
      return reply.fill({ RspGroupConfigFlag: [0, 0], RspGroupConfigOriLen: [9, 0] });
    },
    `00 00 00 00 00 00 00 00 00 00 00 00 00 05 00 02 |
     00 00 00 00 00 00 03 E8 00 10 EF 48 A6 5D 3C 4C 61 90 1A 56 91 A5 E7 96 4E 60
     00 00 00 09 5B 7B 22 61 22 3A 31 7D 5D 00 00 00 00 | 00 00 00 64 00 00 03 E9 00 00 00 00 00 00 00 00 00 00
     00 00 00 00 00 00 00 00 | 00 00 00 09 00 00 00 00`,
  ],
  [
    'a ban',
    () => {
      const command = new clientCommand.CNotifyClientExeCommond().fill({ FirstLvlCmd: 101, ValueLen: 18 });
      command.Value.ReLoginSpecInfo.fill({ FirstErrCode: 10102, PunishEndTimestamp: 1710493503 });
      return command;
    },
    '00 00 00 65 00 00 00 00 00 12 | 00 00 27 76 00 00 00 00 01 00 00 01 00 00 65 F4 0F 3F',
  ],
  [
    'the time',
    () => {
      const command = new clientCommand.CNotifyClientExeCommond().fill({ FirstLvlCmd: 200, ValueLen: 4 });
      command.Value.SysTimeInfo.iSysTime.tvalue = 1710493503;
      return command;
    },
    '00 00 00 C8 00 00 00 00 00 04 | 65 F4 0F 3F',
  ],
  [
    'a question for the backpack',
    () => new dbAssist.CReqGetItemInfo().fill({ Uin: 123456, AppID: 452, ClientType: 64, AccountType: 8 }),
    '00 00 00 01 E2 40 00 00 01 C4 00 00 00 40 00 00 00 08 00 00',
  ],
  [
    'read mails',
    () => new postSvr.CReqUserGroupOperateMsg().fill({ m_unUin: 123456, m_aiMsgID: [7, 8], m_uiMsgState: 2 }),
    '00 00 00 01 E2 40 00 02 00 00 00 07 00 00 00 08 00 00 00 02 00 00 00 00',
  ],
];

describe('the platform’s messages', () => {
  it.each(vectors)('%s', (_name, make, expected) => {
    const record = make();
    const block = wire(expected);
    expect(hex(record)).toBe(QvByteArrayToHexStr(block));
    expect(record.getCurrentSize()).toBe(block.length);
    const read = new (record.constructor as new () => QvStruct)();
    expect(read.derializeFromByteArray(block)).toBe(block.length);
    expect(hex(read)).toBe(QvByteArrayToHexStr(block));
  });

  it('reads the items of an extension buffer, known or not', () => {
    const buffer = new quick.QvQuickExtBuf();
    expect(buffer.derializeFromByteArray(wire('00 0A 00 01 00 03 00 04 01 00 00 00 | 07'))).toBe(12);
    expect([buffer.InGame.tvalue, buffer.DecodeFlag.tvalue]).toEqual([1, 4]);
    const again = new quick.QvQuickExtBuf();
    again.derializeFromByteArray(buffer.serializeToByteArray());
    expect(again.fieldValues).toEqual(buffer.fieldValues);
    expect(() => buffer.derializeFromByteArray(wire('00 04 00 02 00 03'))).toThrow(RangeError);
  });

  it('describes the device item by item', () => {
    const device = new appStatus.TPlayerInfoTLV();
    expect(device.serializeToByteArray().length).toBe(153);
    device.fill({ PlatID: 1, ScreenWidth: 720, ScreenHight: 1280, Memory: 1024, OpenID: 'o1' });
    device.fill({ ClientVersion: '2.2.8', TelecomOper: 'null', Network: 'wifi', UUID: 'null' });
    device.fill({ CpuHardware: 'null', GLRender: 'webgl', GLVersion: 'null', OpenKey: 'tok' });
    expect(hex(device)).toBe(
      QvByteArrayToHexStr(
        wire(`00 01 00 02 00 00 00 01 00 03 00 02 00 00 00 00 00 09 00 02 00 00 02 D0 00 0A 00 02 00 00 05 00
        00 0B 00 02 00 00 00 00 00 0C 00 02 00 00 00 00 00 0F 00 02 00 00 04 00 00 13 00 02 00 00 00 00 |
        00 02 00 02 6F 31 00 04 00 05 32 2E 32 2E 38 00 05 00 00 00 06 00 00 00 07 00 04 6E 75 6C 6C
        00 08 00 04 77 69 66 69 00 0D 00 04 6E 75 6C 6C 00 0E 00 04 6E 75 6C 6C 00 10 00 05 77 65 62 67 6C
        00 11 00 04 6E 75 6C 6C 00 12 00 00 | 00 15 00 02 00 00 00 00 00 16 00 02 00 00 00 00
        00 17 00 02 00 00 00 01 00 18 00 02 00 00 00 00 00 19 00 03 74 6F 6B 00 1A 00 01 01 00 1B 00 00`),
      ),
    );
  });

  it('reads what it writes, in every record', () => {
    const classes = Object.values(families)
      .flatMap((family) => Object.values<unknown>(family))
      .filter((item) => typeof item === 'function' && item.prototype instanceof QvStruct);
    expect(classes.length).toBeGreaterThan(150);
    for (const recordClass of classes as (new () => QvStruct)[]) {
      const record = new recordClass();
      // Nothing reads the device description: it is written as items.
      if (
        record instanceof appStatus.TPlayerInfoTLV ||
        record instanceof clientCommand.CNotifyClientExeCommond
      )
        continue;
      const block = record.serializeToByteArray();
      expect([recordClass.name, block.length]).toEqual([recordClass.name, record.getCurrentSize()]);
      const read = new recordClass();
      expect([recordClass.name, read.derializeFromByteArray(block)]).toEqual([
        recordClass.name,
        block.length,
      ]);
      expect([recordClass.name, hex(read)]).toEqual([recordClass.name, hex(record)]);
    }
  });
});
