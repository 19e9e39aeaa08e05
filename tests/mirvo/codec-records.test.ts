import { afterEach, beforeEach, describe, expect, it } from 'vitest';
import { mirvo } from '@/mirvo/head';
import {
  bytes,
  ch,
  createPrimitiveStruct,
  f32,
  fixed,
  fixedHex,
  fixedText,
  gameSo,
  gbk,
  hex,
  i8,
  i16,
  i32,
  i64,
  list,
  message,
  oneKnownOf,
  oneOf,
  pick,
  QvBuffer,
  QvProtocol,
  QvStruct,
  record,
  secret,
  str,
  sub,
  text,
  tlv,
  u8,
  u16,
  u32,
  u64,
} from '@/records';
import { QvByteArrayToHexStr, QvHexStrToByteArray } from '@/records/codec';
import { getPlayerPatterns, toAssignSuggest } from '@/records/suggest';

const plainLogger = mirvo.logger;
let warnings: unknown[] = [];

beforeEach(() => {
  warnings = [];
  const keep = (line: unknown) => warnings.push(line);
  mirvo.logger = { ...plainLogger, warn: keep, error: keep };
});

afterEach(() => {
  mirvo.logger = plainLogger;
});

const wire = (text: string) => QvHexStrToByteArray(text.replace(/[ |]/g, ''));

/** The record's bytes, which must be as many as it says. */
function written(record: QvStruct): string {
  const block = new Uint8Array(QvProtocol.encodeQvProtocols(record));
  expect(record.serializeToByteArray()).toEqual(block);
  return QvByteArrayToHexStr(block, ' ');
}

describe('a buffer', () => {
  it('reads and writes at any place', () => {
    const buffer = new QvBuffer(8);
    expect(buffer.qvSetInt16(0, 40000)).toBe(2);
    expect([buffer.qvGetInt16(0), buffer.qvGetUint16(0)]).toEqual([-25536, 40000]);
    expect(buffer.setFromHexStr(3, '0aFF')).toBe(5);
    expect(buffer.getToHexStr(3, 2)).toBe('0aff');
    buffer.setFromString(5, 'A');
    expect(buffer.getToString(5)).toBe('A');
    buffer.swapEndian64(0);
    buffer.swap(0, 2);
    expect(buffer.toByteArrayString()).toBe('[65,0,0,255,10,0,64,156]');
    expect(() => buffer.qvGetInt32(5)).toThrow(RangeError);
    expect(() => buffer.swapEndian32(5)).toThrow(RangeError);
    expect(() => new QvBuffer().qvGetInt8(0)).toThrow(RangeError);
  });

  it('is made of many things, and shares its bytes or not', () => {
    expect(QvBuffer.fromString('é').toHexString()).toBe('c3a9');
    expect(QvBuffer.toByteArray(258, 2, true)).toEqual([2, 1]);
    const buffer = QvBuffer.fromHexString('0102');
    const [whole, part] = [buffer.getWebSocketSendBuffer(), buffer.getWebSocketSendBuffer(0, 1)];
    const copy = QvBuffer.copyFromQvBuffer(buffer);
    buffer.qvSetUint8(0, 9);
    expect([whole, part, copy.getArrayBuffer()].map((block) => new Uint8Array(block)[0])).toEqual([9, 1, 1]);
  });
});

describe('numbers', () => {
  const Numbers = record('Numbers', { a: i16, b: u32, c: i64, d: u64, e: f32, f: ch });

  it('go out big-endian, with the low bits of what they hold', () => {
    const sent = new Numbers();
    sent.a.tvalue = 40000;
    sent.b.tvalue = -1;
    sent.c.tvalue = -2;
    sent.d.tvalue = 4294967298;
    sent.e.tvalue = 1.5;
    sent.f.tvalue = -1;
    const expected =
      '9C 40 | FF FF FF FF | FF FF FF FF FF FF FF FE | 00 00 00 01 00 00 00 02 | 3F C0 00 00 | FF';
    expect(written(sent)).toBe(QvByteArrayToHexStr(wire(expected), ' '));

    const read = new Numbers();
    expect(read.derializeFromByteArray(wire(expected))).toBe(27);
    expect(read.fieldValues).toEqual([-25536, 4294967295, -2, 4294967298, 1.5, -1]);
  });

  it('turn every value round in a little-endian record', () => {
    const sent = new Numbers();
    sent.a.tvalue = 258;
    sent.c.tvalue = -2;
    const turned = sent.serializeToByteArray(true);
    expect(QvByteArrayToHexStr(turned.subarray(0, 14))).toBe('020100000000feffffffffffffff');
    const read = new Numbers();
    read.derializeFromByteArray(turned, true);
    expect(read.fieldValues).toEqual(sent.fieldValues);
  });

  it('begin with what is declared and are reset to 0', () => {
    const One = record('One', { Kind: i32(-1) });
    const one = new One();
    expect(one.Kind.tvalue).toBe(-1);
    one.qvReset();
    expect(one.Kind.tvalue).toBe(0);
  });
});

