import { expect, it } from 'vitest';
import * as friends from '@/protocol/lobby/friends';
import * as missions from '@/protocol/lobby/missions';
import * as nickProfile from '@/protocol/lobby/nickProfile';
import * as personalInfo from '@/protocol/lobby/personalInfo';
import * as treasureChest from '@/protocol/lobby/treasureChest';
import { QvBuffer, type QvStruct, type StructClass } from '@/records';
import { QvHexStrToByteArray } from '@/records/codec';

// Game and server share the records, so that only literal bytes show a field in the wrong place.

const wire = (hex: string) => QvHexStrToByteArray(hex.replace(/[^0-9A-F]/g, ''));

function changeOfPicture(): QvStruct {
  const field = new nickProfile.TUpdateField().fill({
    FieldType: nickProfile.FIELD_TYPE.FIELD_TYPE_CUSTOM_PROFILE,
  });
  return new nickProfile.CReqUpdateNickProfileMsgPara().fill({
    GameUin: 123456,
    GameID: 452,
    ClientType: 64,
    AccountType: 8,
    Field: [field],
    OpenID: 'abc123',
    AccessToken: 'tok',
  });
}

const sent: [what: string, record: () => QvStruct, bytes: string][] = [
  [
    'the first page of friends',
    () =>
      new friends.CReqFetchFriendListMsgPara().fill({
        Uin: 123456,
        GameID: 452,
        AccountType: 8,
        ClientType: 64,
        FriendType: friends.FRIEND_TYPE.FRIEND_TYPE_GAME,
        FetchNum: 50,
        BitFlag: friends.BIT_FLAG.BIT_FLAG_PRESENT_BEAN,
      }),
    `00 01 E2 40 01 C4 00 08 00 40 00 02 00 00 00 32 00 00 00 01 ${'00 '.repeat(16)}`,
  ],
  [
    'a change back to the picture of the platform',
    changeOfPicture,
    `00 01 E2 40 01 C4 00 40 08 01 | 00 00 00 04 00 00 00 01 00 |
     00 00 00 07 61 62 63 31 32 33 00 | 00 00 00 04 74 6F 6B 00`,
  ],
  [
    'a question for missions',
    () =>
      new missions.CReqFetchMissionMsgPara().fill({
        Uin: 123456,
        OpenID: 'abc123',
        AccountType: 8,
        ClientType: 64,
        GameID: 452,
      }),
    '00 01 E2 40 | 00 06 61 62 63 31 32 33 | 00 00 00 08 00 00 00 40 00 00 01 C4 | 00 00',
  ],
];

it.each(sent)('writes %s', (_what, record, bytes) => {
  expect([...record().serializeToByteArray()]).toEqual([...wire(bytes)]);
});

function read<Made extends QvStruct>(Record: StructClass<Made>, bytes: string): Made {
  const buffer = QvBuffer.fromByteArray(wire(bytes));
  const record = new Record();
  expect(record.decodeFromBuffer(buffer, 0)).toBe(buffer.getByteLength());
  return record;
}

it('reads a profile', () => {
  const profile = read(
    personalInfo.CRspTarvoFetchPersonalInfoMsgPara,
    `00 00 00 00 | 00 00 00 00 00 00 27 10 | 00 00 00 04 41 6E 61 00 | 00 00 00 01 00 |
     00 00 00 01 00 00 00 02 00 00 00 03 |
     01 00 00 00 05 00 00 00 04 ${'00 '.repeat(88)} |
     00 00 00 06 00 00 00 07 00 00 01 00 | 00 00 00 01 00 00 00 02 ${'00 '.repeat(32)}`,
  );
  const { Bean, NickName, GameStatis, WinStreak, LoseStreak, Score, Reserve0, Reserve1 } = profile;
  const computer = GameStatis.GameStatis.tvalue[0]!;
  const values = [
    Bean,
    NickName,
    computer.Win,
    computer.Lose,
    WinStreak,
    LoseStreak,
    Score,
    Reserve0,
    Reserve1,
  ];
  expect(values.map(({ tvalue }) => tvalue)).toEqual([10_000, 'Ana', 5, 4, 6, 7, 256, 1, 2]);
});

it('reads a page of friends, with the marks behind the free words', () => {
  const page = read(
    friends.CRspFetchFriendListMsgPara,
    `00 00 00 00 00 02 00 00 00 01 |
     00 00 00 09 00 08 00 01 00 00 00 64 00 00 00 00 00 00 00 00 00 00 00 0A | 00 00 00 02 42 00 | 00 00 00 01 00 |
     00 05 00 06 00 32 | 00 01 00 00 00 09 | 00 00 | ${'00 '.repeat(16)} | 00 00 00 01`,
  );
  const [friend] = page.Friend.tvalue;
  expect([friend?.Uin.tvalue, friend?.Nick.tvalue, friend?.Score.tvalue]).toEqual([9, 'B', 100]);
  expect([page.PresentFriend.tvalue, page.PlatFriendFlag.tvalue]).toEqual([[9], [1]]);
});

it('reads a chest, whose result is short and whose id is long', () => {
  const answer = read(
    treasureChest.CRspDispatchTreasureMsgPara,
    `00 00 | 00 00 00 01 00 00 00 02 00 00 00 03 00 00 00 0A 00 00 00 0B 00 00 00 0C |
     00 00 00 01 02 62 5A 01 00 00 00 00 00 00 05 DC | ${'00 '.repeat(16)} | 00 00 00 0D ${'00 '.repeat(18)}`,
  );
  expect(answer.TreasureInfo.TreasureID.tvalue).toBe(2 * 2 ** 32 + 3);
  expect(answer.TreasureInfo.RewardInfoList.tvalue[0]?.ItemCount.tvalue).toBe(1500);
  expect(answer.ServerTime.tvalue).toBe(13);
});
