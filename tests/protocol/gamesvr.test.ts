import { expect, it } from 'vitest';
import * as gamesvr from '@/protocol/gamesvr';
import { QvStruct, type StructClass } from '@/records';
import { QvByteArrayToHexStr, QvHexStrToByteArray } from '@/records/codec';

const { TLV_TYPE, TTLVUNIT } = gamesvr;
const wire = (text: string) => QvHexStrToByteArray(text.replace(/[ |\n]/g, ''));
const hex = (record: QvStruct) => QvByteArrayToHexStr(record.serializeToByteArray(), ' ').toUpperCase();
const date = { DateID: [0xa1, 0xb2, 0xc3, 0xd4], DateStr: '000123' };

/** Both sides use the same declarations, so only these bytes show a wrong order or width. */
const vectors: [string, QvStruct, string][] = [
  [
    'a player’s card',
    new TTLVUNIT().fill({
      tlv: [
        TLV_TYPE.EM_DN_TLV_PLAYERDETAIL,
        {
          PlayerID: 7,
          PlayerUin: 1000007,
          PlayerStatus: gamesvr.PLAYER_STATUS.E_PS_IDLE,
          Nick: 'Ann',
          Age: 20,
          Gender: 70,
          Level: 1,
          Money: 5000,
          OpenID: 'o1',
          ClientType: 64,
          AccountType: 8,
          Score: 12,
          PlayerDetailTLV: { tlv: [4, {}] },
        },
      ],
    }),
    `27 11 00 53 | 00 00 00 07 00 0F 42 47 00 02 FF FF FF FF 00 03 41 6E 6E 14 46 00 01 00 00 00 00
    00 00 00 00 00 00 13 88 00 00 00 02 6F 31 00 00 00 00 00 00 00 00 00 00 00 00 00 00 00 40 00 00 00 08
    00 00 00 00 00 00 00 00 00 0C 00 00 00 00 00 00 | 00 04 00 02 00 00`,
  ],
  [
    'the key of a friends’ room',
    new TTLVUNIT().fill({ tlv: [TLV_TYPE.EM_UP_TLV_APPOINTMENT_KEY, { DateInfo: date }] }),
    '00 01 00 10 00 0E | 04 00 A1 B2 C3 D4 06 00 30 30 30 31 32 33',
  ],
  ['an untouched unit', new TTLVUNIT(), '00 01 00 06 00 04 00 00 00 00'],
  [
    'what the client can do',
    new TTLVUNIT().fill({ tlv: [TLV_TYPE.EM_DN_TLV_PLAYER_CAPABILITY, { ClientCapability: 519 }] }),
    '27 1C 00 08 00 00 00 00 00 00 02 07',
  ],
  [
    'a partner, both lengths before both texts',
    new gamesvr.TTeamMateInfo().fill({ Uin: 1, Nick: 'ab' }),
    `00 00 00 01 00 00 00 00 00 00 00 00 00 02 00 00 61 62 ${'00 '.repeat(16)}`,
  ],
  [
    'a team’s token behind four bytes of length',
    new gamesvr.TTeamupJoinReq().fill({ Owner: 1, ServerID: 3001, RoomID: 2, Token: 'tok' }),
    `00 00 00 01 00 00 0B B9 00 00 00 02 00 00 00 03 74 6F 6B ${'00 '.repeat(16)}`,
  ],
  [
    'the rules of a score that goes on',
    new TTLVUNIT().fill({
      tlv: [
        TLV_TYPE.EM_DN_TLV_VIRTUAL_MATCH_CFG,
        { MinBean: 1, MaxBean: 2, MinScore: 3, MaxScore: 4, MaxGameCount: 5, RebuyType: 1, TicketPerGame: 6 },
      ],
    }),
    `27 29 00 2B | 00 00 00 00 00 00 00 01 00 00 00 00 00 00 00 02 00 00 00 00 00 00 00 03
    00 00 00 00 00 00 00 04 00 00 00 05 01 00 00 00 00 00 06`,
  ],
  [
    'a purchase within a match',
    new gamesvr.CReqRebuyInVirtualMatchBZQPara().fill({
      DiamondPayInfo: { OpenKey: 'a', PFKey: 'b', PF: 'c', PayToken: 'd' },
      RebuyType: 1,
      RebuyValue: 500,
    }),
    '00 01 61 00 01 62 00 01 63 00 01 64 | 00 00 00 01 | 00 00 00 00 00 00 01 F4',
  ],
  [
    'a seat',
    new gamesvr.CRequestSitDownBZQPara().fill({ SitDownFlag: 3, RoomID: -1 }),
    '00 00 00 03 FF FF FF FF FF FF 00 00',
  ],
];

it.each(vectors)('writes and reads %s', (_, record, bytes) => {
  const expected = QvByteArrayToHexStr(wire(bytes), ' ').toUpperCase();
  expect(hex(record)).toBe(expected);
  const read = new (record.constructor as StructClass)();
  expect(read.derializeFromByteArray(wire(bytes))).toBe(wire(bytes).length);
  expect(hex(read)).toBe(expected);
});

it('makes, writes and reads every record', () => {
  const classes = Object.values<unknown>(gamesvr).filter(
    (value): value is StructClass => typeof value === 'function' && value.prototype instanceof QvStruct,
  );
  expect(classes.length).toBeGreaterThan(100);
  for (const recordClass of classes) {
    const record = new recordClass();
    // A card whose last unit nobody selected has nothing to write there.
    if (record instanceof gamesvr.TPlayerDetailInfoBZQ || record instanceof gamesvr.TPlayerDetailTLV)
      continue;
    const read = new recordClass();
    read.derializeFromByteArray(record.serializeToByteArray());
    expect(hex(read), recordClass.name).toBe(hex(record));
  }
});

it('finds units by their type, and passes over those that it does not know', () => {
  const reply = new gamesvr.CResponseLoginBZQPara();
  const card = (id: number) => {
    const unit = new TTLVUNIT().fill({
      tlv: [TLV_TYPE.EM_DN_TLV_PLAYERDETAIL, { PlayerID: id, PlayerDetailTLV: { tlv: [4, {}] } }],
    });
    return hex(unit);
  };
  const head = hex(new gamesvr.CResponseLoginBZQPara().fill({ PlayerID: 7 }))
    .replaceAll(' ', '')
    .slice(0, -32);
  reply.derializeFromByteArray(wire(`${head} 0003 2712 000C ${'00'.repeat(12)} ${card(1)} ${card(2)}`));
  const cards = gamesvr.unitsOf(reply.TLVInfo.tvalue, TLV_TYPE.EM_DN_TLV_PLAYERDETAIL);
  expect([reply.PlayerID.tvalue, ...cards.map(({ PlayerID }) => PlayerID.tvalue)]).toEqual([7, 1, 2]);
  expect(gamesvr.unitOf(reply.TLVInfo.tvalue, TLV_TYPE.EM_UPDN_TLV_TEAM_ROOM_INFO)).toBeUndefined();
});

it('reads a word to the player as the word itself says', () => {
  const notice = new gamesvr.CNotifyCallPlayerBZQPara();
  notice.derializeFromByteArray(wire('0004 0002 C4E3 0000 0000 0000'));
  expect(notice.NotifyMsg.tvalue).toBe('你');
  notice.derializeFromByteArray(wire('0004 0002 C3A9 0001 0000 0000'));
  expect(notice.NotifyMsg.tvalue).toBe('é');
});