describe('texts', () => {
  it('write their lengths themselves, wherever these stand', () => {
    const Texts = record('Texts', {
      OpenIDLen: i16,
      OpenID: text('OpenIDLen', 128),
      Nick: text(2, 64),
      Token: str(16),
      Tag: fixedText(8),
      Sum: fixedHex(4),
    });
    const sent = new Texts();
    sent.OpenIDLen.tvalue = 99;
    sent.OpenID.tvalue = 'é€';
    sent.Nick.tvalue = '😀';
    sent.Token.tvalue = 'abc';
    sent.Tag.tvalue = 'ab';
    sent.Sum.tvalue = '0aFF';
    expect(written(sent)).toBe(
      '00 05 c3 a9 e2 82 ac 00 06 ed a0 bd ed b8 80 00 00 00 04 61 62 63 00 ' +
        '61 62 00 00 00 00 00 00 0a ff 00 00',
    );
    expect(sent.OpenIDLen.tvalue).toBe(99);

    const read = new Texts();
    read.derializeFromByteArray(sent.serializeToByteArray());
    expect(read.fieldValues).toEqual([5, 'é€', '😀', 'abc', 'ab', '0aff0000']);
  });

  it.each([
    {
      kind: str(16),
      held: 'abcdefghijklmnopqrst',
      sent: '00 00 00 10 61 62 63 64 65 66 67 68 69 6a 6b 6c 6d 6e 6f 70',
      read: 'abcdefghijklmno',
    },
    { kind: str(16), held: '', sent: '00 00 00 01 00', read: '' },
    { kind: text(2, 3), held: 'éé', sent: '00 03 c3 a9 c3', read: 'éÀ' },
    { kind: text(1, 3), held: 'abcd', sent: '03 61 62 63', read: 'abc' },
    { kind: hex(1, 2), held: '0102ff', sent: '02 01 02', read: '0102' },
    { kind: fixedText(3), held: 'éé', sent: 'c3 a9 c3', read: 'éÀ' },
    { kind: fixedText(3), held: undefined, sent: '41 41 41', read: 'AAA' },
  ])('keep within their maximum: $sent', ({ kind, held, sent, read }) => {
    const One = record('One', { Text: kind, After: u8(9) });
    const one = new One();
    if (held !== undefined) one.Text.tvalue = held;
    expect(written(one)).toBe(`${sent} 09`);
    one.derializeFromByteArray(wire(`${sent} 09`));
    expect(one.fieldValues).toEqual([read, 9]);
  });
});

