import { expect, expectTypeOf, it } from 'vitest';
import { bytes, f32, i8, i16, i32, list, oneOf, record, str, sub, text, tlv, u16, u32 } from '@/records';

const transparentPair = { m_shTransparentLen: i16, m_ucTransparent: bytes('m_shTransparentLen', 256) };
const TMsgSimple = record('TMsgSimple', { m_iMsgLenth: i32, m_iMsgID: i32, m_iMsgServiceTag: i32 });
const TName = record('TName', { Len: i16, Name: text('Len', 64) });
const CNotifyMsgNum = record('CNotifyMsgNum', {
  ...transparentPair,
  m_unUin: u32,
  m_ushMsgNum: u16,
  m_astMsg: list(() => TMsgSimple, 'm_ushMsgNum', 100),
  Names: list(str(64), 2, 10),
  First: sub(() => TName),
  Type: i8,
  Value: oneOf('Type', { Simple: [1, () => TMsgSimple], Name: [[2, 3], () => TName] }, 'm_unUin'),
  tlv: tlv(2, 2, 1, { 1: () => TMsgSimple, 2: () => TName }),
});

it('knows the type of every member', () => {
  const notify = new CNotifyMsgNum();
  const message = notify.m_astMsg.createXerlElement();
  notify.m_astMsg.tvalue.push(message);
  expectTypeOf(message).toEqualTypeOf(new TMsgSimple());
  expectTypeOf(notify.m_astMsg.tvalue[0]?.m_iMsgID.tvalue).toEqualTypeOf<number | undefined>();
  expectTypeOf(notify.m_ucTransparent.tvalue).toEqualTypeOf<Uint8Array<ArrayBuffer>>();
  expectTypeOf(notify.Names.tvalue).toEqualTypeOf<string[]>();
  expectTypeOf(notify.First.Name.tvalue).toEqualTypeOf<string>();
  expectTypeOf(notify.Value.Simple.m_iMsgID.tvalue).toEqualTypeOf<number>();
  expectTypeOf(notify.Value.getSelectedTypeXerl(3).Name.tvalue).toEqualTypeOf<string>();
  expectTypeOf(notify.tlv.setSelectedTypeXerl(2).Name.tvalue).toEqualTypeOf<string>();
  expectTypeOf(notify.tlv.tvalue).toEqualTypeOf<
    InstanceType<typeof TMsgSimple> | InstanceType<typeof TName> | undefined
  >();
});

it('checks what a record is filled with, however deep it stands', () => {
  const notify = new CNotifyMsgNum().fill({
    m_astMsg: [{ m_iMsgID: 1 }],
    First: { Name: 'a' },
    Value: [3, { Name: 'b' }],
    tlv: [2, { Name: 'c' }],
  });
  expect([notify.Type.tvalue, notify.Value.Name.Name.tvalue]).toEqual([3, 'b']);
  const wrong = new CNotifyMsgNum();
  // @ts-expect-error: a record has no such member
  expect(() => wrong.fill({ m_astMsg: [{ ID: 1 }] })).toThrow('TMsgSimple has no field ID');
  // @ts-expect-error: the selector goes with another record
  expect(() => wrong.fill({ tlv: [1, { Name: 'c' }] })).toThrow('TMsgSimple has no field Name');
});

it('refuses a length or selector that is no earlier integer', () => {
  const refused = [
    // @ts-expect-error: there is no such field
    () => record('Wrong', { Len: i16, Name: text('Length', 64) }),
    // @ts-expect-error: a number with a fraction counts nothing
    () => record('Wrong', { Len: f32, Name: text('Len', 64) }),
    // @ts-expect-error: the head brings another name
    () => record('Wrong', { ...transparentPair, Item: list(() => TName, 'm_shTransparent', 4) }),
    // @ts-expect-error: the selector is there, the length is not
    () => record('Wrong', { Type: i8, Value: oneOf('Type', { 1: () => TName }, 'Len') }),
    // The compiler does not know the order.
    () => record('Wrong', { Name: text('Len', 64), Len: i16 }),
  ];
  for (const declare of refused) expect(() => new (declare())()).toThrow(/^Wrong needs/);
});
