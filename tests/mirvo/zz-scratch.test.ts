import { expect, it } from 'vitest';
import { bytes, ch, fixed, fixedText, hex, i8, i16, i32, i64, list, message, oneOf, pick, QvBuffer, record, str, sub, text, tlv, u8, u16, u32, u64, QvStruct, type StructClass } from '@/mirvo/xerl';
import { QvByteArrayToHexStr, QvSwap } from '@/mirvo/codec';

// 11.101
const TDefaultInfo = record('TDefaultInfo', { Default: i16 });
const TUpRecallReCast = record('TUpRecallReCast', { EnableRecall: i16, DoRecall: i16 });
const TGMSwitch = record('TGMSwitch', { On: i8 });
const TSOTLVUNIT = record('TSOTLVUNIT', { Type: i16, Len: i16, Value: oneOf('Type', {
  DefaultInfo: [1, () => TDefaultInfo], UpRecallRecast: [2, () => TUpRecallReCast], GMSwitch: [10000, () => TGMSwitch] }, 'Len') });
const tail = { TLVNum: i8, TLVInfo: list(() => TSOTLVUNIT, 'TLVNum', 16) };
const TLuckyNumData = record('TLuckyNumData', { LuckyNum: i8, SeatID: i8 });
const TPointData = record('TControlCastData', { Point: i8 });
const URoundItemData = { LuckyNumData: [1, () => TLuckyNumData], DoubleCastData: [2, () => TPointData], ControlCastData: [3, () => TPointData], AvoidKickData: [4, () => TPointData] } as const;
const TRoundItem = record('TRoundItem', { ID: i32, Num: i32, RoundItemData: oneOf('ID', URoundItemData) });
const TCMD_REQUEST_CAST = record('TCMD_REQUEST_CAST', { Reserve: i8, LeftPreCastNum: i8, ItemNum: i8, RoundItem: list(() => TRoundItem, 'ItemNum', 6), ...tail });
const TCMD_REQUEST_MOVE = record('TCMD_REQUEST_MOVE', { PlaneID: i8, ...tail });
const UReqMsgTVValue = { REQUEST_CAST: [11, () => TCMD_REQUEST_CAST], REQUEST_MOVE: [14, () => TCMD_REQUEST_MOVE] } as const;
const SoReqMsgTV = record('SoReqMsgTV', { Type: i32, Eno: i32, Value: oneOf('Type', UReqMsgTVValue) });
const CNotifyGameData = record('CNotifyGameData', { Buf: fixed(ch, 3), SeatID: ch, Value: sub(() => SoReqMsgTV) });

const h = (r: QvStruct) => QvByteArrayToHexStr(r.serializeToByteArray());
it('cast', () => {
  const body = new TCMD_REQUEST_CAST();
  const unit = new TSOTLVUNIT();
  unit.Type.tvalue = 2;
  unit.Value.setMember(2, new TUpRecallReCast());
  body.TLVInfo.tvalue.push(unit);
  const item = new TRoundItem();
  item.ID.tvalue = 3; item.Num.tvalue = 1; item.RoundItemData.ControlCastData.Point.tvalue = 5;
  const m = new SoReqMsgTV();
  m.Type.tvalue = 11;
  m.Value.setMember(11, body);
  expect(h(m)).toBe('0000000b00000000' + '00000001' + '0002000400000000');
  body.RoundItem.tvalue = [item];
  expect(m.serializeToByteArray().length).toBe(29);
  const n = new CNotifyGameData();
  n.derializeFromByteArray([1,2,3,4,0,0,0,11,0,0,0,0]);
  expect(n.Value.Value.tvalue).toBeInstanceOf(TCMD_REQUEST_CAST);
});