describe('lists', () => {
  const TItem = record('TItem', { ID: u16, Name: text(1, 8) });
  const Lists = record('Lists', {
    ItemNum: i8,
    Item: list(() => TItem, 'ItemNum', 3),
    Names: list(str(8), 1, 4),
    Scores: list(i16, 2, 4),
    Key: bytes(1, 4),
    Seats: fixed(i32, 2),
  });

  it('hold numbers, bytes, texts and records', () => {
    const sent = new Lists();
    const item = sent.Item.createXerlElement();
    item.ID.tvalue = 7;
    item.Name.tvalue = 'a';
    sent.Item.tvalue.push(item);
    sent.Names.tvalue.push('b', '');
    sent.Scores.tvalue = [-1, 2];
    sent.Key.tvalue = [255, 1];
    expect(written(sent)).toBe(
      '01 00 07 01 61 02 00 00 00 02 62 00 00 00 00 01 00 00 02 ff ff 00 02 02 ff 01 ' +
        '00 00 00 00 00 00 00 00',
    );
    const read = new Lists();
    read.derializeFromByteArray(sent.serializeToByteArray());
    expect(read.fieldValues).toEqual([1, [item], ['b', ''], [-1, 2], Uint8Array.of(255, 1), [0, 0]]);
    read.qvReset();
    expect(read.fieldValues).toEqual([0, [], [], [], new Uint8Array(), [0, 0]]);
  });

  it('are understood above their maximum, with a warning', () => {
    const read = new Lists();
    read.derializeFromByteArray(wire('04 0001 00 0002 00 0003 00 0004 00 00 0000 00 0000 0000 0000 0000'));
    expect(read.Item.tvalue.map((item) => item.ID.tvalue)).toEqual([1, 2, 3, 4]);
    expect(warnings).toEqual(['decode xerlDataBuf size 4 exceed maxSize 3']);
  });

  it('that share a count are equally long', () => {
    const Planes = record('Planes', { Num: i8, Status: list(i8, 'Num', 8), Pos: list(i8, 'Num', 8) });
    const planes = new Planes().fill({ Status: [1, 1], Pos: [5, 6] });
    expect(written(planes)).toBe('02 01 01 05 06');
    planes.Pos.tvalue = [5];
    expect(() => written(planes)).toThrow('Num cannot count 2 and 1 elements at once');
    expect(String(planes)).toContain('Pos');
  });

  it('of fixed length keep it when they are reset', () => {
    const Pair = record('Pair', { Item: fixed(() => TItem, 2) });
    const pair = new Pair().fill({ Item: [new TItem().fill({ ID: 7 }), new TItem().fill({ Name: 'a' })] });
    pair.qvReset();
    expect(written(pair)).toBe('00 00 00 00 00 00');
  });

  it('may end early, but not with a count that the input cannot hold', () => {
    const Many = record('Many', { Num: i32, Item: list(() => TItem, 'Num', 100) });
    const read = new Many();
    expect(read.derializeFromByteArray(wire('00000064 0007 00'))).toBe(7);
    expect(read.Item.tvalue.map((item) => item.ID.tvalue).slice(0, 2)).toEqual([7, 0]);
    expect(read.Item.tvalue).toHaveLength(100);
    expect(warnings).toHaveLength(1);
    expect(() => read.derializeFromByteArray(wire('7fffffff 0007 00'))).toThrow(RangeError);
    expect(() => read.derializeFromByteArray(wire('ffffffff 0007 00'))).toThrow(RangeError);
  });
});

describe('unions', () => {
  const TPair = record('TPair', { High: u32, Low: i16 });
  const TText = record('TText', { Text: text(2, 16) });
  const members = { 5: () => TPair, 9: () => TText };
  const TUnit = record('TUnit', { tlv: tlv(2, 2, 5, members) });
  const Tail = record('Tail', { TLVNum: i16, TLVInfo: list(() => TUnit, 'TLVNum', 16) });

  it('stand in lists behind their type and length, and are passed over when unknown', () => {
    const sent = new Tail();
    const pair = new TUnit();
    const high = pair.tlv.setSelectedTypeXerl(5);
    high.High.tvalue = 123456;
    high.Low.tvalue = 7;
    const named = new TUnit();
    named.tlv.setSelectedTypeXerl(9).Text.tvalue = 'ok';
    sent.TLVInfo.tvalue.push(pair, named);
    expect(written(sent)).toBe('00 02 00 05 00 06 00 01 e2 40 00 07 00 09 00 04 00 02 6f 6b');

    const OldUnit = record('OldUnit', { tlv: tlv(2, 2, 5, { 5: () => TPair }) });
    const OldTail = record('OldTail', { TLVNum: i16, TLVInfo: list(() => OldUnit, 'TLVNum', 16) });
    const read = new OldTail();
    expect(read.derializeFromByteArray(sent.serializeToByteArray())).toBe(20);
    const [first, second] = read.TLVInfo.tvalue;
    expect([first?.tlv.tvalue?.High.tvalue, second?.tlv.tvalue]).toEqual([123456, undefined]);
    expect(warnings).toEqual(['name tlv, unsupport tlv type 9, maxlen 4']);
  });

  it('end where their length says, whatever they hold', () => {
    const read = new Tail();
    read.derializeFromByteArray(wire('0002 0005 0004 0001e240 0005 0007 00000001 0002 ff'));
    expect(read.TLVInfo.tvalue.map((unit) => unit.tlv.tvalue?.fieldValues)).toEqual([
      [123456, 0],
      [1, 2],
    ]);
  });

  it('are read as far as the input goes when it ends in them', () => {
    const read = new Tail();
    read.derializeFromByteArray(wire('0003 0005 0006 0001e240'));
    expect(read.TLVInfo.tvalue.map((unit) => unit.tlv.tvalue?.fieldValues)).toEqual([
      [123456, 0],
      [0, 0],
      [0, 0],
    ]);
  });

  it('keep 0 in a field that their length cuts, whatever follows', () => {
    const TCard = record('TCard', { Level: i16, Money: i64, Nick: text(2, 16) });
    const TCards = record('TCards', { Card: list(() => TCard, 1, 4) });
    const Cards = record('Cards', {
      Unit: list(() => record('TCardUnit', { tlv: tlv(2, 2, 1, { 1: () => TCard, 2: () => TCards }) }), 2, 4),
    });
    const read = new Cards();
    read.derializeFromByteArray(wire('0003 0001 0006 0007 00000000 0001 0004 0008 0000 0002 0003 01 0009'));
    expect(read.Unit.tvalue.map((unit) => unit.tlv.getSelectedTypeXerl(1).fieldValues)).toEqual([
      [7, 0, ''],
      [8, 0, ''],
      [0, 0, ''],
    ]);
    expect(read.Unit.tvalue[2]?.tlv.getSelectedTypeXerl(2).Card.tvalue[0]?.Level.tvalue).toBe(9);
  });

  it('keep the lists in them from reading what follows', () => {
    const TRows = record('TRows', { Row: list(() => TPair, 1, 4) });
    const Row = record('Row', { tlv: tlv(1, 1, 5, { 5: () => TPair, 6: () => TRows }), After: u8 });
    const read = new Row();
    expect(read.derializeFromByteArray(wire('06 07 01 00000001 0002 09'))).toBe(10);
    expect(read.derializeFromByteArray(wire('06 01 02 09 00000001 0002'))).toBe(4);
    expect(read.tlv.getSelectedTypeXerl(6).Row.tvalue.map((pair) => pair.fieldValues)).toEqual([
      [0, 0],
      [0, 0],
    ]);
    expect(read.After.tvalue).toBe(9);
  });

  it('cannot fill the memory with the missing records of many lists', () => {
    const TRows = record('TRows', { Row: list(() => TPair, 1, 100) });
    const TRowUnit = record('TRowUnit', { tlv: tlv(1, 1, 6, { 6: () => TRows }) });
    const Units = record('Units', { Unit: list(() => TRowUnit, 2, 32) });
    const input = [0x03, 0xe8, ...Array.from({ length: 1000 }, () => [6, 1, 100]).flat()];
    expect(() => new Units().derializeFromByteArray(input)).toThrow(/records are missing/);
  });

  it('carry their selector before them', () => {
    const Picked = record('Picked', { union: pick(2, 5, members), So: gameSo(1, 9, members) });
    const sent = new Picked();
    sent.union.setSelectedTypeXerl(9).Text.tvalue = 'a';
    sent.So.errno = -1;
    expect(written(sent)).toBe('00 09 00 01 61 09 ff ff ff ff 00 00');
    const read = new Picked();
    read.derializeFromByteArray(sent.serializeToByteArray());
    expect([read.union.getSubtype(), read.So.errno]).toEqual([9, 4294967295]);
    expect(read.union.getBufSubtype(new QvBuffer(wire('0007').buffer))).toBe(7);

    expect(() => read.derializeFromByteArray(wire('0007'))).toThrow(
      "Decode unknown xerl union type for filed 'union' type 7",
    );
    read.union.setSelectedTypeXerl(8);
    expect(() => written(read)).toThrow('not found encode union type 8 for union name union');
  });

  const Event = record('Event', {
    Type: i8,
    Len: i16,
    Value: oneOf('Type', { Pair: [[1, 2], () => TPair], Name: [3, () => TText] }, 'Len'),
    After: u8,
  });

  it('follow earlier fields for their selector and length', () => {
    const sent = new Event();
    sent.Type.tvalue = 2;
    sent.Len.tvalue = 99;
    sent.Value.Pair.Low.tvalue = 4;
    sent.After.tvalue = 1;
    expect(written(sent)).toBe('02 00 06 00 00 00 00 00 04 01');
    expect(sent.Len.tvalue).toBe(6);

    const read = new Event();
    read.derializeFromByteArray(sent.serializeToByteArray());
    expect(read.Value.tvalue).toBe(read.Value.Pair);
    expect(read.Value.Pair.Low.tvalue).toBe(4);
    expect(read.derializeFromByteArray(wire('07 0002 ffff 05'))).toBe(6);
    expect([read.Value.tvalue, read.After.tvalue]).toEqual([undefined, 5]);
    expect(() => read.derializeFromByteArray(wire('07 fffe ffff 05'))).toThrow(RangeError);
  });

  it('may refuse what they do not know, since nobody can tell where it ends', () => {
    const Known = record('Known', { Type: i8, Value: oneKnownOf('Type', { Pair: [1, () => TPair] }) });
    const known = new Known();
    expect(() => known.derializeFromByteArray(wire('07 0002 ffff 05'))).toThrow(
      'Value is of the unknown kind 7',
    );
    expect(known.Value.Pair.Low.tvalue).toBe(0);
  });

  it('take a record that was made elsewhere', () => {
    const name = new TText();
    name.Text.tvalue = 'x';
    const sent = new Event();
    sent.Type.tvalue = 3;
    sent.Value.setMember(3, name);
    expect(written(sent)).toBe('03 00 03 00 01 78 00');
  });

  it('choose by function where selectors form ranges', () => {
    const Ranged = record('Ranged', {
      Type: i16,
      Value: oneOf('Type', (type) => (type < 10 ? TPair : type < 20 ? TText : undefined)),
    });
    const ranged = new Ranged();
    ranged.derializeFromByteArray(wire('0007 00000001 0002'));
    expect(ranged.Value.tvalue?.fieldValues).toEqual([1, 2]);
    expect(written(ranged)).toBe('00 07 00 00 00 01 00 02');
  });
});