// 11.111 appointment key
const TDateInfo = record('TDateInfo', { DateID: bytes(2, 30), DateStrLen: i16, DateStr: text('DateStrLen', 30) });
class TAppointmentKey extends record('TAppointmentKey', { AppointmentKey: bytes(2, 128) }) {
  DateInfo = new TDateInfo();
  override encodeToBuffer(buffer: QvBuffer, position: number): number {
    this.AppointmentKey.tvalue = this.turned(this.DateInfo.serializeToByteArray(), this.DateInfo.DateID.tvalue.length);
    return super.encodeToBuffer(buffer, position);
  }
  override getCurrentSize(): number { return 2 + this.DateInfo.getCurrentSize(); }
  override decodeFromBuffer(buffer: QvBuffer, position: number, limit?: number): number {
    const end = super.decodeFromBuffer(buffer, position, limit);
    const key = this.AppointmentKey.tvalue;
    this.turned(key, (key[0] ?? 0) + 256 * (key[1] ?? 0));
    this.DateInfo.derializeFromByteArray(key);
    return end;
  }
  private turned(key: Uint8Array, idLength: number): Uint8Array {
    QvSwap(key, 0, 1);
    QvSwap(key, 2 + idLength, 3 + idLength);
    return key;
  }
}
const TGameMsgInfo = record('TGameMsgInfo', { GameMsgInfoLen: i16, GameMsgInfoBuffer: bytes('GameMsgInfoLen', 1024) });
const TSoPlayerInfo = record('TSoPlayerInfo', { PlayerInfoLen: i16, PlayerInfo: bytes('PlayerInfoLen', 1024) });
const TPlayerDetailTLV = record('TPlayerDetailTLV', { tlv: tlv(2, 2, 1, { 4: () => TSoPlayerInfo }) });
const TPlayerDetailInfoBZQ = record('TPlayerDetailInfoBZQ', { PlayerID: i32(-1), PlayerStatus: i16(-1), Money: i64, HeartCount: i16, PlayerDetailTLV: sub(() => TPlayerDetailTLV) });
const TGameScoreValue = record('TGameScoreValue', { GameScore: fixed(i64, 32) });
const valueMap = { 1: () => TAppointmentKey, 10001: () => TPlayerDetailInfoBZQ, 10008: () => TGameMsgInfo, 10049: () => TGameMsgInfo, 10015: () => TGameScoreValue };
const TTLVUNIT = record('TTLVUNIT', { tlv: tlv(2, 2, 1, valueMap) });
const tlvTail = { TLVNum: i16, TLVInfo: list(() => TTLVUNIT, 'TLVNum', 32) };

class CResponseLoginBZQPara extends message('CResponseLoginBZQPara', 15801, { ResultID: u32, ResultStrLen: i16, ResultStr: text('ResultStrLen', 512), ...tlvTail }) {
  gameSvrTLVMap = new Map<number, unknown[]>();
  override afterDecode(_b: QvBuffer, position: number): number {
    this.gameSvrTLVMap = new Map();
    for (const unit of this.TLVInfo.tvalue) {
      const type = unit.tlv.getSubtype();
      this.gameSvrTLVMap.set(type, [...(this.gameSvrTLVMap.get(type) ?? []), unit.tlv.tvalue]);
    }
    return position;
  }
}
// as a helper for seven records
interface HasUnits extends QvStruct { TLVInfo: { tvalue: InstanceType<typeof TTLVUNIT>[] } }
function indexed<Base extends StructClass<HasUnits>>(base: Base) { return base; }
it('unit', () => {
  const fresh = new TTLVUNIT();
  expect(h(fresh)).toBe('00010006' + '000400000000');
  expect(fresh.getCurrentSize()).toBe(10);
  const key = new TTLVUNIT();
  const k = key.tlv.setSelectedTypeXerl(1);
  k.DateInfo.DateID.tvalue = [1,2,3,4]; k.DateInfo.DateStr.tvalue = '7';
  expect(h(key)).toBe('0001000b0009' + '0400' + '01020304' + '0100' + '37');
  expect(h(key)).toBe('0001000b0009' + '0400' + '01020304' + '0100' + '37');
  const back = new TTLVUNIT();
  back.derializeFromByteArray(key.serializeToByteArray());
  expect(back.tlv.getSelectedTypeXerl(1).DateInfo.DateStr.tvalue).toBe('7');
  const login = new CResponseLoginBZQPara();
  login.derializeFromByteArray([0,0,0,0, 0,0, 0,3, 0x27,0x12,0,2,9,9, 0x27,0x11,0,6,0,0,0,7,0,3, 0x27,0x11,0,0]);
  expect([...login.gameSvrTLVMap.keys()]).toEqual([10002, 10001]);
  const cards = login.gameSvrTLVMap.get(10001) as InstanceType<typeof TPlayerDetailInfoBZQ>[];
  expect(cards.map((c) => c.PlayerID.tvalue)).toEqual([7, 0]);
  expect(CResponseLoginBZQPara.MsgID).toBe(15801);
  expect(new CResponseLoginBZQPara().msgid).toBe(15801);
});

// 20.108 by range
const TReLoginSpecInfo = record('TReLoginSpecInfo', { FirstErrCode: i32(1), ErrMsgLen: i16, ErrMsg: text('ErrMsgLen', 1024) });
const TSysTimeInfo = record('TSysTimeInfo', { iSysTime: i32 });
const CNotifyClientExeCommond = record('CNotifyClientExeCommond', { FirstLvlCmd: i32, SecLvlCmd: i32, ValueLen: i16(1), Value: oneOf('FirstLvlCmd', {
  ReLoginSpecInfo: [[100, 101, 102], () => TReLoginSpecInfo], SysTimeInfo: [200, () => TSysTimeInfo], ForceVerifyInfo: [202, () => TReLoginSpecInfo] }) });
it('command', () => {
  const c = new CNotifyClientExeCommond();
  expect(c.derializeFromByteArray([0,0,0,200, 0,0,0,0, 0,4, 0,0,0,9])).toBe(14);
  expect(c.Value.SysTimeInfo.iSysTime.tvalue).toBe(9);
  expect(c.Value.ReLoginSpecInfo).not.toBe(c.Value.ForceVerifyInfo);
});

// 9.101
class ReqBookRouter extends record('ReqBookRouter', { Uin: u32, Time: u32, RouteType: u16, RouteInfoLen: i16, SvrType: i16, SvrID: i16 }) {
  override encodeToBuffer(buffer: QvBuffer, position: number): number {
    return position;
  }
}
class CSHead extends record('CSHead', { TotalLength: i16, Ver: i16(1), Seq: i32, DialogID: i16, Uin: u32, BodyFlag: u8, Option: bytes(1, 127) }) {
  getCryptoAlgorithm(): number { return this.BodyFlag.tvalue & 3; }
}

// 20.115, 20.104, 13.109
const TReqConfigInfo = record('TReqConfigInfo', { ID: i32, Md5Len: i16, Md5: hex('Md5Len', 16) });
const CRspGroup = record('CRspGroupCustomizedConfig', { RspGroupConfigNum: i16, Info: list(() => TReqConfigInfo, 'RspGroupConfigNum', 32), Flag: list(u32, 'RspGroupConfigNum', 32), OriLen: list(i32, 'RspGroupConfigNum', 32) });
const CReqGenerateDate = record('CReqGenerateDate', { NickName: fixedText(232), MaxBeiNum: i16(256), PasswdLen: i16, RoomPasswd: text('PasswdLen', 33) });
const TCMD_UPDATE = record('x', { K1: i32, V1: str(32), ClientCapability: u64 });
it('others', () => {
  const r = new CRspGroup();
  r.derializeFromByteArray([0,1, 0,0,0,5, 0,2, 0xab,1, 0,0,0,1, 0,0,0,9]);
  expect(r.values).toEqual([1, [expect.anything()], [1], [9]]);
  const d = new CReqGenerateDate(); d.NickName.tvalue = 'x';
  expect(d.serializeToByteArray().length).toBe(236);
  const e = pick(2, 3, { ItemInfo: [3, () => TSysTimeInfo], 4: () => TReqConfigInfo });
  const TExpress = record('TExpress', { union: e });
  const x = new TExpress(); x.union.setSelectedTypeXerl(4).ID.tvalue = 3; x.union.ItemInfo.iSysTime.tvalue = 4;
  expect(h(x)).toBe('0004000000030000');
  void [ReqBookRouter, CSHead, TCMD_UPDATE, indexed];
});