describe('a record', () => {
  const Short = record('Short', { A: i32, B: i16(5) });

  it.each([
    { limit: undefined, input: '00000001' },
    { limit: 4, input: '00000001 0002' },
  ])('keeps what a shorter form of it lacks ($input)', ({ limit, input }) => {
    const read = new Short();
    expect(read.decodeFromBuffer(new QvBuffer(wire(input).buffer), 0, limit)).toBe(4);
    expect(read.fieldValues).toEqual([1, 5]);
    expect(warnings).toEqual(['decode xerl final pos Short/B/3 buf is full length 4 stop at index 1']);
  });

  it('needs no bytes for what is known to be empty', () => {
    const Counted = record('Counted', { N: i16, List: list(i32, 'N', 4), Text: str(8) });
    expect(new Counted().derializeFromByteArray(wire('0000'))).toBe(2);
    expect(warnings).toEqual(['decode xerl final pos Counted/Text/16 buf is full length 2 stop at index 2']);
  });

  it('that ends inside a field is an error, which can be had as a log line', () => {
    const buffer = new QvBuffer(wire('000000').buffer);
    expect(() => new Short().decodeFromBuffer(buffer, 0)).toThrow(RangeError);
    expect(new Short().safeDecodeFromBuffer(buffer, 0)).toBeUndefined();
    expect(warnings[0]).toMatch(/^found err in decodeFromBuffer err: RangeError/);
    expect(new Short().safeDecodeFromBuffer(buffer, 0, 0)).toBe(0);
  });

  it('may write and read itself, and add to what it read', () => {
    const Pairs = record(
      'Pairs',
      { Kind: i8, First: i32, Second: i32 },
      {
        encodeToBuffer(buffer, position) {
          const chosen = this.Kind.tvalue === 1 ? this.First : this.Second;
          return chosen.encodeToBuffer(buffer, this.Kind.encodeToBuffer(buffer, position));
        },
      },
    );
    class Indexed extends record('Indexed', {
      Num: i8,
      Pair: list(() => Pairs, 'Num', 4),
      In: sub(() => Short),
    }) {
      kinds = new Set<number>();

      override afterDecode(_buffer: QvBuffer, position: number): number {
        this.kinds = new Set(this.Pair.tvalue.map((pair) => pair.Kind.tvalue));
        return position;
      }
    }
    const sent = new Indexed();
    sent.Pair.tvalue.push(new Pairs().fill({ Kind: 2, Second: 3 }));
    expect(QvByteArrayToHexStr(sent.serializeToByteArray())).toBe('01020000000300000000' + '0005');
    // A frame is as long as the record counts itself; what it does not write stays zero.
    expect(QvProtocol.encodeQvProtocols(sent).byteLength).toBe(16);

    const read = new Indexed();
    read.derializeFromByteArray(wire('01 02 00000001 00000002 00000003 0004'));
    expect([...read.kinds]).toEqual([2]);
    expect(read.In.B.tvalue).toBe(4);
  });

  it('of one number is made without a declaration', () => {
    const seven = createPrimitiveStruct('Seven', 5, 7);
    expect(written(seven)).toBe('00 00 00 07');
    expect([seven.layout.name, seven.FieldName.tvalue]).toEqual(['QvStructSeven', 7]);
  });

  it('stands beside others in one buffer', () => {
    const [first, second] = [new Short().fill({ A: 1 }), new Short().fill({ B: 2 })];
    const buffer = QvStruct.getStructsEncodedBuffer(first, second);
    expect(buffer.toHexString()).toBe('000000010005000000000002');
    const read = [new Short(), new Short()];
    expect(QvProtocol.decodeQvProtocols(buffer, 0, ...read)).toBe(12);
    expect(read.map(({ fieldValues }) => fieldValues)).toEqual([first.fieldValues, second.fieldValues]);
    expect(new Short().derializeFromByteString('0,0,0,1,0,2')).toBe(6);
  });

  it('is filled in one go, with all that stands in it', () => {
    const TName = record('TName', { Name: text(1, 8) });
    const Whole = record('Whole', {
      values: i8,
      In: sub(() => TName),
      Item: list(() => TName, 1, 4),
      Kind: i8,
      One: oneOf('Kind', { Short: [[3, 4], () => Short], 5: () => TName }),
      Unit: tlv(1, 1, 5, { 5: () => TName, 6: () => Short }),
    });
    const whole = new Whole().fill({
      values: 1,
      In: { Name: 'a' },
      Item: [{ Name: 'b' }, new TName()],
      One: [4, { B: 2 }],
      Unit: [5, { Name: 'c' }],
    });
    expect(written(whole)).toBe('01 01 61 02 01 62 00 04 00 00 00 00 00 02 05 02 01 63');
    expect(whole.values.tvalue).toBe(1);
  });

  it('reads Chinese texts, and writes at least their ASCII', () => {
    const Old = record('Old', { Text: gbk(1, 16) });
    const old = new Old();
    old.derializeFromByteArray(wire('05 c4e3 bac3 21'));
    expect(old.Text.tvalue).toBe('你好!');
    expect(written(old)).toBe('03 3f 3f 21');
  });

  it('shows itself without what opens an account', () => {
    const CReqPay = message('CReqPay', 12, {
      Uin: u32,
      OpenKey: str(64),
      Room: secret(bytes(1, 8)),
      Item: list(() => Short, 1, 2),
      None: list(() => Short, 1, 2),
    });
    const request = new CReqPay();
    request.Uin.tvalue = 123456;
    request.OpenKey.tvalue = 'secret';
    request.Item.tvalue.push(new Short());
    expect(
      String(request)
        .split('\n')
        .map((line) => line.trimEnd()),
    ).toEqual([
      'CReqPay        (24 bytes)(CReqPay): (msgid 12)',
      '    Uin                 (UINT32):         123456',
      '    OpenKey             (UINT8[6/64]):    ***',
      '    Room                (secret):         ***',
      '    Item                (Short[1/2]):',
      '        Item                (Short):          [0]',
      '            Short          (6 bytes)(Short):',
      '                A                   (INT32):          0',
      '                B                   (INT16):          5',
      '    None                (Short[0/2]):     []',
    ]);
    expect(request.msgid).toBe(CReqPay.MsgID);
  });

  it('tells how to fill one like it', () => {
    const CReqFriends = record('CReqFriends', {
      Uin: u32,
      NickLen: i16,
      Nick: text('NickLen', 64),
      Item: list(() => Short, 1, 2),
      tlv: tlv(2, 2, 1, { 1: () => Short }),
    });
    const request = new CReqFriends();
    request.Nick.tvalue = 'Zoé';
    request.Item.tvalue.push(new Short());
    expect(toAssignSuggest(request, 'msg', { patterns: getPlayerPatterns() })).toBe(
      `msg.Uin.tvalue = player.uin; // UINT32
// msg.NickLen.tvalue = 0; // INT16 Referred Field **Do Not Assign**
msg.Nick.tvalue = "Zoé"; // STRBUF,len Refer 'NickLen' type INT16,utf8
// Short[1/2], len ReferLen 1
const xerlNode0 = msg.Item.createXerlElement();
xerlNode0.A.tvalue = 0; // INT32
xerlNode0.B.tvalue = 5; // INT16

const tlvXerl = msg.tlv.setSelectedTypeXerl(1); // xerlDataTLV, type ReferLen 2 len ReferLen 2
tlvXerl.A.tvalue = 0; // INT32
tlvXerl.B.tvalue = 5; // INT16
`,
    );
  });
});
